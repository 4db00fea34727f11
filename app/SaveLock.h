#pragma once
#include <string>

/// Keeps a save folder for one running game. The system lets go of it when the game ends, however it ends.
class SaveLock {
public:
    /// Empty: nothing is locked. Nor is it where no file can be made, since nobody can write a save there either.
    explicit SaveLock(const std::string& folder);
    ~SaveLock();
    SaveLock(const SaveLock&) = delete;

    /// True when another running game uses the folder.
    bool IsTaken() const { return isTaken; }

private:
    int file = -1;
    bool isTaken = false;
};

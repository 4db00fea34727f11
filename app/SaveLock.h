#pragma once
#include <string>

/// Prevents that two running games use the same save folder. The system removes the lock when the game ends, also after
/// a crash.
class SaveLock {
public:
    /// Nothing is locked when `folder` is empty, or when no file can be made in it, because then no game can save
    /// there.
    explicit SaveLock(const std::string& folder);
    ~SaveLock();
    SaveLock(const SaveLock&) = delete;

    /// True when another running game uses the folder.
    bool IsTaken() const { return isTaken; }

private:
    int file = -1;
    bool isTaken = false;
};

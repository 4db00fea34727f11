#pragma once
#include <cstdio>
#include <string>

/// Writes the log along into a file. When it has grown large it becomes NAME.old, and a new one begins.
/// What is logged before the file is known is kept for it: that a save was damaged, for one.
class LogFile {
public:
    LogFile();
    ~LogFile();
    LogFile(const LogFile&) = delete;
    LogFile& operator=(const LogFile&) = delete;

    /// Empty: nowhere.
    void KeepIn(const std::string& file);

private:
    void Open();
    void Write(const std::string& lines);

    static constexpr long LARGEST = 1 << 20;  // bytes
    std::string path, early;
    std::FILE* file = nullptr;
    bool isWaiting = true;  // for the file's name
    int reader = 0;
};

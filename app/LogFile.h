#pragma once
#include <cstdio>
#include <string>

/// Writes a copy of the log into a file. When the file has grown large it is renamed to NAME.old, and a new one begins.
/// Lines that are logged before the file's name is known, such as about a damaged save, are kept and written later.
class LogFile {
public:
    LogFile();
    ~LogFile();
    LogFile(const LogFile&) = delete;
    LogFile& operator=(const LogFile&) = delete;

    /// Sets the file. An empty name means that nothing is written.
    void KeepIn(const std::string& file);

private:
    void Open();
    void Write(const std::string& lines);

    static constexpr long LARGEST = 1 << 20;  // bytes
    std::string path, early;
    std::FILE* file = nullptr;
    bool isWaiting = true;  // until KeepIn() is called
    int reader = 0;
};

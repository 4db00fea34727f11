#pragma once
#include <cstdio>
#include <string>

/// Writes the log along into a file. When it has grown large it becomes NAME.old, and a new one begins.
class LogFile {
public:
    /// Empty: none.
    explicit LogFile(const std::string& file);
    ~LogFile();
    LogFile(const LogFile&) = delete;
    LogFile& operator=(const LogFile&) = delete;

private:
    void Open();
    void Write(const char* level, const std::string& line);

    static constexpr long LARGEST = 1 << 20;  // bytes
    std::string path;
    std::FILE* file = nullptr;
    int reader = 0;
};

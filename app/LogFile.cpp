#include "app/LogFile.h"

#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

LogFile::LogFile() {
    reader = engine::Log::AddReader([this](engine::LogLevel level, const std::string& line) {
        const char* kind = level == engine::LogLevel::Error     ? "error"
                           : level == engine::LogLevel::Warning ? "warning"
                                                                : "info";
        Write(engine::Calendar::UtcNow().Text() + " " + kind + " " + line + "\n");
    });
}

void LogFile::KeepIn(const std::string& newPath) {
    path = newPath;
    isWaiting = false;
    if (!path.empty()) Open();
    if (!early.empty()) Write(early);
    early.clear();
}

LogFile::~LogFile() {
    engine::Log::RemoveReader(reader);
    if (file) std::fclose(file);
}

void LogFile::Open() {
    file = std::fopen(path.c_str(), "a");
    if (file) std::fseek(file, 0, SEEK_END);
}

void LogFile::Write(const std::string& lines) {
    if (isWaiting) early += lines;
    if (!file) return;
    std::fputs(lines.c_str(), file);
    std::fflush(file);
    if (std::ftell(file) < LARGEST) return;
    std::fclose(file);
    std::error_code ignored;
    std::filesystem::rename(path, path + ".old", ignored);
    Open();
}

#include "app/LogFile.h"

#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

LogFile::LogFile(const std::string& path) : path(path) {
    if (path.empty()) return;
    Open();
    reader = engine::Log::AddReader([this](engine::LogLevel level, const std::string& line) {
        Write(level == engine::LogLevel::Error ? "error" : level == engine::LogLevel::Warning ? "warning" : "info", line);
    });
}

LogFile::~LogFile() {
    if (reader) engine::Log::RemoveReader(reader);
    if (file) std::fclose(file);
}

void LogFile::Open() {
    file = std::fopen(path.c_str(), "a");
    if (file) std::fseek(file, 0, SEEK_END);
}

void LogFile::Write(const char* level, const std::string& line) {
    if (!file) return;
    std::fprintf(file, "%s %s %s\n", engine::Calendar::UtcNow().Text().c_str(), level, line.c_str());
    std::fflush(file);
    if (std::ftell(file) < LARGEST) return;
    std::fclose(file);
    std::error_code ignored;
    std::filesystem::rename(path, path + ".old", ignored);
    Open();
}

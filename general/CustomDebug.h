#pragma once
#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace Module::General {

/// Log messages for developers, which are off by default.
struct CustomDebug {
    static inline bool Enable = false;

    static void Log(const std::string& message, const engine::Object* context = nullptr) {
        if (Enable) engine::Log::Info(context, message);
    }
    static void LogWarning(const std::string& message, const engine::Object* context = nullptr) {
        if (Enable) engine::Log::Warning(context, message);
    }
    static void LogError(const std::string& message, const engine::Object* context = nullptr) {
        if (Enable) engine::Log::Error(context, message);
    }
    template <class... Args> static void LogFormat(const char* format, const Args&... args) {
        Log(engine::Format(format, args...));
    }
    template <class... Args> static void LogWarningFormat(const char* format, const Args&... args) {
        LogWarning(engine::Format(format, args...));
    }
    template <class... Args> static void LogErrorFormat(const char* format, const Args&... args) {
        LogError(engine::Format(format, args...));
    }
};

}  // namespace Module::General

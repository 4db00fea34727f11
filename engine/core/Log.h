#pragma once
// The one log. A fault says who, what, and what happens instead.

#include <functional>
#include <string>

namespace engine {

class Object;

enum class LogLevel { Info, Warning, Error };

struct Log {
    static void Info(const std::string& text) { Write(LogLevel::Info, nullptr, text); }
    static void Warning(const std::string& text) { Write(LogLevel::Warning, nullptr, text); }
    static void Error(const std::string& text) { Write(LogLevel::Error, nullptr, text); }
    /// The context is the object the line is about; its description follows the text.
    static void Info(const Object* context, const std::string& text) { Write(LogLevel::Info, context, text); }
    static void Warning(const Object* context, const std::string& text) { Write(LogLevel::Warning, context, text); }
    static void Error(const Object* context, const std::string& text) { Write(LogLevel::Error, context, text); }

    static void Write(LogLevel level, const Object* context, const std::string& text);
    /// What a line calls a thing that may be absent: "null" for nothing.
    static std::string NameOf(const Object* thing);

    /// Everybody who wants to read along: files, the developer panel, scripts, tests. Called on the thread that logs,
    /// one line at a time.
    using Reader = std::function<void(LogLevel, const std::string& line)>;
    static int AddReader(Reader reader);
    static void RemoveReader(int handle);

    /// Lines also go to standard error unless switched off.
    static void ToConsole(bool on);
    /// Faults (exceptions) logged so far; a run that claims to be clean has none.
    static int FaultCount();
    static void CountFault();
};

}  // namespace engine

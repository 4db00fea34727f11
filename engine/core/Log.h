#pragma once
// The one log. The message of a fault says who has it, what is wrong, and what the game does instead.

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
    /// The description of `thing` for use in a message; "null" when there is none.
    static std::string NameOf(const Object* thing);

    /// Gets every line that is logged: files, the developer panel, scripts and tests use this. Called on the thread
    /// that logs, for one line at a time.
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

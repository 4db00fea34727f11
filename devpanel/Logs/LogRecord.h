#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Log.h"

namespace Probeway::DevPanel {

/// One line of the log.
struct LogRecord {
    enum class Type : uint8_t { Info, Warning, Error, Exception };
    std::string text, stackTrace;
    Type type = Type::Info;

    /// Creates the record for a line that is being logged on this thread. Errors and exceptions also get a stack trace.
    /// Text and trace together are limited to `maxLength` bytes.
    static LogRecord Of(engine::LogLevel level, const std::string& line, int maxLength);
    /// Shortens text and trace, the longer one first. Never cuts inside a letter.
    void Cut(int maxLength);
    /// Ignores upper and lower case. `term` must come from `SearchTermOf`. Only for the main thread.
    bool MatchesSearchTerm(const std::string& term) const;
    static std::string SearchTermOf(const std::string& written);
};

}  // namespace Probeway::DevPanel

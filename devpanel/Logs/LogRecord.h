#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Log.h"

namespace Probeway::DevPanel {

/// One line of the log as it came.
struct LogRecord {
    enum class Type : uint8_t { Info, Warning, Error, Exception };
    std::string text, stackTrace;
    Type type = Type::Info;

    /// Of what is logged right now, on this thread. Faults and errors bring the names of who called whom. No more than
    /// `maxLength` bytes are kept, text and trace together.
    static LogRecord Of(engine::LogLevel level, const std::string& line, int maxLength);
    /// The longer of both is cut first, never inside a letter.
    void Cut(int maxLength);
    /// In any case of its letters; `term` as SearchTermOf makes it. On the main thread.
    bool MatchesSearchTerm(const std::string& term) const;
    static std::string SearchTermOf(const std::string& written);
};

}  // namespace Probeway::DevPanel

#pragma once
#include <string>
#include <vector>

#include "devpanel/Logs/DynamicCircularBuffer.h"

namespace Probeway::DevPanel {

/// Where script commands are typed: completion, help, and the way back to earlier lines.
class CommandLine {
public:
    explicit CommandLine(int historySize) : commandHistory(historySize) {}

    std::string text;

    /// "gr" becomes "grant"; unchanged when nothing begins so.
    static std::string AutoComplete(const std::string& line);
    /// How the commands that fit are called, with what comes next between the marks.
    std::vector<std::string> Suggestions(const std::string& line, int caret) const;
    std::string commandSuggestionHighlightStart = "<color=orange>", commandSuggestionHighlightEnd = "</color>";

    /// Remembered, unless it was the last one too.
    void Remember(const std::string& line);
    /// Null when there is none.
    const std::string* Older();
    const std::string* Newer();
    void StopBrowsing() { commandHistoryIndex = -1; }

private:
    const std::string* AtHistoryIndex() const;
    CircularBuffer<std::string> commandHistory;
    int commandHistoryIndex = -1;
};

}  // namespace Probeway::DevPanel

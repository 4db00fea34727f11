#pragma once
#include <string>
#include <vector>

#include "devpanel/Logs/DynamicCircularBuffer.h"

namespace Probeway::DevPanel {

/// The line for script commands: completes names, suggests arguments and remembers earlier lines.
class CommandLine {
public:
    explicit CommandLine(int historySize) : commandHistory(historySize) {}

    std::string text;

    /// Completes "gr" to "grant". Returns the line unchanged when no command fits.
    static std::string AutoComplete(const std::string& line);
    /// The commands that fit, with the argument that comes next between the marks below.
    std::vector<std::string> Suggestions(const std::string& line, int caret) const;
    std::string commandSuggestionHighlightStart = "<color=orange>", commandSuggestionHighlightEnd = "</color>";

    /// Adds a line to the history, unless it is the same as the last one.
    void Remember(const std::string& line);
    /// Null when there is no older line.
    const std::string* Older();
    const std::string* Newer();
    void StopBrowsing() { commandHistoryIndex = -1; }

private:
    const std::string* AtHistoryIndex() const;
    CircularBuffer<std::string> commandHistory;
    int commandHistoryIndex = -1;
};

}  // namespace Probeway::DevPanel

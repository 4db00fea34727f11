/*
 * Completes, suggests and recalls lines of script commands. Completion and suggestions start at
 * the first name in the sorted command table that is not below the typed text, because the names
 * that fit follow each other from there. The history is browsed through one index, where -1 means
 * that browsing has not begun; Remember sets it back to that.
 */
#include "devpanel/Logs/CommandLine.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/script/ScriptWords.h"

namespace Probeway::DevPanel {

using engine::ScriptWords;

std::string CommandLine::AutoComplete(const std::string& line) {
    if (line.empty()) return line;
    const auto first = ScriptWords::Commands().lower_bound(line);
    return first != ScriptWords::Commands().end() && first->first.starts_with(line) ? first->first : line;
}

std::vector<std::string> CommandLine::Suggestions(const std::string& line, int caret) const {
    std::vector<std::string> rows;
    const size_t space = line.find(' ');
    const std::string name = line.substr(0, space);
    if (name.empty()) return rows;
    // The spaces before the caret choose the word to mark: in "grant gold 5" with the caret at 8
    // there is one, so word 1 of the usage is marked.
    const int argumentIndex = int(std::count(line.begin(), line.begin() + std::clamp(caret, 0, int(line.size())), ' '));
    for (auto known = ScriptWords::Commands().lower_bound(name);
         known != ScriptWords::Commands().end() && known->first.starts_with(name); ++known) {
        // After a space the name is finished, so longer names that merely begin with it are left
        // out.
        if (space != line.npos && known->first != name) continue;
        std::vector<std::string> words = engine::Split(known->second.usage, ' ');
        std::string& marked = words[size_t(std::min(argumentIndex, int(words.size()) - 1))];
        marked = commandSuggestionHighlightStart + marked + commandSuggestionHighlightEnd;
        rows.push_back(engine::Join(words, " "));
    }
    return rows;
}

void CommandLine::Remember(const std::string& line) {
    if (commandHistory.IsEmpty() || commandHistory.Back() != line) commandHistory.Add(line);
    StopBrowsing();
}

const std::string* CommandLine::AtHistoryIndex() const {
    return commandHistoryIndex >= 0 && commandHistoryIndex < commandHistory.Count()
               ? &commandHistory[commandHistoryIndex]
               : nullptr;
}

const std::string* CommandLine::Older() {
    // Starts at the newest line and stops at 0, the oldest. With an empty history the index stays
    // -1 and the result is null.
    commandHistoryIndex = commandHistoryIndex < 0 ? commandHistory.Count() - 1 : std::max(commandHistoryIndex - 1, 0);
    return AtHistoryIndex();
}
const std::string* CommandLine::Newer() {
    commandHistoryIndex = commandHistoryIndex < 0 ? commandHistory.Count() - 1
                                                  : std::min(commandHistoryIndex + 1, commandHistory.Count() - 1);
    return AtHistoryIndex();
}

}  // namespace Probeway::DevPanel

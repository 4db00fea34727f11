/*
 * Stores each distinct line once and derives the visible rows from that. Add finds or creates the
 * entry through IndexOf, counts it and appends its index to the order of arrival; the rows are
 * indices of entries too. A new line extends the rows directly, while a change of filter, collapse
 * or search term rebuilds them with FilterLogs.
 */
#include "devpanel/Logs/LogList.h"

#include <algorithm>
#include <functional>

namespace Probeway::DevPanel {

LogList::Filter LogList::KindOf(const LogRecord& record) {
    return record.type == LogRecord::Type::Info ? Info : record.type == LogRecord::Type::Warning ? Warning : Error;
}

int LogList::IndexOf(LogRecord record) {
    const size_t hash = std::hash<std::string>()(record.text) * 31 + std::hash<std::string>()(record.stackTrace);
    const auto [first, last] = collapsedLogEntriesMap.equal_range(hash);
    // Different texts can share a hash, so both texts are compared before an entry is reused.
    for (auto known = first; known != last; ++known) {
        const LogRecord& same = collapsedLogEntries[size_t(known->second)].record;
        if (same.text == record.text && same.stackTrace == record.stackTrace) return known->second;
    }
    // The count starts at 0 because Add raises it for new and known entries alike.
    collapsedLogEntries.push_back({std::move(record), 0});
    const int index = int(collapsedLogEntries.size()) - 1;
    collapsedLogEntriesMap.emplace(hash, index);
    return index;
}

int LogList::Add(LogRecord record) {
    // Must be read before the record is moved away in the next step.
    const Filter kind = KindOf(record);
    const int index = IndexOf(std::move(record));
    Entry& entry = collapsedLogEntries[size_t(index)];
    ++(kind == Info ? infoEntryCount : kind == Warning ? warningEntryCount : errorEntryCount);
    uncollapsedLogEntriesIndices.push_back(index);
    const bool isRepeat = ++entry.count > 1;
    if (!IsWanted(entry)) return -1;
    std::vector<int>& shown = indicesOfListEntriesToShow;
    // With collapse on, the rows hold rising indices, so a binary search finds the row of a
    // repeated line: for rows 0, 2, 5 and index 2 it gives row 1. With collapse off, a repeated
    // line gets a row of its own.
    if (isRepeat && isCollapseOn) return int(std::lower_bound(shown.begin(), shown.end(), index) - shown.begin());
    shown.push_back(index);
    return int(shown.size()) - 1;
}

void LogList::Clear() {
    collapsedLogEntries.clear();
    collapsedLogEntriesMap.clear();
    uncollapsedLogEntriesIndices.clear();
    indicesOfListEntriesToShow.clear();
    infoEntryCount = warningEntryCount = errorEntryCount = 0;
}

// ---- what is shown ----

bool LogList::IsWanted(const Entry& entry) const {
    return (logFilter & KindOf(entry.record)) && (searchTerm.empty() || entry.record.MatchesSearchTerm(searchTerm));
}

void LogList::FilterLogs() {
    indicesOfListEntriesToShow.clear();
    // Each entry is tested once here, so repeated lines do not repeat the text search.
    std::vector<bool> isShown(collapsedLogEntries.size());
    for (size_t i = 0; i < isShown.size(); ++i) isShown[i] = IsWanted(collapsedLogEntries[i]);
    if (isCollapseOn) {
        for (int i = 0; i < int(isShown.size()); ++i)
            if (isShown[size_t(i)]) indicesOfListEntriesToShow.push_back(i);
    } else {
        for (const int index : uncollapsedLogEntriesIndices)
            if (isShown[size_t(index)]) indicesOfListEntriesToShow.push_back(index);
    }
}

void LogList::ToggleFilter(Filter kind) {
    // Flips one bit: All (7) with Warning (2) becomes 5, which leaves Info and Error.
    logFilter ^= kind;
    FilterLogs();
}

void LogList::SetCollapse(bool isOn) {
    isCollapseOn = isOn;
    FilterLogs();
}

void LogList::Search(const std::string& text) {
    const std::string term = LogRecord::SearchTermOf(text);
    if (term == searchTerm) return;
    searchTerm = term;
    FilterLogs();
}

std::string LogList::GetAllLogs() const {
    std::string all;
    for (const int index : uncollapsedLogEntriesIndices) {
        const LogRecord& record = collapsedLogEntries[size_t(index)].record;
        all += record.text + "\n" + record.stackTrace + "\n\n";
    }
    return all;
}

}  // namespace Probeway::DevPanel

#pragma once
#include <unordered_map>
#include <vector>

#include "devpanel/Logs/LogRecord.h"

namespace Probeway::DevPanel {

/// All lines since the last clearing, and which of them are shown. Repeats are kept once, with their number.
class LogList {
public:
    enum Filter { None = 0, Info = 1, Warning = 2, Error = 4, All = 7 };
    struct Entry {
        LogRecord record;
        int count = 0;
    };

    /// Answers the row in which it is shown; -1 when it is not.
    int Add(LogRecord record);
    void Clear();

    void ToggleFilter(Filter kind);
    int LogFilter() const { return logFilter; }
    void SetCollapse(bool isOn);
    bool IsCollapseOn() const { return isCollapseOn; }
    /// Spaces alone search nothing.
    void Search(const std::string& text);

    int RowCount() const { return int(indicesOfListEntriesToShow.size()); }
    const Entry& Row(int row) const { return collapsedLogEntries[size_t(indicesOfListEntriesToShow[size_t(row)])]; }
    /// Received since the last clearing.
    int Received(Filter kind) const {
        return kind == Info ? infoEntryCount : kind == Warning ? warningEntryCount : errorEntryCount;
    }
    /// Every line as often as it came, in order.
    std::string GetAllLogs() const;

    static Filter KindOf(const LogRecord& record);

private:
    bool IsWanted(const Entry& entry) const;
    void FilterLogs();
    int IndexOf(LogRecord record);

    std::vector<Entry> collapsedLogEntries;                       // in order of their first arrival
    std::unordered_multimap<size_t, int> collapsedLogEntriesMap;  // by the hash of their texts
    std::vector<int> uncollapsedLogEntriesIndices;                // one for each line received
    std::vector<int> indicesOfListEntriesToShow;
    std::string searchTerm;
    int logFilter = All;
    bool isCollapseOn = false;
    int infoEntryCount = 0, warningEntryCount = 0, errorEntryCount = 0;
};

}  // namespace Probeway::DevPanel

#pragma once
#include <unordered_map>
#include <vector>

#include "devpanel/Logs/LogRecord.h"

namespace Probeway::DevPanel {

/// All lines since the list was last cleared, and which of them are shown. Equal lines are kept once, with their
/// number.
class LogList {
public:
    enum Filter { None = 0, Info = 1, Warning = 2, Error = 4, All = 7 };
    struct Entry {
        LogRecord record;
        int count = 0;
    };

    /// Returns the row in which the line is shown, or -1 when it is filtered out.
    int Add(LogRecord record);
    void Clear();

    void ToggleFilter(Filter kind);
    int LogFilter() const { return logFilter; }
    void SetCollapse(bool isOn);
    bool IsCollapseOn() const { return isCollapseOn; }
    /// Shows only lines that contain the text. Only spaces: shows all.
    void Search(const std::string& text);

    int RowCount() const { return int(indicesOfListEntriesToShow.size()); }
    const Entry& Row(int row) const { return collapsedLogEntries[size_t(indicesOfListEntriesToShow[size_t(row)])]; }
    /// Number of lines since the list was last cleared.
    int Received(Filter kind) const {
        return kind == Info ? infoEntryCount : kind == Warning ? warningEntryCount : errorEntryCount;
    }
    /// All lines in order, including repeated ones.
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

#pragma once
#include <mutex>

#include "devpanel/Logs/CommandLine.h"
#include "devpanel/Logs/LogList.h"
#include "devpanel/Widgets/Widget.h"
#include "engine/script/ScriptRun.h"

namespace Probeway::DevPanel {

/// The log console: every line of the game, from whatever thread, and a line to write commands of scripts in. One at a
/// time. While its tab is hidden the lines wait.
class LogsWidget final : public Widget {
public:
    static Ref<LogsWidget> Instance() { return instance; }
    ~LogsWidget() override;

    void Initialize(Section& section) override;
    void OnLateTick() override;

    LogList logs;
    CommandLine commandLine{commandHistorySize};
    std::string searchbar;  // what is written there

    bool IsLogWindowVisible() const { return isLogWindowVisible; }
    void ShowLogWindow() { isLogWindowVisible = true; }
    /// A small sign with the counts brings it back.
    void HideLogWindow();
    void ClearLogs();
    void SetSnapToBottom(bool isOn) { snapToBottom = isOn; }
    bool IsSnappedToBottom() const { return snapToBottom; }
    /// The row that is open and shows its trace; -1 for none.
    int selectedRow = -1;
    /// The latest of the lines that wait now will be open.
    void ExpandLatestPendingLog();

    /// Runs a line as if it stood in a script. What it says comes by the log.
    void Execute(const std::string& line);
    /// Into the save folder, or what the system keeps for temporary files.
    void SaveLogsToFile() const;

    std::string Caption() const override { return "Console"; }
    /// The last line shown.
    Node Shown() const override;
    void Enter(const std::string& line) override { Execute(line); }

    // Settings.
    static constexpr int commandHistorySize = 15;
    static constexpr float minimumHeight = 512;         // units of a screen that is 2160 high
    static constexpr float topSearchbarMinWidth = 360;  // of those; a narrower window has the field below
    int maxLogLength = 10000;                           // bytes, with the trace
    bool showCommandSuggestions = true, clearCommandAfterExecution = true;
    bool toggleWithKey = false;
    std::string toggleKey = "LogWindow";  // a named button of Input; hides the window and brings it back

private:
    void ReceivedLog(LogLevel level, const std::string& line);

    static inline Ref<LogsWidget> instance;
    DynamicCircularBuffer<LogRecord> queuedLogEntries{16};
    std::mutex logEntriesLock;                         // of the queue
    std::vector<std::unique_ptr<ScriptRun>> commands;  // that still run
    int pendingLogToAutoExpand = 0, reader = 0;
    bool isLogWindowVisible = true, snapToBottom = true;
};

}  // namespace Probeway::DevPanel

#pragma once
#include <mutex>

#include "devpanel/Logs/CommandLine.h"
#include "devpanel/Logs/LogList.h"
#include "devpanel/Widgets/Widget.h"
#include "engine/script/ScriptRun.h"

namespace Probeway::DevPanel {

/// The console: shows all lines of the log, from all threads, and has a line for script commands. There is only one.
/// While its tab is hidden, new lines wait in a queue.
class LogsWidget final : public Widget {
public:
    static Ref<LogsWidget> Instance() { return instance; }
    ~LogsWidget() override;

    void Initialize(Section& section) override;
    void OnLateTick() override;

    LogList logs;
    CommandLine commandLine{commandHistorySize};
    std::string searchbar;  // text in the search field

    bool IsLogWindowVisible() const { return isLogWindowVisible; }
    void ShowLogWindow() { isLogWindowVisible = true; }
    /// Hides the window. A small button with the number of lines shows it again.
    void HideLogWindow();
    void ClearLogs();
    void SetSnapToBottom(bool isOn) { snapToBottom = isOn; }
    bool IsSnappedToBottom() const { return snapToBottom; }
    /// The row that is expanded to show its trace, or -1.
    int selectedRow = -1;
    /// Expands the latest of the waiting lines.
    void ExpandLatestPendingLog();

    /// Runs a line of a script. Its output goes to the log.
    void Execute(const std::string& line);
    /// Saves into the folder of the saved game, or else into the system's folder for temporary files.
    void SaveLogsToFile() const;

    std::string Caption() const override { return "Console"; }
    /// The last line shown.
    Node Shown() const override;
    void Enter(const std::string& line) override { Execute(line); }

    // Settings.
    static constexpr int commandHistorySize = 15;
    static constexpr float minimumHeight = 512;  // units of a screen that is 2160 high
    // The same units; in a narrower window the search field is below the buttons.
    static constexpr float topSearchbarMinWidth = 360;
    int maxLogLength = 10000;  // bytes, with the trace
    bool showCommandSuggestions = true, clearCommandAfterExecution = true;
    bool toggleWithKey = false;
    std::string toggleKey = "LogWindow";  // name of a button in `Input` that hides and shows the window

private:
    void ReceivedLog(LogLevel level, const std::string& line);

    static inline Ref<LogsWidget> instance;
    DynamicCircularBuffer<LogRecord> queuedLogEntries{16};
    std::mutex logEntriesLock;                         // protects the queue
    std::vector<std::unique_ptr<ScriptRun>> commands;  // commands that are still running
    int pendingLogToAutoExpand = 0, reader = 0;
    bool isLogWindowVisible = true, snapToBottom = true;
};

}  // namespace Probeway::DevPanel

/*
 * Takes in log lines on the threads that write them and passes them to the list once per late
 * tick. ReceivedLog fills a queue under a lock and OnLateTick empties it, so the list itself needs
 * no lock. Execute starts script runs, which are kept until a later tick finds them over.
 */
#include "devpanel/Logs/LogsWidget.h"

#include <filesystem>

#include "engine/input/Input.h"
#include "engine/platform/AppInfo.h"
#include "engine/script/ScriptWords.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::LogsWidget, Probeway::DevPanel::Widget)

SCRIPT_COMMAND("save_logs", [](ScriptRun& run, const std::vector<std::string>&) {
    if (!LogsWidget::Instance()) return run.Fail("there is no log console");
    LogsWidget::Instance()->SaveLogsToFile();
})

void LogsWidget::Initialize(Section& section) {
    Widget::Initialize(section);
    // A second console removes itself before it registers a reader, so the first one stays the
    // instance.
    if (instance) return Destroy(EntityRef());
    instance = this;
    reader = Log::AddReader([this](LogLevel level, const std::string& line) { ReceivedLog(level, line); });
}

LogsWidget::~LogsWidget() { Log::RemoveReader(reader); }

// Runs on the thread that logs. Must not log anything itself.
void LogsWidget::ReceivedLog(LogLevel level, const std::string& line) {
    // Built before the lock is taken: the trace must come from this thread, and making it should
    // not hold up the others.
    LogRecord record = LogRecord::Of(level, line, maxLogLength);
    const std::lock_guard lock(logEntriesLock);
    queuedLogEntries.Add(std::move(record));
}

void LogsWidget::OnLateTick() {
    std::erase_if(commands, [](const std::unique_ptr<ScriptRun>& run) { return run->IsOver(); });
    std::vector<LogRecord> arrived;
    {
        // Only the moving happens under the lock, so threads that log do not wait while the list
        // searches and filters.
        const std::lock_guard lock(logEntriesLock);
        while (queuedLogEntries.Count() > 0) arrived.push_back(queuedLogEntries.RemoveFirst());
    }
    for (LogRecord& record : arrived) {
        const int row = logs.Add(std::move(record));
        // Counts down to the line that was the newest when ExpandLatestPendingLog ran: with 3
        // waiting, the third to arrive is selected. If that line is filtered out, its row is -1
        // and the selection stays.
        if (pendingLogToAutoExpand > 0 && --pendingLogToAutoExpand == 0 && isLogWindowVisible && row >= 0)
            selectedRow = row;
    }
    if (toggleWithKey && Input::Pressed(toggleKey)) isLogWindowVisible ? HideLogWindow() : ShowLogWindow();
}

void LogsWidget::ExpandLatestPendingLog() {
    const std::lock_guard lock(logEntriesLock);
    pendingLogToAutoExpand = queuedLogEntries.Count();
}

void LogsWidget::HideLogWindow() {
    isLogWindowVisible = false;
    commandLine.StopBrowsing();
}

void LogsWidget::ClearLogs() {
    snapToBottom = true;
    // The rows are about to vanish, and the old number would later point to a different line.
    selectedRow = -1;
    logs.Clear();
}

void LogsWidget::Execute(const std::string& line) {
    if (Trim(line).empty()) return;
    commandLine.Remember(line);
    snapToBottom = true;
    // A line that cannot be made into a run is reported in the log, and the exception does not
    // reach the caller.
    try {
        commands.push_back(ScriptRun::OfText(line));
    } catch (const std::exception& fault) {
        Log::Error(std::string("[Console] ") + fault.what());
    }
}

Node LogsWidget::Shown() const {
    return logs.RowCount() > 0 ? Node(logs.Row(logs.RowCount() - 1).record.text) : Node();
}

void LogsWidget::SaveLogsToFile() const {
    const DateTime now = Calendar::Now();
    const std::string name = Format("{0:D2}-{1:D2}-{2}--{3:D2}-{4:D2}-{5:D2}.txt", now.Day(), now.Month(), now.Year(),
                                    now.Hour(), now.Minute(), now.Second());
    const std::string kept = AppInfo::SavePath(name);
    const std::string path = kept.empty() ? (std::filesystem::temp_directory_path() / name).string() : kept;
    const std::string fault = AppInfo::ReplaceFile(path, logs.GetAllLogs());
    if (fault.empty())
        Log::Info("Logs saved to: " + path);
    else
        Log::Error("[Console] The log was not saved to " + path + ": " + fault);
}

}  // namespace Probeway::DevPanel

/*
 * Writes log lines to stderr and to the registered readers, and counts the exceptions caught on
 * the way. All threads share one LogState behind its mutex; only the fault counter is atomic and
 * used without the lock. Guarded runs an action and hands what it throws to LogCurrentException,
 * which counts it and logs it as an error.
 */
#include "engine/core/Log.h"

#include <atomic>
#include <cstdio>
#include <exception>
#include <map>
#include <mutex>

#include "engine/core/Callback.h"

namespace engine {

namespace {
struct LogState {
    std::recursive_mutex mutex;  // any thread may log; a reader may log, too
    std::map<int, Log::Reader> readers;
    int nextHandle = 1;
    std::atomic<int> faults = 0;
    bool console = true;
};
LogState& TheLog() {
    // Never deleted, so that destructors running at the end of the program can still log.
    static LogState* state = new LogState;
    return *state;
}
}  // namespace

void Log::Write(LogLevel level, const Object* context, const std::string& text) {
    const std::string line = context ? text + " (" + context->Describe() + ")" : text;
    LogState& log = TheLog();
    const std::lock_guard lock(log.mutex);
    const char* const kind = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
    if (log.console) std::fprintf(stderr, "%s%s\n", kind, line.c_str());
    const auto readers = log.readers;  // a reader may leave while it is told
    // The lock is held meanwhile, so other threads wait. A reader removed during this round is
    // still called in it.
    for (const auto& [handle, reader] : readers) reader(level, line);
}

std::string Log::NameOf(const Object* thing) { return thing ? thing->Describe() : "null"; }

int Log::AddReader(Reader reader) {
    const std::lock_guard lock(TheLog().mutex);
    TheLog().readers[TheLog().nextHandle] = std::move(reader);
    // Handles only count up, so an old one never removes a later reader.
    return TheLog().nextHandle++;
}
void Log::RemoveReader(int handle) {
    const std::lock_guard lock(TheLog().mutex);
    TheLog().readers.erase(handle);
}
void Log::ToConsole(bool on) {
    const std::lock_guard lock(TheLog().mutex);
    TheLog().console = on;
}
int Log::FaultCount() { return TheLog().faults; }
void Log::CountFault() { ++TheLog().faults; }

void LogCurrentException(const Object* context, const char* what) {
    Log::CountFault();
    try {
        // Throws the exception being handled again to learn its type. Call this only inside a
        // catch block; elsewhere it ends the program.
        throw;
    } catch (const std::exception& fault) {
        Log::Error(context, std::string("[Fault] ") + what + ": " + fault.what());
    } catch (...) {
        Log::Error(context, std::string("[Fault] ") + what + ": unknown exception");
    }
}

bool Guarded(const Object* context, const char* what, const std::function<void()>& action) {
    // Keeps the context for the message, even if the action drops the last other reference to it.
    const Ref<const Object> kept(context);
    try {
        action();
        return true;
    } catch (...) {
        LogCurrentException(kept.Get(), what);
        return false;
    }
}

}  // namespace engine

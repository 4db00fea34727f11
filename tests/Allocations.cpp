/*
 * Replaces the global `new` and `delete` with versions over malloc and free that count each
 * allocation and, when asked, record who made one. WatchAllocations arms a watch for its own
 * thread, the next `new` there stores its call stack and disarms it, and WatchedAllocation turns
 * the stack into a command for addr2line.
 */
#include "tests/Allocations.h"

#include <execinfo.h>

#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <new>
#include <sstream>

extern "C" const char __executable_start, etext;  // set by the linker

static std::atomic<long> allocationCount = 0;

long AllocationCount() { return allocationCount; }

namespace {
struct Watch {
    bool isOn = false;
    int depth = 0;
    void* callers[32] = {};
};
thread_local constinit Watch watch;
}  // namespace

void WatchAllocations() {
    watch.isOn = true;
    watch.depth = 0;
}

std::string WatchedAllocation() {
    watch.isOn = false;
    if (watch.depth == 0) return "";
    std::ostringstream command;
    command << "addr2line -Cfipe " << std::filesystem::read_symlink("/proc/self/exe").string() << std::hex;
    // A stored address is where a call returns to, so one byte less lies within the call itself.
    // Addresses outside the program's own code, such as those in shared libraries, are left out.
    for (int i = 0; i < watch.depth; ++i)
        if (const auto* const caller = static_cast<const char*>(watch.callers[i]) - 1;
            caller >= &__executable_start && caller < &etext)
            command << " 0x" << caller - &__executable_start;
    return command.str();
}

// All forms of `new` and `delete` must be replaced, because memory from one form may be freed by another.
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++allocationCount;
    if (watch.isOn) {
        // Off before backtrace runs, so that a `new` made within that call cannot start another
        // recording.
        watch.isOn = false;
        watch.depth = backtrace(watch.callers, int(std::size(watch.callers)));
    }
    // malloc(0) may return null, which the caller would take for a lack of memory.
    return std::malloc(size ? size : 1);
}
void* operator new(std::size_t size) {
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }
void operator delete(void* memory, const std::nothrow_t&) noexcept { std::free(memory); }

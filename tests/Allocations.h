#pragma once
// Every `new` of the test program passes here, so that tests can say what allocates nothing.

#include <string>

/// How many there have been so far, on all threads.
long AllocationCount();

/// Remembers who makes the next one on this thread.
void WatchAllocations();
/// Since then: a command that names the callers, or nothing when there was none.
std::string WatchedAllocation();

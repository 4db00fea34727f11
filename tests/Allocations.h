#pragma once
// Counts every `new` of the test program, so that tests can check that something allocates no memory.

#include <string>

/// The number of allocations so far, on all threads.
long AllocationCount();

/// Remembers the callers of the next allocation on this thread.
void WatchAllocations();
/// A shell command that prints the names of those callers. Empty when there was no allocation.
std::string WatchedAllocation();

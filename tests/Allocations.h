#pragma once
// Every `new` of the test program passes here, so that tests can say what allocates nothing.

/// How many there have been so far, on all threads.
long AllocationCount();

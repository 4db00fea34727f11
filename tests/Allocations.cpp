#include "tests/Allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

static std::atomic<long> allocationCount = 0;

long AllocationCount() { return allocationCount; }

// Also the forms that the standard library leaves to a sanitizer: what one form allocates another one may free.
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++allocationCount;
    return std::malloc(size ? size : 1);
}
void* operator new(std::size_t size) {
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }
void operator delete(void* memory, const std::nothrow_t&) noexcept { std::free(memory); }

#include "engine/core/Recycled.h"

#include <cassert>
#include <new>
#include <thread>
#include <utility>

namespace engine {

#ifdef __SANITIZE_ADDRESS__  // it finds what is used after its end only when no block is used again

void* Recycled::operator new(size_t size) { return ::operator new(size); }
void Recycled::operator delete(void* block, size_t) { ::operator delete(block); }

#else

namespace {

constexpr size_t STEP = 64, SIZES = 128;  // what is larger than the last goes its own way
constexpr size_t STOCK = 1024 * 1024;     // so much is asked for at once, and never given back

struct FreeBlock {
    FreeBlock* next;
};
constinit FreeBlock* freeBlocks[SIZES] = {};  // by size, the last one given back first
constinit std::byte *stock = nullptr, *stockEnd = nullptr;

void* NewBlock(size_t size) {
    if (size_t(stockEnd - stock) < size) {
        stock = static_cast<std::byte*>(::operator new(STOCK));
        stockEnd = stock + STOCK;
    }
    return std::exchange(stock, stock + size);
}

[[maybe_unused]] bool IsGameThread() {
    static const std::thread::id game = std::this_thread::get_id();
    return std::this_thread::get_id() == game;
}

}  // namespace

void* Recycled::operator new(size_t size) {
    assert(IsGameThread());
    const size_t steps = (size + STEP - 1) / STEP;
    if (steps > SIZES) return ::operator new(size);
    FreeBlock*& first = freeBlocks[steps - 1];
    return first ? std::exchange(first, first->next) : NewBlock(steps * STEP);
}

void Recycled::operator delete(void* block, size_t size) {
    assert(IsGameThread());
    const size_t steps = (size + STEP - 1) / STEP;
    if (steps > SIZES) return ::operator delete(block);
    FreeBlock*& first = freeBlocks[steps - 1];
    first = new (block) FreeBlock{first};
}

#endif

}  // namespace engine

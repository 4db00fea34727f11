#include "engine/core/Recycled.h"

#include <cassert>
#include <new>
#include <thread>
#include <utility>

namespace engine {

namespace {

constexpr size_t STEP = 64, SIZES = 128;  // block sizes are multiples of STEP bytes; larger ones come from the system
constexpr size_t STOCK = 1024 * 1024;     // bytes taken from the system at once, and never returned

struct FreeBlock {
    FreeBlock* next;
};
constinit FreeBlock* freeBlocks[SIZES] = {};  // one linked list for each block size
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

size_t StepsOf(size_t size) { return (size + STEP - 1) / STEP; }
bool IsRecycled(size_t size) { return Recycled::IS_ON && size > 0 && StepsOf(size) <= SIZES; }

}  // namespace

void* Recycled::operator new(size_t size) {
    assert(IsGameThread());
    if (!IsRecycled(size)) return ::operator new(size);
    FreeBlock*& first = freeBlocks[StepsOf(size) - 1];
    return first ? std::exchange(first, first->next) : NewBlock(StepsOf(size) * STEP);
}

void Recycled::operator delete(void* block, size_t size) {
    assert(IsGameThread());
    if (!IsRecycled(size)) return ::operator delete(block, size);
    FreeBlock*& first = freeBlocks[StepsOf(size) - 1];
    first = new (block) FreeBlock{first};
}

}  // namespace engine

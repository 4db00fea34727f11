// Replaces `malloc` when it is loaded before the game (LD_PRELOAD). It returns memory in a random order, which SCATTER
// decides, and fills it with garbage. The game must behave in the same way with every order.
#include <cstdint>
#include <cstdlib>
#include <cstring>

extern "C" void* __libc_malloc(size_t size);

namespace {

constexpr size_t STEP = 32, SIZES = 64, WAITING = 256;

uint64_t Chance() {
    static thread_local uint64_t state = 0;
    if (!state) {
        const char* seed = std::getenv("SCATTER");
        state = 88172645463325252u + (seed ? std::strtoull(seed, nullptr, 10) : 0) * 0x9e3779b97f4a7c15u;
    }
    state ^= state << 13;
    state ^= state >> 7;
    state ^= state << 17;
    return state;
}

}  // namespace

/// Keeps some blocks of each size ready. Returns one of them and puts a new one in its place.
extern "C" void* malloc(size_t size) noexcept {
    static thread_local void* ready[SIZES][WAITING];
    const uint64_t chance = Chance();
    const size_t steps = size ? (size + STEP - 1) / STEP : 1;
    void* block = nullptr;
    if (steps <= SIZES) {
        size = steps * STEP;
        void*& place = ready[steps - 1][chance % WAITING];
        block = place;
        place = __libc_malloc(size);
    }
    if (!block) block = __libc_malloc(size);
    if (block) std::memset(block, int(chance >> 32 & 0xff), size);
    return block;
}

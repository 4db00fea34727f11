#pragma once
// The one source of chance, seedable, so that a run can be repeated exactly.

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// A sequence of random numbers. Scripts have their own, so that they do not change what the game draws from its one.
class RandomSource {
public:
    explicit RandomSource(uint64_t seed = 1) { Seed(seed); }
    void Seed(uint64_t seed);
    uint64_t Next();
    float Value();                         // 0..1, both ends
    float Range(float from, float to);     // both ends
    int Range(int from, int toExclusive);  // `from` when the range is empty

private:
    uint64_t state[2];
};

struct Random {
    static RandomSource& Source();
    static void Seed(uint64_t seed) { Source().Seed(seed); }
    static float Value() { return Source().Value(); }
    static float Range(float from, float to) { return Source().Range(from, to); }
    static int Range(int from, int toExclusive) { return Source().Range(from, toExclusive); }
    static Vec2 InCircle();  // radius 1
    static Vec3 InSphere();  // radius 1

    template <class List> static void Shuffle(List& list) {
        for (int i = int(list.size()) - 1; i > 0; --i) std::swap(list[size_t(i)], list[size_t(Range(0, i + 1))]);
    }
};

}  // namespace engine

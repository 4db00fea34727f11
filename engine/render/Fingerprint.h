#pragma once
#include <array>
#include <bit>
#include <cstdint>

#include "engine/core/Math.h"

namespace engine {

/// A hash by which to tell whether data have changed: equal data give equal values, and different data practically
/// always give different ones.
class Fingerprint {
public:
    void Add(uint64_t number) { value = (value ^ number) * 1099511628211ull, value ^= value >> 32; }
    void Add(float number) { Add(uint64_t(std::bit_cast<uint32_t>(number))); }
    void Add(Vec3 v) { Add(v.x), Add(v.y), Add(v.z); }
    void Add(const Vec4& v) {
        const auto halves = std::bit_cast<std::array<uint64_t, 2>>(v);
        Add(halves[0]), Add(halves[1]);
    }
    void Add(const Mat4& m) {
        for (int i = 0; i < 4; ++i) Add(m[i]);
    }
    uint64_t Value() const { return value; }

private:
    uint64_t value = 14695981039346656037ull;
};

}  // namespace engine

/*
 * Derives every random number from Next(), which advances two words of state, so the same seed and
 * the same order of calls repeat the same results.
 */
#include "engine/core/Random.h"

namespace engine {

void RandomSource::Seed(uint64_t seed) {
    for (uint64_t& word : state) {  // fills all bits, even from a small seed
        seed += 0x9e3779b97f4a7c15ull;
        uint64_t z = seed;
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9ull;
        z = (z ^ (z >> 27)) * 0x94d049bb133111ebull;
        word = z ^ (z >> 31);
    }
}

uint64_t RandomSource::Next() {  // xoroshiro128+
    const uint64_t a = state[0], result = a + state[1], b = state[1] ^ a;
    state[0] = ((a << 24) | (a >> 40)) ^ b ^ (b << 16);
    state[1] = (b << 37) | (b >> 27);
    return result;
}

// The top 24 bits give 0 to 16777215; dividing by 16777215 makes both ends reachable.
float RandomSource::Value() { return float(double(Next() >> 40) / double((1 << 24) - 1)); }
float RandomSource::Range(float from, float to) { return from + (to - from) * Value(); }
int RandomSource::Range(int from, int toExclusive) {
    // The shift leaves 31 bits, so the remainder fits an int. Range(0, 6) gives 0 to 5.
    return toExclusive <= from ? from : from + int((Next() >> 33) % uint64_t(int64_t(toExclusive) - from));
}

RandomSource& Random::Source() {
    static RandomSource source;
    return source;
}

Vec2 Random::InCircle() {
    // Points in the square's corners are drawn again, which keeps the spread even but makes the
    // number of draws vary.
    for (;;) {
        const Vec2 point(Range(-1.0f, 1.0f), Range(-1.0f, 1.0f));
        if (glm::dot(point, point) <= 1) return point;
    }
}
Vec3 Random::InSphere() {
    for (;;) {
        const Vec3 point(Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f));
        if (glm::dot(point, point) <= 1) return point;
    }
}

}  // namespace engine

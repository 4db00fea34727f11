#include "engine/render/PictureShare.h"

#include <algorithm>

namespace engine {

namespace {
constexpr float MOST = 13;   // milliseconds; the rest of a sixtieth of a second is for the interface
constexpr float ROOMY = 11;  // milliseconds that a finer picture may take by our estimate
constexpr float STEP = 0.125f, LEAST = 0.5f;
constexpr int ROUND = 30;  // pictures; the quickest counts, so that no hitch makes a strong card look weak
// Rounds with time to spare before a finer step, so that the picture does not change to and fro.
constexpr int ROOMY_ROUNDS = 8;
}  // namespace

void PictureShare::Add(float milliseconds) {
    quickest = pictures == 0 ? milliseconds : std::min(quickest, milliseconds);
    if (++pictures < ROUND) return;
    pictures = 0;
    // The time grows with the number of pixels.
    const auto expected = [took = quickest, now = share](float other) { return took * (other * other) / (now * now); };
    if (quickest > MOST) {
        roomyRounds = 0;
        while (share > LEAST && expected(share) > MOST) share -= STEP;
    } else if (share < 1 && expected(share + STEP) < ROOMY) {
        if (++roomyRounds < ROOMY_ROUNDS) return;
        roomyRounds = 0;
        share += STEP;
    } else {
        roomyRounds = 0;
    }
}

}  // namespace engine

#include "engine/render/PictureShare.h"

#include <algorithm>

namespace engine {

namespace {
constexpr float MOST = 13;  // milliseconds for the world; the rest of a sixtieth of a second is for the interface
constexpr float ROOMY =
    11;  // the resolution rises only when the finer picture is expected to take less than this, in milliseconds
constexpr float STEP = 0.125f, LEAST = 0.5f;
constexpr int ROUND =
    30;  // pictures per round; only the quickest counts, so that a single hitch does not lower the resolution
// So many rounds in a row must have time to spare before the resolution rises, so that it does not go up and down.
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

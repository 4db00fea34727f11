#pragma once
#include <array>

namespace engine {

/// Measures how long the graphics card is busy with something. The results come some frames later, so that the game
/// never waits for the card.
class CardClock {
public:
    void Delete();
    void Begin();
    void End();
    /// Hands over what has come since the last call, in milliseconds. To be called before Begin().
    template <class F> void Take(F&& take) {
        for (float milliseconds; TakeOne(milliseconds);) take(milliseconds);
    }

private:
    static constexpr int SLOTS = 4;
    bool TakeOne(float& milliseconds);
    std::array<unsigned, SLOTS> queries{};
    int begun = 0, taken = 0;
    bool isRunning = false;
};

}  // namespace engine

#pragma once
#include <array>

namespace engine {

/// How long the graphics card itself is busy with something. It answers some frames later, and nobody waits for it.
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

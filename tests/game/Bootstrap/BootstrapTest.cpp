#include <gtest/gtest.h>

#include "game/Bootstrap/Bootstrap.h"
#include "game/Bootstrap/LoadingRun.h"
#include "tests/game/GameWorld.h"

namespace {

/// Writes down when it was started.
class PaperService final : public Component, public IBootstrapService {
public:
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override {
        order += Name();
        for (int frame = 0; frame < frames; ++frame) AWAIT(NextFrame());
        if (fails) throw std::runtime_error("no");
        isInitialized = true;
    }
    static inline std::string order;

    int frames = 0;
    bool fails = false;
    FIELDS(frames, fails)

private:
    bool isInitialized = false;
};

}  // namespace

REGISTER(PaperService)

TEST(Bootstrap, StartsServicesInTheirOrderWhateverIsMissingOrLate) {
    PaperService::order.clear();
    GameWorld world(R"({"entities": [
      {"name": "Start", "components": [{"type": "BootstrapManagers", "rateController": "d", "currencyManager": "b", "timeManager": "a",
                                        "gameController": "Plain", "petsManager": "c", "inactivityAdsWarning": "e"}]},
      {"name": "Plain", "components": [{"type": "SceneObject"}]},
      {"name": "a", "components": [{"type": "PaperService"}]}, {"name": "b", "components": [{"type": "PaperService"}]},
      {"name": "c", "components": [{"type": "PaperService", "frames": 3}]},
      {"name": "d", "components": [{"type": "PaperService", "fails": true}]}, {"name": "e", "components": [{"type": "PaperService"}]}]})");
    EXPECT_EQ(PaperService::order, "abc") << "without a frame in between";
    EXPECT_TRUE(world.Logged("Bootstrap component is null. Skip"));
    EXPECT_TRUE(world.Logged("Plain has not IBootstrapService. Skip"));
    world.Frames(5);
    EXPECT_EQ(PaperService::order, "abcd") << "a service that fails ends the sequence";
}

TEST(LoadingRun, WaitsForItsGateAndThenRunsToTheEnd) {
    LoadingRun run(3);
    for (int frame = 0; frame < 2000; ++frame) run.Step(0.016f, false, 0.9f);
    EXPECT_NEAR(run.Progress(), 0.91f, 0.01f);
    int frames = 0;
    for (; !run.IsOver() && frames < 500; ++frames) run.Step(0.016f, frames == 0, 0.9f);
    EXPECT_LT(frames, 100) << "one open gate is enough";

    LoadingRun paused(3);
    paused.Step(2, false, 0.9f);
    EXPECT_FLOAT_EQ(paused.Seconds(), 0.2f) << "a pause of the machine does not count";
}

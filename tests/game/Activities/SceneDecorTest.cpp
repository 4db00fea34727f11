/*
 * Checks that the mark over a decoration follows the decoration as it is switched off and on, and
 * that asking whether it can be used allocates no memory.
 */
#include "game/Activities/SceneDecor.h"

#include "game/Markers/AdPointerView.h"
#include "tests/Allocations.h"
#include "tests/game/RunningGame.h"

TEST_F(RunningGame, ADecorationThatComesBackIsMarkedAgain) {
    const Ref<Entity> aquarium = Scenes::Find<SceneDecor>()->EntityRef();
    const auto isMarked = [&] {
        // Marks are given half a second to appear or go.
        world->Run(0.5);
        // Other things may be marked too, so the one that points at the aquarium is searched for.
        const std::vector<Ref<AdPointerView>> marks = Scenes::FindAll<AdPointerView>();
        return std::any_of(marks.begin(), marks.end(), [&](const Ref<AdPointerView>& mark) {
            return mark->GetWorldToCanvas()->target == aquarium;
        });
    };
    EXPECT_TRUE(isMarked());
    aquarium->SetActive(false);
    EXPECT_FALSE(isMarked());
    aquarium->SetActive(true);
    EXPECT_TRUE(isMarked());
}

TEST_F(RunningGame, ADecorationCostsNothingWhileThePlayerLooksAtIt) {
    const Ref<SceneDecor> aquarium = Scenes::Find<SceneDecor>();
    // Asked once before counting, so that anything set up on first use is not charged to the ten
    // frames.
    EXPECT_TRUE(aquarium->Active() && aquarium->CanApply(nullptr));
    const long before = AllocationCount();
    for (int frame = 0; frame < 10; ++frame) aquarium->Active(), aquarium->CanApply(nullptr);
    EXPECT_EQ(AllocationCount(), before);
}

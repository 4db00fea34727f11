/*
 * Checks how SkeletalLayerAnimator plays single clips and sequences made of a start, a loop and an
 * end. One test works only on the numbers of the ranges; the others play on a model and look at
 * callbacks, handles or the pose as time passes. SequenceWorld supplies the player and the short
 * clips.
 */
#include "game/Hud/Motions/SkeletalLayerAnimator.h"

#include <gtest/gtest.h>

#include "engine/render/ModelRenderer.h"
#include "tests/PlayWorld.h"

namespace {

/// Clips "a" to "e" of a tenth of a second each, for a model that stands there.
struct SequenceWorld : PlayWorld {
    SequenceWorld()
        : PlayWorld(R"({"entities": [{"name": "Figure",
        "components": [{"type": "ModelRenderer", "model": "cat", "coat": "milk"},
        {"type": "SkeletalLayerAnimator"}]}]})") {}
    // Makes the clips anew and lists the first few of them: 3 gives a, b, c. Only five exist, so
    // clips must not exceed 5. With from and to at -1 the animator divides the list by itself.
    Ref<SkeletalAnimationSettings> Settings(int clips, bool loop, int from = -1, int to = -1) {
        Assets::Forget();
        for (const char* name : {"a", "b", "c", "d", "e"}) Assets::Make<AnimationClip>(name)->length = 0.1f;
        const Ref<SkeletalAnimationSettings> settings = Assets::Make<SkeletalAnimationSettings>("settings");
        for (int i = 0; i < clips; ++i) settings->clips.push_back(std::string(1, char('a' + i)));
        settings->loop = loop;
        settings->loopFrom = from, settings->loopTo = to;
        return settings;
    }
    // The base class is built before this member, so Figure already exists when it is looked up.
    Ref<SkeletalLayerAnimator> player = Find<SkeletalLayerAnimator>("Figure");
};

}  // namespace

TEST(SkeletalLayerAnimator, DividesAListOfClipsIntoThreePhases) {
    SequenceWorld world;
    // A range is empty when its last clip lies before its first, as {1, 0} for the end of a single
    // clip. Five looping clips without bounds give 0, then 1 to 3, then 4; with two clips the
    // first is both start and loop.
    const struct {
        const char* name;
        int clips;
        bool loop;
        int from, to;
        int ranges[3][2];  // first and last clip of start, loop and end
    } rows[] = {
        {"once through", 3, false, -1, -1, {{0, 2}, {0, 2}, {0, 2}}},
        {"one clip", 1, true, -1, -1, {{0, 0}, {0, 0}, {1, 0}}},
        {"two clips", 2, true, -1, -1, {{0, 0}, {0, 0}, {1, 1}}},
        {"five clips", 5, true, -1, -1, {{0, 0}, {1, 3}, {4, 4}}},
        {"a loop of its own", 5, true, 2, 3, {{0, 1}, {2, 3}, {4, 4}}},
        {"all of it loops", 3, true, 0, 2, {{0, -1}, {0, 2}, {3, 2}}},
    };
    for (const auto& row : rows)
        for (int phase = 0; phase < 3; ++phase) {
            SCOPED_TRACE(std::string(row.name) + ", phase " + std::to_string(phase));
            int first = -5, last = -5;
            EXPECT_EQ(SkeletalLayerAnimator::DefineRange(*world.Settings(row.clips, row.loop, row.from, row.to), phase,
                                                         first, last),
                      row.ranges[phase][0]);
            EXPECT_EQ(last, row.ranges[phase][1]);
        }
}

TEST(SkeletalLayerAnimator, LoopsUntilItIsToldToEnd) {
    SequenceWorld world;
    int finished = 0;
    const Callback<> finish(world.player.Get(), [&finished] { ++finished; });
    const SkeletalLayerAnimator::Handle dance = world.player->Play(world.Settings(3, true), finish);
    ASSERT_TRUE(dance);
    world.Run(2);
    EXPECT_EQ(finished, 0);
    EXPECT_FALSE(world.player->Play("a", false)) << "a sequence runs";
    dance->Exit();
    // The closing clip takes 0.1 seconds, so the end must come within this time.
    world.Run(0.15);
    EXPECT_EQ(finished, 1);
    EXPECT_TRUE(dance->outdated());
    EXPECT_TRUE(world.player->Play("a", false));

    world.player->Play(world.Settings(3, true), finish);
    world.player->Play(world.Settings(2, false), finish);
    world.Run(0.4);
    EXPECT_EQ(finished, 2) << "the first one was replaced, and says nothing";
}

TEST(SkeletalLayerAnimator, AClipCanBeFollowedByTheNextOne) {
    SequenceWorld world;
    world.Settings(2, false);
    int passes = 0;
    const Callback<> count(world.player.Get(), [&passes] { ++passes; });
    // The looping b is started from inside the callback that ends a. About 0.9 seconds then
    // remain, room for some nine passes, and count is called for each.
    world.player->Play("a", false, {world.player.Get(), [&] { world.player->Play("b", true, count); }});
    world.Run(1);
    EXPECT_GT(passes, 5) << "the end of the first took the second away";
}

TEST(SkeletalLayerAnimator, MovesTheFigure) {
    SequenceWorld world;
    ASSERT_TRUE(world.player->Play("cat/walk", true));
    world.Run(0.2);
    const auto& nodes = world.Find<ModelRenderer>("Figure")->Pose().nodes;
    EXPECT_TRUE(
        std::any_of(nodes.begin(), nodes.end(), [](const ModelPose::Node& node) { return node.turn != Vec3(0); }));
}

#include "game/Views/CopyScale.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

TEST(CopyScale, KeepsOneThingAsLargeAsAnother) {
    PlayWorld world(R"({"entities": [
        {"name": "Big", "scale": [2, 2, 2], "children": [{"name": "Source", "scale": [0.5, 1, 1]}]},
        {"name": "Small", "scale": [0.5, 0.5, 0.5], "children": [{"name": "Target", "components": [
            {"type": "CopyScale", "source": "Big/Source", "target": "."}]}]}
    ]})");
    const Ref<CopyScale> copy = world.Find<CopyScale>();
    const Entity& target = copy->GetEntity();
    world.Frames(2);
    EXPECT_EQ(target.LocalScale(), Vec3(1)) << "not before it is wanted";
    copy->dontCopy = false;
    world.Frames(2);
    EXPECT_EQ(target.LocalScale(), Vec3(0.5f, 1, 1));
    copy->useLossy = true;
    world.Frames(2);
    EXPECT_EQ(target.Scale(), Vec3(1, 2, 2)) << "as large in the world, whatever their parents are";
}

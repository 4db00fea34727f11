/*
 * Checks that a hedge turns see-through while it stands between camera and player, and is solid
 * again when both are on one side.
 */
#include <gtest/gtest.h>

#include "engine/render/ModelRenderer.h"
#include "tests/game/GameWorld.h"

TEST(ClearHedge, NeverHidesThePlayer) {
    GameWorld world(R"({"entities": [
        {"name": "Hedge", "components": [{"type": "PieceRow", "model": "kit_hedge", "length": 10}, {"type": "ClearHedge"}]},
        {"name": "Player", "position": [0, 0, 1]},
        {"name": "Camera", "position": [0, 2, 6], "components": [{"type": "CameraView", "follows": "Player"}]}]})");
    const Ref<ModelRenderer> hedge = world.Find<ModelRenderer>("Hedge");
    // The hedge stands at z = 0. Player 1 and camera 6 share a side, 1 and -4 do not, and -1 and
    // -4 do again.
    world.Run(1);
    EXPECT_EQ(hedge->GetFloat("_Transparency"), 0) << "both are on the same side";
    world.Find("Camera")->SetPosition({0, 2, -4});
    world.Run(1);
    EXPECT_GT(hedge->GetFloat("_Transparency"), 0.8f);
    world.Find("Player")->SetPosition({0, 0, -1});
    world.Run(1);
    EXPECT_EQ(hedge->GetFloat("_Transparency"), 0);
}

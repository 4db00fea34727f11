#include <gtest/gtest.h>

#include "engine/render/ModelRenderer.h"
#include "tests/game/GameWorld.h"

TEST(ClearView, NothingHidesThePlayer) {
    GameWorld world(R"({"entities": [
        {"name": "Tree", "components": [{"type": "ModelRenderer", "model": "tree"}, {"type": "BoxCollider", "center": [0, 3.5, 0], "size": [0.9, 7, 0.9]}]},
        {"name": "Player", "position": [0, 0, 1]},
        {"name": "Camera", "position": [0, 2, 6], "components": [{"type": "CameraView", "follows": "Player"}, {"type": "ClearView"}]}]})");
    const Ref<ModelRenderer> tree = world.Find<ModelRenderer>("Tree");
    world.Run(1);
    EXPECT_EQ(tree->GetFloat("_Transparency"), 0) << "it stands behind the player";
    world.Find("Camera")->SetPosition({0, 2, -4});
    world.Run(1);
    EXPECT_GT(tree->GetFloat("_Transparency"), 0.8f);
    world.Find("Player")->SetPosition({2, 0, 1});
    world.Run(1);
    EXPECT_EQ(tree->GetFloat("_Transparency"), 0);
}

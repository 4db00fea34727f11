/*
 * Puts something near the line between a camera with ClearView and the entity it follows, then
 * reads _Transparency from the model, where 0 is fully visible. Each test moves one or two
 * entities and runs the same world again, so a model that has faded must also come back. The world
 * has to run after a move before a check means anything.
 */
#include <gtest/gtest.h>

#include "engine/render/ModelRenderer.h"
#include "game/Park/Visitors/DisplayNPCName.h"
#include "game/Park/Visitors/RavidoduzNPC.h"
#include "tests/game/GameWorld.h"

TEST(ClearView, NothingHidesThePlayer) {
    GameWorld world(R"({"entities": [
        {"name": "Tree", "components": [{"type": "ModelRenderer", "model": "tree"}, {"type": "BoxCollider", "center": [0, 3.5, 0], "size": [0.9, 7, 0.9]}]},
        {"name": "Player", "position": [0, 0, 1]},
        {"name": "Camera", "position": [0, 2, 6], "components": [{"type": "CameraView", "follows": "Player"}, {"type": "ClearView"}]}]})");
    const Ref<ModelRenderer> tree = world.Find<ModelRenderer>("Tree");
    world.Run(1);
    EXPECT_EQ(tree->GetFloat("_Transparency"), 0) << "it stands behind the player";
    // The camera passes from z = 6 to z = -4 while the player stays at z = 1, so the tree at the
    // origin now stands between them.
    world.Find("Camera")->SetPosition({0, 2, -4});
    world.Run(1);
    EXPECT_GT(tree->GetFloat("_Transparency"), 0.8f);
    // The line from camera to player now crosses z = 0 at x = 1.6, well outside the collider's
    // half width of 0.45.
    world.Find("Player")->SetPosition({2, 0, 1});
    world.Run(1);
    EXPECT_EQ(tree->GetFloat("_Transparency"), 0);
}

TEST(ClearView, CrownsHideThePlayerAsTrunksDo) {
    GameWorld world(R"({"entities": [
        {"name": "Pine", "position": [1.2, 0, -1], "components": [
            {"type": "ModelRenderer", "model": "pine", "scale": [2, 2, 2]}, {"type": "BoxCollider", "center": [0, 3.5, 0], "size": [0.9, 7, 0.9]}]},
        {"name": "Player", "position": [0, 0, 3]},
        {"name": "Camera", "position": [0, 2, -2], "components": [{"type": "CameraView", "follows": "Player"}, {"type": "ClearView"}]}]})");
    const Ref<ModelRenderer> pine = world.Find<ModelRenderer>("Pine");
    // The collider spans x from 0.75 to 1.65 and the line of sight runs along x = 0, so a test
    // against the collider alone would leave the pine opaque.
    world.Run(1);
    EXPECT_GT(pine->GetFloat("_Transparency"), 0.8f) << "the trunk stands beside the way, its branches across";
    EXPECT_GT(pine->GetFloat("_Transparency"), 0.98f) << "right before the eye they would be a large grey patch";
    world.Find("Pine")->SetPosition({3.2f, 0, -1});
    world.Run(1);
    EXPECT_EQ(pine->GetFloat("_Transparency"), 0);
    // Here the pine is three units from the camera instead of one, so only the lower bound of 0.8
    // is asked for.
    world.Find("Pine")->SetPosition({1, 0, 1});
    world.Run(1);
    EXPECT_GT(pine->GetFloat("_Transparency"), 0.8f) << "only the head is behind its lowest branches";
    world.Find("Camera")->SetPosition({0, 1.7f, -2});
    world.Find("Pine")->SetPosition({1.4f, 0, 1});
    world.Run(1);
    EXPECT_GT(pine->GetFloat("_Transparency"), 0.8f) << "they reach out farthest at their lower rim";
}

TEST(ClearView, PeopleBetweenCameraAndPlayerAreLookedThroughWithAllTheyWear) {
    GameWorld world(R"({"entities": [
        {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -1, 0], "size": [99, 2, 99]}]},
        {"template": "park/ParkPlayer", "name": "Player"},
        {"template": "park/Visitor", "name": "Ann", "position": [0, 0, -1.6], "children": [{"name": "Bag", "components": [{"type": "ModelRenderer", "model": "crown"}]}]},
        {"name": "Camera", "position": [0, 2.75, -4.9], "rotation": [11, 0, 0], "components": [{"type": "CameraView", "follows": "Player"}, {"type": "ClearView"}]}]})");
    const Ref<Entity> ann = world.Find("Ann");
    const Ref<DisplayNPCName> name = ann->GetInChildren<DisplayNPCName>();
    name->lblName->text = "Ann";
    ann->Get<RavidoduzNPC>()->SetEnabled(false);  // else she walks on
    world.Run(1);
    EXPECT_GT(ann->Get<ModelRenderer>()->GetFloat("_Transparency"), 0.8f) << "her head is before the player's legs";
    // The bag has a renderer of its own on a child entity, so fading just the visitor's own model
    // is not enough.
    EXPECT_GT(world.Find<ModelRenderer>("Bag")->GetFloat("_Transparency"), 0.8f);
    EXPECT_EQ(name->opacity->alpha, 0);
    // At 1.5 aside she no longer covers the player, and both the model and the name have to
    // return.
    ann->SetPosition({1.5f, 0, -1.6f});
    world.Run(1);
    EXPECT_EQ(ann->Get<ModelRenderer>()->GetFloat("_Transparency"), 0);
    EXPECT_EQ(name->opacity->alpha, 1);
}

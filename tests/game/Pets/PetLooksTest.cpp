/*
 * Checks how a pet's looks follow its state: dirt, ice, the teleport glow and the turn of its
 * head. The first three tests build a tiny world from scene text, set a value or start an effect,
 * let game time pass and read back the renderer's values or the ice's scale. The last one loads a
 * whole scene and measures the head node instead.
 */
#include <gtest/gtest.h>

#include "game/Pets/Looks/PetLooks.h"
#include "game/Pets/PetAI.h"
#include "tests/game/GameWorld.h"

TEST(PetLooks, PetsAreEitherCleanOrDirtyAfterASecond) {
    // The limit lies between 0.29 and 0.3, and 0.3 itself already counts as dirty. The settled
    // value has to be exactly 0 or 1, never something between.
    const struct { float authored, settled; } cases[] = {{0, 0}, {0.29f, 0}, {0.3f, 1}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.authored);
        GameWorld world(R"({"entities": [{"name": "Pet",
            "components": [{"type": "ModelRenderer", "model": "cat"}, {"type": "DirtyScript"}]}]})");
        const Ref<DirtyScript> dirt = world.Find<DirtyScript>("Pet");
        dirt->_dirty = one.authored;
        world.Run(1.1);
        EXPECT_EQ(world.Find<ModelRenderer>("Pet")->GetFloat("_DirtAlpha"), one.settled);
        EXPECT_EQ(dirt->isClean(), one.settled == 0);
    }
}

TEST(PetLooks, IceGrowsAndMeltsAndIsGoneWithItsPet) {
    GameWorld world(R"({"entities": [{"name": "Pet",
        "components": [{"type": "FrostPetScript", "_iceCubeTransform": "./Ice"}], "children": [{"name": "Ice"}]}]})");
    const Ref<FrostPetScript> frost = world.Find<FrostPetScript>("Pet");
    const Ref<Entity> ice = frost->_iceCubeTransform;
    world.Frames(1);
    EXPECT_FALSE(ice->ActiveSelf());
    frost->SetFreeze(0.5f);
    EXPECT_TRUE(ice->ActiveSelf());
    EXPECT_FLOAT_EQ(ice->LocalScale().y, 0.5f);
    frost->SetFreezeStatus(false);
    world.Run(1.1);
    EXPECT_FALSE(ice->ActiveSelf());
    // The ice is a child of the pet, but ActiveSelf reads its own flag. Hiding it along with its
    // parent would not be enough, as it would come back with the pet.
    frost->SetFreezeStatus(true);
    world.Run(0.5);
    world.Find("Pet")->SetActive(false);
    EXPECT_FALSE(ice->ActiveSelf());
}

TEST(PetLooks, TeleportGlowsOnceAndLeavesNothingBehind) {
    GameWorld world(R"({"entities": [{"name": "Pet",
        "components": [{"type": "ModelRenderer", "model": "cat"}, {"type": "CharacterFXController"}]}]})");
    const Ref<ModelRenderer> body = world.Find<ModelRenderer>("Pet");
    const Ref<CharacterFXController> effects = world.Find<CharacterFXController>("Pet");
    effects->PlayTeleportEffect(1, 1);
    world.Run(1);
    EXPECT_GT(body->GetFloat("_OverlayStrength"), 0.9f);
    effects->PlayTeleportEffect(1, 1);  // starts over
    EXPECT_LT(body->GetFloat("_OverlayStrength"), 0.1f);
    world.Run(0.5);
    // Half a second into the second glow, so the overlay must be cleared by switching the pet off
    // and not by the effect's own end.
    world.Find("Pet")->SetActive(false);
    EXPECT_EQ(body->GetFloat("_UseOverlay"), 0);
}

TEST(PetLooks, PetAtRestLooksAtThePlayerBeforeItNowAndThen) {
    GameWorld world("try/wash.scene");
    const Ref<Entity> pet = world.Find("Marmalade"), player = world.Find("Player");
    const Ref<ModelRenderer> body = pet->GetInChildren<ModelRenderer>();
    // Without its AI the pet stays where it is, so only the head can move.
    pet->Get<PetAI>()->SetEnabled(false);
    const auto headTurn = [&] {
        // Column 2 is the head's z axis. In the pet's own space atan2(x, z) is 0 straight ahead
        // and grows towards +x, so a player at (1, 0, 1) stands at 45 degrees.
        const Vec3 ahead = pet->DirectionToLocal(Vec3(body->NodeMatrix(body->FindNode("Head"))[2]));
        return glm::degrees(std::atan2(ahead.x, ahead.z));
    };
    player->SetPosition(pet->PointToWorld({1, 0, 1}));
    EXPECT_TRUE(world.RunUntil(12, [&] { return headTurn() > 30; }));
    EXPECT_TRUE(world.RunUntil(12, [&] { return headTurn() < 10; })) << "it looks elsewhere, too";
    // This is about 169 degrees round, nearly behind the pet. One second lets an earlier glance
    // end before ten seconds of samples begin.
    player->SetPosition(pet->PointToWorld({0.2f, 0, -1}));
    world.Run(1);
    for (int i = 0; i < 20; ++i, world.Run(0.5))
        EXPECT_LT(std::abs(headTurn()), 15) << "whoever stands behind it is not seen";
}

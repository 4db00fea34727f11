/*
 * Checks that EffectsManager lends out effects and spots again once they are finished, and that a
 * PetBed counts its dirt. The manager tests build a scene whose manager reads "EffectsData", and
 * go through GameWorld::Initialize before they expect anything from it. Reuse is judged by
 * comparing the returned Refs: a finished object must come back as the very same one, a busy one
 * must not. The bed test needs no manager, since its spots stand in the scene.
 */
#include <gtest/gtest.h>

#include "game/Care/PetBed.h"
#include "game/Effects/EffectsManager.h"
#include "tests/game/GameWorld.h"

using namespace EffectsSystem;

TEST(Effects, FinishedOnesAreShownAgainAndBusyOnesLeftAlone) {
    GameWorld world(R"({"entities": [{"name": "Effects",
        "components": [{"type": "EffectsSystem.EffectsManager", "_effectsData": "EffectsData"}]}]})");
    const Ref<EffectsSystem::EffectsManager> effects = world.Find<EffectsSystem::EffectsManager>();
    EXPECT_FALSE(effects->ActivateEffect(EffectType::WaterSplash, Vec3(0))) << "not started yet";
    world.Initialize(*effects);

    const Ref<ParticleEffect> first = effects->ActivateEffect(EffectType::WaterSplash, {1, 0, 0});
    const Ref<ParticleEffect> second = effects->ActivateEffect(EffectType::WaterSplash, {2, 0, 0});
    ASSERT_TRUE(first && second);
    EXPECT_NE(first, second);
    EXPECT_EQ(first->GetEntity().Position(), Vec3(1, 0, 0));
    // The second splash began in the same frame and may be over by now as well, so the next check
    // also fixes which of the two is taken first.
    ASSERT_TRUE(world.RunUntil(5, [&] { return !first->IsPlaying(); }));
    EXPECT_EQ(effects->ActivateEffect(EffectType::WaterSplash, {3, 0, 0}), first);
    EXPECT_FALSE(effects->ActivateEffect(EffectType::None, Vec3(0)));
}

TEST(Spots, GrowDryUpAndReturnToTheirPlace) {
    GameWorld world(R"({"entities": [{"name": "Pet"}, {"name": "Effects",
        "components": [{"type": "EffectsSystem.EffectsManager", "_effectsData": "EffectsData"}]}]})");
    const Ref<EffectsSystem::EffectsManager> effects = world.Find<EffectsSystem::EffectsManager>();
    world.Initialize(*effects);
    const Ref<Spot> puddle = effects->SpotAppear(SpotType::Water, {1, 0, 0});
    ASSERT_TRUE(puddle);
    // Hanging the puddle on the pet is what gives the later check of "EffectsParent" its meaning:
    // the spot has to be moved back, not merely left where it was.
    puddle->GetEntity().SetParent(world.Find("Pet"));
    EXPECT_NE(effects->SpotAppear(SpotType::Water, Vec3(0)), puddle);
    // Asked to go while it is still growing, the puddle must finish growing first: half a second
    // later it is active and at its full scale of 1.
    puddle->Disappear();
    world.Run(0.5);
    EXPECT_TRUE(puddle->IsActive()) << "not while it grows";
    EXPECT_NEAR(puddle->GetEntity().LocalScale().x, 1, 0.001f);

    // Of the 9.5 seconds run since Disappear, only 1 passes at normal scale. Drying that followed
    // the scaled time would not be over yet.
    Time::SetScale(0);
    world.Run(8.5);
    Time::SetScale(1);
    world.Run(0.5);
    EXPECT_FALSE(puddle->IsActive()) << "water dries while the game stands still, too";
    EXPECT_FALSE(puddle->GetEntity().Active());
    EXPECT_EQ(puddle->GetEntity().Parent(), world.Find("EffectsParent"));
    EXPECT_EQ(effects->SpotAppear(SpotType::Water, Vec3(0)), puddle);
}

TEST(Spots, DoNotLieInTheNextPlaceToo) {
    GameWorld world(R"({"entities": [{"name": "Effects",
        "components": [{"type": "EffectsSystem.EffectsManager", "_effectsData": "EffectsData"}]}]})");
    const Ref<EffectsSystem::EffectsManager> effects = world.Find<EffectsSystem::EffectsManager>();
    world.Initialize(*effects);
    Scenes::LoadText(R"({"entities": []})", "house");
    ASSERT_TRUE(effects->SpotAppear(SpotType::Dirt, Vec3(0)));
    // The manager's own scene stays loaded, so it must cope with the loss of a spot it handed out
    // and still supply one afterwards.
    Scenes::Unload("house");
    world.Frames(2);
    EXPECT_FALSE(Scenes::Find<Spot>());
    EXPECT_TRUE(effects->SpotAppear(SpotType::Dirt, Vec3(0)));
}

TEST(PetBed, IsCleanOnceEverySpotIsSuckedUp) {
    GameWorld world(R"({"entities": [{"name": "Bed", "components": [{"type": "PetBed", "dirties": ["One", "Two"]}]},
      {"name": "One", "active": false, "components": [{"type": "DirtySpot"}]}, {"name": "Two", "active": false, "components": [{"type": "DirtySpot"}]}]})");
    world.Frames(1);
    const Ref<PetBed> bed = world.Find<PetBed>();
    EXPECT_FALSE(bed->IsClean());
    EXPECT_TRUE(world.Find("One")->Active());
    // No frame runs between Disappear and IsClean, so the bed has to know the new state at once.
    bed->dirties[0]->Disappear();
    EXPECT_FALSE(bed->IsClean());
    bed->dirties[1]->Disappear();
    EXPECT_TRUE(bed->IsClean());
}

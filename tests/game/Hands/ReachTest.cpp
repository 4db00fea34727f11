/*
 * Measures in the running game whether paws and tools reach what the player faces. PawsAtHome
 * starts the game, finds the paws and offers StandBefore, which leads the player to a thing by its
 * name. The tests then push, sweep or simply look, and compare the place of a paw, a nozzle or a
 * patch of dirt with the colliders. Distances are taken to the nearest point of a collider, since
 * its middle says little about touching.
 */
#include <gtest/gtest.h>

#include "engine/render/ModelRenderer.h"
#include "game/Care/CareItems.h"
#include "game/Care/PetBed.h"
#include "game/Common/SceneObject.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Player/FirstPersonController.h"
#include "tests/game/RunningGame.h"

namespace {

/// The player in the house, before one of its things and looking at it.
struct PawsAtHome : RunningGame {
    Ref<TakeItemAbility> paws;

    void SetUp() override {
        RunningGame::SetUp();
        paws = SceneObject::Find<TakeItemAbility>("Player");
    }
    Ref<Entity> StandBefore(const char* name, float metres, float down) {
        const Ref<Entity> thing = Scenes::FindEntity(name);
        // The place lies on the thing's forward side, and the player is turned against that
        // direction, so the two face each other. A thing whose forward points into a wall could
        // not be approached this way.
        const Vec3 place = AlongGround(thing->Position() + thing->Forward() * metres);
        const Ref<FirstPersonController> player = SceneObject::Find<FirstPersonController>("Player");
        // The guidance lasts 3 seconds and only 2 are run, so the player is still held in place
        // for another second when the caller begins to act.
        player->ControllPlayer(3, {}, place, -thing->Forward(), {}, down, false);
        world->Run(2);
        return thing;
    }
};

}  // namespace

TEST_F(PawsAtHome, PushWhatThePlayerLooksAt) {
    const char* const rows[][2] = {{"heater", nullptr}, {"first-aid-kit", nullptr}, {"first-aid-kit", "pet-food"}};
    for (const auto& [thing, held] : rows) {
        SCOPED_TRACE(thing);
        // The last row pushes with an item in the paws, which must reach as far as empty ones do.
        if (held) paws->Take(Scenes::FindEntity(held)->Get<Item>());
        const Ref<Entity> target = StandBefore(thing, 1.1f, std::string(thing) == "heater" ? 45.0f : 5.0f);
        const Ref<Collider> solid = target->GetInChildren<Collider>(true);
        ASSERT_TRUE(paws->InteractWith(target->Get<IInteractable>()));
        // Catches the paw in the middle of its push; the further second at the end of the loop
        // lets the movement finish before the next row.
        world->Run(0.3);
        const Vec3 toes = paws->rightHandTransform->Position();
        EXPECT_LT(glm::distance(solid->ClosestPoint(toes), toes), 0.25f);
        world->Run(1);
    }
}

TEST_F(PawsAtHome, DoNotSwellRightBeforeADoor) {
    StandBefore("door-park", 0.45f, 10);
    // How far the paw is from the camera along its view. A smaller value means closer to the eye,
    // and so a paw that looks bigger.
    const auto depth = [&] { return paws->cam->PointToLocal(paws->rightHandTransform->Position()).z; };
    const float atRest = depth();
    ASSERT_TRUE(paws->InteractWith(Scenes::FindEntity("door-park")->Get<IInteractable>()));
    // Thirty steps of 0.02 seconds watch the first 0.6 seconds closely. A single check at the end
    // would miss a paw that jumps towards the eye and back.
    for (int i = 0; i < 30; ++i) {
        world->Run(0.02);
        EXPECT_GT(depth(), atRest - 0.03f);
    }
}

TEST_F(PawsAtHome, SweepTheBedBeforeThePlayer) {
    const Ref<PetBed> bed = Scenes::FindEntity("bed-sun")->Get<PetBed>();
    bed->Dirty(true);
    world->Run(1);
    const Ref<VacuumCleaner> vacuum = Scenes::Find<VacuumCleaner>();
    paws->Take(vacuum);
    // The far place comes first, because a bed once swept could no longer show that the nozzle
    // does not reach it from 2 metres.
    StandBefore("bed-sun", 2, 50);
    EXPECT_FALSE(bed->IsClean()) << "out of reach";
    EXPECT_LT(vacuum->nozzle->Position().y, 0.1f) << "it lies on the ground";
    StandBefore("bed-sun", 1, 55);
    EXPECT_TRUE(bed->IsClean());
}

TEST_F(PawsAtHome, TouchTheDirtOfBedsWhereItIsSeen) {
    for (const char* name : {"bed-sun", "bed-door", "bed-gallery", "bed-night"}) {
        const Ref<PetBed> bed = Scenes::FindEntity(name)->Get<PetBed>();
        bed->Dirty(true);
        world->Run(0.5);
        for (const Ref<EffectsSystem::Spot>& spot : bed->dirties) {
            // The model is drawn at an offset from its entity, so the visible place is worked out
            // from that offset and not from the entity's position. The collider may be at most
            // 0.05 away from it.
            const Vec3 seen = spot->GetEntity().PointToWorld(spot->Get<ModelRenderer>()->offset);
            EXPECT_LT(glm::distance(spot->Get<Collider>()->ClosestPoint(seen), seen), 0.05f) << spot->Name();
        }
    }
}

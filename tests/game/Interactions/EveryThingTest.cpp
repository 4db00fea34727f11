/*
 * Runs the game with its house and lets the player stand before things, aim at them or just
 * beside, and press buttons. StandBefore finds a place from which a thing can be seen, LookBeside
 * turns the view and waits for the focus to settle, and Tap presses and releases a button. The
 * largest test compares what is lit and named before a click with what the click does, with empty
 * paws and with a toy.
 */
#include "engine/navigation/Navigation.h"
#include "engine/render/ModelRenderer.h"
#include "game/Common/InSight.h"
#include "game/Common/StringConstants.h"
#include "game/Hands/PlayAnimationAbility.h"
#include "game/Interactions/InteractableInfo.h"
#include "game/Interactions/Outline.h"
#include "game/Markers/AdPointerView.h"
#include "game/Pets/Pet.h"
#include "game/Player/FirstPersonController.h"
#include "game/Unlocking/AdOrTicketMenu.h"
#include "game/Views/UIManager.h"
#include "tests/game/RunningGame.h"

namespace {

/// The player stands before each thing of the house that can be acted on, and clicks on it and just beside it.
struct EveryThing : RunningGame {
    void SetUp() override {
        unlocked = {StringConstants::KEY_DUMMY_ACTIVE};  // the others are still for sale
        RunningGame::SetUp();
        AdService::SetMood(AdService::Mood::NoFill);
        paws = world->Find<TakeItemAbility>("Player");
        player = Scenes::FindEntity("Player"), eye = Scenes::FindEntity("PlayerCamera");
        player->Get<FirstPersonController>()->SetEnabled(false);  // it would level the view again
    }
    /// False when there is no place from which the thing is seen.
    bool StandBefore(const Entity& thing, Vec3 middle) {
        // Tries up to 2 * 3 * 12 = 72 places, the nearest circle first, and takes the first that
        // fits. The height of 2.7 gets its turn only when none fits at 0.
        for (const float floor : {0.0f, 2.7f})
            for (const float away : {1.1f, 1.6f, 2.2f})
                for (float angle = 0; angle < 360; angle += 30) {
                    const Vec3 place = Vec3(middle.x, floor, middle.z) + FromAxis(UP, angle) * FORWARD * away;
                    Vec3 found;
                    if (!Navigation::NearestPoint(place, 0.6f, found, "Player")) continue;
                    // The eye keeps its present offset from the player, so a place can be tried
                    // out before the player is moved there.
                    const Vec3 head = found + eye->Position() - player->Position();
                    // The player must be near enough as well as see the thing: 2.2 metres along
                    // the ground leave about 2.3 for the difference in height.
                    if (glm::distance(head, middle) > 3.2f || !IsInSight(head, middle, &thing)) continue;
                    player->SetPosition(found);
                    return true;
                }
        return false;
    }
    void LookBeside(Vec3 point, float degrees) {
        for (int i = 0; i < 2; ++i, world->Frames(1)) {  // the eye moves a little with the head
            // The direction is turned about the vertical, then split up: the body takes the turn
            // along the ground and CameraPivot the pitch, positive for downwards. A point one
            // metre away and one metre lower gives 45 degrees.
            const Vec3 way = FromAxis(UP, degrees) * (point - eye->Position());
            player->SetRotation(LookRotation(AlongGround(way)));
            const float pitch = glm::degrees(std::atan2(-way.y, glm::length(AlongGround(way))));
            Scenes::FindEntity("CameraPivot")->SetLocalRotation(FromEuler({pitch, 0, 0}));
        }
        world->Run(0.5);  // what was aimed at before stays the focus for a moment
    }
    void CloseWindows() {
        // Gives up after five presses, so a window that stays open cannot hold the test for ever.
        for (int i = 0; i < 5 && UIManager::CoversWorld(); ++i) Tap("Back"), world->Run(1);
    }
    void Tap(const char* button) {
        Input::Press(button);
        world->Frames(2);
        Input::Release(button);
        world->Frames(2);
    }
    static bool IsAnythingLit() {
        const std::vector<Ref<Outline>> all = Scenes::FindAll<Outline>();
        return std::any_of(all.begin(), all.end(), [](const Ref<Outline>& one) { return one->CurrentState(); });
    }
    Ref<TakeItemAbility> paws;
    Ref<Entity> player, eye;
};

}  // namespace

TEST_F(EveryThing, ThePetInThePawsIsStroked) {
    const Ref<Item> pet = Scenes::Find<Pet>()->Get<Item>();
    paws->Take(pet);
    world->Run(2);
    Tap("Like");
    EXPECT_TRUE(player->Get<PlayAnimationAbility>()->running());
    world->Run(3);
    EXPECT_TRUE(paws->CurrentItem() == pet);
}

TEST_F(EveryThing, ShowsOnItsSignThatItIsForSaleAlsoWhenItsLockIsNotItself) {
    const Ref<Entity> laser = Scenes::FindEntity("laser-pointer");
    ASSERT_TRUE(StandBefore(*laser, laser->Position()));
    LookBeside(laser->Position(), 0);
    const std::vector<Ref<AdPointerView>> signs = Scenes::FindAll<AdPointerView>();
    EXPECT_TRUE(std::any_of(signs.begin(), signs.end(),
                            [](const Ref<AdPointerView>& sign) { return sign->adContainer->LocalScale().x > 0.9f; }));
}

TEST_F(EveryThing, IsUsedByAClickOnlyWhileItIsLitAndNamed) {
    const Ref<Quarlo::Interactions::InteractableInfo> name = Scenes::Find<Quarlo::Interactions::InteractableInfo>();
    int used = 0, offered = 0;
    for (const Ref<Interactable>& one : Scenes::FindAll<Interactable>())
        for (const char* held : {"", "toy-ball"})
            for (const float beside : {0.0f, 8.0f}) {
                // The list was gathered before the first click, and a thing may be gone or
                // switched off by the time its turn comes. Pets are left out here.
                if (!one || !one->GetEntity().Active() || one->Get<Pet>()) continue;
                SCOPED_TRACE(one->Name() + " with '" + held + "', " + std::to_string(int(beside)) + " degrees beside");
                CloseWindows();
                if (paws->CurrentItem()) paws->LeaveCurrentItem(), world->Run(1.5);  // until it lies still
                if (*held) paws->Take(Scenes::FindEntity(held)->Get<Item>());
                // The aim is at the middle of the collider, since the position of an entity may
                // lie at the edge of its body or outside it.
                const Ref<Collider> body = one->GetInChildren<Collider>();
                const Vec3 middle = body ? body->WorldBounds().Center() : one->GetEntity().Position();
                if (paws->CurrentItem() == one || !StandBefore(one->GetEntity(), middle)) continue;
                LookBeside(middle, beside);
                if (UIManager::CoversWorld()) continue;  // one has just opened by itself

                const bool isLit = IsAnythingLit();
                EXPECT_EQ(isLit, name->panel->Active());
                const Ref<Item> before = paws->CurrentItem();
                Tap("Act");
                const bool plays = player->Get<PlayAnimationAbility>()->running();
                // Things answer in different ways, so any of four signs will do: an animation of
                // the player, moving paws, another item held, or a window.
                const bool acts =
                    plays || paws->IsAnimating() || !(paws->CurrentItem() == before) || UIManager::CoversWorld();
                EXPECT_EQ(acts, isLit);
                world->Run(1.5);
                const bool asks = dynamic_cast<AdOrTicketMenu*>(UIManager::Instance()->CurrentView().Get());
                EXPECT_FALSE(asks && *held) << "who holds a toy does not ask what something costs";
                used += acts, offered += asks;
            }
    // Things that cannot be reached or seen are passed over silently, so these totals make sure
    // that enough of them were really tried.
    EXPECT_GT(used, 100);
    EXPECT_GT(offered, 8);
}

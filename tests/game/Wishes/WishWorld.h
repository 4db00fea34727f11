/*
 * Builds a small scene from text with a wishes manager, pets and four kinds of wishes, and gives
 * the tests short ways to look at wishes and to end them. The scene text is put together first,
 * the base GameWorld loads it, and then the manager is found in it and initialized. Active,
 * FirstActive and Fulfil share the manager's own list of characters, so they see what the manager
 * sees.
 */
#pragma once
#include "game/Doors/Door.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/Pet.h"
#include "game/Pets/PetAI.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "tests/game/GameWorld.h"

/// A wish that the test fulfils.
class TestWishBehaviour : public WishBehaviour {
public:
    // The routine does not end the wish by itself. After the activation it only waits, so the test
    // decides when and how the wish is over.
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        while (IsActive()) AWAIT(NextFrame());
    }
};
// These empty classes give each kind a type name of its own, by which scene references such as
// "B@OtherTestWishBehaviour" tell them apart.
class OtherTestWishBehaviour final : public TestWishBehaviour {};
class ThirdTestWishBehaviour final : public TestWishBehaviour {};
class FourthTestWishBehaviour final : public TestWishBehaviour {};

/// Some pets, four kinds of wishes and one point for each kind. The pets need not walk.
struct WishWorld : GameWorld {
    explicit WishWorld(int pets = 4, const std::string& more = "") : GameWorld(Scene(pets, more)) {
        manager = Find<WishesManager>();
        Initialize(*manager);
    }
    // Static, as it runs before the base class is built. `more` has to begin with a comma, since
    // it is put right behind the last entity and inside the array.
    static std::string Scene(int pets, const std::string& more) {
        std::string scene = R"({"entities": [{"name": "Manager", "components": [{"type": "WishesManager",
            "wishesList": ["A", "B", "C", "D"], "openDoorWish": "template:wishes/OpenDoorWish",
            "wishViews": [{"color": "#FF0000"}, {"color": "#00FF00"}, {"color": "#0000FF"}]}]})";
        const char* kinds[] = {"TestWishBehaviour", "OtherTestWishBehaviour", "ThirdTestWishBehaviour",
                               "FourthTestWishBehaviour"};
        // Round i = 1 makes the inactive template "B" with OtherTestWishBehaviour, and "PlaceB",
        // whose point refers to the same behaviour.
        for (int i = 0; i < 4; ++i)
            scene += Format(R"(, {{"name": "{0}", "active": false, "components": [
                {{"type": "{1}", "wishId": "{0}", "wishAnalyticsName": "{0}"}},
                {{"type": "Wish", "wishName": "{0}", "wishBehaviour": "{0}@{1}"}}]}},
                {{"name": "Place{0}", "components": [{{"type": "PointOfInterest", "behaviour": "{0}@{1}"}}]}})",
                            std::string(1, char('A' + i)), kinds[i]);
        for (int i = 0; i < pets; ++i)
            scene += Format(R"(, {{"name": "Pet{0}", "components": [
                {{"type": "CharacterBody"}}, {{"type": "Item"}}, {{"type": "BehaviourMachine"}},
                {{"type": "PetController"}}, {{"type": "Pet"}}, {{"type": "PetAI"}}]}})",
                            i);
        return scene + more + "]}";
    }
    /// How many pets have an active wish.
    int Active() const {
        int count = 0;
        // A pet without a wish, or with one that is still on its way, counts as zero.
        for (const auto& entry : manager->CharactersList())
            count += entry.currentWish && entry.currentWish->Behaviour->IsActive();
        return count;
    }
    Ref<Wish> FirstActive() const {
        for (const auto& entry : manager->CharactersList())
            if (entry.currentWish && entry.currentWish->Behaviour->IsActive()) return entry.currentWish;
        return nullptr;
    }
    /// Fulfils one wish and claims its hearts.
    void Fulfil() {
        // Needs an active wish, because FirstActive gives null when there is none.
        FirstActive()->Behaviour->Satisfied();
        Run(0.5);
        Events<GameEvents>::Invoke(GameEvents::OnScoresClaimed, Ref<WishBox>());
    }
    Ref<WishesManager> manager;
};

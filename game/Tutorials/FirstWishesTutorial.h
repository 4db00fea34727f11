#pragma once
#include "game/Actions/GameAction.h"
#include "game/Tutorials/ControlsTutorial.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishesManagerOptions.h"

class WishBox;
class Character;

/// Makes a new player's first wishes come one after another in a fixed order, and forbids adverts in between. Destroys
/// itself when these wishes are fulfilled.
class FirstWishesTutorial final : public Component, public IForbidder {
public:
    /// Called for each wish that is about to show, and for adverts (`data` is no wish).
    bool IsAllowed(Ref<Object> data) override;
    /// Ends this tutorial as if all first wishes had been fulfilled.
    static void SkipAll();
    static constexpr const char* DONE_KEY = "FirstWishesDone";  // int: how many wishes of the list are fulfilled

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::vector<Ref<Wish>> firstWishes;  // the first one comes next
    Ref<WishesManagerOptions> tutorOptions;
    std::vector<Ref<Entity>> activateOnDone;
    bool anotherMode = false;              // the fixed order ends as soon as the player has learned to walk
    int maxWishes = 1;                     // how many wishes may run, including those with unclaimed hearts
    std::vector<Ref<Entity>> startPoints;  // where the first pets stand
    bool log = false;
    FIELDS(firstWishes, tutorOptions, activateOnDone, anotherMode, maxWishes, startPoints, log)

private:
    Routine TrackControls();
    void PutInOrder();
    void LimitWishes();
    void OnWishActivated(Ref<Wish> wish);
    void OnWishSatisfied(Ref<Wish> wish) { WishEnded(wish, true); }
    void OnWishFailed(Ref<Wish> wish) { WishEnded(wish, false); }
    void WishEnded(const Ref<Wish>& wish, bool isSatisfied);
    void OnScoresClaimed(Ref<WishBox>);
    void OnCharacterRegistered(Ref<Character> character);
    bool IsFirstWish(const WishBehaviour& wish) const;
    void LeadToFirstPet();
    void StopLeading();
    void GiveNextToSomebody();
    void ReleaseGates();

    static constexpr double LOOK_AGAIN = 1, PATIENCE = 5;  // seconds
    Ref<ControlsTutorial> controlsTutorial;
    Ref<Entity> guide;  // the pet that a sign leads to, until it wishes something
    bool dontAllow = false, holdsWishesBack = false;
    int unclaimedScores = 0;
    double nextLook = 0, missingSince = 0;
};

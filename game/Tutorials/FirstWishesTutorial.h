#pragma once
#include "game/Actions/GameAction.h"
#include "game/Tutorials/ControlsTutorial.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishesManagerOptions.h"

class WishBox;
class Character;

/// A new player's first wishes come one after another in a chosen order, and no advert comes between. It goes once they
/// are fulfilled.
class FirstWishesTutorial final : public Component, public IForbidder {
public:
    /// Asked about wishes that want to begin, and about adverts.
    bool IsAllowed(Ref<Object> data) override;
    /// As if all of them had been fulfilled.
    static void SkipAll();
    static constexpr const char* DONE_KEY = "FirstWishesDone";  // int: how many of the list

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::vector<Ref<Wish>> firstWishes;  // the next one stands first
    Ref<WishesManagerOptions> tutorOptions;
    std::vector<Ref<Entity>> activateOnDone;
    bool anotherMode = false;              // wishes are free as soon as the player has learned to walk
    int maxWishes = 1;                     // that may wait beside hearts that nobody has claimed
    std::vector<Ref<Entity>> startPoints;  // of the first pets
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
    void GiveNextToSomebody();
    void ReleaseGates();

    static constexpr double LOOK_AGAIN = 1;  // seconds
    Ref<ControlsTutorial> controlsTutorial;
    bool dontAllow = false, holdsWishesBack = false;
    int unclaimedScores = 0;
    double nextLook = 0, missingSince = 0;
};

#include "game/Activities/BoomBox.h"
#include "game/Activities/Guitar.h"
#include "game/Wishes/Kinds/SwitchedOnWish.h"

/// Waits by the boombox and dances as soon as it plays.
class DanceWishBehaviour final : public SwitchedOnWish<BoomBox> {};

/// Wants to hear the guitar, and then sits in the first row.
class GuitarWishBehaviour final : public WishBehaviour, public IGuitarWish {
public:
    /// A locked guitar is nothing to wish for.
    bool IsRewardWishNow() const override {
        const Ref<Guitar> guitar = Scenes::Find<Guitar>();
        return !guitar || guitar->IsLocked();
    }
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        while (IsActive()) AWAIT(NextFrame());
    }
    Routine WishJob() override { AWAIT(NextFrame()); }  // the guitar has the pet, and ends its wish
    void SatisfiedWish() override {
        isWishSatisfied = true;
        SetSatisfied();
    }
    void DoneWish() override {
        if (isWishSatisfied) Done();
    }

private:
    bool isWishSatisfied = false;
};

REGISTER(DanceWishBehaviour, WishBehaviour)
REGISTER(GuitarWishBehaviour, WishBehaviour)

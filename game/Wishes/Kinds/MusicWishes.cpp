#include "game/Activities/BoomBox.h"
#include "game/Activities/Guitar.h"
#include "game/Wishes/Kinds/SwitchedOnWish.h"

/// The pet waits by the boombox and dances as soon as it plays.
class DanceWishBehaviour final : public SwitchedOnWish<BoomBox> {};

/// The pet wants to hear the guitar. When the player plays it, the pet sits down in front.
class GuitarWishBehaviour final : public WishBehaviour, public IGuitarWish {
public:
    /// While the guitar is locked, this wish offers to unlock it.
    bool IsRewardWishNow() const override {
        const Ref<Guitar> guitar = Scenes::Find<Guitar>();
        return !guitar || guitar->IsLocked();
    }
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        while (IsActive()) AWAIT(NextFrame());
    }
    Routine WishJob() override { AWAIT(NextFrame()); }  // the guitar controls the pet from here on and ends the wish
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

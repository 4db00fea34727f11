#include "game/Playground/SkateBoard.h"
#include "game/Wishes/Kinds/CarriedToRideWish.h"

/// The player puts the pet on the skateboard, and it rolls there and back.
class SkateWishBehaviour final : public CarriedToRideWish, public ISkateWish {
public:
    bool IsWishing() const override { return WasActivated; }
    void OnSkate() override {
        skating = true;
        Board();
    }
    void OnSkateDone() override { skating = false; }
    Routine WishJob() override {
        Play(waitAnimation);
        while (skating) AWAIT(NextFrame());
        pet->SetEnabled(true);
        AWAIT(CarriedToRideWish::WishJob());
    }

private:
    bool skating = false;
};

REGISTER(SkateWishBehaviour, CarriedToRideWish)

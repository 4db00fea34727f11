#include "game/Playground/PoolMattress.h"
#include "game/Wishes/Kinds/CarriedToRideWish.h"

/// The player puts the pet on the mattress in the pool. It floats once round the pool and jumps ashore.
class PoolMattressWishBehaviour final : public CarriedToRideWish, public IPoolMattressWish {
public:
    // Above `SwimmPoolBehaviour`, so that the pet stays on the mattress.
    int WishPriority() const override { return 16; }
    void PutOnMattress(Ref<Entity>) override {
        wait = true;
        Board();
    }
    void Complete() override { wait = false; }
    Routine WishJob() override {
        while (wait) AWAIT(NextFrame());
        Play(turnAnim);
        const Vec3 shore = poi ? poi->GetEntity().Position() : Body().Position() - Body().Forward();
        GetEntity().SetParent(nullptr);
        AWAIT(Look(shore - Body().Position()));
        applyRootMotion = true;
        AWAIT(PlayThrough(jumpAnim, 0.75f));
        pet->SetEnabled(true);
        applyGravity = true;
        AWAIT(Pause(0.5f));
    }

    Ref<AnimationsContainer> turnAnim, jumpAnim;  // towards the shore, and onto it
    FIELDS(turnAnim, jumpAnim)

private:
    bool wait = false;  // until the mattress is back at the edge
};

REGISTER(PoolMattressWishBehaviour, CarriedToRideWish)

#include "game/Playground/Swing.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/Wishes/Kinds/CarriedToRideWish.h"

/// The player puts the pet on the swing. It swings for a while and steps off.
class SwingWishBehaviour final : public CarriedToRideWish, public ISwingWish {
public:
    void OnSwing(Ref<Swing> newSwing) override {
        swing = newSwing;
        Board();
    }
    void Taked(Ref<Swing>) override {}
    Routine WishJob() override {
        Play(anim);
        while (swing && swing->IsSwinging()) AWAIT(NextFrame());
        AWAIT(Pause(1));
        if (swing) swing->Remove(item);
        GetEntity().SetParent(nullptr);
        Vec3 before = Body().Position() + AlongGround(Body().Forward()) * STEP;
        before.y = HeightAreasManager::FloorHeight(before);
        Play(jumpAnim);
        AWAIT(HopTo(before));
        pet->SetEnabled(true);
    }

    Ref<AnimationsContainer> jumpAnim;  // off the seat
    FIELDS(jumpAnim)

protected:
    void GiveBack() override {
        if (swing) std::exchange(swing, nullptr)->Remove(item);
    }

private:
    static constexpr float STEP = 0.8f;  // metres that the pet steps forward, out of the way of the seat
    Ref<Swing> swing;
};

REGISTER(SwingWishBehaviour, CarriedToRideWish)

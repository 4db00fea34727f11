#include "game/Activities/Treadmill.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet climbs onto the treadmill and waits until the player switches it on.
class TreadmillWishBehaviour final : public WishBehaviour {
public:
    Routine WaitAtPoint() override {
        treadmill = poi && poi->targetObject ? poi->targetObject->Get<Treadmill>() : nullptr;
        if (!treadmill) Log::Error(this, "[Wish] no treadmill stands at the pet's place");
        const Ref<Entity> place = treadmill ? treadmill->standPoint : nullptr;
        if (place) {
            AWAIT(StepOnto(place->Position(), stepUpAnims.empty() ? walkAnim : stepUpAnims.front()));
            Play(waitAnimation);
            AWAIT(Look(place->Forward()));
        }
        if (treadmill) treadmill->SetPet(EntityRef());
        AWAIT(ActivationJob());
        while (IsActive() && treadmill && !treadmill->IsOn()) AWAIT(NextFrame());
        if (IsActive()) Satisfied();
    }
    Routine WishJob() override {
        Play(anim);
        AWAIT(Pause(SECONDS));
        LeaveBelt();
        const Ref<PointOfInterest> floor = poi;
        if (floor) AWAIT(Look(floor->GetEntity().Position() - Body().Position()));
        if (floor) AWAIT(StepOnto(floor->GetEntity().Position(), walkAnim));
        pet->SetEnabled(true);
    }

    std::vector<Ref<AnimationsContainer>> stepUpAnims;
    Ref<AnimationsContainer> walkAnim;  // for walking off again
    FIELDS(stepUpAnims, walkAnim)

protected:
    void GiveBack() override { LeaveBelt(); }

private:
    static constexpr float SECONDS = 7;
    void LeaveBelt() {
        if (treadmill && treadmill->GetPet() == EntityRef()) treadmill->Reset();
    }
    Ref<Treadmill> treadmill;
};

REGISTER(TreadmillWishBehaviour, WishBehaviour)

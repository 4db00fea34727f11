#include "game/Care/CareItems.h"
#include "game/Wishes/Kinds/OpenFloorWish.h"

/// The pet dances in the middle of the room, until the player squirts water at it.
class TheaterWishBehaviour final : public OpenFloorWish {
public:
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        Play(waitAnimation);
        waiting = true;
        while (waiting && IsActive()) AWAIT(NextFrame());
        if (!IsActive()) co_return;
        AWAIT(NextFrame());
        Satisfied();
    }
    Routine WishJob() override {
        AWAIT(OpenFloorWish::WishJob());
        AWAIT(Pause(2));
    }
    bool IsAppropriateItem(Ref<Item> with) override { return IsSpray(with); }
    void StartInteraction(Ref<Item> with, Ref<IItemHolder>) override {
        if (IsSpray(with) && IsActive()) CallLater(this, 1, Callback<>(this, &TheaterWishBehaviour::Shooted));
    }
    void Apply(Ref<Item> with, Ref<IItemHolder>) override {
        if (IsSpray(with)) Shooted();
    }

private:
    static bool IsSpray(const Ref<Item>& with) { return dynamic_cast<WaterSpray*>(with.Get()); }
    void Shooted() { waiting = false; }
    bool waiting = false;
};

REGISTER(TheaterWishBehaviour, OpenFloorWish)

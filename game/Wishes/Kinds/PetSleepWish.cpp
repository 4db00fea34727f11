#include "game/Care/CareItems.h"
#include "game/Care/PetBed.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet sits before a bed full of crumbs until the player has cleaned it. Then it sleeps there and leaves new
/// crumbs.
class PetSleepWishBehaviour final : public WishBehaviour {
public:
    Routine WaitAtPoint() override {
        bed = poi && poi->targetObject ? poi->targetObject->Get<PetBed>() : nullptr;
        AWAIT(ActivationJob());
        while (IsActive() && bed && !bed->IsClean()) AWAIT(NextFrame());
        if (IsActive()) Satisfied();
    }
    Routine WishJob() override {
        const Ref<Entity> place = bed ? bed->sleepingPoint : nullptr;
        if (place) {
            AWAIT(StepOnto(place->Position(), walkAnim));
        } else {
            Play(walkAnim);
            applyRootMotion = true;
            AWAIT(Pause(3.25f));
            applyRootMotion = false;
        }
        Play(anim);
        if (place) AWAIT(Look(place->Forward()));
        AWAIT(Pause(SECONDS));
        if (bed) bed->Dirty(true);
    }

    /// The vacuum cleaner is right, but works on the bed: the pet before it must not say no.
    bool CanInteract(Ref<Item> with) override { return !dynamic_cast<VacuumCleaner*>(with.Get()); }

    Ref<AnimationsContainer> walkAnim;  // into the bed
    FIELDS(walkAnim)

private:
    static constexpr float SECONDS = 7;
    Ref<PetBed> bed;
};

REGISTER(PetSleepWishBehaviour, WishBehaviour)

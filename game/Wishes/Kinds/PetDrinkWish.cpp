#include "game/Devices/PetBowl.h"
#include "game/Devices/ServingItems.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Kinds/DeviceWish.h"

/// The pet is thirsty. The player fills the bottle at the sink and pours it into the water bowl.
class PetDrinkWishBehaviour final : public BowlWish<PetWaterBowl> {
protected:
    void Use() override { meal = device->StartDrinking(); }
};

class PetDrinkChecker final : public WishChecker {
protected:
    int WaitedStep(int step) override {
        if (const auto* bottle = dynamic_cast<WaterBottle*>(Held().Get())) return bottle->withWater() ? 2 : 1;
        if (wish->State() == WishBehaviourState::Satisfied) return 3;
        return wish->IsActive() ? 0 : step;
    }
};

REGISTER(PetDrinkWishBehaviour, WishBehaviour)
REGISTER(PetDrinkChecker, WishChecker)

#include "game/Devices/PetBowl.h"
#include "game/Devices/ServingItems.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Kinds/DeviceWish.h"

/// The pet is hungry, so the player must fill the food bowl.
class PetFoodWishBehaviour final : public BowlWish<PetBowl> {
protected:
    void Use() override { meal = device->StartEating(); }
};

class PetFoodChecker final : public HoldingChecker<PetFood> {};

REGISTER(PetFoodWishBehaviour, WishBehaviour)
REGISTER(PetFoodChecker, WishChecker)

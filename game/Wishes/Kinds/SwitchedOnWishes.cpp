#include "game/Care/Appliances.h"
#include "game/Care/ColdShower.h"
#include "game/Wishes/Kinds/SwitchedOnWish.h"

/// Sits shivering at the cold radiator.
class HeaterWishBehaviour final : public SwitchedOnWish<Heater> {};
/// Wants its fur to be dried.
class DryerWishBehaviour final : public UnderDeviceWish<Dryer> {};
/// Stands under the bucket and waits for the water.
class ColdShowerWishBehaviour final : public UnderDeviceWish<ColdShower> {};

REGISTER(HeaterWishBehaviour, WishBehaviour)
REGISTER(DryerWishBehaviour, WishBehaviour)
REGISTER(ColdShowerWishBehaviour, WishBehaviour)

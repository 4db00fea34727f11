#include "game/Care/Appliances.h"
#include "game/Care/ColdShower.h"
#include "game/Wishes/Kinds/SwitchedOnWish.h"

/// The pet shivers at the cold radiator until the player turns it on.
class HeaterWishBehaviour final : public SwitchedOnWish<Heater> {};
/// The pet wants the dryer to dry its fur.
class DryerWishBehaviour final : public UnderDeviceWish<Dryer> {};
/// The pet stands under the bucket and waits for a cold shower.
class ColdShowerWishBehaviour final : public UnderDeviceWish<ColdShower> {};

REGISTER(HeaterWishBehaviour, WishBehaviour)
REGISTER(DryerWishBehaviour, WishBehaviour)
REGISTER(ColdShowerWishBehaviour, WishBehaviour)

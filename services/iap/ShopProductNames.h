#pragma once

#include "engine/core/Reflect.h"

namespace Corvale::IAP {

/// The products the game knows. Each must be listed in the settings asset under exactly its name here.
/// Saved data holds the numbers: append only.
enum class ShopProductNames {
    // clang-format off
    TicketsPack1, TicketsPack2, TicketsPack3,
    HeartsPack2, HeartsPack3, HeartsPack4,
    AutomationPetTray, AutomationFood, AutomationWater,
    HelloweenCatsPack,
    Subscribe,
    NoADs, NoAdsSegments, NoAdsSegmentsWithBonus,
    MemeCatsPack, UniquePet1, UniquePet2, UniquePet3,
    KittyIsland,
    UniquePet4,
    HelloweenCatsPackNoAds,
    PremiumPack,
    // clang-format on
};
DESCRIBE_ENUM(ShopProductNames, TicketsPack1, TicketsPack2, TicketsPack3, HeartsPack2, HeartsPack3, HeartsPack4,
              AutomationPetTray, AutomationFood, AutomationWater, HelloweenCatsPack, Subscribe, NoADs, NoAdsSegments,
              NoAdsSegmentsWithBonus, MemeCatsPack, UniquePet1, UniquePet2, UniquePet3, KittyIsland, UniquePet4,
              HelloweenCatsPackNoAds, PremiumPack)

}  // namespace Corvale::IAP

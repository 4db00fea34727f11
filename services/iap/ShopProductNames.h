#pragma once

#include "engine/core/Reflect.h"

namespace Corvale::IAP {

/// All products of the game. Each must have an entry of exactly this name in the settings asset. Saved games contain
/// the numbers, so add new products only at the end.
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

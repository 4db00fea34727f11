#include "game/Wardrobe/WardrobeManager.h"

#include <gtest/gtest.h>

#include "tests/game/GameWorld.h"

namespace {

using Status = WardrobeItemStatus;
using Kind = WardrobeItemType;

struct Clothes : GameWorld {
    Clothes() { Restart(); }
    void Restart() {
        if (manager) engine::Destroy(manager->EntityRef());
        Frames(1);
        manager = WardrobeManager::Instance();
        manager->itemsDatabaseWithoutRavidoduzs = Assets::Load<WardrobeItemsDatabase>("WardrobeItemsDatabase");
        WardrobeOutfitData cats{"Cat", {Kind::Hat, Kind::Collar}, {}};
        cats.wardrobeDefaultItemKeys.Set(Kind::Collar, "collar_red");
        manager->wardrobeOutfits = {cats};
        manager->onCharacterItemStatusChanged.Add(
            {manager.Get(),
             [this](std::string id, std::string, Kind, std::string item) { heard += id + ":" + item + " "; }});
        Initialize(*manager);
    }
    std::string Worn(Kind kind) {
        const WardrobeItem* item = manager->GetCharacterWardrobeItem("Milo", "Cat", kind);
        return item ? item->Id : "";
    }
    Ref<WardrobeManager> manager;
    std::string heard;
};

}  // namespace

TEST(WardrobeManager, OnlyWhatIsWonIsWornAndItStaysOn) {
    Clothes world;
    world.manager->SetCharacterEquippedItem("Milo", "Cat", "hat_cap");
    EXPECT_EQ(world.Worn(Kind::Hat), "") << "still locked";

    world.manager->SetItemStatus("hat_cap", Status::Opened);
    world.manager->SetCharacterEquippedItem("Milo", "Cat", "hat_cap");
    world.manager->SetCharacterEquippedItem("Milo", "Dog", "hat_cap");  // nobody of that class wears anything
    EXPECT_EQ(world.heard, "Milo:hat_cap ");
    world.Restart();
    EXPECT_EQ(world.Worn(Kind::Hat), "hat_cap");
    EXPECT_EQ(world.manager->GetWardrobeItemStatus("hat_cap"), Status::Opened);

    world.heard.clear();
    world.manager->RemoveEquippedCharacterItem("Milo", "Cat", Kind::Hat);
    world.manager->RemoveEquippedCharacterItem("Milo", "Cat", Kind::RavidoduzTail);  // not a thing for cats
    EXPECT_EQ(world.heard, "Milo: ");
    EXPECT_EQ(world.Worn(Kind::Hat), "");
    EXPECT_EQ(world.Worn(Kind::Collar), "collar_red") << "what its class wears anyway";
}

TEST(WardrobeManager, ADamagedSaveLeavesTheRestUsable) {
    Clothes world;
    SaveHolder::SaveService()->SetString("hat_cap_status", "Borrowed");
    SaveHolder::SaveService()->SetString("MilohatId", "hat_of_glass");
    world.Restart();
    EXPECT_EQ(world.manager->GetWardrobeItemStatus("hat_cap"), Status::None);
    EXPECT_EQ(world.manager->GetWardrobeItemStatus("hat_party"), Status::LockedByAd);
    EXPECT_EQ(world.Worn(Kind::Hat), "");
}

TEST(WardrobeManager, AMarkWaitsForWhatTheWearerHasNotSeen) {
    Clothes world;
    WardrobeManager& manager = *world.manager;
    const auto lookAt = [&](Status status, const auto& look) {
        for (const WardrobeItem* item : manager.GetItemsByStatus(status))
            if (item->Type == Kind::Hat) look(item->Id);
    };
    EXPECT_TRUE(manager.HasNotSeenMark(Kind::Hat)) << "hats for an advert";
    lookAt(Status::LockedByAd, [&](const std::string& id) { manager.SetSeenFirstTime(id); });
    EXPECT_FALSE(manager.HasNotSeenMark(Kind::Hat)) << "hats that are locked otherwise do not call";
    EXPECT_TRUE(manager.HasNotSeenMark()) << "a collar does";

    manager.SetItemStatus("hat_party", Status::Opened);
    EXPECT_TRUE(manager.HasNotSeenMark(Kind::Hat)) << "seen while it was locked, but not since";
    manager.SetItemSeen("hat_party");
    EXPECT_FALSE(manager.HasNotSeenMark(Kind::Hat));
}

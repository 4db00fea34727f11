#include <gtest/gtest.h>

#include "game/Pets/Pet.h"
#include "game/Wardrobe/Looks/Outfit.h"
#include "game/Wardrobe/Looks/WardrobePetVisual.h"
#include "tests/game/GameWorld.h"

namespace {

struct Dressed : GameWorld {
    explicit Dressed(const std::string& parts) : GameWorld(R"({"entities": [{"name": "Wearer", )" + parts + "}]}") {
        wardrobe = WardrobeManager::Instance();
        wardrobe->itemsDatabaseWithoutRavidoduzs = Assets::Load<WardrobeItemsDatabase>("WardrobeItemsDatabase");
        wardrobe->wardrobeOutfits = {
            {"Cat", {WardrobeItemType::Hat, WardrobeItemType::Collar}, {}},
            {"Ravidoduz", {WardrobeItemType::RavidoduzMask, WardrobeItemType::RavidoduzPaws}, {}}};
        Initialize(*wardrobe);
        for (const WardrobeItem* item : wardrobe->ItemsDatabase()->Items())
            wardrobe->SetItemStatus(item->Id, WardrobeItemStatus::Opened);
        wearer = Find("Wearer");
    }
    /// Things of that model that are to be seen.
    int Seen(const std::string& model) const {
        int count = 0;
        wearer->VisitChildren<ModelRenderer>(false, [&](ModelRenderer& renderer) { count += renderer.model == model; });
        return count;
    }
    bool Shows(const Ref<ModelRenderer>& body, const char* part) const {
        return body->Figure().IsNodeShown(body->FindNode(part));
    }
    Ref<WardrobeManager> wardrobe;
    Ref<Entity> wearer;
};

}  // namespace

TEST(WardrobeVisual, APetShowsWhatWasChosen) {
    Dressed world(R"("template": "pets/name_cat1")");
    const Ref<Pet> pet = world.wearer->Get<Pet>();
    const auto wear = [&](const char* id) { world.wardrobe->SetCharacterEquippedItem(pet->Id(), "Cat", id); };
    pet->Initialize("Milo");
    wear("collar_bell");
    world.Frames(2);
    EXPECT_EQ(world.Seen("collar_bell"), 1) << "chosen before it came";

    wear("hat_witch");
    EXPECT_EQ(world.Seen("hat_witch"), 1);
    EXPECT_FALSE(world.Shows(pet->Body(), "EarL")) << "under the hood";
    pet->fur->SetActive(true);  // another build of its body
    EXPECT_FALSE(world.Shows(pet->Body(), "EarL"));
    pet->SetInvisible();
    wear("hat_cap");
    EXPECT_EQ(world.Seen("hat_cap") + world.Seen("collar_bell"), 0) << "nobody sees the hat of an unseen pet";
    pet->SetVisible();
    EXPECT_EQ(world.Seen("hat_cap") + world.Seen("collar_bell"), 2);
    EXPECT_EQ(world.Seen("hat_witch"), 0);
    EXPECT_TRUE(world.Shows(pet->Body(), "EarL"));

    world.wardrobe->SetCharacterEquippedItem("Luna", "Cat", "hat_star");
    world.wardrobe->RemoveEquippedCharacterItem(pet->Id(), "Cat", WardrobeItemType::Hat);
    EXPECT_EQ(world.Seen("hat_cap") + world.Seen("hat_star"), 0);
}

TEST(WardrobeVisual, AVisitorWearsOneThingInEachPlace) {
    Dressed world(R"("components": [{"type": "OutfitSystem"}, {"type": "WardrobeRavidoduzVisual"}],
        "children": [{"name": "Model", "components": [{"type": "ModelRenderer", "model": "visitor", "coat": "capy"}]}])");
    const Ref<WardrobeRavidoduzVisual> clothes = world.wearer->Get<WardrobeRavidoduzVisual>();
    const Ref<ModelRenderer> body = clothes->outfitSystem->CharacterBody;
    const auto wear = [&](const char* id) { world.wardrobe->SetCharacterEquippedItem("You", "Ravidoduz", id); };
    clothes->SetCharacter("You", "Ravidoduz");
    for (const char* id : {"mask_fox", "mask_panda", "paws_fox"}) wear(id);
    world.Frames(2);
    EXPECT_EQ(world.Seen("mask_fox"), 0) << "a second mask takes the place of the first";
    EXPECT_EQ(world.Seen("mask_panda"), 1);
    EXPECT_EQ(world.Seen("paws_fox"), 4);
    EXPECT_FALSE(world.Shows(body, "LidL")) << "behind a mask eyes stay open";
    EXPECT_FALSE(world.Shows(body, "FootR")) << "paws take the place of shoes";

    world.wardrobe->RemoveEquippedCharacterItem("You", "Ravidoduz", WardrobeItemType::RavidoduzMask);
    world.Frames(1);
    EXPECT_EQ(world.Seen("mask_panda"), 0);
    EXPECT_TRUE(world.Shows(body, "LidL"));
    wear("mask_panda");
    EXPECT_EQ(world.Seen("mask_panda"), 1) << "and on again";

    world.wardrobe->RemoveEquippedCharacterItem("You", "Ravidoduz", WardrobeItemType::RavidoduzPaws);
    world.wearer->SetActive(false);
    world.wardrobe->RemoveEquippedCharacterItem("You", "Ravidoduz", WardrobeItemType::RavidoduzMask);
    world.wearer->SetActive(true);
    EXPECT_EQ(world.Seen("mask_panda"), 0) << "taken off while nobody looked";
}

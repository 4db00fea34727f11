// Script commands that dress a character, even in things that the player has not won.
#include "engine/script/ScriptWords.h"
#include "game/Wardrobe/WardrobeManager.h"

namespace {

SCRIPT_COMMAND("wear ITEM ID", [](ScriptRun& run, const std::vector<std::string>& words) {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    const WardrobeItem* item = wardrobe->TryGetWardrobeItem(words[1]);
    if (!item) return run.Fail("there is no '" + words[1] + "' to wear");
    const WardrobeOutfitData* wearer =
        FindFirst(wardrobe->wardrobeOutfits, [&](const WardrobeOutfitData& one) { return one.CanWear(item->Type); });
    if (!wearer) return run.Fail("nobody can wear '" + words[1] + "'");
    wardrobe->SetItemStatus(item->Id, WardrobeItemStatus::Opened);
    wardrobe->SetCharacterEquippedItem(words[2], wearer->characterClass, item->Id);
})

}  // namespace

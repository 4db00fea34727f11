// What scripts ask about wishes: `wish` is the kind of the one that is open now, `wisher` the pet whose it is.
#include "engine/script/ScriptWords.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

namespace {

using ScriptLineWords = std::vector<std::string>;

/// The pet that has waited longest; null when nobody wishes anything.
const WishesManager::CharacterSettings* FirstWisher() {
    const Ref<WishesManager> manager = Scenes::Find<WishesManager>();
    if (!manager) return nullptr;
    for (const WishesManager::CharacterSettings& settings : manager->CharactersList())
        if (settings.character && settings.currentWish && settings.currentWish->Behaviour && settings.currentWish->Behaviour->IsActive()) return &settings;
    return nullptr;
}

SCRIPT_READING("wish", [](const ScriptLineWords&) {
    const WishesManager::CharacterSettings* wisher = FirstWisher();
    return wisher ? Node(wisher->currentWish->Behaviour->wishId) : Node();
})
SCRIPT_READING("wisher", [](const ScriptLineWords&) {
    const WishesManager::CharacterSettings* wisher = FirstWisher();
    return wisher ? Node(wisher->character->Name()) : Node();
})
SCRIPT_COMMAND("wish PET KIND", [](ScriptRun& run, const ScriptLineWords& words) {
    const Ref<WishesManager> manager = Scenes::Find<WishesManager>();
    const Ref<Entity> pet = Scenes::FindEntity(words[1]);
    const Ref<Character> character = pet ? pet->Get<Character>() : nullptr;
    const Ref<Wish> kind = manager ? manager->GetWish(words[2]) : nullptr;
    if (!character || !kind)
        run.Fail(character ? "there is no such wish" : "there is no such pet");
    else if (!manager->SetupWishForced(kind, character, false))
        run.Fail("the pet has a wish already");
})

}  // namespace

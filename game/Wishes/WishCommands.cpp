// What scripts can ask of wishes.
#include "engine/script/ScriptWords.h"
#include "game/Pets/Pet.h"
#include "game/Saving/SaveHolder.h"
#include "game/Wishes/Cards/WishesListUI.h"
#include "game/Wishes/WishesManager.h"

namespace {

using Words = std::vector<std::string>;

/// For tests: gives this wish at once to the named pet, or to any that has none.
void MakeWish(ScriptRun& run, const Words& words) {
    const Ref<Entity> kind = Templates::Load("wishes/" + words[1]);
    const Ref<WishesManager> wishes = WishesManager::Instance();
    if (!kind) return run.Fail("there is no wish " + words[1]);
    Ref<WishBehaviour> running;
    if (words.size() == 2 && wishes->IsWishScheduled(kind->Get<Wish>(), running))
        return;  // a pet has this wish already
    std::vector<Ref<Character>> free = wishes->GetFreeCharacters(false);
    if (free.empty()) free = wishes->GetFreeCharacters(true);
    Ref<Character> pet = free.empty() ? nullptr : free.front();
    if (words.size() > 2)
        if (const Ref<Entity> named = Scenes::FindEntity(words[2])) pet = named->Get<Character>();
    const Ref<Wish> wish =
        pet ? wishes->ScheduleWishOnFirst(kind->Get<Wish>(), pet, wishes->Options().timeBetweenWishes) : nullptr;
    if (!wish || wish->Prototype != kind->Get<Wish>()) run.Fail("nobody can wish that now");
}

/// The name of the pet that waits with this wish, or nothing.
Node WhoWishes(const Words& words) {
    for (const WishesManager::CharacterSettings& entry : WishesManager::Instance()->CharactersList())
        if (entry.currentWish && entry.currentWish->Behaviour->IsActive() &&
            entry.currentWish->Behaviour->wishId == words[1])
            return entry.character->Name();
    return {};
}

/// The pet that has waited longest; null when nobody wishes anything.
const WishesManager::CharacterSettings* FirstWisher() {
    const Ref<WishesManager> manager = Scenes::Find<WishesManager>();
    const Ref<WishesListUI> cards = Scenes::FindFirst<WishesListUI>(true);
    const WishesManager::CharacterSettings* first = nullptr;
    if (!manager || !cards) return nullptr;
    for (const WishesManager::CharacterSettings& settings : manager->CharactersList()) {
        if (!settings.currentWish || !settings.currentWish->Behaviour->IsActive()) continue;
        if (!first || cards->WishInd(settings.currentWish) < cards->WishInd(first->currentWish)) first = &settings;
    }
    return first;
}

SCRIPT_COMMAND("wish KIND [PET]", MakeWish)
SCRIPT_COMMAND("wishes ON", [](ScriptRun&, const Words& words) {
    WishesManager::Instance()->SetDisabledWishesAutoAdd(words[1] == "off");
})
SCRIPT_READING("wishing KIND", WhoWishes)
SCRIPT_READING("fulfilled",
               [](const Words&) { return Node(SaveHolder::SaveService()->GetInt(WishesManager::WISHES_DONE_KEY, 0)); })
SCRIPT_READING("wish", [](const Words&) {
    return FirstWisher() ? Node(FirstWisher()->currentWish->Behaviour->wishId) : Node();
})
SCRIPT_READING("wisher", [](const Words&) { return FirstWisher() ? Node(FirstWisher()->character->Name()) : Node(); })

}  // namespace

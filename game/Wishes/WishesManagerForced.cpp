// Wishes that somebody asks for or takes away, past the manager's own rhythm.
#include <algorithm>

#include "game/Common/CollectionExtensions.h"
#include "game/Common/Utils.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/Character.h"
#include "game/Sound/SoundManager.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

WishesManager::CharacterSettings* WishesManager::Find(const Ref<Character>& character) {
    return FindFirst(characters, [&](const CharacterSettings& entry) { return entry.character == character; });
}

WishesManager::Running WishesManager::CountRunning() {
    Running running;
    for (CharacterSettings& entry : characters) {
        if (!entry.currentWish) continue;
        ++running.all;
        if (entry.currentWish->Behaviour->WasActivated)
            ++running.activated;
        else if (!entry.currentWish->Behaviour->Silent)  // what a thing has placed belongs to it
            running.removable.push_back(&entry);
    }
    return running;
}

// Takes a wish away that the player has not seen yet: the pet's own or any.
bool WishesManager::MakeRoom(const Running& running, const Ref<Character>& character) {
    if (Options().maxWishes <= 0 || unclaimedScores + running.all < Options().maxWishes || running.removable.empty())
        return false;
    CharacterSettings* const* const own =
        FindFirst(running.removable, [&](const CharacterSettings* entry) { return entry->character == character; });
    CharacterSettings& entry = own ? **own : *CollectionExtensions::GetRandomItem(running.removable);
    const Ref<Wish> wish = entry.currentWish;
    MyDebug::Log("Remove wish " + wish->wishName + " from " + entry.character->Name(), this);
    batch->Removed(wish);
    wish->Behaviour->Break();
    Destroy(wish);
    ClearEntry(entry);
    return true;
}

Ref<WishBehaviour> WishesManager::ScheduleWish(Ref<Wish> prototype, Ref<Character> character, bool silent) {
    CharacterSettings* entry = Find(character);
    if (!prototype || !entry) return nullptr;
    const Running running = CountRunning();
    Ref<WishBehaviour> same;
    if (IsWishScheduled(prototype, same) || (!silent && running.all > 0 && batch->Wishes().size() > 2)) {
        Log::Info(this, Format("Can not schedule wish {0} for {1}. Same wish is on pet with name {2} ",
                               prototype->wishName, character->Name(), same ? same->Name() : "nobody"));
        return nullptr;
    }
    if (!silent && Options().maxWishes > 0 && unclaimedScores + running.activated >= Options().maxWishes)
        return nullptr;
    // Things place their wishes beside the ordinary ones: only the pet's own, which nobody has seen yet, gives way.
    if (silent && entry->currentWish) {
        if (entry->currentWish->Behaviour->WasActivated) return nullptr;
        WishIsNotValid(entry->currentWish->Behaviour, false, true);
    }
    if (!silent && !MakeRoom(running, character))
        Log::Info(this, Format("Nothing to remove {0} {1}", running.all, running.activated));
    const Ref<WishBehaviour> behaviour = SetupWish(prototype, *entry, {.silent = silent});
    MyDebug::Log(Format("[Wish] Wish seted up for {0} {1} {2}", character->Name(),
                        prototype->BehaviourPrototype()->wishId, silent),
                 this);
    return behaviour;
}

Ref<Wish> WishesManager::ScheduleWishOnFirst(Ref<Wish> prototype, Ref<Character> character, float delayToNextWish,
                                             bool disableTutorial, bool disableIndicator) {
    if (!prototype || !Find(character)) return nullptr;
    for (CharacterSettings& other : characters) {
        if (!other.currentWish || other.currentWish->Prototype != prototype) continue;
        const Ref<Wish> running = other.currentWish;
        if (running->Behaviour->WasActivated) return running;
        if (other.character == character) {
            std::swap(other, characters.front());
            return running;
        }
        // Nobody has seen it there yet: the asked pet has it instead.
        WishIsNotValid(running->Behaviour, false, false);
        break;
    }
    const Running running = CountRunning();
    if (Options().maxWishes > 0 && running.activated + unclaimedScores >= Options().maxWishes)
        return SetupWishForced(prototype, character, true, disableTutorial, disableIndicator);
    MakeRoom(running, character);
    CharacterSettings& entry = *Find(character);
    if (entry.currentWish) {
        if (entry.currentWish->Behaviour->WasActivated) return nullptr;
        WishIsNotValid(entry.currentWish->Behaviour, false, true);  // nobody has seen it yet
    }
    SetupWish(prototype, entry, {.disableTutorial = disableTutorial, .disableIndicator = disableIndicator});
    const Ref<Wish> wish = entry.currentWish;
    std::swap(entry, characters.front());
    lastWishTimer = delayToNextWish;
    return wish;
}

Ref<Wish> WishesManager::SetupWishForced(Ref<Wish> prototype, Ref<Character> character, bool silent,
                                         bool disableTutorial, bool disableIndicator) {
    CharacterSettings* entry = Find(character);
    if (!entry) {
        Log::Error(this, "Character not found!");
        return nullptr;
    }
    if (!entry->currentWish && !character->Get<WishBehaviour>())
        SetupWish(prototype, *entry,
                  {.silent = silent, .disableTutorial = disableTutorial, .disableIndicator = disableIndicator});
    return entry->currentWish;
}

bool WishesManager::HasWish(Ref<Character> character) const {
    const CharacterSettings* entry = Find(character);
    return entry && entry->currentWish;
}
bool WishesManager::HasActivatedWish(Ref<Character> character) const {
    return HasWish(character) && Find(character)->currentWish->Behaviour->WasActivated;
}

void WishesManager::WishForOpenDoor(Ref<Character> character, bool justArrived) {
    const CharacterSettings* entry = Find(character);
    if (!entry) return;
    if (entry->currentWish && entry->currentWish->Prototype == openDoorWish) {
        // It has come to the other side by another way, and would run against the door: it asks anew from where it is.
        if (!justArrived) return;
        WishIsNotValid(entry->currentWish->Behaviour, false, true);
    }
    const Ref<WishBehaviour> givesWay = entry->currentWish ? entry->currentWish->Behaviour : nullptr;
    // A pet that stands there already frees its place in the batch first, so that the door wish finds one.
    if (!justArrived) RemoveFromBatch(givesWay);
    const bool isScheduled = bool(ScheduleWish(openDoorWish, character, false));
    WishIsNotValid(givesWay, isScheduled, true);
}

void WishesManager::WishIsNotValid(Ref<WishBehaviour> behaviour, bool failWish, bool returnoPool) {
    const Ref<Wish> wish = behaviour ? behaviour->wish : nullptr;
    if (!wish) return;
    for (CharacterSettings& entry : characters)
        if (entry.currentWish == wish) ClearEntry(entry);
    pool.Withdrawn(wish->Prototype, returnoPool);
    batch->Removed(wish);
    if (failWish) SoundManager::Instance()->PlayUiSound(AudioClipID::wish_failed);
    Events<WishEvents>::Invoke(WishEvents::OnWishRemoved, wish);
    behaviour->Break();
    Destroy(wish);
}

void WishesManager::SetWishIndicatorState(const Ref<WishBehaviour>& behaviour, bool state) {
    if (behaviour) behaviour->DisableIndicator = !state;
}

void WishesManager::RemoveFromBatch(const Ref<WishBehaviour>& behaviour) {
    if (const Ref<Wish> wish = behaviour ? behaviour->wish : nullptr) batch->Removed(wish);
}

// Wishes that other parts of the game give to a pet or withdraw, outside the manager's own rhythm.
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
        else if (!entry.currentWish->Behaviour->Silent)  // silent wishes belong to the device that has placed them
            running.removable.push_back(&entry);
    }
    return running;
}

// Withdraws a wish that the player has not seen yet: that of the given pet, or else of any.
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
    // Silent wishes are placed by devices and do not count, so no other pet's wish has to go. The pet's own is replaced
    // if the player has not seen it yet.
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
        // Another pet has this wish, but the player has not seen it yet, so it can move to the given pet.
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
        WishIsNotValid(entry.currentWish->Behaviour, false, true);  // the player has not seen it yet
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
        // With `justArrived` the pet has come to the other side of the door by another way, while its wish still waits
        // on the first side. It gets a new wish from where it is, or it would run against the door.
        if (!justArrived) return;
        WishIsNotValid(entry->currentWish->Behaviour, false, true);
    }
    const Ref<WishBehaviour> givesWay = entry->currentWish ? entry->currentWish->Behaviour : nullptr;
    // Takes the present wish out of the batch first, so that there is room for the wish for an open door.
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

#include "game/Affection/AffectionManager.h"

#include <algorithm>

#include "engine/core/DateText.h"
#include "game/Common/StringConstants.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Economy/TimeManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetsManager.h"
#include "game/Wishes/Wish.h"
#include "general/ObjectPool.h"

using Lumenfold::Schedule::ScheduleManager;

REGISTER(AffectionManager)

Routine AffectionManager::InitializeAsync() {
    InitializeInstance();
    Events<WishEvents>::AddListener(WishEvents::OnWishSatisfied, this, &AffectionManager::OnSatisfied);
    Events<WishEvents>::AddListener(WishEvents::OnWishFailed, this, &AffectionManager::OnFailed);
    Events<GameEvents>::AddListener(GameEvents::OnPetHitted, this, &AffectionManager::OnHit);
    Events<GameEvents>::AddListener(GameEvents::OnWrongItem, this, &AffectionManager::OnWrongItem);
    Events<GameEvents>::AddListener(GameEvents::OnNewPetAdded, this, &AffectionManager::OnNewPet);
    Events<GameEvents>::AddListener(GameEvents::OnPetsLoaded, this, &AffectionManager::OnPetsLoaded);
    OnPetsLoaded();
    isInitialized = true;
    co_return;
}

// ---- who, and how fond at first ----

bool AffectionManager::Knows(const Ref<Pet>& pet) const {
    return std::any_of(pets.begin(), pets.end(), [&](const Friend& one) { return one.pet == pet; });
}

void AffectionManager::Add(const Ref<Pet>& pet) {
    const Friend& added =
        pets.emplace_back(Friend{pet, {StringConstants::PET_AFFECTION + pet->Id(), startAffectionVal}});
    pet->affection = added.affection.Get();
}

float AffectionManager::OfflineDecay() const {
    const std::optional<DateTime> saved =
        DateTime::Parse(SaveHolder::SaveService()->GetString(StringConstants::CM_LASTTIMESAVE, ""));
    if (!saved) return 0;
    const double away = (TimeManager::UtcNow() - *saved).TotalSeconds();
    // Not negative, even if the device's clock was set back.
    return affectionDecreaseSpeed * float(std::max(away, 0.0));
}

void AffectionManager::PrepareList(const std::vector<Ref<Pet>>& list) {
    pets.clear();
    const float decay = OfflineDecay();
    for (const Ref<Pet>& pet : list) {
        Add(pet);
        pet->affection = std::clamp(pet->affection - decay, minDecreaseVal, 1.0f);
    }
}

/// Asks for all pets, because products have added theirs at the same event.
void AffectionManager::OnPetsLoaded() { PrepareList(PetsManager::Instance()->GetAllPets()); }

void AffectionManager::OnNewPet(Ref<Pet> pet) {
    if (pet && !Knows(pet)) Add(pet);
}

// ---- changes ----

void AffectionManager::ChangeAffection(Ref<Pet> pet, float delta) {
    if (!pet || !Knows(pet)) return;
    pet->affection = Clamp01(pet->affection + delta);
    const bool isGlad = delta > 0;
    ScheduleManager::Instance()->Schedule(this, EMOJI_DELAY,
                                          Callback<>(this, [this, pet, isGlad] { PlayEmoji(pet, isGlad); }));
}

static Ref<Pet> PetOf(const Ref<Wish>& wish) { return wish ? wish->Get<Pet>() : nullptr; }
void AffectionManager::OnSatisfied(Ref<Wish> wish) { ChangeAffection(PetOf(wish), doneWishReward); }
void AffectionManager::OnFailed(Ref<Wish> wish) { ChangeAffection(PetOf(wish), -failWishFine); }
void AffectionManager::OnHit(Ref<Pet> pet) {
    if (pet && pet->GetEntity().Active()) ChangeAffection(pet, -throwItemFine);
}

void AffectionManager::OnFrame() {
    std::erase_if(pets, [](const Friend& one) { return !one.pet; });
    for (const auto& [pet, saved] : pets)
        if (pet->affection > minDecreaseVal) pet->affection -= affectionDecreaseSpeed * Time::Delta();
    saveInterval -= Time::Delta();
    if (saveInterval > 0 || !isInitialized) return;
    saveInterval = SAVE_EVERY;
    Save();
}

void AffectionManager::Save() {
    if (pets.empty()) return;  // without pets, the last saved time must be kept: it tells how long the pets were alone
    for (const auto& [pet, saved] : pets) saved.Set(pet->affection);
    static const std::string key = StringConstants::CM_LASTTIMESAVE;
    WriteText(TimeManager::UtcNow(), savedAt);
    SaveHolder::SaveService()->SetString(key, savedAt);
}

// ---- what the pet shows ----

void AffectionManager::PlayEmoji(Ref<Pet> pet, bool positive) {
    if (pet) PlayEmoji(pet->EntityRef(), positive ? positiveEmoji : negativeEmoji, "");
}

void AffectionManager::PlayEmoji(Ref<Entity> target, const std::string& sprite, const std::string& text, float lift) {
    if (!emojiTemplate) return;
    Module::General::ObjectPool::Instance()->GetFromPool(emojiTemplate, EntityRef())->Show(target, sprite, text, lift);
}

#include "game/Affection/AffectionManager.h"

#include <algorithm>

#include "game/Common/StringConstants.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Economy/TimeManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/SaveHolder.h"
#include "game/Wishes/Wish.h"
#include "general/ObjectPool.h"

REGISTER(AffectionManager)

static std::string KeyOf(const Pet& pet) { return StringConstants::PET_AFFECTION + pet.Id(); }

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

float AffectionManager::SavedAffection(const Pet& pet) const { return SaveHolder::SaveService()->GetFloat(KeyOf(pet), startAffectionVal); }

float AffectionManager::OfflineDecay() const {
    const std::optional<DateTime> saved = DateTime::Parse(SaveHolder::SaveService()->GetString(StringConstants::CM_LASTTIMESAVE, ""));
    if (!saved) return 0;
    const double away = (TimeManager::UtcNow() - *saved).TotalSeconds();
    return affectionDecreaseSpeed * float(std::max(away, 0.0));  // the clock may have been set back
}

void AffectionManager::PrepareList(const std::vector<Ref<Pet>>& list) {
    pets = list;
    const float decay = OfflineDecay();
    for (const Ref<Pet>& pet : pets) pet->affection = std::clamp(SavedAffection(*pet) - decay, minDecreaseVal, 1.0f);
}

/// Also those that others have brought at the same event: bought ones, and the club's.
void AffectionManager::OnPetsLoaded() { PrepareList(PetsManager::Instance()->GetAllPets()); }

void AffectionManager::OnNewPet(Ref<Pet> pet) {
    if (!pet || Contains(pets, pet)) return;
    pet->affection = SavedAffection(*pet);
    pets.push_back(pet);
}

// ---- changes ----

void AffectionManager::ChangeAffection(Ref<Pet> pet, float delta) {
    if (!pet || !Contains(pets, pet)) return;
    pet->affection = Clamp01(pet->affection + delta);
    const bool isGlad = delta > 0;
    Lumenfold::Schedule::ScheduleManager::Instance()->Schedule(this, EMOJI_DELAY, Callback<>(this, [this, pet, isGlad] { PlayEmoji(pet, isGlad); }));
}

static Ref<Pet> PetOf(const Ref<Wish>& wish) { return wish ? wish->Get<Pet>() : nullptr; }
void AffectionManager::OnSatisfied(Ref<Wish> wish) { ChangeAffection(PetOf(wish), doneWishReward); }
void AffectionManager::OnFailed(Ref<Wish> wish) { ChangeAffection(PetOf(wish), -failWishFine); }
void AffectionManager::OnHit(Ref<Pet> pet) {
    if (pet && pet->GetEntity().Active()) ChangeAffection(pet, -throwItemFine);
}

void AffectionManager::OnFrame() {
    std::erase(pets, nullptr);
    for (const Ref<Pet>& pet : pets)
        if (pet->affection > minDecreaseVal) pet->affection -= affectionDecreaseSpeed * Time::Delta();
    saveInterval -= Time::Delta();
    if (saveInterval > 0 || !isInitialized) return;
    saveInterval = SAVE_EVERY;
    Save();
}

void AffectionManager::Save() const {
    if (pets.empty()) return;  // until they are here, the last save tells how long they were alone
    ISaveService& saves = *SaveHolder::SaveService();
    for (const Ref<Pet>& pet : pets) saves.SetFloat(KeyOf(*pet), pet->affection);
    saves.SetString(StringConstants::CM_LASTTIMESAVE, TimeManager::UtcNow().Text());
}

// ---- what the pet shows ----

void AffectionManager::PlayEmoji(Ref<Pet> pet, bool positive) {
    if (pet) PlayEmoji(pet->EntityRef(), positive ? positiveEmoji : negativeEmoji, "");
}

void AffectionManager::PlayEmoji(Ref<Entity> target, const std::string& sprite, const std::string& text, float lift) {
    if (!emojiTemplate) return;
    Module::General::ObjectPool::Instance()->GetFromPool(emojiTemplate, EntityRef())->Show(target, sprite, text, lift);
}

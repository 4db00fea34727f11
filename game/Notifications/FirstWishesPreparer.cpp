#include "game/Notifications/FirstWishesPreparer.h"

#include "game/Common/StringConstants.h"
#include "game/Common/Utils.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/SaveHolder.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

REGISTER(FirstWishesPreparer)

namespace {

const std::string TEMPLATES_KEY = std::string("FirstWishesPreparer:") + StringConstants::KEY_WISHE_TEMPLATES;
constexpr GameEvents rosterChanges[] = {GameEvents::OnNewPetAdded, GameEvents::PetArchived, GameEvents::PetUnArchived,
                                        GameEvents::OnPetNameChanged};

struct SavedTemplates {
    std::vector<WishPushTemplate> templates;
    FIELDS(templates)
};

}  // namespace

void FirstWishesPreparer::Check(ContentCheck& check) const {
    check.Needs(pushTimeSaver, "pushTimeSaver");
    check.Needs(pushNotificationSettings, "pushNotificationSettings");
}

Routine FirstWishesPreparer::InitializeAsync() {
    Events<GameEvents>::AddListener(GameEvents::OnPetsLoaded, this, &FirstWishesPreparer::SetFirstWish);
    for (const GameEvents change : rosterChanges)
        Events<GameEvents>::AddListener(change, this, &FirstWishesPreparer::UpdateTemplates);

    // If the saved text cannot be read, pets and wishes are chosen anew.
    SavedTemplates saved;
    std::vector<std::string> faults;
    FromJson(SaveHolder::SaveService()->GetString(TEMPLATES_KEY, ""), saved, &faults);
    for (const std::string& fault : faults) MyDebug::LogWarning("[FirstWishesPreparer] saved pairs: " + fault);
    wishPushTemplates = std::move(saved.templates);
    Tell(wishPushTemplates.empty() ? "Wish push templates not loaded." : "Wish push templates loaded.");
    if (wishPushTemplates.empty()) UpdateTemplates();
    isInitialized = true;
    co_return;
}

void FirstWishesPreparer::OnDestroyed() {
    Events<GameEvents>::RemoveListener(GameEvents::OnPetsLoaded, this, &FirstWishesPreparer::SetFirstWish);
    for (const GameEvents change : rosterChanges)
        Events<GameEvents>::RemoveListener(change, this, &FirstWishesPreparer::UpdateTemplates);
}

void FirstWishesPreparer::UpdateTemplates() {
    std::vector<Ref<Pet>> pets = PetsManager::Instance()->ActivePets();
    wishPushTemplates.clear();
    if (pets.empty()) return Tell("Active pets is empty.");  // keeps the saved ones for the next start
    Utils::Shuffle(pets);

    std::vector<std::string> wishes;
    for (const Ref<Wish>& kind : WishesManager::Instance()->wishesList)
        if (wishesInPush.contains(kind->BehaviourPrototype()->wishId))
            wishes.push_back(kind->BehaviourPrototype()->wishId);
    Utils::Shuffle(wishes);

    SavedTemplates saved;
    for (size_t i = 0; i < std::min(pets.size(), wishes.size()); ++i)
        saved.templates.push_back({pets[i]->Id(), wishes[i], wishesInPush.at(wishes[i]), pets[i]->LocalizedName()});
    wishPushTemplates = saved.templates;
    if (saved.templates.empty()) return Tell("Wish push templates is empty. Nothing to save.");
    SaveHolder::SaveService()->SetString(TEMPLATES_KEY, ToJson(saved));
    Tell("Wish push templates saved.");
}

bool FirstWishesPreparer::GetWishPushTemplate(int index, WishPushTemplate& found) const {
    if (wishPushTemplates.empty()) {
        Tell("Wish push templates IsNullOrEmpty.");
        return false;
    }
    if (index < 0 || index >= int(wishPushTemplates.size())) {
        Tell(Format("Wish push templates index out of range: {0} (count {1}).", index, wishPushTemplates.size()));
        return false;
    }
    found = wishPushTemplates[size_t(index)];
    return true;
}

void FirstWishesPreparer::SetFirstWish() {
    int index = -1;
    WishPushTemplate pushed;
    if (!pushTimeSaver->GetWishPushIndex(index)) return Tell("Wish push index not found.");
    if (!GetWishPushTemplate(index, pushed)) return Tell("No wish templates or controls tutorial not done.");
    StartTask(this, AddWish(WishesManager::Instance()->GetWish(pushed.WishId),
                            PetsManager::Instance()->GetPet(pushed.PetId)));
}

Routine FirstWishesPreparer::AddWish(Ref<Wish> wish, Ref<Pet> pet) {
    AWAIT(RealSeconds(0.4));  // waits until the pet stands on the ground
    if (!wish || !pet) co_return;
    Tell("Try set wish on pet: " + pet->LocalizedName() + " with wish: " + wish->BehaviourPrototype()->wishId);
    const Ref<Wish> waiting = WishesManager::Instance()->ScheduleWishOnFirst(
        wish, pet, pushNotificationSettings->DelayToNextCommonWish, false, false);
    if (waiting) Tell("Set wish: " + waiting->BehaviourPrototype()->wishId);
}

void FirstWishesPreparer::Tell(const std::string& what) const {
    if (isLogEnabled) MyDebug::Log("[FirstWishesPreparer]" + what, this);
}

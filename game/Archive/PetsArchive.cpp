#include "game/Archive/PetsArchive.h"

#include "game/Common/SceneObject.h"
#include "game/Common/StringConstants.h"
#include "game/Common/Utils.h"
#include "game/Common/WishTutorials.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Items/Item.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/Saved.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

REGISTER(PetsArchive)

namespace {

using PlaceID = PetsArchive::PlaceID;

constexpr size_t FEWEST_AT_HOME = 3;
constexpr int LAST = 2147483647;  // order of a pet that the player has never sorted
constexpr int ENDLESS = 32767;    // capacity of a place without a limit

Saved<std::string> PlaceOf(const std::string& petID) {
    return {StringConstants::PET_PLACE_SAVELOAD_KEY + petID, EnumName(PlaceID::House)};
}
Saved<int> SeenMark(const std::string& petID) { return {petID + "isVisible"}; }

}  // namespace

// ---- one place ----

std::string PetsArchive::Place::OrderKey(const std::string& petID) const {
    return Format("KEY_KNOWN_ORDER:{0}:{1}", EnumName(placeID), petID);
}

void PetsArchive::Place::RemovePet(const std::string& petID) {
    if (std::erase(petIds, petID)) Saved<int>(OrderKey(petID)).Delete();
}

void PetsArchive::Place::SortPetIds() {
    const auto order = [this](const std::string& petID) { return Saved<int>(OrderKey(petID), LAST).Get(); };
    std::stable_sort(petIds.begin(), petIds.end(),
                     [&](const std::string& a, const std::string& b) { return order(a) < order(b); });
}

void PetsArchive::Place::SaveOrders() const {
    for (size_t i = 0; i < petIds.size(); ++i) Saved<int>(OrderKey(petIds[i])).Set(int(i));
}

// ---- start ----

void PetsArchive::Check(ContentCheck& check) const {
    for (const PlaceID needed : {PlaceID::House, PlaceID::Archive, PlaceID::Subscription})
        check.That(GetPlace(needed), "_places lacks " + EnumName(needed));
    const Place* archive = GetPlace(PlaceID::Archive);
    check.That(!archive || archive->IsUnlimitedPlace(),
               "whoever leaves the house must find room: Archive needs capacity 0");
}

Routine PetsArchive::InitializeAsync() {
    InitializeInstance();
    Events<GameEvents>::AddListener(GameEvents::OnNewPetAdded, this, &PetsArchive::OnNewPet);
    Events<GameEvents>::AddListener(GameEvents::OnPetsLoaded, this, &PetsArchive::OnPetsLoaded);
    isInitialized = true;
    co_return;
}

void PetsArchive::OnPetsLoaded() {
    for (Place& place : _places) place.Clear();
    petSeenDictionary.clear();
    pets = PetsManager::Instance()->GetAllPets();  // includes pets that products have brought in the meantime
    const size_t known = PetsManager::Instance()->defaultPets.size();
    for (size_t i = 0; i < pets.size(); ++i)
        if (!pets[i]->IsKitten) petSeenDictionary[pets[i]] = i < known || SeenMark(pets[i]->Id()).Get() > 0;
    for (const bool isNew : {false, true}) {
        // Sorted first, because the first pet in the player's order leaves when there is no room.
        for (Place& place : _places) place.SortPetIds();
        for (const Ref<Pet>& pet : pets) {
            if (pet->IsKitten || PetsManager::Instance()->HasLeftBoxMeanwhile(pet->Id()) != isNew) continue;
            AddPet(pet);
            UpdatePetStatus(pet->Id());
            if (isNew) newcomers.push_back(pet->Id());
        }
    }
    newcomers.clear();
    FillHouseIfNeeded();
    for (Place& place : _places) place.SortPetIds();
    onInitialized();
}

void PetsArchive::OnNewPet(Ref<Pet> pet) {
    if (!pet || pet->IsKitten || Contains(pets, pet)) return;
    pets.push_back(pet);
    AddPet(pet);
    // Pets that were bought are made anew at every start, even if they are on holiday. Then they must be disabled
    // again.
    if (GetPlaceID(pet->Id()) == PlaceID::Archive) UpdatePetStatus(pet->Id(), PlaceID::Archive);
    petSeenDictionary[pet] = false;
    onPetAdded(pet);
}

void PetsArchive::AddPet(const Ref<Pet>& pet) {
    const bool isGuest = pet->_petCapabilitiesType == PetCapabilitiesType::Subscribe;
    const PlaceID placeID = isGuest ? PlaceID::Subscription : GetSpawnPetPlaceID(pet->Id());
    if (isGuest) UpdatePetStatus(pet->Id(), placeID);
    if (Place* place = GetPlace(placeID); place && !place->ContainsPet(pet->Id())) place->AddPet(pet->Id());
}

PetsArchive::PlaceID PetsArchive::GetSpawnPetPlaceID(const std::string& petID) {
    const std::string saved = PlaceOf(petID).Get();
    const std::optional<PlaceID> named = EnumValue<PlaceID>(saved);
    if (!named || !GetPlace(*named)) MyDebug::LogError("Can't read " + saved + " " + petID, this);
    Place* place = GetPlace(named.value_or(PlaceID::House));
    if (!place) place = GetPlace(PlaceID::House);
    if (!place) return PlaceID::None;
    if (!place->IsFull() || place->ContainsPet(petID)) return place->placeID;

    MakeRoom(*place);
    PlaceOf(petID).Set(EnumName(place->placeID));
    onPlaceFull(place->placeID);
    return place->placeID;
}

/// Whether the player is busy with this pet: carries it, or is being led by the tutorial to what it wishes.
static bool IsBeingHelped(const Ref<Pet>& pet) {
    if (const Ref<Item> item = pet->Get<Item>(); item && item->holder) return true;
    const Ref<IWishTutorials> tutorials = SceneObject::Find<IWishTutorials>();
    const Ref<WishBehaviour> wish = tutorials ? tutorials->GuidedWish() : nullptr;
    return wish && wish->EntityRef() == pet->EntityRef();
}

// Sends a pet on holiday if the place is full. A pet that expects a kitten or cares for one must stay. If there is no
// other pet, the place gets one more than its limit.
void PetsArchive::MakeRoom(Place& place) {
    const auto firstThat = [&](auto test) {
        return FindFirst(place.Pets(), [&](const std::string& id) {
            const Ref<Pet> pet = PetsManager::Instance()->GetPet(id);
            Ref<DefaultPetStatus> ordinary;
            return !pet || (pet->TryGetStatus(ordinary) && test(pet));
        });
    };
    const std::string* leaving = firstThat([&](const Ref<Pet>& pet) { return Contains(newcomers, pet->Id()); });
    if (!leaving) leaving = firstThat([](const Ref<Pet>& pet) { return !IsBeingHelped(pet) && !pet->hasKittenAbout; });
    if (!leaving) leaving = firstThat([](const Ref<Pet>&) { return true; });
    Place* archive = GetPlace(PlaceID::Archive);
    if (!leaving || !archive) return;
    const std::string petID = *leaving;
    place.RemovePet(petID);
    archive->AddPet(petID);
    PlaceOf(petID).Set(EnumName(PlaceID::Archive));
    UpdatePetStatus(petID, PlaceID::Archive);
    leavers.push_back(petID);
}

// ---- questions ----

PetsArchive::Place* PetsArchive::GetPlace(PlaceID placeID) {
    return FindFirst(_places, [&](const Place& place) { return place.placeID == placeID; });
}

PetsArchive::PlaceID PetsArchive::GetPlaceID(const std::string& petID) const {
    if (const Place* place = FindFirst(_places, [&](const Place& one) { return one.ContainsPet(petID); }))
        return place->placeID;
    MyDebug::LogError("Unknown placeID type for pet " + petID, this);
    return PlaceID::None;
}

int PetsArchive::GetPlaceCapacity(PlaceID placeID) const {
    if (const Place* place = GetPlace(placeID)) return place->IsUnlimitedPlace() ? ENDLESS : place->capacity;
    MyDebug::LogError(Format("Not found place {0}", EnumName(placeID)), this);
    return 0;
}

bool PetsArchive::IsPlaceFull(PlaceID placeID) const {
    const Place* place = GetPlace(placeID);
    return place && place->IsFull();
}

// ---- moving ----

void PetsArchive::Replace(const std::string& petID, PlaceID placeID) {
    const PlaceID now = GetPlaceID(petID);
    Place* target = GetPlace(placeID);
    if (now == PlaceID::None || !target)
        return MyDebug::LogError("[Archive] Not found " + petID + " " + EnumName(placeID), this);
    if (now == placeID) return;
    GetPlace(now)->RemovePet(petID);
    target->AddPet(petID);
    std::erase(leavers, petID);  // the player knows where it is
    PlaceOf(petID).Set(EnumName(placeID));
    UpdatePetStatus(petID, placeID);
}

void PetsArchive::SetIds(PlaceID placeID, std::vector<std::string> ids) {
    if (Place* place = GetPlace(placeID)) place->SetIds(std::move(ids));
}

void PetsArchive::SaveSorting() const {
    for (const Place& place : _places) place.SaveOrders();
}

void PetsArchive::FillHouseIfNeeded() {
    const Place* house = GetPlace(PlaceID::House);
    const Place* archive = GetPlace(PlaceID::Archive);
    while (house && archive && house->Pets().size() < FEWEST_AT_HOME && !archive->Pets().empty()) {
        const std::string next = archive->Pets().front();
        Replace(next, PlaceID::House);
    }
}

void PetsArchive::UpdatePetStatus(const std::string& petID, PlaceID place) {
    const Ref<Pet> pet = PetsManager::Instance()->GetPet(petID);
    if (!pet || place == PlaceID::Cafe || place == PlaceID::None) return;
    if (place != PlaceID::House)
        if (const Ref<WishBehaviour> wish = pet->Get<WishBehaviour>())
            WishesManager::Instance()->WishIsNotValid(wish, false, false);
    if (place == PlaceID::Archive) {
        // The player must let go of the pet, or the paws would hold something invisible and could take nothing else.
        if (const Ref<Item> carried = pet->Get<Item>()) carried->RemoveHolder();
        pet->SetPetActiveStatus(false);
        return Events<GameEvents>::Invoke(GameEvents::PetArchived, pet);
    }
    ResetPet(pet);
    if (place == PlaceID::Subscription) return;
    pet->SetPetActiveStatus(true);
    Events<GameEvents>::Invoke(GameEvents::PetUnArchived, pet);
}

void PetsArchive::ResetPet(const Ref<Pet>& pet) const {
    const Ref<Entity> home = PetsManager::HomeOf(pet->SkinID());
    pet->GetEntity().SetParent(nullptr);  // the pet may have been on a ride when it left
    pet->GetEntity().SetRotation(home ? home->Rotation() : NO_TURN);
    const auto& places = PetsManager::Instance()->InitialPositions();
    if (const auto place = places.find(pet); place != places.end()) pet->GetEntity().SetPosition(place->second);
    if (pet->fur) pet->fur->SetActive(false);
    if (pet->dirty) pet->dirty->Clean();
    if (const Ref<PetAI> mind = pet->Get<PetAI>()) mind->DropTargetPoints();
}

// ---- pets that the player has not seen in the window yet ----

bool PetsArchive::GetPetSeenStatus(const Ref<Pet>& pet) const {
    const auto seen = petSeenDictionary.find(pet);
    return seen != petSeenDictionary.end() && seen->second;
}

bool PetsArchive::IsAllPetsSeen() const {
    return !petSeenDictionary.empty() &&
           std::all_of(petSeenDictionary.begin(), petSeenDictionary.end(), [](const auto& one) { return one.second; });
}

void PetsArchive::SetAllPetsVisible() {
    for (auto& [pet, isSeen] : petSeenDictionary) {
        isSeen = true;
        if (pet) SeenMark(pet->Id()).Set(1);
    }
    onPetsSeen();
}

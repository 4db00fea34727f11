#pragma once
// Where each of the player's grown-up pets lives. The house holds only so many; the others are on holiday.

#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"
#include "game/Pets/Pet.h"

class PetsArchive final : public AbstractSingleton<PetsArchive>, public IBootstrapService {
public:
    /// Saved by name.
    enum class PlaceID {
        House,
        Cafe,
        Archive,       // on holiday: the pet is switched off
        Subscription,  // those that come with the club; they take no place in the house
        None,
    };

    /// The pets of one place, in the order in which the player sees them.
    class Place {
    public:
        PlaceID placeID = PlaceID::House;
        int capacity = 9;  // 0: as many as there are
        FIELDS(placeID, capacity)

        bool IsUnlimitedPlace() const { return capacity == 0; }
        bool IsFull() const { return !IsUnlimitedPlace() && int(petIds.size()) >= capacity; }
        const std::vector<std::string>& Pets() const { return petIds; }
        bool ContainsPet(const std::string& petID) const { return Contains(petIds, petID); }
        void AddPet(const std::string& petID) { petIds.push_back(petID); }
        void RemovePet(const std::string& petID);
        void SetIds(std::vector<std::string> ids) { petIds = std::move(ids); }
        void Clear() { petIds.clear(); }
        /// As it was saved; those without a saved order come last.
        void SortPetIds();
        void SaveOrders() const;

    private:
        std::string OrderKey(const std::string& petID) const;
        std::vector<std::string> petIds;
    };

    // ---- questions ----
    /// None, and an error, for a pet that lives nowhere.
    PlaceID GetPlaceID(const std::string& petID) const;
    /// Null when the game has no such place.
    Place* GetPlace(PlaceID placeID);
    const Place* GetPlace(PlaceID placeID) const { return const_cast<PetsArchive*>(this)->GetPlace(placeID); }
    int GetPlaceCapacity(PlaceID placeID) const;
    bool IsPlaceFull(PlaceID placeID) const;

    // ---- moving ----
    /// The caller looks to the capacity.
    void Replace(const std::string& petID, PlaceID placeID);
    /// In this order; nothing is saved, and nobody moves yet.
    void SetIds(PlaceID placeID, std::vector<std::string> ids);
    void SaveSorting() const;
    /// From the holidays, until three live in the house.
    void FillHouseIfNeeded();
    /// Brings the pet in line with its place: about or switched off.
    void UpdatePetStatus(const std::string& petID, PlaceID place);
    void UpdatePetStatus(const std::string& petID) { UpdatePetStatus(petID, GetPlaceID(petID)); }

    // ---- new faces ----
    bool GetPetSeenStatus(const Ref<Pet>& pet) const;
    bool IsAllPetsSeen() const;
    void SetAllPetsVisible();

    Event<> onInitialized;       // everybody has a place again, after the pets were loaded
    Event<Ref<Pet>> onPetAdded;  // came in play
    Event<PlaceID> onPlaceFull;  // a pet had to leave for a new one
    Event<> onPetsSeen;

    /// Every pet that is loaded, kittens too.
    const std::vector<Ref<Pet>>& Pets() const { return pets; }

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    // Set in the scene.
    std::vector<Place> _places;
    FIELDS(_places)
    void Check(ContentCheck& check) const override;

private:
    void OnPetsLoaded();
    void OnNewPet(Ref<Pet> pet);
    void AddPet(const Ref<Pet>& pet);
    /// Makes room where the pet has its place.
    PlaceID GetSpawnPetPlaceID(const std::string& petID);
    void MakeRoom(Place& place);
    void ResetPet(const Ref<Pet>& pet) const;

    std::vector<Ref<Pet>> pets;
    /// Who has left a box meanwhile, while the places are filled. Only one of them takes somebody's place: the player
    /// finds nearly everybody at home who was there before.
    std::vector<std::string> newcomers;
    std::map<Ref<Pet>, bool> petSeenDictionary;  // those that have a place
    bool isInitialized = false;
};
DESCRIBE_ENUM(PetsArchive::PlaceID, House, Cafe, Archive, Subscription, None)

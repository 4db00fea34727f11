#pragma once
// Knows where each of the player's grown-up pets lives. The house has a limited number of places; the other pets are on
// holiday.

#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"
#include "game/Pets/Pet.h"

class PetsArchive final : public AbstractSingleton<PetsArchive>, public IBootstrapService {
public:
    /// Saved by name.
    enum class PlaceID {
        House,
        Cafe,
        Archive,       // on holiday: the pet is disabled
        Subscription,  // pets that come with the club; they live in the house but do not count
        None,
    };

    /// The pets of one place, in the order in which the player sees them.
    class Place {
    public:
        PlaceID placeID = PlaceID::House;
        int capacity = 9;  // 0: no limit
        FIELDS(placeID, capacity)

        bool IsUnlimitedPlace() const { return capacity == 0; }
        bool IsFull() const { return !IsUnlimitedPlace() && int(petIds.size()) >= capacity; }
        const std::vector<std::string>& Pets() const { return petIds; }
        bool ContainsPet(const std::string& petID) const { return Contains(petIds, petID); }
        void AddPet(const std::string& petID) { petIds.push_back(petID); }
        void RemovePet(const std::string& petID);
        void SetIds(std::vector<std::string> ids) { petIds = std::move(ids); }
        void Clear() { petIds.clear(); }
        /// Sorts the pets in the saved order. Those without a saved order come last.
        void SortPetIds();
        void SaveOrders() const;

    private:
        std::string OrderKey(const std::string& petID) const;
        std::vector<std::string> petIds;
    };

    // ---- questions ----
    /// `None`, with an error in the log, for a pet without a place.
    PlaceID GetPlaceID(const std::string& petID) const;
    /// Null when the game has no such place.
    Place* GetPlace(PlaceID placeID);
    const Place* GetPlace(PlaceID placeID) const { return const_cast<PetsArchive*>(this)->GetPlace(placeID); }
    int GetPlaceCapacity(PlaceID placeID) const;
    bool IsPlaceFull(PlaceID placeID) const;

    // ---- moving ----
    /// Moves a pet to another place. Does not check whether there is room.
    void Replace(const std::string& petID, PlaceID placeID);
    /// Sets the pets of a place and their order. Does not save anything and does not move any pet yet.
    void SetIds(PlaceID placeID, std::vector<std::string> ids);
    void SaveSorting() const;
    /// Brings pets back from holiday until three live in the house.
    void FillHouseIfNeeded();
    /// The ids of the pets that have had to leave for new ones since the last call and were not moved since.
    std::vector<std::string> TakeLeavers() { return std::exchange(leavers, {}); }
    /// Enables or disables the pet, depending on its place.
    void UpdatePetStatus(const std::string& petID, PlaceID place);
    void UpdatePetStatus(const std::string& petID) { UpdatePetStatus(petID, GetPlaceID(petID)); }

    // ---- pets that the player has not seen in the window yet ----
    bool GetPetSeenStatus(const Ref<Pet>& pet) const;
    bool IsAllPetsSeen() const;
    void SetAllPetsVisible();

    Event<> onInitialized;       // raised when the pets were loaded and all have a place
    Event<Ref<Pet>> onPetAdded;  // raised for a pet that came while the player plays
    Event<PlaceID> onPlaceFull;  // raised when a pet had to leave for a new one
    Event<> onPetsSeen;

    /// All loaded pets, including kittens.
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
    /// Chooses the place for a new pet and makes room there.
    PlaceID GetSpawnPetPlaceID(const std::string& petID);
    void MakeRoom(Place& place);
    void ResetPet(const Ref<Pet>& pet) const;

    std::vector<Ref<Pet>> pets;
    /// Used while the places are filled at the start: pets that were still in their boxes when the game was closed.
    /// Only one of them may drive another pet out, so that the player finds nearly the same pets at home as before.
    std::vector<std::string> newcomers;
    std::vector<std::string> leavers;
    std::map<Ref<Pet>, bool> petSeenDictionary;  // only pets that have a place
    bool isInitialized = false;
};
DESCRIBE_ENUM(PetsArchive::PlaceID, House, Cafe, Archive, Subscription, None)

#pragma once
#include "game/Doors/LockableObject.h"
#include "game/Rewards/ISeasonPass.h"
#include "game/Rewards/Reward.h"
#include "game/Wishes/Wish.h"

/// Opens the rooms of the house with their keys: the door, what pets do behind it, and what they wish from then on.
/// Tells a player who tries a locked door how much is missing.
class DoorsManager final : public Component {
public:
    struct DoorSettings {
        Ref<LockableObject> door;
        std::string rewardId;               // its key; none: always open
        std::vector<Ref<Wish>> wishesList;  // kinds that become possible
        std::string areaName;               // its points of interest; may be empty
        std::string analyticKey;
        int useSpecialState = 0;  // the door's state once it is open; 0: it swings open
        FIELDS(door, rewardId, wishesList, areaName, analyticKey, useSpecialState)

        Ref<KeyReward> reward;
        bool wasClosed = false;  // in this visit
        bool isGranted = false;  // opened without its key, and stays open
    };

    /// With everything that its key does. False when no room has that door.
    bool Open(const Ref<LockableObject>& door);

    void OnCreated() override;
    void OnStart() override;
    void OnDisabled() override;

    std::vector<DoorSettings> settings;  // in the order of their keys
    FIELDS(settings)

private:
    void FillSettingsRewards();
    void CheckOpenedDoors();
    void Lock(DoorSettings& room) const;
    void Unlock(DoorSettings& room) const;
    void BringToLife(DoorSettings& room) const;
    static void AddWishes(const DoorSettings& room);
    void Announce(size_t index);
    Routine AnnounceRooms();
    void OnDisabledDoorTry(Ref<LockableObject> door);

    Ref<ISeasonPass> vavezevi;
    Ref<Entity> player;
    std::vector<size_t> toAnnounce;  // places in `settings`; each gets the window for itself
    RoutineHandle announcing;
};

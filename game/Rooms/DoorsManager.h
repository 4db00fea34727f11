#pragma once
#include "game/Doors/LockableObject.h"
#include "game/Rewards/ISeasonPass.h"
#include "game/Rewards/Reward.h"
#include "game/Wishes/Wish.h"

/// Opens a room of the house when the player gets its key: unlocks the door, lets pets use the points behind it, and
/// adds the wishes that need the room. Tells a player who tries a locked door how many hearts are missing.
class DoorsManager final : public Component {
public:
    struct DoorSettings {
        Ref<LockableObject> door;
        std::string rewardId;               // the reward that is its key; empty: always open
        std::vector<Ref<Wish>> wishesList;  // kinds of wishes that become possible
        std::string areaName;               // area of its points of interest; may be empty
        std::string analyticKey;
        int useSpecialState = 0;  // the door's state once it is open; 0: it swings open
        FIELDS(door, rewardId, wishesList, areaName, analyticKey, useSpecialState)

        Ref<KeyReward> reward;
        bool wasClosed = false;  // whether it was closed since the house was loaded
        bool isGranted = false;  // opened without its key, for instance by a script; stays open
    };

    /// Opens a room as its key would. False when no room has that door.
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
    std::vector<size_t> toAnnounce;  // indexes in `settings`; each room is announced in a window of its own
    RoutineHandle announcing;
};

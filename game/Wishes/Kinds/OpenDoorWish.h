#pragma once
#include "game/Doors/Door.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet waits before a closed door that is in its way.
class OpenDoorWishBehaviour final : public WishBehaviour {
public:
    int WishPriority() const override { return 12; }
    /// The door that the player should open.
    Ref<Door> WantedDoor() const { return door; }

    void Run(Ref<PointOfInterest> forcedPoi) override;
    void Enter() override;
    Routine WaitAtPoint() override;
    void Exit() override;
    void OnDestroyed() override;

private:
    void GiveUpPlace();
    Ref<Door> door;
    Ref<Entity> waitPoint;
    Ref<PointOfInterest> myPoi;
};

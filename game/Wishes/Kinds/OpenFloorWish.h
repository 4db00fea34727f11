#pragma once
#include "game/Wishes/WishBehaviour.h"

/// A wish that comes over the pet wherever it stands, on open floor and away from places where others settle.
class OpenFloorWish : public WishBehaviour {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    bool IsValid(PetBehaviourCondition& blackboard) override;
    /// Stays where it is.
    void Enter() override;

protected:
    Vec3 OnFloor() const;

private:
    static constexpr float ROOM = 1.5f;  // metres from every free place
    bool HasRoom();
    bool IsOnStairs() const;
    bool prevRes = true;
    Vec3 prevPos{-1000};
};

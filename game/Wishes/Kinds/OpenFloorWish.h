#pragma once
#include "game/Wishes/WishBehaviour.h"

/// A wish for which the pet does not walk to a point. It begins as soon as the pet is on open floor, away from the
/// points where other pets may settle.
class OpenFloorWish : public WishBehaviour {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override;
    bool IsValid(PetBehaviourCondition& blackboard) override;
    /// The pet stays where it is.
    void Enter() override;

protected:
    Vec3 OnFloor() const;

private:
    static constexpr float ROOM = 1.5f;  // metres that it keeps from every free point
    bool HasRoom();
    bool IsOnStairs() const;
    bool prevRes = true;
    Vec3 prevPos{-1000};
};

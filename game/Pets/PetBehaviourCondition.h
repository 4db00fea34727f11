#pragma once
// The blackboard that all behaviours of one pet share: where the pet is going, and what has happened to it.

#include "game/PointsOfInterest/PointOfInterest.h"
#include "general/CircularBuffer.h"

class Door;
class DoorTrigger;
class PetAI;
class PetBehaviour;
class PetController;
class FirstPersonController;

class PetBehaviourCondition {
public:
    PetBehaviourCondition();
    /// Frees the old point, reserves the new one (null: none) and finds the way to it. When no way begins near the pet,
    /// the pet will teleport.
    void SetPointOfInterest(Ref<PointOfInterest> newPoi, Ref<PetBehaviour> setter, const char* setFrom, bool log,
                            const std::string& agentName);
    void SetTargetPoints(Vec3 prev, Vec3 target) { prevTargetPoint = prev, targetPoint = target; }
    /// Finds the way to the present point anew, from where the pet is now.
    void RecalculatePath(const std::string& agentName);
    void RecalculatePath(Vec3 target);
    /// The same for a pet that was carried off and let go: if there is no way it teleports, if it had no point it
    /// chooses a new one.
    void FindWayFromHere(const std::string& agentName);
    void SimplePath(Vec3 from, Vec3 to) { path = {from, to}; }
    void NavmeshPath(Vec3 from, Vec3 to) { PointOfInterest::NavMeshPath(from, to, path); }
    /// The pet has reached the end of its way: it rests a little and then chooses a new point.
    void Arrive(Vec3 point);
    /// For when the way no longer starts at the pet, or its goal is gone: the pet chooses a new point.
    void ForgetWay() { path.clear(), pathIsValid = false; }
    /// Gives the point back and forgets the way.
    void Disable();
    bool IsValid() const { return bool(ai); }
    /// Adds the pet's position in this frame to `trail`.
    void Remember(Vec3 position);
    void SetTeleporting(bool value);
    bool teleporting() const { return isTeleporting; }

    Ref<PetAI> ai;
    Ref<PetController> pet;
    float idleTimer = 0;       // seconds of rest that are left
    Ref<PointOfInterest> poi;  // the pet is on its way there, or has arrived
    Ref<PetBehaviour> poiSetter;
    std::vector<Vec3> path;                   // what is left of the way
    std::vector<Vec3> storedPath;             // the whole way, as it was found
    std::vector<Vec3> rawPath;                // the part over the floor, with all corners
    std::vector<Ref<SubPoint>> subpoints;     // the linked nodes at the points of `storedPath`; none on the open floor
    bool pathIsValid = false;                 // false: time to choose a new point
    Vec3 targetPoint{0}, prevTargetPoint{0};  // the present leg
    std::optional<Vec3> targetRotation;       // direction that the pet must face before it walks on
    float rotateThreshold = -0.1f;
    std::optional<Vec3> throwDirection;  // the player has thrown the pet
    bool isFlung = false;                // it was thrown, not set down
    bool Released = false;               // the player has let go of it
    Ref<DoorTrigger> currentDoor;        // a closed door in the pet's way
    bool log = false;
    Module::General::CircularBuffer<Vec3> trail{100};    // where it was in the last frames, oldest first
    bool Deactivating = false;                           // the catnap creature is being sent away
    Ref<::FirstPersonController> FirstPersonController;  // the player, while riding on the catnap creature

private:
    Vec3 PetPosition() const;
    bool IsHeld() const;
    void StartPath();
    bool isTeleporting = false;
};

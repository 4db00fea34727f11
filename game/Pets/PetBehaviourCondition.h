#pragma once
// What one pet's behaviours know together: where it goes, and what has happened to it.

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
    /// Leaves the old point, takes the new one (or none) and finds the way to it. A way that begins
    /// somewhere else asks for a teleport.
    void SetPointOfInterest(Ref<PointOfInterest> newPoi, Ref<PetBehaviour> setter, const char* setFrom, bool log,
                            const std::string& agentName);
    void SetTargetPoints(Vec3 prev, Vec3 target) { prevTargetPoint = prev, targetPoint = target; }
    /// To the present point, from where the pet is now.
    void RecalculatePath(const std::string& agentName);
    void RecalculatePath(Vec3 target);
    /// The same for a pet that has been let go somewhere: without a way it teleports, without a point it chooses anew.
    void FindWayFromHere(const std::string& agentName);
    void SimplePath(Vec3 from, Vec3 to) { path = {from, to}; }
    void NavmeshPath(Vec3 from, Vec3 to) { PointOfInterest::NavMeshPath(from, to, path); }
    /// The way is over: time to rest a little, and then to choose anew.
    void Arrive(Vec3 point);
    /// Its way began somewhere else, or leads nowhere any more: time to choose anew.
    void ForgetWay() { path.clear(), pathIsValid = false; }
    /// Gives the point back and forgets the way.
    void Disable();
    bool IsValid() const { return bool(ai); }
    /// Where it is in this frame.
    void Remember(Vec3 position);
    void SetTeleporting(bool value);
    bool teleporting() const { return isTeleporting; }

    Ref<PetAI> ai;
    Ref<PetController> pet;
    float idleTimer = 0;       // seconds of rest that are left
    Ref<PointOfInterest> poi;  // heading for it, or there
    Ref<PetBehaviour> poiSetter;
    std::vector<Vec3> path;                   // what is left of it
    std::vector<Vec3> storedPath;             // as it was at first
    std::vector<Vec3> rawPath;                // its part over the floor, with all corners
    std::vector<Ref<SubPoint>> subpoints;     // the linked nodes at the points of `storedPath`; none on the open floor
    bool pathIsValid = false;                 // false: time to choose a new point
    Vec3 targetPoint{0}, prevTargetPoint{0};  // the present leg
    std::optional<Vec3> targetRotation;       // to be faced before walking on
    float rotateThreshold = -0.1f;
    std::optional<Vec3> throwDirection;  // the player has thrown the pet
    bool isFlung = false;                // with a swing, not set down
    bool Released = false;               // the player has let go of it
    Ref<DoorTrigger> currentDoor;        // closed, and in the way
    bool log = false;
    Module::General::CircularBuffer<Vec3> trail{100};    // where it was in the last frames, oldest first
    bool Deactivating = false;                           // the catnap creature is being sent away
    Ref<::FirstPersonController> FirstPersonController;  // who rides on it

private:
    Vec3 PetPosition() const;
    bool IsHeld() const;
    void StartPath();
    bool isTeleporting = false;
};

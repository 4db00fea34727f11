#pragma once
// A room's door: player and pets open it away from themselves, and it remembers how it was left.

#include "engine/audio/AudioClip.h"
#include "engine/navigation/Navigation.h"
#include "game/Common/InSight.h"
#include "game/Doors/LockableObject.h"

class Door;

/// The region in front of and behind a door. In it, a pet notices that the door is in its way.
class DoorTrigger final : public Component {
public:
    Ref<Door> door;
    FIELDS(door)
};

class Door final : public LockableObject, public IOpenLeaves {
public:
    /// One leaf: turns, slides, or both.
    struct DoorData {
        Ref<Entity> _pivot;
        bool useRot = true;
        Vec3 closedRot{0}, openedRot1{0, -100, 0}, openedRot2{0, 100, 0};
        bool usePos = false;
        Vec3 closedPos{0}, openedPos1{0}, openedPos2{0};
        FIELDS(_pivot, useRot, closedRot, openedRot1, openedRot2, usePos, closedPos, openedPos1, openedPos2)

        Quat targetQuat = NO_TURN;
        Vec3 targetPos{0};
        Ref<Entity> Pivot() const { return _pivot; }
        Quat ClosedQuat() const { return FromEuler(closedRot); }
        Quat OpenedQuat1() const { return FromEuler(openedRot1); }
        Quat OpenedQuat2() const { return FromEuler(openedRot2); }
        void Aim(int state);
        void Ease(float share) const;
        /// An open leaf can be touched but stops nobody: it would push them into the wall behind it.
        void SetSolid(bool solid);
        bool IsAtRest() const { return !_pivot || !useRot || DegreesBetween(_pivot->LocalRotation(), targetQuat) < 5; }
        bool isSolid = true;
    };

    // ---- state: -1 and +1 open to either side, 0 closed ----
    /// Opens away from where `dir` comes from, or closes. Does nothing while locked.
    void Switch(Vec3 dir);
    void SetState(int state);
    void SetStateForce(int state) override;
    /// Saves the state and lets every leaf move to it.
    void Apply();
    int GetState() const override { return _doorState; }
    bool isOpened() const { return _doorState != 0; }
    void Disable(bool state) override;
    bool IsDisabled() const { return disable; }
    bool Hides(const Entity& leaf) const override { return Active() && &leaf != &GetEntity(); }

    // ---- pets that wait for somebody to open ----
    /// Reserves a free spot on the waiter's side of the door. Returns the waiter itself when the door has no spots.
    Ref<Entity> GetWaitPoint(Ref<Entity> waiter);
    void FreeWaitPoint(Ref<Entity> waitPoint) { std::erase(busyWaitPoints, waitPoint); }

    // ---- the player's paws ----
    /// Not while the player looks through the open leaf: it could not be seen that a click means it.
    bool Active() const override { return Enabled() && clearness < 0.5f; }
    bool CanInteract(Ref<Item>) override { return isInteractable; }
    bool CanApply(Ref<Item>) override { return isInteractable; }
    bool IsAppropriateItem(Ref<Item>) override { return isInteractable; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    /// A closed door is named by what lies behind it, an open one by what a click does.
    const std::string& interfaceName() const override {
        static const std::string close = "item_close";
        return isOpened() ? close : doorName.empty() ? Interactable::interfaceName() : doorName;
    }
    std::string ClosedHeaderKey() const override { return closedHeaderKey; }
    std::string ClosedDescriptionKey() const override { return _closedDescrKey; }

    const std::vector<DoorData>& Doors() const { return _doors; }

    Event<> OnSwitch;            // the player has switched it
    Event<bool> OnDisableState;  // locked or unlocked

    void OnCreated() override;
    void OnFrame() override;

    // Set in the scene.
    std::string doorName;
    Ref<NavigationObstacle> nmObstacle;  // in the way while the door is open
    std::vector<DoorData> _doors;
    float _doorMovementSpeed = 10;
    int _doorState = 1;
    bool isInteractable = true, rememberState = true, disable = false;
    Ref<Entity> disableIcon;
    std::vector<Ref<Entity>> waitPoints;
    Ref<DoorTrigger> trigger;
    std::string closedHeaderKey, _closedDescrKey;
    Ref<AudioClip> sound = AudioClip::Named("door_sound");
    FIELDS(doorName, nmObstacle, _doors, _doorMovementSpeed, _doorState, isInteractable, rememberState, disable,
           disableIcon, waitPoints, trigger, closedHeaderKey, _closedDescrKey, sound)

private:
    void ShowObstacle();
    /// Fades the open leaf while the player's eye is close to it. An open leaf stops nobody, and an eye inside it would
    /// see its hollow inside.
    void ClearBeforeEye();
    /// The key of the state in the saved game. A function, because doors can be moved before OnCreated().
    const std::string& StateKey();
    float SideOf(Vec3 point) const {
        return glm::dot(GetEntity().Forward(), point - GetEntity().Position()) >= 0 ? 1.0f : -1.0f;
    }
    std::vector<Ref<Entity>> busyWaitPoints;
    std::string stateKey;
    float clearness = 0;
};

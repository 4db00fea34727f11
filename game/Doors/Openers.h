#pragma once
// Doors that open by themselves, and lids and drawers that the player opens.

#include "engine/physics/Physics.h"
#include "game/Doors/Door.h"

/// Reports who meets its trigger.
class TriggerContactRelay final : public Component, public ITriggerListener, public ITriggerStayListener {
public:
    using TriggerContactEvent = Event<Ref<Collider>, Ref<Collider>>;  // its own and the other one
    TriggerContactEvent onEnter, onExit, onStay;
    void OnCreated() override;
    void OnTriggerEnter(Collider& other) override { onEnter(myCollider, &other); }
    void OnTriggerStay(Collider& other) override { onStay(myCollider, &other); }
    void OnTriggerLeave(Collider& other) override { onExit(myCollider, &other); }

    Ref<Collider> myCollider;  // found on the entity when empty
    FIELDS(myCollider)
};

/// Keeps a door open while somebody stands in one of two zones, on either side of it.
class AutoOpener final : public Component {
public:
    void EnterTrigger(Ref<Collider> zone, Ref<Collider> who);
    void ExitTrigger(Ref<Collider> zone, Ref<Collider> who);
    void OnStart() override;
    void OnFrame() override;

    Ref<Door> door;
    std::vector<std::string> layers{"Player", "Pets"};  // whose bodies count
    Ref<Collider> trigger1, trigger2;
    bool oneWay = false;  // only for those who come from the first side
    bool invert = false;
    FIELDS(door, layers, trigger1, trigger2, oneWay, invert)

private:
    bool Counts(const Ref<Collider>& who) const;
    /// Forgets those who were taken up, switched off or destroyed inside a zone, because no event tells that they left.
    static void DropGone(RecycledList<Ref<Entity>>& users);
    bool blocked = false;
    int openSide = 0;
    RecycledList<Ref<Entity>> users1, users2;
};

/// Lids, drawers and cupboards.
class Opener final : public InterfaceApplyItem {
public:
    struct Data {
        Ref<Entity> _pivot;
        Vec3 closedRot{0}, openedRot{0}, closedPos{0}, openedPos{0};
        FIELDS(_pivot, closedRot, openedRot, closedPos, openedPos)

        Quat targetQuat = NO_TURN;
        Vec3 targetPos{0};
        Ref<Entity> Pivot() const { return _pivot; }
        Quat ClosedQuat() const { return FromEuler(closedRot); }
        Quat OpenedQuat() const { return FromEuler(openedRot); }
        Vec3 ClosedPos() const { return closedPos; }
        Vec3 OpenedPos() const { return openedPos; }
        void Aim(bool opened);
        void Ease(float share) const;
    };
    void Switch();
    /// Every leaf begins to move to where it belongs now.
    void Apply();
    void Apply(Ref<Item>, Ref<IItemHolder>) override { Switch(); }
    const std::string& interfaceName() const override { return opened ? closeKey : openKey; }
    void OnCreated() override;
    void OnFrame() override;

    std::vector<Data> doors;
    float movementSpeed = 10;
    bool opened = false;
    std::string openKey = "item_open", closeKey = "item_close";
    FIELDS(doors, movementSpeed, opened, openKey, closeKey)

private:
    float moving = 0;  // seconds left in which it still eases
};

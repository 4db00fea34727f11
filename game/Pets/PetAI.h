#pragma once
// Decides, every frame, what the pet does.

#include <span>

#include "engine/physics/Physics.h"
#include "game/Common/StringConstants.h"
#include "game/Doors/Door.h"
#include "game/Pets/PetController.h"
#include "game/States/BehaviourChooser.h"

class PetAI : public Component, public ITriggerListener, public ITriggerStayListener {
public:
    Ref<PetBehaviour> CurrentBehaviour() const { return currentBehaviour; }
    void AddBehavior(Ref<PetBehaviour> behaviour);
    /// If the behaviour is running, it goes on until another one takes over.
    void RemoveBehavior(Ref<PetBehaviour> behaviour) { behaviours.Remove(behaviour); }
    template <class T> bool HasBehavior() const { return bool(behaviours.Find<T>()); }
    void SetBehaviour(Ref<PetBehaviour> behaviour);
    void DropTargetPoints();
    /// Whether the door is closed and the pet's way leads through it.
    bool DoorIsObstacle(const Ref<Door>& door) const { return condition && DoorIsObstacle(door, condition->path); }
    /// The same for another way that starts where the pet is.
    bool DoorIsObstacle(const Ref<Door>& door, std::span<const Vec3> way) const;
    const std::shared_ptr<PetBehaviourCondition>& Condition();
    /// Logs the present behaviour.
    void Print();
    METHODS(Print)
    /// Draws where the pet has been, where it is going, and what its behaviour adds.
    void DrawDebug(DebugPen& pen) const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnStart() override { Setup(); }
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;

    Ref<PetController> pet;
    Ref<Entity> behavioursHolder;
    std::string agentName = StringConstants::CatAgentName;  // navigation agent: how much room its ways must have
    bool log = false;                                       // logs every change of behaviour
    Color pathColor{0, 1, 1, 1};
    bool debugDraw = true;  // in the debug view
    FIELDS(pet, behavioursHolder, agentName, log, pathColor, debugDraw)

private:
    static constexpr float FELL_THROUGH = -1.5f;  // metres: below every floor
    void Setup();
    void ItemThrown(Ref<Item> item, Vec3 direction);
    void ItemReleased(Ref<Item> item);
    void MeetDoor(const Ref<DoorTrigger>& trigger, bool justArrived);
    void ForgetDoor();
    bool IsInTheAir() const;

    std::shared_ptr<PetBehaviourCondition> condition;
    BehaviourChooser<PetBehaviour> behaviours;
    Ref<PetBehaviour> currentBehaviour;
    Ref<DoorTrigger> currDoor;
    bool isSetUp = false;
};

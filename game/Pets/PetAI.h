#pragma once
// Decides, every frame, what the pet does.

#include <span>

#include "engine/physics/Physics.h"
#include "game/Common/StringConstants.h"
#include "game/Doors/Door.h"
#include "game/Pets/PetController.h"
#include "game/States/BehaviourChooser.h"

class PetAI : public Component, public ITriggerListener {
public:
    Ref<PetBehaviour> CurrentBehaviour() const { return currentBehaviour; }
    void AddBehavior(Ref<PetBehaviour> behaviour);
    /// It runs on until another takes over.
    void RemoveBehavior(Ref<PetBehaviour> behaviour) { behaviours.Remove(behaviour); }
    template <class T> bool HasBehavior() const { return bool(behaviours.Find<T>()); }
    void SetBehaviour(Ref<PetBehaviour> behaviour);
    void DropTargetPoints();
    /// Whether its way leads through that door, and the door is closed.
    bool DoorIsObstacle(const Ref<Door>& door) const { return condition && DoorIsObstacle(door, condition->path); }
    /// The same for another way from where it is.
    bool DoorIsObstacle(const Ref<Door>& door, std::span<const Vec3> way) const;
    const std::shared_ptr<PetBehaviourCondition>& Condition();
    /// Logs what it does now.
    void Print();
    METHODS(Print)
    /// Where it was, where it goes, and what it does about that.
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
    std::string agentName = StringConstants::CatAgentName;  // as what it walks: how wide its ways must be
    bool log = false;                                       // tells whenever it changes its mind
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

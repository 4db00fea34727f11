#include "game/Pets/PetAI.h"

#include <algorithm>

#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Pets/Pet.h"

REGISTER(PetBehaviour)
REGISTER(PetAI)

const std::shared_ptr<PetBehaviourCondition>& PetAI::Condition() {
    if (!condition) {  // a wish may ask for it before the pet's first frame
        condition = std::make_shared<PetBehaviourCondition>();
        condition->ai = this;
        if (!pet) pet = Get<PetController>();
        condition->pet = pet;
        DropTargetPoints();
    }
    return condition;
}

void PetAI::Setup() {
    if (isSetUp) return;
    isSetUp = true;
    Condition();
    // Behaviours that a device has added already stay. The pet's own follow in the order of the template.
    std::vector<Ref<PetBehaviour>> own;
    for (const Ref<PetBehaviour>& behaviour :
         behavioursHolder ? behavioursHolder->GetAll<PetBehaviour>() : GetAll<PetBehaviour>())
        if (behaviour->InUse) own.push_back(behaviour);
    for (const Ref<PetBehaviour>& behaviour : own) {
        AddBehavior(behaviour);
        behaviour->Init();
    }
}

void PetAI::AddBehavior(Ref<PetBehaviour> behaviour) {
    behaviour->Init(this);
    behaviours.Add(behaviour);
}

void PetAI::DropTargetPoints() {
    if (condition) condition->SetTargetPoints(GetEntity().Position(), GetEntity().Position());
}

// ---- choosing ----

void PetAI::OnFrame() {
    PetBehaviourCondition& blackboard = *Condition();
    blackboard.Remember(GetEntity().Position());
    if (blackboard.idleTimer > 0) blackboard.idleTimer -= Time::Delta();
    if (GetEntity().Position().y < FELL_THROUGH) blackboard.SetTeleporting(true);
    behaviours.Choose([&](PetBehaviour& one) { return one.IsValid(blackboard); },
                      [&](const Ref<PetBehaviour>& one) {
                          blackboard.log = false;
                          one->SetCondition(condition);
                          SetBehaviour(one);
                      });
}

void PetAI::SetBehaviour(Ref<PetBehaviour> behaviour) {
    if (behaviour && behaviour == currentBehaviour && behaviour->running) return;
    if (log) Log::Error(this, "[Door] Set behaviour " + Log::NameOf(behaviour.Get()));
    currentBehaviour = behaviour;
    if (pet) pet->SetBehaviour(behaviour);
}

void PetAI::Print() { Log::Error(this, "Current behaviour " + Log::NameOf(currentBehaviour.Get())); }

void PetAI::DrawDebug(DebugPen& pen) const {
    if (!debugDraw || !condition) return;
    pen.Way(condition->trail.ToArray(), Color(1, 1, 0));
    pen.Way(condition->storedPath, Color(0.5f, 0.5f, 0.5f));
    for (const Ref<SubPoint>& node : condition->subpoints)
        if (node) pen.Dot(node->GetEntity().Position(), 0.05f, pathColor);
    Vec3 from = GetEntity().Position();
    for (const Vec3& point : condition->path) {
        pen.Line(from, point, pathColor);
        pen.Dot(from = point, 0.02f, Color(0, 0, 0));
    }
    pen.Dot(condition->prevTargetPoint, 0.03f, Color(0, 0, 1));
    pen.Dot(condition->targetPoint, 0.03f, Color(1, 0, 0));
    if (currentBehaviour) currentBehaviour->DrawDebug(pen);
}

// ---- in the player's paws ----

void PetAI::OnEnabled() {
    Condition();
    const Ref<Item> item = Get<Item>();
    if (!item) return;
    item->onThrow.Add(this, &PetAI::ItemThrown);
    item->onRelease.Add(this, &PetAI::ItemReleased);
}

void PetAI::OnDisabled() {
    if (const Ref<Item> item = Get<Item>()) {
        item->onThrow.RemoveAll(this, &PetAI::ItemThrown);
        item->onRelease.RemoveAll(this, &PetAI::ItemReleased);
    }
    ForgetDoor();  // a disabled pet gets no notice when it leaves the door's trigger
    if (condition) condition->Disable();
    if (pet && pet->characterController) pet->characterController->SetEnabled(true);
    if (pet) pet->SetBehaviour(nullptr);
}

void PetAI::ItemThrown(Ref<Item>, Vec3 direction) {
    Condition()->throwDirection = direction;
    // A pet that is set down gets `onRelease` first and `onThrow` after it.
    Condition()->isFlung = !Condition()->Released;
}
void PetAI::ItemReleased(Ref<Item>) { Condition()->Released = true; }

// ---- doors ----

bool PetAI::DoorIsObstacle(const Ref<Door>& door, std::span<const Vec3> way) const {
    if (!door || door->isOpened()) return false;
    const Vec3 right = door->GetEntity().Right();
    const Vec3 pivot = !door->Doors().empty() && door->Doors().front().Pivot()
                           ? door->Doors().front().Pivot()->Position()
                           : door->GetEntity().Position();
    const auto side = [&](Vec3 point) { return right.z * (point.x - pivot.x) - right.x * (point.z - pivot.z); };
    Vec3 from = GetEntity().Position();
    for (const Vec3& to : way) {
        if (side(from) * side(to) < 0) return true;
        from = to;
    }
    return false;
}

/// Whether a device has called the pet to a place, or it has a wish that the wishes manager does not know. Such a pet
/// opens doors itself, because a wish for an open door could not be shown to the player.
static bool IsOnErrand(const PetAI& mind) {
    if (mind.HasBehavior<StayingBehaviour>()) return true;
    const std::vector<Component*>& parts = mind.GetEntity().Components();
    return std::any_of(parts.begin(), parts.end(), [](Component* part) { return As<IItemWish>(part); });
}

void PetAI::MeetDoor(const Ref<DoorTrigger>& trigger, bool justArrived) {
    if (!DoorIsObstacle(trigger->door)) return;
    const Ref<Character> self = Get<Character>();
    const Ref<IWishRoster> wishes = self ? IWishRoster::instance : nullptr;
    const bool isExpected = wishes && (wishes->HasActivatedWish(self) || (!wishes->HasWish(self) && IsOnErrand(*this)));
    if (isExpected) return trigger->door->Switch(trigger->door->GetEntity().Position() - GetEntity().Position());
    if (wishes && justArrived && !wishes->HasWish(self)) return;
    condition->currentDoor = trigger;
    if (wishes) wishes->WishForOpenDoor(self, justArrived);
}

/// A pet that is carried or falling past a door ignores it. It would otherwise choose its waiting place in mid-air and
/// return there later.
bool PetAI::IsInTheAir() const {
    const bool isFalling = pet && pet->characterController && !pet->characterController->IsGrounded();
    return isFalling || GetEntity().Parent();
}

void PetAI::OnTriggerEnter(Collider& other) {
    const Ref<DoorTrigger> trigger = other.Get<DoorTrigger>();
    if (!trigger || IsInTheAir()) return;
    currDoor = trigger;
    MeetDoor(trigger, true);
}

void PetAI::OnTriggerStay(Collider& other) {
    const Ref<DoorTrigger> trigger = other.Get<DoorTrigger>();
    if (!trigger || IsInTheAir()) return;
    if (!currDoor) return OnTriggerEnter(other);  // it came down inside the trigger
    if (trigger == currDoor)
        MeetDoor(trigger, false);
    else
        currDoor = trigger;
}

void PetAI::OnTriggerLeave(Collider& other) {
    if (currDoor && other.Get<DoorTrigger>() == currDoor) ForgetDoor();
}

void PetAI::ForgetDoor() {
    currDoor = nullptr;
    if (condition) condition->currentDoor = nullptr;
}

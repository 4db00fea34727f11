#include "game/Wishes/Kinds/ToyTakingWish.h"

#include "game/Common/CollectionExtensions.h"
#include "game/Common/Utils.h"

REGISTER(ToyTakingWish, WishBehaviour)

void ToyTakingWish::Run(Ref<PointOfInterest> forcedPoi) {
    WishBehaviour::Run(forcedPoi);
    if (valid) ChooseToy();
}

void ToyTakingWish::ChooseToy() {
    const std::vector<Ref<Toy>> toys = Scenes::FindAll<Toy>();
    if (toys.empty()) return Log::Error(this, "[Wish] there is no toy to wish for");
    desiredToy = CollectionExtensions::GetRandomItem(toys);
    icon = desiredToy->icon;
    MyDebug::Log("Desired toy is " + desiredToy->Name(), this);
}

Routine ToyTakingWish::WaitAtPoint() {
    isGiven = false;
    AWAIT(ActivationJob());
    while (!isGiven && IsActive()) AWAIT(NextFrame());
    AWAIT(NextFrame());
    Satisfied();
}

void ToyTakingWish::Apply(Ref<Item> given, Ref<IItemHolder> holder) {
    Toy* one = dynamic_cast<Toy*>(given.Get());
    if (!one || isGiven) return;
    isGiven = true;
    if (holder) holder->Remove();
    Hold(*one);
}

void ToyTakingWish::Hold(Toy& given) {
    toy = &given;
    toy->onBeforeTake.Add(this, &ToyTakingWish::TakenAway);
    toy->StayOut(true);
    toy->SetPhysics(false);
    toy->GetEntity().SetParent(nullptr);
    toy->ApplyScaleInPlace();
    const std::string* bone = BoneThatHolds();
    flying = Toss(toy->EntityRef(), bone ? PlaceOnPet(*bone) : GetEntity().PointToWorld(toyPlacePos), NO_TURN);
    if (bone) flying.Then(Callback<>(this, &ToyTakingWish::Catch));
}

void ToyTakingWish::Catch() {
    const std::string* bone = BoneThatHolds();
    if (!toy || !bone) return;
    Entity& thing = toy->GetEntity();
    const Ref<Entity> pose = toy->inPlaceSettings;
    thing.SetParent(PartOfPet(*bone));
    thing.SetLocalPosition(pose ? pose->LocalPosition() : Vec3(0));
    thing.SetLocalRotation(pose ? pose->LocalRotation() : NO_TURN);
    toy->ApplyScaleInPlace();
    releasing = CallLater(this, HoldSeconds(), Callback<>(this, &ToyTakingWish::LetGo));
}

Routine ToyTakingWish::WishJob() {
    AWAIT(WishBehaviour::WishJob());
    if (!pushToyOnComplete || !toy) co_return;
    const Ref<Toy> kicked = toy;
    LetGo();
    if (const Ref<RigidBody> body = kicked->ItemRigidbody()) body->AddImpulse(GetEntity().DirectionToWorld(pushForce));
}

void ToyTakingWish::LetGo() {
    releasing.Stop();
    if (const Ref<Toy> held = toy) {
        TakenAway();
        held->Drop();
    }
}

// The player has taken the toy back, or the pet has dropped it.
void ToyTakingWish::TakenAway() {
    flying.Stop();
    releasing.Stop();
    const Ref<Toy> left = std::exchange(toy, nullptr);
    if (!left) return;
    left->onBeforeTake.RemoveAll(this, &ToyTakingWish::TakenAway);
    left->StayOut(false);
}

void ToyTakingWish::GiveBack() { LetGo(); }

void ToyTakingWish::Check(ContentCheck& check) const {
    WishBehaviour::Check(check);
    check.That(!attachToBone || boneName.ContainsKey(SkeletonType::Default), "attachToBone needs a boneName");
}

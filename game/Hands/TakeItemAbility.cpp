#include "game/Hands/TakeItemAbility.h"

#include <cmath>

#include "engine/input/Input.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Common/Utils.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Interactions/InteractableInfo.h"

REGISTER(TakeItemAbility, InteractAbility)

using Quarlo::Interactions::InteractableInfo;
using Settings = HandsAnimationSettings;

void TakeItemAbility::PlayHands(Ref<Settings> animation, float speed, Ref<Item> listener,
                                PlayerAnimatorController::Callbacks callbacks, float crossTime) {
    if (animation && animation->type == Settings::Type::Humanoid && animation->clip) {
        animController->PlayClip(animation->clip, animation->hand, speed, listener, std::move(callbacks));
        clipOfMine = animController->ClipsStarted();
        return;
    }
    clipOfMine = 0;
    // A Generic clip only reports that it is done. Without a clip the end is reported at once, so that nobody waits for
    // ever.
    const Callback<> done(this, [callbacks] {
        for (const PlayerAnimatorController::Callback& entry : callbacks)
            if (entry.name == "Done") entry.callback();
    });
    anim->Play(animation ? animation->clip : Ref<AnimationClip>(), crossTime, done);
}

bool TakeItemAbility::CanUse(Ref<IInteractable> interactable) {
    const bool can =
        interactable ? InteractAbility::CanUse(interactable) : dynamic_cast<IUsable*>(currentItem.Get()) != nullptr;
    if (log)
        Log::Info(this, Format("[TakeItemAbility] CanUse {0}: {1}", Log::NameOf(ObjectOf(interactable.Get())), can));
    return can;
}

bool TakeItemAbility::InteractWith(Ref<IInteractable> interactable) {
    const Ref<Object> object = ObjectOf(interactable.Get());
    IInterfaceApplyItem* target = dynamic_cast<IInterfaceApplyItem*>(object.Get());
    Log::Info(Format("[TakeItemAbility] Interact {0} | {1} {2} {3}", Animating, Log::NameOf(currentItem.Get()),
                     Log::NameOf(object.Get()), target != nullptr));
    if (Animating || !GameActionsManager::Allowed(&GameActionsManager::interactions)) return false;
    if (target) return StartApply(target, object);
    const Ref<Item> item = dynamic_cast<Item*>(object.Get());
    if (!currentItem && item && item->MayBeTaken() && GameActionsManager::Allowed(&GameActionsManager::takeItem, item))
        StartTake(item);
    return false;  // InteractionCommunicator stops here anyway, because the paws are busy now
}

// ---- taking ----

void TakeItemAbility::StartTake(Ref<Item> item) {
    takingItem = item;
    Animating = true;
    const Ref<Settings> animation = item->takeAnim ? item->takeAnim : takeAnimation;
    if (animation && animation->type == Settings::Type::Generic && animation->clip)
        MyDebug::LogError("Play takeaitem anim " + animation->clip->name, this);
    const Callback<> pull(this, [this] {
        if (takingItem) PullIntoPaws(takingItem);
    });
    const Callback<> done(this, [this] {
        animController->ResetHands();
        DoTake();
        Animating = false;
    });
    PlayHands(animation, animation ? animation->speed : 1, item, {{"Take", pull}, {"Done", done}});
}

void TakeItemAbility::PullIntoPaws(Ref<Item> item) {
    constexpr float SECONDS = 0.25f;
    Entity& thing = item->GetEntity();
    const Vec3 place = thing.Position();
    const Quat turn = thing.Rotation();
    PlaceItem(item);
    const Vec3 heldPlace = thing.LocalPosition();
    const Quat heldTurn = thing.LocalRotation();
    thing.SetPlace(place, turn);
    item->ApplyScaleInHands();
    Sequence way;
    way.Append(Tween::MoveLocal(item->EntityRef(), heldPlace, SECONDS).With(Ease::OutSine));
    way.Join(Tween::TurnLocal(item->EntityRef(), heldTurn, SECONDS));
    way.Join(Tween::Scale(item->EntityRef(), item->TargetScale(), SECONDS).With(Ease::InOutSine));
    pulling = way;
}

void TakeItemAbility::DoTake() {
    Log::Info(Format("[TakeItemAbility] Do take {0}", Animating));
    if (!Animating) return;
    Animating = false;
    const Ref<Item> item = std::exchange(takingItem, nullptr);
    ResetIKWeights();
    if (item) Take(item);
}

void TakeItemAbility::Take(Ref<Item> item) {
    currentItem = item;
    if (!item->GetEntity().Active()) return Remove();
    PlaceItem(item);
    if (!item->holder) item->Taked(this);
    item->GetEntity().SetLocalScale(item->TargetScale());  // also when no clip has brought it
    Events<GameEvents>::Invoke(GameEvents::OnItemTaked, item);
}

void TakeItemAbility::PlaceItem(Ref<Item> item) {
    pulling.Stop();
    using Parent = Item::HoldParent;
    const auto under = [](Ref<Entity> thing, Ref<Entity> parent) {
        if (thing && parent) thing->SetParent(parent);
    };
    const Parent parent = item->holdParent;
    const Ref<Entity> holders[] = {
        rootTransform, pivotTransform, leftHandTransform, rightHandTransform, leftHandIK, rightHandIK,
    };
    if (parent == Parent::Root) {
        under(leftHandIK, rootTransform);
        under(rightHandIK, rootTransform);
    } else {
        under(parent == Parent::LeftHandIKTarget ? leftHandIK : rightHandIK, targetsParent);
    }
    Entity& thing = item->GetEntity();
    if (item->ItemRigidbody()) item->ItemRigidbody()->SetKinematic(true);
    thing.SetParent(holders[int(parent)]);
    thing.SetLocalPosition(item->holdPos ? item->holdPos->LocalPosition() : item->holdPosition);
    thing.SetLocalRotation(item->holdPos ? item->holdPos->LocalRotation() : FromEuler(item->holdRotation));

    if (item->holdAnim) {
        const auto hold = [this, item] {
            if (item && item->holder) animController->PlayClip(item->holdAnim->clip, item->holdAnim->hand);
        };
        if (Animating)
            animController->AddCallback("Done", Callback<>(this, hold));
        else
            hold();
        return;
    }
    const auto grip = [](Ref<Entity> place, Ref<Entity> target, std::optional<Vec3>& position,
                         std::optional<Quat>& rotation, bool fixed) {
        if (!place || !target) return;
        target->SetLocalPosition(place->LocalPosition());
        target->SetLocalRotation(place->LocalRotation());
        rotation = place->LocalRotation();
        if (fixed) position = place->LocalPosition();
    };
    grip(item->rightHand, rightHandIK, targetRightHandPos, targetRightHandRot, !item->dontFixPosition);
    grip(item->leftHand, leftHandIK, targetLeftHandPos, targetLeftHandRot, true);
    if (item->rightElbow) targetRightElbowPos = item->rightElbow->LocalPosition();
    if (item->leftElbow) targetLeftElbowPos = item->leftElbow->LocalPosition();
}

// ---- applying and using ----

bool TakeItemAbility::StartApply(Ref<IInterfaceApplyItem> target, Ref<Object> targetObject) {
    const bool petHeld = currentItem && currentItem->IsPet();
    if (!GameActionsManager::Allowed(&GameActionsManager::applyItem, targetObject)) return false;
    if ((petHeld && dynamic_cast<IItemWish*>(targetObject.Get())) || !target->CanInteract(currentItem)) return false;

    const bool canApply = target->CanApply(currentItem), appropriate = target->IsAppropriateItem(currentItem);
    if (petHeld && !appropriate) return false;  // paws that hold a pet cannot wag "no"
    Animating = !petHeld;
    target->StartInteraction(currentItem, this);
    const Ref<Settings> itemAnim = currentItem ? currentItem->GetInteractAnim(target) : nullptr,
                        targetAnim = target->ApplyAnimation();
    const bool byItem = itemAnim && canApply && appropriate;
    Ref<Settings> animation = targetAnim ? targetAnim : byItem ? itemAnim : applyAnimation;
    if (!appropriate) {
        animation = errorAnimation;
        if (const std::string_view why = target->WhyNot(currentItem); !why.empty())
            InteractableInfo::SayNo(targetObject, std::string(why));
    }
    if (!Animating) {
        FinishApply(target, canApply);
        return true;
    }
    appliedTo = dynamic_cast<Component*>(targetObject.Get());
    touched = byItem && currentItem->workingEnd != Vec3(0) ? target : Ref<IInterfaceApplyItem>();
    pushed = animation == applyAnimation ? SeenPlace(appliedTo) : std::nullopt;
    PlayerAnimatorController::Callbacks callbacks;
    const Ref<Settings> keys = byItem ? itemAnim : targetAnim;
    for (const std::string& key : keys ? keys->addedAnimationEventKeys : std::vector<std::string>()) {
        const Callback<> process(this, [this, target, canApply, key] {
            touched = nullptr;  // what follows is done in the air, as tipping the scoop into its bag
            if (canApply && target) target->ApplyProcess(currentItem, this, key);
        });
        callbacks.push_back({key, process});
    }
    const Callback<> done(this, [this, target, canApply] {
        const int played = animController->ClipsStarted();
        FinishApply(target, canApply);
        // Applying the item may have started another clip, as the guitar does; that one must go on.
        if (animController->ClipsStarted() == played) animController->ResetHands();
    });
    callbacks.push_back({"Done", done});
    PlayHands(animation, 1, currentItem, std::move(callbacks));
    return true;
}

void TakeItemAbility::FinishApply(Ref<IInterfaceApplyItem> target, bool canApply) {
    Animating = false;
    if (!canApply || !target) return;
    try {
        target->Apply(currentItem, this);
    } catch (const std::exception& fault) {
        MyDebug::LogError(std::string("[TakeItemAbility] applying failed: ") + fault.what(), this);
    }
}

bool TakeItemAbility::Use() {
    IUsable* usable = dynamic_cast<IUsable*>(currentItem.Get());
    if (Animating || !usable) return false;
    const Ref<IInteractable> first =
        finder && !finder->GetAllFound().empty() ? finder->GetAllFound().front() : Ref<IInteractable>();
    if (!usable->CanUse(first ? ObjectOf(first.Get()) : nullptr)) return false;
    Animating = true;
    const Ref<IUsable> kept = usable;
    PlayerAnimatorController::Callbacks callbacks;
    if (currentItem->applyAnim)
        for (const std::string& key : currentItem->applyAnim->addedAnimationEventKeys) {
            const Callback<> process(this, [kept, key] {
                if (kept) kept->UseProcess(key);
            });
            callbacks.push_back({key, process});
        }
    const Callback<> done(this, [this, kept] {
        Animating = false;
        animController->ResetHands();
        if (kept) kept->Use();
    });
    callbacks.push_back({"Done", done});
    PlayHands(currentItem->applyAnim ? currentItem->applyAnim : applyAnimation, 1, currentItem, std::move(callbacks));
    return true;
}

// ---- letting go ----

void TakeItemAbility::Detach(Ref<Item> item) {
    if (!item) return;
    Tween::StopAllOf(&item->GetEntity());  // on its way into the paws, or within the one that throws it
    item->GetEntity().SetParent(nullptr);
}

void TakeItemAbility::Put() {
    if (Animating || !currentItem || !currentItem->CanBePut()) return;
    const Ref<IInteractable> aimed = interactionCommunicator ? interactionCommunicator->ActiveInterface : nullptr;
    if (currentItem->IsPet() && aimed && Contains(putToInterract, aimed->interfaceName())) {
        // Into the bath. Refused, the pet stays in the paws, which cannot wag "no" with it.
        if (!interactionCommunicator->InteractForce(false))
            InteractableInfo::SayNo(ObjectOf(aimed.Get()), "UI/refusal");
        return;
    }
    if (!currentItem->putAnim) {
        DoPut(true);
        return FinishAnimation();
    }
    Animating = true;
    const Ref<Settings> animation = currentItem->putAnim;
    if (animation->type == Settings::Type::Generic)
        CallLater(this, GenericPutAnimActionDelay, Callback<>(this, [this] { DoPut(true); }));
    const Callback<> putted(this, [this] { StartRoutine(PutAtEndOfFrame()); });
    const Callback<> done(this, [this] {
        DoPut(true);  // does nothing when the clip's event has put the item down already
        FinishAnimation();
    });
    PlayHands(animation, 1, currentItem, {{"Putted", putted}, {"Done", done}}, GenericPutAnimCrossTime);
}

Routine TakeItemAbility::PutAtEndOfFrame() {
    co_await EndOfFrame();
    DoPut(true);
}

void TakeItemAbility::DoPut(bool triggerEvent) {
    if (!currentItem) return;
    const Ref<Item> item = currentItem;
    MyDebug::Log("Putting " + item->Name() + " to the ground", this);
    if (triggerEvent)
        Guarded(this, "[TakeItemAbility] OnItemPutted",
                [&] { Events<GameEvents>::Invoke(GameEvents::OnItemPutted, item); });
    Detach(item);
    item->Released();
    const Vec3 down = -UP * PutSpeed;
    if (!item->IsPet() && item->ItemRigidbody()) {
        item->ItemRigidbody()->SetKinematic(false);
        item->ItemRigidbody()->SetVelocity(down);
        item->ItemRigidbody()->SetAngularVelocity(Vec3(0));
    }
    item->Dropped(down + GetEntity().Forward() * 5.0f);
    currentItem = nullptr;
}

void TakeItemAbility::Throw(float speed, bool triggerEvent) {
    if (Animating || !currentItem || !GameActionsManager::Allowed(&GameActionsManager::throwItem, currentItem)) return;
    if (!currentItem->throwAnim) {
        DoThrow(speed, triggerEvent);
        return FinishAnimation();
    }
    ResetIKWeights();
    Animating = true;
    const auto letGo = [this, speed, triggerEvent] {
        Animating = false;
        DoThrow(speed, triggerEvent);
    };
    const Callback<> thrown(this, [this, letGo] {
        letGo();
        Animating = true;
    });
    const Callback<> done(this, [this, letGo] {
        letGo();
        FinishAnimation();
    });
    PlayHands(currentItem->throwAnim, 2, currentItem, {{"Throw", thrown}, {"Done", done}});
}

void TakeItemAbility::DoThrow(float speed, bool triggerEvent) {
    if (Animating || !currentItem) return;
    const Ref<Item> item = currentItem;
    struct LetGo {  // a destructor, so that the paws let go even when a listener throws
        TakeItemAbility& paws;
        Ref<Item> item;
        ~LetGo() {
            if (item) item->Released();
            paws.currentItem = nullptr;
        }
    } letGo{*this, item};

    const Vec3 aim = cam ? cam->Forward() : GetEntity().Forward();
    const bool isGentle = speed < MaxPutSpeed || item->IsPet();
    const Vec3 dropped = aim.y < std::sin(glm::radians(AngleToDetectZeroSpeed)) ? Vec3(0) : aim * speed;
    const Vec3 velocity = isGentle ? dropped : VelocityToAim(*item);
    Detach(item);
    if (isGentle ? bool(item->ItemRigidbody()) : true)
        item->GetEntity().VisitChildren<RigidBody>(true, [&](RigidBody& body) {
            body.SetKinematic(false);
            body.SetVelocity(velocity);
            if (isGentle) body.SetAngularVelocity(Vec3(0));
        });
    // Before it drops: it is set down, not thrown.
    if (speed < MaxPutSpeed && item->IsPet()) item->Released();
    item->Throwed(speed > 0 ? GetEntity().Forward() : -UP);
    if (triggerEvent) Events<GameEvents>::Invoke(GameEvents::OnItemThrown, item);
}

void TakeItemAbility::Remove() {
    // A pet is held as soon as the paws have closed on it, while their clip goes on.
    if (takingItem && takingItem->holder) currentItem = std::exchange(takingItem, nullptr);
    if (currentItem) {
        const Ref<Item> item = currentItem;
        Detach(item);
        item->Removed();
    }
    currentItem = nullptr;
    ResetIKWeights();
}

void TakeItemAbility::LeaveCurrentItem() {
    anim->ResetCallBack();
    StopAnimations();
    DoThrow(PutSpeed, false);
    FinishAnimation();
}

void TakeItemAbility::StopAnimations() {
    if (!Animating) return;
    animController->PlayClip(nullptr, Hand::Both);
    animController->ResetHands();
    anim->ResetCallBack();
    GiveUp();
}

void TakeItemAbility::GiveUp() {
    Animating = false;
    const Ref<Item> item = std::exchange(takingItem, nullptr);
    if (!item || !item->GetEntity().IsBelow(GetEntity())) return;
    // The paws have closed on the item already, so they must let go of it.
    currentItem = item;
    DoPut(false);
}

void TakeItemAbility::NoticeLosses() {
    // Another clip has replaced the one whose end this ability waits for, so that end would never come.
    if (Animating && clipOfMine && clipOfMine != animController->ClipsStarted()) GiveUp();
    // The held item was destroyed: the paws open again.
    if (!currentItem.WasSet() || currentItem) return;
    currentItem = nullptr;
    FinishAnimation();
}

#include "game/Wishes/Kinds/FeedingWish.h"

#include "game/Scenes/RTPManager.h"

void FeedingWish::Run(Ref<PointOfInterest> forcedPoi) {
    const auto isLowAndFree = [this](const PointOfInterest& point) {
        return !dynamic_cast<WishBehaviour*>(point.behaviour.Get()) && point.level == 1 && point.allowRandomSelect &&
               point.IsVacant(EntityRef());
    };
    poi = forcedPoi ? forcedPoi : PointOfInterest::GetNearestPoint(GetEntity().Position(), isLowAndFree);
    valid = bool(poi);
    if (valid) ActivateBehaviour();
}

void FeedingWish::Enter() {
    PlayerHoldingWish::Enter();
    if (!running) return;
    condition->SetTargetPoints(Body().Position(), condition->targetPoint);
    PlayWishSound(defaultRepeatAudioClipIDS);
}

Routine FeedingWish::WaitAtPoint() {
    wait = !isItemReceived;
    AWAIT(ActivationJob());
    while (!isItemReceived && IsActive()) {
        if (rotatePet) GetEntity().SetRotation(BlendTurn(GetEntity().Rotation(), lookRotation, Time::Delta() * 10));
        AWAIT(NextFrame());
    }
    if (!IsActive()) co_return;
    if (rotatePet) GetEntity().SetRotation(lookRotation);
    AWAIT(NextFrame());
    Satisfied();
}

void FeedingWish::StartInteraction(Ref<Item> food, Ref<IItemHolder> holder) {
    if (!IsFood(food) || !CanApply(food)) return;
    Stand stand = Before(lockValue);
    if (rotatePet && holder) {
        const Vec3 way = usePlayerControl ? -stand.look : holder->Holder()->Position() - GetEntity().Position();
        lookDirection = Normalized(AlongGround(way));
        lookRotation = LookRotation(lookDirection);
    }
    if (!usePlayerControl) return;
    stand.eyeHeight += lockHeight;
    stand.tilt = lockTilt;
    HoldPlayer(stand);
}

void FeedingWish::Apply(Ref<Item> food, Ref<IItemHolder> holder) {
    if (!IsFood(food)) return;
    // Remembered even if the pet has just left its place, so that it does not ask for food again.
    isItemReceived = true;
    wait = false;
    if (holder) holder->Remove();
    food->GetEntity().SetParent(nullptr);
    food->GetEntity().SetPlace(Vec3(0), FromEuler({0, 90, 0}));
    // It is back at its place for the next pet at once, even if the player sees it: signs may point at it already.
    if (const Ref<ReturnToPosition> home = food->Get<ReturnToPosition>())
        RTPManager::Instance()->ReturnToPositionImmediately(home);
    Play(EatAnimation());
}

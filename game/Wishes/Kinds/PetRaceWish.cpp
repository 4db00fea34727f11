#include "game/Wishes/Kinds/PetRaceWish.h"

#include "game/Common/Utils.h"
#include "game/Wishes/Cards/WishChecker.h"

void PetRaceWishBehaviour::Run(Ref<PointOfInterest> forcedPoi) {
    if (!slave) return WishBehaviour::Run(forcedPoi);
    valid = true;
    ActivateBehaviour();
    condition->path.clear();
}

bool PetRaceWishBehaviour::IsValid(PetBehaviourCondition& blackboard) {
    return slave ? State() != WishBehaviourState::Done && !(item && item->holder) : WishBehaviour::IsValid(blackboard);
}

void PetRaceWishBehaviour::StartNow(Ref<Waypoints> line) {
    waypoints = line;
    wait = false;
}

Routine PetRaceWishBehaviour::WaitAtPoint() {
    const Ref<RaceWishSettings> start =
        !slave && poi && poi->targetObject ? poi->targetObject->Get<RaceWishSettings>() : nullptr;
    if (start) start->SetFirst(this);
    AWAIT(ActivationJob());
    while (wait && IsActive()) AWAIT(NextFrame());
    if (!wait) Satisfied();
}

Routine PetRaceWishBehaviour::WishJob() {
    applyRootMotion = applyGravity = true;
    pet->SetEnabled(true);
    scaleXZ = speed;
    Play(anim);
    Ref<Entity> nextPoint, firstPoint, takeOff;
    for (float lap = 0; waypoints && lap < LONGEST_LAP; lap += Time::Delta()) {
        Ref<Entity> point;
        Vec3 goal = waypoints->Next(point, Body().Position());
        if (!point) break;
        if (!(point == nextPoint)) {
            if (point == firstPoint) {
                if (!slave) SoundManager::Instance()->PlaySound(AudioClipID::racing_finish, false, EntityRef());
                break;
            }
            if (!firstPoint) firstPoint = point;
            if (nextPoint && nextPoint->Get<JumpParameters>()) takeOff = nextPoint;
            nextPoint = point;
        }
        // `Next` names the following point a little too early. The pet must still reach the take-off point before the
        // hurdle.
        const Vec3 ahead = Normalized(AlongGround(goal - Body().Position()));
        const float way = takeOff ? glm::dot(takeOff->Position() - Body().Position(), ahead) : 0;
        if (way > 0) goal = takeOff->Position();
        if (way < -RUN_UP) {
            targetDir = ahead;
            AWAIT(Jump(std::exchange(takeOff, nullptr)->Get<JumpParameters>()));
        }
        targetDir = Normalized(AlongGround(goal - Body().Position()));
        AWAIT(NextFrame());
    }
}

Routine PetRaceWishBehaviour::Jump(Ref<JumpParameters> hurdle) {
    const float seconds = hurdle->duration;
    scaleXZ = hurdle->xzscale;
    scaleY = hurdle->yScale;
    Play(hurdle->jumpAnim ? hurdle->jumpAnim : jumpAnim);
    pet->SetEnabled(false);
    AWAIT(Pause(seconds));
    pet->SetEnabled(true);
    Play(anim);
    scaleY = 1;
    scaleXZ = speed;
}

void PetRaceWishBehaviour::OnAnimatorMoveCallback() {
    const Quat before = Body().Rotation();
    WishBehaviour::OnAnimatorMoveCallback();
    if (applyRootMotion && targetDir != Vec3(0))
        Body().SetRotation(BlendTurn(before, LookRotation(targetDir), 10 * Time::Delta()));
}

/// Take another pet that waits for nothing, because only such a pet races, and bring it to the start.
class PetRaceChecker final : public WishChecker {
    int WaitedStep(int step) override {
        const Ref<RaceWishSettings> start =
            wish->poi && wish->poi->targetObject ? wish->poi->targetObject->Get<RaceWishSettings>() : nullptr;
        if (wish->IsDone() || (start && start->AreBothHere())) return 2;
        const Ref<Item> held = Held();
        return held && held->IsPet() && RaceWishSettings::MayRace(*held) ? 1 : wish->IsActive() ? 0 : step;
    }
};

REGISTER(PetRaceWishBehaviour, WishBehaviour)
REGISTER(PetRaceChecker, WishChecker)

#include "game/Pets/Behaviours/Chase.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/Toys/LaserPointer.h"
#include "game/Wishes/Cards/WishChecker.h"

/// The pet chases the laser pointer's red dot and pounces on it, until it gets tired or the dot stays away.
class LaserPointerWishBehaviour final : public WishBehaviour, public ILaserWish {
public:
    void Run(Ref<PointOfInterest>) override {
        pointer = Scenes::Find<LaserPointer>();
        valid = pointer && StandsOnFloor();
        if (!valid) {
            const Vec3 at = GetEntity().Position();
            return Log::Error(this, Format("[Laser] wish not valid {0} {1} {2}", bool(pointer), at.y,
                                           HeightAreasManager::FloorHeight(at)));
        }
        ActivateBehaviour();
        // Reserved, so that no other pet walks here now.
        poi = PointOfInterest::GetNearestPoint(GetEntity().Position(), 0, true, false);
        if (poi) poi->Occupy(EntityRef());
    }
    bool IsValid(PetBehaviourCondition& blackboard) override {
        if (std::exchange(startNow, false)) {
            blackboard.path.clear();
            blackboard.idleTimer = 0;
        }
        return WishBehaviour::IsValid(blackboard);
    }
    void StartNow() override { startNow = true; }
    float SatisfyRadius() const override { return satisfyRadius; }
    bool CanActivate() const override { return Silent || WishBehaviour::CanActivate(); }

    void Enter() override {
        WishBehaviour::Enter();
        if (!running) return;
        StayHere();
        chase.runAnim = anim, chase.jumpAnim = jumpAnim;
        chase.turnLeftAnim = turnLeftAnim, chase.turnRightAnim = turnRightAnim;
        chase.skeletonType = skeletonType;
        chase.Start(ai);
        PlayWishSound(defaultRepeatAudioClipIDS);
    }
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        // If the pointer was switched off, the pet stops waiting and the chase below ends at once. Otherwise it would
        // wait for ever.
        const auto isWaiting = [this] {
            return IsActive() && pointer && pointer->IsOn() && !IsPointerNearPet(satisfyRadius);
        };
        for (float away = 0; away < attackTimer && isWaiting(); away += Time::Delta()) {
            if (!StandsOnFloor()) condition->SetTeleporting(true);
            AWAIT(NextFrame());
        }
        Satisfied();
    }
    Routine WishJob() override {
        applyRootMotion = applyGravity = true;
        pet->SetEnabled(true);
        // The chase ends when the pet has run for `attackTimer` seconds without a break, or the dot has been away for
        // as long.
        float chased = 0, away = attackTimer - 0.1f, sincePounce = POUNCE_PAUSE;
        while (pointer && pointer->IsOn() && chased < attackTimer && away < attackTimer) {
            const float seconds = Time::Delta();
            sincePounce += seconds;
            const Vec3 dot = pointer->LaserPointPosition();
            if (!IsPointerNearPet(detectionRadius) ||
                !chase.RunTo({dot.x, HeightAreasManager::FloorHeight(dot), dot.z})) {
                chase.StandStill();
                chased = 0;
                away += seconds;
                if (!isStanding) Play(waitAnimation);
                isStanding = true;
                AWAIT(NextFrame());
                continue;
            }
            chased += seconds;
            away = 0;
            isStanding = false;
            if (sincePounce > POUNCE_PAUSE && glm::length(AlongGround(dot - Body().Position())) < POUNCE_FROM) {
                sincePounce = 0;
                chase.StandStill();
                AWAIT(PlayThrough(grabLaser, 1));
                continue;
            }
            if (glm::distance(Body().Position(), positionBeforeJump) > jumpStuckDiff) jumpingNotWork = false;
            if (chase.GoOn(!jumpingNotWork) == Chase::Next::Leap) AWAIT(Leap());
            AWAIT(NextFrame());
        }
    }
    void OnAnimatorMoveCallback() override {
        WishBehaviour::OnAnimatorMoveCallback();
        chase.Turn();
    }

    // Metres from the dot at which the chase begins, and up to which it goes on.
    float satisfyRadius = 2, detectionRadius = 4;
    float jumpStuckDiff = 0.1f;
    float attackTimer = 5;  // seconds
    // `anim` is the run.
    Ref<AnimationsContainer> jumpAnim, turnLeftAnim, turnRightAnim, grabLaser;
    FIELDS(satisfyRadius, detectionRadius, jumpStuckDiff, attackTimer, jumpAnim, turnLeftAnim, turnRightAnim, grabLaser)

protected:
    void GiveBack() override { chase.End(); }

private:
    static constexpr float POUNCE_FROM = 0.5f, POUNCE_PAUSE = 3;  // metres, seconds
    bool IsPointerNearPet(float radius) const {
        return pointer && pointer->IsOn() &&
               glm::distance(pointer->LaserPointPosition(), GetEntity().Position()) < radius;
    }
    /// One leap over a pet in the way. If it hardly moves this pet, the next leap must wait until it has run on a
    /// little.
    Routine Leap() {
        positionBeforeJump = Body().Position();
        applyGravity = false;
        scaleXZ = 0.7f;
        AWAIT(Pause(1));
        scaleXZ = 1;
        applyGravity = true;
        jumpingNotWork = glm::distance(Body().Position(), positionBeforeJump) < jumpStuckDiff;
        chase.Landed();
    }

    Ref<LaserPointer> pointer;
    Chase chase;
    Vec3 positionBeforeJump{0};
    bool startNow = false, jumpingNotWork = false, isStanding = false;
};

class LaserPointerChecker final : public HoldingChecker<LaserPointer> {};

REGISTER(LaserPointerWishBehaviour, WishBehaviour)
REGISTER(LaserPointerChecker, WishChecker)

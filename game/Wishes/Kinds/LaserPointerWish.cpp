#include "game/Pets/Behaviours/Chase.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/Toys/LaserPointer.h"
#include "game/Wishes/Cards/WishChecker.h"

/// Chases the red dot round the furniture and pounces on it, until that stays away.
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
        poi = PointOfInterest::GetNearestPoint(GetEntity().Position(), 0, true, false);  // nobody else walks there now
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
        // A pet that waits for a light that was put away would wait for ever: then the chase is over as it begins.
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
        // It tires of an unbroken chase as of a dot that stays away.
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

    float satisfyRadius = 2, detectionRadius = 4;  // metres from the dot: to begin, and to go on
    float jumpStuckDiff = 0.1f;
    float attackTimer = 5;  // seconds
    // `anim` is its run.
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
    /// A leap that hardly moves it is not tried again on the spot.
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

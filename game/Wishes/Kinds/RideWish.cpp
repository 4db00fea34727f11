#include "game/Activities/RoboCleaner.h"
#include "game/Common/StringConstants.h"
#include "game/Pets/PetAI.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

/// The pet runs after the robot cleaner and rides on it, until the cleaner is back at its station or the player lifts
/// the pet off.
class RideWishBehaviour final : public WishBehaviour, public IRideWish {
public:
    int WishPriority() const override { return 12; }
    int InitialScore() const override { return 0; }  // no hearts, because the player does nothing for this wish
    void Run(Ref<PointOfInterest>) override {
        cleaner = Scenes::Find<RoboCleaner>();
        if (!cleaner) return Log::Error(this, "[Ride] there is no robot cleaner");
        myPoi = Entity::New("Cleaner")->Add<PointOfInterest>();
        myPoi->allowRandomSelect = false;
        FollowCleaner();
        WishBehaviour::Run(myPoi);
    }
    /// Until the pet has caught up, its goal moves with the cleaner.
    bool IsValid(PetBehaviourCondition& blackboard) override {
        if (!cleaner || State() == WishBehaviourState::Done || (item && item->holder)) return false;
        const Vec3 at = cleaner->GetEntity().Position();
        const float distance = glm::distance(at, GetEntity().Position());
        if (running || distance < NEAR) return true;
        if (glm::distance(at, prevCleanerPos) > std::clamp(distance * 0.1f, 0.1f, 1.0f)) {
            FollowCleaner();
            blackboard.RecalculatePath(StringConstants::CatAgentName);
        }
        return false;
    }
    Routine PrepareAtPoint() override {
        pet->SetEnabled(false);
        GetEntity().SetParent(cleaner->EntityRef());
        Play(anim);
        for (;;) {
            const Entity& place = *cleaner->Place();
            const Vec3 goal = &place == &cleaner->GetEntity() ? SEAT : place.LocalPosition();
            Body().SetLocalRotation(BlendTurn(Body().LocalRotation(), NO_TURN, Time::Delta() * 10));
            Body().SetLocalPosition(Blend(Body().LocalPosition(), goal, Time::Delta() * 5));
            if (DegreesBetween(Body().LocalRotation(), NO_TURN) <= 2 &&
                glm::distance(Body().LocalPosition(), goal) <= 0.005f)
                break;
            AWAIT(NextFrame());
        }
    }
    Routine WaitAtPoint() override {
        for (;;) AWAIT(NextFrame());  // the cleaner ends it
    }
    bool CanActivate() const override { return true; }

    void SetOnCleaner() override {
        const std::shared_ptr<PetBehaviourCondition> blackboard = Blackboard();
        if (!blackboard) return;
        blackboard->SetTeleporting(false);
        blackboard->SimplePath(GetEntity().Position(), cleaner ? cleaner->Place()->Position() : GetEntity().Position());
    }
    bool IsRiding() const override { return running; }
    void StopWish() override { WishesManager::Instance()->WishIsNotValid(this, false, false); }
    void OnHands(Ref<Item> taken) override {
        WishBehaviour::OnHands(taken);
        StopWish();
    }
    bool CanTakeAsItem() override { return true; }
    bool CanInteract(Ref<Item> with) override { return !with; }

protected:
    void OnDestroyed() override {
        WishBehaviour::OnDestroyed();
        if (myPoi) Destroy(myPoi->EntityRef());
    }

private:
    static constexpr float NEAR = 0.5f;           // metres from the cleaner at which the pet jumps on
    static constexpr Vec3 SEAT{0, 0.09f, 0.05f};  // where it sits on a cleaner that names no place
    void FollowCleaner() {
        prevCleanerPos = cleaner->GetEntity().Position();
        myPoi->GetEntity().SetPlace(prevCleanerPos, cleaner->GetEntity().Rotation());
    }
    Ref<RoboCleaner> cleaner;
    Ref<PointOfInterest> myPoi;
    Vec3 prevCleanerPos{0};
};

REGISTER(RideWishBehaviour, WishBehaviour)

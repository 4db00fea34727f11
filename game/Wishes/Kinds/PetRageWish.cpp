#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "game/Pets/Behaviours/Chase.h"
#include "game/Pets/Pet.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet races through the house, screaming, until the player catches it.
class PetRageWishBehaviour final : public WishBehaviour {
public:
    void Run(Ref<PointOfInterest>) override {
        valid = StandsOnFloor();
        if (valid) ActivateBehaviour();
    }
    void Enter() override {
        WishBehaviour::Enter();
        if (!running) return;
        chase.runAnim = anim, chase.jumpAnim = jumpAnim;
        chase.turnLeftAnim = turnLeftAnim, chase.turnRightAnim = turnRightAnim;
        chase.skeletonType = skeletonType;
        chase.isGoal = [this](const PointOfInterest& point) {
            return point.level == 0 &&
                   glm::distance(point.GetEntity().Position(), GetEntity().Position()) >= FARTHER_THAN;
        };
        chase.Start(ai);
        AddCatchSphere();
        runningSound = SoundManager::Instance()->PlaySound(AudioClipID::cat_ragewish_running, true, EntityRef());
        screaming = StartRoutine(Scream());
    }
    Routine Job() override {
        applyRootMotion = applyGravity = true;
        pet->SetEnabled(true);
        while (!CanActivate()) AWAIT(NextFrame());
        AWAIT(ActivationJob());
        const Ref<Pet> self = Get<Pet>();
        while (running) {
            const Chase::Next next = chase.RunAbout(self && self->IsKitten);
            if (next == Chase::Next::Leap || (next == Chase::Next::Stand && !StandsOnFloor()))
                AWAIT(Leap());
            else if (next == Chase::Next::Stand && !isStanding)
                Play(waitAnimation);
            isStanding = next == Chase::Next::Stand;
            AWAIT(NextFrame());
        }
    }
    void OnAnimatorMoveCallback() override {
        WishBehaviour::OnAnimatorMoveCallback();
        chase.Turn();
    }

    /// Catching the pet satisfies the wish.
    void OnHands(Ref<Item>) override {
        if (item) item->onTake.RemoveAll(this, &WishBehaviour::OnHands);
        Satisfied();
        Done();
    }
    bool IsUpset() const override { return true; }
    bool CanTakeAsItem() override { return true; }
    bool IsSatisfiedInPaws() const override { return true; }
    bool IsRage() const override { return true; }
    bool CanInteract(Ref<Item> with) override { return !with; }

    Ref<AnimationsContainer> jumpAnim, turnLeftAnim, turnRightAnim;  // `anim` is the run
    Ref<AudioClip> rageSound = AudioClip::Named("capybara_ragewish");
    bool isPetRageSoundRepeat = true;
    float petRageSoundRepeatTimeDelay = 10;
    FIELDS(jumpAnim, turnLeftAnim, turnRightAnim, rageSound, isPetRageSoundRepeat, petRageSoundRepeatTimeDelay)

protected:
    void GiveBack() override {
        chase.End();
        screaming.Stop();
        SoundManager::Stop(runningSound);
        SoundManager::Stop(scream);
        Destroy(catchSphere);
        catchSphere = nullptr;
    }

private:
    static constexpr float FARTHER_THAN = 5;  // metres
    static constexpr float CATCH_RADIUS = 0.4f;
    Routine Leap() {
        applyGravity = false;
        scaleXZ = 0.7f;
        AWAIT(PlayThrough(jumpAnim, 1));
        scaleXZ = 0.75f;
        applyGravity = true;
        chase.Landed();
    }
    Routine Scream() {
        do {
            SoundManager::Stop(scream);
            scream = SoundManager::Instance()->PlaySound(rageSound, false, EntityRef());
            AWAIT(Seconds(petRageSoundRepeatTimeDelay));
        } while (isPetRageSoundRepeat);
    }
    /// Makes the pet easier to catch: a running pet is hard to aim at.
    void AddCatchSphere() {
        if (catchSphere) return;
        catchSphere = Entity::New("Catch", EntityRef());
        catchSphere->SetLocalPosition(UP * CATCH_RADIUS);
        catchSphere->layer = Layers::Index("Interactable");
        const Ref<SphereCollider> form = catchSphere->Add<SphereCollider>();
        form->SetTrigger(true);
        form->SetSphere(Vec3(0), CATCH_RADIUS);
    }

    Chase chase;
    Ref<Entity> catchSphere;
    int runningSound = -1, scream = -1;
    RoutineHandle screaming;
    bool isStanding = false;
};

REGISTER(PetRageWishBehaviour, WishBehaviour)

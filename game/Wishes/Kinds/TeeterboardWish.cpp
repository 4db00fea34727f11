#include "game/Pets/Pet.h"
#include "game/Playground/Teeterboard.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

/// The pet sits down on the seesaw and waits until the player rocks it.
class TeeterboardWishBehaviour final : public WishBehaviour, public ITeeterboardWish {
public:
    void Run(Ref<PointOfInterest>) override {
        teeterboard = Scenes::Find<Teeterboard>();
        const Teeterboard::TeeterboardPlace* place = teeterboard ? teeterboard->GetFreeTeeterboardPlace() : nullptr;
        if (!place) return;  // both places are taken; `WishesManager` tries again later
        WishBehaviour::Run(place->_teeterboardPOI);
        if (valid) teeterboard->AddBlocker(this);  // the seesaw cannot be rocked while the pet steps on or off
    }
    bool IsValid(PetBehaviourCondition& blackboard) override {
        return onSwing ? State() != WishBehaviourState::Done : WishBehaviour::IsValid(blackboard);
    }
    Routine PrepareAtPoint() override {
        if (!onSwing) AWAIT(WishBehaviour::PrepareAtPoint());
    }
    Routine WaitAtPoint() override {
        if (!onSwing && !SitDown()) {
            WishesManager::Instance()->WishIsNotValid(this, false, true);  // other pets have taken the places
            for (;;) AWAIT(NextFrame());
        }
        StayHere();
        pet->SetEnabled(false);
        teeterboard->AddWish(this);
        teeterboard->RemoveBlocker(this);
        KeepPet(true);
        AWAIT(ActivationJob());
        Play(waitAnimation);
        while (waitTeeterboardPush && IsActive()) AWAIT(NextFrame());
        if (!IsActive()) co_return;
        AWAIT(NextFrame());
        Satisfied();
    }
    Routine WishJob() override {
        for (float still = 0; still < 3; still = teeterboard && teeterboard->IsSwinging() ? 0 : still + Time::Delta())
            AWAIT(NextFrame());
        if (teeterboard) teeterboard->AddBlocker(this);
        applyRootMotion = true;
        AWAIT(PlayThrough(turnAnim));
        if (teeterboard) teeterboard->RemovePetFromTeeterboard(Get<Pet>());
        GetEntity().SetParent(nullptr);
        pet->SetEnabled(true);
        applyGravity = true;
        AWAIT(PlayThrough(walkAnim, 1));
        AWAIT(Pause(1.2f));
    }
    void OnSwing() override { onSwing = true; }
    void CompleteWaitTeeterboardPush() override { waitTeeterboardPush = false; }

    Ref<AnimationsContainer> turnAnim, walkAnim;  // for stepping off the board
    FIELDS(turnAnim, walkAnim)

protected:
    void GiveBack() override {
        if (!teeterboard) return;
        teeterboard->RemoveWish(this);
        teeterboard->RemoveBlocker(this);
        teeterboard->RemovePetFromTeeterboard(Get<Pet>());
        onSwing = false;
    }

private:
    bool SitDown() {
        Teeterboard::TeeterboardPlace* place = teeterboard ? teeterboard->GetFreeTeeterboardPlace() : nullptr;
        if (!place) return false;
        teeterboard->AddPetOnTeeterboard(Get<Pet>(), *place, false);
        return onSwing = true;
    }
    Ref<Teeterboard> teeterboard;
    bool onSwing = false, waitTeeterboardPush = true;
};

REGISTER(TeeterboardWishBehaviour, WishBehaviour)

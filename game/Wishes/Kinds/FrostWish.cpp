#include "game/Pets/Behaviours/CarriedPet.h"
#include "game/Pets/Behaviours/Situations.h"
#include "game/Pets/Looks/PetLooks.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet sits before the open fridge until it is frozen into a block of ice. The player must carry it to a warm
/// place, where the ice melts.
class FrostWishBehaviour final : public WishBehaviour, public IUnfreezes {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        ice = GetInChildren<FrostPetScript>(true);
        if (!ice) return Log::Error(this, "[Wish] this pet cannot freeze");
        WishBehaviour::Run(forcedPoi);
        fridgeDoor = poi && poi->targetObject ? poi->targetObject->FindDeep("DoorLow") : nullptr;
    }
    /// Once the pet is frozen, the wish goes on wherever it is set down.
    bool IsValid(PetBehaviourCondition& blackboard) override {
        if (!isStiff && !isThawing) return WishBehaviour::IsValid(blackboard);
        return State() != WishBehaviourState::Done && !(item && item->holder);
    }
    Routine PrepareAtPoint() override { AWAIT(NextFrame()); }
    Routine WaitAtPoint() override {
        if (!isStiff && !isThawing) {
            OpenFridge(true);
            Stiffen();
            AWAIT(ActivationJob());
        }
        if (isStiff) {
            Freeze();
            AWAIT(Pause(_freezeSpeed));
            OpenFridge(false);
        }
        while (isStiff) AWAIT(NextFrame());
        Satisfied();
    }
    Routine WishJob() override {
        if (ice) ice->SetFreezeStatus(false);
        AWAIT(Pause(_unfreezeSpeed));
        pet->SetEnabled(true);
    }
    /// Picking the pet up does not interrupt this wish.
    void OnHands(Ref<Item>) override {
        if (item) item->onTake.RemoveAll(this, &WishBehaviour::OnHands);
        OpenFridge(false);
    }
    bool CanTakeAsItem() override { return true; }

    bool IsFrozen() const override { return isStiff; }
    /// The pet has come to a warm place.
    void StartUnfreeze() override {
        if (!isStiff) return;
        Loosen();
        isThawing = true;
        LeavePoint();
    }

    Ref<AnimationsContainer> _freezeAnim;        // the pose of a frozen pet
    Ref<Entity> _frostPetInHandsPosition;        // how the player holds a frozen pet; null: like any pet
    float _freezeSpeed = 1, _unfreezeSpeed = 1;  // seconds
    FIELDS(_freezeAnim, _frostPetInHandsPosition, _freezeSpeed, _unfreezeSpeed)
    void Check(ContentCheck& check) const override {
        WishBehaviour::Check(check);
        check.Needs(_freezeAnim, "_freezeAnim");
    }

protected:
    void OnDestroyed() override {
        WishBehaviour::OnDestroyed();
        OpenFridge(false);
        Loosen();
        if (ice && !isThawing) ice->SetFreezeStatus(false);
    }

private:
    /// Remembers an animation for being carried or thrown, which the frozen pose replaces for the time being.
    struct Movement {
        Ref<AnimationsContainer>* place;
        Ref<AnimationsContainer> own;
    };
    void Stiffen() {
        isStiff = true;
        Entity& self = GetEntity();
        carried = self.GetInChildren<PetOnHandsBehaviour>(true);
        thrown = self.GetInChildren<PetThrowedBehaviour>(true);
        teleport = self.GetInChildren<PetTeleportBehaviour>(true);
        if (carried) Swap({&carried->anim, &carried->preparePos}, own[0]);
        if (thrown) Swap({&thrown->anim, &thrown->anim2, &thrown->putAnim}, own[1]);
        if (teleport) teleport->CanSearchPathToPoi = false;
        if (item && _frostPetInHandsPosition) holdPos = std::exchange(item->holdPos, _frostPetInHandsPosition);
    }
    void Swap(std::initializer_list<Ref<AnimationsContainer>*> places, std::vector<Movement>& kept) {
        for (Ref<AnimationsContainer>* place : places) kept.push_back({place, std::exchange(*place, _freezeAnim)});
    }
    void Loosen() {
        if (!std::exchange(isStiff, false)) return;
        const Ref<PetBehaviour> owners[] = {carried, thrown};
        for (size_t i = 0; i < std::size(own); ++i) {
            if (owners[i])
                for (const Movement& movement : own[i]) *movement.place = movement.own;
            own[i].clear();
        }
        if (teleport) teleport->CanSearchPathToPoi = true;
        if (item && _frostPetInHandsPosition) item->holdPos = holdPos;
    }
    void Freeze() {
        applyRootMotion = false;
        if (const Ref<Animation> pose = _freezeAnim->GetAnimation(skeletonType)) controller->PlayInstant(pose);
        pet->SetEnabled(true);  // so that the player can pick it up
        if (ice->Freeze() < 1) ice->SetFreezeStatus(true);
    }
    void OpenFridge(bool open) {
        if (!fridgeDoor || isFridgeOpen == open) return;
        isFridgeOpen = open;
        Tween::TurnLocal(fridgeDoor, open ? FromEuler({0, -100, 0}) : NO_TURN, 0.5f).With(Ease::InOutSine);
    }

    Ref<FrostPetScript> ice;
    Ref<PetOnHandsBehaviour> carried;
    Ref<PetThrowedBehaviour> thrown;
    Ref<PetTeleportBehaviour> teleport;
    std::vector<Movement> own[2];
    Ref<Entity> holdPos, fridgeDoor;
    bool isStiff = false, isThawing = false, isFridgeOpen = false;
};

REGISTER(FrostWishBehaviour, WishBehaviour)

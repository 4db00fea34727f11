#pragma once
#include "engine/tween/Tween.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"

class Pet;

/// A wish to seesaw, as the board knows it.
class ITeeterboardWish {
public:
    virtual ~ITeeterboardWish() = default;
    /// The pet sits on the board now.
    virtual void OnSwing() = 0;
    /// The player has pushed the board.
    virtual void CompleteWaitTeeterboardPush() = 0;
};

/// A seesaw with a seat at each end. When the player pushes it, it rocks with all pets that sit on it.
class Teeterboard final : public InterfaceApplyItem {
public:
    struct TeeterboardAnimParameters {
        float angle = 0, durationTime = 1;  // degrees, seconds
        FIELDS(angle, durationTime)
    };
    struct TeeterboardPlace {
        Ref<PointOfInterest> _teeterboardPOI;  // beside it, where a pet steps on
        Ref<Entity> seat;                      // goes with the board
        Ref<Pet> _currentCharacter;
        Ref<PetOnTeeterboardBehaviour> petOnTeeterboardBehaviour;  // lent
    };

    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool CanApply(Ref<Item> item) override { return !item || (item->IsPet() && HasFreePlace()); }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;

    // ---- for wishes ----
    /// The first free one; null without.
    TeeterboardPlace* GetFreeTeeterboardPlace();
    bool HasFreePlace() { return GetFreeTeeterboardPlace(); }
    bool IsPetOnSwing(const Ref<Pet>& pet) const;
    bool IsSwinging() const { return swinging; }
    void AddWish(Ref<ITeeterboardWish> wish) { AddOnce(_teeterboardWishes, wish); }
    void RemoveWish(Ref<ITeeterboardWish> wish) { std::erase(_teeterboardWishes, wish); }
    /// While there is a blocker, the board cannot be pushed.
    void AddBlocker(Ref<Object> blocker) { AddOnce(_blockers, blocker); }
    void RemoveBlocker(Ref<Object> blocker) { std::erase(_blockers, blocker); }
    void AddPetOnTeeterboard(Ref<Pet> pet, TeeterboardPlace& place, bool isTimerActive);
    void RemovePetFromTeeterboard(Ref<Pet> pet);

    void OnStart() override;
    void OnDisabled() override;

    // Set in the scene.
    std::vector<Ref<PointOfInterest>> _places;
    std::vector<Ref<Entity>> seats;  // at the ends of the board
    Ref<AnimationsContainer> _sitIdleAnimation;
    Ref<Entity> _teeterboardPivot;  // the board
    Vec3 _swingAxis{1, 0, 0};
    std::vector<TeeterboardAnimParameters> _pushAnimationPositions;
    Ease _ease = Ease::InOutSine;
    Ref<PetOnTeeterboardBehaviour> _petOnTeeterboardBehaviourTemplate;
    FIELDS(_places, seats, _sitIdleAnimation, _teeterboardPivot, _swingAxis, _pushAnimationPositions, _ease,
           _petOnTeeterboardBehaviourTemplate)
    void Check(ContentCheck& check) const override;

private:
    void Seat(Ref<Pet> pet, Ref<Item> item, Ref<IItemHolder> holder);
    void TryPushTeeterboard();
    void CompleteTeeterboardAnimation();
    void CharacterTaked(Ref<Item> item);
    void OnExitBehaviour(Ref<PetOnTeeterboardBehaviour> behaviour);
    void Leave(TeeterboardPlace& place);
    void KeepRiders(bool kept);
    Routine Creak();

    std::vector<TeeterboardPlace> places;
    std::vector<Ref<Object>> _blockers;
    std::vector<Ref<ITeeterboardWish>> _teeterboardWishes;
    Tween _pushSequence;
    RoutineHandle creaking;
    bool swinging = false;
};

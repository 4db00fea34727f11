#pragma once
#include "engine/ui/WorldSprite.h"
#include "game/Activities/TabletWork.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/Behaviours/DeviceBehaviours.h"
#include "game/Tables/TableValues.h"

/// A tablet at which a pet earns hearts, also while the player is away.
class PetTab final : public InterfaceApplyItem, public IPetTab {
public:
    bool CanApply(Ref<Item> item) override { return !item || !item->IsPet() || !busy; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    void PetOnTab(Ref<Pet> cat) override;
    /// Sets the earned hearts back to zero, because they were collected.
    void Drop();
    /// For testers.
    void AddSec(float sec) { work.Add(sec); }
    METHODS(AddSec)

    int reward() const { return work.Hearts(); }
    bool IsAtWork() const { return busy; }
    float WorkingTime() const { return work.Seconds(); }
    float maxWorkingTime() const { return work.MostSeconds(); }

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    bool isActive = false;                  // in use in this scene
    Ref<PointOfInterest> placePoint;        // the seat
    Ref<PetTabBehaviour> playTabBehaviour;  // lent to the pet that works
    Ref<Animation> playAnim;
    Ref<StringIntData> accumulationSpeedData;  // hearts an hour
    float maxTime = 120, maxTimeIAP = 240;     // minutes after which it is full
    bool isIAP = false;
    Ref<WorldSprite> lblReward;  // on its screen
    float delayToSetPet = 2;     // seconds before it looks for a pet
    FIELDS(isActive, placePoint, playTabBehaviour, playAnim, accumulationSpeedData, maxTime, maxTimeIAP, isIAP,
           lblReward, delayToSetPet)
    void Check(ContentCheck& check) const override { check.Needs(accumulationSpeedData, "accumulationSpeedData"); }

private:
    void Restore();
    Routine LookForPet();
    void SetNearestPet();
    void Choose(Ref<Pet> cat);
    void Taked() { Release(true); }
    void Archived(Ref<Pet> cat);
    void Release(bool returnsToWishes);
    void SaveReward() const;

    TabletWork work{0, 0};
    Ref<Pet> currentCharacter;  // on its way, or at work
    bool busy = false;          // whether the pet sits at the tablet
    int prevReward = -1;
    double countedUntil = 0;  // on the real clock
};

/// Brings the tablet once there are enough pets.
class PetTabEnabler final : public Component {
public:
    void OnFrame() override;
    Ref<PetTab> petTab;
    FIELDS(petTab)

private:
    static constexpr int PETS = 4;
    double nextLook = 0;
};

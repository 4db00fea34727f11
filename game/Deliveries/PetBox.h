#pragma once
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/IPetBox.h"

/// The box in which a new pet arrives. The player can open it no matter what the paws hold.
class PetBox final : public InterfaceApplyItem, public IPetBox {
public:
    /// The lid flies up, the pet appears, and the box shrinks away.
    void Open() override;
    Ref<Entity> Box() const override { return EntityRef(); }

    void OnInteract(IInteractAbility&) override { AskToOpen(); }
    void Apply(Ref<Item>, Ref<IItemHolder>) override { AskToOpen(); }
    void OnEnabled() override;

    // Set in the template.
    Ref<AnimationClip> openClip;
    bool isFull = false;  // the box hides the pet, so it disappears as soon as the pet is there
    FIELDS(openClip, isFull)

private:
    static constexpr float PET_APPEARS = 0.4f, BOX_IS_GONE = 1.2f;  // seconds after it was opened
    static constexpr float SHRINKING = 0.2f;
    void AskToOpen();
    Routine Unpack();
    void ShowPet();
    static void Report(const char* what);
};

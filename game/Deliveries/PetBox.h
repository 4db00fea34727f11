#pragma once
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Pets/IPetBox.h"

/// A new pet arrives in it. The player opens it with a touch, whatever is in the paws.
class PetBox final : public InterfaceApplyItem, public IPetBox {
public:
    /// The lid flies up, the pet is there, and the box is gone.
    void Open() override;
    Ref<Entity> Box() const override { return EntityRef(); }

    void OnInteract(IInteractAbility&) override { AskToOpen(); }
    void Apply(Ref<Item>, Ref<IItemHolder>) override { AskToOpen(); }
    void OnEnabled() override;

    // Set in the template.
    Ref<AnimationClip> openClip;
    bool isFull = false;  // one cannot look into it: it goes as the pet appears
    FIELDS(openClip, isFull)

private:
    static constexpr float PET_APPEARS = 0.4f, BOX_IS_GONE = 1.2f;  // seconds after it was opened
    static constexpr float SHRINKING = 0.2f;
    void AskToOpen();
    Routine Unpack();
    void ShowPet();
    static void Report(const char* what);
};

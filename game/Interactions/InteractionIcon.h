#pragma once
#include "engine/ui/Button.h"
#include "game/Interactions/InteractionCommunicator.h"

/// Shows on the action button what it would do now, and lights up the thing that it would act on.
class InteractionIcon final : public Component {
public:
    /// Late, when it is decided what the action button acts on.
    void OnLateFrame() override;
    /// While the button is hidden, nothing in the world is lit up.
    void OnDisabled() override;

    // Set in the scene.
    Ref<Button> icon;  // the action button; quiet while there is nothing to do
    std::string defaultIcon = "paw";
    FIELDS(icon, defaultIcon)

private:
    void FollowFocus(const Ref<IInteractable>& focus);
    void Show(PawUse use, bool hasPaws);

    Ref<InteractionCommunicator> communicator;
    Ref<IInteractable> prevInteractable;
};

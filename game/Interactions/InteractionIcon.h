#pragma once
#include "engine/ui/Button.h"
#include "game/Interactions/InteractionCommunicator.h"
#include "game/Items/InterfaceApplyItem.h"

/// Shows on the action button what it would do now, and lights up what the player looks at.
class InteractionIcon final : public Component {
public:
    void OnFrame() override;
    /// While the button is hidden, nothing in the world is lit up.
    void OnDisabled() override;

    // Set in the scene.
    Ref<InteractableFinder> finder;  // the player's when empty
    Ref<Button> icon;                // the action button; quiet while there is nothing to do
    std::string defaultIcon = "paw";
    FIELDS(finder, icon, defaultIcon)

private:
    enum class Answer { Nothing, Refusal, Action };
    void FollowFocus(const Ref<IInteractable>& focus);
    void CollectTargets();
    Answer AskFocus() const;
    bool CanTake() const;
    void SetIconState(Answer answer);

    Ref<IItemHolder> itemHolder;  // the player's paws; null in the park
    Ref<InteractionCommunicator> communicator;
    Ref<IInteractable> prevInteractable;
    std::vector<Ref<IInterfaceApplyItem>> applyItemInterfaces;  // of the focus
    std::vector<Ref<Item>> items;
};

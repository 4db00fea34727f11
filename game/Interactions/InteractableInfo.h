#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "game/Interactions/InteractionCommunicator.h"

namespace Quarlo::Interactions {

/// Names what the action button would act on, right over the thing.
class InteractableInfo final : public Component {
public:
    /// The name that stands on the screen now, for signs that make room for it. Null while there is none.
    static Ref<Element> Shown();

    void OnCreated() override { instance = this; }
    void OnFrame() override;
    void OnLateFrame() override;

    // Set in the scene.
    Ref<Label> lblInfo;
    Ref<Entity> panel;                         // moved over the thing, and hidden while there is none; may be absent
    Ref<InteractionCommunicator> communicator;  // the player's when empty
    FIELDS(lblInfo, panel, communicator)

private:
    static constexpr float GAP = 39;             // from the thing to the panel's middle
    static constexpr float HIGHEST = 0.8f;       // of the screen: things that stand out of it are named lower
    static constexpr float FREE_SIDE = 0.25f;    // of the screen: further out lie the cards and the buttons
    static constexpr double CHECK_AGAIN = 0.2;   // seconds: a lid's name changes with it
    static inline Ref<InteractableInfo> instance;
    std::string prevText;
    double nextCheck = 0;
    Ref<IInteractable> prevInterface;
};

}  // namespace Quarlo::Interactions

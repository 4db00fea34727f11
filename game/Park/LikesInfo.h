#pragma once
#include "engine/ui/Button.h"
#include "game/Interactions/InteractionCommunicator.h"
#include "game/Look/Counter.h"
#include "game/Park/Visitors/RavidoduzNPC.h"

/// Shows how many likes the visitor in front of the player has, and the button that gives it one more.
class LikesInfo final : public Component {
public:
    /// The visitor that gets the like when the button is pressed: the last one that the player has looked at.
    static inline Ref<RavidoduzNPC> lastNPC;
    bool disable = false;  // set while a competition runs

    void SwitchLikeOff();

    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<Entity> infoPanel;
    Ref<Counter> lblInfo;
    Ref<InteractionCommunicator> communicator;  // the player's when empty
    float hideTime = 3;                         // seconds for which the button stays after the player has looked away
    FIELDS(infoPanel, lblInfo, communicator, hideTime)

private:
    void SetText(const std::string& text);
    std::string prevText;
    int shownLikes = -1;
    bool disabled = false;  // `disable` has taken effect
    RoutineHandle hiding;
};

/// Turns `visual` slowly, so that the player sees it from all sides.
class LegendaryMaskController final : public Component {
public:
    void OnFrame() override;

    Ref<Entity> visual;
    float rotationSpeed = 20;  // degrees a second
    FIELDS(visual, rotationSpeed)
};

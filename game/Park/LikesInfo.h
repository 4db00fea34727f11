#pragma once
#include "engine/ui/Button.h"
#include "game/Interactions/InteractionCommunicator.h"
#include "game/Look/Counter.h"
#include "game/Park/Visitors/RavidoduzNPC.h"

/// How well liked the visitor before the player is, and the button that would like it.
class LikesInfo final : public Component {
public:
    /// Whom a press of the like button means: the last one that was looked at.
    static inline Ref<RavidoduzNPC> lastNPC;
    bool disable = false;  // while a competition runs

    void SwitchLikeOff();

    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<Entity> infoPanel;
    Ref<Counter> lblInfo;
    Ref<InteractionCommunicator> communicator;  // the player's when empty
    float hideTime = 3;                         // seconds in which a press still counts after looking away
    FIELDS(infoPanel, lblInfo, communicator, hideTime)

private:
    void SetText(const std::string& text);
    std::string prevText;
    int shownLikes = -1;
    bool disabled = false;  // the ban has been carried out
    RoutineHandle hiding;
};

/// Turns something slowly, so that it is seen from all sides.
class LegendaryMaskController final : public Component {
public:
    void OnFrame() override;

    Ref<Entity> visual;
    float rotationSpeed = 20;  // degrees a second
    FIELDS(visual, rotationSpeed)
};

#pragma once
#include "game/Activities/RewardActivity.h"
#include "game/Markers/Indication/IndicationStrategy.h"

/// An activity whose sign can be of another kind than the usual one, such as a bubble that shows what is offered when
/// the player comes near.
class AnnouncedActivity : public RewardActivity {
public:
    // Subclasses that override these call them here, too.
    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    EMarkerIndicationType indicationType = EMarkerIndicationType::Default;
    std::string bubbleIcon;  // for the kinds that have a bubble
    Vec3 bubbleShift{0, 1, 0};
    FIELDS(indicationType, bubbleIcon, bubbleShift)

protected:
    void ShowMarker() override;

private:
    IndicationComponent markerIndication;
};

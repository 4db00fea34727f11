#pragma once
#include "game/Wardrobe/WardrobeManager.h"

/// Shows "!" on the HUD's wardrobe button while there is something that the player has not looked at.
class WardrobeMainMenuButtonMarkerControl final : public Component {
public:
    void OnStart() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::vector<WardrobeItemType> _trackedTypes;
    FIELDS(_trackedTypes)
    void Check(ContentCheck& check) const override { check.AtLeast(int(_trackedTypes.size()), 1, "_trackedTypes"); }

private:
    void UpdateMarker();
};

#pragma once
#include "game/Wardrobe/WardrobeManager.h"

/// Stands on the HUD's wardrobe button: "!" while something in there waits to be looked at.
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

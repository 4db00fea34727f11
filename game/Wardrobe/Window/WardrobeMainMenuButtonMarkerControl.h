#pragma once
#include "game/Economy/Progression.h"
#include "game/Wardrobe/WardrobeManager.h"

/// Stands on the HUD's wardrobe button: "!" while something in there waits to be looked at. The first level is for making
/// friends: nothing calls yet.
class WardrobeMainMenuButtonMarkerControl final : public Component {
public:
    void OnStart() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::vector<WardrobeItemType> _trackedTypes;
    FIELDS(_trackedTypes)
    void Check(ContentCheck& check) const override { check.AtLeast(int(_trackedTypes.size()), 1, "_trackedTypes"); }

private:
    Routine Begin();
    void LevelReached(int, int) { UpdateMarker(); }
    void UpdateMarker();
    std::shared_ptr<Progression> progression;
};

#include "game/PointsOfInterest/PointGroups.h"

REGISTER(POIAreas)
REGISTER(HighgroundPointsOfInterest)

const POIAreas::AreaSettings* POIAreas::GetArea(const std::string& name) const {
    for (const AreaSettings& area : areas)
        if (area.name == name) return &area;
    return nullptr;
}

void POIAreas::Switch(const std::string& name, bool on) {
    const AreaSettings* area = GetArea(name);
    if (!area) return;
    for (const Ref<Entity>& thing : area->list)
        if (thing) thing->SetActive(on);
}

void HighgroundPointsOfInterest::SetRandomSelectionActive(bool value) {
    for (const Ref<PointOfInterest>& point : pointsOfInterest)
        if (point) point->allowRandomSelect = value;
}

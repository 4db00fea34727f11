#include "game/PointsOfInterest/HeightAreas.h"

#include <algorithm>

#include "game/Common/Utils.h"

REGISTER(FloorHeightProvider)
REGISTER(FloorHeightArea, FloorHeightProvider)
REGISTER(LadderHeightArea, FloorHeightProvider)
REGISTER(HeightAreasManager)

void FloorHeightProvider::OnEnabled() {
    if (!Area) Area = Get<BoxCollider>();
    HeightAreasManager::Instance()->RegisterArea(this);
}
void FloorHeightProvider::OnDisabled() {
    if (const Ref<HeightAreasManager> areas = HeightAreasManager::Instance()) areas->UnregisterArea(this);
}

bool FloorHeightProvider::IsInside(Vec3 position) const {
    if (!Area) return false;
    const Bounds box = Area->WorldBounds();
    return glm::all(glm::greaterThanEqual(position, box.min)) && glm::all(glm::lessThanEqual(position, box.max));
}

bool FloorHeightArea::TryGetHeight(Vec3 position, float& value) const {
    value = Height;
    return IsInside(position);
}

void FloorHeightArea::DrawDebug(DebugPen& pen) const {
    if (!Area) return;
    const Bounds box = Area->WorldBounds();
    const Vec3 corners[] = {
        {box.min.x, Height, box.min.z},
        {box.max.x, Height, box.min.z},
        {box.max.x, Height, box.max.z},
        {box.min.x, Height, box.max.z},
    };
    for (int i = 0; i < 4; ++i) pen.Line(corners[i], corners[(i + 1) % 4], Color(0, 1, 1));
}

void LadderHeightArea::DrawDebug(DebugPen& pen) const {
    if (Start && End) pen.Line(Start->Position(), End->Position(), Color(1, 0, 0));
}

bool LadderHeightArea::TryGetHeight(Vec3 position, float& value) const {
    if (!Start || !End || !IsInside(position)) return false;
    value = Utils::ProjectPointOnLine(position, Start->Position(), End->Position()).y;
    return true;
}

void HeightAreasManager::RegisterArea(Ref<FloorHeightProvider> area) {
    if (Contains(heightAreas, area)) return;
    std::erase(heightAreas, nullptr);
    heightAreas.push_back(area);
    std::stable_sort(heightAreas.begin(), heightAreas.end(),
                     [](const auto& a, const auto& b) { return a->Priority > b->Priority; });
}

float HeightAreasManager::GetFloorHeight(Vec3 pos) const {
    float value = 0;
    for (const Ref<FloorHeightProvider>& area : heightAreas)
        if (area && area->TryGetHeight(pos, value)) return value;
    return defaultHeight;
}

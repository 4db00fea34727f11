#include "game/Developer/SceneTools.h"

#include <cmath>

#include "game/Scenes/RTPManager.h"

REGISTER(GetCenter)
REGISTER(ReturnToPositionSetup)
REGISTER(POILevelChecker)
REGISTER(Helper)

void GetCenter::Get() {
    Vec3 sum(0);
    int count = 0;
    for (const Ref<Entity>& one : list)
        if (one) sum += one->Position(), ++count;
    if (count) GetEntity().SetPosition(sum / float(count));
}

void ReturnToPositionSetup::RestoreScripts() {
    for (Entity* child : GetEntity().Children()) {
        if (child->Get<ReturnToPosition>()) continue;
        child->Add<ReturnToPosition>()->DoNotReturn = true;
        Log::Info(child, "Add Script to " + child->name);
    }
}

int POILevelChecker::CheckLevels() {
    int found = 0;
    constexpr float NOWHERE = -1000, ALLOWED = 0.1f;  // metres
    for (const Ref<PointOfInterest>& point : Scenes::FindAll<PointOfInterest>(true)) {
        if (point->level != 0) continue;
        const Vec3 position = point->GetEntity().Position();
        float floor = heightAreas.empty() ? HeightAreasManager::FloorHeight(position) : NOWHERE;
        for (const Ref<FloorHeightProvider>& area : heightAreas)
            if (area && area->TryGetHeight(position, floor)) break;
        if (std::abs(floor - position.y) <= ALLOWED) continue;
        Log::Error(point.Get(), Format("{0} {1} {2}", point->Name(), floor, position.y));
        ++found;
    }
    return found;
}

void Helper::Test() {
    path.clear();
    if (poi1 && poi2) PointOfInterest::NavMeshPath(poi1->GetEntity().Position(), poi2->GetEntity().Position(), path);
}

void Helper::SetPOI() {
    if (pet) pet->Condition()->SetPointOfInterest(poi1, nullptr, "Helper", false, {});
}

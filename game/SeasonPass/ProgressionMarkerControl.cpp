#include "game/SeasonPass/ProgressionMarkerControl.h"

#include "game/Scenes/GameController.h"
#include "game/SeasonPass/Vavezevi.h"

REGISTER(ProgressionMarkerControl)

void ProgressionMarkerControl::OnStart() {
    const Ref<Vavezevi> road = Vavezevi::Instance();
    if (!road) return;
    road->onMarksCreated.Add(this, &ProgressionMarkerControl::Refresh);
    road->onNewMarkReached.Add(this, &ProgressionMarkerControl::Refresh);
    road->onMarkClimed.Add(this, &ProgressionMarkerControl::Refresh);
    if (road->AreMarksCreated()) Refresh();
}

void ProgressionMarkerControl::Refresh() {
    const std::shared_ptr<Progression> progression = GameController::Instance()->Progression();
    hasItemMarker->SetActive(Vavezevi::Instance()->HasUnboxedGifts() && progression && !progression->IsLevelMax());
}

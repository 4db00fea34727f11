#include "game/Wardrobe/Window/WardrobeMainMenuButtonMarkerControl.h"

#include "engine/ui/Button.h"
#include "game/Scenes/GameController.h"

REGISTER(WardrobeMainMenuButtonMarkerControl)

void WardrobeMainMenuButtonMarkerControl::OnStart() { StartRoutine(Begin()); }

Routine WardrobeMainMenuButtonMarkerControl::Begin() {
    while (!GameController::Instance()->Progression()) AWAIT(NextFrame());
    progression = GameController::Instance()->Progression();
    progression->OnNextLevelReached.Add(this, &WardrobeMainMenuButtonMarkerControl::LevelReached);
    UpdateMarker();
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    wardrobe->onItemSaw.Add(this, &WardrobeMainMenuButtonMarkerControl::UpdateMarker);
    wardrobe->onItemOpened.Add(this, &WardrobeMainMenuButtonMarkerControl::UpdateMarker);
}

void WardrobeMainMenuButtonMarkerControl::OnDestroyed() {
    if (progression) progression->OnNextLevelReached.RemoveAll(this, &WardrobeMainMenuButtonMarkerControl::LevelReached);
    const Ref<WardrobeManager> wardrobe = WardrobeManager::HasInstance() ? WardrobeManager::Instance() : nullptr;
    if (!wardrobe) return;
    wardrobe->onItemSaw.RemoveAll(this, &WardrobeMainMenuButtonMarkerControl::UpdateMarker);
    wardrobe->onItemOpened.RemoveAll(this, &WardrobeMainMenuButtonMarkerControl::UpdateMarker);
}

void WardrobeMainMenuButtonMarkerControl::UpdateMarker() {
    const bool hasNews = progression->Level() > 0 && std::any_of(_trackedTypes.begin(), _trackedTypes.end(), [](WardrobeItemType type) { return WardrobeManager::Instance()->HasNotSeenMark(type); });
    if (const Ref<Button> button = Get<Button>()) button->badge = hasNews ? "!" : "";
}

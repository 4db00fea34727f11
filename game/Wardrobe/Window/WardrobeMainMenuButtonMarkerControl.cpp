/*
 * Shows an exclamation mark on a button while the wardrobe has something unseen of one of the
 * tracked types. It checks at the start and again after each event about a seen or opened thing.
 */
#include "game/Wardrobe/Window/WardrobeMainMenuButtonMarkerControl.h"

#include "engine/ui/Button.h"

REGISTER(WardrobeMainMenuButtonMarkerControl)

void WardrobeMainMenuButtonMarkerControl::OnStart() {
    UpdateMarker();
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    wardrobe->onItemSaw.Add(this, &WardrobeMainMenuButtonMarkerControl::UpdateMarker);
    wardrobe->onItemOpened.Add(this, &WardrobeMainMenuButtonMarkerControl::UpdateMarker);
}

void WardrobeMainMenuButtonMarkerControl::OnDestroyed() {
    // The wardrobe may be gone before this component; then there is nothing to remove.
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Present();
    if (!wardrobe) return;
    wardrobe->onItemSaw.RemoveAll(this, &WardrobeMainMenuButtonMarkerControl::UpdateMarker);
    wardrobe->onItemOpened.RemoveAll(this, &WardrobeMainMenuButtonMarkerControl::UpdateMarker);
}

void WardrobeMainMenuButtonMarkerControl::UpdateMarker() {
    const bool hasNews = std::any_of(_trackedTypes.begin(), _trackedTypes.end(), [](WardrobeItemType type) {
        return WardrobeManager::Instance()->HasNotSeenMark(type);
    });
    // Sets the badge both ways, so it also disappears.
    if (const Ref<Button> button = Get<Button>()) button->badge = hasNews ? "!" : "";
}

#include "game/Activities/RewardActivityHighlight.h"

#include "engine/platform/Preferences.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Wishes/Wish.h"

REGISTER(RewardActivityHighlightEnabler)

void RewardActivityHighlight::Init(const Object* owner) {
    Release();
    listening = Callback<bool>(owner, [this](bool) { Refresh(); });
    OnFeatureEnabled.Add(listening);
    Refresh();
}

void RewardActivityHighlight::Release() { OnFeatureEnabled.RemoveAll(std::exchange(listening, {})); }

void RewardActivityHighlight::SetActive(bool active) {
    isActive = active;
    Refresh();
}

void RewardActivityHighlight::SetIntensiveHighlight(bool intensive) {
    if (intensive == isIntensiveHighlight) return;
    isIntensiveHighlight = intensive;
    Refresh();
}

void RewardActivityHighlight::Refresh() const {
    const bool isShown = isFeatureEnabled && isActive;
    if (intensiveHighlight) intensiveHighlight->SetActive(isShown && isIntensiveHighlight);
    if (unintensiveHighlight) unintensiveHighlight->SetActive(isShown && !isIntensiveHighlight);
}

void RewardActivityHighlight::SetEnabled(bool enabled) {
    if (enabled == isFeatureEnabled) return;
    isFeatureEnabled = enabled;
    OnFeatureEnabled(enabled);
}

// ---- for whom it begins ----

bool RewardActivityHighlightEnabler::IsReached() const { return Preferences::GetInt(COUNT_KEY) >= wishesCount; }

void RewardActivityHighlightEnabler::OnStart() {
    RewardActivityHighlight::SetEnabled(IsReached());
    if (IsReached()) return Destroy(this);
    Events<WishEvents>::AddListener(WishEvents::OnWishSatisfied,
                                    Callback<Ref<Wish>>(this, &RewardActivityHighlightEnabler::CountWish));
}

void RewardActivityHighlightEnabler::OnDestroyed() {
    Events<WishEvents>::RemoveListener(WishEvents::OnWishSatisfied,
                                       Callback<Ref<Wish>>(this, &RewardActivityHighlightEnabler::CountWish));
}

void RewardActivityHighlightEnabler::CountWish() {
    Preferences::SetInt(COUNT_KEY, Preferences::GetInt(COUNT_KEY) + 1);
    Preferences::Commit({COUNT_KEY});
    if (!IsReached()) return;
    RewardActivityHighlight::SetEnabled(true);
    Destroy(this);
}

#include "game/Activities/RewardActivity.h"

#include "game/Actions/GameActionsManager.h"
#include "game/Common/SceneObject.h"
#include "game/Common/StringConstants.h"
#include "game/Pets/AdMarkers.h"
#include "game/Saving/Saved.h"
#include "services/master/analytics/Analytics.h"

REGISTER(RewardActivity, InterfaceApplyItem)

static Saved<int> ActivityFlag(const std::string& name) { return {StringConstants::ACTIVITY_ACTIVE + name}; }

// ---- locked or not ----

bool RewardActivity::IsSavedAsActivated() const { return ActivityFlag(activityName).Get() == 1; }

void RewardActivity::OnEnabled() {
    highlight.Init(this);
    if (input) ShowMarker();  // the sign was removed when this was switched off
}

void RewardActivity::OnDisabled() {
    highlight.Release();
    if (IAdMarkers::instance) IAdMarkers::instance->Hide(EntityRef());
    if (active) Done();
}

void RewardActivity::OnStart() {
    activated = IsSavedAsActivated();
    if (const Ref<FirstPersonController> body = Player()) input = body->GetInChildren<MobileFPCInput>();
    highlight.SetActive(!activated);
    highlight.SetIntensiveHighlight(false);
    ShowMarker();
}

void RewardActivity::OnDestroyed() { highlight.Release(); }

void RewardActivity::ShowMarker() {
    const Ref<IAdMarkers> markers = IAdMarkers::instance;
    if (!markers) return;
    if (activated) return markers->Hide(EntityRef());
    markers->Show(EntityRef(), markerShift, false);
    markers->SetUnlocked(EntityRef(), false);
}

void RewardActivity::Watched(bool success) {
    if (!success || activated) return;
    UnlockOffer::Remember(ActivityFlag(activityName).Key());
    activated = true;
    highlight.SetActive(false);
    highlight.SetIntensiveHighlight(false);
    OnAdWatched();
    ShowMarker();
    Offer().CloseWindow();
    Apply(applyedItem, playerHolder);
}

// ---- use ----

Ref<FirstPersonController> RewardActivity::Player() {
    if (!player) player = SceneObject::Find<FirstPersonController>("Player");
    return player;
}

bool RewardActivity::CanApply(Ref<Item> item) {
    if ((item && !allowInteractWItem) || !Player()) return false;
    const Vec3 way = player->GetEntity().Position() - GetEntity().Position();
    return glm::dot(GetEntity().Forward(), Normalized(AlongGround(way))) > interactionAngleKoef;
}

void RewardActivity::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!activated && !(activated = IsSavedAsActivated())) {
        applyedItem = item;
        playerHolder = holder;
        return Offer().Ask(Callback<bool>(this, &RewardActivity::Watched));
    }
    if (isBusy || (item && !allowInteractWItem)) return;
    SendAnalytics();
    active = true;
    brakeTimer = 0;
    brakes.clear();
    for (const std::string& button : brakeButtons) brakes.emplace_back(button.c_str());
    SetForbids(true);
    OnActivate(item, holder);
    onApply(item);
}

void RewardActivity::Done() {
    active = false;
    SetForbids(false);
}

void RewardActivity::SetForbids(bool on) {
    const Ref<GameActionsManager> actions = GameActionsManager::Present();
    if (!actions) return;
    const std::pair<bool, Ref<GameAction>> forbids[] = {
        {forbidMovement, actions->playerMovement},
        {forbidRotation, actions->playerRotation},
        {forbidTake, actions->takeItem},
        {forbidActing, actions->interactions},
    };
    for (const auto& [isWanted, action] : forbids)
        if (isWanted || !on) GameAction::Forbid({action}, Ref<Object>(this), on);
}

void RewardActivity::SendAnalytics() {
    Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "meta_activities",
                                          analyticsKey);
}

bool RewardActivity::IsPushing() const {
    return input && ((brakeOnMovement && input->movement() > 0) || (brakeOnRotation && input->rotation() > 0));
}

void RewardActivity::OnFrame() {
    if (!active) return;
    if (IsAnyReleased(brakes)) Brake();
    brakeTimer = IsPushing() ? brakeTimer + Time::Delta() : 0;
    if (brakeTimer >= brakeTime) Brake();
}

void RewardActivity::Check(ContentCheck& check) const {
    check.That(!activityName.empty(), "activityName is missing: what is unlocked is saved under it");
}

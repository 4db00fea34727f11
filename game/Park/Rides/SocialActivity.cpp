/*
 * Seats characters on a ride's places and runs the player's stay from getting on to getting off.
 * TryActivate and TryDeactivate are a pair: both change settedRavidoduzs together with the place's
 * own occupant, so the two records must be kept in step. Activate adds what only the player's ride
 * needs: camera, invited visitors, forbidden actions and the button to leave. OnFrame then waits
 * for that button, and CancelActivity leads through Finished, which lifts the bans and sets the
 * crowd moving again.
 */
#include "game/Park/Rides/SocialActivity.h"

#include <algorithm>

#include "game/Actions/GameActionsManager.h"
#include "game/Common/Utils.h"
#include "game/Park/Crowd/RavidoduzsNPCManager.h"
#include "game/Views/UIManager.h"
#include "services/master/analytics/Analytics.h"

namespace Hearthlings::SocialActivity {

REGISTER(Hearthlings::SocialActivity::SocialActivityPlace)
REGISTER(Hearthlings::SocialActivity::SocialActivity)

// ---- one seat ----

void SocialActivityPlace::SettedRavidoduz(Ref<Ravidoduz> who) {
    // Runs when the seat is given and when it is freed, so the puff of the previous change never
    // lasts into the next one.
    if (particleSystem) {
        particleSystem->Stop();
        particleSystem->GetEntity().SetActive(false);
        particleSystem = nullptr;
    }
    ravidoduz = who;
    // Freeing the seat does not detach the body from it; TryDeactivate does that afterwards.
    if (!who) return;
    Entity& body = who->GetEntity();
    // The parent comes first, because the zero position and turn below are relative to it. The
    // effect comes last, so that it appears where the body now sits.
    body.SetParent(interactPlace ? interactPlace : EntityRef());
    body.SetLocalPosition(Vec3(0));
    body.SetLocalRotation(NO_TURN);
    particleSystem =
        EffectsSystem::EffectsManager::Instance()->ActivateEffect(appearEffectType, body.Position(), body.Rotation());
}

// ---- who sits where ----

bool SocialActivity::Sits(const Ref<Ravidoduz>& who) const {
    return std::any_of(settedRavidoduzs.begin(), settedRavidoduzs.end(),
                       [&](const Seated& one) { return one.who == who; });
}

// Null when every place is taken or missing. The order of `places` decides who sits where, so the
// player, who is seated first, gets the first free one.
Ref<SocialActivityPlace> SocialActivity::FindFreePlace() const {
    const auto* const free =
        FindFirst(places, [](const Ref<SocialActivityPlace>& place) { return place && !place->IsPlaceTaken(); });
    return free ? *free : nullptr;
}

// A place that is passed in is used without asking whether it is taken, so the caller has to
// choose a free one, as Recruit does.
bool SocialActivity::TryActivate(Ref<Ravidoduz> ravidoduz, Ref<SocialActivityPlace> socialActivityPlace) {
    if (places.empty() || !ravidoduz) return false;
    if (const Ref<RavidoduzsNPCManager> crowd = RavidoduzsNPCManager::Current()) {
        crowd->StopCirculation();
        crowd->StopGrouping();
    }
    const Ref<SocialActivityPlace> place = socialActivityPlace ? socialActivityPlace : FindFreePlace();
    if (!place) return false;
    ravidoduz->characterController->SetEnabled(false);
    // Counts as success but adds no second entry, because TryDeactivate removes just one entry for
    // each call.
    if (Sits(ravidoduz)) {
        Log::Error(this, "Ravidoduz " + ravidoduz->Name() + " already setted in activity");
        return true;
    }
    settedRavidoduzs.push_back({ravidoduz, place});
    place->SettedRavidoduz(ravidoduz);
    if (sitClip) ravidoduz->PlayEmoji(sitClip, true, true);
    return true;
}

bool SocialActivity::TryDeactivate(Ref<Ravidoduz> ravidoduz) {
    const auto found = std::find_if(settedRavidoduzs.begin(), settedRavidoduzs.end(),
                                    [&](const Seated& one) { return one.who == ravidoduz; });
    if (found == settedRavidoduzs.end()) return false;
    // Copied before the erase, which makes `found` invalid.
    const Ref<SocialActivityPlace> place = found->place;
    settedRavidoduzs.erase(found);
    if (place) place->SettedRavidoduz(nullptr);
    ravidoduz->GetEntity().SetParent(nullptr);
    const Ref<RavidoduzNPC> visitor = dynamic_cast<RavidoduzNPC*>(ravidoduz.Get());
    // The entry is already gone here, so if this led back into TryDeactivate for the same visitor,
    // that call would find nothing and return false.
    if (visitor && visitor->social) visitor->social->Break();
    if (!completeInteractPoints.empty()) {
        ravidoduz->PutAt(completeInteractPoints[size_t(nextCompletePoint)]);
        // With three points the characters are put at 0, 1, 2 and then 0 again, so that those who
        // leave one after another do not stand in one spot.
        nextCompletePoint = (nextCompletePoint + 1) % int(completeInteractPoints.size());
        // Only for a character that is no visitor, and only after PutAt, so that the camera starts
        // from the new position.
        if (turnTheCharacterAwayFromActivity() && !visitor && cameraController) cameraController->Reset();
    }
    ravidoduz->characterController->SetEnabled(true);
    ravidoduz->StopEmoji();
    return true;
}

void SocialActivity::UnseatAll() {
    // A copy, because TryDeactivate erases from the list while this loop runs.
    const std::vector<Seated> all = settedRavidoduzs;
    for (const Seated& one : all)
        if (one.who) TryDeactivate(one.who);
    // Removes the entries that the loop skipped because their character is gone.
    settedRavidoduzs.clear();
}

// ---- the player's ride ----

void SocialActivity::Activate(Ref<Ravidoduz> ravidoduz) {
    // The player is seated before Recruit runs, so visitors can only get what is left. When this
    // fails, nothing is forbidden and no button changes.
    if (!TryActivate(ravidoduz, nullptr)) return;
    // The camera also returns to this angle by itself, because from others the ride may hide the player.
    if (cameraController) cameraController->Reset(cameraAside, cameraFarther);
    Recruit();
    Activated();
}

void SocialActivity::Recruit() {
    const Ref<RavidoduzsNPCManager> crowd = RavidoduzsNPCManager::Current();
    if (!crowd) return;
    const int others = int(places.size()) - 1;
    // The upper bound is excluded: with 4 places and a minimum of 1, `others` is 3 and 1 or 2
    // visitors are invited. The inner minimum keeps the lower bound from exceeding the seats that
    // remain.
    int wanted = Random::Range(std::min(minimalActiveNPCCount, others), others);
    std::vector<Ref<RavidoduzNPC>> visitors = crowd->GetSpawnedNPCs();
    Utils::Shuffle(visitors);
    for (const Ref<SocialActivityPlace>& place : places) {
        if (!place || place->IsPlaceTaken()) continue;
        // Searches from the front for each place, so it relies on ForceSet making the social
        // behaviour the current one. Otherwise the same visitor would be found for the next place
        // too.
        const auto* const free = FindFirst(visitors, [](const Ref<RavidoduzNPC>& one) {
            return one && one->social && one->currentBehaviour != one->social;
        });
        if (!free) return;
        (*free)->social->ForceSet(this, place);
        if (--wanted == 0) return;
    }
}

void SocialActivity::Forbid(bool on) {
    const Ref<GameActionsManager> shared = GameActionsManager::Instance();
    GameAction::Forbid({playerMovement, playEmoji, startCompetition, shared ? shared->showAds : nullptr}, this, on);
}

void SocialActivity::Activated() {
    using namespace Corvale::Master;
    Forbid(true);
    ShowWayOff(true);
    active = true;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, analyticsKey, analyticsKeyVal);
}

void SocialActivity::OnFrame() {
    // Asked outside the condition below, so that the button is polled on every frame and not only
    // while the player rides.
    const bool wantsOff = stop.IsReleased();
    if (active && wantsOff) CancelActivity();
    OnUpdate();
    // Equal values mean that the entity is in the wrong state: hidden while somebody sits, or
    // shown while nobody does. SetActive is thus called only on a change.
    if (whileUsed && whileUsed->ActiveSelf() == IsFreeSocialActivity()) whileUsed->SetActive(!IsFreeSocialActivity());
}

// Visitors keep their seats, so the ride may still be in use after the player has left.
void SocialActivity::CancelActivity() {
    if (const Ref<RavidoduzsNPCManager> crowd = RavidoduzsNPCManager::Current()) TryDeactivate(crowd->player);
    Finished();
}

void SocialActivity::Finished() {
    active = false;
    Finalize();
    if (const Ref<RavidoduzsNPCManager> crowd = RavidoduzsNPCManager::Current()) {
        crowd->StartCirculation();
        crowd->StartGrouping();
    }
    // Last, so that a derived ride finds the player's turn completely wound up.
    OnFinished();
}

void SocialActivity::Finalize() {
    Forbid(false);
    ShowWayOff(false);
}

void SocialActivity::ShowWayOff(bool on) {
    const Ref<UIManager> views = UIManager::Instance();
    for (const char* button : {"Jump", "Movement", "Wheel"}) views->SetButtonState(button, !on);  // forbidden here
    views->SetButtonState("StopSocialActivity", on);
}

void SocialActivity::OnDestroyed() {
    // The next scene sets its own buttons but not the stick, so that must be shown again.
    if (active && UIManager::HasInstance()) UIManager::Instance()->SetButtonState("Movement", true);
    // Finalize does not run when the ride is destroyed under the player, so the ban is lifted
    // here.
    Forbid(false);
}

}  // namespace Hearthlings::SocialActivity

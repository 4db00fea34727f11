#include "game/Park/Competitions/Race.h"

#include <algorithm>

#include "game/Common/Utils.h"
#include "game/Sound/SoundManager.h"

REGISTER(RaceChartLine)
REGISTER(RavidoduzsRaceManager, CompetitionManager)

void RaceChartLine::Set(const std::string& name, int place, bool player) {
    const bool hasIcon = place < int(placeIcons.size());
    playerOutline->SetActive(player);
    lblPlace->text = std::to_string(place + 1);
    lblPlace->GetEntity().SetActive(!hasIcon);
    lblName->text = name;
    if (hasIcon) icnPlace->picture = placeIcons[size_t(place)];
    icnPlace->GetEntity().SetActive(hasIcon);
}

void RavidoduzsRaceManager::UpdatePlaces() {
    Rank(racers);
    for (size_t i = 0; i < placeLines.size(); ++i) {
        placeLines[i]->GetEntity().SetActive(i < racers.size());
        if (i < racers.size()) placeLines[i]->Set(racers[i].LocalizedName(), int(i), racers[i].racer == player);
    }
}

void RavidoduzsRaceManager::OnStartRace() {
    for (const Ref<RaceCheckpoint>& ring : generatedPoints) ring->Paint(lastColor);
    UpdatePlaces();
}

void RavidoduzsRaceManager::CheckPoint(Ref<RaceCheckpoint> checkpoint, Ref<Ravidoduz> ravidoduz) {
    CompetitionManager::CheckPoint(checkpoint, ravidoduz);
    const RacerData* const racer = GetRacerData(ravidoduz);
    if (!racer) return;
    if (racer->racer == player) {
        if (collectSFX) SoundManager::Instance()->PlaySound(collectSFX, false, nullptr, 0.6f);
        checkpoint->ShowTaken();
        const int passed = int(racer->collected.size());
        if (passed == numCheckpoints - 1)
            for (const Ref<RaceCheckpoint>& ring : generatedPoints)
                if (ring->GetEntity().ActiveSelf()) ring->Paint(lastColor);
        if (passed == numCheckpoints) checkpoint->Paint(normalColor);
    } else if (racer->raceBehaviour) {
        racer->raceBehaviour->CheckPoint(checkpoint);
    } else {
        Log::Error(ravidoduz.Get(), "No beahaviur " + Log::NameOf(ravidoduz.Get()));
    }
    UpdatePlaces();
}

void RavidoduzsRaceManager::Finish(Ref<Ravidoduz> ravidoduz) {
    const bool isPlayer = ravidoduz == player;
    const bool othersRun = std::any_of(racers.begin(), racers.end(), [&](const RacerData& one) {
        return one.racer != player && int(one.collected.size()) < numCheckpoints;
    });
    if (othersRun && !isPlayer) return ReturnToStart(ravidoduz);
    if (finishSFX && !(endRaceMenu && endRaceMenu->IsShown())) SoundManager::Instance()->PlaySound(finishSFX);
    Decide();
    if (!isPlayer) ReturnToStart(ravidoduz);
    const auto hasAll = [&](const RacerData& one) { return int(one.collected.size()) >= numCheckpoints; };
    const bool isFirst = std::count_if(racers.begin(), racers.end(), hasAll) == 1;
    if (isPlayer && isFirst && cheerClip) ravidoduz->ShowGesture(cheerClip, false, false);
}

void RavidoduzsRaceManager::OnFinishGame() {
    const RacerData* const own = GetRacerData(player);
    Utils::SendAnalytics("qr_competitions>qr_race_info>qr_race_ring_count>qr_race_ring_" +
                         std::to_string(own ? own->collected.size() : 0));
}

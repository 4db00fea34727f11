/*
 * Takes a competition from the entry window through the countdown and the race to the results, and
 * then restores the park. `phase` holds the state: it goes from Idle through Countdown to Running,
 * then to Done once a derived class calls `Decide`, or to Interrupted when the player stays out of
 * the zone too long, and `FinishGame` sets it back to Idle. Checkpoints report to `CheckPoint`,
 * which counts them in `racers` and calls the virtual `Finish` when a racer has them all.
 * `OnFrame` drives the zone check and the delay before the results, while the countdown and the
 * interruption are routines. What `StartRace` forbids or hides must be undone in `FinishGame`, and
 * in `OnDestroyed` if the player leaves early.
 */
#include "game/Park/Competitions/CompetitionManager.h"

#include <algorithm>
#include <cmath>

#include "game/Actions/GameActionsManager.h"
#include "game/Common/SceneObject.h"
#include "game/Common/Utils.h"
#include "game/Markers/TutorialManager.h"
#include "game/Park/Crowd/RavidoduzsNPCManager.h"
#include "game/Sound/SoundManager.h"
#include "game/Views/UIManager.h"

REGISTER(CompetitionManager)
REGISTER(RaceStarter, Interactable)

static void SetShown(const auto& part, bool on) {
    if (!part) return;
    // An entity is switched itself. A component such as a label has no `SetActive`, so the entity
    // that it sits on is switched instead.
    if constexpr (requires { part->SetActive(on); })
        part->SetActive(on);
    else
        part->GetEntity().SetActive(on);
}

void CompetitionManager::Check(ContentCheck& check) const {
    check.Needs(checkpointTemplate, "checkpointTemplate");
    // With 0 a racer's count would go from 0 straight to 1 and never equal `numCheckpoints` in
    // `CheckPoint`, so nobody could finish.
    check.AtLeast(numCheckpoints, 1, "numCheckpoints");
}

void CompetitionManager::OnStart() {
    likesInfo = SceneObject::Find<LikesInfo>();
    menu = UIManager::Instance()->GetView<StartRaceMenu>();
    SoundManager::Instance()->onStateChanged.Add(this, &CompetitionManager::VolumeStateChanged);
    if (!endRaceMenu) return;
    // Closing the results window is what ends a competition that has been decided.
    endRaceMenu->onClose.Add(this, &CompetitionManager::FinishGame);
    endRaceMenu->GiveWaitingPrize();
}

// ---- entry ----

void CompetitionManager::ShowStartMenu() {
    if (!menu) return;
    // Removes subscriptions left from an earlier opening, so that one press cannot call
    // `StartRace` twice.
    MenuClosed();
    menu->onGoBackPressed.Add(this, &CompetitionManager::MenuClosed);
    menu->OnStartRace.Add(this, &CompetitionManager::StartRace);
    menu->Set(titleKey, descrKey, icon);
    if (menu->adButton) {
        menu->adButton->placement = rewardPlacement;
        menu->adButton->adAnalyticsKey = adAnalKey;
        menu->adButton->tickestsAnalyticsKey = ticketAnalKey;
    }
    UIManager::Instance()->Show<StartRaceMenu>();
}

void CompetitionManager::MenuClosed() {
    if (!menu) return;
    menu->onGoBackPressed.RemoveAll(this, &CompetitionManager::MenuClosed);
    menu->OnStartRace.RemoveAll(this, &CompetitionManager::StartRace);
}

// ---- start ----

std::vector<Ref<Ravidoduz>> CompetitionManager::ChooseRacers() const {
    constexpr size_t MOST = 5;
    const Ref<RavidoduzsNPCManager> crowd = RavidoduzsNPCManager::Current();
    std::vector<Ref<RavidoduzNPC>> candidates = crowd ? crowd->GetSpawnedNPCs() : std::vector<Ref<RavidoduzNPC>>();
    // Visitors on a ride can only take part if the ride lets them go.
    std::erase_if(candidates, [](const Ref<RavidoduzNPC>& npc) {
        // `Deactivate` is called for each busy visitor, even one that the draw below then leaves
        // out.
        return !npc || (npc->social && npc->social->Busy() && !npc->social->Deactivate());
    });
    Utils::Shuffle(candidates);
    const size_t field = std::min(slots.size(), MOST);
    // One place is kept for the player: 8 slots give a field of 5 and at most 4 visitors, 3 slots
    // give at most 2. `StartRace` has refused empty `slots`, so the unsigned `field - 1` cannot
    // wrap round.
    if (candidates.size() > field - 1) candidates.resize(field - 1);
    Log::Info("Num npcs " + std::to_string(field) + " " + std::to_string(candidates.size()));
    std::vector<Ref<Ravidoduz>> chosen(candidates.begin(), candidates.end());
    chosen.push_back(player);
    Log::Info("Num players " + std::to_string(chosen.size()));
    // Shuffled again because the player was added last and would otherwise always get the last
    // slot.
    Utils::Shuffle(chosen);
    return chosen;
}

void CompetitionManager::PutOnStart(const std::vector<Ref<Ravidoduz>>& chosen) {
    racers.clear();
    bool hasSmartOne = false;
    for (int i = 0; i < int(chosen.size()); ++i) {
        const Ref<Ravidoduz>& racer = chosen[size_t(i)];
        const Ref<QB_Race> behaviour = racer->GetInChildren<QB_Race>();
        // The index is both start slot and first place. `Rank` renumbers the place later, but the
        // slot stays, so that `ReturnToStart` can find it.
        racers.push_back({racer, i, i, {}, behaviour, racer->interfaceName()});
        if (behaviour) {
            // Only the first `numCheckpoints` are in use; the list may be longer if an earlier
            // competition needed more. It must hold at least that many, so `Generate` has to run
            // first.
            behaviour->points.insert(behaviour->points.end(), generatedPoints.begin(),
                                     generatedPoints.begin() + numCheckpoints);
            behaviour->gameStarted = false;
            behaviour->moveSpeed = visitorSpeed;
            // Exactly one visitor is the smart one: the first with a race behaviour in the
            // shuffled order.
            behaviour->smart = !hasSmartOne;
            hasSmartOne = true;
        }
        racer->PutAt(slots[size_t(i)]);
        if (readyClip) racer->ShowGesture(readyClip, true, true);
        Log::Info(racer.Get(), "Set " + Log::NameOf(racer.Get()) + Format(" {0}", slots[size_t(i)]->Position()));
    }
}

void CompetitionManager::SwitchHud(bool on) {
    for (const char* group : {"LeftButtons", "RightButtons"}) SetShown(SceneObject::Find<Entity>(group), on);
    if (likesInfo) likesInfo->disable = !on;
}

static Ref<GameAction> Adverts() {
    const Ref<GameActionsManager> actions = GameActionsManager::Instance();
    return actions ? actions->showAds : nullptr;
}

void CompetitionManager::StartRace() {
    using namespace Corvale::Master;
    // Unsubscribes before the checks below, so that a refused start leaves no subscription behind
    // either.
    MenuClosed();
    if (phase != Phase::Idle || !player || slots.empty()) return;
    phase = Phase::Countdown;
    // Stays forbidden until `FinishGame` or `OnDestroyed` lifts it, with the same `this` as the
    // key.
    GameAction::Forbid({Adverts()}, this, true);
    interruptionTimer = doneTimer = 0;
    if (const Ref<RavidoduzsNPCManager> crowd = RavidoduzsNPCManager::Current()) {
        crowd->StopCirculation();
        crowd->StopGrouping();
    }
    const std::vector<Ref<Ravidoduz>> chosen = ChooseRacers();
    Generate();
    PutOnStart(chosen);
    SwitchHud(false);
    OnStartRace();
    if (cameraController) cameraController->Reset();
    // Lifted by `Go` at the start signal, not by `FinishGame`.
    if (playerMovement) playerMovement->AddForbidder(this);
    SetShown(canvas, true);
    if (paySFX) SoundManager::Instance()->PlaySound(paySFX);
    StartRoutine(Countdown());
    if (startCompetition) startCompetition->AddForbidder(this);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, analyticsKey, analyticsKeyVal);
}

Routine CompetitionManager::Countdown() {
    // Cut down to a whole number this shows 3, 2 and 1 for about a second each. It starts just
    // under 4 so that a 4 never appears.
    float timer = 3.99f;
    SetShown(lblCountdown, true);
    if (coundownSFX) SoundManager::Instance()->PlaySound(coundownSFX);
    while (timer > 1) {
        timer -= Time::Delta();
        // The last step of the loop takes the timer below 1, which would show a 0 for a frame
        // without the lower bound.
        if (lblCountdown) lblCountdown->text = std::to_string(std::max(int(timer), 1));
        co_await NextFrame();
    }
    // The race already runs while the start word is shown for the remaining second.
    Go();
    if (lblCountdown) lblCountdown->text = Translations::Get("UI/qr_race_start", "GO!");
    while (timer > 0) {
        timer -= Time::Delta();
        co_await NextFrame();
    }
    // `WatchZone` uses the same label for its own countdown. If the player has left the zone in
    // the meantime, the label must stay.
    if (!lblWarning || !lblWarning->GetEntity().ActiveSelf()) SetShown(lblCountdown, false);
    // The race may have been decided during that last second; then its music no longer starts.
    if (phase == Phase::Running) StartMusic();
}

void CompetitionManager::Go() {
    for (const RacerData& one : racers) {
        if (one.racer && readyClip) one.racer->StopEmoji();
        if (!one.raceBehaviour) continue;
        one.raceBehaviour->gameStarted = true;
        one.raceBehaviour->collectedPoints.clear();
    }
    if (playerMovement) playerMovement->RemoveForbidder(this);
    phase = Phase::Running;
}

// ---- its music ----

void CompetitionManager::StartMusic() {
    const Ref<SoundManager> sounds = SoundManager::Instance();
    if (!mainThemeSFX) return;
    raceThemeID = sounds->PlaySound(mainThemeSFX, true);
    // Needs the ID from the line above, and sets the volume at once instead of at the next change
    // of the settings. Music at 0.8 and a theme volume of 0.5 give 0.4.
    VolumeStateChanged();
    sounds->QuietMusic(this, 0, 0.5f);
    if (const Playback* const music = sounds->GetMusicAudio()) Log::Info(Format("Music {0}", music->Volume()));
}

void CompetitionManager::StopMusic() {
    SoundManager::Stop(raceThemeID);
    SoundManager::ReturnMusic(this);
}

void CompetitionManager::VolumeStateChanged() {
    const Ref<SoundManager> sounds = SoundManager::Instance();
    if (Playback* const theme = raceThemeID >= 0 ? sounds->GetAudio(raceThemeID) : nullptr)
        theme->SetVolume(sounds->MusicVolume() * raceThemeVolume);
}

// ---- where the checkpoints lie ----

void CompetitionManager::Generate() {
    // Makes only what is missing and reuses the rest. Each checkpoint is subscribed to once, when
    // it is made, so later competitions do not count a ring twice.
    while (int(generatedPoints.size()) < numCheckpoints) {
        const Ref<RaceCheckpoint> made = CloneOf(checkpointTemplate, EntityRef());
        made->cam = cameraController ? cameraController->EntityRef() : nullptr;
        made->OnCheckpointReached.Add(this, &CompetitionManager::CheckPoint);
        generatedPoints.push_back(made);
    }
    std::vector<Ref<Entity>> spots = posiblePlacePoints;
    Utils::Shuffle(spots);
    std::vector<Vec3> placed;
    int failures = 0;
    for (int i = 0; i < int(generatedPoints.size()); ++i) {
        const Ref<RaceCheckpoint>& checkpoint = generatedPoints[size_t(i)];
        if (i >= numCheckpoints) {
            checkpoint->GetEntity().SetActive(false);
            continue;
        }
        // Each prepared spot is used once, in random order. With 3 spots and 5 checkpoints, the
        // last 2 are placed at random.
        if (!spots.empty()) {
            placed.push_back(spots.front()->Position());
            checkpoint->GetEntity().SetPlace(placed.back(), spots.front()->Rotation());
            spots.erase(spots.begin());
        } else {
            PlaceAtRandom(checkpoint, placed, failures);
        }
        checkpoint->GetEntity().SetActive(true);
        checkpoint->VisibleState(true);
        if (!showMarkers) continue;
        const Ref<Entity> place = checkpoint->EntityRef();
        TutorialManager::Instance()->CreateAnimationMarker(place, markerShift, markerSprites, false, true);
        markers.push_back(checkpoint);
    }
}

void CompetitionManager::PlaceAtRandom(const Ref<RaceCheckpoint>& checkpoint, std::vector<Vec3>& placed,
                                       int& failures) const {
    constexpr float APART = 10;  // metres
    const Vec3 middle = center ? center->Position() : GetEntity().Position();
    for (;; ++failures) {
        const Vec2 drawn = Random::InCircle();
        // The sign of the second coordinate is dropped, so that points lie only on the negative z
        // side of the middle. With a radius of 50, a draw of (0.5, 0.6) or (0.5, -0.6) gives 25
        // along x and -30 along z.
        const Vec3 wanted = middle + Vec3(drawn.x * radius, 0, -std::abs(drawn.y * radius));
        Vec3 place;
        const bool isGood =
            VisitorWay::Ground(wanted, place) &&
            std::none_of(placed.begin(), placed.end(), [&](Vec3 other) { return glm::distance(other, place) < APART; });
        if (isGood) placed.push_back(place);
        if (isGood) return checkpoint->GetEntity().SetPosition(place);
        // Bad draws add up over all checkpoints of one `Generate`. After 100 of them, the next bad
        // one is taken as it is, without regard to ground or distance, so that the loop ends even
        // where there is no room.
        if (failures < 100) continue;
        failures = 0;
        return checkpoint->GetEntity().SetPosition(wanted);
    }
}

void CompetitionManager::Unpoint(const Ref<RaceCheckpoint>& checkpoint) {
    const Ref<TutorialManager> signs = TutorialManager::Instance();
    // The sign is removed only if one was listed, so calling this again does no harm. Do not pass
    // a reference to an element of `markers`: the erase would change it before it is used here.
    // The loops that empty the list therefore pass a copy.
    if (std::erase(markers, checkpoint) && signs && checkpoint)
        signs->UnpointAnimationObject(checkpoint->EntityRef(), false);
}

// ---- while it runs ----

RacerData* CompetitionManager::GetRacerData(const Ref<Ravidoduz>& ravidoduz) {
    // Null for somebody who does not take part. The pointer goes into `racers`, so do not keep it
    // across `Rank` or a clear.
    return FindFirst(racers, [&](const RacerData& one) { return one.racer == ravidoduz; });
}

void CompetitionManager::Rank(std::vector<RacerData>& racers) {
    std::stable_sort(racers.begin(), racers.end(), [](const RacerData& a, const RacerData& b) {
        // A tie goes to whoever was ahead at the last ranking. If second place draws level at 2
        // checkpoints it stays second, and passes only with a third.
        return a.collected.size() != b.collected.size() ? a.collected.size() > b.collected.size() : a.place < b.place;
    });
    for (size_t i = 0; i < racers.size(); ++i) racers[i].place = int(i);
}

void CompetitionManager::CheckPoint(Ref<RaceCheckpoint> checkpoint, Ref<Ravidoduz> ravidoduz) {
    if (ravidoduz == player) Unpoint(checkpoint);  // the player may still need a ring that others have taken
    RacerData* const racer = GetRacerData(ravidoduz);
    // Since no checkpoint counts twice, the count meets `numCheckpoints` once and `Finish` is
    // called once for each racer.
    if (!racer || phase == Phase::Interrupted || Contains(racer->collected, checkpoint)) return;
    racer->collected.push_back(checkpoint);
    if (racer->raceBehaviour) racer->raceBehaviour->collectedPoints.push_back(checkpoint);
    // Comes last because `Finish` may lead to `Decide`, which sorts `racers` and leaves `racer`
    // pointing at somebody else.
    if (int(racer->collected.size()) == numCheckpoints) Finish(ravidoduz);
}

void CompetitionManager::OnFrame() {
    if (doneTimer > 0) {
        SetShown(doneMessage, true);
        doneTimer -= Time::Delta();
        // The timer is now 0 or less, which means off, so the results open only once.
        if (doneTimer <= 0) ShowEndMenu();
    }
    if (IsRunning()) WatchZone();
}

bool CompetitionManager::IsOutsideZone() const {
    constexpr float EDGE = 0.1f;  // metres
    if (doneMessage && doneMessage->ActiveSelf()) return false;
    const Vec3 place = player->GetEntity().Position();
    // Inside a zone the closest point is the place itself, at distance 0. One zone is enough;
    // without any, the player counts as outside.
    return std::none_of(competitionZones.begin(), competitionZones.end(), [&](const Ref<Collider>& zone) {
        return zone && glm::distance(zone->ClosestPoint(place), place) < EDGE;
    });
}

void CompetitionManager::ShowWarning(bool on) {
    SetShown(lblWarning, on);
    SetShown(blackBack, on);
    SetShown(lblCountdown, on);
}

void CompetitionManager::WatchZone() {
    constexpr float PATIENCE = 10;  // seconds
    const bool isOutside = player && IsOutsideZone();
    // Coming back for a single frame gives the player the full time again.
    interruptionTimer = isOutside ? interruptionTimer + Time::Delta() : 0;
    // Adding 0.9 before cutting off makes it begin with 10: after 0.5 seconds it shows 10, after 1
    // second 9, after 9 seconds 1.
    if (isOutside && lblCountdown) lblCountdown->text = std::to_string(int(PATIENCE + 0.9f - interruptionTimer));
    // Switches only on a change; otherwise it would hide the start word in the first frame of the
    // race.
    if (lblWarning && lblWarning->GetEntity().ActiveSelf() != isOutside) ShowWarning(isOutside);
    if (interruptionTimer > PATIENCE) Interrupt();
}

void CompetitionManager::Interrupt() {
    Log::Info(this, "Interrupt");
    // Ends `IsRunning`, so `WatchZone` stops and cannot interrupt a second time.
    phase = Phase::Interrupted;
    doneTimer = 0;  // keeps the results from being shown
    StartRoutine(Interruption());
    Utils::SendAnalytics(interruptAnalKey);
}

Routine CompetitionManager::Interruption() {
    // Must come before the lines below, because it also hides `blackBack`, which is needed again
    // at once.
    ShowWarning(false);
    SetShown(lblInterrupted, true);
    SetShown(blackBack, true);
    AWAIT(Seconds(1));
    FinishGame();
}

// ---- the end ----

void CompetitionManager::Decide() {
    constexpr float MESSAGE_SECONDS = 3;
    // Set first, so that `WatchZone` no longer runs and cannot bring back the warning that is
    // hidden below.
    phase = Phase::Done;
    doneTimer = MESSAGE_SECONDS;
    WriteResults();  // also saves the prize, in case the player quits before the results are shown
    ShowWarning(false);
    FreeNPCs();
}

void CompetitionManager::FreeNPCs() {
    for (const RacerData& one : racers) {
        // A body that is switched on again checks what it stands on.
        if (one.racer && one.racer->characterController->Enabled()) {
            one.racer->characterController->SetEnabled(false);
            one.racer->characterController->SetEnabled(true);
        }
        if (!one.raceBehaviour) continue;
        // `PutOnStart` appends to this list, so it has to be empty before the next competition.
        // `FinishGame` calls this method a second time, which finds nothing left to clear.
        one.raceBehaviour->points.clear();
        one.raceBehaviour->gameStarted = one.raceBehaviour->waitForEnd = false;
        if (cheerClip) one.racer->StopEmoji();
    }
}

void CompetitionManager::ReturnToStart(const Ref<Ravidoduz>& ravidoduz) {
    const RacerData* const racer = GetRacerData(ravidoduz);
    if (!racer) return;
    // Uses the slot from the start, since `place` changes with every ranking.
    ravidoduz->PutAt(slots[size_t(racer->startSlot)]);
    if (!racer->raceBehaviour) return;
    racer->raceBehaviour->Stop();
    racer->raceBehaviour->waitForEnd = true;
    if (cheerClip) ravidoduz->ShowGesture(cheerClip, false, true);
}

void CompetitionManager::ShowEndMenu() {
    for (const char* stick : {"Movement", "Look"})
        if (const Ref<Thumbstick> held = SceneObject::Find<Thumbstick>(stick)) held->Release();
    // Without the window there is no `onClose` to call `FinishGame`, so the park is restored right
    // away.
    if (!endRaceMenu) return FinishGame();
    endRaceMenu->Show();
    Utils::SendAnalytics("qr_competitions>qr_race_info>qr_race_place>qr_race_place_" + std::to_string(WriteResults()));
}

int CompetitionManager::WriteResults() {
    Rank(racers);
    int place = 0;
    // Without a results window nothing is written and the returned place is 0.
    for (size_t i = 0; i < racers.size() && endRaceMenu; ++i) {
        const bool isPlayer = racers[i].racer == player;
        endRaceMenu->SetResults(int(i), racers[i].LocalizedName(), isPlayer);
        if (isPlayer) place = int(i) + 1;
    }
    return place;
}

void CompetitionManager::FinishGame() {
    Log::Info(this, "[King] Finish game");
    StopMusic();
    doneTimer = 0;
    for (const Ref<Entity>& part : {doneMessage, canvas, blackBack}) SetShown(part, false);
    SetShown(lblInterrupted, false);
    while (!markers.empty()) Unpoint(Ref<RaceCheckpoint>(markers.back()));
    SwitchHud(true);
    FreeNPCs();
    // Called before `racers` is cleared, so that derived classes can still read the final order.
    OnFinishGame();
    racers.clear();
    for (const Ref<RaceCheckpoint>& one : generatedPoints)
        if (one) one->GetEntity().SetActive(false);
    if (const Ref<RavidoduzsNPCManager> crowd = RavidoduzsNPCManager::Current()) {
        crowd->StartCirculation();
        crowd->StartGrouping();
    }
    GameAction::Forbid({Adverts(), startCompetition}, this, false);
    phase = Phase::Idle;
}

/// The player may leave the park in the middle of a competition.
void CompetitionManager::OnDestroyed() {
    MenuClosed();
    // Movement is included because the countdown may still be running, when `Go` has not yet
    // allowed it again.
    GameAction::Forbid({playerMovement, startCompetition, Adverts()}, this, false);
    // The subscriptions and the forbidden actions are released in every case; the music, buttons
    // and signs only need it if a competition was under way.
    if (phase == Phase::Idle || Application::Quitting()) return;
    StopMusic();
    SwitchHud(true);
    while (!markers.empty()) Unpoint(Ref<RaceCheckpoint>(markers.back()));
}

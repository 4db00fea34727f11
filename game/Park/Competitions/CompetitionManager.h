#pragma once
// What race and king of the hill share: entry, start line, countdown, the zone one must not leave,
// and putting the park in order afterwards.

#include "engine/audio/AudioClip.h"
#include "game/Actions/GameAction.h"
#include "game/Park/CameraControllerTP.h"
#include "game/Park/Competitions/RaceResultMenu.h"
#include "game/Park/Competitions/StartRaceMenu.h"
#include "game/Park/LikesInfo.h"
#include "game/Park/Visitors/RavidoduzNPC.h"

struct RacerData {
    Ref<Ravidoduz> racer;
    int startSlot = 0;
    int place = 0;                               // counts from 0; at first that of the start line
    std::vector<Ref<RaceCheckpoint>> collected;  // each once
    Ref<QB_Race> raceBehaviour;                  // none for the player
};

class CompetitionManager : public Component {
public:
    /// Asks for the entry fee.
    void ShowStartMenu();
    /// It is paid.
    void StartRace();
    /// Everything as it was before. After the results, or when the player ran away.
    void FinishGame();
    METHODS(ShowStartMenu, StartRace, FinishGame)
    const std::vector<RacerData>& Racers() const { return racers; }
    /// From the start signal until it is decided or given up.
    bool IsRunning() const { return phase == Phase::Running; }

    /// More checkpoints first; equal ones keep their order.
    static void Rank(std::vector<RacerData>& racers);

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Ravidoduz> player;
    Ref<CameraControllerTP> cameraController;
    Ref<Entity> center;  // of the half disc in which checkpoints lie once the places below are used up
    float radius = 50;
    int numCheckpoints = 1;
    Ref<RaceCheckpoint> checkpointTemplate;
    std::vector<Ref<Entity>> posiblePlacePoints, slots;
    float visitorSpeed = 6;  // metres a second; the player runs 7.5, but dreams, errs and bumps into trees
    Ref<Entity> canvas, blackBack, doneMessage;
    Ref<Label> lblCountdown, lblWarning, lblInterrupted;
    Ref<GameAction> playerMovement, startCompetition;
    std::string titleKey, descrKey, icon;
    Ref<AudioClip> coundownSFX, mainThemeSFX, collectSFX, finishSFX, paySFX;
    float raceThemeVolume = 0.5f;  // against that of the music
    bool showMarkers = false;      // leads the player to each checkpoint
    std::vector<std::string> markerSprites;
    Vec3 markerShift{0};
    std::string rewardPlacement, adAnalKey = "reward_watch", ticketAnalKey = "ticket_watch";
    std::string analyticsKeyVal, analyticsKey = "qr_meta_activities";
    std::string interruptAnalKey = "qr_competitions>qr_race_info>qr_race_leave";
    std::vector<Ref<Collider>> competitionZones;
    Ref<AnimationClip> readyClip, cheerClip;  // on the start line; of whoever is through
    Ref<RaceResultMenu> endRaceMenu;
    FIELDS(player, cameraController, center, radius, numCheckpoints, checkpointTemplate, posiblePlacePoints, slots,
           visitorSpeed, canvas, blackBack, doneMessage, lblCountdown, lblWarning, lblInterrupted, playerMovement,
           startCompetition, titleKey, descrKey, icon, coundownSFX, mainThemeSFX, collectSFX, finishSFX, paySFX,
           raceThemeVolume, showMarkers, markerSprites, markerShift, rewardPlacement, adAnalKey, ticketAnalKey,
           analyticsKeyVal, analyticsKey, interruptAnalKey, competitionZones, readyClip, cheerClip, endRaceMenu)
    void Check(ContentCheck& check) const override;

protected:
    virtual void CheckPoint(Ref<RaceCheckpoint> checkpoint, Ref<Ravidoduz> ravidoduz);
    /// Has just reached all checkpoints.
    virtual void Finish(Ref<Ravidoduz> /*ravidoduz*/) {}
    virtual void ShowEndMenu();
    virtual void OnStartRace() {}
    virtual void OnFinishGame() {}
    virtual bool IsOutsideZone() const;

    /// It is decided: the done message stands for a moment, then the results come.
    void Decide();
    RacerData* GetRacerData(const Ref<Ravidoduz>& ravidoduz);
    void ReturnToStart(const Ref<Ravidoduz>& ravidoduz);
    void FreeNPCs();
    void Unpoint(const Ref<RaceCheckpoint>& checkpoint);

    std::vector<RacerData> racers;                     // the first leads
    std::vector<Ref<RaceCheckpoint>> generatedPoints;  // kept for the next competition

private:
    void MenuClosed();
    /// The answer is the player's place, from 1 on.
    int WriteResults();
    std::vector<Ref<Ravidoduz>> ChooseRacers() const;
    void PutOnStart(const std::vector<Ref<Ravidoduz>>& chosen);
    void Generate();
    void PlaceAtRandom(const Ref<RaceCheckpoint>& checkpoint, std::vector<Vec3>& placed, int& failures) const;
    Routine Countdown();
    void Go();
    void StartMusic();
    void StopMusic();
    void VolumeStateChanged();
    void WatchZone();
    void ShowWarning(bool on);
    void Interrupt();
    Routine Interruption();
    void SwitchHud(bool on);

    enum class Phase { Idle, Countdown, Running, Done, Interrupted };
    Phase phase = Phase::Idle;
    Ref<StartRaceMenu> menu;
    Ref<LikesInfo> likesInfo;
    float interruptionTimer = 0, doneTimer = 0;
    int raceThemeID = -1;
    std::vector<Ref<RaceCheckpoint>> markers;  // to which the player is led
};

/// The sign at which a competition begins.
class RaceStarter final : public Interactable {
public:
    bool Active() const override { return Enabled() && IsAllowed(); }
    void OnInteract(IInteractAbility&) override {
        if (IsAllowed() && manager) manager->ShowStartMenu();
    }

    Ref<CompetitionManager> manager;
    Ref<GameAction> startCompetition;
    FIELDS(manager, startCompetition)

private:
    bool IsAllowed() const { return !startCompetition || startCompetition->IsActionAllowed(); }
};

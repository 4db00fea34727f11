#pragma once
// What race and king of the hill share: the entry fee, the start line, the countdown, the zone that the player must not
// leave, and putting the park back in order at the end.

#include "engine/audio/AudioClip.h"
#include "engine/platform/Translations.h"
#include "game/Actions/GameAction.h"
#include "game/Park/CameraControllerTP.h"
#include "game/Park/Competitions/RaceResultMenu.h"
#include "game/Park/Competitions/StartRaceMenu.h"
#include "game/Park/LikesInfo.h"
#include "game/Park/Visitors/RavidoduzNPC.h"

struct RacerData {
    Ref<Ravidoduz> racer;
    int startSlot = 0;
    int place = 0;                               // counts from 0; at first the place on the start line
    std::vector<Ref<RaceCheckpoint>> collected;  // no checkpoint twice
    Ref<QB_Race> raceBehaviour;                  // null for the player
    // Of the name at the start: a visitor may go home and come back as somebody else while the results are shown.
    std::string nameTerm;

    std::string LocalizedName() const { return Translations::Get(nameTerm, nameTerm); }
};

class CompetitionManager : public Component {
public:
    /// Opens the window that asks for the entry fee.
    void ShowStartMenu();
    /// Begins the competition. Called when the fee has been paid.
    void StartRace();
    /// Puts the park back as it was. Called after the results, or when the player has left the zone for too long.
    void FinishGame();
    METHODS(ShowStartMenu, StartRace, FinishGame)
    const std::vector<RacerData>& Racers() const { return racers; }
    /// True from the start signal until somebody has won or the player has given up.
    bool IsRunning() const { return phase == Phase::Running; }

    /// Sorts by the number of checkpoints, most first. Racers with the same number keep their order.
    static void Rank(std::vector<RacerData>& racers);

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Ravidoduz> player;
    Ref<CameraControllerTP> cameraController;
    Ref<Entity> center;  // once `posiblePlacePoints` are used up, checkpoints lie in a half disc round this centre
    float radius = 50;
    int numCheckpoints = 1;
    Ref<RaceCheckpoint> checkpointTemplate;
    std::vector<Ref<Entity>> posiblePlacePoints, slots;
    float visitorSpeed = 6;  // metres a second; the player runs 7.5, but takes detours
    Ref<Entity> canvas, blackBack, doneMessage;
    Ref<Label> lblCountdown, lblWarning, lblInterrupted;
    Ref<GameAction> playerMovement, startCompetition;
    std::string titleKey, descrKey, icon;
    Ref<AudioClip> coundownSFX, mainThemeSFX, collectSFX, finishSFX, paySFX;
    float raceThemeVolume = 0.5f;  // relative to the volume of music in the settings
    bool showMarkers = false;      // whether signs point the player to the checkpoints
    std::vector<std::string> markerSprites;
    Vec3 markerShift{0};
    std::string rewardPlacement, adAnalKey = "reward_watch", ticketAnalKey = "ticket_watch";
    std::string analyticsKeyVal, analyticsKey = "qr_meta_activities";
    std::string interruptAnalKey = "qr_competitions>qr_race_info>qr_race_leave";
    std::vector<Ref<Collider>> competitionZones;
    Ref<AnimationClip> readyClip, cheerClip;  // for racers on the start line, and for those who have finished
    Ref<RaceResultMenu> endRaceMenu;
    FIELDS(player, cameraController, center, radius, numCheckpoints, checkpointTemplate, posiblePlacePoints, slots,
           visitorSpeed, canvas, blackBack, doneMessage, lblCountdown, lblWarning, lblInterrupted, playerMovement,
           startCompetition, titleKey, descrKey, icon, coundownSFX, mainThemeSFX, collectSFX, finishSFX, paySFX,
           raceThemeVolume, showMarkers, markerSprites, markerShift, rewardPlacement, adAnalKey, ticketAnalKey,
           analyticsKeyVal, analyticsKey, interruptAnalKey, competitionZones, readyClip, cheerClip, endRaceMenu)
    void Check(ContentCheck& check) const override;

protected:
    virtual void CheckPoint(Ref<RaceCheckpoint> checkpoint, Ref<Ravidoduz> ravidoduz);
    /// Called when that racer has reached all checkpoints.
    virtual void Finish(Ref<Ravidoduz> /*ravidoduz*/) {}
    virtual void ShowEndMenu();
    virtual void OnStartRace() {}
    virtual void OnFinishGame() {}
    virtual bool IsOutsideZone() const;

    /// To be called when the winner is certain. Shows `doneMessage` for a moment, then the results.
    void Decide();
    RacerData* GetRacerData(const Ref<Ravidoduz>& ravidoduz);
    void ReturnToStart(const Ref<Ravidoduz>& ravidoduz);
    void FreeNPCs();
    void Unpoint(const Ref<RaceCheckpoint>& checkpoint);

    std::vector<RacerData> racers;                     // sorted; the first is in the lead
    std::vector<Ref<RaceCheckpoint>> generatedPoints;  // kept for the next competition

private:
    void MenuClosed();
    /// Fills in the results. Returns the player's place, from 1.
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
    std::vector<Ref<RaceCheckpoint>> markers;  // checkpoints to which a sign points
};

/// The signboard in the park at which the player starts a competition.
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

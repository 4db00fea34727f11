#pragma once
// Steps in which the kitten's story waits: for hearts, for some seconds, for the birth, or for the player to come.

#include "game/Activities/UnlockOffer.h"
#include "game/Birth/BirthOfPetConfig.h"
#include "game/Birth/View/BirthOfPetView.h"
#include "game/Birth/View/WorldTimerView.h"
#include "game/Pets/Pet.h"
#include "game/Scenes/TriggerEventsReceiver.h"
#include "game/States/HierarchicalFSM.h"

/// Waits until the player has enough hearts for the basket to open.
class AwaitForUnlock final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float) override {}

    Ref<BirthOfPetConfig> config;
    Ref<StateTransition> transition;
    FIELDS(config, transition)

private:
    void ScoreAddedHandler(int previousScore, int currentScore);
};

/// Waits until the player has earned some more hearts. The story of each kitten begins here.
class AwaitForPregnant final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float) override {}

    Ref<HFSM::HierarchicalFSM> hfsm;
    Ref<BirthOfPetConfig> config;
    Ref<StateTransition> transition;
    FIELDS(hfsm, config, transition)

private:
    void BeginAnew();
    void StartFirstTimeIfHasProgressionTry();
    void ScoreAddedHandler(int previousScore, int currentScore);
};

class AwaitDelayStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override { transition->SetValid(false); }
    void OnStateTick(float deltaTime) override;

    float time = 10;  // seconds
    Ref<StateTransition> transition;
    std::string descriptionKey;  // what the panel says until the next task, for which the pet may have far to go
    FIELDS(time, transition, descriptionKey)

private:
    float timer = 0;
};

/// Waits for a clock that also runs while the game is closed, and that rings at the end.
class AwaitTimerStateBehaviour final : public StateBehaviour, public IBirthClock {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float deltaTime) override;
    void OfferToSkip() override { offer.Ask(Callback<bool>(this, &AwaitTimerStateBehaviour::SkipTimer)); }
    void WithdrawOffer() override { offer.CloseWindow(); }
    void SkipTimer(bool success);
    /// The end that was saved, or `seconds` from now if that cannot be right, because the text is damaged or the
    /// device's clock was set back.
    static DateTime EndOf(const std::string& saved, DateTime now, float seconds);

    Ref<HFSM::HierarchicalFSM> hfsm;
    float time = 900, alarmTime = 3;  // seconds
    std::string timerId;              // key in the blackboard
    Ref<StateTransition> transition;
    std::string skipViewId = "KittyBornSkipMenu", skipPlacement;
    FIELDS(hfsm, time, alarmTime, timerId, transition, skipViewId, skipPlacement)

private:
    void EndAt(DateTime end);
    void Ring();
    UnlockOffer offer;
    float alarmTimer = 0;
    DateTime targetDate;
    Ref<BirthOfPetView> view;
    Ref<WorldTimerView> worldTimerView;
    bool isAlarming = false;
};

/// Waits until the player is in a certain zone.
class AwaitTriggerEnterStateBehaviour : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float) override {}

    std::string triggerId;  // the zone's name
    Ref<StateTransition> transition;
    FIELDS(triggerId, transition)

protected:
    virtual void OnZoneEnterReceived() { transition->SetValid(true); }

private:
    void SomebodyIsThere(Ref<Collider> who);
    Ref<TriggerEventsReceiver> triggerEventsReceiver;
};

/// The same, but while it waits, the panel and a sign show the player the way to the mother.
class AwaitChildbirthTriggerEnterStateBehaviour final : public AwaitTriggerEnterStateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;

    std::string headerKey, descriptionKey;
    FIELDS(headerKey, descriptionKey)

protected:
    void OnZoneEnterReceived() override;

private:
    void Unpoint();
    Ref<Entity> mother;
};

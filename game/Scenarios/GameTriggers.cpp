// Triggers about time, adverts, windows and the player's progress.
#include "game/Common/SceneObject.h"
#include "game/Deliveries/DeliveryMenu.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Menus/SetPetNameMenu.h"
#include "game/Scenarios/ScenariosManager.h"
#include "game/SeasonPass/LevelUpMenu.h"
#include "game/Tutorials/ControlsTutorial.h"
#include "game/Views/UIManager.h"
#include "game/Wishes/Wish.h"
#include "services/master/ads/Ads.h"

namespace Purrwick::Scenarios {

using Corvale::Master::Ads;
using Corvale::Master::AdType;

class AlwaysTrueTrigger final : public Trigger {
    bool IsTriggered() override { return true; }
};

class CompositeTrigger final : public Trigger {
public:
    bool IsTriggered() override { return Trigger::IsTriggered(triggers, triggersType); }
    void Init() override { Each(&Trigger::Init); }
    void Release() override { Each(&Trigger::Release); }
    void Process(float deltaTime) override {
        for (const Ref<Trigger>& trigger : triggers) trigger->Process(deltaTime);
    }
    TriggersType triggersType = TriggersType::And;
    std::vector<Ref<Trigger>> triggers;
    FIELDS(triggersType, triggers)

private:
    void Each(void (Trigger::*call)()) const {
        for (const Ref<Trigger>& trigger : triggers) (*trigger.*call)();
    }
};

/// Triggered some real seconds after the step has begun to wait.
class TimerTrigger final : public Trigger {
public:
    void ResetTrigger() { timer = 0, isTriggered = false; }
    bool IsTriggered() override { return isTriggered; }
    void Init() override { ResetTrigger(); }
    void Release() override { ResetTrigger(); }
    void Process(float deltaTime) override { isTriggered = isTriggered || (timer += deltaTime) >= time; }
    float time = 0;
    FIELDS(time)

private:
    float timer = 0;
    bool isTriggered = false;
};

// ---- adverts ----

/// Triggered when any advert has begun.
class AdStartedTrigger final : public Trigger {
public:
    bool IsTriggered() override { return isTriggered; }
    void Init() override {
        isTriggered = false;
        Ads::Provider().OnAdStarted.Add(this, &AdStartedTrigger::Started);
    }
    void Release() override { Ads::Provider().OnAdStarted.RemoveAll(this, &AdStartedTrigger::Started); }

private:
    void Started(AdType, const std::string&) { isTriggered = true; }
    bool isTriggered = false;
};

/// Triggered when an advert has ended, or when none has begun within `timeout` real seconds.
class AdCompletedTrigger final : public Trigger {
public:
    bool IsTriggered() override { return isTriggered; }
    void Init() override {
        isTriggered = isAdStarted = false;
        passed = 0;
        Ads::Provider().OnAdStarted.Add(this, &AdCompletedTrigger::Started);
        Ads::Provider().OnAdCompleted.Add(this, &AdCompletedTrigger::Over);
        Ads::Provider().OnAdError.Add(this, &AdCompletedTrigger::Failed);
    }
    void Release() override {
        Ads::Provider().OnAdStarted.RemoveAll(this, &AdCompletedTrigger::Started);
        Ads::Provider().OnAdCompleted.RemoveAll(this, &AdCompletedTrigger::Over);
        Ads::Provider().OnAdError.RemoveAll(this, &AdCompletedTrigger::Failed);
    }
    void Process(float deltaTime) override {
        if (!isAdStarted && (passed += deltaTime) >= timeout) isTriggered = true;
    }
    float timeout = 1;
    FIELDS(timeout)

private:
    void Started(AdType, const std::string&) { isAdStarted = true; }
    void Over(AdType, const std::string&) { isTriggered = true; }
    void Failed(AdType, const std::string&, const std::string&) { isTriggered = true; }
    bool isTriggered = false, isAdStarted = false;
    float passed = 0;
};

// ---- windows ----

template <class Window> bool IsOn(const UIManager::ViewId& id = {}) {
    const Ref<Window> window = UIManager::Instance()->GetView<Window>(id);
    return window && window->GetEntity().ActiveSelf();
}

/// Compares the story's own window for naming a pet separately.
class IsAnyMenuOpened final : public Trigger {
public:
    bool IsTriggered() override {
        return UIManager::Instance()->IsShowingSomething() == value &&
               IsOn<SetPetNameMenu>("SetPetNameMenu_Tutor") == value;
    }
    bool value = false;
    FIELDS(value)
};

class IsLevelUpMenuOpened final : public MeasuringTrigger {
    bool Measure() override { return IsOn<LevelUpMenu>(); }
};

class IsRenameMenuOpened final : public MeasuringTrigger {
    bool Measure() override { return IsOn<DeliveryMenu>() || IsOn<SetPetNameMenu>(); }
};

// ---- events since the step began to wait ----

class IsKeyboardOpened final : public Trigger {
public:
    bool IsTriggered() override { return isTriggered; }
    void Init() override {
        Events<ScenarioEvents>::AddListener(ScenarioEvents::OnKeyboardOpened, this, &IsKeyboardOpened::Opened);
    }
    void Release() override {
        Events<ScenarioEvents>::RemoveListener(ScenarioEvents::OnKeyboardOpened, this, &IsKeyboardOpened::Opened);
        isTriggered = false;
    }

private:
    void Opened(bool) { isTriggered = true; }
    bool isTriggered = false;
};

class IsPetNameChanged final : public Trigger {
public:
    bool IsTriggered() override { return isTriggered; }
    void Init() override {
        Events<GameEvents>::AddListener(GameEvents::OnPetNameChanged, this, &IsPetNameChanged::Changed);
    }
    void Release() override {
        Events<GameEvents>::RemoveListener(GameEvents::OnPetNameChanged, this, &IsPetNameChanged::Changed);
        isTriggered = false;
    }

private:
    void Changed(std::string) { isTriggered = true; }
    bool isTriggered = false;
};

// ---- progress ----

class IsControlsTutorDone final : public Trigger {
    bool IsTriggered() override { return ControlsTutorial::IsControlsTutorDone(); }
};

class IsScenarioCompleted final : public Trigger {
public:
    bool IsTriggered() override { return ScenariosManager::Instance()->IsScenarioCompleted(id); }
    std::string id;
    FIELDS(id)
};

}  // namespace Purrwick::Scenarios

#define STORY_TRIGGER(name) REGISTER(Purrwick::Scenarios::name, Purrwick::Scenarios::Trigger)
STORY_TRIGGER(AlwaysTrueTrigger)
STORY_TRIGGER(CompositeTrigger)
STORY_TRIGGER(TimerTrigger)
STORY_TRIGGER(AdStartedTrigger)
STORY_TRIGGER(AdCompletedTrigger)
STORY_TRIGGER(IsAnyMenuOpened)
STORY_TRIGGER(IsKeyboardOpened)
STORY_TRIGGER(IsPetNameChanged)
STORY_TRIGGER(IsControlsTutorDone)
STORY_TRIGGER(IsScenarioCompleted)
REGISTER(Purrwick::Scenarios::IsLevelUpMenuOpened, Purrwick::Scenarios::MeasuringTrigger)
REGISTER(Purrwick::Scenarios::IsRenameMenuOpened, Purrwick::Scenarios::MeasuringTrigger)

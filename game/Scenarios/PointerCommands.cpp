// Commands that guide the player: they turn the view, show a tapping hand, and start tutorials and other stories.
#include "game/Common/SceneObject.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Markers/TutorialManager.h"
#include "game/Player/AutoTargeting.h"
#include "game/Scenarios/Providers.h"
#include "game/Scenarios/ScenariosManager.h"
#include "game/Tutorials/ControlsTutorial.h"
#include "game/Tutorials/WishTutorialController.h"
#include "services/master/analytics/Analytics.h"

namespace Purrwick::Scenarios {

/// Base class for commands about a thing of the scene. They do nothing when there is no such thing.
class ThingCommand : public Command {
public:
    // Resolves the thing once and passes it to `Do`. This is `final`, so a derived command cannot
    // bypass the null check.
    void Execute() final {
        if (const Ref<Entity> thing = interactableProvider ? interactableProvider->GetInteractable() : nullptr)
            Do(thing);
    }
    Ref<InteractableProvider> interactableProvider;
    FIELDS(interactableProvider)

protected:
    // Called only with a thing that was found, so implementations need no null check of their own
    // for it.
    virtual void Do(const Ref<Entity>& thing) = 0;
};

class AutotargetToObjectCommand final : public ThingCommand {
    void Do(const Ref<Entity>& thing) override {
        // The view is searched anew at each run. In a scene without one, the command has no
        // effect.
        if (const Ref<AutoTargeting> view = Scenes::Find<AutoTargeting>()) view->SetTarget(thing);
    }
};

class PointTapHereCommand final : public ThingCommand {
public:
    // Handed to the manager together with the thing; zero unless the data sets it.
    Vec3 shift{0};
    std::string wishId;
    FIELDS(shift, wishId)

private:
    void Do(const Ref<Entity>& thing) override {
        TutorialManager::Instance()->PointTapHereObject(thing, shift, wishId);
    }
};
// The manager is told which thing to release, so the provider here should lead to the same thing
// as the one in the matching `PointTapHereCommand`.
class UnPointTapHereCommand final : public ThingCommand {
    void Do(const Ref<Entity>& thing) override { TutorialManager::Instance()->UnpointTapHereObject(thing); }
};

// Names its target directly by scene object id instead of using a provider, and looks it up at
// each run.
class PointUIObjectCommand final : public Command {
public:
    void Execute() override {
        TutorialManager::Instance()->PointUIObject(SceneObject::Find<Entity>(sceneObjectId), shift);
    }
    std::string sceneObjectId;
    Vec3 shift{0};
    FIELDS(sceneObjectId, shift)
};
// Needs no id, unlike its counterpart for things of the scene, because the manager's call takes no
// target.
class UnPointUIObjectCommand final : public Command {
    void Execute() override { TutorialManager::Instance()->UnpointUIObject(); }
};

class StartControlsTutorialCommand final : public Command {
    void Execute() override {
        // Found by type alone, without an id. Nothing starts when the scene has no such lesson.
        if (const Ref<ControlsTutorial> lesson = SceneObject::Find<ControlsTutorial>()) lesson->StartTutorial();
    }
};

class StartWishTutorialCommand final : public Command {
public:
    // Needs both the guide in the scene and the pet. The guide receives the pet's `WishBehaviour`,
    // which is why no wish id is passed.
    void Execute() override {
        const Ref<WishTutorialController> guide = Scenes::Find<WishTutorialController>();
        const Ref<Pet> pet = petProvider ? petProvider->GetPet() : nullptr;
        if (guide && pet) guide->StartTutorial(pet->Get<WishBehaviour>());
    }
    Ref<PetProvider> petProvider;
    std::string wishId;  // only a note for designers; the command always uses the wish that the pet has
    FIELDS(petProvider, wishId)
};

class StartScenarioCommand final : public Command {
public:
    // The new story runs beside the one that contains this command, which is not stopped. An
    // unknown id or a story that is already active is ignored. The first step of the new story is
    // already processed inside this call.
    void Execute() override { ScenariosManager::Instance()->StartScenario(id); }
    std::string id;
    FIELDS(id)
};

class SendAnalyticsCommand final : public Command {
public:
    void Execute() override {
        using namespace Corvale::Master;
        // Uses the same event name as the automatic step reports of `Scenario`, so `eventName`
        // appears among the step names and should differ from them.
        Analytics::SendEvent(AnalyticsProviderType::AppMetrica, Scenario::analyticsEventName, eventName);
    }
    std::string eventName;
    FIELDS(eventName)
};

class ShowInterstitialCommand final : public Command {
public:
    void Execute() override {
        // Only raises the game event; showing anything is up to its listeners. With `enabled` left
        // at false, the command does nothing.
        if (enabled) Events<GameEvents>::Invoke(GameEvents::OnForceInterstitialTrigger, std::string());
    }
    bool enabled = false;
    FIELDS(enabled)
};

}  // namespace Purrwick::Scenarios

// These are registered apart from the others because `LEADING_COMMAND` always names `Command` as
// the base, while the commands about things must name `ThingCommand`.
REGISTER(Purrwick::Scenarios::ThingCommand, Purrwick::Scenarios::Command)
REGISTER(Purrwick::Scenarios::AutotargetToObjectCommand, Purrwick::Scenarios::ThingCommand)
REGISTER(Purrwick::Scenarios::PointTapHereCommand, Purrwick::Scenarios::ThingCommand)
REGISTER(Purrwick::Scenarios::UnPointTapHereCommand, Purrwick::Scenarios::ThingCommand)
#define LEADING_COMMAND(name) REGISTER(Purrwick::Scenarios::name, Purrwick::Scenarios::Command)
LEADING_COMMAND(PointUIObjectCommand)
LEADING_COMMAND(UnPointUIObjectCommand)
LEADING_COMMAND(StartControlsTutorialCommand)
LEADING_COMMAND(StartWishTutorialCommand)
LEADING_COMMAND(StartScenarioCommand)
LEADING_COMMAND(SendAnalyticsCommand)
LEADING_COMMAND(ShowInterstitialCommand)

// Triggers about pets, things and what the player holds.
#include <algorithm>

#include "game/Common/SceneObject.h"
#include "game/Devices/ServingItems.h"
#include "game/Player/AutoTargeting.h"
#include "game/Scenarios/Providers.h"
#include "game/Scenarios/Trigger.h"
#include "game/Wishes/WishBehaviour.h"

namespace Purrwick::Scenarios {

class IsCanAutoTarget final : public MeasuringTrigger {
public:
    void Init() override { _autoTargeting = Scenes::Find<AutoTargeting>(); }
    void Release() override { _autoTargeting = nullptr; }
    Ref<InteractableProvider> interactableProvider;
    FIELDS(interactableProvider)

private:
    bool Measure() override {
        const Ref<Entity> thing = interactableProvider->GetInteractable();
        return _autoTargeting && thing && AutoTargeting::IsCanAutoTarget(thing, 0.9f);
    }
    Ref<AutoTargeting> _autoTargeting;
};

class IsItemInHands final : public MeasuringTrigger {
public:
    Ref<InteractableProvider> interactableProvider;
    FIELDS(interactableProvider)

private:
    bool Measure() override {
        const Ref<IItemHolder> player = SceneObject::Find<IItemHolder>("Player");
        const Ref<Item> held = player ? player->CurrentItem() : nullptr;
        return held && held->GetItemId(false) == interactableProvider->GetId();
    }
};

/// Triggered while the action button would act on a certain thing.
class IsItemSelected final : public MeasuringTrigger {
public:
    void Init() override { communicator = Scenes::Find<InteractionCommunicator>(); }
    void Release() override { communicator = nullptr; }
    Ref<InteractableProvider> interactableProvider;
    FIELDS(interactableProvider)

private:
    bool Measure() override {
        const Ref<IInteractable> active = communicator ? communicator->ActiveInterface : nullptr;
        if (!active) return false;
        const WishBehaviour* const wish = dynamic_cast<WishBehaviour*>(active.Get());
        const Ref<Item> item = wish ? wish->ChosenItem() : Ref<Item>(dynamic_cast<Item*>(active.Get()));
        return (item ? item->GetItemId(false) : active->interfaceName()) == interactableProvider->GetId();
    }
    Ref<InteractionCommunicator> communicator;
};

/// Triggered when that is another thing than at the last check.
class IsInteractableChanged final : public Trigger {
public:
    bool IsTriggered() override {
        const Ref<Entity> now = interactableProvider->GetInteractable();
        return std::exchange(lastInteractable, now) != now;
    }
    Ref<InteractableProvider> interactableProvider;
    FIELDS(interactableProvider)

private:
    Ref<Entity> lastInteractable;
};

class IsObjectActive final : public Trigger {
public:
    void Init() override { watchedObject = SceneObject::Find<Entity>(id); }
    void Release() override { watchedObject = nullptr; }
    bool IsTriggered() override { return watchedObject && watchedObject->ActiveSelf() == value; }
    bool value = false;
    std::string id;
    FIELDS(value, id)

private:
    Ref<Entity> watchedObject;
};

class IsSceneObjectsActiveTrigger final : public Trigger {
public:
    void Init() override {
        sceneObjects.clear();
        for (const std::string& id : ids) sceneObjects.push_back(SceneObject::Find<Entity>(id));
    }
    void Release() override { sceneObjects.clear(); }
    bool IsTriggered() override {
        return std::all_of(sceneObjects.begin(), sceneObjects.end(),
                           [](const Ref<Entity>& one) { return one && one->Active(); });
    }
    std::vector<std::string> ids;
    FIELDS(ids)

private:
    std::vector<Ref<Entity>> sceneObjects;
};

class IsCutsceneCompleted final : public Trigger {
public:
    void Init() override { cutscene = SceneObject::Find<Cutscene>(id); }
    void Release() override { cutscene = nullptr; }
    bool IsTriggered() override { return cutscene && cutscene->IsCompleted; }
    std::string id;
    FIELDS(id)

private:
    Ref<Cutscene> cutscene;
};

class IsPetExists final : public MeasuringTrigger {
public:
    IsPetExists() { value = true; }
    Ref<PetProvider> petProvider;
    FIELDS(petProvider)

private:
    bool Measure() override { return bool(petProvider->GetPet()); }
};

class IsWaterBottleFull final : public Trigger {
public:
    void Init() override { waterBottle = Scenes::Find<WaterBottle>(); }
    void Release() override { waterBottle = nullptr; }
    bool IsTriggered() override { return waterBottle && waterBottle->withWater(); }

private:
    Ref<WaterBottle> waterBottle;
};

// Two triggers that older stories contain. They are never triggered, because wishes come by themselves now.
class IsWishActivated final : public Trigger {
public:
    bool IsTriggered() override { return false; }
    Ref<PetProvider> petProvider;
    std::string wishId;
    FIELDS(petProvider, wishId)
};
class IsWishSatisfied final : public Trigger {
public:
    bool IsTriggered() override { return false; }
    std::string wishId;
    bool value = false;
    FIELDS(wishId, value)
};

}  // namespace Purrwick::Scenarios

#define SCENE_TRIGGER(name, base) REGISTER(Purrwick::Scenarios::name, Purrwick::Scenarios::base)
SCENE_TRIGGER(IsCanAutoTarget, MeasuringTrigger)
SCENE_TRIGGER(IsItemInHands, MeasuringTrigger)
SCENE_TRIGGER(IsItemSelected, MeasuringTrigger)
SCENE_TRIGGER(IsPetExists, MeasuringTrigger)
SCENE_TRIGGER(IsInteractableChanged, Trigger)
SCENE_TRIGGER(IsObjectActive, Trigger)
SCENE_TRIGGER(IsSceneObjectsActiveTrigger, Trigger)
SCENE_TRIGGER(IsCutsceneCompleted, Trigger)
SCENE_TRIGGER(IsWaterBottleFull, Trigger)
SCENE_TRIGGER(IsWishActivated, Trigger)
SCENE_TRIGGER(IsWishSatisfied, Trigger)

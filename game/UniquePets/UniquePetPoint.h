#pragma once
// Hidden places where special cats wait to be found.

#include "engine/physics/Physics.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/UniquePets/UniquePetAudioController.h"

/// One of the special cats.
class UniquePetConfig final : public Asset {
public:
    Ref<Entity> dummy;    // the model that waits at the hidden place
    std::string iapName;  // its product
    std::string skinId;
    FIELDS(dummy, iapName, skinId)
    void Check(ContentCheck& check) const override;
};

class UniquePetPointConfig final : public Asset {
public:
    bool isDevelopMode = false;  // for developers: the purchase is not started, only shown
    int weight = 1;              // how likely it is chosen in its group
    // Metres.
    float interactionRadius = 0.5f, viewRadius = 0.5f, soundRadius = 1;
    FIELDS(isDevelopMode, interactionRadius, viewRadius, soundRadius, weight)
    void Check(ContentCheck& check) const override { check.AtLeast(weight, 1, "weight"); }
};

/// Lets a place answer to a player who stands in its ring of light, not to one who passes beside it.
void FitZone(const Entity& place, float radius);

/// A hidden place with a special cat. The purchase starts when the player steps into the ring of light or acts on the
/// cat. The place is active only while it has a cat and its group has chosen it.
class UniquePetPoint final : public InterfaceApplyItem, public ITriggerListener {
public:
    void Initialize();
    void Spawn(const Ref<UniquePetConfig>& petConfig);
    /// To be called when the player has bought its cat.
    void BoughtHandler();

    bool IsActive() const { return isActive; }
    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool value);
    int Weight() const { return pointConfig->weight; }
    /// Skin of the cat that waits here; empty when there is none.
    std::string GetCurrentSkinId() const { return currentPetConfig ? currentPetConfig->skinId : ""; }
    void TryBuy();

    Event<> OnBought;

    bool Active() const override { return true; }
    bool IsOffer() const override { return true; }
    std::string price() const override;
    bool CanInteract(Ref<Item> item) override { return !item; }
    void OnInteract(IInteractAbility& ability) override;
    void OnTriggerEnter(Collider& other) override;

    // Set in the scene.
    Ref<UniquePetPointConfig> pointConfig;
    float additionalInteractionRadius = 0, additionalViewRadius = 0;
    Ref<Entity> highlight, dummyParent;
    Ref<UniquePetAudioController> audioController;
    FIELDS(pointConfig, additionalInteractionRadius, additionalViewRadius, highlight, dummyParent, audioController)
    void Check(ContentCheck& check) const override { check.Needs(pointConfig, "pointConfig"); }

private:
    void RefreshActivity() { GetEntity().SetActive(isActive && isEnabled); }
    void Tell(const char* how) const;

    Ref<UniquePetConfig> currentPetConfig;
    Ref<Entity> player, dummy;
    bool isActive = false, isEnabled = false;
};

/// A group of hidden places, of which only one is active at a time. Two groups avoid choosing the same place.
class RandomPetPoint final : public Component {
public:
    void Initialize();
    void SetEnabled(bool value);
    /// Chooses another place.
    void Randomize();
    bool IsSamePointEnabled(const UniquePetPoint& other) const;

    void OnDestroyed() override;

    // Set in the scene.
    std::vector<Ref<UniquePetPoint>> points;
    Ref<RandomPetPoint> otherPoint;
    std::vector<Ref<Entity>> decorations;  // shown while any place of the group has a cat
    FIELDS(points, otherPoint, decorations)
    void Check(ContentCheck& check) const override { check.Needs(otherPoint, "otherPoint"); }

private:
    void RandomizeInternal();
    void EnableRandomPoint();
    void EnablePoint(const Ref<UniquePetPoint>& point);
    void DisableCurrentPoint();
    void RefreshDecorations();
    void OnPointBought();
    bool IsPointAvailable(const Ref<UniquePetPoint>& point) const;

    Ref<UniquePetPoint> currentPoint;
    RoutineHandle randomizeRoutine;
    bool isEnabled = false;
};

#pragma once
// The telephone in the garden. The special cats call, and a player who answers can buy all of them at once.

#include "engine/physics/Physics.h"
#include "engine/ui/Label.h"
#include "game/Common/WorldSigns.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Look/Panel.h"
#include "game/UniquePets/UniquePetAudioController.h"

class Wish;

class UniquePetOfferPointConfig final : public Asset {
public:
    /// A cat that may call.
    struct CallView {
        std::string id, icon, nameLocalizationKey;  // skin, portrait, term
        FIELDS(id, icon, nameLocalizationKey)
    };
    bool isDevelopMode = false;  // for developers: the purchase is not started, only shown
    float interactionRadius = 1, viewRadius = 0.5f, soundRadius = 1;  // metres
    float activeStateTime = 15;                                       // seconds of ringing
    float activeStateBreak = 120;  // seconds since the last call after which one fulfilled wish is enough for the next
    float frequencyOfOfferChanges = 3;
    int wishCompletedForActive = 3;
    int daysWithActiveState = 2;  // it only rings on the first so many days on which the player plays
    std::vector<CallView> screens;
    FIELDS(isDevelopMode, interactionRadius, viewRadius, soundRadius, activeStateTime, activeStateBreak,
           frequencyOfOfferChanges, wishCompletedForActive, daysWithActiveState, screens)
    void Check(ContentCheck& check) const override { check.AtLeast(int(screens.size()), 1, "screens"); }
};

/// What the telephone shows: the faces of all cats in turn, or that of the caller while it rings.
class UniquePetOfferView final : public Component {
public:
    enum class ViewMode { PASSIVE, ACTIVE };
    void SetMode(ViewMode newMode);
    ViewMode CurrentViewMode() const { return mode; }
    /// Switches the telephone off for good, because the player has all special cats.
    void DestroyView();
    bool IsDisabled() const { return isDisabled; }

    void OnEnabled() override { WorldSigns::Add(face->Get<Element>()); }
    void OnDisabled() override { WorldSigns::Remove(face->Get<Element>()); }
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<UniquePetOfferPointConfig> pointConfig;
    Ref<Entity> receiver, bell;  // move these parts of the model
    Ref<Entity> notes;           // musical notes that rise while it rings
    Ref<Panel> face;             // in the bubble above
    Ref<Label> nameLabel;
    FIELDS(pointConfig, receiver, bell, notes, face, nameLabel)

private:
    void NextPassiveScreen();
    void Shake() const;

    ViewMode mode = ViewMode::PASSIVE;
    int currentPassiveScreen = 0;
    float untilNextScreen = 0;
    bool isDisabled = false;
};

/// Lets the telephone ring after some fulfilled wishes, but only on the first days of play.
class UniquePetOfferViewChanger final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<UniquePetOfferPointConfig> pointConfig;
    Ref<UniquePetOfferView> pointView;
    FIELDS(pointConfig, pointView)

private:
    /// How many days the player has played so far, today included.
    static int CountDay();
    void WishSatisfiedHandler(Ref<Wish> wish);
    Routine StartActiveState();

    RoutineHandle mainRoutine;
    int wishesComplete = 0;
    float timeSpend = 0;
};

class UniquePetOfferPoint final : public InterfaceApplyItem, public ITriggerListener {
public:
    void Initialize();
    void SetEnabled(bool value);
    /// Called when the player has bought all special cats.
    void BoughtHandler();

    bool Active() const override { return true; }
    bool IsOffer() const override { return true; }
    std::string price() const override;
    bool CanInteract(Ref<Item> item) override { return !item; }
    void OnInteract(IInteractAbility& ability) override;
    void OnTriggerEnter(Collider& other) override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<UniquePetOfferPointConfig> pointConfig;
    float additionalInteractionRadius = 0, additionalViewRadius = 0;
    Ref<Entity> highlight;
    Ref<UniquePetOfferView> offerView;
    Ref<UniquePetAudioController> audioController;
    FIELDS(pointConfig, additionalInteractionRadius, additionalViewRadius, highlight, offerView, audioController)
    void Check(ContentCheck& check) const override { check.Needs(pointConfig, "pointConfig"); }

private:
    void TryBuy();
    void RefreshActivity() { GetEntity().SetActive(isActive && isEnabled); }
    Ref<Entity> player;
    bool isActive = false, isEnabled = false;
};

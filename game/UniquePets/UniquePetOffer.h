#pragma once
// The garden telephone: special cats call, and whoever answers can have all of them at once.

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
    bool isDevelopMode = false;                                       // nothing is sold; the attempt is only seen
    float interactionRadius = 1, viewRadius = 0.5f, soundRadius = 1;  // metres
    float activeStateTime = 15;                                       // seconds of ringing
    float activeStateBreak = 120;  // seconds after which one fulfilled wish is enough
    float frequencyOfOfferChanges = 3;
    int wishCompletedForActive = 3;
    int daysWithActiveState = 2;  // of play, from the first one on
    std::vector<CallView> screens;
    FIELDS(isDevelopMode, interactionRadius, viewRadius, soundRadius, activeStateTime, activeStateBreak,
           frequencyOfOfferChanges, wishCompletedForActive, daysWithActiveState, screens)
    void Check(ContentCheck& check) const override { check.AtLeast(int(screens.size()), 1, "screens"); }
};

/// What it shows: faces in turn or, while it rings, who calls.
class UniquePetOfferView final : public Component {
public:
    enum class ViewMode { PASSIVE, ACTIVE };
    void SetMode(ViewMode newMode);
    ViewMode CurrentViewMode() const { return mode; }
    /// All have moved in: silent for good.
    void DestroyView();
    bool IsDisabled() const { return isDisabled; }

    void OnEnabled() override { WorldSigns::Add(face->Get<Element>()); }
    void OnDisabled() override { WorldSigns::Remove(face->Get<Element>()); }
    void OnFrame() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<UniquePetOfferPointConfig> pointConfig;
    Ref<Entity> receiver, bell;  // drive those parts of the model
    Ref<Entity> notes;           // rise while it rings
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

/// Lets it ring after some fulfilled wishes, on the first days of play.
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
    /// There is nothing left to sell here.
    void BoughtHandler();

    bool Active() const override { return true; }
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

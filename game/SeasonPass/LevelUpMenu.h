#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Deliveries/DeliveryCard.h"
#include "game/Deliveries/PetStage.h"
#include "game/Hud/Motions/LerpRT.h"
#include "game/SeasonPass/IVavezevi.h"
#include "game/SeasonPass/LiftedRing.h"
#include "game/Views/Menu.h"

/// Celebrates a new level that brings a new pet. The player must take or skip the pet to close the window. Then the
/// window shrinks to a truck, which drives to the card of the new delivery in the HUD.
class LevelUpMenu final : public Menu {
public:
    /// To be called before the window is shown. `showRewardButton`: the pet costs an advert, or can be skipped.
    void SetReward(Ref<PetReward> reward, Ref<IVavezevi> vavezevi, bool showRewardButton);
    /// Sets the card to which the truck drives.
    void SetDelivery(Ref<DeliveryCard> newCard);
    /// Raised when the window has closed, with the reward that it was about.
    Event<Ref<Reward>> OnClosed;

    bool canBeHidden() const override { return _canBeHidden; }
    void Initialize() override;
    void Show(Turn turn) override;

    // Set in the scene.
    Ref<ProgressionUI> progressUI;
    Ref<Entity> progressBarParent;  // the layer in which the ring, the truck and the new card fly
    Ref<PetStage> stage;            // shows the pet; may be absent
    // Seconds; the choice with an advert is offered if the pause between adverts ends within this time.
    float minTimeFromInterForAdReward = 30;
    FIELDS(progressUI, progressBarParent, stage, minTimeFromInterForAdReward)
    void Check(ContentCheck& check) const override {
        check.Needs(progressUI, "progressUI");
        check.Needs(progressBarParent, "progressBarParent");
    }

private:
    Routine Open();
    void Opened();
    void StartClosing();
    void Close();
    void CloseWithoutPet();
    void SendRewardCatAnalytics();
    Routine Close2();
    Routine CloseEmpty();
    Routine Shrink(float seconds);
    void OnTruckPosUpdate(float l);
    Ref<Element> ShowCardAbove(float secondsUntilItPopsUp) const;
    void Closed();

    Ref<Entity> window, portrait, stars, truckIcon, flyingTruckIcon;
    Ref<LerpRT> road;         // the truck's way to the new card
    Ref<Entity> noAdsButton;  // may be absent
    Ref<Button> buttonGet, buttonClose;
    Ref<AdButton> adButton;
    LiftedRing ring;
    Ref<IVavezevi> vavezevi;
    Ref<PetReward> showedReward;
    Ref<DeliveryCard> card;
    RoutineHandle clip;
    bool wasOpened = false, closing = false, _canBeHidden = true;
};

#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Deliveries/DeliveryCard.h"
#include "game/Deliveries/PetStage.h"
#include "game/Hud/Motions/LerpRT.h"
#include "game/SeasonPass/IVavezevi.h"
#include "game/SeasonPass/LiftedRing.h"
#include "game/Views/Menu.h"

/// A new level brings a friend. The window cannot be left until the player has answered; then it shrinks to a truck
/// that drives to the new card in the HUD.
class LevelUpMenu final : public Menu {
public:
    /// Before it is shown. `showRewardButton`: the pet may be had for an advert, or skipped.
    void SetReward(Ref<PetReward> reward, Ref<IVavezevi> vavezevi, bool showRewardButton);
    /// Where the truck drives to.
    void SetDelivery(Ref<DeliveryCard> newCard);
    /// The window has closed over this reward.
    Event<Ref<Reward>> OnClosed;

    bool canBeHidden() const override { return _canBeHidden; }
    void Initialize() override;
    void Show(Turn turn) override;

    // Set in the scene.
    Ref<ProgressionUI> progressUI;
    Ref<Entity> progressBarParent;           // the layer in which the ring, the truck and the new card fly
    Ref<PetStage> stage;                     // shows the pet; may be absent
    float minTimeFromInterForAdReward = 30;  // seconds that the adverts' cooldown may still have for the paid choice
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
    Ref<LerpRT> road;         // the truck's, to the new card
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

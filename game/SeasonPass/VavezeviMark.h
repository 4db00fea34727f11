#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Adverts/AdButton.h"
#include "game/Deliveries/Delivery.h"
#include "game/Look/Card.h"

/// A mark on the road: a card above the line that shows a reward and its state. The road decides when the state
/// changes.
class VavezeviMark : public Component, public IPointerClick {
public:
    /// Saved by number.
    enum class MarkState {
        NotReached,
        Reached,       // the line has reached it
        CanBeClaimed,  // the player has been shown the reward
        Claimed,       // the player has taken it; a pet is delivered next, the content of a box still costs an advert
        Delivery,
        Delivered,      // the pet is there
        CanBeRewarded,  // a pet that the player has skipped; it can be had for an advert
        Rewarded,
        Done
    };

    // ---- for the road ----
    virtual void Init(int newScore, int newCurrScore, Ref<Reward> newReward);
    /// Called when the shown score or the state has changed.
    virtual void UpdateScore(float currentScore, bool isForce);
    /// `init` is true while the road is being built.
    virtual void ApplyState(MarkState newState, bool /*init*/) { state = newState; }
    /// Whether the line must stop here until the player has taken the reward.
    virtual bool StopProgress() const { return false; }
    /// Marks outside of the window are not drawn.
    virtual void UpdateVisibility(bool visible);
    /// Called when the delivery has been made faster.
    virtual void OnAccelerated() {}
    void SetDelivery(Ref<Delivery> newDelivery) { delivery = newDelivery; }
    MarkState State() const { return state; }
    int Score() const { return score; }
    const std::string& RewardId() const { return id; }
    Ref<Reward> RewardOf() const { return reward; }
    AdButton::ButtonType ClaimedAdButtonType() const {
        return payment ? payment->LastButtonType : AdButton::ButtonType::Ad;
    }

    int Level = 0;            // the player's level at this mark
    bool youAreNext = false;  // true for the next pet on the road

    Event<Ref<VavezeviMark>> onAdWatched;       // the player has paid for the thing in a box, or for a faster delivery
    Event<Ref<VavezeviMark>> onClaimAdWatched;  // the player has paid for a pet that was skipped
    Event<Ref<VavezeviMark>> onClaimPressed;
    Event<Ref<VavezeviMark>> onTap;  // the mark is not reached yet: show what is missing

    // ---- the player ----
    /// The player has tapped the card: claims the reward, or raises `onTap` when the mark is not reached yet.
    void Tap();
    virtual void Claim();
    void OnPointerClick(PointerEvent&) override { Tap(); }

    // ---- the bubble that tells how many hearts are missing ----
    virtual bool IsHintShowing() const { return hint && hint->ActiveSelf(); }
    virtual void SetHintState(bool on);

    void OnDestroyed() override;

    // Set in the template.
    std::string hintLocKey;
    Ref<Entity> hint;
    FIELDS(hintLocKey, hint)

protected:
    virtual void OnTranslate();
    /// The text below the picture on the card.
    virtual std::string TitleText() const { return ""; }
    void Show(CardState cardState, const std::string& label = "");
    void PlaceTitle(bool hasButton) const;
    void ShowPicture(const std::string& picture);
    /// Turns the card's button into one that costs an advert or a ticket.
    void OfferForAd(const std::string& placement, const std::string& text);
    void StopOffer();
    virtual void Paid() { onAdWatched(this); }
    void InvokeClaimPressed() { onClaimPressed(this); }
    bool IsReached(float shownScore) const { return float(score) - shownScore < 1; }
    /// False when nothing has changed since the last time.
    bool NeedsRefresh(float currentScore, bool isForce);

    Ref<Reward> reward;
    Ref<Delivery> delivery;
    std::string id;
    MarkState state = MarkState::NotReached;
    int score = 0, currScore = -1;
    Ref<Image> icon;
    Ref<Button> btnClaim;
    Ref<AdButton> payment;

private:
    void WriteTexts() { OnTranslate(); }
    int prevScore = -1, prevState = -1;
    Vec2 iconSize{0};  // size of the picture in the window's template
    float iconHeight = 0;
};
DESCRIBE_ENUM(VavezeviMark::MarkState, NotReached, Reached, CanBeClaimed, Claimed, Delivery, Delivered, CanBeRewarded,
              Rewarded, Done)

#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Adverts/AdButton.h"
#include "game/Deliveries/Delivery.h"
#include "game/Look/Card.h"

/// A reward at the road: a card over the line that shows what it is and how far one has come with it. The road decides
/// about its state.
class VavezeviMark : public Component, public IPointerClick {
public:
    /// Saved by number.
    enum class MarkState {
        NotReached,
        Reached,       // by the line
        CanBeClaimed,  // the player has seen what it is
        Claimed,       // taken; a pet is on its way, a gift can be had
        Delivery,
        Delivered,      // the pet is there
        CanBeRewarded,  // a pet that was skipped, to be had for an advert
        Rewarded,
        Done
    };

    // ---- for the road ----
    virtual void Init(int newScore, int newCurrScore, Ref<Reward> newReward);
    /// The shown hearts have changed, or its state.
    virtual void UpdateScore(float currentScore, bool isForce);
    /// `init` while the road is built.
    virtual void ApplyState(MarkState newState, bool /*init*/) { state = newState; }
    /// The line waits here until it is dealt with.
    virtual bool StopProgress() const { return false; }
    /// Pictures out of sight rest.
    virtual void UpdateVisibility(bool visible);
    /// Its delivery comes sooner.
    virtual void OnAccelerated() {}
    void SetDelivery(Ref<Delivery> newDelivery) { delivery = newDelivery; }
    MarkState State() const { return state; }
    int Score() const { return score; }
    const std::string& RewardId() const { return id; }
    Ref<Reward> RewardOf() const { return reward; }
    AdButton::ButtonType ClaimedAdButtonType() const {
        return payment ? payment->LastButtonType : AdButton::ButtonType::Ad;
    }

    int Level = 0;            // on which the player reaches it
    bool youAreNext = false;  // the next pet

    Event<Ref<VavezeviMark>> onAdWatched;       // paid: a gift's content, or a quicker delivery
    Event<Ref<VavezeviMark>> onClaimAdWatched;  // paid: a pet that was skipped
    Event<Ref<VavezeviMark>> onClaimPressed;
    Event<Ref<VavezeviMark>> onTap;  // too far yet: what is missing?

    // ---- the player ----
    /// Takes what is reached, and asks about what is not.
    void Tap();
    virtual void Claim();
    void OnPointerClick(PointerEvent&) override { Tap(); }

    // ---- the bubble with what is missing ----
    virtual bool IsHintShowing() const { return hint && hint->ActiveSelf(); }
    virtual void SetHintState(bool on);

    void OnDestroyed() override;

    // Set in the template.
    std::string hintLocKey;
    Ref<Entity> hint;
    FIELDS(hintLocKey, hint)

protected:
    virtual void OnTranslate();
    /// What its card says below the picture.
    virtual std::string TitleText() const { return ""; }
    void Show(CardState cardState, const std::string& label = "");
    void PlaceTitle(bool hasButton) const;
    void ShowPicture(const std::string& picture);
    /// Turns the card's button into one that is paid for.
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
    Vec2 iconSize{0};  // as the window has it
    float iconHeight = 0;
};
DESCRIBE_ENUM(VavezeviMark::MarkState, NotReached, Reached, CanBeClaimed, Claimed, Delivery, Delivered, CanBeRewarded,
              Rewarded, Done)

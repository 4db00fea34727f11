#pragma once
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "game/Look/Panel.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// Where the club's window was opened from.
enum class SubscriptionTimeType { Regular, SessionStart, Banner, Button };

/// Covers a window once what it sells has been bought, and lists it.
class SubscribeActivatedMenu final : public Component {
public:
    struct RewardData {
        std::string picture, description;
    };
    void Initialize(const std::vector<RewardData>& rewards);
    Event<> OnAccept;
    void OnCreated() override;

private:
    void Accept() { OnAccept(); }
    std::vector<Ref<Entity>> rewardsView;
};

/// Invites the player into the House Club. Buying is the product's: it listens to the button.
class SubscribeMenu final : public SoundingMenu {
public:
    static inline SubscriptionTimeType LastSubscriptionTimeType = SubscriptionTimeType::Regular;
    static void OpenFrom(SubscriptionTimeType from);

    Event<> SubscribeButtonClicked;
    void UpdatedPriceValue(const std::string& price);
    /// The purchase was made, perhaps while this is open.
    void OnSubscribed(bool isSubscribed);

    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;

    Ref<StringIntData> _valueTickets;  // for a day
    Ref<SubscribeActivatedMenu> _subscribeSuccessMenu;
    std::vector<Ref<Entity>> _lightsInButton;       // for the first invitation only
    float _animationSpeedAfterFirstSession = 1.3f;  // the button breathes that much faster from then on
    FIELDS(_valueTickets, _subscribeSuccessMenu, _lightsInButton, _animationSpeedAfterFirstSession)
    void Check(ContentCheck& check) const override;

private:
    void ConfigureText();
    void Breathe();
    void StopBreathing();
    void GetSubscribe();
    void Close();
    Ref<Button> _subscribeButton;
    Ref<Label> _termsText;
    std::string _valueSubscribe = "-";
    float breathingSpeed = 1;
};

/// Beside a text that tells how many tickets a day brings.
class NoAdsSubscribeMenuLocalization final : public Component {
public:
    void OnEnabled() override;
    Ref<StringIntData> valueTickets;
    FIELDS(valueTickets)
    void Check(ContentCheck& check) const override { check.Needs(valueTickets, "valueTickets"); }
};

/// The crown in the HUD: hops and pulses now and then, and wears a mark until the first tap.
class SubscribeNotifyBtn final : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    float hop = 6;             // units
    float repeatInterval = 4;  // seconds from one to the next
    FIELDS(hop, repeatInterval)

private:
    void Clicked();
    void Hop();
    Tween animation;
};

/// Whatever invites into the club stands below or beside one of these: seen in the house while the player could join.
class SubscribeUiContainer final : public Component {
public:
    void SetActiveObject(bool isAllowedBeActive);
    void OnEnabled() override;

private:
    bool _isAllowedBeActive = true;
};

/// Opens an address in the browser; hidden without one.
class UrlButton final : public Component {
public:
    void OnCreated() override;
    std::string _url;
    FIELDS(_url)

private:
    void Open();
};

/// Lets a pattern wander sideways.
class BackgroundImageMover final : public Component {
public:
    void OnFrame() override;
    Ref<Panel> _backMoveImage;
    float _xSpeed = -0.5f;  // steps of the pattern a second, to the left
    FIELDS(_backMoveImage, _xSpeed)
};

#pragma once
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "game/Look/Panel.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// From where the club's window was opened.
enum class SubscriptionTimeType { Regular, SessionStart, Banner, Button };

/// Covers a window when the player has bought what it sells, and lists what that brings.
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

/// The window in which the player can join the House Club. The product listens to its button and starts the purchase.
class SubscribeMenu final : public SoundingMenu {
public:
    static inline SubscriptionTimeType LastSubscriptionTimeType = SubscriptionTimeType::Regular;
    static void OpenFrom(SubscriptionTimeType from);

    Event<> SubscribeButtonClicked;
    void UpdatedPriceValue(const std::string& price);
    /// To be called when the player has joined. The window may be open at that time.
    void OnSubscribed(bool isSubscribed);

    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;

    Ref<StringIntData> _valueTickets;  // tickets per day
    Ref<SubscribeActivatedMenu> _subscribeSuccessMenu;
    std::vector<Ref<Entity>> _lightsInButton;       // shown only in the first invitation
    float _animationSpeedAfterFirstSession = 1.3f;  // from the second start on the button pulses faster by this factor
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

/// Fills in a text about the number of tickets per day.
class NoAdsSubscribeMenuLocalization final : public Component {
public:
    void OnEnabled() override;
    Ref<StringIntData> valueTickets;
    FIELDS(valueTickets)
    void Check(ContentCheck& check) const override { check.Needs(valueTickets, "valueTickets"); }
};

/// The crown in the HUD that opens the club's window. It hops now and then, and shows a mark until the player taps it
/// for the first time.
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

/// Shows the parts of the HUD that invite into the club, while the player is in the house and could join.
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

/// Moves the pattern of a panel sideways.
class BackgroundImageMover final : public Component {
public:
    void OnFrame() override;
    Ref<Panel> _backMoveImage;
    float _xSpeed = -0.5f;  // steps of the pattern a second, to the left
    FIELDS(_backMoveImage, _xSpeed)
};

#pragma once
#include "devpanel/Game/CustomDevMenuBehaviour.h"
#include "devpanel/Widgets/ButtonWidget.h"
#include "devpanel/Widgets/GroupWidget.h"
#include "devpanel/Widgets/InputWidget.h"
#include "devpanel/Widgets/SliderWidget.h"
#include "devpanel/Widgets/SwitchWidget.h"
#include "game/Adverts/InterstitialAds.h"
#include "game/Economy/TimeManager.h"
#include "game/Offers/OffersManager.h"
#include "game/Scenarios/ScenariosManager.h"
#include "game/Views/UIManager.h"
#include "game/Wishes/WishesManager.h"

namespace Purrwick::DevMenu {

/// The page with tools for the build, the clock, adverts and offers, and with numbers that change how the game feels.
class DevMenuBehaviourCommon final : public CustomDevMenuBehaviour {
public:
    void SetWidgets() override;
    void Refresh() override;

    // Filled whenever the panel opens.
    Ref<TimeManager> time;
    Ref<InterstitialAds> interstitials;
    Ref<WishesManager> wishes;
    Ref<Quarlo::Core::UIManager> windows;
    Ref<Purrwick::Scenarios::ScenariosManager> scenarios;
    Ref<OffersManager> offers;
    FIELDS(time, interstitials, wishes, windows, scenarios, offers)

private:
    using Group = Ref<Probeway::DevPanel::GroupWidget>;
    /// A number that testers can change while they play.
    struct Decimal {
        const char *label, *hint;  // {0} in the label is replaced by the value, in the hint by the bounds
        std::function<float()> get;
        std::function<void(float)> set;
        std::function<Vec2()> bounds;
        Ref<Probeway::DevPanel::InputWidget> input;
    };
    struct Whole {
        const char *label, *hint, *answer;
        std::function<int()> get;
        std::function<void(int)> set;
        Ref<Probeway::DevPanel::InputWidget> input;
    };

    void AddBuildControls();
    void AddClockControls();
    void AddAdvertControls();
    void AddOfferControls();
    void AddTuningControls();
    Ref<Probeway::DevPanel::ButtonWidget> AddButton(const char* label, const char* caption,
                                                    void (DevMenuBehaviourCommon::*action)());
    /// Adds a button whose caption shows the result of `read`.
    void AddStatus(const char* label, const char* caption, std::function<std::string()> read);
    void AddWindow(const char* label, const char* viewId);
    void AddDecimal(Decimal decimal, Group group);
    void AddWhole(Whole whole, Group group);
    void EnterDecimal(Decimal& decimal, const std::string& text);
    void EnterWhole(Whole& whole, const std::string& text);
    static void ShowDecimal(const Decimal& decimal);
    void RefreshTuning();

    void SkipTutorial();
    void ShowSession();
    void ResetSession();
    void SetNoAds(bool isOn);
    void SetOffset(int hours);
    void ShowClock();
    void LogAdverts();
    void FillTablet();
    void StartInactivity();
    void StartAdBreak();
    void ForceInterstitial();
    void ShowInterstitial();
    void ShowRateMenu();
    void ShowNextAfterInterOffer();
    void ShowNextAdBreakOffer();

    Ref<Probeway::DevPanel::ButtonWidget> session;
    Ref<Probeway::DevPanel::HeaderWidget> clock;
    Ref<Probeway::DevPanel::SliderIntWidget> offset, appOpen, scoreMultiplier;
    Ref<Probeway::DevPanel::TumblerWidget> fastTargeting;
    std::vector<std::unique_ptr<Decimal>> decimals;
    std::vector<std::unique_ptr<Whole>> wholes;
};

}  // namespace Purrwick::DevMenu

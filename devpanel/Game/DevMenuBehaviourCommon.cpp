/*
 * Fills the page of the developer panel for the build, the clock, adverts and offers, and carries
 * out its buttons. SetWidgets creates the widgets and keeps those that are written to later;
 * Refresh copies the game's present values into them, so it may run only after SetWidgets. A click
 * goes either to a manager from the page's fields, which is first checked with Present, or to
 * static services such as Ads and TrackingService. The clock offset is shared through Preferences,
 * where ShowClock reads it. The tuning numbers of the same page are handled in Tuning.cpp.
 */
#include "devpanel/Game/DevMenuBehaviourCommon.h"

#include "engine/platform/AdService.h"
#include "engine/platform/AppInfo.h"
#include "game/Activities/PetTab.h"
#include "game/Adverts/NoAdsReason.h"
#include "game/Common/SceneObject.h"
#include "game/Common/StringConstants.h"
#include "game/Menus/RateController.h"
#include "game/Saving/Saved.h"
#include "game/Trackers/TrackingService.h"
#include "game/Tutorials/FirstWishesTutorial.h"
#include "game/Wishes/Cards/WishesListUI.h"
#include "services/ad-break/AdBreak.h"
#include "services/master/ads/Ads.h"

namespace Purrwick::DevMenu {

using namespace Probeway::DevPanel;
using Corvale::Master::Ads;
using Corvale::Master::AdType;

// The base class named here has its own REGISTER line in DevMenuBehaviourGameProgress.cpp.
REGISTER(Purrwick::DevMenu::DevMenuBehaviourCommon, Purrwick::DevMenu::CustomDevMenuBehaviour)

void DevMenuBehaviourCommon::SetWidgets() {
    // A new section belongs between BeginGroup and EndGroup, like the five below.
    Menu().BeginGroup("Common");
    AddBuildControls();
    AddClockControls();
    AddAdvertControls();
    AddOfferControls();
    AddTuningControls();
    Menu().EndGroup();
}

// Values are set without notifying, so that showing a number does not run the callback that would
// write it back to the game.
void DevMenuBehaviourCommon::Refresh() {
    ShowClock();
    appOpen->SetValueWithoutNotify(float(Ads::Settings().AppOpenAdsCooldown));
    scoreMultiplier->SetValueWithoutNotify(float(WishesListUI::scoreMult));
    RefreshTuning();
}

// Binds the action to this page and returns the widget, so that a caller can change the caption
// later, as ShowSession does.
Ref<ButtonWidget> DevMenuBehaviourCommon::AddButton(const char* label, const char* caption,
                                                    void (DevMenuBehaviourCommon::*action)()) {
    return ButtonWidget::Create(Menu(), label, caption, Callback<>(this, action));
}

void DevMenuBehaviourCommon::AddStatus(const char* label, const char* caption, std::function<std::string()> read) {
    // The button is created without a callback because the callback needs the finished button to
    // write its caption. `read` runs on each click, so the caption is a snapshot that stays the
    // same until the next click.
    const Ref<ButtonWidget> button = ButtonWidget::Create(Menu(), label, caption);
    button->OnClick.Add(Callback<>(this, [button, read = std::move(read)] { button->caption = read(); }));
}

// ---- the build ----

void DevMenuBehaviourCommon::AddBuildControls() {
    TextFieldWidget::Create(Menu(), "Версия билда", "", AppInfo::Version())->isInteractable = false;
    AddButton("Пропустить обучение (нужна перезагрузка)", "Пропустить", &DevMenuBehaviourCommon::SkipTutorial);
    // Kept in a field because ShowSession replaces its caption with the number.
    session = AddButton("Номер сессии", "Показать", &DevMenuBehaviourCommon::ShowSession);
    AddButton("Сбросить номер сессии", "Сбросить", &DevMenuBehaviourCommon::ResetSession);
}

/// Deletes everything else in the saved game. The running game must not save its old state again.
void DevMenuBehaviourCommon::SkipTutorial() {
    // Checked before anything changes, so that a missing manager does not leave the tutorials half
    // skipped.
    if (!Present(scenarios)) return;
    // The tutorials for controls and first wishes are not part of the stories, so their progress must be saved again.
    FirstWishesTutorial::SkipAll();
    // Must be read after SkipAll has set it and before the stories are skipped, which deletes it.
    // It is written back right after that.
    const int firstWishes = Saved<int>(FirstWishesTutorial::DONE_KEY).Get();
    scenarios->SkipTutorial();
    Saved<int>(FirstWishesTutorial::DONE_KEY).Set(firstWishes);
    // Like the line above, this must follow the deletion, or the flag would be lost with the rest.
    Saved<int>(StringConstants::FIRST_TUTORIAL_KEY).Set(1);
    // The save has to come before Preferences::Open, because after that call nothing more is
    // stored until the next start.
    SaveHolder::SaveService()->Save(true);
    Preferences::Open("");
    Log::Warning("[DevMenu] The tutorial is skipped. Until the next start nothing is saved");
}

void DevMenuBehaviourCommon::ShowSession() {
    session->caption = Format("{0}", TrackingService::GetValue("session_count"));
}
void DevMenuBehaviourCommon::ResetSession() {
    // The count restarts at 1, not 0. ShowSession then reads it back from the service instead of
    // assuming the new value.
    TrackingService::SetValue("session_count", 1);
    ShowSession();
}

// ---- the game's clock ----

void DevMenuBehaviourCommon::AddClockControls() {
    TumblerWidget::Create(Menu(), "Статус NoAds", false, Callback<bool>(this, &DevMenuBehaviourCommon::SetNoAds));
    clock = HeaderWidget::Create(Menu(), "");
    // The offset is saved as a float, but the slider holds whole hours, so the cast drops the
    // fraction: 1.5 becomes 1.
    const int hours = int(Preferences::GetFloat(TimeManager::CHEAT_KEY_TIME_OFFSET_HOURS, 0));
    // The slider only goes forward, up to 178 hours, which is 7 days and 10 hours.
    offset = SliderIntWidget::Create(Menu(), "Время которое прибавится", 0, 178, hours,
                                     Callback<int>(this, &DevMenuBehaviourCommon::SetOffset));
    // Must come last, because it writes to both `clock` and `offset`.
    ShowClock();
}

// Only the Debug reason is added or removed here. Other reasons, such as Reward, are handled
// elsewhere.
void DevMenuBehaviourCommon::SetNoAds(bool isOn) {
    if (isOn)
        Ads::AddNoAdsReasons(NoAdsReason::Debug);
    else
        Ads::RemoveNoAdsReasons(NoAdsReason::Debug);
}

void DevMenuBehaviourCommon::SetOffset(int hours) {
    if (!Present(time)) return;
    // The manager gets the offset first, so that the clock is drawn from the new time.
    time->SetOffset(float(hours));
    ShowClock();
}

// Reads the saved offset, because this page is created before `TimeManager` has read it.
void DevMenuBehaviourCommon::ShowClock() {
    const float hours = Preferences::GetFloat(TimeManager::CHEAT_KEY_TIME_OFFSET_HOURS, 0);
    // Without a manager the offset is added by hand, in seconds: 1.5 hours give 1.5 * 3600 = 5400.
    const DateTime now = time ? TimeManager::Now() : Calendar::Now() + TimeSpan::Seconds(double(hours) * 3600);
    // D2 pads to two digits, so the fifth of March at 9:07 starts with "05.03." and ends with
    // "09:07".
    clock->label =
        Format("{0:D2}.{1:D2}.{2} {3:D2}:{4:D2}", now.Day(), now.Month(), now.Year(), now.Hour(), now.Minute());
    // A notifying call would run SetOffset, which calls this method again.
    offset->SetValueWithoutNotify(hours);
}

// ---- adverts ----

void DevMenuBehaviourCommon::AddAdvertControls() {
    using This = DevMenuBehaviourCommon;
    TumblerWidget::Create(Menu(), "Реклама дебаг мод");
    // Writes straight into the shared advert settings, from which Refresh reads the value back.
    const Callback<int> setCooldown(this, [](int seconds) { Ads::Settings().AppOpenAdsCooldown = seconds; });
    const int cooldown = Ads::Settings().AppOpenAdsCooldown;
    appOpen = SliderIntWidget::Create(Menu(), "Таймер апп опена", 0, 30, cooldown, setCooldown);
    AddButton("Applovin debug", "Show", &This::LogAdverts);
    AddButton("Заполнить таймер планшета", "Заполнить", &This::FillTablet);
    const Callback<int> setMultiplier(this, [](int factor) { WishesListUI::scoreMult = factor; });
    // The slider is created at 1 whatever the multiplier is; Refresh puts in the current one.
    scoreMultiplier = SliderIntWidget::Create(Menu(), "Множитель очков", 1, 10, 1, setMultiplier);
    AddButton("Adbreak за неактивность", "Запустить", &This::StartInactivity);
    AddButton("Adbreak основной", "Запустить", &This::StartAdBreak);
    AddButton("Принудительно запустить интерстишел", "Запустить", &This::ForceInterstitial);
    AddButton("Запустить интерстишел (если не в кд)", "Запустить", &This::ShowInterstitial);
    AddStatus("Текущее общее кд межстранички", "Обновить",
              [] { return Format("{0}", Ads::GetInterstitialCooldownRemainder()); });
    ButtonWidget::Create(Menu(), "Сбросить общее кд межстранички", "Сбросить",
                         Callback<>(&Ads::ResetInterstitialCooldown));
    AddStatus("Вывести idle таймер рекламы", "Обновить",
              [] { return Format("{0}", Corvale::AdBreak::AdBreak::AdBreakTimers().CountdownTimer().TimeLeft()); });
    // This status asks Ads, the next one asks the provider directly. The labels give the
    // difference as the cooldown, so "no" here with "yes" there points to an advert that is loaded
    // but held back.
    AddStatus("Статус межстранички с кд", "Обновить",
              [] { return Format("{0}", Ads::IsAdReady(AdType::Interstitial)); });
    AddStatus("Статус межстранички без кд", "Обновить",
              [] { return Format("{0}", Ads::Provider().IsAdReady(AdType::Interstitial)); });
    AddStatus("AppOpen загружен?", "Обновить", [] { return Format("{0}", Ads::IsAdReady(AdType::AppOpen)); });
    AddStatus("AppOpen включен?", "Обновить", [] { return Format("{0}", Ads::Settings().AppOpenAdsActive); });
    AddButton("Окно оценки игры", "Открыть", &This::ShowRateMenu);
}

/// Logs the state of each kind of advert. The desktop has no service for adverts, so there is no debugger that could be
/// opened.
void DevMenuBehaviourCommon::LogAdverts() {
    const Corvale::Master::AppLovinSettings& units = Ads::Settings().AppLovin;
    // The rows refer to the unit ids inside the settings instead of copying them, which is enough
    // because the table lives only during this call.
    const struct {
        const char* kind;
        AdType type;
        const Corvale::Master::UnitId& unit;
    } kinds[] = {{"Interstitial", AdType::Interstitial, units.InterstitialId},
                 {"Rewarded", AdType::Rewarded, units.RewardedId},
                 {"AppOpen", AdType::AppOpen, units.AppOpenId},
                 {"Banner", AdType::Banner, units.BannerId}};
    // Readiness comes from the provider, not from Ads. The mood does not depend on the kind of
    // advert; it is repeated on each line.
    for (const auto& one : kinds)
        Log::Info(Format("[Ads] {0}: unit '{1}', {2}, service mood {3}", one.kind, one.unit.Android,
                         Ads::Provider().IsAdReady(one.type) ? "ready" : "not ready", int(AdService::CurrentMood())));
}

/// Sets the tablet to two seconds before full, even if it was fuller.
void DevMenuBehaviourCommon::FillTablet() {
    const Ref<PetTab> tablet = SceneObject::Find<PetTab>("");
    // With a maximum of 100 and 30 already worked, 100 - 30 - 2 = 68 is added, which makes 98.
    // From 99 the amount is -1, which also ends at 98.
    if (Present(tablet)) tablet->AddSec(tablet->maxWorkingTime() - tablet->WorkingTime() - 2);
}
void DevMenuBehaviourCommon::StartInactivity() {
    if (Present(interstitials)) interstitials->StartInactivityCountdown();
}
void DevMenuBehaviourCommon::StartAdBreak() {
    if (Present(interstitials)) interstitials->StartAdBreakCountdown();
}
// Differs from ShowInterstitial in that the cooldown is not respected.
void DevMenuBehaviourCommon::ForceInterstitial() { Ads::ShowInterstitialWithoutCooldown({}, "cheats"); }
void DevMenuBehaviourCommon::ShowInterstitial() { Ads::ShowInterstitial({}, "cheats"); }
void DevMenuBehaviourCommon::ShowRateMenu() { RateMenu::Show(); }

// ---- offers ----

void DevMenuBehaviourCommon::AddOfferControls() {
    SeparatorWidget::Create(Menu(), "Офферы");
    // The second argument is the id by which UIManager finds the window, so it must match the
    // game's name for that view.
    AddWindow("NoAds", "NoAdsMenu");
    AddWindow("NoAds с бонусом", "NoAdsWithBonusMenu");
    // All three open the same window, because the game has only one for the subscription now.
    for (const char* label : {"Подписка цветная", "Подписка белая", "Подписка российская"})
        AddWindow(label, "NoAdsSubscribeMainMenu");
    AddButton("Запустить следующий оффер-после-интера", "Запустить", &DevMenuBehaviourCommon::ShowNextAfterInterOffer);
    AddButton("Запустить следующий адбрейк-оффер", "Запустить", &DevMenuBehaviourCommon::ShowNextAdBreakOffer);
}

void DevMenuBehaviourCommon::AddWindow(const char* label, const char* viewId) {
    // Captures the page and not the manager, because `windows` is filled again whenever the panel
    // opens. `viewId` is kept as a bare pointer, so callers must pass text that outlives the
    // button, such as a literal.
    const Callback<> show(this, [this, viewId] {
        if (Present(windows) && !windows->Show<Quarlo::Core::View>(true, viewId)) LogMissing(viewId);
    });
    ButtonWidget::Create(Menu(), label, "Показать", show);
}

void DevMenuBehaviourCommon::ShowNextAfterInterOffer() {
    if (Present(offers)) offers->ShowNextAfterInterOffer();
}
void DevMenuBehaviourCommon::ShowNextAdBreakOffer() {
    if (Present(offers)) offers->TryShowNextAdBreakOffer();
}

}  // namespace Purrwick::DevMenu

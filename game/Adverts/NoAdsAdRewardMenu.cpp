#include "game/Adverts/NoAdsAdRewardMenu.h"

#include "engine/platform/Translations.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/TranslatedText.h"
#include "game/Common/StringConstants.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Look/Theme.h"
#include "game/Views/UIManager.h"

using Lumenfold::Schedule::ScheduleManager;

REGISTER(NoAdsAdRewardButton)
REGISTER(NoAdsAdRewardProgressIcon)
REGISTER(NoAdsAdRewardMenu, Menu)

static std::string HoursText(const char* term, const char* text, int hours) {
    return Replace(Translations::Get(term, text), StringConstants::SYMBOL_VALUE, std::to_string(hours));
}

// ---- the card in the HUD ----

void NoAdsAdRewardButton::Initialize(Ref<NoAdsAdRewardSystem> system) {
    noAdsAdRewardSystem = system;
    openNoAdsAdRewardWindow->onClick.Add(this, &NoAdsAdRewardButton::Open);
    SetStatusTimerVisual(system->NeedActivateNoAds());
}

void NoAdsAdRewardButton::SetStatusTimerVisual(bool on) {
    if (timerContainer) timerContainer->SetActive(on);
    if (openNoAdsAdRewardWindow) openNoAdsAdRewardWindow->interactable = !on;
    shownSeconds = -1;
}

void NoAdsAdRewardButton::OnFrame() {
    if (!timerContainer || !timerContainer->ActiveSelf() || !noAdsAdRewardSystem) return;
    const int seconds = std::max(int(noAdsAdRewardSystem->TimeLeft().TotalSeconds()), 0);
    if (seconds == shownSeconds) return;
    shownSeconds = seconds;
    const auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    ShowText(*timerContainer,
             twoDigits(seconds / 3600) + ":" + twoDigits(seconds / 60 % 60) + ":" + twoDigits(seconds % 60));
}

void NoAdsAdRewardButton::Open() {
    if (noAdsAdRewardSystem->NeedActivateNoAds()) return;
    SoundManager::Instance()->PlayUiSound(AudioClipID::button);
    UIManager::Instance()->Show<NoAdsAdRewardMenu>();
}

// ---- the steps ----

void NoAdsAdRewardProgressIcon::SetNumber(int number) const {
    ShowText(*GetEntity().FindChild("number"), std::to_string(number));
}

void NoAdsAdRewardProgressIcon::SetLook(Look look) const {
    const Theme& theme = Theme::Get();
    GetEntity().FindChild("tick")->SetActive(look == Look::Done);
    GetEntity().FindChild("lock")->SetActive(look == Look::Locked);
    GetEntity().FindChild("number")->SetActive(look == Look::Next);
    GetEntity().FindChild("number")->Get<Label>()->color = theme.white;
    GetEntity().FindChild("Face")->Get<Image>()->color =
        look == Look::Next ? theme.Kind(ButtonKind::Ad).bottom : theme.panelLip;
}

void NoAdsAdRewardProgressIcon::Celebrate() const {
    SetLook(Look::Done);
    Tween::PunchScale(GetEntity().FindChild("tick"), Vec3(0.35f), 0.5f, 1).OnRealTime();
}

// ---- the window ----

static constexpr float LOCK_SECONDS = 1, CELEBRATION_SECONDS = 1;  // real ones

void NoAdsAdRewardMenu::Initialize() {
    OnClick("Close", &NoAdsAdRewardMenu::GoBack);
    closeButton = Part<Button>("Close");
    progressSlider = Part<Panel>("progressSlider");
    watchAdButton = AdButton::On(*this, "watchAdButton", "rew_noads_watch");
    watchAdButton->OnClick().Add(this, &NoAdsAdRewardMenu::StepPaid);
}

void NoAdsAdRewardMenu::Initialize(Ref<NoAdsAdRewardSystem> system) {
    noAdsRewardSystem = system;
    if (!icons.empty()) return;
    const Ref<Element> bar = progressSlider->Get<Element>();
    const Ref<Entity> road = bar->GetEntity().Parent();
    road->Get<Element>()->SetSize({492, 104});  // room for what stands on it
    Part<Label>("windowDescriptionText")->GetEntity().SetSiblingIndex(road->SiblingIndex());  // below it
    progressSlider->color = Theme::Get().Kind(ButtonKind::Go).bottom;
    const auto place = [&](const Ref<Entity>& icon, int step) {
        icon->SetActive(true);
        icon->Get<Element>()->position = {(ShareOf(step) - 0.5f) * (bar->Size().x - 28), 0};
    };
    for (int step = 0; step < system->Needed() - 1; ++step) {
        const Ref<Entity> icon = Clone(stepIconTemplate, bar->EntityRef());
        place(icon, step);
        Ref<NoAdsAdRewardProgressIcon> disc = icon->Get<NoAdsAdRewardProgressIcon>();
        if (!disc) disc = icon->Add<NoAdsAdRewardProgressIcon>();
        disc->SetNumber(step + 1);
        icons.push_back(disc);
    }
    place(Clone(endIconTemplate, bar->EntityRef()), system->Needed() - 1);
}

float NoAdsAdRewardMenu::ShareOf(int step) const {
    return Clamp01(float(step) / float(noAdsRewardSystem->Needed() - 1));
}

void NoAdsAdRewardMenu::ShowSteps(int done) const {
    using Look = NoAdsAdRewardProgressIcon::Look;
    for (int step = 0; step < int(icons.size()); ++step)
        icons[size_t(step)]->SetLook(step < done ? Look::Done : step == done ? Look::Next : Look::Locked);
}

void NoAdsAdRewardMenu::Show(Turn turn) {
    SoundingMenu::Show(turn);
    const int done = noAdsRewardSystem->Count();
    progressSlider->value = ShareOf(done - 1);
    ShowSteps(done);
    ShowText(Part<Label>("windowDescriptionText")->GetEntity(),
             HoursText("UI/no_ads_window_description", "Fill the bar, then see no adverts for %% h",
                       noAdsRewardSystem->TimerWorkHours()));
    ShowText(*progressSlider->GetEntity().FindDeep("hours"),
             HoursText("UI/no_ads_window_time", "%% h", noAdsRewardSystem->TimerWorkHours()));
    closeButton->interactable = true;
    watchAdButton->SetInteractable(true);
}

/// The window stays until the player has seen what the step brought.
void NoAdsAdRewardMenu::StepPaid() {
    Log::Info(this, "[AB] OnShowAdButton");
    closeButton->interactable = false;
    uiSoundWindowComponent.ButtonTapSoundPlay();
    if (watchAdButton->LastButtonType == AdButton::ButtonType::Ticket)
        noAdsRewardSystem->IncreaseAdWatchCountWTickets();
    else
        noAdsRewardSystem->IncreaseAdWatchCountWAds();
    const int done = noAdsRewardSystem->Count();
    // After the last step nothing is left to pay for. The button stays locked until the window has closed.
    watchAdButton->delay =
        noAdsRewardSystem->NeedActivateNoAds() ? progressSliderDuration + 2 * CELEBRATION_SECONDS : LOCK_SECONDS;
    progress.Stop();
    if (done < 2) return StepReached();
    progress = Tween::To(progressSlider, &Panel::value, ShareOf(done - 1), progressSliderDuration)
                   .OnRealTime()
                   .Then({this, &NoAdsAdRewardMenu::StepReached});
}

void NoAdsAdRewardMenu::StepReached() {
    const int done = noAdsRewardSystem->Count();
    ShowSteps(done);
    if (done > 0 && done <= int(icons.size())) icons[size_t(done - 1)]->Celebrate();
    ScheduleManager::Instance()->Schedule(this, CELEBRATION_SECONDS, {this, &NoAdsAdRewardMenu::StepCelebrated}, true);
}

void NoAdsAdRewardMenu::StepCelebrated() {
    closeButton->interactable = true;
    if (noAdsRewardSystem->NeedActivateNoAds() && UIManager::Instance()->IsShowing<NoAdsAdRewardMenu>()) GoBack();
}

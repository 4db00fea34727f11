#include "game/Birth/View/PanelParts.h"

#include <algorithm>

#include "engine/platform/Translations.h"
#include "game/Adverts/TicketsManager.h"

REGISTER(SeparatedBar)
REGISTER(BirthOfPetHeader)
REGISTER(DescriptionView)
REGISTER(TimerView)

// ---- bar ----

void SeparatedBar::SetNumberOfSeparate(int number) {
    number = std::max(number, 1);
    if (number == numberOfSeparate) return;
    numberOfSeparate = number;
    if (!separateTemplate) return;
    separateTemplate->GetEntity().SetActive(false);
    for (int i = 1; i < number; ++i) {
        if (int(spawnedSeparates.size()) < i)
            spawnedSeparates.push_back(CloneOf(separateTemplate, separateTemplate->GetEntity().Parent()));
        Element& line = *spawnedSeparates[size_t(i) - 1];
        line.anchorMin.x = line.anchorMax.x = float(i) / float(number);
        line.position.x = 0;
        line.GetEntity().SetActive(true);
    }
    while (int(spawnedSeparates.size()) > number - 1) {
        Destroy(spawnedSeparates.back()->EntityRef());
        spawnedSeparates.pop_back();
    }
}

void SeparatedBar::SetValue(int value) {
    if (bar) bar->fill = float(value) / float(std::max(numberOfSeparate, 1));
}

// ---- texts ----

void BirthOfPetHeader::SetText(const std::string& key) {
    LocalizationKey = key;
    Localize();
}
void BirthOfPetHeader::Localize() {
    if (label) label->text = Translations::Get(LocalizationKey, LocalizationKey);
}

void DescriptionView::Initialize(const std::string& descriptionKey, const std::string& icon, int heartsNumber,
                                 bool useCheckBox, bool setCheckBoxActive) {
    LocalizationKey = descriptionKey;
    if (wishIcon) wishIcon->picture = icon;
    if (rewardLabel) rewardLabel->text = std::to_string(heartsNumber);
    ticking.Stop();
    if (useCheckBox && GetEntity().Active()) {  // the tick belongs to the step before, whose text is still there
        SetCheckboxActive(true);
        ticking = CallLaterReal(this, 1, Callback<>(this, &DescriptionView::ShowNextStep));
        return;
    }
    Localize();
    if (setCheckBoxActive && GetEntity().Active()) SetCheckboxActive(false);
}

void DescriptionView::ShowNextStep() {
    Localize();
    SetCheckboxActive(false);
}

void DescriptionView::SetCheckboxActive(bool active) {
    if (checkBox) checkBox->SetActive(active);
    if (reward) reward->SetActive(!active);
}

void DescriptionView::Localize() {
    if (descriptionLabel) descriptionLabel->text = Translations::Get(LocalizationKey, LocalizationKey);
}

// ---- clock ----

std::string TimerView::TextOf(TimeSpan remaining) {
    const auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    return twoDigits(remaining.MinutesPart()) + ":" + twoDigits(remaining.SecondsPart());
}

void TimerView::OnStart() {
    if (skipButton) skipButton->onClick.Add(this, &TimerView::ShowSkipMenu);
}

void TimerView::SetRemainingTime(TimeSpan remaining) {
    constexpr double TOO_LATE = 5;  // seconds before the end; from then on skipping is not offered any more
    if (const int seconds = int(remaining.TotalSeconds()); seconds != shownSeconds) {
        shownSeconds = seconds;
        if (label) label->text = TextOf(remaining);
    }
    const double left = remaining.TotalSeconds();
    if (skipButton) skipButton->GetEntity().SetActive(left > TOO_LATE);
    if (left < TOO_LATE) CloseSkipMenu();
}

void TimerView::ShowPrice() {
    const bool isForTickets = TicketsManager::Instance()->IsCurrencyEnough(adTicketsPrice);
    if (skipButton) face.Show(skipButton->GetEntity(), isForTickets, adTicketsPrice, true);
}

void TimerView::ShowSkipMenu() {
    if (IBirthClock::running) IBirthClock::running->OfferToSkip();
}
void TimerView::CloseSkipMenu() {
    if (IBirthClock::running) IBirthClock::running->WithdrawOffer();
}

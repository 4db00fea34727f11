#include "game/SeasonPass/VavezeviMark.h"

#include "engine/platform/Translations.h"
#include "engine/ui/Arrival.h"
#include "game/Common/Utils.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Look/Theme.h"

using Lumenfold::Schedule::ScheduleManager;

REGISTER(VavezeviMark)

void VavezeviMark::Init(int newScore, int newCurrScore, Ref<Reward> newReward) {
    score = newScore;
    currScore = newCurrScore;
    reward = newReward;
    id = reward ? reward->id() : "";
    Entity& card = GetEntity();
    if (const Ref<Entity> picture = card.FindChild("icon"); picture && !icon) {
        icon = picture->Get<Image>();
        iconSize = picture->Get<Element>()->size;
        iconHeight = picture->Get<Element>()->position.y;
    }
    if (const Ref<Entity> button = card.FindChild("button")) btnClaim = button->Get<Button>();
    if (const Ref<Entity> number = card.FindChild("score")) number->Get<Label>()->text = std::to_string(score);
    if (btnClaim) {
        btnClaim->onClick.RemoveAll(this, &VavezeviMark::Tap);
        btnClaim->onClick.Add(this, &VavezeviMark::Tap);
    }
    if (hint) hint->SetActive(false);
    Translations::OnChanged().RemoveAll(this, &VavezeviMark::WriteTexts);
    Translations::OnChanged().Add(this, &VavezeviMark::WriteTexts);
    OnTranslate();
}

void VavezeviMark::OnDestroyed() { Translations::OnChanged().RemoveAll(this, &VavezeviMark::WriteTexts); }

void VavezeviMark::OnTranslate() {
    if (const Ref<Entity> title = GetEntity().FindChild("title")) title->Get<Label>()->text = TitleText();
    const std::vector<std::string> lines = Split(Translations::Get(hintLocKey), '\n');
    if (!hint || lines.size() < 2) return;
    hint->FindChild("hintLine1")->Get<Label>()->text = lines[0];
    hint->FindChild("hintLine3")->Get<Label>()->text = lines[1];
}

bool VavezeviMark::NeedsRefresh(float currentScore, bool isForce) {
    const bool hasChanged = int(currentScore) != prevScore || int(state) != prevState;
    prevScore = int(currentScore);
    prevState = int(state);
    return hasChanged || isForce;
}

void VavezeviMark::UpdateScore(float currentScore, bool) { currScore = int(currentScore); }

void VavezeviMark::UpdateVisibility(bool visible) {
    if (const Ref<Arrival> breath = icon ? icon->Get<Arrival>() : nullptr) breath->SetEnabled(visible);
}

// ---- the player ----

void VavezeviMark::Tap() {
    const int missing = std::max(0, score - currScore);
    if (hint) hint->FindChild("hintLine2")->Get<Label>()->text = std::to_string(missing);
    if (missing > 0) return onTap(this);
    if (state == MarkState::Reached || state == MarkState::CanBeClaimed) Claim();
}

void VavezeviMark::Claim() {
    if (btnClaim && !btnClaim->interactable) return;
    if (btnClaim) btnClaim->interactable = false;
    ScheduleManager::Instance()->Schedule(this, 0.7f, {this, &VavezeviMark::InvokeClaimPressed}, true);
}

void VavezeviMark::SetHintState(bool on) {
    if (hint) hint->SetActive(on);
}

// ---- looks ----

void VavezeviMark::Show(CardState cardState, const std::string& label) {
    const Ref<Card> card = Get<Card>();
    if (card) card->Show(cardState, label);
    PlaceTitle(cardState == CardState::Ad);
    const Theme& theme = Theme::Get();
    if (const Ref<Entity> number = GetEntity().FindChild("score"))
        number->Get<Image>()->color = cardState == CardState::Locked ? theme.Find("#E9D6C6") : theme.heart;
}

/// Places the title above the button, if there is one. The picture then gets smaller.
void VavezeviMark::PlaceTitle(bool hasButton) const {
    const Ref<Entity> title = GetEntity().FindChild("title");
    if (title) title->Get<Element>()->position.y = (hasButton ? 69.0f : 27.0f) - Get<Element>()->Size().y;
    if (!icon) return;
    const float share = hasButton ? 0.8f : 1;
    const Ref<Element> picture = icon->Get<Element>();
    picture->size = iconSize * share;
    picture->position.y = iconHeight * share;
}

void VavezeviMark::ShowPicture(const std::string& picture) {
    if (icon) icon->picture = picture;
}

void VavezeviMark::OfferForAd(const std::string& placement, const std::string& text) {
    if (payment) {
        if (!text.empty()) Get<Card>()->label = text;  // the remaining time or the language has changed
        return;
    }
    if (btnClaim) btnClaim->interactable = true;
    Show(CardState::Ad, text);
    payment = GetEntity().Add<AdButton>();
    payment->placement = placement;
    payment->keepsText = !text.empty();
    payment->OnClick().Add(this, &VavezeviMark::Paid);
}

void VavezeviMark::StopOffer() {
    if (payment) Destroy(payment);
    payment = nullptr;
}

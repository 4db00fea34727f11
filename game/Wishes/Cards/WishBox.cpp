#include "game/Wishes/Cards/WishBox.h"

#include <cmath>

#include "engine/platform/Translations.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "game/Look/Theme.h"
#include "game/Wishes/Cards/WishDrawer.h"
#include "services/master/analytics/Analytics.h"

void Subline::Show(State state) {
    shown = state;
    done->GetEntity().SetActive(state == State::Done);
    fail->SetActive(state == State::Failed);
    text->color = state == State::Done ? settledText : openText;  // whatever was undone is to be done again
}

// ---- what it says ----

void WishBox::SetUp(const WishCardText& content) {
    text = content;
    visibleSublines = NumSteps();
    canBeClaimed = Animating = false;
    if (claimView) {
        Tween::StopAllOf(&claimView->GetEntity());
        claimView->GetEntity().SetActive(false);
    }
    for (const Ref<Panel>& portrait : portraits) portrait->picture = text.petPicture;
    for (const Ref<Image>& icon : imgIcon) icon->picture = text.wishPicture;
    reward->text = Format("+{0}", text.hearts);
    reward->GetEntity().SetActive(text.hearts > 0);
    Tween::StopAllOf(fill.Get());
    fill->fill = 0;
    Localize();
    Paint(text.color);
    UnComplete();
}

void WishBox::Paint(Color color) {
    for (const Ref<Panel>& frame : frames) frame->color = color;
    for (const Ref<Panel>& portrait : portraits) portrait->color = color;
    for (const Ref<Subline>& subline : sublines) subline->done->color = color;
    fill->color = Faded(color, fill->color.a);
}

void WishBox::Localize() {
    lblPetName->text = text.petName;
    lblWish->text = Translations::Get(text.wishName, text.wishName);
    LayOutSteps();
}

void WishBox::UpdateName(const std::string& petName) {
    text.petName = petName;
    lblPetName->text = petName;
}

void WishBox::OnEnabled() { Translations::OnChanged().Add(this, &WishBox::Localize); }
void WishBox::OnDisabled() { Translations::OnChanged().Remove(this, &WishBox::Localize); }

// ---- steps ----

void WishBox::LayOutSteps() {
    if (sublines.empty()) sublines.push_back(firstSubline);
    while (int(sublines.size()) < NumSteps()) {
        sublines.push_back(CloneOf(firstSubline, firstSubline->GetEntity().Parent()));
        sublines.back()->Show(Subline::State::Open);
    }
    float height = HEAD_HEIGHT;
    for (int i = 0; i < int(sublines.size()); ++i) {
        const Ref<Subline>& subline = sublines[size_t(i)];
        const bool isVisible = i < visibleSublines;
        subline->GetEntity().SetActive(isVisible);
        if (!isVisible) continue;
        const std::string step = Translations::Get(text.steps[size_t(i)], text.steps[size_t(i)]);
        const int moreLines = charactersPerLine > 0 ? std::max(Utf8Length(step) - 1, 0) / charactersPerLine : 0;
        subline->SetText(step, moreLines == 0);
        const Ref<Element> line = subline->Get<Element>();
        line->SetSize({line->Size().x, STEP_HEIGHT + LINE_HEIGHT * float(moreLines)});
        height += line->Size().y;
    }
    const Ref<Element> card = open->Get<Element>();
    card->SetSize({card->Size().x, height});
}

void WishBox::ShowStep(int index, Subline::State state) {
    if (index >= 0 && index < NumSteps()) sublines[size_t(index)]->Show(state);
}
void WishBox::ShowAllSteps(Subline::State state) {
    for (int i = 0; i < NumSteps(); ++i) ShowStep(i, state);
}

void WishBox::SetSubline(int index, const std::string& step) {
    if (index < 0) return;
    if (index >= NumSteps()) text.steps.resize(size_t(index) + 1);
    text.steps[size_t(index)] = step;
    SetNumVisibleSublines(std::max(visibleSublines, index + 1));
    ShowStep(index, Subline::State::Open);
}

void WishBox::InsertSubline(int index, const std::string& step) {
    if (index < 0 || index >= NumSteps()) return SetSubline(index, step);
    text.steps.insert(text.steps.begin() + index, step);
    SetNumVisibleSublines(visibleSublines + 1);
    for (int i = NumSteps() - 1; i > index; --i) ShowStep(i, sublines[size_t(i) - 1]->Shown());
    ShowStep(index, Subline::State::Open);
}

void WishBox::SetNumVisibleSublines(int n) {
    visibleSublines = std::clamp(n, 0, NumSteps());
    LayOutSteps();
}

void WishBox::Fail() {
    constexpr float SECONDS = 0.45f, FARTHEST = 9;  // units
    constexpr float HALF_SWINGS = 6 * 3.14159f;
    ShowAllSteps(Subline::State::Failed);
    Paint(Theme::Get().lock);
    for (const Ref<Entity>& side : {open, closed}) {
        const Ref<Element> element = side->Get<Element>();
        Tween::Share(element.Get(), SECONDS, [element](float share) {
            element->position.x = std::sin(share * HALF_SWINGS) * FARTHEST * (1 - share);
        }).OnRealTime();
    }
}

// ---- folded or not ----

void WishBox::SetUnfolded(bool on) {
    open->SetActive(on);
    closed->SetActive(!on);
}

Vec2 WishBox::Size() const { return (Unfolded() ? open : closed)->Get<Element>()->Size(); }

// ---- hearts ----

void WishBox::ShowClaim() {
    Tween::Share(fill.Get(), FILL_SECONDS, [fill = fill](float share) { fill->fill = share; })
        .With(Ease::OutQuad)
        .OnRealTime();
}

void WishBox::CanBeClaimed(int scores) {
    Scores = scores;
    canBeClaimed = Animating = true;
    Fold();
    claimView->text = Format("+{0}", scores);
    const Ref<Entity> heart = claimView->EntityRef();
    heart->SetLocalScale(Vec3(0));
    heart->SetActive(true);
    Tween::Scale(heart, Vec3(1), 0.35f)
        .With(Ease::OutBack)
        .OnRealTime()
        .Then(Callback<>(this, &WishBox::HeartAppeared));
}

void WishBox::HeartAppeared() {
    Animating = false;
    Tween::Scale(claimView->EntityRef(), Vec3(1.12f), 0.45f).With(Ease::InOutQuad).OnRealTime().Repeat(-1, true);
}

void WishBox::Claim() {
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities", "heart_tap_sidepanel");
    Animating = true;
    const Ref<Entity> heart = claimView->EntityRef();
    Tween::StopAllOf(heart.Get());
    Tween::Scale(heart, Vec3(0), 0.2f).With(Ease::InBack).OnRealTime().Then(Callback<>(this, &WishBox::Claimed));
}

void WishBox::Claimed() {
    claimView->GetEntity().SetActive(false);
    onClick(this);
}

void WishBox::Tap() {
    const Ref<Button> touched = (Unfolded() ? open : closed)->Get<Button>();
    if (Animating || (touched && touched->HeldFor() >= LONGEST_TAP)) return;
    if (canBeClaimed) return Claim();
    onClick(this);
}

REGISTER(Subline)
REGISTER(WishBox)
REGISTER(WishDrawer)

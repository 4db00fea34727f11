#include "game/Wishes/Cards/WishBox.h"

#include "engine/platform/Translations.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Theme.h"
#include "game/Wishes/Cards/WishDrawer.h"

void Subline::Show(State state) {
    shown = state;
    done->GetEntity().SetActive(state == State::Done);
    fail->SetActive(state == State::Failed);
    text->color = state == State::Open ? openText : settledText;
}

void WishBox::SetUp(const WishCardText& content) {
    text = content;
    if (sublines.empty()) sublines.push_back(firstSubline);
    while (int(sublines.size()) < NumSteps()) sublines.push_back(CloneOf(firstSubline, firstSubline->GetEntity().Parent()));
    for (size_t i = 0; i < sublines.size(); ++i) sublines[i]->GetEntity().SetActive(int(i) < NumSteps());

    for (const Ref<Panel>& portrait : portraits) portrait->picture = text.petPicture;
    for (const Ref<Image>& icon : imgIcon) icon->picture = text.wishPicture;
    reward->text = Format("+{0}", text.hearts);
    reward->GetEntity().SetActive(text.hearts > 0);
    Tween::StopAllOf(fill.Get());
    fill->fill = 0;
    Paint(text.color);
    Localize();
    UnComplete();
    if (const Ref<Element> element = open->Get<Element>()) element->SetSize({element->Size().x, HEAD_HEIGHT + STEP_HEIGHT * float(NumSteps())});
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
    for (int i = 0; i < NumSteps(); ++i) sublines[size_t(i)]->SetText(Translations::Get(text.steps[size_t(i)], text.steps[size_t(i)]));
}

void WishBox::UpdateName(const std::string& petName) {
    text.petName = petName;
    lblPetName->text = petName;
}

void WishBox::OnEnabled() { Translations::OnChanged().Add(this, &WishBox::Localize); }
void WishBox::OnDisabled() { Translations::OnChanged().Remove(this, &WishBox::Localize); }

void WishBox::SetSubline(int index, Subline::State state) {
    if (index >= 0 && index < NumSteps()) sublines[size_t(index)]->Show(state);
}
void WishBox::SetAllSublines(Subline::State state) {
    for (int i = 0; i < NumSteps(); ++i) SetSubline(i, state);
}

void WishBox::SetUnfolded(bool on) {
    open->SetActive(on);
    closed->SetActive(!on);
}

Vec2 WishBox::Size() const { return (Unfolded() ? open : closed)->Get<Element>()->Size(); }

void WishBox::ShowClaim() {
    Tween::Share(fill.Get(), FILL_SECONDS, [fill = fill](float share) { fill->fill = share; }).With(Ease::OutQuad).OnRealTime();
}

REGISTER(Subline)
REGISTER(WishBox)
REGISTER(WishDrawer)

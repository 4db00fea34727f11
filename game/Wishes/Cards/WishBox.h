#pragma once
#include "engine/ui/Element.h"
#include "engine/ui/Panel.h"
#include "game/Wishes/Cards/Subline.h"

/// What a card says. Texts are terms of the translations, or shown as they are when there is no such term.
struct WishCardText {
    std::string petName, petPicture;
    std::string wishName, wishPicture;
    std::vector<std::string> steps;
    int hearts = 0;
    Color color;
};

/// One card of the side panel: which pet wishes what, and what is to be done. Folded up it is a small
/// square with the two pictures.
class WishBox final : public Component {
public:
    void SetUp(const WishCardText& content);
    /// In the player's language.
    void Localize();
    void UpdateName(const std::string& petName);

    // Steps count from 0; others are ignored.
    void Complete() { SetAllSublines(Subline::State::Done); }
    void UnComplete() { SetAllSublines(Subline::State::Open); }
    void CompleteSubline(int index) { SetSubline(index, Subline::State::Done); }
    void ErrorSubline(int index) { SetSubline(index, Subline::State::Failed); }
    void UncompliteSubline(int index) { SetSubline(index, Subline::State::Open); }
    int NumSteps() const { return int(text.steps.size()); }
    const std::vector<Ref<Subline>>& Sublines() const { return sublines; }

    void Fold() { SetUnfolded(false); }
    void UnFold() { SetUnfolded(true); }
    bool Unfolded() const { return open && open->ActiveSelf(); }
    /// As it is now, folded or not.
    Vec2 Size() const;
    /// Fills with the wish's colour, while its hearts fly.
    void ShowClaim();

    Event<Ref<WishBox>> onClick;
    void Tap() { onClick(this); }
    METHODS(Tap)

    int Scores = 0;  // hearts to claim

    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the template.
    Ref<Entity> open, closed;
    Ref<Label> lblPetName, lblWish, reward;
    std::vector<Ref<Panel>> frames;     // in the wish's colour
    std::vector<Ref<Panel>> portraits;  // the pet's face
    std::vector<Ref<Image>> imgIcon;    // the wish's picture
    Ref<Image> fill;
    Ref<Subline> firstSubline;          // the others are its copies
    FIELDS(open, closed, lblPetName, lblWish, reward, frames, portraits, imgIcon, fill, firstSubline)

private:
    void SetUnfolded(bool on);
    void SetSubline(int index, Subline::State state);
    void SetAllSublines(Subline::State state);
    void Paint(Color color);

    static constexpr float HEAD_HEIGHT = 78, STEP_HEIGHT = 26, FILL_SECONDS = 0.35f;
    WishCardText text;
    std::vector<Ref<Subline>> sublines;
};

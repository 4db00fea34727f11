#pragma once
#include "engine/ui/Element.h"
#include "game/Look/Panel.h"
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
    void Complete() { ShowAllSteps(Subline::State::Done); }
    void UnComplete() { ShowAllSteps(Subline::State::Open); }
    /// Nothing comes of this wish: the card turns grey and shakes its head.
    void Fail();
    void CompleteSubline(int index) { ShowStep(index, Subline::State::Done); }
    /// It is to be done again, and stays crossed until then.
    void ErrorSubline(int index) { ShowStep(index, Subline::State::Failed); }
    void UncompliteSubline(int index) { ShowStep(index, Subline::State::Open); }
    /// The step says that from now on, and is open; the card grows when it has none there.
    void SetSubline(int index, const std::string& step);
    /// The steps from there on move down.
    void InsertSubline(int index, const std::string& step);
    /// The first `n`.
    void SetNumVisibleSublines(int n);
    void HideSublines() { SetNumVisibleSublines(0); }
    int NumSteps() const { return int(text.steps.size()); }
    const std::vector<Ref<Subline>>& Sublines() const { return sublines; }

    void Fold() { SetUnfolded(false); }
    void UnFold() { SetUnfolded(true); }
    bool Unfolded() const { return open && open->ActiveSelf(); }
    /// As it is now, folded or not.
    Vec2 Size() const;
    /// Fills with the wish's colour, while its hearts fly.
    void ShowClaim();

    /// Folded up, it offers that many hearts until the player taps it; `onClick` follows when they are out.
    void CanBeClaimed(int scores);
    bool canBeClaimed = false;
    bool Animating = false;  // takes no taps meanwhile

    Event<Ref<WishBox>> onClick;
    /// A finger that rests on the card for half a second is no tap.
    void Tap();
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
    Ref<Subline> firstSubline;   // the others are its copies
    Ref<Panel> claimView;        // the hearts it offers
    int charactersPerLine = 40;  // a longer step takes more lines; 0: never
    FIELDS(open, closed, lblPetName, lblWish, reward, frames, portraits, imgIcon, fill, firstSubline, claimView,
           charactersPerLine)

private:
    void SetUnfolded(bool on);
    void ShowStep(int index, Subline::State state);
    void ShowAllSteps(Subline::State state);
    /// One line for each step, and room for them all.
    void LayOutSteps();
    void Paint(Color color);

    // The heart comes, beats until it is tapped, and goes.
    void HeartAppeared();
    void Claim();
    void Claimed();

    static constexpr float HEAD_HEIGHT = 78, STEP_HEIGHT = 26, LINE_HEIGHT = 20, FILL_SECONDS = 0.35f,
                           LONGEST_TAP = 0.5f;
    WishCardText text;
    std::vector<Ref<Subline>> sublines;
    int visibleSublines = 0;
};

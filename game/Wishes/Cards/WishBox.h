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
    /// The wish has failed: the card turns grey and shakes from side to side.
    void Fail();
    void CompleteSubline(int index) { ShowStep(index, Subline::State::Done); }
    /// Marks a step with a cross, because the player has to do it again.
    void ErrorSubline(int index) { ShowStep(index, Subline::State::Failed); }
    void UncompliteSubline(int index) { ShowStep(index, Subline::State::Open); }
    /// Changes the text of a step and opens it again. The card grows when there is no such step yet.
    void SetSubline(int index, const std::string& step);
    /// Inserts a step; the one that was there and all after it move down.
    void InsertSubline(int index, const std::string& step);
    /// Shows only the first `n` steps.
    void SetNumVisibleSublines(int n);
    void HideSublines() { SetNumVisibleSublines(0); }
    int NumSteps() const { return int(text.steps.size()); }
    const std::vector<Ref<Subline>>& Sublines() const { return sublines; }

    void Fold() { SetUnfolded(false); }
    void UnFold() { SetUnfolded(true); }
    bool Unfolded() const { return open && open->ActiveSelf(); }
    /// The present size, which depends on whether the card is folded.
    Vec2 Size() const;
    /// Fills with the wish's colour, while its hearts fly.
    void ShowClaim();

    /// The card folds up and offers that many hearts until the player taps it. `onClick` is raised when they have left
    /// the card.
    void CanBeClaimed(int scores);
    bool canBeClaimed = false;
    bool Animating = false;  // while true, the card ignores taps

    Event<Ref<WishBox>> onClick;
    /// Called when the finger is lifted. After half a second or more it does not count as a tap.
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
    int charactersPerLine = 40;  // a longer step is broken into lines; 0: never
    FIELDS(open, closed, lblPetName, lblWish, reward, frames, portraits, imgIcon, fill, firstSubline, claimView,
           charactersPerLine)

private:
    void SetUnfolded(bool on);
    void ShowStep(int index, Subline::State state);
    void ShowAllSteps(Subline::State state);
    /// One line for each step, and room for them all.
    void LayOutSteps();
    void Paint(Color color);

    // The heart appears, beats until it is tapped, and leaves.
    void HeartAppeared();
    void Claim();
    void Claimed();

    static constexpr float HEAD_HEIGHT = 78, STEP_HEIGHT = 26, LINE_HEIGHT = 20, FILL_SECONDS = 0.35f,
                           LONGEST_TAP = 0.5f;
    WishCardText text;
    std::vector<Ref<Subline>> sublines;
    int visibleSublines = 0;
};

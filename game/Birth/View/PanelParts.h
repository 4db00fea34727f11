#pragma once
// The pieces of the panel that tells the kitten's story.

#include "engine/Prelude.h"
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Adverts/AdOrTicketFace.h"
#include "game/Economy/TicketWatch.h"

/// A progress bar that lines divide into one part per step.
class SeparatedBar final : public Component {
public:
    int NumberOfSeparate() const { return numberOfSeparate; }
    /// At least one.
    void SetNumberOfSeparate(int number);
    /// How many parts are full.
    void SetValue(int value);

    Ref<Image> bar;
    Ref<Element> separateTemplate;  // the first line; the others are copies of it
    FIELDS(bar, separateTemplate)

private:
    int numberOfSeparate = 0;
    std::vector<Ref<Element>> spawnedSeparates;
};

/// The title of the panel, with or without the bar below it.
class BirthOfPetHeader final : public Component {
public:
    void SetText(const std::string& key);
    void Localize();
    Ref<SeparatedBar> Bar() const { return bar; }

    Ref<Label> label;
    Ref<SeparatedBar> bar;  // may be absent
    FIELDS(label, bar)

private:
    std::string LocalizationKey;
};

/// One line of text below the title. If it describes a wish, it also has a picture, and hearts or a tick.
class DescriptionView final : public Component {
public:
    /// With `useCheckBox`, the present text gets a tick for a moment before the new one takes its place.
    /// `setCheckBoxActive` shows the hearts in place of a tick.
    void Initialize(const std::string& descriptionKey, const std::string& icon, int heartsNumber, bool useCheckBox,
                    bool setCheckBoxActive);
    /// Shows the tick (true) or the hearts (false).
    void SetCheckboxActive(bool active);
    void Localize();

    Ref<Label> descriptionLabel;
    Ref<Image> wishIcon;  // these may be absent
    Ref<Label> rewardLabel;
    Ref<Entity> checkBox, reward;
    FIELDS(descriptionLabel, wishIcon, rewardLabel, checkBox, reward)

private:
    void ShowNextStep();
    std::string LocalizationKey;
    RoutineHandle ticking;
};

/// The clock until the birth, as far as other code may change it.
class IBirthClock {
public:
    virtual ~IBirthClock() = default;
    /// Lets the player end it at once, for an advert or a ticket.
    virtual void OfferToSkip() = 0;
    /// To be called when it is too late to pay for skipping.
    virtual void WithdrawOffer() = 0;

    static inline Ref<IBirthClock> running;  // null while no clock runs
};

/// Shows that clock in the panel, with a button to skip the wait. The button shows the price that the window will ask
/// for.
class TimerView final : public Component {
public:
    void SetRemainingTime(TimeSpan remaining);
    void ShowSkipMenu();
    void CloseSkipMenu();
    /// "14:32"; hours are not shown.
    static std::string TextOf(TimeSpan remaining);

    void OnStart() override;
    void OnEnabled() override { tickets.Follow({this, &TimerView::ShowPrice}); }
    void OnDisabled() override { tickets.Leave(); }

    Ref<Label> label;
    Ref<Button> skipButton;
    int adTicketsPrice = 1;  // must be the same as in that window
    FIELDS(label, skipButton, adTicketsPrice)

private:
    void ShowPrice();

    int shownSeconds = -1;
    AdOrTicketFace face;
    TicketWatch tickets;
};

#pragma once
// The pieces of the panel that tells the kitten's story.

#include "engine/Prelude.h"
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Adverts/AdOrTicketFace.h"
#include "game/Economy/TicketWatch.h"

/// A bar in as many parts as there are steps, with a line between each two.
class SeparatedBar final : public Component {
public:
    int NumberOfSeparate() const { return numberOfSeparate; }
    /// At least one.
    void SetNumberOfSeparate(int number);
    /// So many parts of it are full.
    void SetValue(int value);

    Ref<Image> bar;
    Ref<Element> separateTemplate;  // one line; the others are copies that lie beside it
    FIELDS(bar, separateTemplate)

private:
    int numberOfSeparate = 0;
    std::vector<Ref<Element>> spawnedSeparates;
};

/// The title, alone or over the bar.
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

/// One line below the title; with a picture and hearts or a tick where it tells of a wish.
class DescriptionView final : public Component {
public:
    /// `useCheckBox` shows the tick for a moment, `setCheckBoxActive` puts the hearts back in its place.
    void Initialize(const std::string& descriptionKey, const std::string& icon, int heartsNumber, bool useCheckBox,
                    bool setCheckBoxActive);
    /// The tick, or the hearts.
    void SetCheckboxActive(bool active);
    void Localize();

    Ref<Label> descriptionLabel;
    Ref<Image> wishIcon;  // these may be absent
    Ref<Label> rewardLabel;
    Ref<Entity> checkBox, reward;
    FIELDS(descriptionLabel, wishIcon, rewardLabel, checkBox, reward)

private:
    void ShowHearts() { SetCheckboxActive(false); }
    std::string LocalizationKey;
    RoutineHandle ticking;
};

/// The time until the birth, as others may touch it.
class IBirthClock {
public:
    virtual ~IBirthClock() = default;
    /// Lets the player end it at once, for an advert or a ticket.
    virtual void OfferToSkip() = 0;
    /// Too late for that.
    virtual void WithdrawOffer() = 0;

    static inline Ref<IBirthClock> running;  // absent while there is none
};

/// The same time in the panel, with a button that ends it and shows what its window will ask for.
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
    int adTicketsPrice = 1;  // as in that window
    FIELDS(label, skipButton, adTicketsPrice)

private:
    void ShowPrice();

    int shownSeconds = -1;
    AdOrTicketFace face;
    TicketWatch tickets;
};

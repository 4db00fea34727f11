#pragma once
#include <deque>

#include "engine/ui/Label.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// Hands over the tickets of one or more days. Several givers may ask for it: one comes after the other.
class SubscribeDailyBonusMenu final : public SoundingMenu {
public:
    /// Opens as soon as the game allows. `onClaimed` gets the number of days, once they are paid out; a player who
    /// closes the window is offered them again at the next start.
    static void Offer(int days, Callback<int> onClaimed);
    /// Somebody is to get tickets, now or in a moment.
    static bool IsAwaited();

    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    void GetBonus();

    Ref<StringIntData> _ticketsCountData;  // for a day
    FIELDS(_ticketsCountData)
    void Check(ContentCheck& check) const override { check.Needs(_ticketsCountData, "_ticketsCountData"); }

private:
    struct Bonus {
        int days;
        Callback<int> onClaimed;
    };
    int Tickets() const { return waiting.empty() ? 0 : waiting.front().days * _ticketsCountData->val; }
    bool CanShowMenu() const;
    Routine ShowWhenPossible();
    void Leave();
    void Landed();

    std::deque<Bonus> waiting;
    std::vector<Bonus> declined;  // in this run
    Ref<Label> lblTickets;
    bool isAsking = false;    // waits for its moment
    Ref<View> joinedIn;       // open when it was asked for; perhaps none
    bool isReceived = false;  // since it was shown
};

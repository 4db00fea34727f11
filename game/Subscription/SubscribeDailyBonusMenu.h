#pragma once
#include <deque>

#include "engine/ui/Label.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// The window that gives a member the tickets of one or more days. If several memberships ask for it, it opens for one
/// after the other.
class SubscribeDailyBonusMenu final : public SoundingMenu {
public:
    /// Opens the window as soon as the game allows. Calls `onClaimed` with the number of days when the player has taken
    /// the tickets. If the player closes the window without taking them, it opens again at the next start.
    static void Offer(int days, Callback<int> onClaimed);

    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    void GetBonus();

    Ref<StringIntData> _ticketsCountData;  // tickets per day
    FIELDS(_ticketsCountData)
    void Check(ContentCheck& check) const override { check.Needs(_ticketsCountData, "_ticketsCountData"); }

private:
    struct Bonus {
        int days;
        Callback<int> onClaimed;
    };
    int Tickets() const { return waiting.empty() ? 0 : waiting.front().days * _ticketsCountData->val; }
    Routine ShowWhenPossible();
    void Leave();
    void Landed();

    std::deque<Bonus> waiting;
    std::vector<Bonus> declined;  // closed without taking the tickets since the game started
    Ref<Label> lblTickets;
    bool isAsking = false;    // while `ShowWhenPossible` waits
    bool isReceived = false;  // the player has taken the tickets
};

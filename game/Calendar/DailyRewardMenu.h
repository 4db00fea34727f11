#pragma once
#include "engine/ui/Label.h"
#include "game/Adverts/AdButton.h"
#include "game/Look/Card.h"
#include "game/Views/Menu.h"

namespace DailyRewards {

/// The card of one day.
class DailyRewardBadge final : public Component {
public:
    /// "Day 3"
    void SetDay(int number, const std::string& title);
    void SetStatusClaimed() { Show(CardState::Done, false); }
    void SetStatusUnClaimed() { Show(CardState::Own, false); }
    /// The next gift: free today, or for an advert.
    void SetStatusCurrent(bool isToday) { Show(CardState::Get, isToday); }

private:
    void Show(CardState state, bool isToday);
};

/// The window with the seven cards; today's is golden. Once the player has taken that gift, the next one can be had for
/// an advert or a ticket.
class DailyRewardMenu final : public SoundingMenu {
public:
    static void Open();
    void Initialize() override;
    void Show(Turn turn) override;

private:
    void SeeWhatIsReady();
    void Refresh();
    void Claim(bool force);
    void ClaimToday() { Claim(false); }
    void ClaimNext() { Claim(true); }
    void NextStep();
    void Close() { GoBack(); }
    static void ShowLater();

    std::vector<Ref<DailyRewardBadge>> dayBadgeWithoutRavidoduzs;  // in the order of the days
    Ref<Button> btnClaim;
    Ref<AdButton> adButton;
    Ref<Label> claimLocalization;
    int readyRewardIndex = 0;
    // What the player has taken today.
    bool isFreeRewardClaimed = false, IsTodayRewardReady = false, IsRewardReady = false, RewardState = false;
};

}  // namespace DailyRewards

using DailyRewards::DailyRewardMenu;

#include "game/Subscription/SubscribeDailyReward.h"

#include "game/Common/StringConstants.h"
#include "game/Economy/TimeManager.h"

REGISTER(SubscribeDailyReward)
REGISTER(PremiumOfferDailyReward)

// ---- membership for a week ----

bool SubscribeDailyReward::IsRunning() const { return HasBegun() && TimeManager::UtcNow() < Expires().Get(); }

int SubscribeDailyReward::Waiting() const {
    const ClubDays days{Purchased().Get(), Expires().Get(), Claimed().Get()};
    return std::max(Owed().Get(), 0) + (HasBegun() ? days.Waiting(TimeManager::UtcNow(), isActive) : 0);
}

void SubscribeDailyReward::Remember(const SubscribeInfoContainer& info) const {
    // A membership that was bought after the end of the last one is counted from its own start. Otherwise the last one
    // was extended, and its start remains.
    const bool isNew = !HasBegun() || info.PurchaseDate >= Expires().Get();
    if (isNew) {
        Owed().Set(Waiting());
        Claimed().Delete();
    }
    if (isNew || info.PurchaseDate < Purchased().Get()) Purchased().Set(info.PurchaseDate);
    Expires().Set(info.ExpireDate);
    Duration().Set(ClubDays{Purchased().Get(), info.ExpireDate}.Duration());
}

void SubscribeDailyReward::DailyReward(const SubscribeInfoContainer& info) {
    isActive = false;
    if (info.ExpireDate > DateTime()) Remember(info);  // it may have ended already, if the store reports it late
    isActive = info.HasReceipt;
    if (!HasBegun()) return;
    const int waiting = Waiting();
    if (waiting > 0)
        SubscribeDailyBonusMenu::Offer(waiting, {this, &SubscribeDailyReward::OnRewardsClaimed});
    else if (!isActive)
        OnRewardsClaimed(0);  // all days were collected: forget the membership
}

void SubscribeDailyReward::OnRewardsClaimed(int days) {
    const int owed = std::clamp(Owed().Get(), 0, days);
    Owed().Set(Owed().Get() - owed);
    Claimed().Set(Claimed().Get() + days - owed);
    if (isActive) return;
    Owed().Delete();
    Purchased().Delete();
    Expires().Delete();
    Duration().Delete();
    Claimed().Delete();
}

// ---- membership that never ends ----

static Saved<int> PremiumPurchased() { return {StringConstants::PREMIUM_PURCHASED_KEY}; }
static Saved<DateTime> PremiumDate() { return {StringConstants::PREMIUM_PURCHASED_DATE_KEY}; }
static Saved<int> PremiumClaimed() { return {StringConstants::PREMIUM_CLAIMED_DAYS_KEY, -1}; }

bool PremiumOfferDailyReward::IsPremiumPurchased() { return PremiumPurchased().Get() == 1; }

void PremiumOfferDailyReward::MarkAsPurchased(bool isPurchased) {
    PremiumPurchased().Set(isPurchased);
    if (!isPurchased || PremiumDate().Exists()) return;
    PremiumDate().Set(TimeManager::UtcNow());
    PremiumClaimed().Set(-1);
}

int PremiumOfferDailyReward::CalculateDaysForClaim() const {
    if (!PremiumDate().Exists()) {
        Log::Info(this, "[PremiumReward] PurchasedDateString is empty -> no days to claim.");
        return 0;
    }
    const DateTime today = TimeManager::UtcNow().Date();
    // If the saved date cannot be read, the player gets no days for free.
    const DateTime purchased = Saved<DateTime>(PremiumDate().Key(), today + TimeSpan::Days(1)).Get();
    const int passed = std::max((today - purchased.Date()).DaysPart(), 0);
    const int claimed = std::max(PremiumClaimed().Get(), -1);
    const int waiting = purchased > TimeManager::UtcNow() ? 0 : std::max(passed - claimed, 0);
    Log::Info(this,
              Format("[PremiumReward] SimpleCalc: purchased={0}, today={1}, diffDays={2}, claimed={3}, toClaim={4}",
                     purchased.Text(), today.Text(), passed, claimed, waiting));
    return waiting;
}

void PremiumOfferDailyReward::ShowDailyRewardMenu() {
    const int days = IsPremiumPurchased() ? CalculateDaysForClaim() : 0;
    if (days < 1) return;
    Log::Info(this, "[PremiumReward] ShowMenu called");
    SubscribeDailyBonusMenu::Offer(days, {this, &PremiumOfferDailyReward::SaveDataReward});
}

void PremiumOfferDailyReward::SaveDataReward(int days) {
    const DateTime now = TimeManager::UtcNow();
    PremiumClaimed().Set(PremiumClaimed().Get() + days);
    Saved<DateTime>(StringConstants::PREMIUM_LAST_REWARD_KEY).Set(now);
    Log::Info(this, Format("[PremiumReward] Saved claimed days = {0}, last reward = {1}", PremiumClaimed().Get(),
                           now.Text()));
}

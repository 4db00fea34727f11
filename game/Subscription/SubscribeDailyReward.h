#pragma once
#include "game/Common/StringConstants.h"
#include "game/Saving/Saved.h"
#include "game/Subscription/ClubDays.h"
#include "game/Subscription/SubscribeDailyBonusMenu.h"

/// What the store says about the membership; dates are UTC, and missing where it says nothing.
struct SubscribeInfoContainer {
    bool HasReceipt = false;  // it runs
    DateTime ExpireDate, PurchaseDate;
};

/// Counts the days of the membership, and hands over their tickets as soon as the player has a moment.
class SubscribeDailyReward final : public Component {
public:
    void DailyReward(const SubscribeInfoContainer& info);
    /// By what was saved: holds while the store has not answered.
    bool IsRunning() const;
    SubscribeInfoContainer LastKnown() const { return {IsRunning(), Expires().Get(), Purchased().Get()}; }
    /// A membership was begun, and not yet settled after its end.
    bool HasBegun() const { return Purchased().Exists(); }

    std::string prefsKey = "SubscribeDailyReward";
    FIELDS(prefsKey)

private:
    Saved<DateTime> Purchased() const { return {prefsKey + ":" + StringConstants::KEY_PURCHASED_TIME}; }
    Saved<DateTime> Expires() const { return {prefsKey + ":" + StringConstants::KEY_EXPIRE_DATE}; }
    Saved<int> Claimed() const { return {prefsKey + ":" + StringConstants::KEY_CLAIMED_DAYS_COUNT, -1}; }
    Saved<int> Duration() const { return {prefsKey + ":" + StringConstants::KEY_SUBSCRIBE_DURATION}; }
    Saved<int> Owed() const { return {prefsKey + ":owedDaysCount"}; }  // of earlier memberships
    int Waiting() const;
    void Remember(const SubscribeInfoContainer& info) const;
    void OnRewardsClaimed(int days);
    bool isActive = false;
};

/// The same for a membership for ever.
class PremiumOfferDailyReward final : public Component {
public:
    void MarkAsPurchased(bool isPurchased);
    static bool IsPremiumPurchased();
    void ShowDailyRewardMenu();
    METHODS(MarkAsPurchased, ShowDailyRewardMenu)

private:
    int CalculateDaysForClaim() const;
    void SaveDataReward(int days);
};

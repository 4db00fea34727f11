#pragma once
#include "game/Common/StringConstants.h"
#include "game/Saving/Saved.h"
#include "game/Subscription/ClubDays.h"
#include "game/Subscription/SubscribeDailyBonusMenu.h"

/// What the store says about the membership. Dates are UTC, and empty when the store does not know them.
struct SubscribeInfoContainer {
    bool HasReceipt = false;  // the membership is valid now
    DateTime ExpireDate, PurchaseDate;
};

/// Counts the days of the membership, and offers the player their tickets.
class SubscribeDailyReward final : public Component {
public:
    void DailyReward(const SubscribeInfoContainer& info);
    /// Whether the membership is valid by its saved end. Used until the store has answered.
    bool IsRunning() const;
    SubscribeInfoContainer LastKnown() const { return {IsRunning(), Expires().Get(), Purchased().Get()}; }
    /// True from the beginning of a membership until the tickets of all its days were handed out.
    bool HasBegun() const { return Purchased().Exists(); }

    std::string prefsKey = "SubscribeDailyReward";
    FIELDS(prefsKey)

private:
    Saved<DateTime> Purchased() const { return {prefsKey + ":" + StringConstants::KEY_PURCHASED_TIME}; }
    Saved<DateTime> Expires() const { return {prefsKey + ":" + StringConstants::KEY_EXPIRE_DATE}; }
    Saved<int> Claimed() const { return {prefsKey + ":" + StringConstants::KEY_CLAIMED_DAYS_COUNT, -1}; }
    Saved<int> Duration() const { return {prefsKey + ":" + StringConstants::KEY_SUBSCRIBE_DURATION}; }
    // Days of earlier memberships that were not collected.
    Saved<int> Owed() const { return {prefsKey + ":owedDaysCount"}; }
    int Waiting() const;
    void Remember(const SubscribeInfoContainer& info) const;
    void OnRewardsClaimed(int days);
    bool isActive = false;
};

/// The same for a membership that never ends.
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

#include "game/Activities/UnlockOffer.h"

#include "game/Activities/ActivityShop.h"
#include "game/Adverts/RewardAds.h"
#include "game/Saving/Saved.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

void UnlockOffer::Ask(Callback<bool> onPaid) const {
    using Corvale::Master::Analytics, Corvale::Master::AnalyticsProviderType;
    const Ref<IActivityShop> shop = IActivityShop::instance;
    if (shop && !viewId.empty() && shop->ShowUnlockWindow(viewId, onPaid)) return;
    if (shop && viewId.empty() && shop->TrySpendTickets(tickets, analyticsKey)) return onPaid(true);
    const auto advertEnded = [onPaid, key = analyticsKey](bool isEarned) {
        if (!isEarned) return;
        Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "reward_watch", key);
        onPaid(true);
    };
    const Callback<bool> answer(onPaid.Owner(), advertEnded);
    if (takesAnyAdvert) return Corvale::Master::Ads::ShowRewardedWithFallback(RewardAds::Kept(answer), placement);
    RewardAds::ShowRewardedWithWindow(answer, placement);
}

void UnlockOffer::Remember(const std::string& saveKey) {
    Saved<int>(saveKey).Set(1);
    if (const auto saves = SaveHolder::SaveService()) saves->Save(true);
}

void UnlockOffer::CloseWindow() const {
    const Ref<UIManager> windows = UIManager::Instance();
    const Ref<View> open = windows->CurrentView();
    if (open && !viewId.empty() && open->viewID == viewId) windows->GoBack();
}

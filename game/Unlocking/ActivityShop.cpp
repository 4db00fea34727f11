#include "game/Unlocking/ActivityShop.h"

#include "game/Adverts/TicketsManager.h"
#include "game/Unlocking/SceneDecorMenus.h"
#include "game/Views/UIManager.h"

REGISTER(ActivityShop)

bool ActivityShop::ShowUnlockWindow(const std::string& viewId, Callback<bool> onWatched) {
    const Ref<UIManager> views = UIManager::Instance();
    const Ref<Menu> window = views->GetView<Menu>(viewId);  // returns another menu when the id is unknown
    if (!window || window->viewID != viewId) return false;
    const Ref<RewardActivityMenu> asks = dynamic_cast<RewardActivityMenu*>(window.Get());
    if (!asks && !dynamic_cast<UpgradeSceneDecorMenu*>(window.Get())) return false;
    if (asks) {
        // The callback may still be there from a window that was closed without paying.
        asks->onWatched.RemoveAll(onWatched);
        asks->onWatched.Add(onWatched);
    }
    views->Show<Menu>(true, viewId);
    return true;
}

bool ActivityShop::TrySpendTickets(int price, const std::string& analyticsKey) {
    bool isPaid = false;
    const AnalyticsEventSender report{"ticket_watch", Corvale::Master::AnalyticsProviderType::AppMetrica, analyticsKey};
    TicketsManager::Instance()->TrySpendTicketOrDefault(price, report, Callback<>(this, [&isPaid] { isPaid = true; }));
    return isPaid;
}

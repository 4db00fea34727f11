/*
 * Reacts to links that contain the park's keyword by queueing the event window after a short
 * delay. A link that came before this component started is read from the manager in OnStart; later
 * ones arrive through its onDeeplink event, and both end in OnDeeplink.
 */
#include "game/Park/DeeplinkRavidoduzs.h"

#include "game/Common/StringConstants.h"
#include "game/Notifications/DeeplinksManager.h"
#include "game/Saving/Saved.h"
#include "game/Views/UIManager.h"

REGISTER(RavidoduzsEventMenu, Menu)
REGISTER(DeeplinkRavidoduzs)

static constexpr const char* PARK_LINK = "ravidoduz_park";

void RavidoduzsEventMenu::Initialize() {
    OnClick("GoToPark", &RavidoduzsEventMenu::GoToPark);
    OnClick("Close", &RavidoduzsEventMenu::GoBack);
}

void RavidoduzsEventMenu::Show(Turn turn) {
    Log::Info("[Deep] RavidoduzsEventMenu show");
    Menu::Show(turn);
}

void RavidoduzsEventMenu::Hide(Turn turn) {
    Log::Info("[Deep] RavidoduzsEventMenu hide");
    Menu::Hide(turn);
}

void DeeplinkRavidoduzs::OnStart() {
    const Ref<DeeplinksManager> links = DeeplinksManager::Instance();
    std::string link = links->deeplinkURL;
    const Saved<int> test(StringConstants::RAVIDODUZ_TEST_EVENT);
    if (test.Get() == 1) {
        // The test flag works once: it is cleared before use, and it replaces whatever link was
        // stored.
        test.Set(0);
        link = PARK_LINK;
    }
    if (!link.empty()) {
        Log::Info("[Deep] DeeplinkRavidoduzs start " + link);
        OnDeeplink(link);
    }
    links->onDeeplink.Add(this, &DeeplinkRavidoduzs::OnDeeplink);
}

void DeeplinkRavidoduzs::OnDestroyed() {
    // The manager may be gone already when the scene is torn down.
    if (const Ref<DeeplinksManager> links = DeeplinksManager::Instance())
        links->onDeeplink.RemoveAll(this, &DeeplinkRavidoduzs::OnDeeplink);
}

void DeeplinkRavidoduzs::OnDeeplink(const std::string& link) {
    Log::Info("[Deep] OnDeeplink " + link);
    // The keyword may stand anywhere in the link. Other links return before the Reset, so they
    // stay with the manager.
    if (link.find(PARK_LINK) == std::string::npos) return;
    DeeplinksManager::Instance()->Reset();
    CallLater(this, 1, {this, &DeeplinkRavidoduzs::ShowMenu});
}

void DeeplinkRavidoduzs::ShowMenu() {
    Log::Info("[Deep] Show menu");
    UIManager::Instance()->Queue<RavidoduzsEventMenu>();
}

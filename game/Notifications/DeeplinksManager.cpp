#include "game/Notifications/DeeplinksManager.h"

#include "engine/platform/Outside.h"

REGISTER(DeeplinksManager)

Routine DeeplinksManager::InitializeAsync() {
    InitializeInstance();
    DeepLinks::OnActivated().Add(this, &DeeplinksManager::OnDeepLinkActivated);
    if (!DeepLinks::LaunchAddress().empty()) OnDeepLinkActivated(DeepLinks::LaunchAddress());
    isInitialized = true;
    co_return;
}

void DeeplinksManager::OnDeepLinkActivated(const std::string& url) {
    Log::Info("[Deep] OnDeepLinkActivated " + url);
    deeplinkURL = url;
    onDeeplink(url);
}

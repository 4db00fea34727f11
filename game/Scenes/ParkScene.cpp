#include "game/Scenes/ParkScene.h"

#include "game/Bootstrap/SceneManager2.h"
#include "game/Scenes/GameController.h"
#include "game/States/GameStateManager.h"
#include "game/Views/UIManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

REGISTER(ParkScene)

void ParkScene::OnStart() {
    using namespace Corvale::Master;
    GameStateManager::Instance()->pauseOnMenu = false;
    UIManager::Instance()->SetButtonStates({{"Throw", false}, {"Jump", true}, {"Wheel", true}, {"Act", false}, {"ActSmall", true},
                                            {"WalletCoins", true}, {"WalletBadges", false}, {"Booth", true}, {"Wardrobe", false},
                                            {"Archive", false}, {"SubscribeBtn", false}, {"Like", false}, {"LikeInactive", true},
                                            {"Movement", false}, {"Rotation", false}});  // nobody is steered here
    SceneManager2::Instance()->PanelOff();
    Ads::HasAnyNoAdsReason() ? Ads::HideBanner() : Ads::ShowBanner();
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "qr_meta_activities", "qr_park_move");
}

void ParkScene::ShowGoHomeMenu() { GameController::Instance()->ShowGoHomeMenu(); }

#pragma once
// The whole game with a save folder of its own, for what only shows over several starts.

#include <gtest/gtest.h>

#include "engine/platform/AdService.h"
#include "engine/platform/AppInfo.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/StoreService.h"
#include "engine/platform/Web.h"
#include "game/Shop/IAPService.h"
#include "game/States/GameStateManager.h"
#include "game/Wardrobe/Window/GetDecorationPopupController.h"
#include "services/common/EngineEvents.h"
#include "services/iap/IAPManager.h"
#include "tests/PlayWorld.h"
#include "tests/engine/platform/TemporaryFolder.h"

/// Whoever knows the game is offered something to wear at its start, which stops the clock. For tests of other things;
/// right after the start, before the house is there.
inline void OfferNoPresent(PlayWorld& world) {
    ASSERT_TRUE(world.RunUntil(20, [] { return bool(Scenes::Find<GetDecorationPopupController>()); }));
    Destroy(Scenes::Find<GetDecorationPopupController>());
}

struct RunningGame : testing::Test {
    TemporaryFolder folder;
    std::unique_ptr<PlayWorld> world;
    bool isStoreOffline = false;  // from the next start on
    bool knowsTheGame = true;     // the lesson and the first wishes are over

    void SetUp() override { Start(); }
    void TearDown() override {
        Stop();
        Preferences::Open("");
        AppInfo::UseSaveFolder("");
    }
    /// From the first frame until the player can walk. What was not saved before is lost, as after a crash.
    void Start() {
        Stop();
        world = std::make_unique<PlayWorld>();
        Application::Shutdown();
        AppInfo::UseSaveFolder(folder.path);
        Preferences::Open(folder.File("preferences.db"));
        if (knowsTheGame) {
            Preferences::SetInt("ControlsTutorDone", 1);
            Preferences::SetInt("FirstWishesDone", 99);
        }
        Web::PretendReachable(true);
        StoreService::SetMood(isStoreOffline ? StoreService::Mood::Offline : StoreService::Mood::Works);
        AdService::OnFullScreen().Add(&Application::SetPaused);
        StoreService::OnDialog().Add(&Application::SetPaused);
        ASSERT_TRUE(Application::Start("boot"));
        OfferNoPresent(*world);
        ASSERT_TRUE(world->RunUntil(20, [] { return GameStateManager::Instance()->currentState() == "Game"; }));
    }
    bool WaitForPrice(Corvale::IAP::ShopProductNames product) {
        return world->RunUntil(10, [=] { return IAPService::GetProductPrice(product) != IAPService::NO_PRICE; });
    }
    void Stop() {
        Preferences::Open("");  // a killed game saves no more
        world.reset();
        Corvale::EngineEvents::Reset();
        Corvale::IAP::Internal::IAPManager::Reset();
        AdService::Reset();
        StoreService::Reset();
        Web::PretendReachable(std::nullopt);
        Assets::Forget();  // the list of products knows what is owned
    }
};

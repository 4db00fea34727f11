#pragma once
// The whole game with a folder for its saved game, for tests that need several starts.

#include <gtest/gtest.h>

#include "engine/platform/AdService.h"
#include "engine/platform/AppInfo.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/StoreService.h"
#include "game/Shop/IAPService.h"
#include "game/States/GameStateManager.h"
#include "game/Wardrobe/Window/GetDecorationPopupController.h"
#include "services/common/EngineEvents.h"
#include "services/iap/IAPManager.h"
#include "tests/PlayWorld.h"
#include "tests/engine/platform/TemporaryFolder.h"

/// Prevents the window that offers something to wear at the start, because it pauses the game. To be called right after
/// the start, before the house is loaded.
inline void OfferNoPresent(PlayWorld& world) {
    ASSERT_TRUE(world.RunUntil(20, [] { return bool(Scenes::Find<GetDecorationPopupController>()); }));
    Destroy(Scenes::Find<GetDecorationPopupController>());
}

struct RunningGame : testing::Test {
    TemporaryFolder folder;
    std::unique_ptr<PlayWorld> world;
    bool isStoreOffline = false;        // takes effect at the next start
    bool knowsTheGame = true;           // true: the tutorial and the first wishes are over
    std::vector<std::string> unlocked;  // saved keys of what the player has paid for

    void SetUp() override { Start(); }
    void TearDown() override {
        Stop();
        Preferences::Open("");
        AppInfo::UseSaveFolder("");
    }
    /// Starts the game and runs it until the player can walk. If it was running, everything that was not saved is lost,
    /// as after a crash.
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
        for (const std::string& key : unlocked) Preferences::SetInt(key, 1);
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
        Preferences::Open("");  // closes the store first, because a killed game does not save
        world.reset();
        Corvale::EngineEvents::Reset();
        Corvale::IAP::Internal::IAPManager::Reset();
        AdService::Reset();
        StoreService::Reset();
        Assets::Forget();  // the products must be read again, because they contain what the player owns
    }
};

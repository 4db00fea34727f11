/*
 * Operates the screens of the test services as a player would, by clicking buttons by their names,
 * and then asks the services what came of it. The screens come from a template that `SetUp` clones
 * into the world, and frames must pass before a new screen or a click takes effect. The last test
 * needs no screens and checks the text commands that steer the services.
 */
#include "services/screens/ServiceScreens.h"

#include <gtest/gtest.h>

#include "engine/platform/ServiceCommands.h"
#include "engine/script/ScriptedHands.h"
#include "tests/services/ServiceWorld.h"

struct ServiceScreensTest : testing::Test {
    ServiceWorld world;
    void SetUp() override {
        Clone(Templates::Load("services/ServiceScreens"));
        AdService::Initialize("");
        world.Frames(2);
    }
};

TEST_F(ServiceScreensTest, AnAdvertIsClosedWithItsButtonOnceItMayBe) {
    AdService::Load(AdFormat::Interstitial, "inter");
    world.Run(1);
    AdService::Show(AdFormat::Interstitial, "inter", "test");
    world.Run(1);
    // The button cannot be clicked 1 after the show, but it can at 3.5.
    EXPECT_FALSE(ScriptedHands::Click("AdvertClose"));
    world.Run(2.5);
    EXPECT_TRUE(ScriptedHands::Click("AdvertClose"));
    world.Frames(4);
    EXPECT_FALSE(AdService::CurrentScreen());
}

TEST_F(ServiceScreensTest, TheShopAsksBeforeItSells) {
    StoreListing fish;
    fish.id = "fish";
    fish.priceText = "$1.00";
    StoreService::Open({fish}, "");
    StoreService::Connect();
    world.Frames(3);
    // Either answer closes the dialog, but only the second places an order, which leaves exactly
    // one at the end.
    for (const char* answer : {"StoreCancel", "StoreBuy"}) {
        StoreService::Purchase("fish");
        world.Frames(2);
        EXPECT_TRUE(ScriptedHands::Click(answer));
        world.Frames(4);
        EXPECT_FALSE(StoreService::Dialog());
    }
    EXPECT_EQ(StoreService::Orders().size(), 1u);
}

TEST(ServiceCommands, SayWhatIsKnownWhenTheyAreNotUnderstood) {
    // An empty answer means success; otherwise the text says what would have been understood.
    EXPECT_EQ(RunServiceCommand({"ads", "offline"}), "");
    EXPECT_EQ(AdService::CurrentMood(), AdService::Mood::Offline);
    // The command changed the shared mood, which would otherwise stay offline.
    AdService::Reset();
    EXPECT_NE(RunServiceCommand({"adds", "offline"}).find("known: ads"), std::string::npos);
    EXPECT_NE(RunServiceCommand({"store", "sulks"}).find("defers"), std::string::npos);
    EXPECT_EQ(RunServiceCommand({"ads", "delay"}), "'ads delay' takes SECONDS");
}

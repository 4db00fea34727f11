#include "game/Menus/RateController.h"

#include <gtest/gtest.h>

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Views/Menu.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"

namespace {

struct RatingRun : GameWorld {
    RatingRun()
        : GameWorld(R"({"entities": [{"name": "Views",
        "children": [{"name": "Menu", "active": false, "components": [{"type": "Menu"}]}]},
        {"name": "UI", "components": [{"type": "UIManager", "m_Root": "Views"}]}]})") {}
    void Start() {
        controller = Entity::New("Rating")->Add<RateController>();
        Initialize(*controller);
        Frames(1);
    }
    int AskedAfterWishes(int wishes) {
        const int before = ReviewPrompt::TimesRequested();
        for (int i = 0; i < wishes; ++i) Events<WishEvents>::Invoke(WishEvents::OnWishDone, Ref<Wish>());
        Run(12);
        return ReviewPrompt::TimesRequested() - before;
    }
    Ref<RateController> controller;
};

}  // namespace

TEST(RateController, AsksInAQuietMomentOnThreeRunsAndNeverAgain) {
    RatingRun game;
    for (int run = 1; run <= 5; ++run) {
        SCOPED_TRACE("run " + std::to_string(run));
        game.Start();
        EXPECT_EQ(game.AskedAfterWishes(2), 0);
        EXPECT_EQ(game.AskedAfterWishes(2), run <= 3 ? 1 : 0);
        EXPECT_EQ(game.AskedAfterWishes(3), 0) << "once a run";
        if (game.controller) Destroy(game.controller);
        game.Frames(1);
    }
}

TEST(RateController, WaitsForAWindowToClose) {
    RatingRun game;
    game.Start();
    UIManager::Instance()->Show<Menu>();
    EXPECT_EQ(game.AskedAfterWishes(3), 0);
    UIManager::Instance()->GoBack();
    game.Run(11);
    EXPECT_EQ(SaveHolder::SaveService()->GetInt("NumRateTries", 0), 1);
}

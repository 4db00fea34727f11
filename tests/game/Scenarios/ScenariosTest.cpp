/*
 * Checks from saved values whether the tutorial counts as finished, and which buttons the HUD
 * shows in each scene and after commands from a story. The first test goes through a table with a
 * new world for each row, the second through a fixed sequence of scenes and commands in which the
 * order matters.
 */
#include <gtest/gtest.h>

#include "game/Scenarios/HudCommands.h"
#include "game/Scenarios/ScenariosManager.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"

TEST(Scenarios, KnowWhetherTheTutorialIsOver) {
    // The last two rows differ only in the checkpoint. Seven hearts without one mean a player from
    // before the tutorial, for whom it is over. With a checkpoint the same player is in the middle
    // of it. A completed run counts even though a checkpoint is still there.
    const struct {
        const char* name;
        bool isDisabled;
        int completed, hearts, checkpoint;
        bool isOver;
    } rows[] = {{"no stories in the game", true, 0, 0, 0, true},
                {"a new player", false, 0, 0, 0, false},
                {"told to the end", false, 1, 0, 1, true},
                {"played before there was one", false, 0, 7, 0, true},
                {"in the middle of it", false, 0, 7, 1, false}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        GameWorld world;
        const auto saves = SaveHolder::SaveService();
        saves->SetInt("tutorial_scenario_completed", row.completed);
        saves->SetInt("NextPetProgress", row.hearts);
        saves->SetInt("tutoria_has_progression", row.checkpoint);
        ScenariosManager::Disabled = row.isDisabled;
        EXPECT_EQ(ScenariosManager::Instance()->IsTutorialCompleted(), row.isOver);
        // The flag is static and outlives the world, so it is put back for the tests that follow.
        ScenariosManager::Disabled = true;
    }
}

TEST(Hud, ShowsWhatItsSceneHasAUseForAndWhatAStoryLeaves) {
    GameWorld world(R"({"entities": [{"name": "Views"}, {"name": "Act"}, {"name": "Wheel"}, {"name": "Like"},
      {"name": "Settings"},
      {"name": "UI", "components": [{"type": "UIManager", "m_Root": "Views", "buttons": [
        {"buttonName": "Act", "button": "Act", "shownIn": "House"}, {"buttonName": "Wheel", "button": "Wheel", "shownIn": "Park"},
        {"buttonName": "Like", "button": "Like", "shownIn": "Nowhere"}, {"buttonName": "Settings", "button": "Settings"}]}]}]})");
    const auto seen = [&] {
        std::string names;
        for (const char* name : {"Act", "Wheel", "Like", "Settings"})
            if (world.Find(name)->ActiveSelf()) names += std::string(name) + " ";
        return names;
    };
    // Settings names no scene and stays visible in both. Like is meant for "Nowhere" and appears
    // in neither.
    UIManager::Instance()->ShowHudOf(HudScene::House);
    EXPECT_EQ(seen(), "Act Settings ");
    UIManager::Instance()->ShowHudOf(HudScene::Park);
    EXPECT_EQ(seen(), "Wheel Settings ");
    Assets::Load<Command>("birth-hud-off")->Execute();
    EXPECT_EQ(seen(), "");
    Assets::Load<Command>("birth-hud-on")->Execute();
    // The HUD of the house comes back, although the park was shown before it was switched off.
    EXPECT_EQ(seen(), "Act Settings ");
}

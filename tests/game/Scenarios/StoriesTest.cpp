/*
 * Checks the commands, triggers and scenarios that stories are made of. Made builds a command or
 * trigger from its type name and JSON, as content would, and StoryWorld offers the objects these
 * look up by id. One test then plays a scenario up to a checkpoint and takes it up again from the
 * save, and the last one asks triggers about real windows in the whole game.
 */
#include <gtest/gtest.h>

#include "game/Actions/GameActionsManager.h"
#include "game/Common/SceneObject.h"
#include "game/Menus/SetPetNameMenu.h"
#include "game/Scenarios/ScenariosManager.h"
#include "game/SeasonPass/LevelUpMenu.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"
#include "tests/game/RunningGame.h"

namespace {

int made = 0;  // each asset has a name of its own

/// Written as in content.
template <class T> Ref<T> Made(const std::string& type, const std::string& fields) {
    const ClassInfo* const info = ClassInfo::Find(type);
    EXPECT_TRUE(info) << type;
    const Ref<Asset> asset = Assets::Adopt("made" + std::to_string(++made), *info);
    // A field that cannot be read fails the test at once. References to other objects are not
    // resolved and stay as they are, which is enough here because scene objects are named by plain
    // ids.
    struct Reader final : ReadContext {
        void Error(int, const std::string& message) override { ADD_FAILURE() << message; }
        void Resolve(const Node&, const std::type_info&, std::function<bool(Object*)>) override {}
    } reader;
    const Node node = ParseJson(fields);
    // Goes through the fields that the class describes and reads those present in the JSON. The
    // others keep their defaults, so "{}" gives an asset as its class makes it.
    info->EachField([&](const Field& field) {
        if (node.Has(field.name)) field.type->read(node[field.name], field.In(asset.Get()), reader);
    });
    // Gives null if the named type is not a T.
    return dynamic_cast<T*>(asset.Get());
}

/// A thing that stories can find.
struct StoryWorld : GameWorld {
    StoryWorld()
        : GameWorld(R"({"entities": [
        {"name": "Actions", "components": [{"type": "GameActionsManager", "activateWish": "activateWish", "showAds": "showAds", "showInterstitial": "showInterstitial",
          "showDeilyRewards": "showDeilyRewards", "showRewardActivities": "showRewardActivities", "showVavezeviOnLevelUp": "showVavezeviOnLevelUp",
          "decorationItemsBox": "decorationItemsBox"}]},
        {"name": "Player", "components": [{"type": "SceneObject", "id": "Player"}]},
        {"name": "Lamp", "components": [{"type": "SceneObject", "id": "lamp"}]}]})") {}
    // The command is made anew for each call and runs at once, without a scenario around it.
    void Do(const char* type, const std::string& fields) { Made<Command>(type, fields)->Execute(); }
};

}  // namespace

TEST(Stories, CommandsOpenAndCloseGates) {
    StoryWorld world;
    // Pairs each command with the gate it controls, as a pointer to the manager's member, so one
    // loop can check all four both ways.
    const std::pair<const char*, Ref<GameAction> GameActionsManager::*> gates[] = {
        {"SetShowAdsEnabledCommand", &GameActionsManager::showAds},
        {"SetInterstitialsEnabledCommand", &GameActionsManager::showInterstitial},
        {"SetShowVavezeviOnLevelUpEnabledCommand", &GameActionsManager::showVavezeviOnLevelUp},
        {"SetWishesActivationEnabledCommand", &GameActionsManager::activateWish}};
    for (const auto& [type, gate] : gates) {
        SCOPED_TRACE(type);
        world.Do(type, R"({"isEnabled": false})");
        EXPECT_FALSE(GameActionsManager::Allowed(gate));
        world.Do(type, R"({"isEnabled": true})");
        EXPECT_TRUE(GameActionsManager::Allowed(gate));
    }
    // The loop above has left the gates for interstitials and wishes open. The mask has to close
    // them again, because it shuts the gates that it does not name.
    world.Do("SetFeaturesMaskCommand", R"({"showDailyReward": true, "saves": true})");
    EXPECT_TRUE(GameActionsManager::Allowed(&GameActionsManager::showDeilyRewards));
    for (const auto gate : {&GameActionsManager::showInterstitial, &GameActionsManager::activateWish,
                            &GameActionsManager::showRewardActivities, &GameActionsManager::decorationItemsBox})
        EXPECT_FALSE(GameActionsManager::Allowed(gate));
}

TEST(Stories, CommandsChangeTheSceneAndTriggersSeeIt) {
    StoryWorld world;
    const Ref<Trigger> isOn = Made<Trigger>("IsObjectActive", R"({"id": "lamp", "value": true})");
    const Ref<Trigger> isOff = Made<Trigger>("IsObjectActive", R"({"id": "lamp", "value": false})");
    // Triggers are initialised before they are first asked.
    isOn->Init(), isOff->Init();
    // The entries take turns hiding and showing the lamp, beginning with hiding. That order lets
    // the loop simply flip shown, so a new entry has to keep it. The id "nobody" belongs to
    // nothing in the scene and must not stop the lamp from being hidden.
    const std::pair<const char*, const char*> switches[] = {
        {"HideSceneObjectsCommand", R"({"ids": ["lamp", "nobody"]})"},
        {"ShowSceneObjectsCommand", R"({"ids": ["lamp"]})"},
        {"SetSceneObjectEnabled", R"({"id": "lamp", "isEnabled": false})"},
        {"SetSceneObjectEnabled", R"({"id": "lamp", "isEnabled": true})"}};
    bool shown = true;
    for (const auto& [type, fields] : switches) {
        world.Do(type, fields);
        shown = !shown;
        EXPECT_EQ(isOn->IsTriggered(), shown) << type;
        EXPECT_EQ(isOff->IsTriggered(), !shown) << type;
    }
    world.Do("WarpPlayerCommand", R"({"position": [3, 0, 4], "rotation": [0, 90, 0]})");
    EXPECT_EQ(world.Find("Player")->Position(), Vec3(3, 0, 4));
    world.Do("DestroyObjectCommand", R"({"id": "lamp"})");
    // The destroyed lamp needs a frame to be gone. After that neither trigger may fire, so asking
    // for false is not the same as negating the question for true.
    world.Frames(1);
    EXPECT_FALSE(isOn->IsTriggered() || isOff->IsTriggered()) << "nothing is neither on nor off";
}

TEST(Stories, TriggersAreCombinedAndTimed) {
    StoryWorld world;
    const Ref<Trigger> always = Made<Trigger>("AlwaysTrueTrigger", "{}"),
                       soon = Made<Trigger>("TimerTrigger", R"({"time": 0.5})");
    soon->Init();
    using enum Purrwick::Scenarios::TriggersType;
    // An empty list does not count as fulfilled, even with And, where one might expect true.
    EXPECT_FALSE(Trigger::IsTriggered({}, And));
    EXPECT_TRUE(Trigger::IsTriggered({soon, always}, Or));
    EXPECT_FALSE(Trigger::IsTriggered({soon, always}, And));
    // Half a second is exactly the timer's time, so reaching it is enough.
    soon->Process(0.5f);
    EXPECT_TRUE(Trigger::IsTriggered({soon, always}, And));
    // Release sets the timer back, so it has to run again before it can fire.
    soon->Release();
    EXPECT_FALSE(soon->IsTriggered());
}

TEST(Stories, GoOnWhereTheGameWasLeft) {
    // content/try: wait, take the food, hold it, end.
    const auto story = [] { return Assets::Load<Scenario>("story"); };
    StoryWorld world;
    // The flag is static and is set back at the end, because it would otherwise reach into later
    // tests.
    ScenariosManager::Disabled = false;
    SaveHolder::SaveService()->SetInt("tutorial_scenario_completed", 1);
    const Ref<ScenariosManager> manager = Entity::New("Stories")->Add<ScenariosManager>();
    manager->scenarios = {story()};
    manager->StartScenario("story");
    EXPECT_EQ(manager->CurrentStepName(), "try_story-wait");
    // Long enough to pass the waiting step. The story then stays at "take", because nobody takes
    // the food.
    world.Run(0.6);
    EXPECT_EQ(manager->CurrentStepName(), "try_story-take");
    EXPECT_TRUE(manager->IsAnyScenarioActive());

    // Drops the loaded assets, so the next story() reads the scenario from content again. What it
    // knows about its progress can then come only from the save.
    Assets::Forget();  // the game is started anew
    story()->Load();
    EXPECT_TRUE(story()->IsActive());
    story()->StartScenario();
    EXPECT_EQ(story()->GetCurrentStepAnalyticsEventName(), "try_story-take") << "the checkpoint";
    // An index far beyond the last step, as a save from a longer story could hold. The scenario
    // has to settle on its last step instead of reading past the list.
    SaveHolder::SaveService()->SetInt("scenario_save__story_currentStepIndex", 77);
    story()->Load();
    story()->StartScenario();
    EXPECT_EQ(story()->GetCurrentStepAnalyticsEventName(), "try_story-end") << "the story was longer once";
    ScenariosManager::Disabled = true;
}

struct StoriesInTheHouse : RunningGame {};

TEST_F(StoriesInTheHouse, TriggersSeeWhichWindowsAreOpen) {
    const Ref<Trigger> isOpen = Made<Trigger>("IsLevelUpMenuOpened", R"({"value": true})"),
                       isShut = Made<Trigger>("IsLevelUpMenuOpened", R"({"value": false})");
    const Ref<Trigger> isNaming = Made<Trigger>("IsRenameMenuOpened", R"({"value": true})"),
                       isNothingOpen = Made<Trigger>("IsAnyMenuOpened", R"({"value": false})");
    // Before any window is opened, the triggers that ask for false already fire and those that ask
    // for true do not.
    EXPECT_TRUE(!isOpen->IsTriggered() && isShut->IsTriggered() && !isNaming->IsTriggered() &&
                isNothingOpen->IsTriggered());
    const Ref<Quarlo::Core::UIManager> views = Quarlo::Core::UIManager::Instance();
    views->Show<SetPetNameMenu>();
    // The level-up menu is laid over the naming menu as an overlay, and both have to count as open
    // at the same time.
    views->ShowOverlay<LevelUpMenu>();
    EXPECT_TRUE(isOpen->IsTriggered() && !isShut->IsTriggered() && isNaming->IsTriggered());
}

#include <gtest/gtest.h>

#include "game/Economy/ProgressionUI.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Saving/SaveHolder.h"
#include "tests/PlayWorld.h"
#include "tests/game/GameWorld.h"

namespace {

struct Heard : Object {
    std::string text;
    void Level(int level, int max) { text += Format("level {0}/{1} ", level, max); }
    void Mark(int index, const std::string& id) { text += Format("mark {0}{1} ", index, id); }
    void Score(int before, int now) { text += Format("score {0}>{1} ", before, now); }
    void ListenTo(Progression& progression) {
        progression.OnNextLevelReached.Add(this, &Heard::Level);
        progression.OnMarkReached.Add(this, &Heard::Mark);
        progression.OnScoreAdded.Add(this, &Heard::Score);
    }
};

std::shared_ptr<ListLevelScore> Thresholds(std::vector<int> list, int step) {
    return std::make_shared<ListLevelScore>(step, std::move(list));
}

}  // namespace

TEST(Progression, AddingRaisesSeveralLevelsInOneStep) {
    GameWorld world;
    Progression progression("test_score", Thresholds({0, 20, 50}, 20), 27, false, false);
    Heard heard;
    heard.ListenTo(progression);
    progression.SetAbsoluteMarks({10, 20, 30}, {"a", "b", "c"});
    progression.AddScore(20);
    EXPECT_EQ(heard.text, "level 1/27 mark 0a mark 1b score 0>20 ");
    heard.text.clear();
    progression.AddScore(100);
    EXPECT_EQ(heard.text, "level 5/27 mark 2c score 20>120 ");

    const Progression afterRestart("test_score", Thresholds({0, 20, 50}, 20), 27, false, false);
    EXPECT_EQ(afterRestart.Level(), 5);
}

TEST(Progression, ALimitKeepsTheLevelButNothingEarnedIsForgotten) {
    GameWorld world;
    SaveHolder::SaveService()->SetInt("test_park", 25);
    Progression progression("test_park", Thresholds({0, 10, 20, 30, 40}, 10), 3, true, false);
    Heard heard;
    heard.ListenTo(progression);
    progression.AddScore(45);
    EXPECT_EQ(progression.Level(), 3);
    EXPECT_EQ(progression.Score(), 30);
    EXPECT_EQ(SaveHolder::SaveService()->GetInt("test_park", 0), 70);
    EXPECT_EQ(heard.text.find("level"), std::string::npos);
}

TEST(Progression, DamagedOrHugeScoresDoNotHang) {
    GameWorld world;
    SaveHolder::SaveService()->SetInt("test_bad", -5);
    Progression negative("test_bad", Thresholds({0, 20}, 20), 5, false, false);
    EXPECT_EQ(negative.Score(), 0);
    Progression flat("test_flat", Thresholds({0, 20, 20, 20}, 0), 5, false, false);
    flat.AddScore(2'000'000'000);
    flat.AddScore(2'000'000'000);
    EXPECT_GT(flat.Score(), 0);
}

TEST(Progression, SubtractingStopsAtTheLevelUnlessItMaySink) {
    GameWorld world;
    Progression progression("test_less", Thresholds({0, 20, 50}, 20), 9, false, false);
    progression.AddScore(55);
    progression.SubtractScore(100, false);
    EXPECT_EQ(progression.Score(), 50);
    progression.SubtractScore(100, true);
    EXPECT_EQ(progression.Level(), 0);
}

TEST(ProgressionUI, ShowsEveryLevelUpOnceUpToTheLast) {
    GameWorld world(R"({"entities": [{"name": "Ring", "components": [{"type": "Element"}, {"type": "Image"},
        {"type": "Progressbar", "progressbar": "Ring@Image"}, {"type": "ProgressionUI", "progressbar": "Ring"}]}]})");
    const auto progression =
        std::make_shared<Progression>("test_ring", Thresholds({0, 10, 20, 30, 40}, 10), 3, true, false);
    const Ref<ProgressionUI> ring = world.Find<ProgressionUI>("Ring");
    const Ref<Image> image = world.Find<Image>("Ring");
    std::string shown;
    ring->Init(progression);
    ring->OnTargetReached.Add(
        Callback<int, int>(nullptr, [&](int from, int to) { shown += Format("{0}>{1} ", from, to); }));
    Events<GameEvents>::AddListener(GameEvents::OnMaxLevelReached, Callback<>(nullptr, [&] { shown += "max "; }));
    EXPECT_NEAR(image->fill, 10 / 360.0f, 1e-4f);

    progression->AddScore(25);
    world.Run(4);
    EXPECT_EQ(shown, "0>2 ") << "two levels, one turn";
    EXPECT_EQ(ring->CurrentLevelText(), "3");
    EXPECT_NEAR(image->fill, 0.5f, 1e-3f);

    progression->AddScore(5);
    world.Run(4);
    EXPECT_EQ(shown, "0>2 max 2>3 ");
    EXPECT_EQ(image->fill, 1);
    progression->AddScore(50);
    world.Run(4);
    EXPECT_EQ(shown, "0>2 max 2>3 ") << "there is no further level";
}

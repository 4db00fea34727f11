#include <gtest/gtest.h>

#include "engine/platform/Preferences.h"
#include "game/Saving/PrefsUtils.h"
#include "tests/game/GameWorld.h"

namespace {
struct Diarist : Object {
    int pages = 0;
    void Write() { SaveHolder::SaveService()->SetInt("pages", ++pages); }
    void Spill() { throw std::runtime_error("ink everywhere"); }
};
}  // namespace

TEST(SaveService, WritesWaitForTheCommitAndDeletesDoNot) {
    GameWorld world;
    ISaveService& saves = *SaveHolder::SaveService();
    saves.SetInt("hearts", 5);
    EXPECT_EQ(saves.GetInt("hearts", 0), 5);
    EXPECT_FALSE(Preferences::Has("hearts"));
    saves.Enabled = false;
    saves.Save();
    EXPECT_FALSE(Preferences::Has("hearts"));
    saves.Save(true);
    EXPECT_EQ(Preferences::GetInt("hearts"), 5);
    saves.DeleteKey("hearts");
    EXPECT_EQ(saves.GetInt("hearts", 7), 7);
    EXPECT_FALSE(saves.HasKey("hearts"));
}

TEST(SaveService, OneFaultyOrDeadListenerCostsNothingElse) {
    GameWorld world;
    Diarist diarist;
    auto gone = std::make_unique<Diarist>();
    ISaveService& saves = *SaveHolder::SaveService();
    saves.OnBeforeSave.Add(gone.get(), &Diarist::Write);
    saves.OnBeforeSave.Add(&diarist, &Diarist::Spill);
    saves.OnBeforeSave.Add(&diarist, &Diarist::Write);
    saves.SetString("name", "Milo");
    gone.reset();
    saves.Save();
    EXPECT_EQ(Preferences::GetInt("pages"), 1);
    EXPECT_EQ(Preferences::GetString("name"), "Milo");
}

namespace {
struct PlacedWidget {
    int corner = 2;
    std::string title;
    FIELDS(corner, title)
};
}  // namespace

TEST(PrefsUtils, KeepsRecordsAndFallsBackToDefaults) {
    GameWorld world;
    using Quarlo::Core::PrefsUtils;
    PrefsUtils::Write("Widget", PlacedWidget{4, "\"Hearts\""});
    EXPECT_EQ(PrefsUtils::Read<PlacedWidget>("Widget").title, "\"Hearts\"");
    Preferences::SetString("Widget", "{damaged");
    EXPECT_EQ(PrefsUtils::Read<PlacedWidget>("Widget").corner, 2);
    PrefsUtils::Clear("Widget");
    EXPECT_FALSE(Preferences::Has("Widget"));
}

/*
 * Checks the way of saved values from the typed helpers through the save service to Preferences.
 * The service holds back what is set until Save commits it, which is why the tests look at both
 * sides. Saved works through the service, while PrefsUtils is checked directly against
 * Preferences. Damaged text must lead back to a default in both.
 */
#include <gtest/gtest.h>

#include "engine/platform/Preferences.h"
#include "game/Saving/PrefsUtils.h"
#include "game/Saving/Saved.h"
#include "tests/game/GameWorld.h"

namespace {
struct Diarist : Object {
    int pages = 0;
    // The count rises with each call, so the saved number tells how often this listener has run.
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
    // While the service is disabled, a plain Save writes nothing. Save(true) commits all the same.
    saves.Enabled = false;
    saves.Save();
    EXPECT_FALSE(Preferences::Has("hearts"));
    saves.Save(true);
    EXPECT_EQ(Preferences::GetInt("hearts"), 5);
    saves.DeleteKey("hearts");
    // No Save follows the delete, and the default 7 already comes back in place of the 5.
    EXPECT_EQ(saves.GetInt("hearts", 7), 7);
    EXPECT_FALSE(saves.HasKey("hearts"));
}

TEST(SaveService, OneFaultyOrDeadListenerCostsNothingElse) {
    GameWorld world;
    Diarist diarist;
    auto gone = std::make_unique<Diarist>();
    ISaveService& saves = *SaveHolder::SaveService();
    saves.OnBeforeSave.Add(gone.get(), &Diarist::Write);
    // The listener that throws stands between the dead one and the working one, so an exception
    // that ended the round would keep Write from running.
    saves.OnBeforeSave.Add(&diarist, &Diarist::Spill);
    saves.OnBeforeSave.Add(&diarist, &Diarist::Write);
    saves.SetString("name", "Milo");
    gone.reset();
    saves.Save();
    // The page is set during the save itself and must still be part of the same commit, so the
    // listeners have to run before the values are written.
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
    // The quotation marks in the title have to survive being written as text and read back.
    PrefsUtils::Write("Widget", PlacedWidget{4, "\"Hearts\""});
    EXPECT_EQ(PrefsUtils::Read<PlacedWidget>("Widget").title, "\"Hearts\"");
    Preferences::SetString("Widget", "{damaged");
    // The damaged text cannot be read, so the corner is the 2 of a new PlacedWidget and not the 4
    // written before.
    EXPECT_EQ(PrefsUtils::Read<PlacedWidget>("Widget").corner, 2);
    PrefsUtils::Clear("Widget");
    EXPECT_FALSE(Preferences::Has("Widget"));
}

namespace {
enum class Mood { Sleepy, Playful };
DESCRIBE_ENUM(Mood, Sleepy, Playful)
}  // namespace

TEST(Saved, KeepsEachTypeInItsPlaceAndTakesDamageForNothing) {
    GameWorld world;
    ISaveService& saves = *SaveHolder::SaveService();
    const Saved<DateTime> woken("woken");
    const Saved<Mood> mood("mood", Mood::Playful);
    // The default corner is 3 and not the struct's own 2. The 3 at the end thus proves that damage
    // leads back to the default given here.
    const Saved<PlacedWidget> widget("widget", {3, "none"});
    const Saved<std::vector<std::string>> names("names");
    EXPECT_EQ(widget.Get().title, "none");

    woken.Set(DateTime::Of(2026, 12, 24, 18));
    mood.Set(Mood::Sleepy);
    widget.Set({4, "Hearts"});
    names.Set({"Milo", "Luna"});
    Saved<bool>("isAwake").Set(true);
    EXPECT_EQ(woken.Get(), DateTime::Of(2026, 12, 24, 18));
    EXPECT_EQ(mood.Get(), Mood::Sleepy);
    EXPECT_EQ(widget.Get().title, "Hearts");
    EXPECT_EQ(names.Get().size(), 2u);
    EXPECT_EQ(saves.GetInt("isAwake", 0), 1);
    // The enum is stored by name, so reordering its values does not harm a save, but renaming one
    // does. A bool is stored as the number 1.
    EXPECT_EQ(saves.GetString("mood", ""), "Sleepy");

    // Written past the typed helpers, because they could not produce such text.
    for (const char* key : {"woken", "mood", "widget", "names"}) saves.SetString(key, "{torn");
    EXPECT_EQ(woken.Get(), DateTime());
    EXPECT_EQ(mood.Get(), Mood::Playful);
    EXPECT_EQ(widget.Get().corner, 3);
    EXPECT_TRUE(names.Get().empty());
}

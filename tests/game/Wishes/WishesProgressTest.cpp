/*
 * Checks a row of three step icons: which ones are shown, which picture each state gives, and how
 * the gap follows from the number of icons shown.
 */
#include "game/Wishes/Cards/WishesProgress.h"

#include <gtest/gtest.h>

#include "tests/game/GameWorld.h"

TEST(WishesProgress, ShowsTheStepsAndSpreadsThem) {
    GameWorld world(R"({"entities": [{"name": "Row", "components": [
        {"type": "Element", "size": [400, 64]}, {"type": "Group"},
        {"type": "WishesProgress", "horizontalLayoutGroup": ".", "icons": ["./A/Icon", "./B/Icon", "./C/Icon"], "doneSprite": "tick", "currentSprite": "heart"}],
        "children": [
            {"name": "A", "components": [{"type": "Element"}], "children": [{"name": "Icon", "components": [{"type": "Element"}, {"type": "Image"}]}]},
            {"name": "B", "components": [{"type": "Element"}], "children": [{"name": "Icon", "components": [{"type": "Element"}, {"type": "Image"}]}]},
            {"name": "C", "components": [{"type": "Element"}], "children": [{"name": "Icon", "components": [{"type": "Element"}, {"type": "Image"}]}]}]}]})");
    const Ref<WishesProgress> row = world.Find<WishesProgress>("Row");
    // The argument is the last index to be shown, so 1 leaves the first two icons on and the third
    // off. SetState gives the third its picture all the same, without switching it on.
    row->SetIconsVisibleStatus(1);
    row->SetState(2, 1);
    EXPECT_EQ(row->icons[2]->picture, "heart");
    EXPECT_TRUE(row->icons[1]->GetEntity().Active()) << "it stands before the current one";
    EXPECT_FALSE(row->icons[2]->GetEntity().Active());
    // Index 7 lies beyond the three icons and must do no harm. State 7 has no picture, so icon 1
    // loses its own.
    row->SetState(7, 1);
    row->SetState(1, 7);
    EXPECT_EQ(row->icons[1]->picture, "");
    world.Frames(1);
    // Two icons leave a single gap, 400 - 64 = 336.
    EXPECT_FLOAT_EQ(row->horizontalLayoutGroup->spacing.x, 400 - 64) << "two icons at the ends of the row";
}

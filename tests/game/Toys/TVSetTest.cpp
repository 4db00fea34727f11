#include "game/Toys/TVSet.h"

#include <gtest/gtest.h>

#include "tests/game/GameWorld.h"

TEST(TVSet, ShowsOneFilmAtATimeForAsLongAsAPetWatches) {
    GameWorld world(R"({"entities": [
      {"name": "TV", "components": [{"type": "TVSet", "screen": "./Picture", "secretPlace": "Niche"}], "children": [{"name": "Picture", "components": [{"type": "WorldSprite"}]}]},
      {"name": "Niche", "position": [0, -1, 0]},
      {"name": "Birds", "components": [{"type": "TVDisc", "frameRate": 2, "sprites": ["parrot", "treat"]}]}, {"name": "Cats", "components": [{"type": "TVDisc"}]},
      {"name": "Brush", "components": [{"type": "Hairbrush"}]}]})");
    world.Frames(1);
    const Ref<TVSet> tv = world.Find<TVSet>("TV");
    const Ref<Item> birds = world.Find<Item>("Birds");
    EXPECT_FALSE(tv->screen->GetEntity().Active() || tv->CanApply(world.Find<Item>("Brush")) || tv->CanApply(nullptr));
    tv->Apply(birds, nullptr);
    EXPECT_FALSE(tv->CanApply(world.Find<Item>("Cats")));
    EXPECT_EQ(tv->screen->picture, "") << "the disc is on its way";
    world.Run(0.5);
    EXPECT_NEAR(birds->GetEntity().Position().y, -1, 1e-4);
    EXPECT_EQ(tv->screen->picture, "parrot");
    world.Run(0.5);
    EXPECT_EQ(tv->screen->picture, "treat");
    tv->CanStopPlaying = false;
    world.Run(5);
    EXPECT_TRUE(tv->CurrentDisc()) << "a pet still watches";
    tv->CanStopPlaying = true;
    world.Frames(2);
    EXPECT_FALSE(tv->CurrentDisc() || tv->screen->GetEntity().Active());
}

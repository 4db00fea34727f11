#include "game/Markers/WorldToCanvas.h"

#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "engine/ui/Canvas.h"
#include "tests/PlayWorld.h"

namespace {

/// A camera at the origin that looks along +z, on a screen of 1280 x 720.
struct MarkerWorld : PlayWorld {
    MarkerWorld() : PlayWorld(R"({"entities": [
        {"name": "Camera", "components": [{"type": "CameraView"}]},
        {"name": "Thing"},
        {"name": "Layer", "components": [{"type": "Canvas"}, {"type": "Element"}], "children": [
            {"name": "Marker", "active": false, "components": [{"type": "Element"}, {"type": "WorldToCanvas"}]}]}]})") {
        ScreenSize::Pretend({1280, 720});
        marker = Scenes::FindEntity("Layer/Marker")->Get<WorldToCanvas>();
        marker->camera = Find<CameraView>();
    }
    Vec2 PlaceOf(Vec3 thing) {
        Find("Thing")->SetPosition(thing);
        marker->target = Find("Thing");
        marker->GetEntity().SetActive(true);
        Frames(2);
        return marker->Get<Element>()->position;
    }
    Ref<WorldToCanvas> marker;
};

}  // namespace

TEST(WorldToCanvas, FollowsItsThingAndHoldsToTheEdge) {
    MarkerWorld world;
    struct Row { const char* name; Vec3 thing; bool sticks; Vec2 place; };
    const Row rows[] = {
        {"straight ahead", {0, 0, 5}, true, {640, 360}},
        {"beyond the right edge", {5, 0, 4}, true, {1280, 360}},
        {"beyond the edge and free to leave", {50, 0, 20}, false, {2560, 1440}},
        {"behind, to the left", {-1, 0, -5}, true, {0, 360}},
        {"behind and free to leave", {0, 0, -5}, false, {2560, 1440}},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        world.marker->stickToEdge = row.sticks;
        const Vec2 place = world.PlaceOf(row.thing);
        EXPECT_NEAR(place.x, row.place.x, 1);
        EXPECT_NEAR(place.y, row.place.y, 1);
    }
}

TEST(WorldToCanvas, ShrinksBehindAWallAndComesBack) {
    MarkerWorld world;
    world.marker->isAnimationHide = true;
    world.marker->Player = world.Find("Camera");
    world.PlaceOf({0, 0, 4});
    const Ref<Entity> wall = Entity::New("Wall");
    wall->Add<BoxCollider>();
    wall->SetPosition({0, 0, 2});
    world.Run(0.3);
    EXPECT_TRUE(world.marker->IsNotVisible);
    EXPECT_EQ(world.marker->GetEntity().LocalScale().x, 0);
    EXPECT_FALSE(std::isnan(world.marker->Get<Element>()->position.x));
    Destroy(wall);
    world.Run(0.3);
    EXPECT_NEAR(world.marker->GetEntity().LocalScale().x, 0.94f, 0.01f);
}

TEST(WorldToCanvas, IsFreeAgainWhenItsThingIsGone) {
    MarkerWorld world;
    world.PlaceOf({0, 0, 4});
    world.Destroy("Thing");
    world.Frames(2);
    EXPECT_FALSE(world.marker->GetEntity().ActiveSelf());
}

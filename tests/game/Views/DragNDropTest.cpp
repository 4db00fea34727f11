#include "game/Views/DragNDrop.h"

#include <gtest/gtest.h>

#include "engine/input/PointerQueue.h"
#include "engine/render/CameraView.h"
#include "tests/PlayWorld.h"

namespace {

/// A card at the left, where things may be dropped at the right, on a screen where one unit is one pixel.
struct CardAndArea : PlayWorld {
    CardAndArea()
        : PlayWorld((ScreenSize::Pretend({1280, 720}),
                     R"({"entities": [{"name": "Screen", "components": [{"type": "Canvas"}], "children": [
        {"name": "Area", "components": [{"type": "Element", "position": [300, 0], "size": [200, 200]}, {"type": "Image"}, {"type": "DropArea"}]},
        {"name": "Card", "components": [{"type": "Element", "position": [-300, 0], "size": [100, 100]}, {"type": "Image"}, {"type": "DragNDropUI"}]}
    ]}]})")) {
        const auto listen = [this](SceneEvent<>& event, const char* what) {
            event.Add({card.Get(), [this, what] { heard += what; }});
        };
        listen(card->onBeginDrag, "drag ");
        listen(card->onDrop, "drop ");
        listen(card->onClick, "click ");
        listen(card->onHold, "hold ");
        card->onBreakDragAction.Add({card.Get(), [this] { heard += "refused "; }});
        Find<DropArea>()->onDrop.Add({card.Get(), [this](Ref<DragNDrop>) { heard += "taken "; }});
        Frames(1);
    }
    void Point(PointerHappening::Kind kind, float x) {
        PointerQueue::Add({kind, 0, {x, 360}, {}});
        Frames(1);
    }
    /// Touches the card's middle, holds it for so many seconds, moves the finger along `way` and lifts it.
    std::string Gesture(float held, std::initializer_list<float> way) {
        heard.clear();
        Point(PointerHappening::Down, 340);
        Run(held);
        float last = 340;
        for (const float x : way) Point(PointerHappening::Move, last = x);
        Point(PointerHappening::Up, last);
        Frames(2);
        card->Get<Element>()->position = {-300, 0};
        Frames(1);
        return heard;
    }
    Ref<DragNDropUI> card = Find<DragNDropUI>();
    std::string heard;
};

}  // namespace

TEST(DragNDrop, TellsTapsDragsAndHoldsApart) {
    struct Row {
        const char* name;
        bool mayBeDragged, onHold;
        float held;
        std::initializer_list<float> way;
        const char* heard;
    };
    const Row rows[] = {
        {"a tap", true, false, 0, {}, "click "},
        {"a finger that shakes a little", true, false, 0, {345}, "click "},
        {"dropped over the area, which looks through the card", true, false, 0, {500, 900, 940}, "drag drop taken "},
        {"over it and away again", true, false, 0, {900, 600}, "drag drop "},
        {"held still", true, false, 0.4f, {}, "hold "},
        {"a slow hand", true, false, 0.4f, {500, 900, 940}, "hold drag drop taken "},
        {"a swipe where only a held card comes along", true, true, 0, {900}, ""},
        {"held first", true, true, 0.4f, {900, 940}, "hold drag drop taken "},
        {"one that must stay", false, false, 0, {900}, "refused "},
        {"but may be tapped", false, false, 0, {}, "refused click "},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        CardAndArea world;
        world.card->canBeDragged = row.mayBeDragged;
        world.card->dragStartOnHold = row.onHold;
        EXPECT_EQ(world.Gesture(row.held, row.way), row.heard);
    }
}

TEST(DragNDrop, TakesThingsOfTheWorldAcrossTheView) {
    ScreenSize::Pretend({1280, 720});
    PlayWorld world(R"({"entities": [
        {"name": "Eye", "components": [{"type": "CameraView", "fieldOfView": 60}]},
        {"name": "Ball", "position": [0, 0, 5], "components": [{"type": "BoxCollider", "size": [1, 1, 1]}, {"type": "DragNDrop"}]},
        {"name": "Hidden", "position": [0, 0, 8], "components": [{"type": "BoxCollider", "size": [1, 1, 1]}, {"type": "DragNDrop"}]}
    ]})");
    world.Frames(2);
    const auto point = [&](PointerHappening::Kind kind, Vec2 where) {
        PointerQueue::Add({kind, 0, where, {}});
        world.Frames(1);
    };
    point(PointerHappening::Down, {650, 370});  // a little beside its middle
    point(PointerHappening::Move, {850, 270});
    EXPECT_TRUE(world.Find<DragNDrop>("Ball")->IsDragging());
    point(PointerHappening::Up, {850, 270});
    point(PointerHappening::Move, {100, 100});  // let go

    const Vec3 place = world.Find("Ball")->Position();
    const Vec3 seen = CameraView::Main()->ToScreen(place);
    EXPECT_NEAR(seen.x, 840, 1);
    EXPECT_NEAR(seen.y, 260, 1);
    EXPECT_NEAR(place.z, 5, 1e-3f);
    EXPECT_EQ(world.Find("Hidden")->Position(), Vec3(0, 0, 8));
}

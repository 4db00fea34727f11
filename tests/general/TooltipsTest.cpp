/*
 * Shows tooltips around a target on a canvas and checks on which side each bubble ends up. It
 * measures the way from the target's middle to the bubble's and keeps only the signs, so the
 * result does not depend on the bubble's exact size.
 */
#include <gtest/gtest.h>

#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "general/Tooltips/Tooltips.h"
#include "tests/PlayWorld.h"

namespace Tips = Module::General::Tooltips;

TEST(Tooltips, LieOnTheSideOfTheirTargetThatTheyAreHeldBy) {
    PlayWorld world(R"({"entities": [{"name": "Screen", "components": [{"type": "Canvas"}, {"type": "Element"}],
        "children": [
        {"name": "Target", "components": [{"type": "Element", "position": [30, 20], "size": [100, 100]}]}]}]})");
    const Ref<Tips::Tooltips> service = Entity::New("Tooltips")->Add<Tips::Tooltips>();
    service->Initialize();
    Tips::Tooltips::SetParent(world.Find("Screen"));
    const Ref<Element> target = world.Find<Element>("Target");
    // The pivot is the point of the bubble that is held at the target: {0.5, 0} is the middle of
    // its lower edge, so the bubble lies above.
    const struct {
        const char* name;
        Vec2 pivot;
        Vec2 side;  // from the target's middle to the bubble's; 0: not there at all
    } rows[] = {{"above", {0.5f, 0}, {0, 1}},
                {"below", {0.5f, 1}, {0, -1}},
                {"left", {1, 0.5f}, {-1, 0}},
                {"right", {0, 0.5f}, {1, 0}},
                {"below, to the left", {0.85f, 1}, {-1, -1}}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        // The look named here does not exist, yet a tooltip must still come.
        const Ref<Tips::Tooltip> tip =
            Tips::Tooltips::ShowTooltip("Only for brave cats", target, row.pivot, "no such look");
        ASSERT_TRUE(tip);
        world.Frames(2);
        const Ref<Element> bubble = tip->Get<Element>();
        const Vec2 way = (bubble->ScreenCenter() - target->ScreenCenter()) / Interface::Unit();
        // A distance below 1 unit counts as 0: a way of (0.4, -80) becomes (0, -1), which is the
        // row for below.
        EXPECT_EQ(Vec2(std::abs(way.x) < 1 ? 0 : glm::sign(way.x), std::abs(way.y) < 1 ? 0 : glm::sign(way.y)),
                  row.side);
        EXPECT_FALSE(bubble->Contains(target->ScreenCenter()));
    }
    EXPECT_FALSE(Tips::Tooltips::ShowTooltip("Nowhere", nullptr, Tips::Orientation::Above));
    EXPECT_FALSE(Tips::PivotToOrientation({0, 0})) << "a corner holds nothing";
}

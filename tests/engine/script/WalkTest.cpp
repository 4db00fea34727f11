/*
 * Lets a script steer a walking character by its sticks, and checks that it gets round a wall to
 * its goal or gives up on one it cannot reach. The script and StickWalker share only the sticks in
 * Input: one sets them, the other reads them in each frame and moves its body and eyes.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/physics/CharacterBody.h"
#include "engine/render/CameraView.h"
#include "engine/script/ScriptRun.h"
#include "tests/PlayWorld.h"

namespace {

/// Walks and turns as the sticks say, like the game's player.
class StickWalker final : public Component {
public:
    void OnFrame() override {
        const Vec2 move = Input::Stick("Movement"), look = Input::Stick("Look");
        Entity& self = GetEntity();
        self.SetEuler({0, self.Euler().y + look.x * 2, 0});
        // Pushing the stick up lowers the pitch, which stays within 45 degrees either way.
        pitch = glm::clamp(pitch - look.y * 2, -45.0f, 45.0f);
        self.FindChild("Eyes")->SetLocalEuler({pitch, 0, 0});
        // The turn above comes first, so the step follows the new heading; the small drop per
        // frame holds the body on the floor.
        Get<CharacterBody>()->Move((self.Forward() * move.y + self.Right() * move.x) * (2.5f * Time::Delta()) +
                                   Vec3(0, -0.05f, 0));
    }
    float pitch = 0;
};
REGISTER(StickWalker)

/// A wall in the middle, and at both its ends a cat that leaves too little room beside it.
const char* ROOM_TO_WALK = R"({"entities": [
    {"name": "Floor", "components": [{"type": "BoxCollider", "center": [0, -0.5, 0], "size": [20, 1, 20]}, {"type": "NavigationGround"}]},
    {"name": "Wall", "components": [{"type": "BoxCollider", "center": [0, 1, 0], "size": [8, 2, 0.2]}, {"type": "NavigationObstacle"}]},
    {"name": "Cat", "position": [-4.6, 0, 0], "components": [{"type": "CharacterBody", "radius": 0.12, "height": 0.3}]},
    {"name": "Cat", "position": [4.6, 0, 0], "components": [{"type": "CharacterBody", "radius": 0.12, "height": 0.3}]},
    {"name": "Bell", "position": [0, 1, 3]}, {"name": "Island", "position": [40, 0, 0]},
    {"name": "Walker", "position": [0, 0, -3], "components": [{"type": "CharacterBody"}, {"type": "StickWalker"}],
     "children": [{"name": "Eyes", "position": [0, 1, 0], "components": [{"type": "CameraView"}]}]}]})";

}  // namespace

TEST(Walk, GoesRoundWhatStandsInTheWayAndLooks) {
    PlayWorld world(ROOM_TO_WALK);
    const auto run = ScriptRun::OfText("walk Bell\nlook Bell");
    EXPECT_TRUE(world.RunUntil(20, [&] { return run->IsOver(); }));
    EXPECT_FALSE(run->HasFailed()) << run->Failure();
    // The bell hangs at height 1, so the distance is taken to the floor below it.
    EXPECT_LT(glm::distance(world.Find("Walker")->Position(), Vec3(0, 0, 3)), 0.4f);
    EXPECT_EQ(Input::Stick("Movement"), Vec2(0));

    // The island lies at x = 40, while the floor ends at x = 10.
    const auto lost = ScriptRun::OfText("walk Island");
    world.Run(15);
    EXPECT_TRUE(lost->HasFailed());
}

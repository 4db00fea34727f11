#include "engine/render/Renderer.h"

#include <gtest/gtest.h>

#include "engine/platform/Window.h"
#include "engine/ui/WorldSprite.h"
#include "tests/PlayWorld.h"

namespace {

TEST(Renderer, DrawsAStandingWorldOnceAndAgainWhenSomethingMoves) {
    PlayWorld world(R"({"entities": [
      {"name": "Camera", "position": [0, 0.3, -1.5], "components": [{"type": "CameraView"}]},
      {"name": "Bowl", "components": [{"type": "ModelRenderer", "model": "bowl"}]},
      {"name": "Sign", "position": [0.5, 0.5, 0], "components": [{"type": "WorldSprite", "text": "Home", "facesCamera": true}]}]})");
    const Window window({.width = 160, .height = 90, .isHidden = true});
    ASSERT_TRUE(world.RunUntil(20, [] { return Renderer::Get().IsScreenWhole(); }));
    Time::SetScale(0);
    world.Frames(10);  // until shadows know what rests
    const auto drawsIn = [&world](int frames) {
        const int64_t before = Renderer::counts.drawCalls;
        world.Frames(frames);
        return Renderer::counts.drawCalls - before;
    };

    const std::vector<uint8_t> seen = window.Read().pixels;
    EXPECT_EQ(drawsIn(10), 0);
    EXPECT_EQ(window.Read().pixels, seen);

    world.Find("Bowl")->SetPosition({0.2f, 0, 0});
    EXPECT_GT(drawsIn(1), 0);
    EXPECT_NE(window.Read().pixels, seen);
    EXPECT_EQ(drawsIn(1), 0);
    world.Find<WorldSprite>("Sign")->text = "Park";
    EXPECT_GT(drawsIn(1), 0);
    Time::SetScale(1);
    EXPECT_GT(drawsIn(2), 0);
}

}  // namespace

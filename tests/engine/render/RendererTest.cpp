#include "engine/render/Renderer.h"

#include <gtest/gtest.h>

#include "engine/platform/Window.h"
#include "engine/render/GlModels.h"
#include "engine/render/ModelRenderer.h"
#include "engine/render/PictureStore.h"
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
    world.Frames(10);  // until the renderer knows which shadows do not change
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

TEST(PictureStore, ShowsNothingThatACameraSawLongAgo) {
    PlayWorld world(
        R"({"entities": [{"name": "Film", "components": [{"type": "CameraView", "picture": "Film", "pictureSize": [32, 32]}]}]})");
    const Window window({.width = 160, .height = 90, .isHidden = true});
    const auto isSeen = [&world] {
        PictureStore::Get().Find("camera_Film");  // asked for by one of the two elements that show the picture
        const bool isThere = PictureStore::Get().Find("camera_Film").texture != 0;
        world.Frames(1);
        return isThere;
    };
    isSeen();
    EXPECT_TRUE(isSeen());
    EXPECT_TRUE(isSeen());
    world.Frames(5);  // nobody shows the picture for some frames, so the old one is out of date
    EXPECT_FALSE(isSeen());
    EXPECT_TRUE(isSeen());
}

TEST(Renderer, DrawsAnOpenDoorWhoseFrameIsBehindTheEyes) {
    PlayWorld world(R"({"entities": [
      {"name": "Camera", "position": [0, 1, 0], "components": [{"type": "CameraView"}]},
      {"name": "Door", "position": [0.3, 0, -0.5], "components": [{"type": "ModelRenderer", "model": "door"}]}]})");
    const Window window({.width = 160, .height = 90, .isHidden = true});
    const Ref<ModelRenderer> door = world.Find<ModelRenderer>("Door");
    const size_t leaf = size_t(door->FindNode("Leaf"));
    const auto draw = [&](float turn) {
        door->Pose().nodes[leaf].turn.y = turn;
        world.Frames(1);
        EXPECT_TRUE(world.RunUntil(20, [] { return Renderer::Get().IsScreenWhole(); }));
        return window.Read().pixels;
    };
    const std::vector<uint8_t> shut = draw(0);
    EXPECT_NE(draw(-90), shut);
}

TEST(Renderer, EndsShadowsAtWalls) {
    struct Row {
        const char* name;
        std::string eye, turn, holes;
        bool isShaded;
    };
    const Row rows[] = {
        {"the floor behind the wall", "[0.9, 1.5, 0.7]", "[90, 0, 0]", "[]", false},
        {"the floor behind a doorway", "[0.9, 1.5, 0.7]", "[90, 0, 0]", R"([{"low": [-1, 0], "high": [1, 2]}])", true},
        {"the wall itself", "[-1.5, 0.4, 0.2]", "[0, 90, 0]", "[]", true},
    };
    std::string others;  // so many things that the shadows of those at rest are kept
    for (int i = 0; i < 30; ++i)
        others += R"({"position": [)" + std::to_string(i % 6) + R"(, 0, 3.5], "components": [{"type": "ModelRenderer",
          "model": "box"}]},)";
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        PlayWorld world(R"({"entities": [
          {"position": )" +
                        row.eye + R"(, "rotation": )" + row.turn +
                        R"(, "components": [{"type": "CameraView", "fieldOfView": 28}]},)" + others + R"(
          {"components": [{"type": "FlatPiece", "model": "kit_soft_floor", "size": [8, 8]}]},
          {"rotation": [0, 90, 0], "components": [{"type": "FlatPiece", "model": "kit_core", "size": [6, 2.5], "holes": )" +
                        row.holes + R"(}]},
          {"name": "Box", "position": [-0.9, 2, 0], "components": [{"type": "ModelRenderer", "model": "box"}]}]})");
        const Window window({.width = 160, .height = 90, .isHidden = true});
        world.Frames(1);
        ASSERT_TRUE(world.RunUntil(20, [] { return Renderer::Get().IsScreenWhole(); }));
        world.Frames(8);
        const std::vector<uint8_t> seen = window.Read().pixels;
        world.Find("Box")->SetActive(false);
        world.Frames(1);
        EXPECT_EQ(window.Read().pixels != seen, row.isShaded);
    }
}

TEST(Renderer, ShowsAPictureInTheWorldThoughItsPhotographComesLater) {
    PlayWorld world(R"({"entities": [
      {"name": "Camera", "position": [0, 0, -1.5], "components": [{"type": "CameraView"}]},
      {"name": "Film", "components": [{"type": "WorldSprite", "color": "#FFFFFF", "facesCamera": true}]}]})");
    const Window window({.width = 160, .height = 90, .isHidden = true});
    const auto middle = [&window] {
        const std::vector<uint8_t> pixels = window.Read().pixels;
        const size_t at = pixels.size() / 2 + pixels.size() / 90 / 2;
        return std::vector<uint8_t>(pixels.begin() + long(at), pixels.begin() + long(at) + 3);
    };
    world.Frames(1);
    const std::vector<uint8_t> empty = middle();
    world.Find<WorldSprite>("Film")->picture = "toy_ball";
    EXPECT_TRUE(world.RunUntil(20, [&] { return middle() != empty; }));
}

TEST(GlModels, BuildOnlyAnewWhatWasNotKept) {
    const Window window({.isHidden = true});
    GlModels models;
    const Figure bowl("bowl"), ball("toy_ball");
    const auto find = [&models](const Figure& figure) {
        return models.Find(figure.Source(), figure.Coat(), Detail::Farthest, true)->id;
    };
    const int first = find(bowl), second = find(ball);
    models.KeepOnly({{&bowl.Source(), bowl.Coat()}});
    EXPECT_EQ(find(bowl), first);
    EXPECT_NE(find(ball), second);
}

TEST(Renderer, ForgetsModelsThatNothingShowsAndBuildsThemAgain) {
    PlayWorld world(R"({"entities": [
      {"name": "Camera", "position": [0, 0.3, -1.5], "components": [{"type": "CameraView"}]},
      {"name": "Bowl", "components": [{"type": "ModelRenderer", "model": "bowl"}]},
      {"name": "Cat", "position": [0.4, 0, 0.5], "components": [{"type": "ModelRenderer", "model": "cat"}]}]})");
    const Window window({.width = 160, .height = 90, .isHidden = true});
    const auto isWhole = [] { return Renderer::Get().IsScreenWhole(); };
    world.Frames(1);
    ASSERT_TRUE(world.RunUntil(20, isWhole));
    const std::vector<uint8_t> seen = window.Read().pixels;

    const Ref<Entity> cat = world.Find("Cat");
    cat->SetActive(false);
    world.Frames(1);
    Renderer::DropUnused();
    world.Frames(1);
    EXPECT_TRUE(isWhole()) << "the bowl is still there";
    cat->SetActive(true);
    world.Frames(1);
    ASSERT_TRUE(world.RunUntil(20, isWhole));
    EXPECT_EQ(window.Read().pixels, seen);
}

}  // namespace

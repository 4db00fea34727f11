/*
 * Tests models, cameras and particles, partly by their numbers and partly by the pixels they leave
 * in a picture of 160 by 90. Scenes are given as JSON, and PlayWorld::Frames moves them on. The
 * picture tests keep one order: ask for a screenshot, take the window, run a frame, read the
 * window. They compare colours with broad margins, not with exact values.
 */
#include "engine/render/ModelRenderer.h"

#include <gtest/gtest.h>

#include "engine/render/CameraView.h"
#include "engine/render/ModelMesh.h"
#include "engine/render/ModelNode.h"
#include "engine/render/ParticleEffect.h"
#include "engine/ui/DrawStage.h"
#include "tests/PlayWorld.h"
#include "tests/engine/platform/TemporaryFolder.h"

namespace {

// A ModelNode without a mode lets its entity follow the node, as the mouth does. With the mode
// Drive it goes the other way, and the entity moves the node.
TEST(ModelRenderer, EntitiesFollowAndDriveNodes) {
    PlayWorld world(R"({"entities": [
      {"name": "Cat", "position": [3, 0, 0], "rotation": [0, 180, 0],
       "components": [{"type": "ModelRenderer", "model": "cat", "coat": "marmalade"}],
       "children": [{"name": "Mouth", "components": [{"type": "ModelRenderer", "model": "toy_mouse"}, {"type": "ModelNode", "node": "mouth"}]}]},
      {"name": "Bin", "position": [0, 0, 5], "rotation": [0, 90, 0],
       "components": [{"type": "ModelRenderer", "model": "trash_bin", "scale": [2, 2, 2]}],
       "children": [{"name": "Cap", "components": [{"type": "ModelNode", "node": "Cap", "mode": "Drive"}]}]}]})");
    const Ref<ModelRenderer> cat = world.Find<ModelRenderer>("Cat"), bin = world.Find<ModelRenderer>("Bin");
    const Ref<Entity> mouth = world.Find("Mouth"), cap = world.Find("Cap");

    // The cat looks back along -z, so its mouth is there.
    world.Frames(1);
    EXPECT_NEAR(mouth->Position().x, 3, 0.01f);
    EXPECT_LT(mouth->Position().z, -0.1f);
    cat->Pose().nodes[size_t(cat->FindNode("Neck1"))].turn.y = 90;  // to its right, which is -x now
    cat->GetEntity().SetPosition({0, 1, 0});
    world.Frames(1);
    EXPECT_LT(mouth->Position().x, -0.05f);
    EXPECT_GT(mouth->Position().y, 1.1f);

    // The entity "Cap" is at the hinge of the bin's lid. When it turns, the lid turns too.
    const int node = bin->FindNode("Cap");
    EXPECT_GT(cap->Position().y, 0.5f);
    EXPECT_LT(glm::distance(cap->Position(), Vec3(bin->NodeMatrix(node)[3])), 1e-3f);
    const Vec3 before = Vec3(bin->NodeMatrix(node) * Vec4(0, 0, 0.2f, 1));
    // No frame runs before the next check, so NodeMatrix must take in the new turn when it is
    // asked. A level point 0.2 from the hinge rises by 0.2 * sin 80 = 0.197, which the bin's scale
    // of 2 makes about 0.39, well over the 0.2 asked for.
    cap->SetLocalEuler(cap->LocalEuler() + Vec3(-80, 0, 0));
    EXPECT_GT((bin->NodeMatrix(node) * Vec4(0, 0, 0.2f, 1)).y, before.y + 0.2f);
    // Switching off the driving entity hides its node, while the bin itself stays active.
    cap->SetActive(false);
    EXPECT_FALSE(bin->Figure().IsNodeShown(node));
}

TEST(ModelNode, FollowsAgainAsSoonAsTheEyesAreNear) {
    PlayWorld world(R"({"entities": [
      {"name": "Eye", "position": [0, 0, -9], "components": [{"type": "CameraView"}]},
      {"name": "Cat", "components": [{"type": "ModelRenderer", "model": "cat"}],
       "children": [{"name": "Face", "components": [{"type": "ModelNode", "node": "Head", "nearEyes": 5}]}]}]})");
    const Ref<ModelRenderer> cat = world.Find<ModelRenderer>("Cat");
    const auto isBehind = [&] {
        return glm::distance(world.Find("Face")->Position(), cat->NodePosition("Head")) > 0.1f;
    };
    world.Frames(1);
    // The head moves by 0.5 while the eyes are 9 away, beyond the 5 of nearEyes, so the face stays
    // behind. From 3 away it must catch up within a single frame.
    cat->Pose().nodes[size_t(cat->FindNode("Head"))].move.y = 0.5f;
    world.Frames(1);
    EXPECT_TRUE(isBehind()) << "nobody sees it";
    world.Find("Eye")->SetPosition({0, 0, -3});
    world.Frames(1);
    EXPECT_FALSE(isBehind());
}

// Three ways through the same camera must agree: a point to the screen, a screen position back to
// a ray, and the matrices used for drawing. The point lies to the right of the view's axis and
// above it, so a swapped sign would show.
TEST(CameraView, PointsRaysAndPictureAgree) {
    PlayWorld world(R"({"entities": [{"name": "Eye", "position": [1, 2, 3], "rotation": [10, 120, 0],
      "components": [{"type": "CameraView", "fieldOfView": 60}]}]})");
    const Ref<CameraView> camera = CameraView::Main();
    ASSERT_TRUE(camera);
    const Vec3 point = camera->GetEntity().PointToWorld({0.8f, 0.3f, 2});
    for (const Vec2 shift : {Vec2(0), Vec2(-0.24f, 0.1f)}) {
        SCOPED_TRACE(shift.x);
        camera->shift = shift;
        const Vec3 seen = camera->ToScreen(point);
        // The shift is measured in parts of the screen: (-0.24, 0.1) puts the middle of the view
        // at 0.26 of the width and 0.6 of the height.
        const Vec2 middle = ScreenSize::Get() * (shift + 0.5f);
        EXPECT_GT(seen.x, middle.x);
        EXPECT_GT(seen.y, middle.y);
        EXPECT_NEAR(seen.z, 2, 1e-4f);
        const ViewRay ray = camera->RayThroughScreen(Vec2(seen));
        // The length of the cross product of two unit vectors is the sine of the angle between
        // them, so nearly 0 means that the ray passes through the point.
        EXPECT_LT(glm::length(glm::cross(ray.direction, Normalized(point - ray.origin))), 1e-4f);
        const Shot shot = camera->TakeShot();
        const Vec4 drawn = shot.projection * shot.view * Vec4(point, 1);
        // Dividing by w gives -1 to 1, which is brought to 0 to 1 and then to pixels.
        EXPECT_LT(glm::distance((Vec2(drawn) / drawn.w + 1.0f) / 2.0f * ScreenSize::Get(), Vec2(seen)), 0.1f);
    }
    // A negative depth is how callers can tell that a point lies behind the camera.
    EXPECT_LT(camera->ToViewport(camera->GetEntity().PointToWorld({0, 0, -1})).z, 0);
}

TEST(Shot, FramesThingsOfEveryShape) {
    for (const char* name : {"icon_heart", "bowl", "sofa", "guitar", "bath"}) {
        SCOPED_TRACE(name);
        const Figure figure(name);
        const Shot shot = Shot::Frame(figure, {-0.35f, 0.38f, 1});
        // Both start beyond the range of the picture and the wrong way round, so the first vertex
        // replaces both.
        Vec2 low(9), high(-9);
        for (const ModelVertex& vertex : BuildModel(figure.Source(), Detail::Far).vertices) {
            if (!figure.IsNodeShown(vertex.nodes[0])) continue;
            const Vec4 seen = shot.projection * shot.view * Vec4(vertex.position, 1);
            ASSERT_GT(seen.z, -seen.w) << "not cut off by the near plane";
            low = glm::min(low, Vec2(seen) / seen.w);
            high = glm::max(high, Vec2(seen) / seen.w);
        }
        const Vec2 half = (high - low) / 2.0f;
        // The larger side must fill 1 / 1.12 = 0.89 of the picture, give or take 0.04, which
        // leaves a narrow margin. The smaller side is free, since the shapes differ.
        EXPECT_NEAR(std::max(half.x, half.y), 1 / 1.12f, 0.04f);
        EXPECT_LT(glm::length(high + low) / 2, 0.06f) << "in the middle";
    }
}

TEST(ParticleEffect, EndsByItselfWithoutAWindow) {
    PlayWorld world(R"({"entities": [{"name": "Splash",
      "components": [{"type": "ParticleEffect", "effect": "water_splash"}]},
      {"name": "Tap", "components": [{"type": "ParticleEffect", "effect": "tap_water"}]}]})");
    const Ref<ParticleEffect> splash = world.Find<ParticleEffect>("Splash"), tap = world.Find<ParticleEffect>("Tap");
    world.Frames(2);
    EXPECT_TRUE(splash->IsPlaying());
    // The splash ends without being told to, while the tap runs on until Stop and may then take a
    // little longer to end.
    EXPECT_TRUE(world.RunUntil(3, [&] { return !splash->IsPlaying(); }));
    EXPECT_TRUE(tap->IsPlaying());
    tap->Stop();
    EXPECT_TRUE(world.RunUntil(1, [&] { return !tap->IsPlaying(); }));
}

/// What the cameras draw, without a display.
struct SmallScreen : testing::Test {
    TemporaryFolder folder;
    // Runs even when an ASSERT has ended the test early, so the next test does not inherit the
    // window or the small screen.
    void TearDown() override {
        CloseScreenshotWindow();
        ScreenSize::Pretend({1280, 720});
    }
    // Draws one frame and returns its pixels. Time moves on by that frame, so two calls in a row
    // show two different moments. The window is taken before the frame because Window::Current
    // returns null after it.
    Picture See(PlayWorld& world) const {
        ScreenSize::Pretend({160, 90});
        TakeScreenshot(folder.File("seen.png"));
        const Window* window = Window::Current();
        world.Frames(1);
        return window->Read();
    }
};

TEST_F(SmallScreen, ScreenshotShowsWhatStandsBeforeTheCamera) {
    PlayWorld world(R"({"entities": [
      {"name": "Eye", "position": [0, 0.3, -1.2], "components": [{"type": "CameraView", "fieldOfView": 40}]},
      {"name": "Ball", "position": [0, 0.2, 0], "components": [{"type": "FlatPiece", "model": "kit_soft_floor", "size": [0.6, 0.6], "turn": [-90, 0, 0]}]},
      {"name": "Sign", "position": [0.42, 0.2, -0.1], "rotation": [0, 180, 0], "components": [{"type": "WorldSprite", "color": "#00C000", "size": [0.2, 0.4]}]},
      {"name": "Hidden", "active": false, "position": [0, 0.2, -0.5], "components": [{"type": "ModelRenderer", "model": "sofa"}]}]})");
    ScreenSize::Pretend({160, 90});
    const std::string file = folder.File("screenshot.png");
    int saved = 0;
    // Only one call with success gives 1: a second call would make it 2, and a failure would make
    // it negative.
    TakeScreenshot(file, [&](bool done) { saved += done ? 1 : -10; });
    world.Frames(1);
    EXPECT_EQ(saved, 1);
    EXPECT_EQ(Window::Current(), nullptr) << "goes on without a window";
    TakeScreenshot(file);
    const Window* window = Window::Current();
    ASSERT_TRUE(window);
    world.Frames(1);
    const Picture picture = window->Read();
    ASSERT_EQ(picture.width, 160);
    // A pixel is 4 bytes, so row and column become (row * 160 + column) * 4. The sign is 1.1 away,
    // where half the height of the view is 1.1 * tan 20 = 0.4, or 45 pixels. Its centre at x 0.42
    // is thus about 47 pixels right of the middle, and 44 falls inside it.
    const uint8_t* sign = &picture.pixels[(50 * 160 + 80 + 44) * 4];
    EXPECT_GT(sign[1], sign[0] + 100) << "a green sign right of it";
    const uint8_t *middle = &picture.pixels[(45 * 160 + 80) * 4], *corner = &picture.pixels[(5 * 160 + 5) * 4];
    EXPECT_GT(middle[0], middle[2] + 30) << "a rosy carpet";
    EXPECT_GT(corner[2], corner[0] + 20) << "before a blue sky";
}

// Eye leaves out the layer UI, and SecondEye draws nothing else, later and over a clear
// background. Film looks at a carpet 50 below, out of the others' sight, and the television shows
// its picture.
TEST_F(SmallScreen, CamerasDrawOverEachOtherAndIntoPictures) {
    PlayWorld world(R"({"entities": [
      {"name": "Eye", "position": [0, 0, -2], "components": [{"type": "CameraView", "fieldOfView": 40, "hidden": ["UI"]}]},
      {"name": "SecondEye", "position": [0, 0, -2], "components": [{"type": "CameraView", "fieldOfView": 40, "order": 1, "layers": ["UI"], "isBackgroundClear": true}]},
      {"name": "Film", "position": [0, -50, -2], "components": [{"type": "CameraView", "fieldOfView": 40, "order": 2, "picture": "Film", "pictureSize": [64, 64]}]},
      {"name": "Filmed", "position": [0, -50, 0], "components": [{"type": "FlatPiece", "model": "kit_soft_floor", "size": [6, 6], "turn": [-90, 0, 0]}]},
      {"name": "Television", "position": [-0.6, 0, 0], "rotation": [0, 180, 0], "components": [{"type": "WorldSprite", "picture": "camera_Film", "size": [0.5, 0.5]}]},
      {"name": "Behind", "position": [0.6, 0, 3], "layer": "UI", "components": [{"type": "FlatPiece", "model": "kit_soft_floor", "size": [1.5, 1], "turn": [-90, 0, 0]}]},
      {"name": "Wall", "position": [0.6, 0, 1], "rotation": [0, 180, 0], "components": [{"type": "WorldSprite", "color": "#0000FF", "size": [0.8, 2]}]}]})");
    const Picture picture = See(world);
    const auto isRosyAt = [&](int x, int y) {
        const uint8_t* pixel = &picture.pixels[size_t(y * 160 + x) * 4];
        return pixel[0] > pixel[2] + 30;
    };
    EXPECT_TRUE(isRosyAt(43, 45)) << "the film, in its first frame";
    // The carpet is 5 away and the blue wall only 3, and both cover this pixel. With a depth
    // shared by the two cameras the wall would win. At row 20 the carpet has ended, and the wall
    // shows again.
    EXPECT_TRUE(isRosyAt(96, 45)) << "the second camera's things lie over the first one's, however far they are";
    EXPECT_FALSE(isRosyAt(96, 20)) << "and leave them visible round about";
    EXPECT_FALSE(isRosyAt(80, 10));
}

// One cloud is looked at in each of the 42 steps, the other only in the last. The second must then
// hold as many particles as the first, give or take one, so looking away may save work but not
// change the effect.
TEST(ParticleCloud, IsFoundAsIfItHadBeenSeenAllTheTime) {
    ParticleCloud seen, found;
    for (ParticleCloud* cloud : {&seen, &found}) cloud->Play(*FindParticles("hearts"));
    const auto countOf = [](const ParticleCloud& cloud) {
        std::vector<const Figure*> figures;
        // Both arguments are the same list, so whatever Collect adds is counted together.
        cloud.Collect(figures, figures);
        return int(figures.size());
    };
    for (int i = 0; i < 42; ++i) {
        seen.Advance(1 / 60.0f, Mat4(1), Vec3(0));
        found.Advance(1 / 60.0f, Mat4(1), i < 41 ? std::optional<Vec3>() : Vec3(0));
    }
    EXPECT_GT(countOf(seen), 2);
    EXPECT_NEAR(countOf(found), countOf(seen), 1);
    // Ten seconds pass with nobody looking. The cloud must end all the same, and must not keep the
    // particles of the last look.
    for (int i = 0; i < 600; ++i) found.Advance(1 / 60.0f, Mat4(1), std::nullopt);
    EXPECT_FALSE(found.IsAlive());
    EXPECT_EQ(countOf(found), 0) << "what was in the air when somebody last looked";
}

TEST_F(SmallScreen, AFadingModelLetsTheBackgroundThrough) {
    PlayWorld world(R"({"entities": [
      {"name": "Eye", "position": [0, 6, 0], "rotation": [90, 0, 0], "components": [{"type": "CameraView", "fieldOfView": 40}]},
      {"name": "Mat", "components": [{"type": "FlatPiece", "model": "kit_soft_floor", "size": [4, 4]}]}]})");
    const auto redIn = [&](float transparency) {
        world.Find<FlatPiece>("Mat")->SetFloat("_Transparency", transparency);
        return int(See(world).pixels[(45 * 160 + 80) * 4]);
    };
    // This first picture is thrown away, so that the three compared ones are all drawn with a
    // finished model.
    redIn(0);  // the model is built now
    const int solid = redIn(0), half = redIn(0.5f), gone = redIn(1);
    EXPECT_GT(solid, gone + 20) << "a rosy carpet before a blue sky";
    // Half transparent must lie midway: with a red of 200 when solid and 100 when gone, 146 to 154
    // would pass.
    EXPECT_NEAR(half, (solid + gone) / 2, 4);
}

// The lawn is 0.3 before the eyes and fills the picture, and the held carpet is 0.6 away. By depth
// alone the lawn would cover it, but a child of the camera is drawn over the world.
TEST_F(SmallScreen, WhatTheEyesCarrySinksIntoNothing) {
    PlayWorld world(R"({"entities": [
      {"name": "Hedge", "position": [0, 0, 0.3], "components": [{"type": "FlatPiece", "model": "kit_lawn", "size": [1, 1], "turn": [-90, 0, 0]}]},
      {"name": "Eye", "components": [{"type": "CameraView", "fieldOfView": 40}], "children": [
        {"name": "Held", "position": [0, 0, 0.6], "components": [{"type": "FlatPiece", "model": "kit_soft_floor", "size": [0.2, 0.2], "turn": [-90, 0, 0]}]}]}]})");
    const Picture picture = See(world);
    const uint8_t *middle = &picture.pixels[(45 * 160 + 80) * 4], *corner = &picture.pixels[(5 * 160 + 5) * 4];
    EXPECT_GT(middle[0], middle[1] + 10) << "rosy, though the lawn is nearer";
    EXPECT_GT(corner[1], corner[0] + 10) << "green round about";
}

// The counterpart of the test above: particles below the camera do not get that treatment, and the
// nearer lawn hides them.
TEST_F(SmallScreen, WhatFallsFromThePawsVanishesInTheWorld) {
    PlayWorld world(R"({"entities": [
      {"name": "Hedge", "position": [0, 0, 0.3], "components": [{"type": "FlatPiece", "model": "kit_lawn", "size": [1, 1], "turn": [-90, 0, 0]}]},
      {"name": "Eye", "components": [{"type": "CameraView", "fieldOfView": 40}], "children": [
        {"name": "Papers", "position": [0, -0.1, 0.6], "components": [{"type": "ParticleEffect", "effect": "box_open"}]}]}]})");
    const auto isSeen = [&] {
        const Picture picture = See(world);
        for (size_t i = 0; i < picture.pixels.size(); i += 4)
            if (picture.pixels[i] > picture.pixels[i + 1] + 20) return true;
        return false;
    };
    // Gives the effect time to put some papers in the air, or the first check would hold for lack
    // of them.
    world.Frames(3);
    EXPECT_FALSE(isSeen()) << "behind the lawn";
    world.Find("Hedge")->SetActive(false);
    EXPECT_TRUE(isSeen());
}

TEST_F(SmallScreen, WhatTheEyesCarryCastsNoShadow) {
    PlayWorld world(R"({"entities": [
      {"name": "Eye", "components": [{"type": "CameraView"}]},
      {"name": "Held", "position": [0, 0, 0.6], "components": [{"type": "ModelRenderer", "model": "treat"}]}]})");
    const auto casters = [&] {
        // The counter runs on over the whole program, so the casters of one frame are the
        // difference.
        const int64_t before = Renderer::counts.shadowCasters;
        See(world);
        return Renderer::counts.shadowCasters - before;
    };
    EXPECT_GT(casters(), 0);
    // The eye stands at the origin without a turn, so the treat keeps its place, and only its new
    // parent makes the difference.
    world.Find("Held")->SetParent(world.Find("Eye"));
    EXPECT_EQ(casters(), 0);
}

TEST_F(SmallScreen, WaterStaysVisibleInsideAnOutline) {
    PlayWorld world(R"({"entities": [
      {"name": "Eye", "position": [0, 6, 0], "rotation": [90, 0, 0], "components": [{"type": "CameraView", "fieldOfView": 40}]},
      {"name": "Pool", "components": [{"type": "ModelRenderer", "model": "pool"}]}]})");
    ScreenSize::Pretend({160, 90});
    const std::string file = folder.File("outline.png");
    const auto middle = [&] {
        TakeScreenshot(file);
        const Window* window = Window::Current();
        world.Frames(1);
        const Picture picture = window->Read();
        const uint8_t* pixel = &picture.pixels[(45 * 160 + 80) * 4];
        return Vec3(pixel[0], pixel[1], pixel[2]);
    };
    middle();  // the models are built now
    const Vec3 plain = middle();
    world.Find<ModelRenderer>("Pool")->ShowOutline(Color(1, 1, 0, 1));
    // The limit of 12 is on a scale of 0 to 255 and leaves no room for the outline's yellow to
    // cover the water.
    EXPECT_LT(glm::distance(middle(), plain), 12) << "as blue as before";
}

// The collar lies only 0.005 before the pet, and both get an outline. The middle pixel is on the
// collar, far from its rim, and must keep its green although the pet's edge is drawn so close
// behind it.
TEST_F(SmallScreen, TheEdgeRoundAPetLeavesItsCollarFree) {
    PlayWorld world(R"({"entities": [
      {"name": "Eye", "position": [0, 0, -3], "components": [{"type": "CameraView", "fieldOfView": 40}]},
      {"name": "Pet", "components": [{"type": "FlatPiece", "model": "kit_lawn", "size": [1, 1], "turn": [-90, 0, 0]}]},
      {"name": "Collar", "position": [0, 0, -0.005], "components": [{"type": "FlatPiece", "model": "kit_lawn", "size": [0.3, 0.3], "turn": [-90, 0, 0]}]}]})");
    const auto middle = [&] {
        const Picture picture = See(world);
        const uint8_t* pixel = &picture.pixels[(45 * 160 + 80) * 4];
        return Vec3(pixel[0], pixel[1], pixel[2]);
    };
    middle();  // the models are built now
    const Vec3 plain = middle();
    // Magenta is far from the green of the lawn, so an edge across the middle could not stay
    // within the limit. The search for a ModelRenderer must find a FlatPiece here, since the scene
    // has no other kind.
    for (const char* part : {"Pet", "Collar"}) world.Find<ModelRenderer>(part)->ShowOutline(Color(1, 0, 1, 1));
    EXPECT_LT(glm::distance(middle(), plain), 12);
}

}  // namespace

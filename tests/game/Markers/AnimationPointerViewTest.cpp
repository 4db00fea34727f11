#include "game/Markers/AnimationPointerView.h"

#include <gtest/gtest.h>

#include "engine/ui/Canvas.h"
#include "game/Interactions/InteractableInfo.h"
#include "game/Markers/TutorialManager.h"
#include "tests/game/Hands/PawsWorld.h"

TEST(AnimationPointerView, MakesRoomForTheNameOfItsOwnThingOnly) {
    PawsWorld world;
    ScreenSize::Pretend({1280, 720});
    const Ref<Entity> layer = Entity::New("Layer"), name = Entity::New("Name", layer);
    layer->Add<Canvas>()->coversView = false;
    layer->Add<Element>();
    const Ref<Element> panel = name->Add<Element>();
    panel->anchorMin = panel->anchorMax = Vec2(0);
    panel->size = {120, 38};
    Entity::New("Names")->Add<Quarlo::Interactions::InteractableInfo>()->panel = name;
    const Ref<TutorialManager> signs = Entity::New("Tutorials")->Add<TutorialManager>();
    signs->markersParent = layer;
    signs->pointerTemplate = Templates::Load("ui/AnimationPointer")->Get<AnimationPointerView>();
    signs->ApplySettings(nullptr, CameraView::Main());
    world.WalkToBall();  // its name is read
    const Ref<Entity> ball = world.ball->EntityRef(), brush = Entity::New("Brush"), place = Entity::New("Place");
    brush->Add<Item>();  // right before the ball

    const auto heightOver = [&](const Ref<Entity>& thing) {
        thing->SetPosition(ball->Position());
        const Ref<AnimationPointerView> paw = signs->CreateAnimationMarker(thing, Vec3(0), {}, false, true);
        world.Run(1);
        const float height = paw->paw->position.y;
        signs->UnpointAnimationObject(thing, true);
        return height;
    };
    const float overBrush = heightOver(brush);
    EXPECT_GT(heightOver(ball), overBrush + 15) << "above the ball's name the paw means the ball";
    EXPECT_GT(heightOver(place), overBrush + 15) << "where the ball belongs";
}

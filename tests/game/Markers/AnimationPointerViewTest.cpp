#include "game/Markers/AnimationPointerView.h"

#include <gtest/gtest.h>

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/Interactions/InteractableInfo.h"
#include "game/Markers/TutorialManager.h"
#include "tests/game/Hands/PawsWorld.h"

namespace {

/// Signs that lie in the layer and see with the player's eyes.
Ref<TutorialManager> NewSigns(const Ref<Entity>& layer) {
    layer->Add<Canvas>()->coversView = false;
    layer->Add<Element>();
    const Ref<TutorialManager> signs = Entity::New("Tutorials")->Add<TutorialManager>();
    signs->markersParent = layer;
    signs->pointerTemplate = Templates::Load("ui/AnimationPointer")->Get<AnimationPointerView>();
    signs->ApplySettings(nullptr, CameraView::Main());
    return signs;
}

}  // namespace

TEST(AnimationPointerView, MakesRoomForTheNameOfItsOwnThingOnly) {
    PawsWorld world;
    ScreenSize::Pretend({1280, 720});
    const Ref<Entity> layer = Entity::New("Layer"), name = Entity::New("Name", layer);
    const Ref<TutorialManager> signs = NewSigns(layer);
    const Ref<Element> panel = name->Add<Element>();
    panel->anchorMin = panel->anchorMax = Vec2(0);
    panel->size = {120, 38};
    Entity::New("Names")->Add<Quarlo::Interactions::InteractableInfo>()->panel = name;
    world.WalkToBall();  // its name is read
    const Ref<Entity> ball = world.ball->EntityRef(), brush = Entity::New("Brush"), place = Entity::New("Place");
    brush->Add<Item>();  // right before the ball

    const auto heightOver = [&](const Ref<Entity>& thing) {
        thing->SetPosition(ball->Position());
        const Ref<AnimationPointerView> paw = signs->CreateAnimationMarker(thing, Vec3(0), {}, false, true);
        world.Run(1);
        const float height = paw->paw->position.y;
        const Vec2 away = glm::abs(paw->paw->ScreenCenter() - panel->ScreenCenter());
        EXPECT_TRUE(away.x > 60 + 42 || away.y > 19 + 30) << "neither lies on the other";
        signs->UnpointAnimationObject(thing, true);
        return height;
    };
    const float overBall = heightOver(ball);
    EXPECT_GT(overBall, heightOver(brush) + 15) << "above the ball's name the paw means the ball";
    heightOver(place);  // where the ball belongs
}

TEST(AnimationPointerView, NoPartOfABubbleLiesUnderACard) {
    PawsWorld world;
    ScreenSize::Pretend({1280, 720});
    const Ref<TutorialManager> signs = NewSigns(Entity::New("Layer"));
    const Ref<Entity> hud = Entity::New("Hud"), card = Entity::New("Card", hud), thing = Entity::New("Thing");
    hud->Add<Canvas>();
    hud->Add<Element>();
    card->Add<Element>()->size = {200, 720};
    card->Get<Element>()->position = {200, 0};
    card->Add<Image>();
    const float edge = 640 + 100;  // the card's left one

    const Ref<AnimationPointerView> sign = signs->CreateAnimationMarker(thing, Vec3(0), {"treat"}, false, true);
    for (float x = edge - 100; x < edge + 100; x += 10) {
        SCOPED_TRACE(x);
        const ViewRay ray = CameraView::Main()->RayThroughScreen({x, 360});
        thing->SetPosition(ray.origin + ray.direction);
        world.Run(0.3);
        const float away = std::abs(sign->bubble->ScreenCenter().x - card->Get<Element>()->ScreenCenter().x);
        EXPECT_GE(away, 100 + sign->bubble->Size().x / 2);
        EXPECT_FALSE(sign->worldToCanvas->place.isAtEdge) << "a turn would lead away from its thing";
    }
}

TEST(AnimationPointerView, HasItsBubbleInTheVeryPictureInWhichItLeavesItsThing) {
    PawsWorld world;
    ScreenSize::Pretend({1280, 720});
    const Ref<TutorialManager> signs = NewSigns(Entity::New("Layer"));
    const Ref<Entity> thing = Entity::New("Thing");
    const Ref<AnimationPointerView> sign = signs->CreateAnimationMarker(thing, Vec3(0), {}, false, true);
    for (const float x : {640.0f, 2000.0f, 640.0f}) {
        SCOPED_TRACE(x);
        const ViewRay ray = CameraView::Main()->RayThroughScreen({x, 360});
        thing->SetPosition(ray.origin + ray.direction);
        world.Frames(1);
        EXPECT_EQ(sign->bubble->GetEntity().Active(), x > 1280);
        world.Run(0.3);
    }
}

TEST(AnimationPointerView, OnTheWayToAnotherRoomOnlyThePawIsReplacedByFootprints) {
    PawsWorld world;
    const Ref<TutorialManager> signs = NewSigns(Entity::New("Layer"));
    signs->ApplySettings(world.Find("Player"), CameraView::Main());
    const auto pointAt = [&](const char* thing, const std::vector<std::string>& pictures) {
        return signs->CreateAnimationMarker(Entity::New(thing), Vec3(0), pictures, false, true);
    };
    const Ref<AnimationPointerView> paw = pointAt("Bowl", {}), box = pointAt("Box", {"box"});
    world.Frames(2);
    for (const Ref<AnimationPointerView>& sign : {paw, box}) sign->worldToCanvas->isLeading = true;
    world.Frames(1);  // they look for the way again only after a while
    for (const Ref<AnimationPointerView>& sign : {paw, box}) {
        SCOPED_TRACE(sign->TargetForPointer()->name);
        EXPECT_EQ(sign->footprints->Active(), sign == paw);
        EXPECT_EQ(sign->icon->GetEntity().Active(), sign == box);
        EXPECT_EQ(sign->wayBadge->Active(), sign == box) << "its picture alone would say that it is here";
    }
}

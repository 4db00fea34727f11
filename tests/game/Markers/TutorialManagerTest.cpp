#include "game/Markers/TutorialManager.h"

#include <gtest/gtest.h>

#include "engine/ui/Canvas.h"
#include "tests/PlayWorld.h"

namespace {

struct PointerWorld : PlayWorld {
    PointerWorld()
        : PlayWorld(R"({"entities": [
        {"name": "Camera", "components": [{"type": "CameraView"}]}, {"name": "Bowl", "position": [0, 0, 4]}, {"name": "Food", "position": [1, 0, 4]},
        {"name": "Layer", "components": [{"type": "Canvas", "coversView": false}, {"type": "Element"}], "children": [{"template": "ui/TapHere"},
          {"name": "Shop", "components": [{"type": "Element", "size": [40, 40], "position": [300, 100]}]},
          {"name": "UiPointer", "active": false, "components": [{"type": "Element", "size": [84, 84]}]}]},
        {"name": "Tutorials", "components": [{"type": "TutorialManager", "markersParent": "Layer", "pointerTemplate": "template:ui/AnimationPointer",
          "tapHereTemplate": "Layer/TapHere", "uiPointer": "Layer/UiPointer", "uiPointerDefaultParent": "Layer"}]}]})") {
        ScreenSize::Pretend({1280, 720});
        manager->ApplySettings(Find("Camera"), Find<CameraView>());
    }
    Ref<AnimationPointerView> Point(const char* thing, Vec3 shift = UP) {
        return manager->CreateAnimationMarker(Find(thing), shift, {}, false, true);
    }
    Ref<TutorialManager> manager = TutorialManager::Instance();
};

}  // namespace

TEST(TutorialManager, GivesEachThingOnePawAndUsesItAgainOnceItIsGone) {
    PointerWorld world;
    const Ref<AnimationPointerView> first = world.Point("Bowl");
    EXPECT_EQ(world.Point("Bowl", 2.0f * UP), first);
    EXPECT_EQ(first->worldToCanvas->shift, UP) << "the first one asked for it";

    world.manager->UnpointAnimationObject(world.Find("Bowl"), false);
    EXPECT_FALSE(world.manager->AnimationMarkerHasInCat(world.Find("Bowl")));
    const Ref<AnimationPointerView> second = world.Point("Food");
    EXPECT_NE(second, first) << "the first one is still on its way out";
    world.Run(0.3);
    EXPECT_FALSE(first->GetEntity().ActiveSelf());
    EXPECT_EQ(world.Point("Bowl"), first);

    first->worldToCanvas->Hide(true);  // past the manager
    EXPECT_TRUE(world.Point("Bowl")->GetEntity().ActiveSelf());
}

TEST(TutorialManager, SignsAtOneEdgeWaitSideBySideAndSayNothingTwice) {
    PointerWorld world;
    world.manager->PointAt(world.Find("Food"), UP, "box");
    const Ref<Entity> things[] = {world.Find("Bowl"), world.Find("Food"), Entity::New("Second bowl")};
    Ref<AnimationPointerView> signs[3];
    for (int i = 0; i < 3; ++i) signs[i] = world.manager->CreateAnimationMarker(things[i], UP, {}, false, true);
    for (const float side : {-20.0f, 20.0f}) {
        SCOPED_TRACE(side);
        for (const Ref<Entity>& thing : things) thing->SetPosition({side, 0, 4});
        world.Run(0.3);
        for (int i = 0; i < 2; ++i)
            EXPECT_NEAR(signs[i]->GetEntity().Position().x, side < 0 ? 0 : 1280, 1) << "its tip touches the edge";
        EXPECT_GT(glm::distance(signs[0]->bubble->ScreenCenter(), signs[1]->bubble->ScreenCenter()), 64)
            << "that far away they are small";
        EXPECT_GT(signs[2]->GetEntity().Position().x, 1400) << "the first paw is enough";
        things[0]->SetPosition({-side, 0, 4});
        world.Run(0.3);
        EXPECT_NEAR(signs[2]->GetEntity().Position().x, side < 0 ? 0 : 1280, 1) << "now nothing else says it there";
    }
}

TEST(TutorialManager, LetsPawsGoWithTheirThings) {
    PointerWorld world;
    const Ref<AnimationPointerView> paw = world.Point("Bowl");
    world.Destroy("Bowl");
    world.Run(0.3);
    EXPECT_FALSE(paw->GetEntity().ActiveSelf());
    EXPECT_EQ(world.Point("Food"), paw);
    world.manager->UnpointAnimationObject(nullptr, true);
    EXPECT_EQ(world.manager->CreateAnimationMarker(nullptr, UP, "take"), nullptr);
}

TEST(TutorialManager, NeverHandsOutTheTemplateOfTheTappingHand) {
    PointerWorld world;
    const Ref<TapHerePointer> original = world.manager->tapHereTemplate;
    const Ref<TapHerePointer> one = world.manager->PointTapHereObject(world.Find("Bowl"), UP, "CatFoodWish");
    const Ref<TapHerePointer> other = world.manager->PointTapHereObject(world.Find("Food"), UP, "CatFoodWish");
    EXPECT_TRUE(one != original && other != original && one != other);
    world.manager->UnpointTapHereObject(world.Find("Bowl"));
    EXPECT_EQ(world.manager->PointTapHereObject(world.Find("Camera"), UP, "DrinkWish"), one);
}

TEST(TutorialManager, PointsAtElementsOfTheInterfaceFromWhereItIsTold) {
    PointerWorld world;
    const Ref<Entity> shop = world.Find("Layer/Shop"), paw = world.manager->uiPointer;
    for (const float above : {50.0f, 70.0f}) {
        world.manager->PointUIObject(shop, {0, above, 0});
        world.Frames(2);
        EXPECT_EQ(paw->Position(), shop->PointToWorld({0, above, 0}));
        world.manager->UnpointUIObject();
        world.Frames(2);
        EXPECT_FALSE(paw->Active());
    }
    EXPECT_EQ(paw->Parent(), world.Find("Layer"));
}

TEST(TutorialManager, FindsThingsByName) {
    PointerWorld world;
    for (const char* name : {"Bowl", "Food"}) {
        world.Find(name)->SetActive(false);
        world.Find(name)->Add<TutorialElement>()->elementID = "Dinner";
        world.Find(name)->SetActive(true);
    }
    EXPECT_EQ(world.manager->GetTutorialElement("Dinner")->Name(), "Bowl") << "the first one stays";
    EXPECT_EQ(world.manager->GetTutorialElement("Supper"), nullptr);
    world.Destroy("Food");
    world.Frames(1);
    EXPECT_EQ(world.manager->GetTutorialElement("Dinner"), nullptr) << "whoever goes takes the name along";
}

#include "game/Markers/AdPointerView.h"

#include <gtest/gtest.h>

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Interactions/InteractableInfo.h"
#include "game/Items/Item.h"
#include "game/Markers/TutorialManager.h"
#include "tests/game/GameWorld.h"

/// Makes the player look at the thing that the test chooses.
class TestEyes final : public Component, public Game::Scripts::Driftmoor::IInteractFinder {
public:
    Ref<IInteractable> currentInteractable() const override { return seen; }
    Ref<IInteractable> seen;
};
REGISTER(TestEyes)

namespace {

struct AdPointerWorld : GameWorld {
    AdPointerWorld()
        : GameWorld(R"({"entities": [
        {"name": "Camera", "components": [{"type": "CameraView"}]}, {"name": "Guitar", "position": [0, 0, 4]}, {"name": "Laser", "position": [0, -0.5, 4]},
        {"name": "Layer", "components": [{"type": "Canvas"}, {"type": "Element"}],
         "children": [{"name": "Name", "active": false, "components": [{"type": "Element", "anchorMin": [0, 0], "anchorMax": [0, 0], "size": [120, 38]}]}]},
        {"name": "Names", "components": [{"type": "InteractableInfo", "panel": "Layer/Name"}]},
        {"name": "Tutorials", "components": [{"type": "TutorialManager", "markersParent": "Layer", "markerAdTemplate": "template:ui/AdPointer"}]}]})") {
        ScreenSize::Pretend({1280, 720});
        Initialize(*CurrencyManager::Instance());
        TutorialManager::Instance()->ApplySettings(nullptr, GameWorld::Find<CameraView>());
    }
    /// Names of the visible parts.
    static std::string Seen(const Ref<AdPointerView>& view) {
        std::string seen;
        for (const Ref<Entity>& part : {view->mainMarker, view->timerContainer, view->adIcon, view->ticketIcon})
            if (part->Active()) seen += part->name + " ";
        return seen;
    }
    Ref<TutorialManager> manager = TutorialManager::Instance();
};

}  // namespace

TEST(AdPointerView, AsksForWhatThePlayerHasAndForNothingWhileItCostsNothing) {
    AdPointerWorld world;
    const Ref<AdPointerView> view = world.manager->CreateAdMarker(world.Find("Guitar"), UP, true);
    EXPECT_EQ(world.Seen(view), "mainMarker adIcon ");
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, 3);
    EXPECT_EQ(world.Seen(view), "mainMarker ticketIcon ");
    EXPECT_EQ(view->ticketLabel->text, "3");
    world.manager->SetUnlocked(world.Find("Guitar"), true);
    EXPECT_EQ(world.Seen(view), "timerContainer ");

    world.manager->UnpointAdObject(world.Find("Guitar"));
    world.Run(0.3);
    EXPECT_EQ(world.manager->CreateAdMarker(world.Find("Laser"), UP, true), view);
    EXPECT_EQ(world.Seen(view), "mainMarker ticketIcon ") << "another thing is not free because the first one was";
}

TEST(AdPointerView, BeginsAsAPlainMarkOverEachThing) {
    AdPointerWorld world;
    const Ref<TestEyes> eyes = world.Find("Camera")->Add<TestEyes>();
    eyes->seen = world.Find("Guitar")->Add<Item>();
    const Ref<AdPointerView> view = world.manager->CreateAdMarker(world.Find("Guitar"), UP, true);
    view->interactFinder = eyes;
    world.Run(0.5);
    EXPECT_EQ(view->mainMarker->LocalScale().x, 0) << "the offer is in its place";

    world.manager->UnpointAdObject(world.Find("Guitar"));
    world.Frames(2);
    ASSERT_EQ(world.manager->CreateAdMarker(world.Find("Laser"), UP, true), view);
    EXPECT_EQ(view->adContainer->LocalScale().x, 0) << "nobody looks at this thing";
    view->ShowAdContainer(false);  // where it has no offer, the mark is all there is
    world.Run(0.5);
    EXPECT_EQ(view->mainMarker->LocalScale().x, 1);
}

TEST(AdPointerView, StandsAboveTheNameThatIsReadOverTheSameThing) {
    AdPointerWorld world;
    const Ref<AdPointerView> view = world.manager->CreateAdMarker(world.Find("Laser"), Vec3(0), true);
    const Ref<Element> sign = view->Get<Element>(), name = world.Find("Layer/Name")->Get<Element>();
    world.Run(0.1);
    EXPECT_EQ(sign->motion.move.y, 0);
    name->position = sign->position + Vec2(20, 39);
    name->GetEntity().SetActive(true);
    world.Run(0.5);
    EXPECT_FLOAT_EQ(sign->motion.move.y, 39 + 19);
    name->position.x += 200;  // it names another thing
    world.Run(0.5);
    EXPECT_EQ(sign->motion.move.y, 0);

    world.Find("Laser")->SetPosition({0, 1.8f, 4});  // so high that only its tip would be on the screen
    world.Run(0.5);
    EXPECT_LT(sign->position.y, 720);
    EXPECT_FLOAT_EQ(sign->position.y + sign->motion.move.y + 92, 720);
}

TEST(AdPointerView, GivesWayToThePawAndItsWordsToTheHud) {
    AdPointerWorld world;
    const Ref<TestEyes> eyes = world.Find("Camera")->Add<TestEyes>();
    eyes->seen = world.Find("Guitar")->Add<Item>();
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, 3);
    const Ref<Entity> paws = Entity::New("Paws"), card = Entity::New("Card", world.Find("Layer"));
    paws->Add<Canvas>()->coversView = false;
    paws->Add<Element>();
    world.manager->markersParent = paws;
    world.manager->pointerTemplate = Templates::Load("ui/AnimationPointer")->Get<AnimationPointerView>();
    card->Add<Element>()->size = {100, 100};
    card->Add<Image>();
    world.manager->Show(world.Find("Guitar"), Vec3(0), true);
    const Ref<AdPointerView> view = world.manager->CreateAdMarker(world.Find("Guitar"), Vec3(0), true);
    view->interactFinder = eyes;
    world.manager->CreateAnimationMarker(world.Find("Laser"), Vec3(0), {}, false, true);
    const struct {
        const char* name;
        Vec2 paw;  // metres beside and over the offer
        Vec2 card;
        bool isSeen, hasWords;
    } rows[] = {
        {"room for all", {-2, 0}, {0, 250}, true, true},
        {"a card over the words", {-2, 0}, {105, 155}, true, false},
        {"the paw over the words", {0.56f, 0.45f}, {0, 250}, true, false},
        {"the paw over the offer", {0.1f, 0}, {0, 250}, false, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        world.Find("Laser")->SetPosition(Vec3(row.paw, 4));
        card->Get<Element>()->position = row.card;
        world.Run(0.5);
        EXPECT_EQ(view->GetEntity().LocalScale().x > 0, row.isSeen);
        EXPECT_TRUE(!row.isSeen || view->purse->Active() == row.hasWords);
    }
}

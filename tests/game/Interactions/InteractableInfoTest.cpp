/*
 * Checks which thing the written name belongs to and where on the interface it is placed.
 * NamingWorld walks the player to the ball and hands the `name` element to an InteractableInfo,
 * which then moves it. The tests mostly note its settled position, put a face, a card or another
 * model in its way, let frames pass and compare. Positions are in interface units, so the numbers
 * hold for the pretended screen of 1280 by 720.
 */
#include "game/Interactions/InteractableInfo.h"

#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "engine/render/ModelRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "game/Interactions/InteractionIcon.h"
#include "game/Interactions/Outline.h"
#include "tests/game/Hands/PawsWorld.h"

namespace {

/// The player stands before the ball, whose name is written over it.
struct NamingWorld : PawsWorld {
    NamingWorld() {
        ScreenSize::Pretend({1280, 720});
        layer->Add<Canvas>();
        layer->Add<Element>();
        name = NewElement("Name", {120, 38});
        Entity::New("Names")->Add<Quarlo::Interactions::InteractableInfo>()->panel = name->EntityRef();
        WalkToBall();
        // Lets the name settle, since the tests take its position right after this as the usual
        // one.
        Frames(10);
    }
    /// The element's `position` is measured from the screen's lower left corner.
    Ref<Element> NewElement(const char* called, Vec2 size) {
        const Ref<Element> element = Entity::New(called, layer)->Add<Element>();
        element->anchorMin = element->anchorMax = Vec2(0);
        element->size = size;
        return element;
    }
    /// Puts a pet so that its face is seen at that place of the interface, so many metres away.
    Ref<Item> NewPetBefore(Vec2 place, float distance = 0.5f) {
        // The face is a child with a small collider of its own. It alone is moved to the asked
        // place; the pet's root stays where it was made.
        const Ref<Entity> pet = Entity::New("Pet"), face = Entity::New("Face");
        pet->Add<Item>()->_interactiveItemType = InteractiveItemType::Pet;
        face->SetParent(pet);
        face->layer = Layers::Index("Interactable");
        face->Add<SphereCollider>()->SetSphere({}, 0.05f);
        // `Interface::Unit()` turns interface units into the screen pixels that the camera's ray
        // needs.
        const ViewRay ray = CameraView::Main()->RayThroughScreen(place * Interface::Unit());
        face->SetPosition(ray.origin + ray.direction * distance);
        return pet->Get<Item>();
    }
    // Made before the constructor's body runs, which adds the canvas to it and hangs the name
    // under it.
    const Ref<Entity> layer = Entity::New("Layer");
    Ref<Element> name;
};

}  // namespace

TEST(InteractableInfo, NamesAThingWhereNoPetHoldsItsFace) {
    NamingWorld world;
    const Ref<Element> name = world.name;
    const Vec2 usual = name->position;

    world.NewPetBefore(usual, 4);  // so far that the paws do not reach it
    // The name has to hold still for this half second and give way only by the end of the one
    // after it.
    world.Run(0.5);
    EXPECT_EQ(name->position, usual) << "it does not jump away from one that runs past";
    world.Run(1);
    EXPECT_GT(glm::distance(name->position, usual), 20) << "it lies over the face of one that bends over the ball";
}

TEST(InteractableInfo, NamesTheSeatOfASwingAndNotTheEndOfItsRopes) {
    NamingWorld world;
    const Vec2 usual = world.name->position;
    world.ball->GetInChildren<ModelRenderer>()->SetModel("swing");
    world.Run(0.5);
    // Some shift is allowed because the model has changed, but not one as far as the ropes' ends.
    EXPECT_LT(glm::distance(world.name->position, usual), 40);
}

TEST(InteractableInfo, NamesInEveryPictureWhatIsLitUp) {
    NamingWorld world;
    world.LookAt({5, 1, 0});
    world.Run(0.5);
    const Ref<Label> label = world.name->GetEntity().Add<Label>();
    Scenes::Find<Quarlo::Interactions::InteractableInfo>()->lblInfo = label;
    Entity::New("Act")->Add<InteractionIcon>();
    const Ref<Entity> cup = Entity::New("Cup");
    cup->Add<Item>();
    cup->Add<SphereCollider>()->SetSphere(Vec3(0), 0.06f);
    const Vec3 left = world.ball->GetEntity().Position(), right = left + RIGHT * 0.4f;
    cup->SetPosition(right);
    // A thing may have no outline at all, which counts as unlit.
    const auto isLit = [](const Entity& thing) {
        const Ref<Outline> outline = thing.Get<Outline>();
        return outline && outline->CurrentState();
    };
    std::string seen;
    // Forty pictures turn the view over 0.4 metres, about a centimetre at a time, so the change
    // from ball to cup falls between two of them.
    for (int i = 0; i < 40; ++i) {
        world.TurnTo(Blend(left, right, float(i) / 39));
        world.Frames(1);
        const std::string lit = isLit(*cup) ? "Cup" : isLit(world.ball->GetEntity()) ? "Ball" : "";
        EXPECT_EQ(label->text, lit);
        // Notes changes only. An empty `lit` is skipped too, as every string ends with it, so "
        // Ball Cup" proves a single change without flicker.
        if (!seen.ends_with(lit)) seen += " " + lit;
    }
    EXPECT_EQ(seen, " Ball Cup");
}

TEST(InteractableInfo, WritesANameBesideACardThatLeavesNoRoomOverOrUnderTheThing) {
    NamingWorld world;
    world.LookAt(world.ball->GetEntity().Position() - Vec3(0.1f, 0, 0));  // the ball lies to the right
    world.Frames(10);
    const Vec2 usual = world.name->position;
    ASSERT_GT(usual.x, 640);
    const Ref<Element> card = world.NewElement("Card", {300, 720});
    // With a width of 300, the card's left edge is exactly at the usual middle of the name, and it
    // fills the full height.
    card->position = {usual.x + 150, 360};
    card->GetEntity().Add<Button>();
    world.Frames(2);  // only two, because the view turns and would move the name further under the card
    // 60 is half the name's width, so its right end must stay left of the card.
    EXPECT_LT(world.name->position.x + 60, usual.x) << "the card begins there";
    EXPECT_GT(world.name->position.x + 100, usual.x) << "it still belongs to the ball";
    card->GetEntity().SetActive(false);
    world.Frames(10);
    EXPECT_EQ(world.name->position, usual);
}

TEST(InteractableInfo, WritesANameBelowACardThatHidesAllPlacesAroundTheThing) {
    NamingWorld world;
    const Ref<Element> card = world.NewElement("Card", {700, 500});
    card->position = world.name->position;
    card->GetEntity().Add<Button>();
    world.Frames(10);
    const Vec2 middle = world.name->position, half = world.name->Size() / 2.0f;
    EXPECT_TRUE(world.name->GetEntity().Active());
    // Tests the name's whole rectangle, since its middle alone could be free while an end is
    // covered.
    EXPECT_FALSE(Interface::IsCovered(middle - half, middle + half)) << middle.x << ", " << middle.y;
}

TEST(InteractableInfo, KeepsTheNameOfAPetOffTheFaceOfTheOneInThePaws) {
    NamingWorld world;
    const Vec2 over = world.name->position;
    world.ball->_interactiveItemType = InteractiveItemType::Pet;
    world.Frames(10);
    const Vec2 under = world.name->position;
    EXPECT_LT(under.y, over.y - 20) << "over a pet hangs its wish";
    const Ref<Item> carried = world.NewPetBefore(under);
    // Kept because taking the pet may move it; the face is put back to the spot under the ball
    // where the name was.
    const Vec3 face = carried->GetEntity().Children()[0]->Position();
    world.paws->Take(carried);
    carried->GetEntity().Children()[0]->SetPosition(face);
    world.Frames(10);
    EXPECT_EQ(world.name->position, over);
}

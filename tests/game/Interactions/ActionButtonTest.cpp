/*
 * Drives the action button by aiming and key presses, and checks what it offers, what lights up
 * and what ends up in the paws. InteractionIcon puts its offer into a Button, Outline shows which
 * thing is lit, and InteractableInfo shows a name or a refusal. PickyBox gives the answers that a
 * test sets by its flags. Several tests turn the basket into such a box by adding PickyBox to its
 * entity and destroying the basket component, then place the player in front of it.
 */
#include <gtest/gtest.h>

#include "engine/platform/Translations.h"
#include "engine/render/ModelRenderer.h"
#include "game/Interactions/InteractableInfo.h"
#include "game/Interactions/InteractableProvider.h"
#include "game/Interactions/InteractionIcon.h"
#include "game/Interactions/Outline.h"
#include "game/Sound/SoundManager.h"
#include "tests/game/Hands/PawsWorld.h"

namespace {

/// Can be used with one kind of item or with empty paws, but only while it is open.
class PickyBox final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item>) override { return answers; }
    // The comparison holds when exactly one of the two is true: a box for items needs something in
    // the paws, a box for bare paws needs nothing there. What the item is plays no part.
    bool CanApply(Ref<Item> item) override { return bool(item) != forBarePaws && isOpen; }
    // Leaves isOpen out, so that a fitting item at a closed box, which stays dark, can be told
    // from a wrong item, which is refused.
    bool IsAppropriateItem(Ref<Item> item) override { return bool(item) != forBarePaws && likes; }
    bool forBarePaws = false;
    bool isOpen = true, likes = true, answers = true;
};
REGISTER(PickyBox, InterfaceApplyItem)

class StaysHere final : public Component, public IItemGuard {
public:
    // Keeps the paws from picking its entity up, which lets a test force a refusal where a swap
    // would happen otherwise.
    bool AllowsTaking() const override { return false; }
};
REGISTER(StaysHere)

}  // namespace

TEST(ActionButton, ShowsWhatItWouldDoAndLightsUpTheThing) {
    PawsWorld world;
    const Ref<Button> button = Entity::New("Act")->Add<Button>();
    button->GetEntity().Add<InteractionIcon>()->icon = button;
    world.ball->_interactionIcon = "tennis_ball";

    world.LookAt({5, 1, 0});
    EXPECT_EQ(button->kind, "Plain") << "nothing to act on";
    world.WalkToBall();
    EXPECT_EQ(button->kind, "Buy");
    EXPECT_EQ(button->picture, "tennis_ball");
    ASSERT_TRUE(world.ball->Get<Outline>());
    EXPECT_TRUE(world.ball->Get<Outline>()->CurrentState());
    EXPECT_TRUE(world.ball->Get<ModelRenderer>()->Figure().outline);

    button->GetEntity().SetActive(false);
    EXPECT_FALSE(world.ball->Get<Outline>()->CurrentState()) << "nothing is lit up while the interface is hidden";
    button->GetEntity().SetActive(true);
    world.Frames(2);
    EXPECT_TRUE(world.ball->Get<Outline>()->CurrentState());

    world.ball->busy = true;  // the ball cannot be taken before the player has paid for it
    const Ref<InterfaceApplyItem> price = world.ball->GetEntity().Add<InterfaceApplyItem>();
    // Looking away and walking back lets the ball be aimed at anew, now with a price on it.
    world.LookAt({5, 1, 0});
    world.WalkToBall();
    EXPECT_EQ(button->kind, "Buy") << "the price can be asked for";
    Destroy(price);
    world.ball->busy = false;

    world.TakeBall();
    world.LookAt({5, 1, 0});
    EXPECT_FALSE(world.ball->Get<Outline>()->CurrentState());

    const Ref<PickyBox> box = world.basket->GetEntity().Add<PickyBox>();
    // Takes away the basket component only; the entity stays, and PickyBox answers for it from
    // here on.
    Destroy(world.basket);
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.6f, 2});
    struct Row {
        const char* name;
        bool likes, isOpen, isLit, isEnabled = true, bare = false, answers = true;
    };
    // A wrong item lights the box too, since a press would get a refusal. It stays dark for a
    // fitting item or bare paws while it is closed, when it is disabled, and when CanInteract says
    // no to an item it does not like.
    const Row rows[] = {
        {"can be applied", true, true, true},
        {"right thing, but not now", true, false, false},
        {"a wrong thing is refused visibly", false, true, true},
        {"out of use it does not even refuse", false, true, false, false},
        {"a wrong thing does nothing at all", false, true, false, true, false, false},
        {"bare paws", true, true, true, true, true},
        {"bare paws, but not now", true, false, false, true, true},
        {"bare paws, but out of use", true, true, false, false, true},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        box->likes = row.likes, box->isOpen = row.isOpen, box->forBarePaws = row.bare, box->answers = row.answers;
        box->SetEnabled(row.isEnabled);
        // The paws are emptied for good, so the rows with bare paws have to come last.
        if (row.bare) world.paws->Remove(), world.ball->GetEntity().SetActive(false);
        world.Frames(2);
        EXPECT_EQ(button->kind == "Buy", row.isLit);
        EXPECT_EQ(box->Get<Outline>() && box->Get<Outline>()->CurrentState(), row.isLit);
    }
}

TEST(ActionButton, CatchesTheRunningPetForWhichItWasPressed) {
    struct Row {
        const char* name;
        float frame;  // seconds
        bool hasNeighbour, isHandFull;
    };
    const Row rows[] = {
        {"a smooth picture", Frame::LENGTH, false, false},
        {"a slow machine", Frame::LONGEST, false, false},
        {"by now the aim is on something else", Frame::LENGTH, true, false},
        {"on something else, slowly", Frame::LONGEST, true, false},
        {"with a bottle in the paws", Frame::LENGTH, false, true},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        PawsWorld world;
        const Ref<Button> button = Entity::New("Act")->Add<Button>();
        button->GetEntity().Add<InteractionIcon>()->icon = button;
        const Ref<Item> pet = world.ball, bottle = Entity::New("Bottle")->Add<Item>();
        world.Destroy("Shelf");
        world.Destroy("Basket");
        pet->_interactiveItemType = InteractiveItemType::Pet;
        // The test sets the place of the pet itself, so physics must not move it.
        pet->Get<RigidBody>()->SetKinematic(true);
        bottle->GetEntity().Add<SphereCollider>()->SetSphere(Vec3(0), 0.05f);
        bottle->GetEntity().SetPosition({0.3f, 0.3f, 2});
        bottle->GetEntity().SetActive(row.hasNeighbour || row.isHandFull);
        if (row.isHandFull) world.paws->Take(bottle);
        float x = -1;
        const auto run = [&](float seconds) {
            // Each frame moves the pet 2 * row.frame metres, so 0.2 seconds carry it about 0.4
            // metres. The small tolerance keeps rounding from adding a frame. Once the pet has a
            // holder its place is left alone, though x goes on counting.
            for (const float end = x + 2 * seconds; x < end - 1e-4f; x += 2 * row.frame) {  // two metres a second
                if (!pet->holder) pet->GetEntity().SetPosition({x, 0.3f, 2});
                Frame::Run(row.frame);
            }
        };
        // Brings the pet to its starting place at x = -1 before the player looks at its path.
        run(row.frame);
        world.LookAt({0, 0.3f, 2});
        while (x < 1 && !(pet->Get<Outline>() && pet->Get<Outline>()->CurrentState())) run(row.frame);
        ASSERT_LT(x, 1) << "it must light up";
        // The pet is about 0.4 metres further on when the key goes down, and another 0.3 when it
        // is let go; the press must still mean the pet that was lit.
        run(0.2f);  // until the player has pressed the button
        Input::Press("Act", InputSource::Keyboard);
        run(0.15f);
        Input::Release("Act", InputSource::Keyboard);
        // The test moves the pet no further, so the paws have 3 seconds to reach it where it is.
        EXPECT_TRUE(world.RunUntil(3, [&] { return world.paws->CurrentItem() == pet; }));
    }
}

TEST(ActionButton, SwapsWhatThePawsHoldForAThingBeforeOneThatRefusesIt) {
    PawsWorld world;
    world.TakeBall();
    // The box would refuse the ball, but the scoop lies nearer to the player and is what the view
    // is turned to, so the press must swap the ball for the scoop.
    world.basket->GetEntity().Add<PickyBox>()->likes = false;
    Destroy(world.basket);
    const Ref<Item> scoop = Entity::New("Scoop")->Add<Item>();
    scoop->GetEntity().Add<SphereCollider>()->SetSphere(Vec3(0), 0.05f);
    scoop->GetEntity().SetPosition({2, 0.9f, 1.5f});
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.9f, 1.5f});
    world.Tap("Act");
    EXPECT_TRUE(world.RunUntil(3, [&] { return world.paws->CurrentItem() == scoop; }));
}

TEST(ActionButton, LosesNoPressInALongFrame) {
    PawsWorld world;
    WorldButton button("Jump");
    // In keys, v presses and ^ lets go. All of them arrive before one frame of the greatest
    // length, so a press and its release can fall between two looks at the button. The result
    // tells whether that frame saw a release.
    const auto acts = [&](const char* keys) {
        for (; *keys; ++keys)
            *keys == 'v' ? Input::Press("Jump", InputSource::Keyboard) : Input::Release("Jump", InputSource::Keyboard);
        Frame::Run(Frame::LONGEST);
        return button.IsReleased();
    };
    EXPECT_TRUE(acts("v^")) << "down and up";
    EXPECT_FALSE(acts("v"));
    EXPECT_TRUE(acts("^v")) << "the next press begins in the frame in which the last one ends";
    EXPECT_TRUE(acts("^"));
}

TEST(ActionButton, OffersNothingOnceTheRiderHasGotOff) {
    PawsWorld world;
    const Ref<Button> button = Entity::New("Act")->Add<Button>();
    button->GetEntity().Add<InteractionIcon>()->icon = button;
    // With forBarePaws unset the raft has no use for empty paws, so the offer below comes from the
    // ball that rides on it, and goes once the ball has left.
    const Ref<PickyBox> raft = world.basket->GetEntity().Add<PickyBox>();
    Destroy(world.basket);
    world.ball->GetEntity().SetParent(raft->EntityRef());
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.6f, 2});
    EXPECT_EQ(button->kind, "Buy");
    world.ball->GetEntity().SetParent(nullptr);
    world.Frames(2);
    EXPECT_EQ(button->kind, "Plain");
}

TEST(ActionButton, IsQuietWhileThePawsAreBusy) {
    PawsWorld world;
    const Ref<Button> button = Entity::New("Act")->Add<Button>();
    button->GetEntity().Add<InteractionIcon>()->icon = button;
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.6f, 2});
    EXPECT_EQ(button->kind, "Buy");
    world.Tap("Act");
    ASSERT_TRUE(world.paws->IsAnimating());
    EXPECT_EQ(button->kind, "Plain") << "they would not hear another press";
    world.Run(3);
    EXPECT_EQ(button->kind, "Buy");
}

TEST(ActionButton, ADoubleClickPutsAPetIntoTheBathAndLeavesItThere) {
    PawsWorld world;
    world.TakeBall();
    world.ball->_interactiveItemType = InteractiveItemType::Pet;
    const Ref<PickyBox> bath = world.basket->GetEntity().Add<PickyBox>();
    Destroy(world.basket);
    int given = 0, clicked = 0;
    // Taking the pet turns the bath into a thing for bare paws at once, so the second click of a
    // double click would be valid and raise clicked to 2. That click, 0.15 seconds after the
    // first, must be ignored, while one more than 2 seconds later counts.
    bath->onApply.Add(Callback<Ref<Item>>(bath.Get(), [&](Ref<Item> item) {
        ++clicked, given += bool(item);
        world.paws->Remove();
        bath->forBarePaws = true;
    }));
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.6f, 2});
    for (int i = 0; i < 2; ++i) world.Tap("Act"), world.Run(0.15f);
    EXPECT_EQ(given, 1);
    world.Run(2);
    EXPECT_EQ(clicked, 1);
    world.Tap("Act");
    world.Run(2);
    EXPECT_EQ(clicked, 2) << "a later click is meant";
}

TEST(ActionButton, PutsThePetDownForWhatTakesBarePaws) {
    PawsWorld world;
    world.TakeBall();
    world.ball->_interactiveItemType = InteractiveItemType::Pet;
    world.ball->putAnim = Assets::Load<HandsAnimationSettings>("HandsPutPet");
    const Ref<PickyBox> radio = world.basket->GetEntity().Add<PickyBox>();
    radio->forBarePaws = true;
    Destroy(world.basket);
    int played = 0;
    // Counts only uses without an item. One tap has to do both things in order: put the pet down,
    // then use the radio with bare paws.
    radio->onApply.Add(Callback<Ref<Item>>(radio.Get(), [&](Ref<Item> item) { played += !item; }));
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt({2, 0.6f, 2});
    world.Tap("Act");
    world.Run(3);
    EXPECT_FALSE(world.paws->CurrentItem());
    EXPECT_EQ(played, 1);
}

TEST(ActionButton, SaysThatAPetRefusesWhichCannotBeTaken) {
    for (const bool staysHere : {true, false}) {
        SCOPED_TRACE(staysHere);
        PawsWorld world;
        world.TakeBall();
        world.Destroy("Basket");  // it would take the ball
        const Ref<Item> pet = Entity::New("Pet")->Add<Item>();
        pet->GetEntity().Add<PickyBox>()->likes = false;  // its wish
        if (staysHere) pet->GetEntity().Add<StaysHere>();
        pet->GetEntity().Add<SphereCollider>()->SetSphere(Vec3(0), 0.1f);
        pet->GetEntity().SetPosition({2, 0.9f, 1.5f});
        const Ref<Quarlo::Interactions::InteractableInfo> name =
            Entity::New("Name")->Add<Quarlo::Interactions::InteractableInfo>();
        name->lblInfo = name->GetEntity().Add<Label>();
        world.Find("Player")->SetPosition({2, 0, 0.8f});
        world.LookAt({2, 0.9f, 1.5f});
        world.Tap("Act");
        // The label must show the refusal exactly when the pet is guarded; without the guard the
        // press swaps the ball for the pet.
        EXPECT_EQ(name->lblInfo->text == Translations::Get("UI/refusal", "UI/refusal"), staysHere);
        world.Run(3);
        EXPECT_TRUE(world.paws->CurrentItem() == (staysHere ? world.ball : pet));
    }
}

TEST(ActionButton, SaysAndSoundsThatTheThingRefuses) {
    for (const bool isPet : {false, true}) {  // an item at the bowl, a pet that shall be put into the full bath
        SCOPED_TRACE(isPet);
        PawsWorld world;
        world.TakeBall();
        if (isPet) world.ball->_interactiveItemType = InteractiveItemType::Pet;
        const Ref<PickyBox> bath = world.basket->GetEntity().Add<PickyBox>();
        // A wrong item is refused also at a closed box.
        bath->likes = bath->isOpen = false;
        bath->SetInteractableName("Interactive_Items/wish_Bath");
        Destroy(world.basket);
        const Ref<Quarlo::Interactions::InteractableInfo> name =
            Entity::New("Name")->Add<Quarlo::Interactions::InteractableInfo>();
        name->lblInfo = name->GetEntity().Add<Label>();
        world.Find("Player")->SetPosition({2, 0, 0.8f});
        world.LookAt({2, 0.6f, 2});
        world.Run(0.5f);
        const std::string before = name->lblInfo->text;
        // A pet in the paws is offered to the bath with Put, another item with Act.
        world.Tap(isPet ? "Put" : "Act");
        EXPECT_EQ(name->lblInfo->text, Translations::Get("UI/refusal", "UI/refusal"));
        const std::vector<Playback*> heard = Audio::Playing();
        EXPECT_TRUE(std::any_of(heard.begin(), heard.end(), [](const Playback* sound) {
            return sound->Clip() && sound->Clip()->name == AudioClipName(AudioClipID::button_locked);
        }));
        EXPECT_TRUE(world.paws->CurrentItem() == world.ball);
        world.Run(3);
        // The refusal gives way to the former text within 3 seconds.
        EXPECT_EQ(name->lblInfo->text, before);
        world.Destroy("Ball");
        world.Tap("Act");
        EXPECT_NE(name->lblInfo->text, Translations::Get("UI/refusal", "UI/refusal")) << "bare paws are nothing wrong";
    }
}

TEST(ActionButton, NamesNothingThatIsDarkWhileAnotherThingRefuses) {
    PawsWorld world;
    world.TakeBall();
    world.Destroy("Basket");
    const Ref<Quarlo::Interactions::InteractableInfo> name =
        Entity::New("Name")->Add<Quarlo::Interactions::InteractableInfo>();
    name->lblInfo = name->GetEntity().Add<Label>();
    // Both boxes are closed while the paws hold the ball. The one at x = 1.4 does not like it and
    // refuses; the one at x = 2.6 likes it but cannot take it now, so it stays dark and must not
    // be named.
    for (const bool refuses : {true, false}) {
        const Ref<Entity> box = Entity::New(refuses ? "Refuses" : "Dark");
        box->Add<SphereCollider>()->SetSphere(Vec3(0), 0.1f);
        box->SetPosition({refuses ? 1.4f : 2.6f, 0.9f, 1.5f});
        box->Add<PickyBox>()->likes = !refuses;
        box->Get<PickyBox>()->isOpen = false;
    }
    world.Find("Player")->SetPosition({2, 0, 0.8f});
    world.LookAt(world.Find("Refuses")->Position());
    world.Tap("Act");
    EXPECT_EQ(name->lblInfo->text, Translations::Get("UI/refusal", "UI/refusal"));
    const Ref<Item> cat = Entity::New("Cat")->Add<Item>();
    cat->GetEntity().layer = Layers::Index("Pets");
    cat->GetEntity().Add<SphereCollider>()->SetSphere(Vec3(0), 0.05f);
    // Puts the cat between the eye and the refusing box, so that it takes the focus while the
    // refusal is still on the label.
    cat->GetEntity().SetPosition(Blend(Scenes::FindEntity("PlayerCamera")->Position(), {1.4f, 0.9f, 1.5f}, 0.6f));
    world.Run(0.5f);
    EXPECT_EQ(world.Find<InteractableFinder>("PlayerCamera")->FocusName(), "Cat") << "it looks into the box";
    EXPECT_EQ(name->lblInfo->text, Translations::Get("UI/refusal", "UI/refusal"));
    world.LookAt(world.Find("Dark")->Position());
    world.Run(0.5f);
    EXPECT_EQ(name->lblInfo->text, "");
}

TEST(Outline, LeavesOutWhoRidesAlong) {
    PawsWorld world;
    const Ref<ModelRenderer> board = Entity::New("Board")->Add<ModelRenderer>();
    // The ball becomes a child of the board but has a renderer of its own, which the outline of
    // the board must leave alone.
    world.ball->GetEntity().SetParent(board->EntityRef());
    board->GetEntity().Add<Outline>()->SetOutline(true);
    EXPECT_TRUE(board->Figure().outline);
    EXPECT_FALSE(world.ball->Get<ModelRenderer>()->Figure().outline);
}

TEST(InteractableProvider, LetsAnyPartStandForTheWhole) {
    PawsWorld world;
    // Until interactable is set the provider is not active and the paws cannot use it; afterwards
    // the name and the interface are those of the basket.
    const Ref<InteractableProvider> handle = Entity::New("Handle")->Add<InteractableProvider>();
    EXPECT_FALSE(handle->Active()) << "it stands for nothing yet";
    EXPECT_FALSE(world.paws->CanUse(handle.Get()));
    handle->interactable = world.basket;
    EXPECT_TRUE(world.paws->CanUse(handle.Get()));
    EXPECT_EQ(handle->interfaceName(), "Basket");
    EXPECT_TRUE(handle->Interface() == Ref<IInteractable>(world.basket));
}

/*
 * Puts boxes at measured distances before a player's eye and checks which of them the finder names
 * as its focus. ViewWorld levels the gaze, its Put and PutItem lay things along that line, and
 * Focus lets time pass before it reads the name. The small components give fixed answers about
 * what they accept, while ShowSign replaces the shared `ISignpost::instance`. Many tests go on
 * changing one world, so an expectation rests on the steps before it and their order matters.
 */
#include "game/Interactions/InteractableFinder.h"

#include <gtest/gtest.h>

#include "engine/input/PointerQueue.h"
#include "engine/render/CameraView.h"
#include "engine/render/ModelRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/Common/Signpost.h"
#include "game/Common/Within.h"
#include "game/Interactions/InteractableButton.h"
#include "game/Interactions/PawUse.h"
#include "game/UniquePets/UniquePetPoint.h"
#include "tests/game/Hands/PawsWorld.h"

namespace {

/// The player stands at the origin, looks straight ahead, and things are put before its eyes.
class ViewWorld : public PawsWorld {
public:
    ViewWorld() {
        // The gaze must run level along FORWARD, because Put lays things on that line and the
        // tests count on hitting their middles.
        LookAt(Find("PlayerCamera")->Position() + FORWARD);
        // Otherwise the scene's own ball and shelf could be focused, or hide what a test puts
        // there.
        Find("Ball")->SetActive(false), Find("Shelf")->SetActive(false);
        finder = Find<InteractableFinder>("PlayerCamera");
    }
    // The distance runs from the eye to the middle of the box. With edges of 0.3, a thing at 2
    // reaches from 1.85 to 2.15 and 0.15 to either side, so a shift of more than 0.15 takes it off
    // the aim.
    Ref<Entity> Put(const std::string& name, float distance, const char* layer = "Default", bool isTrigger = false) {
        const Ref<Entity> thing = Entity::New(name);
        thing->layer = Layers::Index(layer);
        thing->SetPosition(Find("PlayerCamera")->Position() + FORWARD * distance);
        const Ref<BoxCollider> box = thing->Add<BoxCollider>();
        box->SetBox(Vec3(0), Vec3(0.3f));
        box->SetTrigger(isTrigger);
        return thing;
    }
    Ref<Item> PutItem(const std::string& name, float distance) { return Put(name, distance, "Items")->Add<Item>(); }
    // Moves the world on, so it is no plain getter: a test that asks what holds at once has to
    // read `FocusName` itself.
    std::string Focus() {
        Run(0.4f);  // what was aimed at before stays the focus for a moment
        return finder->FocusName();
    }
    Ref<InteractableFinder> finder;
};

/// A sign that belongs to one thing.
struct OneSign final : Component, ISignpost {
    void PointAt(Ref<Entity> thing, Vec3, const std::string&) override { ledTo = thing; }
    void Unpoint(Ref<Entity>) override { ledTo = nullptr; }
    // The point is not looked at. `isInMiddle` alone decides, so no sign has to be drawn at a real
    // place.
    Ref<Entity> ThingBelow(Vec2) const override { return isInMiddle ? ledTo : nullptr; }
    bool IsPointedAt(const Ref<Entity>& thing) const override { return thing == ledTo; }
    Ref<Entity> ThingIn(const Entity& container) const override {
        // `ledTo` is checked first because it may be null and is dereferenced for IsWithin.
        return ledTo && IsWithin(*ledTo, container) ? ledTo : nullptr;
    }
    Ref<Entity> ledTo;
    bool isInMiddle = true;  // of the view
};

/// `isAimedAt`: the sign is in the middle of the view.
void ShowSign(const Ref<Entity>& thing, bool isAimedAt) {
    // Each call makes a new sign that takes the place of the former one, so a test may call this
    // again to change the aim.
    const Ref<OneSign> sign = Entity::New("Sign")->Add<OneSign>();
    ISignpost::instance = sign;
    sign->isInMiddle = isAimedAt;
    sign->PointAt(thing, UP, "");
}

// Takes whatever is held but not empty paws, since a null item turns into false. `isInUse`
// switches off CanInteract alone; CanApply goes on saying yes.
struct EmptyBowl final : InterfaceApplyItem {
    bool CanApply(Ref<Item> item) override { return bool(item); }
    bool CanInteract(Ref<Item>) override { return isInUse; }
    bool isInUse = true;
};

// The reverse of EmptyBowl: it serves bare paws and refuses a held item. `isShop` changes nothing
// but IsOffer.
struct Shelf final : InterfaceApplyItem {
    bool CanApply(Ref<Item> item) override { return !item; }
    bool CanInteract(Ref<Item> item) override { return !item; }
    bool IsOffer() const override { return isShop; }
    bool isShop = true;
};

/// Nobody can pick it up, but it tells what it waits for.
struct WaitingPet final : InterfaceApplyItem {
    bool CanApply(Ref<Item>) override { return false; }
    std::string_view WhyNot(Ref<Item>) override { return "Take the food"; }
};

}  // namespace

REGISTER(WaitingPet, InterfaceApplyItem)
REGISTER(OneSign)
REGISTER(Shelf, InterfaceApplyItem)
REGISTER(EmptyBowl, InterfaceApplyItem)

TEST(InteractableFinder, SeesThroughRegionsButNotThroughWalls) {
    struct Row {
        const char* name;
        const char* layer;
        bool isTrigger;
        const char* focus;
    };
    // "Between" spans 0.85 to 1.15 and is as wide as the toy, so being nearer it covers the toy
    // wholly. In the last row it has a layer that can be focused, but no component that could be
    // used.
    const Row rows[] = {
        {"a wall hides", "Default", false, ""},
        {"so does what is never focused", "NonInteractable", false, ""},
        {"a region does not", "Default", true, "Toy"},
        {"nor one that could be focused, but has nothing to offer", "Interactable", true, "Toy"},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        // A new world for each row, so that neither the last obstacle nor a lingering focus
        // reaches the next one.
        ViewWorld world;
        world.PutItem("Toy", 2);
        world.Put("Between", 1, row.layer, row.isTrigger);
        EXPECT_EQ(world.Focus(), row.focus);
    }
}

TEST(InteractableFinder, ReachesNobodyThroughADoor) {
    ViewWorld world;
    const Ref<Entity> door = world.Put("Door", 1);
    // The door is 0.05 thick and ends at 1.025, while the pet begins at 1.35, so the pet is wholly
    // behind it.
    door->Get<BoxCollider>()->SetBox(Vec3(0), {1, 2, 0.05f});
    door->Add<InterfaceApplyItem>();
    const Ref<Item> pet = world.PutItem("Pet", 1.5f);
    // Importance must not help a pet that cannot be reached.
    pet->_priority = 1;
    EXPECT_EQ(world.Focus(), "Door");
}

TEST(InteractableFinder, SeesPetsThatSitOnFurniture) {
    ViewWorld world;
    const Ref<Entity> tree = world.Put("CatTree", 2);
    // The boards lie at 1.55 to 1.65 and 2.35 to 2.45, and the cat sits in the gap, from 1.85 to
    // 2.15. The front board crosses the aim first, yet must not hide the cat.
    tree->Get<BoxCollider>()->SetBox({0, 0, -0.4f}, {1, 1, 0.1f});  // as between two of its boards
    tree->Add<BoxCollider>()->SetBox({0, 0, 0.4f}, {1, 1, 0.1f});
    const Ref<Item> cat = world.PutItem("Cat", 2);
    EXPECT_EQ(world.Focus(), "Cat");
    cat->GetEntity().SetLayerDeep(Layers::Index("Pets"));
    // The mat's region begins at 1.75, which is 0.1 before the cat, and the mat does have
    // something to offer.
    const Ref<Entity> mat = world.Put("Mat", 1.9f, "Interactable", true);
    mat->Add<InteractableButton>();
    EXPECT_EQ(world.Focus(), "Cat") << "it stands in the region of the mat";
    // With the mat gone, the tree alone has to hide the cat, whose front moves to 2.85, beyond the
    // rear board.
    mat->SetActive(false);
    cat->GetEntity().SetPosition(cat->GetEntity().Position() + FORWARD);
    EXPECT_EQ(world.Focus(), "") << "behind it";
}

TEST(InteractableFinder, APetHidesWhatIsBehindIt) {
    ViewWorld world;
    // The toy gets the higher priority, so it is not importance that lets the cat win below.
    world.PutItem("Toy", 2)->_priority = 1;
    EXPECT_EQ(world.Focus(), "Toy");
    world.PutItem("Cat", 1)->GetEntity().SetLayerDeep(Layers::Index("Pets"));
    EXPECT_EQ(world.Focus(), "Cat");
}

TEST(InteractableFinder, ReachesThingsBesideTheViewOverTheShelfTheyLieOn) {
    ViewWorld world;
    const Vec3 eye = world.Find("PlayerCamera")->Position();
    const Ref<Entity> wall = world.Put("Wall", 2.5f);
    wall->Get<BoxCollider>()->SetBox(Vec3(0), {4, 4, 0.1f});
    const Ref<Entity> shelf = world.Put("Shelf", 2);
    shelf->Get<BoxCollider>()->SetBox({0, -0.2f, 0}, {1, 0.1f, 0.8f});  // its edge comes first
    const Ref<Item> shampoo = world.PutItem("Shampoo", 2);
    const auto lies = [&](Vec3 at) { shampoo->GetEntity().SetPosition(eye + at); };
    // At 0.25 to the right the shampoo begins 0.1 beside the aim, which runs on to the wall.
    lies({0.25f, 0, 2});
    EXPECT_EQ(world.Focus(), "Shampoo");
    lies({0.25f, 0, 3});
    EXPECT_EQ(world.Focus(), "") << "behind the wall";
    // The wall's front is at 2.45, just where the shampoo will begin at its next place, so the
    // wall has to go first.
    wall->SetActive(false);
    // At the shelf's far edge the line to the shampoo's middle is 0.185 below the eye, inside the
    // board. The shampoo's top, only 0.05 below the eye, stays in view.
    lies({0, -0.2f, 2.6f});
    EXPECT_EQ(world.Focus(), "Shampoo") << "half hidden by the shelf's far edge";
    shelf->SetActive(false);
    lies({0.34f, 0, 3});
    EXPECT_EQ(world.Focus(), "Shampoo");
    // The wall's end comes to 2.205 - 2 = 0.205 and the shampoo begins at 0.19. So the aim passes
    // the wall, while all but a sliver of the shampoo is behind it.
    wall->SetPosition(eye + Vec3(2.205f, 0, 2.75f));
    wall->SetActive(true);
    EXPECT_EQ(world.Focus(), "") << "behind the end of a wall past which the player looks";
}

TEST(InteractableFinder, BesideTheViewTakesWhatIsNearestToItsMiddle) {
    ViewWorld world;
    // Shifts the item from where it is, so shifts add up: 0.3 and then -0.1 leave the tap at 0.2.
    const auto lies = [&](const Ref<Item>& item, float right) {
        item->GetEntity().SetPosition(item->GetEntity().Position() + RIGHT * right);
    };
    const Ref<Item> tap = world.PutItem("Tap", 1.5f), bottle = world.PutItem("Bottle", 2);
    lies(tap, 0.3f), lies(bottle, -0.25f);
    EXPECT_EQ(world.Focus(), "Bottle");
    // The tap's edge comes to 0.05 from the aim, where it was 0.15 before; the bottle's stays at
    // 0.1.
    lies(tap, -0.1f);  // the same things in view
    EXPECT_EQ(world.Focus(), "Tap");

    ShowSign(bottle->EntityRef(), false);
    EXPECT_EQ(world.Focus(), "Bottle") << "the paw points at it";
    // Straight ahead again, the tap outweighs the bottle although the sign still marks that one.
    tap->GetEntity().SetPosition(Scenes::FindEntity("PlayerCamera")->Position() + FORWARD * 1.5f);
    EXPECT_EQ(world.Focus(), "Tap") << "the player aims at it";
}

TEST(InteractableFinder, LeavesAloneWhatIsBehindTheEye) {
    ViewWorld world;
    const Ref<Item> leaf = world.PutItem("OpenDoor", -1);  // the player has just stepped past it
    leaf->Get<BoxCollider>()->SetBox(Vec3(0), {1, 1, 1.8f});
    EXPECT_EQ(world.Focus(), "");
    // In depth this runs from -2.1 to 0.1, so a little of the box is ahead of the eye.
    leaf->Get<BoxCollider>()->SetBox({0.55f, 0, 0}, {0.8f, 1, 2.2f});  // beside the eye, beyond the picture's side
    EXPECT_EQ(world.Focus(), "");
    // The camera is inside the open door, which does not stop the player.
    leaf->Get<BoxCollider>()->SetBox({0, 0, 1.3f}, {0.2f, 1, 1});
    // The box reaches from -0.2 to 0.8, so the view starts within it.
    EXPECT_EQ(world.Focus(), "");
}

TEST(InteractableFinder, ReachesNothingThroughAWallAlongWhichItLooks) {
    ViewWorld world;
    const Ref<Entity> dryer = world.Put("Dryer", 2.6f);
    dryer->Add<InteractableButton>();
    dryer->SetPosition(dryer->Position() - RIGHT * 0.3f);
    EXPECT_EQ(world.Focus(), "Dryer") << "a little beside the view";
    const Ref<Entity> wall = world.Put("Wall", 2.4f);
    wall->SetRotation(FromEuler({0, 25, 0}));
    // Eight long and turned 25 degrees from the line of sight, the wall runs past the eye's side
    // and crosses the view. The aim meets its face near 2.4 - 0.1 / sin 25° = 2.16, and the dryer
    // is on the far side.
    wall->Get<BoxCollider>()->SetBox(Vec3(0), {0.2f, 2, 8});
    EXPECT_EQ(world.Focus(), "");
}

TEST(InteractableFinder, ReachesWhoeverSitsInWhatHasNothingToOffer) {
    ViewWorld world;
    const Ref<InteractableButton> bin = world.Put("Bin", 2)->Add<InteractableButton>();
    const Ref<Item> cat = world.PutItem("Cat", 2);
    // The cat now begins 0.15 above the aim, which meets the bin.
    cat->GetEntity().SetPosition(cat->GetEntity().Position() + UP * 0.3f);
    EXPECT_EQ(world.Focus(), "Bin");
    // The bin's box stays in view, but without its button it no longer outranks the cat.
    bin->SetEnabled(false);
    EXPECT_EQ(world.Focus(), "Cat");
    cat->busy = true;
    EXPECT_EQ(world.Focus(), "Bin") << "nobody has anything to offer";
}

TEST(InteractableFinder, MeetsPetsInTheirFacesAndNotInTheAirAboveThem) {
    ViewWorld world;
    const Vec3 floor(0, 0, 3);
    world.Put("Door", 3.4f)->Add<InteractableButton>();
    // A wide backdrop: the answer "Door" means that the view passed over the pet.
    world.Find("Door")->Get<BoxCollider>()->SetBox(Vec3(0), {4, 4, 0.1f});
    const auto focusAt = [&](float height) {
        world.LookAt(floor + UP * height);
        return world.Focus();
    };
    const Ref<Entity> cat = Clone(Templates::Load("pets/name_pet1"));
    cat->SetPosition(floor);
    world.Frames(2);
    // Measured on the loaded model, so that the test follows the height of the head and not a
    // fixed number.
    const float face = cat->GetInChildren<ModelRenderer>()->NodePosition("Head").y + 0.1f;
    EXPECT_NE(focusAt(face), "Door");
    EXPECT_EQ(focusAt(face + 0.3f), "Door");
    Destroy(cat);

    const Ref<Entity> place = Clone(Templates::Load("things/unique-pet-1"));
    place->Add<BoxCollider>()->SetTrigger(true);  // where one steps in
    place->SetPosition(floor);
    place->Get<UniquePetPoint>()->Spawn(Assets::Load<UniquePetConfig>("UniquePetConfig1"));
    place->Get<UniquePetPoint>()->SetEnabled(true);
    EXPECT_NE(focusAt(0.3f), "Door");
    EXPECT_EQ(focusAt(0.8f), "Door");
}

TEST(InteractableFinder, MeetsTheSaddleBeforeWhoeverWearsIt) {
    ViewWorld world;
    const Ref<Item> clover = world.PutItem("Clover", 3);
    clover->GetEntity().layer = Layers::Index("Pets");
    clover->GetEntity().Add<EmptyBowl>();  // takes what is in the paws
    const Ref<Entity> saddle = world.Put("Saddle", 2.8f, "Interactable", true);
    saddle->Add<Shelf>()->isShop = false;
    // Makes the saddle a grandchild of Clover, so the wearer has to be found further up than the
    // direct parent.
    const Ref<Entity> back = Entity::New("Back");
    back->layer = clover->GetEntity().layer;
    back->SetParent(clover->EntityRef());
    saddle->SetParent(back);
    EXPECT_EQ(world.Focus(), "Saddle");
    // Clover can no longer be hit, but can be reached by way of the saddle it wears. The saddle
    // refuses the massager, and Clover's EmptyBowl takes it.
    clover->Get<Collider>()->SetEnabled(false);  // the player aims beside the back
    world.paws->Take(world.PutItem("Massager", 9));
    EXPECT_EQ(world.Focus(), "Clover") << "else the massager is put down, and the player gets on";
}

TEST(InteractableFinder, TakesTheToyThatAPetHoldsBesideTheAim) {
    ViewWorld world;
    const Ref<Item> cat = world.PutItem("Cat", 2), toy = world.PutItem("Toy", 2.2f);
    cat->GetEntity().layer = Layers::Index("Pets");
    cat->GetEntity().SetPosition(cat->GetEntity().Position() + RIGHT * 0.32f);
    const Ref<Entity> paw = Entity::New("Paw", cat->EntityRef());
    paw->layer = cat->GetEntity().layer;
    toy->GetEntity().SetParent(paw);
    // The toy now begins 0.1 beside the aim and the cat 0.17. The toy is partly behind the cat,
    // which must not hide what its own paw holds.
    toy->GetEntity().SetPosition(toy->GetEntity().Position() + RIGHT * 0.25f);
    EXPECT_EQ(world.Focus(), "Toy");
}

TEST(InteractableFinder, PrefersWhatCanBeActedOnNow) {
    ViewWorld world;
    const Ref<Item> near = world.PutItem("Near", 1), far = world.PutItem("Far", 2);
    EXPECT_EQ(world.Focus(), "Near");
    // A busy item neither wins nor hides: Far is straight behind it.
    near->busy = true;
    near->_priority = 9;
    EXPECT_EQ(world.Focus(), "Far") << "the near one cannot be taken, however important";
    far->busy = true;
    EXPECT_EQ(world.Focus(), "Near") << "among the useless the more important one is named";

    // The basket is farthest away, but it can be used, which counts for more here than distance or
    // priority.
    const Ref<InterfaceApplyItem> basket = world.Put("Basket", 3)->Add<InterfaceApplyItem>();
    EXPECT_EQ(world.Focus(), "Basket") << "it takes empty paws";
    Destroy(basket->EntityRef());
    EXPECT_EQ(world.Focus(), "Near");
    world.Run(0.1);
    // Near is the focus at this moment, so its name has to go with it.
    Destroy(near->EntityRef());
    Destroy(far->EntityRef());
    EXPECT_EQ(world.Focus(), "");
}

TEST(InteractableFinder, OffersWhatIsHeldToWhomItIsMeantFor) {
    ViewWorld world;
    world.Put("Box", 2)->Add<InteractableButton>();  // for bare paws
    const Ref<Entity> bowl = world.Put("Bowl", 2);
    bowl->SetPosition(bowl->Position() + RIGHT * 0.3f);
    const Ref<EmptyBowl> target = bowl->Add<EmptyBowl>();
    EXPECT_EQ(world.Focus(), "Box");
    world.paws->Take(world.PutItem("Food", 9));
    EXPECT_EQ(world.Focus(), "Bowl") << "beside the middle of the view";
    // By CanApply the bowl would still accept the food; it is CanInteract that rules it out.
    target->isInUse = false;  // like a tub without a pet in it, where soap is of no use
    EXPECT_EQ(world.Focus(), "Box");

    world.Destroy("Box");
    target->isInUse = true;
    const Ref<Entity> floor = world.Put("Floor", 1);  // below the middle of the view, but nearer than the bowl
    // Its top is 0.15 below the aim. It has nothing to offer, so being nearer must not let it win.
    floor->SetPosition(floor->Position() - UP * 0.3f);
    EXPECT_EQ(world.Focus(), "Bowl");
}

TEST(InteractableFinder, FullPawsReachWhatTheWhitePawPointsAtBesideWhatRefusesThem) {
    ViewWorld world;
    world.Put("Box", 2)->Add<InteractableButton>();  // for bare paws
    const Ref<Item> tap = world.PutItem("Tap", 1.9f);
    tap->GetEntity().SetPosition(tap->GetEntity().Position() + RIGHT * 0.3f);
    world.paws->Take(world.PutItem("Soap", 9));
    EXPECT_EQ(world.Focus(), "Box");
    // The mark lifts the tap, 0.15 beside the aim, over the box, which has no use for the soap.
    ShowSign(tap->EntityRef(), false);
    EXPECT_EQ(world.Focus(), "Tap");
    world.Put("Dirty pet", 1.6f)->Add<EmptyBowl>();
    // Even when aimed at, the sign yields to something straight ahead that accepts what is held.
    ShowSign(tap->EntityRef(), true);
    EXPECT_EQ(world.Focus(), "Dirty pet") << "it takes the soap";
}

TEST(InteractableFinder, BarePawsAskTheWaitingPetAtTheAimAndTakeNothingFromBehindIt) {
    ViewWorld world;
    const Ref<Entity> pet = world.Put("Pet", 2, "Pets");
    pet->Add<WaitingPet>();
    const Ref<Entity> food = world.PutItem("Food", 2.4f)->EntityRef();
    // The food's top is 0.05 below the aim, which makes it the nearest once the pet moves to 0.1
    // beside it.
    food->SetPosition(food->Position() - UP * 0.2f);
    EXPECT_EQ(world.Focus(), "Pet");
    pet->SetPosition(pet->Position() + RIGHT * 0.25f);
    EXPECT_EQ(world.Focus(), "Food") << "the pet is beside the aim";
}

TEST(InteractableFinder, FullPawsUseADoorBesideTheAimOnlyWhenTheWhitePawPointsAtIt) {
    ViewWorld world;
    const Ref<Entity> sink = world.Put("Sink", 2);  // like a door, it works with full paws and with bare ones
    // The sink's top is 0.1 below the aim: near enough for the mark to count, but not for full
    // paws without one.
    sink->SetPosition(sink->Position() - UP * 0.25f);
    sink->Add<InterfaceApplyItem>();
    world.paws->Take(world.PutItem("Bottle", 9));
    EXPECT_EQ(world.Focus(), "");
    ShowSign(sink, false);
    EXPECT_EQ(world.Focus(), "Sink") << "the player looks at its tap";
}

TEST(InteractableFinder, OpensAShopOnlyWhenThePlayerAimsAtIt) {
    ViewWorld world;
    const Ref<Entity> shelf = world.Put("Shelf", 2);
    shelf->Add<Shelf>();
    EXPECT_EQ(world.Focus(), "Shelf");
    const Ref<Item> kitten = world.PutItem("Kitten", 1.8f);
    kitten->GetEntity().SetPosition(kitten->GetEntity().Position() - UP * 0.3f);
    EXPECT_EQ(world.Focus(), "Shelf") << "the kitten is beside the aim";
    // The shelf now begins 0.05 above the aim and the kitten 0.15 below it. The shelf is nearer,
    // but a shop does not count beside the aim.
    shelf->SetPosition(shelf->Position() + UP * 0.2f);
    EXPECT_EQ(world.Focus(), "Kitten");
    world.Destroy("Kitten");
    EXPECT_EQ(world.Focus(), "") << "a little beside it, the player means something else";
    shelf->SetPosition(shelf->Position() - UP * 0.2f);
    EXPECT_EQ(world.Focus(), "Shelf");
    // The table top covers 0.04 above and below the aim, the shelf behind it 0.15, so the shelf
    // shows past its edges.
    world.Put("Table top", 1.5f)->Get<BoxCollider>()->SetBox(Vec3(0), {0.6f, 0.08f, 0.1f});
    EXPECT_EQ(world.Focus(), "") << "it can be seen above the table, at which the player looks";
}

TEST(InteractableFinder, LetsGoOfWhatWasHiddenElsewhere) {
    ViewWorld world;
    const Ref<Item> mound = world.PutItem("Mound", 2);
    ASSERT_EQ(world.Focus(), "Mound");
    mound->GetEntity().SetPosition({40, 0, 40});
    // Focus would wait until a lingering name lapses. Here two frames must do.
    world.Frames(2);
    EXPECT_EQ(world.finder->FocusName(), "") << "a click would take the player there";
}

TEST(InteractableFinder, FullPawsKeepWhatTheyHoldBeforeAThingThatOnlyCarriesAShop) {
    ViewWorld world;
    const Ref<EmptyBowl> basket = world.Put("Basket", 2)->Add<EmptyBowl>();
    basket->isInUse = false;
    const Ref<Item> soap = world.PutItem("Soap", 9);
    // The shelf sits on a child, so AskPaws has to look below the basket.
    const Ref<Entity> decorations = Entity::New("Decorations", basket->EntityRef());
    const Ref<Shelf> shelf = decorations->Add<Shelf>();
    EXPECT_EQ(AskPaws(nullptr, basket), PawUse::Offer) << "bare paws may look at them";
    EXPECT_EQ(AskPaws(soap, basket), PawUse::Nothing);
    shelf->isShop = false;
    EXPECT_EQ(AskPaws(soap, basket), PawUse::Swap);
}

TEST(InteractableFinder, AimedAtASignTakesWhatItLeadsTo) {
    ViewWorld world;
    const Ref<Item> toy = world.PutItem("Toy", 2);
    toy->GetEntity().SetPosition(toy->GetEntity().Position() - UP * 0.6f);
    EXPECT_EQ(world.Focus(), "") << "too far below the dot";
    ShowSign(toy->EntityRef(), true);
    EXPECT_EQ(world.Focus(), "Toy");
    PointerQueue::Add({PointerHappening::Down, 0, ScreenSize::Get() / 2.0f});
    PointerQueue::Add({PointerHappening::Up, 0, ScreenSize::Get() / 2.0f});
    world.Frames(2);
    EXPECT_TRUE(world.paws->IsAnimating()) << "a tap on the sign takes the toy, too";
    // The toy must stay where it is, because the finder is asked for it again.
    world.paws->StopAnimations();
    world.Put("Open cabinet", 2.5f)->Add<InterfaceApplyItem>();  // behind the sign; a click on it would shut it
    EXPECT_EQ(world.Focus(), "Toy");
    const Ref<Entity> wall = world.Put("Wall", 1);
    wall->Get<BoxCollider>()->SetBox(Vec3(0), {4, 4, 0.1f});
    EXPECT_EQ(world.Focus(), "") << "signs are seen through walls";
}

TEST(InteractableFinder, AFreeMouseAimsWithItsPointer) {
    ViewWorld world;
    world.PutItem("Brush", 2);
    const Ref<Item> laser = world.PutItem("Laser", 2);
    laser->GetEntity().SetPosition(laser->GetEntity().Position() + RIGHT * 0.6f);
    EXPECT_EQ(world.Focus(), "Brush");
    const auto pointAt = [](PointerHappening::Kind kind, Vec3 place) {
        PointerQueue::Add({kind, 0, Vec2(CameraView::Main()->ToScreen(place))});
    };
    const Vec3 there = laser->GetEntity().Position();
    pointAt(PointerHappening::Move, there);
    EXPECT_EQ(world.Focus(), "Laser") << "a click would take it";
    pointAt(PointerHappening::Move, there + UP);
    EXPECT_EQ(world.Focus(), "") << "a click would take nothing";
    // The axis has to be set back to zero after the check, or walking would weigh in the later
    // ones.
    Input::SetAxis("Vertical", 1, InputSource::Keyboard);
    EXPECT_EQ(world.Focus(), "Brush") << "who walks also means what is ahead";
    Input::SetAxis("Vertical", 0, InputSource::Keyboard);
    pointAt(PointerHappening::Move, there);
    EXPECT_EQ(world.Focus(), "Laser");
    Input::SetAxis("Vertical", 1, InputSource::Keyboard);
    EXPECT_EQ(world.Focus(), "Laser") << "but before that what the mouse points at";
    Input::SetAxis("Vertical", 0, InputSource::Keyboard);
    // Even a push of 0.01 hands the aim back to the middle of the view.
    Input::SetStick("Look", {0.01f, 0}, InputSource::Pad);
    EXPECT_EQ(world.Focus(), "Brush") << "the mouse rests, and a game pad turns the view";
    Input::SetStick("Look", {0, 0}, InputSource::Pad);
    pointAt(PointerHappening::Down, there);
    EXPECT_EQ(world.Focus(), "Laser") << "a press shows what its release will use";
    pointAt(PointerHappening::Move, there + UP);  // no click
    pointAt(PointerHappening::Up, there + UP);
    world.Frames(1);
    pointAt(PointerHappening::Move, there);
    Input::CaptureMouse(true);
    EXPECT_EQ(world.Focus(), "Brush");
    // Once free, the mouse counts again from where it was last, without a new move.
    Input::CaptureMouse(false);
    EXPECT_EQ(world.Focus(), "Laser");
    // This press comes with no move to its place. After its release the middle of the view counts
    // again.
    pointAt(PointerHappening::Down, there + UP);  // a finger
    pointAt(PointerHappening::Up, there + UP);
    world.Frames(1);
    EXPECT_EQ(world.Focus(), "Brush");
}

TEST(InteractableFinder, APointerOnItsWayToAButtonMeansWhatItRestedOn) {
    ViewWorld world;
    const Ref<Entity> screen = Entity::New("Screen"), button = Entity::New("Button", screen);
    screen->Add<Canvas>();
    button->Add<Element>()->size = {60, 60};
    button->Add<Button>();
    const Vec3 ahead = world.PutItem("Brush", 2)->GetEntity().Position();
    const auto put = [&](const char* name, float right) {
        const Ref<Item> thing = world.PutItem(name, 2);
        thing->GetEntity().SetPosition(ahead + RIGHT * right);
        return thing;
    };
    // The guitar lies between the laser and the button, so the pointer crosses it on its way.
    const Ref<Item> laser = put("Laser", 0.8f), guitar = put("Guitar", 0.4f);
    const auto moveTo = [](Vec3 place) {
        PointerQueue::Add({PointerHappening::Move, 0, Vec2(CameraView::Main()->ToScreen(place))});
    };
    moveTo(laser->GetEntity().Position());
    EXPECT_EQ(world.Focus(), "Laser");
    moveTo(guitar->GetEntity().Position());
    // Too short to count as a rest, unlike the 0.4 seconds that Focus gave the laser.
    world.Frames(3);
    moveTo(ahead);  // the button covers the brush
    EXPECT_EQ(world.Focus(), "Laser");
    // The guitar takes the laser's old place, which tells whether the finder remembers the thing
    // or the spot.
    guitar->GetEntity().SetPosition(laser->GetEntity().Position());
    laser->GetEntity().SetPosition(ahead + UP * 0.5f);
    EXPECT_EQ(world.Focus(), "Laser") << "wherever it goes";
    moveTo(guitar->GetEntity().Position());
    EXPECT_EQ(world.Focus(), "Guitar");
}

TEST(InteractableFinder, AimedAtACabinetTakesTheMarkedBottleInIt) {
    ViewWorld world;
    const Ref<Entity> cabinet = world.Put("Cabinet", 2);
    cabinet->Get<BoxCollider>()->SetBox(Vec3(0), {1, 1, 0.2f});
    cabinet->Add<InterfaceApplyItem>();
    // The bottle, from 1.9 to 2.0, is inside the cabinet's box, from 1.9 to 2.1, and ends up 0.35
    // beside the aim.
    const Ref<Item> bottle = world.PutItem("Bottle", 1.95f);
    bottle->Get<BoxCollider>()->SetBox(Vec3(0), Vec3(0.1f));
    bottle->GetEntity().SetPosition(bottle->GetEntity().Position() + RIGHT * 0.4f);
    EXPECT_EQ(world.Focus(), "Cabinet");
    ShowSign(bottle->EntityRef(), false);
    EXPECT_EQ(world.Focus(), "Bottle");
    // The cabinet's top is 0.5 above its middle, so the aim passes 0.1 over it.
    const Vec3 over = UP * 0.6f;
    world.LookAt(cabinet->Position() + over);
    EXPECT_EQ(world.Focus(), "Bottle") << "the player aims over it";
    world.LookAt(cabinet->Position());
    world.paws->Take(world.PutItem("Soap", 9));
    EXPECT_EQ(world.Focus(), "Bottle") << "the cabinet shuts for full paws, too";
}

TEST(InteractableFinder, TheButtonActsOnWhatLightsUp) {
    ViewWorld world;
    world.Put("Cupboard", 1)->Add<InterfaceApplyItem>();
    const Ref<Item> vitamins = world.PutItem("Vitamins", 1.05f);
    ASSERT_EQ(world.Focus(), "Cupboard");
    vitamins->_priority = 1;  // the same things in view, in another order
    ASSERT_EQ(world.Focus(), "Vitamins");
    world.Tap("Act");
    // Gives the paws time to fetch it. What they hold then shows which thing was acted on.
    world.Run(1.5);
    EXPECT_TRUE(world.paws->CurrentItem() == vitamins);
}

/*
 * Puts pets on the rides of the running game and checks how they get on, stay on and come off
 * again. RunningGame starts the whole game for a test, which then hands the pet's Item to a ride
 * with Apply, lets the world run and looks at the pet's state, position or components. BusyPet
 * begins with a pet whose wish has been withdrawn, can call it with a new one and sums up its
 * state in a string. Loops over several rides share one game, so the pet has to be free again
 * before the next ride begins.
 */
#include "game/Activities/Train.h"
#include "game/Archive/PetsArchive.h"
#include "game/Care/Bath.h"
#include "game/Common/StringConstants.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/PetsManager.h"
#include "game/Playground/RaceWishSettings.h"
#include "game/Playground/SkateBoard.h"
#include "game/Playground/SlidingGameComplex.h"
#include "game/Playground/Swing.h"
#include "game/Playground/Teeterboard.h"
#include "game/Playground/WaterPlane.h"
#include "game/Saving/Saved.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "tests/game/RunningGame.h"

TEST_F(RunningGame, NoRideBeginsThatWouldNeverEnd) {
    const Ref<Item> pet = PetsManager::Instance()->ActivePets().front()->Get<Item>();
    // Apply reports nothing here, so the pet's busy flag tells whether the ride has begun. A ride
    // that begins leaves the flag set, which is why the refusals are checked first and the
    // successful ride comes last.
    const auto takes = [&](InterfaceApplyItem& ride) {
        ride.Apply(pet, nullptr);
        return pet->busy;
    };
    const Ref<Train> train = Scenes::Find<Train>();
    const Ref<SkateBoard> board = Scenes::Find<SkateBoard>();
    // The train's activity is marked with 1 in the save first, so that the refusal is about the
    // missing speed and not about an activity that is off.
    Saved<int>(StringConstants::ACTIVITY_ACTIVE + train->activityName).Set(1);
    train->speed = board->speed = 0;
    EXPECT_FALSE(takes(*train)) << "without a speed";
    EXPECT_FALSE(takes(*board)) << "without a speed";
    board->speed = 1.5f;
    // The exchange keeps the real track for later and puts an empty entity in its place. The two
    // points below get no position of their own, so the way between them has no length and even a
    // speed of 1.5 leads nowhere.
    const Ref<Entity> track = std::exchange(board->spline, Entity::New("Nowhere"));
    for (int i = 0; i < 2; ++i) Entity::New("Point")->SetParent(board->spline);
    EXPECT_FALSE(takes(*board)) << "all its points are in one place";
    board->spline = track;
    EXPECT_TRUE(takes(*board));
}

TEST_F(RunningGame, WhoeverSkatesLooksWhereItRolls) {
    const Ref<Item> pet = PetsManager::Instance()->ActivePets().front()->Get<Item>();
    const Ref<SkateBoard> board = Scenes::Find<SkateBoard>();
    for (const char* ride : {"first", "second"}) {
        SCOPED_TRACE(ride);
        board->Apply(pet, nullptr);
        world->Run(1.5);
        // The direction of travel is taken from two positions half a second apart, after 1.5
        // seconds for getting under way. A dot product above 0.8 allows about 37 degrees between
        // the pet's view and that direction.
        const Vec3 before = pet->GetEntity().Position();
        world->Run(0.5);
        EXPECT_GT(glm::dot(pet->GetEntity().Forward(), Normalized(pet->GetEntity().Position() - before)), 0.8f);
        // The second round starts only when the board would accept the pet again, so it also shows
        // that the first ride left nothing behind that turns the pet.
        ASSERT_TRUE(world->RunUntil(60, [&] { return board->CanApply(pet); }));
    }
}

TEST_F(RunningGame, TheSleepyCreatureWadesWherePetsSwim) {
    const Ref<Pet> pet = PetsManager::Instance()->ActivePets().front();
    const Ref<WaterPlane> water = Scenes::Find<WaterPlane>();
    const auto swims = [&] {
        water->OnTriggerEnter(*pet->Get<CharacterBody>());
        return bool(pet->Get<SwimmPoolBehaviour>());
    };
    // The refusal has to be checked before the success: swims only asks whether the behaviour is
    // present and could not tell one left over from an earlier call from a new one.
    const SkeletonType own = std::exchange(pet->SkeletonType, SkeletonType::Catnap);
    EXPECT_FALSE(swims());
    pet->SkeletonType = own;
    EXPECT_TRUE(swims());
}

namespace {

/// A pet that is on a ride or device when a wish calls it elsewhere.
struct BusyPet : RunningGame {
    Ref<Pet> pet;

    void SetUp() override {
        // The base class has to start the game first, because the managers and the train used
        // below belong to it.
        RunningGame::SetUp();
        WishesManager::Instance()->SetDisabledWishesAutoAdd(true);
        Saved<int>(StringConstants::ACTIVITY_ACTIVE + Scenes::Find<Train>()->activityName).Set(1);
        pet = PetsManager::Instance()->ActivePets().front();
        // A wish that the pet already has from the start would mix with the one from Call. After
        // it is withdrawn, a tenth of a second lets the game react before a test begins.
        if (const Ref<WishBehaviour> wish = pet->Get<WishBehaviour>()) Withdraw(wish);
        world->Run(0.1);
    }
    std::vector<Ref<InterfaceApplyItem>> Rides() const {
        return {Scenes::Find<Swing>(), Scenes::Find<Teeterboard>(), Scenes::Find<SkateBoard>(),
                Scenes::Find<SlidingGameComplex>(), Scenes::Find<Train>()};
    }
    // Schedules a massage wish for this pet with a delay argument of 0. The result is null if no
    // wish was scheduled, so callers assert it before they go on.
    Ref<WishBehaviour> Call() const {
        const Ref<Wish> wish =
            WishesManager::Instance()->ScheduleWishOnFirst(Templates::Load("wishes/MassageWish")->Get<Wish>(), pet, 0);
        return wish ? wish->Behaviour : nullptr;
    }
    static void Withdraw(const Ref<WishBehaviour>& wish) {
        WishesManager::Instance()->WishIsNotValid(wish, false, false);
    }
    // Puts the parent's name, the state of the body and the busy flag into one string, so that one
    // comparison covers all three. A pet without a parent, with its body on and nothing to do,
    // gives "free, body True, busy False".
    std::string Hold() const {
        const Ref<Entity> seat = pet->GetEntity().Parent();
        return Format("{0}, body {1}, busy {2}", seat ? seat->name : "free", pet->Get<CharacterBody>()->Enabled(),
                      pet->Get<Item>()->busy);
    }
};

}  // namespace

TEST_F(BusyPet, RidesOnWhenAWishIsWithdrawnThatHasOnlyCalledIt) {
    for (const Ref<InterfaceApplyItem>& ride : Rides()) {
        SCOPED_TRACE(ride->Name());
        ride->Apply(pet->Get<Item>(), nullptr);
        world->Run(1);
        // The state on the ride is noted after one second and has to be the same after the wish
        // has come and gone. Only 0.2 seconds lie between call and withdrawal, so the wish has
        // called the pet but not yet been fulfilled.
        const std::string before = Hold();
        const Ref<WishBehaviour> wish = Call();
        ASSERT_TRUE(wish && wish->valid);
        world->Run(0.2);
        Withdraw(wish);
        world->Run(0.2);
        EXPECT_EQ(Hold(), before) << "else it hangs in the air";
        // Waits for the end of the ride, as the next one in the list needs a free pet.
        ASSERT_TRUE(world->RunUntil(90, [&] { return Hold() == "free, body True, busy False"; }));
    }
}

TEST_F(BusyPet, IsTakenFromThePawsByWhateverLightsUpForIt) {
    const Ref<TakeItemAbility> paws = Scenes::Find<TakeItemAbility>();
    const Ref<Item> item = pet->Get<Item>();
    int takers = 0;
    for (const Ref<Interactable>& thing : Scenes::FindAll<Interactable>()) {
        // The cast gives null for things that do not take items at all, and those are skipped.
        IInterfaceApplyItem* target = dynamic_cast<IInterfaceApplyItem*>(thing.Get());
        // Skips things that can also be used with empty paws, such as doors.
        if (!target || !thing->Active() || target->CanApply(nullptr)) continue;
        SCOPED_TRACE(thing->Name());
        // The paws still hold the pet if the previous thing said no, and are empty if it took the
        // pet. Only in the second case is it picked up again.
        if (!paws->CurrentItem()) paws->Take(item);
        // Only a thing that says yes to all three questions must really take the pet, which is
        // then checked by the empty paws.
        if (!target->CanInteract(item) || !target->IsAppropriateItem(item) || !target->CanApply(item)) continue;
        paws->InteractWith(thing);
        EXPECT_FALSE(paws->CurrentItem());
        ++takers;
    }
    // Without this the test would also pass if the loop had skipped everything. At least six
    // things have to take the pet.
    EXPECT_GT(takers, 5);
}

TEST_F(BusyPet, RacesInsteadOfAWishThatNobodyHasSeen) {
    // No time passes between this call and the start of the race, so the wish is scheduled but has
    // not been shown yet.
    ASSERT_TRUE(Call());
    const Ref<RaceWishSettings> start = Scenes::Find<RaceWishSettings>();
    start->Apply(pet->Get<Item>(), nullptr);
    world->Frames(2);
    EXPECT_TRUE(pet->Get<IRacer>());
}

TEST_F(BusyPet, LeavesItsRideForTheHolidays) {
    PetsArchive& archive = *PetsArchive::Instance();
    for (const Ref<InterfaceApplyItem>& ride : Rides()) {
        SCOPED_TRACE(ride->Name());
        ride->Apply(pet->Get<Item>(), nullptr);
        world->Run(1);
        archive.UpdatePetStatus(pet->Id(), PetsArchive::PlaceID::Archive);
        world->Run(0.2);
        archive.UpdatePetStatus(pet->Id(), PetsArchive::PlaceID::House);
        // The position is read right after the return to the house, without a frame in between. A
        // ride that still moved the pet would carry it more than 0.5 away during the next half
        // second.
        const Vec3 home = pet->GetEntity().Position();
        world->Run(0.5);
        EXPECT_EQ(Hold(), "free, body True, busy False");
        EXPECT_LT(glm::distance(pet->GetEntity().Position(), home), 0.5f)
            << "the ride takes it along through the house";
    }
}

TEST_F(BusyPet, ComesDownFromItsRideWithoutAJump) {
    // The number is the height that the pet must exceed right after Apply. It proves that there is
    // a way down at all, before the way down is measured.
    const std::pair<Ref<InterfaceApplyItem>, float> ridesWithHeights[] = {{Scenes::Find<Train>(), 0.1f},
                                                                          {Scenes::Find<SlidingGameComplex>(), 1.5f}};
    for (const auto& [ride, height] : ridesWithHeights) {
        SCOPED_TRACE(ride->Name());
        ride->Apply(pet->Get<Item>(), nullptr);
        Vec3 last = pet->GetEntity().Position();
        EXPECT_GT(last.y, height);
        float farthest = 0;  // in one frame
        ASSERT_TRUE(world->RunUntil(90, [&] {
            const Vec3 at = pet->GetEntity().Position();
            // The exchange stores the new position in last and returns the one before, so each
            // call measures one step and farthest keeps the longest. After the loop, last is where
            // the pet came to rest.
            farthest = std::max(farthest, glm::distance(std::exchange(last, at), at));
            return Hold() == "free, body True, busy False";
        }));
        EXPECT_LT(farthest, 0.1f);
        EXPECT_LT(last.y, 0.05f);
    }
}

TEST_F(BusyPet, GoesStraightFromTheTubToItsWish) {
    const Ref<Bath> tub = Scenes::Find<Bath>();
    const auto away = [&] { return glm::distance(pet->GetEntity().Position(), tub->GetEntity().Position()); };
    tub->Apply(pet->Get<Item>(), nullptr);
    world->Run(1.5);  // it is over the rim already
    const Ref<WishBehaviour> wish = Call();
    ASSERT_TRUE(wish && wish->valid);
    // The pet finishes its way out first. The distance is measured once it stands on the floor,
    // because on the way over the rim it would still change.
    ASSERT_TRUE(world->RunUntil(10, [&] { return pet->GetEntity().Position().y < 0.05f; }));
    const float outside = away();
    // Here the full four seconds should pass without the condition coming true. With a distance of
    // 1 at the exit, the test would fail as soon as the pet came nearer than 0.9.
    EXPECT_FALSE(world->RunUntil(4, [&] { return away() < outside - 0.1f; })) << "it would rather go back in";
}

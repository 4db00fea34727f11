/*
 * Sends pets about a small scene with a tree and checks that they arrive, leap, pass each other
 * and give up properly. Send writes a goal straight into the condition of a pet's AI, which then
 * moves the pet while frames run, and Reaches waits for the result. Several tests also search the
 * log for "Teleporting", which tells a pet that made its own way from one that had to be moved.
 */
#include <gtest/gtest.h>

#include "game/Pets/Behaviours/PetJumpBehaviour.h"
#include "game/Pets/Pet.h"
#include "game/Pets/PetAI.h"
#include "game/PointsOfInterest/PointOfInterest.h"
#include "tests/game/GameWorld.h"

namespace {

/// Pets that are told where to go.
struct Walk : GameWorld {
    // The base class loads the scene before pet is initialised, so Find already has something to
    // search. The second pet goes unless a test wants one in the way.
    explicit Walk(bool withFriend = false) : GameWorld("try/pets.scene"), pet(Find("Marmalade")) {
        if (!withFriend) Destroy("Milkshake");
        Frames(2);
    }
    void Send(const std::string& point, const char* who = "Marmalade") const {
        PetBehaviourCondition& mind = *Find(who)->Get<PetAI>()->Condition();
        // A rest that is still running would hold the pet back. Tests that want a pet to stay put
        // set this timer to a longer time instead.
        mind.idleTimer = 0;
        mind.SetPointOfInterest(Find<PointOfInterest>(point), nullptr, "test", false, "Cat");
    }
    // Both conditions are needed: a pet close to the point may only be passing it, and an empty
    // path may also mean that no way was found.
    bool Reaches(const std::string& point, const char* who = "Marmalade") {
        const Ref<Entity> walker = Find(who);
        return RunUntil(30, [&] {
            return glm::distance(walker->Position(), Find(point)->Position()) < 0.12f &&
                   walker->Get<PetAI>()->Condition()->path.empty();
        });
    }
    Ref<Entity> pet;
};

}  // namespace

class PetWalkByEitherJump : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(AlongCurves, PetWalkByEitherJump, testing::Bool());

TEST_P(PetWalkByEitherJump, PetsReachEveryHeightAndComeDownAgain) {
    Walk world;
    // The parameter goes to every jump behaviour of the pet, so the whole tour runs once in each
    // mode.
    for (const Ref<PetJumpBehaviour>& jump : world.pet->GetAllInChildren<PetJumpBehaviour>())
        jump->anotherMode = GetParam();
    // Each leg starts where the last one ended. The order covers climbs to the seat and to the top
    // from the floor, and the way down both in one go (TreeTop to Middle) and by way of the seat
    // (TreeTop, TreeSeat, Left).
    for (const char* point : {"Left", "TreeSeat", "Right", "TreeTop", "Middle", "TreeTop", "TreeSeat", "Left"}) {
        SCOPED_TRACE(point);
        world.Send(point);
        EXPECT_TRUE(world.Reaches(point));
    }
    // Arrival alone would not show that the pet walked and jumped there.
    EXPECT_FALSE(world.Logged("Teleporting"));
}

TEST(PetWalk, PetLeapsPastAFriendOnTheTree) {
    Walk world(true);
    const Ref<Entity> other = world.Find("Milkshake");
    world.Send("TreeSeat", "Milkshake");
    ASSERT_TRUE(world.Reaches("TreeSeat", "Milkshake"));
    for (const char* point : {"TreeTop", "Left"}) {
        SCOPED_TRACE(point);
        // Sixty seconds outlast the 30 that a leg may take, so the friend keeps its seat. The
        // timer is set anew for each leg.
        other->Get<PetAI>()->Condition()->idleTimer = 60;
        world.Send(point);
        float together = 0;  // seconds
        EXPECT_TRUE(world.RunUntil(30, [&] {
            // Adds up the frames in which the two are closer than 0.2. Brushing past in a leap is
            // allowed for less than 0.3 seconds in all, standing inside the friend is not.
            if (glm::distance(world.pet->Position(), other->Position()) < 0.2f) together += Time::Delta();
            return world.pet->Get<PetAI>()->Condition()->path.empty();
        }));
        EXPECT_LT(together, 0.3f);
    }
}

TEST(PetWalk, PetCalledElsewhereInTheAirFindsItsWay) {
    Walk world;
    // A steep way up, and a shelf beside it.
    world.Find("TreeSeat")->SetPosition(world.Find("TreeFoot")->Position() + Vec3(0.2f, 0.5f, 0.1f));
    // Measured from the seat's new place, so the seat must be moved first. The top ends up at the
    // foot plus (1.4, 1, 0.1).
    world.Find("TreeTop")->SetPosition(world.Find("TreeSeat")->Position() + Vec3(1.2f, 0.5f, 0));
    const auto isLeapingAbove = [&](float height) {
        const Ref<PetBehaviour> now = world.pet->Get<PetAI>()->CurrentBehaviour();
        return now && now->running && now->Class()->shortName == "PetJumpBehaviour" && world.pet->Position().y > height;
    };
    // The call comes 1, 30 or 60 frames after the pet has risen above the height, so it strikes at
    // different moments. Going back to Left gives each round the same start.
    for (const int frames : {1, 30, 60}) {
        SCOPED_TRACE(frames);
        world.Send("TreeTop");
        ASSERT_TRUE(world.RunUntil(30, [&] { return isLeapingAbove(0.51f); }));
        world.Frames(frames);
        world.Send("Left");  // as if a wish called the pet in the middle of its leap
        EXPECT_TRUE(world.Reaches("Left"));
    }
    EXPECT_FALSE(world.Logged("Teleporting"));
}

TEST(PetWalk, PetThatIsCalledOffBeforeALeapStaysBelow) {
    Walk world;
    PetBehaviourCondition& mind = *world.pet->Get<PetAI>()->Condition();
    world.Send("TreeTop");
    // Waits for the moment when the next target is already up the tree while the pet still stands
    // on the floor, which the next line confirms.
    ASSERT_TRUE(world.RunUntil(30, [&] { return mind.targetPoint.y > 0.2f; }));
    ASSERT_LT(world.pet->Position().y, 0.05f);
    mind.SetPointOfInterest(nullptr, nullptr, "test", false, "Cat");
    mind.ForgetWay();
    // Goal and way are both dropped, and a rest of 5 seconds outlasts the 4 that are watched, so
    // the pet has no reason of its own to climb meanwhile.
    mind.idleTimer = 5;
    EXPECT_FALSE(world.RunUntil(4, [&] { return world.pet->Position().y > 0.1f; }));
}

TEST(PetWalk, PetChoosesByItselfAndRests) {
    Walk world;
    const Ref<PetAI> mind = world.pet->Get<PetAI>();
    Ref<PointOfInterest> last;
    int visits = 0;
    for (int i = 0; i < 240; ++i) {
        world.Run(0.5);
        const Ref<PointOfInterest> now = mind->Condition()->poi;
        // A visit counts once the pet has a point and no path left. Comparing with the last point
        // keeps a long rest, seen in many samples, from counting again; going from A to B and back
        // to A makes three.
        if (!now || !mind->Condition()->path.empty() || now == last) continue;
        last = now;
        ++visits;
        EXPECT_LT(glm::distance(world.pet->Position(), now->GetEntity().Position()), 0.15f);
    }
    EXPECT_GE(visits, 6);
}

TEST(PetWalk, PetThatIsCalledWhereNoWayLeadsDoesNotCountAsArrived) {
    Walk world;
    const Ref<Entity> island = Entity::New("Island");
    island->SetPosition({8, -0.5f, 0});
    // The box is 1 high around y = -0.5, so its top is at 0, just where the pet is put.
    island->Add<BoxCollider>()->SetBox({}, Vec3(1));
    world.pet->SetPosition({8, 0, 0});
    world.Send("Left");
    // No frame runs between the call and these checks, so the search for a way must fail within
    // the call itself.
    EXPECT_TRUE(world.pet->Get<PetAI>()->Condition()->path.empty());
    EXPECT_TRUE(world.Logged("Teleporting"));
}

TEST(PetWalk, PetThatIsPenInComesHomeByItself) {
    Walk world;
    const Vec3 pen = world.pet->Position();
    for (const Vec3 side : {RIGHT, -RIGHT, FORWARD, -FORWARD}) {
        const Ref<Entity> wall = Entity::New("Wall");
        wall->SetPosition(pen + side * 0.35f);
        // Each wall is 0.1 thick and 1.1 long and high: to the right it measures (0.1, 1.1, 1.1).
        // Being longer than the 0.7 between opposite walls, the four overlap at the corners and
        // leave no gap.
        wall->Add<BoxCollider>()->SetBox({0, 0.5f, 0}, Vec3(0.1f) + Vec3(std::abs(side.z), 1, std::abs(side.x)));
    }
    world.Send("Right");
    EXPECT_TRUE(world.RunUntil(20, [&] { return world.Logged("Teleporting"); }));
}

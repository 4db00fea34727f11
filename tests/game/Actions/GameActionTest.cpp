/*
 * Checks who decides whether a GameAction is allowed and who hears of a change. Forbidders are
 * added as objects or as string keys, and the answer is read back through IsActionAllowed or from
 * what the listeners did. The last test runs the same path through a scene, where a listener
 * component switches a lamp.
 */
#include <gtest/gtest.h>

#include "game/Actions/GameActionListener.h"
#include "tests/PlayWorld.h"

namespace {
// Its answer can be switched, unlike a string key, which forbids just by being there.
struct ActionGuard : Object, IForbidder {
    bool allows = true;
    bool IsAllowed(Ref<Object>) override { return allows; }
};
struct ActionEar : Object {
    std::string heard;
    void Forbid() { heard += "-"; }
    void Allow() { heard += "+"; }
};
}  // namespace

TEST(GameAction, OneThatForbidsDecidesAndOnlyTheFirstAndLastAreTold) {
    GameAction action;
    ActionEar ear;
    ActionGuard guard;
    action.onForbid.Add(&ear, &ActionEar::Forbid);
    action.onAllow.Add(&ear, &ActionEar::Allow);
    action.defaultForbidded = true;
    EXPECT_FALSE(action.IsActionAllowed());
    action.AddForbidder(&guard);
    EXPECT_TRUE(action.IsActionAllowed()) << "somebody who allows outweighs the default";
    action.AddForbidder(std::string("tutorial"));
    EXPECT_FALSE(action.IsActionAllowed());
    action.RemoveForbidder(std::string("tutorial"));
    action.RemoveForbidder(&guard);
    // Two forbidders came and went, yet one call of each kind was heard.
    EXPECT_EQ(ear.heard, "-+");
}

TEST(GameAction, AForbidderThatIsGoneNoLongerForbids) {
    GameAction action;
    auto player = std::make_unique<ActionEar>();
    // ActionEar is no IForbidder, so it is never asked and forbids by its presence.
    action.AddForbidder(player.get());
    EXPECT_FALSE(action.IsActionAllowed());
    // Destroyed without RemoveForbidder, so the action has to notice by itself.
    player.reset();
    EXPECT_TRUE(action.IsActionAllowed());
}

TEST(GameActionListener, CallsTheSceneWhileItIsOn) {
    PlayWorld world(R"({"entities": [
      {"name": "Lamp"},
      {"name": "Ear", "components": [{"type": "GameActionListener", "action": "takeItem",
        "onForbid": [{"target": "Lamp", "method": "SetActive", "argument": false}],
        "onAllow": [{"target": "Lamp", "method": "SetActive", "argument": true}]}]}]})");
    const Ref<GameAction> action = Assets::Load<GameAction>("takeItem");
    const Ref<Entity> lamp = world.Find("Lamp");
    action->AddForbidder("guitar");
    EXPECT_FALSE(lamp->ActiveSelf());
    action->RemoveForbidder("guitar");
    EXPECT_TRUE(lamp->ActiveSelf());
    // With the listener off, the next forbidding must leave the lamp lit.
    world.Find("Ear")->SetActive(false);
    action->AddForbidder("guitar");
    EXPECT_TRUE(lamp->ActiveSelf());
    action->RemoveForbidder("guitar");
}

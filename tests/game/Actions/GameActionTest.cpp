#include <gtest/gtest.h>

#include "game/Actions/GameAction.h"

namespace {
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
    EXPECT_EQ(ear.heard, "-+");
}

TEST(GameAction, AForbidderThatIsGoneNoLongerForbids) {
    GameAction action;
    auto player = std::make_unique<ActionEar>();
    action.AddForbidder(player.get());
    EXPECT_FALSE(action.IsActionAllowed());
    player.reset();
    EXPECT_TRUE(action.IsActionAllowed());
}

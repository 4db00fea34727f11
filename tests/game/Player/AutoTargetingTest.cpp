/*
 * Checks that a tap or click on a thing makes the paws act and turns the player's view towards it,
 * and what must not count as such a tap. The tests feed pointer events and sticks into the game,
 * run frames and then look at three things: whether the paws move, whether AutoTargeting has a
 * target and whether the player's own input is enabled. That input is off during a turn, so each
 * way for a turn to end has to switch it on again.
 */
#include "game/Player/AutoTargeting.h"

#include <gtest/gtest.h>

#include "engine/input/PointerQueue.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "game/Player/MobileFPCInput.h"
#include "game/Scenes/Joystics.h"
#include "game/World/PlayerBarrier.h"
#include "tests/game/Hands/PawsWorld.h"

namespace {

/// Taps things in the world. The player stands before the shelf and looks past the ball.
class TapWorld : public PawsWorld {
public:
    TapWorld() {
        Find("Player")->SetPosition({0, 0, 2.4f});
        // The turn of 20 degrees keeps the ball on the screen but away from its middle, so there
        // is something left to turn to.
        Find("Player")->SetRotation(FromEuler({0, 20, 0}));
        Frames(4);
    }
    Vec2 OnScreen(Vec3 point) const { return Vec2(CameraView::Main()->ToScreen(point)); }
    // Every event gets a frame of its own, so press, move and release are seen one after the
    // other. Different points make a drag, equal ones a tap.
    void Touch(Vec2 from, Vec2 to) {
        PointerQueue::Add({PointerHappening::Down, 0, from});
        Frames(1);
        PointerQueue::Add({PointerHappening::Move, 0, to});
        Frames(1);
        PointerQueue::Add({PointerHappening::Up, 0, to});
        Frames(1);
    }
    void TapOn(Vec3 point) { Touch(OnScreen(point), OnScreen(point)); }
    // The dot product of two unit vectors is the cosine of the angle between them: 0 degrees means
    // looking straight at the point, 90 means it lies to the side. The result has no sign, so
    // left, right, up and down count alike.
    float AngleTo(Vec3 point) const {
        const Ref<Entity> eye = Find("PlayerCamera");
        return glm::degrees(std::acos(glm::dot(eye->Forward(), Normalized(point - eye->Position()))));
    }
};

/// A litter tray has nothing for bare paws.
struct Tray final : InterfaceApplyItem {
    // With empty paws the item is null and the answer is no.
    bool CanApply(Ref<Item> item) override { return bool(item); }
};

}  // namespace

REGISTER(Tray, InterfaceApplyItem)

TEST(AutoTargeting, ATapTakesTheThingAndTurnsTheView) {
    TapWorld world;
    const Vec3 place = world.ball->GetEntity().Position();
    // Makes sure that the ball starts well off the middle; otherwise the check for less than 7
    // degrees could pass without any turn.
    ASSERT_GT(world.AngleTo(place), 15);
    world.TapOn(place);
    EXPECT_TRUE(world.paws->IsAnimating()) << "at once, not after the turn";
    EXPECT_TRUE(world.RunUntil(2.5, [&] { return world.AngleTo(place) < 7; }));
    world.Run(2);
    EXPECT_TRUE(world.paws->CurrentItem() == world.ball) << "the button's release must not act a second time";
    EXPECT_TRUE(world.Find("Player")->Get<MobileFPCInput>()->Enabled()) << "the sticks work again";
}

TEST(AutoTargeting, AMouseTakesWhatRunsAwayUnderItsPress) {
    TapWorld world;
    const Vec3 place = world.ball->GetEntity().Position();
    const Vec2 there = world.OnScreen(place);
    PointerQueue::Add({PointerHappening::Move, 0, there});
    world.Run(0.3f);
    // The ball slips aside while the pointer stays, so the press hits the place where the ball
    // was. What counts is the thing that was lit a moment ago.
    world.ball->GetEntity().SetPosition(place + RIGHT * 0.3f);
    world.Run(0.2f);  // it is still lit
    PointerQueue::Add({PointerHappening::Down, 0, there});
    world.Run(0.2f);
    PointerQueue::Add({PointerHappening::Up, 0, there});
    world.Frames(2);
    EXPECT_TRUE(world.paws->IsAnimating());
}

TEST(AutoTargeting, WhoWalksTapsToo) {
    TapWorld world;
    // A tiny push is enough to count as walking and hardly moves the player, so the ball stays
    // under the tap. The paws still take it, but the view is not turned.
    Input::SetAxis("Horizontal", 0.01f, InputSource::Keyboard);
    world.TapOn(world.ball->GetEntity().Position());
    EXPECT_TRUE(world.paws->IsAnimating());
    EXPECT_FALSE(world.Find<AutoTargeting>("Player")->Target()) << "the view is the player's";
}

TEST(AutoTargeting, OnlyARealTapOnAThingInReachCounts) {
    {
        TapWorld world;
        const Vec2 place = world.OnScreen(world.ball->GetEntity().Position());
        // The finger goes down 40 pixels to the side and is lifted right on the ball. Looking at
        // the release alone would take this for a tap.
        world.Touch(place + Vec2(40, 0), place);
        EXPECT_FALSE(world.paws->IsAnimating()) << "a finger that came from elsewhere";
    }
    {
        TapWorld world;
        // This is 2.3 units from where TapWorld puts the player. The frames let the camera follow
        // before the ball's place on the screen is worked out.
        world.Find("Player")->SetPosition({0, 0, 0.1f});
        world.Frames(3);
        world.TapOn(world.ball->GetEntity().Position());
        EXPECT_FALSE(world.Find<AutoTargeting>("Player")->Target()) << "too far away";
    }
}

TEST(AutoTargeting, ATapReachesThroughWhatOnlyHoldsThePlayer) {
    TapWorld world;
    const Vec3 place = world.ball->GetEntity().Position();
    const Ref<Entity> wall = Entity::New("Wall");
    // The box sits on the line from the eye to the ball, at 70 percent of the way, so a tap on the
    // ball meets it first.
    wall->SetPosition(Blend(world.Find("PlayerCamera")->Position(), place, 0.7f));
    wall->Add<BoxCollider>()->SetBox(Vec3(0), Vec3(0.2f));
    // The order matters: while the wall blocks the tap, the ball stays where it is for the second
    // round. Then the same wall becomes a mere barrier for the player and must let the tap
    // through.
    for (const bool isSeen : {true, false}) {
        if (!isSeen) wall->Add<PlayerBarrier>();
        world.Frames(2);
        world.TapOn(place);
        EXPECT_EQ(world.paws->IsAnimating(), !isSeen);
    }
}

TEST(AutoTargeting, AClickOnWhatCannotBeUsedCatchesTheMouse) {
    TapWorld world;
    Entity::New("Sticks")->Add<Joystics>();
    for (const bool isOfUse : {true, false}) {
        Input::CaptureMouse(false);
        world.ball->SetEnabled(isOfUse);
        const Vec2 place = world.OnScreen(world.ball->GetEntity().Position());
        PointerQueue::Add({PointerHappening::Down, 0, place});
        // A mouse click arrives in two ways, as a pointer event and as a pressed button, so both
        // are sent. Only when the ball is disabled may the click capture the mouse.
        Input::Press("Point", InputSource::Mouse);
        world.Frames(2);
        PointerQueue::Add({PointerHappening::Up, 0, place});
        Input::Release("Point", InputSource::Mouse);
        world.Frames(2);
        EXPECT_EQ(Input::IsMouseCaptured(), !isOfUse);
        // Ends the grab of the first round, so that it cannot reach into the second.
        world.paws->StopAnimations();
        world.Run(1);
    }
}

TEST(AutoTargeting, TheViewTurnsOnlyToWhatATapUses) {
    TapWorld world;
    const Vec3 place = world.ball->GetEntity().Position();
    // The tray takes the ball's exact place, and that place was read beforehand. The paws are
    // empty, so the tray has no use for the tap and the view must stay.
    world.ball->GetEntity().SetActive(false);
    const Ref<Entity> tray = Entity::New("Tray");
    tray->SetPosition(place);
    tray->Add<BoxCollider>()->SetBox(Vec3(0), Vec3(0.3f));
    tray->Add<Tray>();
    world.TapOn(place);
    EXPECT_FALSE(world.Find<AutoTargeting>("Player")->Target());
}

TEST(AutoTargeting, AQuickTapOnAWindowTakesNothingBehindIt) {
    TapWorld world;
    const Ref<Entity> screen = Entity::New("Screen"), window = Entity::New("Window", screen);
    screen->Add<Canvas>();
    // Large enough to cover the ball's place on the screen.
    window->Add<Element>()->size = {3000, 3000};
    window->Add<Button>()->onClick.Add({window.Get(), [window] { window->SetActive(false); }});
    world.Frames(1);
    const Vec2 place = world.OnScreen(world.ball->GetEntity().Position());
    // The window closes on this very tap. Whoever asks only afterwards whether something covers
    // the ball finds nothing there, so the tap must be remembered as the window's.
    PointerQueue::Add({PointerHappening::Down, 0, place});
    PointerQueue::Add({PointerHappening::Up, 0, place});  // a touchpad lifts within the same frame
    world.Frames(2);
    ASSERT_FALSE(window->Active()) << "closed by the tap";
    EXPECT_FALSE(world.paws->IsAnimating());
}

TEST(AutoTargeting, AStickEndsTheTurn) {
    TapWorld world;
    world.TapOn(world.ball->GetEntity().Position());
    ASSERT_TRUE(world.Find<AutoTargeting>("Player")->Target());
    // A push on the look stick gives the view back to the player at once: the target is dropped
    // and the input is enabled.
    Input::SetStick("Look", {1, 0});
    world.Frames(2);
    EXPECT_FALSE(world.Find<AutoTargeting>("Player")->Target());
    EXPECT_TRUE(world.Find<MobileFPCInput>("Player")->Enabled());
}

TEST(AutoTargeting, TheViewStaysWhereATurnHasEnded) {
    TapWorld world;
    // Ten frames of turning leave a last push in the input. The turn then switches that input off,
    // and a value kept until it is enabled again would swing the view away from the target.
    Input::SetStick("Look", {1, 0});
    world.Frames(10);
    Input::SetStick("Look", {0, 0});
    const Ref<AutoTargeting> turning = world.Find<AutoTargeting>("Player");
    turning->SetTarget(world.ball->EntityRef());
    ASSERT_TRUE(world.RunUntil(2.5, [&] { return !turning->Target(); }));
    const float yaw = world.Find("Player")->Euler().y;
    world.Run(0.5);
    EXPECT_NEAR(world.Find("Player")->Euler().y, yaw, 1) << "the stick's last push must not go on afterwards";
    EXPECT_EQ(world.Find<MobileFPCInput>("Player")->rotation(), 0);
}

TEST(AutoTargeting, LetsThePlayerGoWhenItsTargetIsGone) {
    TapWorld world;
    world.Find<AutoTargeting>("Player")->SetTarget(world.ball->EntityRef());
    // The first check proves that the turn has really taken the controls away. Without it, the
    // last line would pass even if no turn had begun.
    world.Frames(3);
    ASSERT_FALSE(world.Find<MobileFPCInput>("Player")->Enabled());
    Destroy(world.ball->EntityRef());
    world.Frames(3);
    EXPECT_TRUE(world.Find<MobileFPCInput>("Player")->Enabled()) << "or nobody could walk again";
}

TEST(AutoTargeting, WhoeverSetsAPetDownGlancesAfterIt) {
    TapWorld world;
    // The ball plays the pet: its type alone decides about the glance.
    world.ball->_interactiveItemType = InteractiveItemType::Pet;
    world.paws->Take(world.ball);
    world.Tap("Put");
    const Vec3 landed = world.Find("Player")->Position() + world.Find("Player")->Forward();
    // Put by hand one unit before the player, at the height of its feet. Seen from the eyes that
    // is more than 45 degrees down, which the assertion makes sure of.
    world.ball->GetEntity().SetPosition(landed);
    const float before = world.AngleTo(landed);
    ASSERT_GT(before, 45);
    EXPECT_TRUE(world.RunUntil(2.5, [&] { return world.AngleTo(landed) < 24; }));
    // The glance ends between 10 and 24 degrees short of the pet, unlike the turn to a tapped
    // thing, which comes closer than 7.
    EXPECT_GT(world.AngleTo(landed), 10) << "the room stays in sight too";
    world.Run(2);
    EXPECT_NEAR(world.AngleTo(landed), before, 6) << "and the player looks up again";
    EXPECT_TRUE(world.Find<MobileFPCInput>("Player")->Enabled());
}

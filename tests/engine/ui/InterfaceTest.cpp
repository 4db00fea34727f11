/*
 * Loads small screens from text, touches them by hand, pointer or game pad, and checks what was
 * hit, laid out or painted. Show puts the given entities under one canvas and runs a frame, so
 * that they are laid out and drawn before the first touch; tests then let frames pass while a
 * gesture plays and read counters or components. Scenes, input and hands are shared by all tests,
 * so TearDown has to leave them empty. Heights are counted in two ways: ScriptedHands counts y
 * from the top edge, but PointerQueue, TopAt and ScreenCenter count it from the bottom.
 */
#include "engine/ui/Interface.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/input/PointerQueue.h"
#include "engine/render/CameraView.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/script/ScriptedHands.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Devices.h"
#include "engine/ui/Element.h"
#include "engine/ui/Painter.h"
#include "engine/ui/PointerTrigger.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TellPointer.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Thumbstick.h"
#include "engine/ui/WidgetLook.h"

using namespace engine;

namespace {

/// Passes drags on to another element.
struct DragRelay final : Graphic, IDrag {
    Ref<Entity> to;
    void Paint(Painter&, Area) override {}
    // The event itself is passed on, so the other element reacts to a pointer that is nowhere near
    // it.
    void OnDrag(PointerEvent& event) override { TellPointer(to, &IDrag::OnDrag, event); }
};
REGISTER(DragRelay, Graphic)

/// A small screen of 1280 x 720, where one unit is one pixel.
class InterfaceTest : public testing::Test {
protected:
    void Show(const std::string& entities) {
        // The size has to be set before loading, since the first layout already depends on it.
        ScreenSize::Pretend({1280, 720});
        const std::string screen = R"({"name": "Screen", "components": [{"type": "Canvas"}], "children": [)";
        // The text lands inside a JSON array, so several entities are separated by commas and none
        // follows the last.
        Scenes::LoadText(R"({"entities": [)" + screen + entities + "]}]}");
        Frames(1);
    }
    // A test may end in the middle of a gesture. Its remaining moves are played out first, or they
    // would fall on the screen of the next test.
    void TearDown() override {
        while (ScriptedHands::AreBusy()) Frames(1);
        Scenes::UnloadAll();
        Input::Reset();
    }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) Frame::Run(Frame::LENGTH);
    }
    // The entity is used unchecked, so the name must exist in the scene; entities that are
    // switched off are found as well.
    template <class T> static Ref<T> The(const std::string& name) { return Scenes::FindEntity(name)->Get<T>(); }
    /// Counts the clicks on a button.
    static std::shared_ptr<int> ClicksOn(const std::string& name) {
        const Ref<Button> button = The<Button>(name);
        // The counter is owned by the callback and the caller together, so neither can leave the
        // other with a dead one. It starts at zero and hears only later clicks.
        auto count = std::make_shared<int>(0);
        button->onClick.Add(Callback<>(button.Get(), [count] { ++*count; }));
        return count;
    }
};

}  // namespace

TEST_F(InterfaceTest, ElementsHangOnTheirParentsByAnchors) {
    Show(R"(
        {"name": "Left", "components": [{"type": "Element", "anchorMin": [0, 1], "anchorMax": [0, 1], "pivot": [0, 1], "position": [24, -24], "size": [100, 50]}]},
        {"name": "Wide", "components": [{"type": "Element", "anchorMin": [0, 0], "anchorMax": [1, 0], "pivot": [0.5, 0], "size": [-200, 60]}],
         "children": [{"name": "Inner", "components": [{"type": "Element", "anchorMin": [1, 0.5], "anchorMax": [1, 0.5], "position": [-30, 0], "size": [40, 40]}]}]})");
    // The anchor is the upper left corner of the screen, (0, 720), and the pivot is the same
    // corner of the element: 0 + 24 and 720 - 24.
    EXPECT_EQ(Vec2(The<Element>("Left")->GetEntity().Position()), Vec2(24, 696));
    // Where the anchors lie apart, size is added to the distance between them: 1280 - 200 = 1080.
    // In height they coincide, so 60 is the height itself.
    EXPECT_EQ(The<Element>("Wide")->Size(), Vec2(1080, 60));
    // Wide spans x from 100 to 1180 and y from 0 to 60. The middle of its right edge is (1180,
    // 30), and 30 to the left of it is 1150.
    EXPECT_EQ(The<Element>("Inner")->ScreenCenter(), Vec2(1150, 30));

    // On a screen of twice the size a unit has twice the pixels, and elements at the edge stay there.
    ScreenSize::Pretend({2560, 1440});
    Interface::Layout();
    EXPECT_EQ(The<Element>("Inner")->ScreenCenter(), Vec2(2300, 60));

    // If code moves the entity itself, the next layout must not move it back.
    The<Element>("Inner")->GetEntity().SetLocalPosition(Vec3(10, 0, 0));
    Interface::Layout();
    // The entity now sits 10 units right of its parent's pivot, which is at (1280, 0) on this
    // screen. At two pixels per unit that makes 1300.
    EXPECT_EQ(The<Element>("Inner")->ScreenCenter(), Vec2(1300, 0));
}

TEST_F(InterfaceTest, AWindowTakesNoTapThatWasMeantForWhatLayThereBefore) {
    Show(R"(
        {"name": "Door", "components": [{"type": "Element", "position": [300, 0], "size": [200, 80]}, {"type": "Button"}]},
        {"name": "Window", "active": false, "components": [{"type": "Element", "size": [900, 500]}, {"type": "WindowMotion"}],
         "children": [{"name": "Pay", "components": [{"type": "Element", "size": [200, 80]}, {"type": "Button"}]},
                      {"name": "Tab", "components": [{"type": "Element", "position": [-400, 200], "size": [60, 60]}, {"type": "Button"}]}]})");
    // Pay lies in the middle of the window at (640, 360). Tab reaches from (210, 530) to (270,
    // 590), near the window's upper left corner.
    const auto paid = ClicksOn("Pay"), turned = ClicksOn("Tab");
    const Ref<Entity> window = Scenes::FindEntity("Window");
    The<Button>("Door")->onClick.Add(Callback<>(window.Get(), [&] { window->SetActive(true); }));
    // Three frames are enough for the hand to press and let go again.
    const auto tap = [](Vec2 place) { ScriptedHands::Tap(place), Frames(3); };

    window->SetActive(true);  // opened by the game, not by a tap
    // The window has just appeared by itself, so this tap was aimed at what was there before and
    // must be lost.
    tap({640, 360});
    EXPECT_EQ(*paid, 0);
    // Once the window has stood there for a while, the same tap counts.
    Frames(30);
    tap({640, 360});
    EXPECT_EQ(*paid, 1);

    window->SetActive(false);
    window->SetActive(true);
    // Here the clock alone would say that the window has been open long enough, so the time since
    // it was opened is not a sufficient test.
    Time::PassInBackground(1);  // a long frame
    tap({640, 360});
    EXPECT_EQ(*paid, 1) << "it has not been drawn yet";

    window->SetActive(false);
    // This tap hits the door, which opens the window. The next one comes just as early as the
    // refused one above, but counts because the player opened the window.
    tap({940, 360});
    tap({640, 360});
    EXPECT_EQ(*paid, 2) << "whoever opened it knows what comes";

    window->SetActive(false);
    // Queued by hand because the scripted hands need a frame or more per tap. Down and up at the
    // door come first, so the window must open between events of the same frame.
    for (const Vec2 place : {Vec2(940, 360), Vec2(215, 585)})
        for (const auto kind : {PointerHappening::Down, PointerHappening::Up}) PointerQueue::Add({kind, 0, place, {}});
    // The second place lies near the outer corner of Tab and belongs to it only at the window's
    // full size, so the hit is judged by where the window will come to rest.
    Frames(1);
    EXPECT_EQ(*turned, 1) << "both taps in one long frame, the second where the window springs up to";
}

TEST_F(InterfaceTest, ADoubleClickDoesNotPayThePriceThatItsFirstClickHasBroughtUp) {
    Show(
        R"({"name": "Present", "components": [{"type": "Element", "size": [100, 80]}, {"type": "Button", "text": "Look"}]})");
    const Ref<Button> button = The<Button>("Present");
    const auto pressed = ClicksOn("Present");
    // The first click changes the text. A later click sets the same text again, which is no
    // change.
    button->onClick.Add(Callback<>(button.Get(), [&] { button->text = "1 ticket"; }));
    const auto tap = [] { ScriptedHands::Tap({640, 360}), Frames(4); };
    // The second tap follows after 4 frames, when the button already says something new, so only
    // the first counts.
    tap(), tap();
    EXPECT_EQ(*pressed, 1);
    Frames(40);
    // By now the text stays as it is, and two quick taps add two clicks: 1 + 2 = 3.
    tap(), tap();
    EXPECT_EQ(*pressed, 3) << "a button that stays the same hears every click";
}

TEST_F(InterfaceTest, ADoubleClickDoesNotPressWhatTakesTheButtonsPlace) {
    Show(R"(
        {"name": "Behind", "components": [{"type": "Element", "size": [100, 80]}, {"type": "Button"}]},
        {"name": "Window", "components": [{"type": "Element", "size": [900, 500]}, {"type": "WindowMotion"}],
         "children": [{"name": "OneMore", "components": [{"type": "Element", "size": [100, 80]}, {"type": "Button"}]},
                      {"name": "Free", "components": [{"type": "Element", "size": [100, 80]}, {"type": "Button"}]}]})");
    const Ref<Entity> window = Scenes::FindEntity("Window");
    const auto tap = [] { ScriptedHands::Tap({640, 360}), Frames(4); };
    // Free lies on top of OneMore, and both lie on the window in front of Behind. The first round
    // uncovers OneMore by hiding Free, the second uncovers Behind by hiding the whole window.
    for (const auto& [button, next] : {std::pair("Free", "OneMore"), std::pair("OneMore", "Behind")}) {
        // The names are plain character pointers, so one side is made a string to compare the
        // letters and not the addresses.
        const Ref<Entity> gone = button == std::string("Free") ? The<Button>("Free")->EntityRef() : window;
        // Captured by value, because the callback outlives this round of the loop.
        The<Button>(button)->onClick.Add(Callback<>(gone.Get(), [gone] { gone->SetActive(false); }));
        const auto pressed = ClicksOn(next);
        // Lets the wait after the previous change run out, so that the first tap of the round
        // counts.
        Frames(40);
        tap();
        // Without this the check below would prove nothing: zero clicks on the next button would
        // also be right if the first tap had missed.
        ASSERT_FALSE(gone->ActiveSelf());
        // With the 4 frames of the tap itself this makes 30 between the two presses.
        Frames(26);  // hasty, but slower than a double click is made on purpose
        tap();
        EXPECT_EQ(*pressed, 0) << next;
        // The late tap is still credited to the button that has gone, so that game code asking
        // what was pressed does not take it for a tap into the world.
        EXPECT_TRUE(Contains(Interface::ElementsPressed(), The<Button>(button)->EntityRef()))
            << "nor does it reach the world";
    }
    const auto pressed = ClicksOn("Behind");
    // After 40 quiet frames the button that was uncovered can be pressed like any other.
    Frames(40);
    tap();
    EXPECT_EQ(*pressed, 1);
}

TEST_F(InterfaceTest, AGamePadPointsWhereAWindowLiesOverTheView) {
    Show(R"({"name": "Window", "components": [{"type": "Element", "size": [900, 500]}, {"type": "Image"}],
         "children": [{"name": "Take", "components": [{"type": "Element", "position": [200, 0], "size": [120, 80]}, {"type": "Button"}]}]})");
    const auto taken = ClicksOn("Take");
    const auto push = [](int way, int frames) {
        SDL_Event event{};
        event.type = SDL_CONTROLLERAXISMOTION;
        event.caxis.axis = SDL_CONTROLLER_AXIS_LEFTX;
        event.caxis.value = Sint16(way);
        // Events go straight to the input code, without a real device. An axis keeps its last
        // value until another event changes it, so each push needs a later push of 0.
        HearDevice(&event);
        Frames(frames);
    };
    const auto press = [] {
        SDL_Event event{};
        // Down and up are kept frames apart, so each is noticed in a frame of its own.
        for (const auto type : {SDL_CONTROLLERBUTTONDOWN, SDL_CONTROLLERBUTTONUP}) {
            event.type = type;
            event.cbutton.button = SDL_CONTROLLER_BUTTON_A;
            HearDevice(&event);
            Frames(2);
        }
    };
    // Take spans x from 780 to 900. The first push brings the pointer onto it, and an equal second
    // push carries it out on the other side.
    push(32767, 11);
    // While the window is there, the stick moves the pointer and the game gets nothing from it.
    EXPECT_EQ(Input::Axis("Horizontal"), 0) << "nobody walks behind a window";
    push(0, 1);
    press();
    EXPECT_EQ(*taken, 1);
    push(32767, 11);
    push(0, 1);
    press();
    EXPECT_EQ(*taken, 1) << "beside it";

    Scenes::FindEntity("Window")->SetActive(false);
    push(32767, 2);
    // With the window gone, the same push reaches the game in full.
    EXPECT_EQ(Input::Axis("Horizontal"), 1);
    push(0, 2);
}

TEST_F(InterfaceTest, TapsReachWhatLiesOnTopAndCanBeTouched) {
    Show(R"(
        {"name": "Below", "components": [{"type": "Element", "size": [200, 80]}, {"type": "Button"}]},
        {"name": "Above", "active": false, "components": [{"type": "Element", "size": [200, 80]}, {"type": "Button"}]},
        {"name": "Caption", "components": [{"type": "Element", "size": [400, 80]}, {"type": "Label", "text": "Hello"}]})");
    // The counter can be hung on Above while it is switched off.
    const auto below = ClicksOn("Below"), above = ClicksOn("Above");
    const auto tap = [] {
        ScriptedHands::Tap({640, 360});
        Frames(3);
    };
    tap();
    EXPECT_EQ(*below, 1);  // the tap goes through the text

    The<Button>("Above")->GetEntity().SetActive(true);
    // A button switched on by code takes the very next tap here; in contrast to the windows above,
    // it has no WindowMotion.
    tap();
    EXPECT_EQ(*above, 1);
    EXPECT_EQ(*below, 1);

    The<Button>("Above")->interactable = false;
    tap();
    EXPECT_EQ(*above, 1);  // the disabled button refuses the tap but does not pass it on
    EXPECT_EQ(*below, 1);

    // A flat z scale, as tweens leave it, does not matter.
    The<Button>("Above")->interactable = true;
    // A transform with a scale of zero has no inverse, so the place within the element has to be
    // found without inverting the whole of it.
    The<Button>("Above")->GetEntity().SetLocalScale({1, 1, 0});
    tap();
    EXPECT_EQ(*above, 2);
}

TEST_F(InterfaceTest, AMouseThatLooksRoundPassesOverSignsAndStopsAtWindows) {
    Show(R"({"name": "Window", "components": [{"type": "Element", "size": [300, 200]}, {"type": "Image"}]})");
    EXPECT_TRUE(Interface::IsViewCovered());
    Scenes::FindEntity("Screen")->Get<Canvas>()->coversView = false;
    // The answer is remembered. No frame passes between the change and the question, so it has to
    // be dropped by hand.
    Interface::ForgetCovered();
    EXPECT_FALSE(Interface::IsViewCovered());
    // Covering the view and being touchable are separate: the canvas gives up the first and keeps
    // the second.
    EXPECT_TRUE(Interface::TopAt({640, 360})) << "a free mouse can tap it";
}

TEST_F(InterfaceTest, ASignMayStandWhereAStickIsHidden) {
    Show(R"({"name": "Movement", "components": [{"type": "Element", "size": [176, 176]}, {"type": "Thumbstick"}]})");
    EXPECT_TRUE(Interface::IsViewCovered());
    // With the mouse captured the stick no longer counts as covering the view, although it can
    // still be found by touch.
    Input::CaptureMouse(true);
    Interface::ForgetCovered();
    EXPECT_FALSE(Interface::IsViewCovered());
    EXPECT_TRUE(Interface::TopAt({640, 360})) << "a finger finds it";
    // The capture is global, so it is given back before the next test.
    Input::CaptureMouse(false);
}

TEST_F(InterfaceTest, AStickIsTouchedOnlyWhereItIsDrawn) {
    Show(R"({"name": "Movement", "components": [{"type": "Element", "size": [176, 176]}, {"type": "Thumbstick"}]})");
    const Vec2 middle(640, 360);
    // The ring has a radius of 176 / 2 = 88. (60, 60) is about 85 away and inside; (70, 70) is
    // about 99 away and outside, although it lies within the element's square.
    for (const Vec2 away : {Vec2(80, 0), Vec2(0, -80), Vec2(60, 60), Vec2(70, 70), Vec2(-80, 80)}) {
        SCOPED_TRACE(testing::Message() << away.x << ", " << away.y);
        const Vec2 place = middle + away;
        const bool isInRing = glm::length(away) < 88;
        EXPECT_EQ(bool(Interface::TopAt(place)), isInRing);
        // An area whose two corners are equal is a single point, so both questions must agree
        // here.
        EXPECT_EQ(Interface::IsCovered(place, place), isInRing);
    }
    // The near corner is about 71 from the middle and inside, the far one about 113 and outside.
    // Touching the ring with a part is enough.
    EXPECT_TRUE(Interface::IsCovered(middle + Vec2(50), middle + Vec2(80))) << "a sign that reaches into the ring";
}

TEST_F(InterfaceTest, AReleaseReachesWhatWasPressedEvenWhenItIsGoneFromTheScreen) {
    Show(R"({"name": "Movement", "components": [{"type": "Element", "size": [176, 176]}, {"type": "Thumbstick"}]})");
    const Ref<Thumbstick> stick = The<Thumbstick>("Movement");
    int lifted = 0;
    stick->onPointerUp.Add(Callback<>(stick.Get(), [&lifted] { ++lifted; }));
    // The drag ends 160 from the middle, well outside the ring. The stick stays pressed because it
    // holds the pointer that went down on it.
    ScriptedHands::Drag({640, 360}, {640, 200}, 0.2f);
    Frames(6);
    EXPECT_TRUE(stick->IsPressed());
    Frames(20);
    EXPECT_FALSE(stick->IsPressed());
    // The release happens outside the stick and still reaches it, exactly once.
    EXPECT_EQ(lifted, 1);

    ScriptedHands::Drag({640, 360}, {700, 360}, 0.2f);
    Frames(4);
    EXPECT_GT(stick->Direction().x, 0);
    // Switching it off in mid-drag must count as a release at once, with no frame in between, or
    // the character would walk on.
    stick->SetEnabled(false);
    // The finger itself is still down at this moment; TearDown waits for the rest of its drag.
    EXPECT_EQ(lifted, 2);
    EXPECT_EQ(stick->Direction(), Vec2(0));
}

TEST_F(InterfaceTest, AListScrollsUnderTheFingerWithoutPressingItsButtons) {
    Show(R"({"name": "List",
             "components": [{"type": "Element", "size": [200, 200]}, {"type": "Image"}, {"type": "Mask"},
             {"type": "ScrollArea", "content": "./Content"}],
         "children": [{"name": "Content", "components": [{"type": "Element", "anchorMin": [0.5, 1], "anchorMax": [0.5, 1], "pivot": [0.5, 1], "size": [200, 100]},
             {"type": "Group", "direction": "Column", "spacing": [0, 20]}, {"type": "SizeFitter"}],
           "children": [
             {"name": "First", "components": [{"type": "Element", "size": [180, 180]}, {"type": "Button"}]},
             {"name": "Second", "components": [{"type": "Element", "size": [180, 180]}, {"type": "Button"}]},
             {"name": "Third", "components": [{"type": "Element", "size": [180, 180]}, {"type": "Button"}]}]}]})");
    // Three buttons of 180 and two gaps of 20 make 540 + 40 = 580, in place of the 100 given in
    // the scene.
    EXPECT_EQ(The<Element>("Content")->Size().y, 580);
    const auto first = ClicksOn("First"), third = ClicksOn("Third");
    const Ref<ScrollArea> list = The<ScrollArea>("List");
    // The finger starts on First and moves 120 down, since hands count y from the top. The list is
    // at its start already, so it can only be drawn beyond it.
    ScriptedHands::Drag({640, 300}, {640, 420}, 0.1f);
    Frames(6);
    const float drawn = The<Element>("First")->ScreenCenter().y;
    Frames(90);
    // Drawn beyond its start, and back again.
    EXPECT_LT(drawn, 360);
    // The list's upper edge is at y = 460, and half of First's 180 below that is 370, its place at
    // rest.
    EXPECT_NEAR(The<Element>("First")->ScreenCenter().y, 370, 0.01f);
    // The finger went down on First, but once it drags the list its release is no click.
    EXPECT_EQ(*first, 0);

    std::string why;
    EXPECT_TRUE(ScriptedHands::Click("Third", &why)) << why;  // brings it into view, as a player would
    Frames(3);
    EXPECT_EQ(*third, 1);
    // Scrolled is a share of the way, so 1 means the very end, where Third is in full view.
    EXPECT_EQ(list->Scrolled().y, 1);
    // From the top edge this is 500, from the bottom 220, which is 40 below the list's lower edge
    // at 260.
    ScriptedHands::Tap({640, 500});  // outside of the view
    Frames(3);
    EXPECT_EQ(*third, 1);
}

TEST_F(InterfaceTest, AnEventCanBeHandedOn) {
    Show(R"({"name": "List",
             "components": [{"type": "Element", "size": [200, 200]}, {"type": "Image"},
             {"type": "ScrollArea", "content": "./Content"}],
             "children": [{"name": "Content", "components": [{"type": "Element", "anchorMin": [0.5, 1], "anchorMax": [0.5, 1], "pivot": [0.5, 1], "size": [200, 1000]}]}]},
            {"name": "Handle", "components": [{"type": "Element", "position": [400, 0]}, {"type": "DragRelay"}]})");
    // The target is set in code, after loading. The hand stays at x = 1040 throughout, while the
    // list ends at 740, so only the relay can have moved it.
    The<DragRelay>("Handle")->to = Scenes::FindEntity("List");
    // The finger moves 60 up, which draws the content up with it and so scrolls forward.
    ScriptedHands::Drag({1040, 360}, {1040, 300}, 0.1f);
    Frames(6);
    EXPECT_GT(The<ScrollArea>("List")->Scrolled().y, 0);
}

TEST_F(InterfaceTest, ScriptsAreToldWhyAClickCannotBe) {
    Show(R"(
        {"name": "Late", "active": false, "components": [{"type": "Element"}, {"type": "Button"}]},
        {"name": "Shy", "components": [{"type": "Element"}, {"type": "Button", "interactable": false}]},
        {"name": "Hidden", "components": [{"type": "Element", "position": [300, 0]}, {"type": "Button"}]},
        {"name": "Curtain", "components": [{"type": "Element", "position": [300, 0], "size": [200, 200]}, {"type": "Image"}]},
        {"name": "Deaf", "components": [{"type": "Opacity", "isInteractable": false}], "children": [
            {"name": "Inside", "components": [{"type": "Element", "position": [-300, 0]}, {"type": "Button"}]}]})");
    // Each row stands for another obstacle: switched off, disabled, lying under a later sibling,
    // disabled through a parent, and not made for clicks.
    const struct {
        const char* name;
        const char* reason;
    } rows[] = {
        {"Late", "is not on the screen"},
        {"Shy", "refuses"},
        {"Hidden", "covered by 'Screen/Curtain'"},
        {"Inside", "refuses"},
        {"Curtain", "takes no clicks"},
    };
    for (const auto& row : rows) {
        std::string why;
        // A refused click plays no gesture, so no frames are needed between the rows.
        EXPECT_FALSE(ScriptedHands::Click(row.name, &why)) << row.name;
        EXPECT_NE(why.find(row.reason), std::string::npos) << why;
    }
}

TEST_F(InterfaceTest, ATextFieldTakesWhatIsTypedWhileItHasTheFocus) {
    Show(R"({"name": "PetName",
        "components": [{"type": "Element", "size": [300, 60]}, {"type": "TextField", "text": "Mi", "limit": 6}]})");
    // Nothing has the focus yet, so this letter must vanish.
    ScriptedHands::Type("x");
    // This tap gives the focus and selects the text from the scene, so typing replaces "Mi" and
    // does not add to it.
    ScriptedHands::Tap({640, 360});
    Frames(3);
    ScriptedHands::Type("Ба");
    Frames(1);
    EXPECT_EQ(The<TextField>("PetName")->text, "Ба") << "the old text was selected";
    ScriptedHands::Type("лочка");
    Frames(1);
    // 2 + 5 letters are cut to the limit of 6. Each of them takes two bytes in UTF-8, so the limit
    // counts letters and not bytes.
    EXPECT_EQ(The<TextField>("PetName")->text, "Балочк");

    // Ends the typing, so that the next tap gives the focus anew.
    TouchKeyboard::Confirm();
    Frames(1);
    // The field starts at x = 490, so this tap sets the caret before the first letter. The x goes
    // in there, Erase takes it back, and EraseNext removes the letter to the right.
    ScriptedHands::Tap({505, 360});
    Frames(3);
    ScriptedHands::Type("x");
    TouchKeyboard::Erase();
    TouchKeyboard::EraseNext();
    Frames(1);
    EXPECT_EQ(The<TextField>("PetName")->text, "алочк") << "a tap on what the player wrote puts the caret";
}

TEST_F(InterfaceTest, APointerEntersWithAllParentsAndLeavesWhatIsNotUnderIt) {
    Show(R"({"name": "Panel",
              "components": [{"type": "Element", "size": [400, 400]}, {"type": "Image"}, {"type": "PointerTrigger"}],
              "children": [
              {"name": "Left", "components": [{"type": "Element", "position": [-100, 0]}, {"type": "Image"}, {"type": "PointerTrigger"}]},
              {"name": "Right", "components": [{"type": "Element", "position": [100, 0]}, {"type": "Image"}, {"type": "PointerTrigger"}]}]})");
    std::string heard;
    for (const char* name : {"Panel", "Left", "Right"}) {
        const Ref<PointerTrigger> trigger = The<PointerTrigger>(name);
        trigger->onEnter.Add(Callback<PointerEvent&>(
            trigger.Get(), [&heard, name](PointerEvent&) { heard += std::string("+") + name + " "; }));
        trigger->onExit.Add(Callback<PointerEvent&>(
            trigger.Get(), [&heard, name](PointerEvent&) { heard += std::string("-") + name + " "; }));
    }
    // The places lie on Left, on Right, on the bare panel and outside of everything. Each gets its
    // own frame, so that none is skipped.
    for (const Vec2 place : {Vec2(540, 360), Vec2(740, 360), Vec2(640, 500), Vec2(10, 10)}) {
        PointerQueue::Add({PointerHappening::Move, 0, place, {}});
        Frames(1);
    }
    // Parents are entered before their children. Going from Left to Right leaves Panel alone, as
    // the pointer is over it all the time.
    EXPECT_EQ(heard, "+Panel +Left -Left +Right -Right -Panel ");
}

TEST_F(InterfaceTest, SwitchesAndSlidersFollowTheFingerAndSayWhatChanged) {
    Show(R"({"name": "Music", "components": [{"type": "Element", "size": [84, 44]}, {"type": "Toggle"}]},
            {"name": "Volume", "components": [{"type": "Element", "position": [0, 100], "size": [236, 40]}, {"type": "Slider", "least": 10, "most": 20}]})");
    std::string heard;
    const Ref<Toggle> music = The<Toggle>("Music");
    const Ref<Slider> volume = The<Slider>("Volume");
    music->onChanged.Add(Callback<bool>(music.Get(), [&heard](bool on) { heard += on ? "on " : "off "; }));
    // Adding a half before cutting off the fraction rounds to the nearest whole number, so tiny
    // errors do not change the text.
    volume->onChanged.Add(
        Callback<float>(volume.Get(), [&heard](float value) { heard += std::to_string(int(value + 0.5f)) + " "; }));
    const auto tap = [](Vec2 place) { ScriptedHands::Tap(place), Frames(3); };
    tap({640, 360});
    tap({640, 360});
    // The second argument keeps the change quiet, which is why no second "on" is heard.
    music->Set(true, true);
    // The knob's way leaves 18 free at both ends of the 236, so it runs from x = 540 to 740. The
    // middle, 640, is 10 + 0.5 * 10 = 15.
    tap({640, 260});  // the middle
    tap({540, 260});  // beyond its knob's way
    volume->interactable = false;
    // While it is disabled the slider neither moves nor reports anything.
    tap({640, 260});
    EXPECT_EQ(heard, "on off 15 10 ");
    volume->interactable = true;
    // The drag ends 260 beyond the end of the way; the slider keeps hold of the finger and stops
    // at its greatest value.
    ScriptedHands::Drag({640, 260}, {1000, 260}, 0.1f);  // far out of it
    Frames(12);
    EXPECT_EQ(volume->value, 20);
}

TEST_F(InterfaceTest, WhatIsFadedMaskedOrLetThroughIsNotTouched) {
    Show(R"({"name": "Group", "components": [{"type": "Element", "size": [600, 400]}, {"type": "Opacity"}],
              "children": [
              {"name": "Window", "components": [{"type": "Element", "size": [100, 100]}, {"type": "Mask", "padding": [20, 0, 0, 0]}], "children": [
                {"name": "Wide", "components": [{"type": "Element", "size": [400, 60]}, {"type": "Button"}]}]},
              {"name": "Own", "components": [{"type": "Element", "position": [200, 0]}, {"type": "Button"}, {"type": "Opacity", "ignoresParents": true}]},
              {"name": "Above", "components": [{"type": "Canvas", "order": 5}, {"type": "Element", "position": [-200, 0]}, {"type": "Button"}]}]})");
    const Ref<Opacity> group = The<Opacity>("Group");
    const auto nameAt = [](Vec2 place) {
        const Ref<Entity> top = Interface::TopAt(place);
        return top ? top->name : "";
    };
    // Wide reaches from x = 440 to 840, but the mask shows only 590 to 690, less 20 at the left.
    // So 600 and 700 both lie on the button and outside of what can be seen.
    EXPECT_EQ(nameAt({640, 360}), "Wide");
    EXPECT_EQ(nameAt({600, 360}), "") << "cut off by the padding";
    EXPECT_EQ(nameAt({700, 360}), "") << "cut off";
    EXPECT_EQ(nameAt({440, 360}), "Above");
    // The change counts at once, without a frame or a new layout.
    group->isTouchTarget = false;
    EXPECT_EQ(nameAt({640, 360}), "");
    EXPECT_EQ(nameAt({440, 360}), "") << "a canvas inside obeys it too";
    // Its own Opacity ignores the parents, so it can still be touched inside the untouchable
    // group.
    EXPECT_EQ(nameAt({840, 360}), "Own");
    group->isInteractable = false;
    // Accepts looks up through the parents in the same way, even past a canvas of its own.
    EXPECT_FALSE(The<Button>("Above")->Accepts());
    EXPECT_TRUE(The<Button>("Own")->Accepts());
}

TEST_F(InterfaceTest, FittersKeepToTheSafeAreaAndToTheirContent) {
    // The order is left, bottom, right, top. It is set before loading, because the frame in Show
    // does the layout.
    Interface::SetSafeArea({80, 10, 40, 0});
    Show(R"({"name": "Edges", "components": [{"type": "Element"}, {"type": "SafeAreaFitter"}]},
            {"name": "Inside", "components": [{"type": "Element", "pivot": [0, 0]}, {"type": "SafeAreaFitter", "isSidesOnly": false}]},
            {"name": "Caption", "components": [{"type": "Element"}, {"type": "Label", "text": "a long caption", "size": 20}, {"type": "SizeFitter", "fitsWidth": true, "least": [0, 50], "most": [90, 0]}]},
            {"name": "Frame", "components": [{"type": "Element", "size": [300, 100]}], "children": [
              {"name": "Film", "components": [{"type": "Element"}, {"type": "AspectFitter", "ratio": 2}]},
              {"name": "Cover", "components": [{"type": "Element"}, {"type": "AspectFitter", "ratio": 2, "covers": true}]}]})");
    // Put back at once for the tests that follow. The sizes below were worked out in that frame
    // and stay as they are.
    Interface::SetSafeArea(Vec4(0));
    // Only the sides are kept free by default: 1280 - 80 - 40 = 1160, with the full height. The
    // middle between 80 and 1240 is 660.
    EXPECT_EQ(The<Element>("Edges")->Size(), Vec2(1160, 720));
    EXPECT_EQ(The<Element>("Edges")->ScreenCenter(), Vec2(660, 360));
    // With all edges kept free the height loses the 10 at the bottom, and the middle between 10
    // and 720 is 365. The pivot in the corner must not shift the result.
    EXPECT_EQ(The<Element>("Inside")->Size(), Vec2(1160, 710));
    EXPECT_EQ(The<Element>("Inside")->ScreenCenter(), Vec2(660, 365));
    EXPECT_LE(The<Element>("Caption")->Size().x, 90);
    // The width limit of 90 forces a second line. The 0 in "most" puts no limit on the height.
    EXPECT_NEAR(The<Element>("Caption")->Size().y, 52, 0.1f) << "two lines";
    // Both have a ratio of 2 in a frame of 300 x 100. One fits inside it, bound by the height; the
    // other covers it, bound by the width.
    EXPECT_EQ(The<Element>("Film")->Size(), Vec2(200, 100));
    EXPECT_EQ(The<Element>("Cover")->Size(), Vec2(300, 150));
}

TEST_F(InterfaceTest, GroupsPutTheirMembersInOrder) {
    // Gone is huge and switched off, so it would upset each row if it were counted. B has its
    // pivot in a corner, which must not move its middle.
    const std::string members = R"("children": [
        {"name": "A", "components": [{"type": "Element", "size": [40, 20]}]},
        {"name": "Gone", "active": false, "components": [{"type": "Element", "size": [500, 500]}]},
        {"name": "B", "components": [{"type": "Element", "size": [60, 30], "pivot": [0, 0]}]},
        {"name": "C", "components": [{"type": "Element", "size": [20, 10]}]}])";
    // Middles of A, B and C from the lower left corner of a group of 200 x 100.
    struct Row {
        const char* name;
        const char* group;
        Vec2 a, b, c;
    };
    // clang-format off
    const Row rows[] = {
        {"row", R"("spacing": [10, 0])", {50, 50}, {110, 50}, {160, 50}},
        {"row from the right", R"("spacing": [10, 0], "isReversed": true, "alignment": [1, 1])",
         {180, 90}, {120, 85}, {70, 95}},
        {"column within its padding", R"("direction": "Column", "alignment": [0, 1], "padding": [5, 0, 0, 8])",
         {25, 82}, {35, 57}, {15, 37}},
        {"column shared out evenly", R"("direction": "Column", "fillsWidth": true, "fillsHeight": true)",
         {100, 83.333f}, {100, 45}, {100, 11.667f}},
        {"grid", R"("direction": "Grid", "cell": [50, 30], "columns": 2, "alignment": [0, 1])",
         {25, 85}, {75, 85}, {25, 55}},
    };
    // clang-format on
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        const std::string group = R"({"type": "Group", )" + std::string(row.group) + "}";
        Show(R"({"name": "Members", "components": [{"type": "Element", "size": [200, 100]}, )" + group + "], " +
             members + "}");
        // The lower left corner of the group, which is centred on the screen: 640 - 100 and 360 -
        // 50.
        const Vec2 corner(540, 310);
        const auto middleOf = [&](const char* name) { return The<Element>(name)->ScreenCenter() - corner; };
        for (const auto& [name, wanted] : {std::pair("A", row.a), std::pair("B", row.b), std::pair("C", row.c)})
            EXPECT_LT(glm::distance(middleOf(name), wanted), 0.01f)
                << name << " at " << middleOf(name).x << ", " << middleOf(name).y;
        // The next row loads entities of the same names, and a search by name must not find the
        // old ones.
        Scenes::UnloadAll();
    }
}

TEST_F(InterfaceTest, ACanvasInTheWorldIsTouchedWhereTheCameraSeesIt) {
    // Show is not used here, as it would put the sign under a flat canvas that fills the screen.
    ScreenSize::Pretend({1280, 720});
    Scenes::LoadText(R"({"entities": [
        {"name": "Eye", "position": [0, 1, -4], "rotation": [0, 10, 0], "components": [{"type": "CameraView"}]},
        {"name": "Sign", "position": [1, 1.5, 1], "rotation": [0, 30, 0], "scale": 0.01, "components": [{"type": "Canvas", "isInWorld": true}, {"type": "Element", "size": [100, 60]}],
         "children": [{"name": "Bell", "components": [{"type": "Element", "position": [30, 10], "size": [20, 20]}, {"type": "Button"}]},
                      {"name": "Loudness", "components": [{"type": "Element", "position": [-10, -20], "size": [76, 20]}, {"type": "Slider"}]}]}]})");
    Frames(1);
    const Ref<Entity> bell = Scenes::FindEntity("Bell");
    const auto rung = ClicksOn("Bell");
    std::string why;
    EXPECT_TRUE(ScriptedHands::Click("Bell", &why)) << why;
    Frames(3);
    EXPECT_EQ(*rung, 1);
    const Ref<Element> loudness = The<Element>("Loudness");
    // The place is given in the slider's own units from its lower left corner. The way is 76 - 2 *
    // 18 = 40 long, so 30 of it gives 0.75.
    PointerQueue::Add({PointerHappening::Down, 0, loudness->ToScreen({18 + 30, 10}), {}});  // 30 of the knob's 40 units
    PointerQueue::Add({PointerHappening::Up, 0, loudness->ToScreen({18 + 30, 10}), {}});
    Frames(1);
    EXPECT_NEAR(The<Slider>("Loudness")->value, 0.75f, 0.01f);
    const Vec3 seen = CameraView::Main()->ToScreen(bell->Position());
    EXPECT_EQ(Interface::TopAt(Vec2(seen)), bell);
    // The button reaches 10 units up from its middle, so 11 is just beyond its edge. The canvas
    // has no picture of its own there to be hit instead.
    const Vec3 beside = CameraView::Main()->ToScreen(bell->PointToWorld({0, 11, 0}));
    EXPECT_FALSE(Interface::TopAt(Vec2(beside)));

    // Behind the camera nothing can be touched, wherever its picture would fall.
    Scenes::FindEntity("Eye")->SetEuler({0, 190, 0});
    const Vec3 behind = CameraView::Main()->ToScreen(bell->Position());
    EXPECT_LT(behind.z, 0);
    EXPECT_FALSE(Interface::TopAt(Vec2(behind)));
    // A point behind the camera is projected through the middle of the screen to the other side,
    // so the opposite place is tried as well.
    EXPECT_FALSE(Interface::TopAt(Vec2(1280, 720) - Vec2(behind)));
}

namespace {

/// A look that only defines sliders and thumbsticks. It records where their knobs are.
struct PaperLook final : WidgetLook {
    void PaintSlider(Painter&, Area, const Slider&, Vec2 knob) const override { slider = knob; }
    void PaintThumbstick(Painter&, Area, const Thumbstick&, Vec2 knob) const override { stick = knob; }
    // Painting is const for a look, so the places it records have to be mutable.
    mutable Vec2 slider{0}, stick{0};
};

}  // namespace

TEST_F(InterfaceTest, WidgetsArePaintedInTheChosenLook) {
    Show(R"(
        {"name": "Share", "components": [{"type": "Element", "position": [0, 200], "size": [236, 40]}, {"type": "Slider", "value": 0.25}]},
        {"name": "Stick", "components": [{"type": "Element", "size": [200, 200]}, {"type": "Thumbstick", "stick": "Movement"}]},
        {"name": "Go", "components": [{"type": "Element", "position": [0, -200], "size": [10, 60]}, {"type": "Button", "text": "Go"}]})");
    const PaperLook paper;
    // The look in use is global and this one is a local object. The former one is put back at the
    // end, and the checks in between are of the kind that goes on after a failure.
    const WidgetLook* before = WidgetLook::Use(&paper);
    Input::SetStick("Movement", {0, 1});
    Painter painter;
    painter.Begin({1280, 720});
    Interface::Paint(painter);
    painter.End();
    // The knob's place is relative to the slider: 18 of margin and 0.25 * 200 = 50 along its way,
    // at half of its height.
    EXPECT_EQ(paper.slider, Vec2(18 + 50, 20));
    // Painting counts y from the top, so the push is subtracted from the middle at 100.
    EXPECT_EQ(paper.stick, Vec2(100, 100 - Thumbstick::TRAVEL)) << "pushed away is up on the screen";

    // This look does not define buttons. They must still become wider with their text.
    const Ref<Button> button = The<Button>("Go");
    const float narrow = button->PreferredSize(0).x;
    button->text = "Go on and on";
    EXPECT_GT(button->PreferredSize(0).x, narrow + 50);
    WidgetLook::Use(before);
}

// When the player stands right before a panel in the house, such as a clock, it may be larger than the screen.
TEST_F(InterfaceTest, PanelsArePaintedHoweverNearTheyAre) {
    Painter painter;
    painter.Begin({1280, 720});
    // Goes up by 1.4 at a time, through 42 scales up to nearly a million.
    for (float scale = 1; scale < 1e6f; scale *= 1.4f) {
        painter.Place(Placing::Scaled(scale));
        // There is nothing to compare: the test passes if each combination of scale and corner can
        // be painted without the program breaking off.
        for (int radius = 1; radius < 64; ++radius) painter.Fill({0, 0, 200, 200}, float(radius), Color());
    }
    painter.End();
}

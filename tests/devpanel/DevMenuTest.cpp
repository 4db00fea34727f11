/*
 * Works the developer panel as a person would, by fingers, keys and script commands, and checks
 * what opens, what the controls report and what is logged. PanelWorld::Play, which other tests of
 * the panel use too, is defined here and runs a script frame by frame until it is over. The events
 * of the controls gather in the static WidgetsPage::heard, so a test clears it before the action
 * that it wants to observe.
 */
#include <gtest/gtest.h>

#include "devpanel/FindWidget.h"
#include "engine/input/Input.h"
#include "engine/input/PointerQueue.h"
#include "engine/input/TouchKeyboard.h"
#include "engine/script/ScriptRun.h"
#include "engine/ui/Interface.h"
#include "tests/devpanel/PanelWorld.h"
#include "tests/devpanel/WidgetsPage.h"

using namespace Probeway::DevPanel;

// A script has 20 seconds of game time. One that takes longer or reports a failure fails the test
// that called it.
void PanelWorld::Play(const std::string& script) {
    const std::unique_ptr<ScriptRun> run = ScriptRun::OfText(script);
    EXPECT_TRUE(RunUntil(20, [&] { return run->IsOver(); }));
    EXPECT_EQ(run->Failure(), "");
}

TEST(DevMenu, OpensForFourFingersAndLiesOverEverything) {
    PanelWorld world;
    // Sends one event for each finger, side by side, and then runs two frames so that the panel
    // can react.
    const auto touch = [&](int fingers, PointerHappening::Kind kind) {
        for (int i = 0; i < fingers; ++i) PointerQueue::Add({kind, i, Vec2(300 + 50 * i, 300), {}});
        world.Frames(2);
    };
    touch(3, PointerHappening::Down);
    EXPECT_FALSE(world.menu->IsOpen());
    touch(3, PointerHappening::Up);
    touch(4, PointerHappening::Down);
    EXPECT_TRUE(world.menu->IsOpen());
    touch(4, PointerHappening::Up);
    ASSERT_TRUE(Interface::TopAt({640, 360}));
    EXPECT_EQ(Interface::TopAt({640, 360})->name, "DevBackground");
    world.Play("tap 1222 36");  // the button to close
    EXPECT_FALSE(world.menu->IsOpen());
    EXPECT_FALSE(Interface::TopAt({640, 360}));
}

TEST(DevMenu, OpensForAKeyThatWentUpBeforeTheNextFrame) {
    PanelWorld world;
    // Both happen before a frame runs, so a menu that only asked whether the key is held now would
    // miss them.
    Input::Press("DevMenu");
    Input::Release("DevMenu");
    world.Frames(1);
    EXPECT_TRUE(world.menu->IsOpen());
}

TEST(DevMenu, WorksEveryKindOfControlByFinger) {
    PanelWorld world;
    // Each script stands beside what WidgetsPage hears from it, with the space that Hear adds. The
    // slider goes from 0 to 1, so its middle gives 0.5, and a switch reports its index and then
    // its option, as in 2C. All rows use the same world, so each begins with what the earlier ones
    // have left.
    const struct {
        const char *script, *heard;
    } rows[] = {
        {"panel press 'Press me'", "pressed "},
        {"panel press Light", "on "},
        {"panel press Decimal", "0.5 "},  // the slider's middle
        {"panel press Letter", "0A "},    // a tap in the middle has the same effect as the right arrow
        {"panel press List", "opened "},  // stays open
        {"panel set Whole -2.5", "-2 "},  // cut towards zero
        {"panel set Line 'some words'", "some words "},
        {"panel set Letter C", "2C "},
        {"panel set Colour '#FF000080'", "#FF000080 "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.script);
        WidgetsPage::heard.clear();
        // The rows use single quotes to stay readable, while the scripts want double ones.
        world.Play(Replace(row.script, "'", "\""));
        EXPECT_EQ(WidgetsPage::heard, row.heard);
    }
}

TEST(DevMenu, TakesWhatIsTypedUntilTheReturnKey) {
    PanelWorld world;
    world.Play("panel press Line");
    ASSERT_TRUE(TouchKeyboard::Current()) << "the game's keys rest";
    WidgetsPage::heard.clear();
    // The quotes keep the space before the second word, so the two pieces join to \"so long\".
    world.Play("type so\nframes 2\ntype \" long\"\nframes 2");
    EXPECT_EQ(WidgetsPage::heard, "") << "not at each letter";
    TouchKeyboard::Confirm();
    world.Frames(3);
    EXPECT_EQ(WidgetsPage::heard, "so long ");
    EXPECT_FALSE(TouchKeyboard::Current());

    // Here the panel closes before the text is confirmed.
    world.Play("panel press Line\ntype other\npanel close");
    EXPECT_FALSE(TouchKeyboard::Current()) << "a closed panel holds no keyboard";
}

TEST(DevMenu, MovesAPageByFinger) {
    PanelWorld world;
    // Pressed first so that the panel is open at this page before the place is measured.
    world.Play("panel press \"Press me\"");
    const float before = FindWidget(*world.menu, "Press me").place.low.y;
    WidgetsPage::heard.clear();
    // The finger goes down on the button itself, 20 inside its edge, and moves by 120. The page
    // must follow by more than 50, and the button must not count this as a press.
    world.Play(Format("drag 60 {0} 60 {1} 0.3", before + 20, before - 100));
    EXPECT_LT(FindWidget(*world.menu, "Press me").place.low.y, before - 50);
    EXPECT_EQ(WidgetsPage::heard, "") << "the finger slid off";
}

TEST(DevMenu, MakesLongLinesFitWhereTheyAreTold) {
    PanelWorld world;
    world.Play("panel press \"Press me\"");
    auto& text = dynamic_cast<TextFieldWidget&>(FindWidget(*world.menu, "Text"));
    // Runs two frames before it measures, so that a change to the text or its settings has reached
    // the layout.
    const auto width = [&] {
        world.Frames(2);
        return text.place.high.x - text.place.low.x;
    };
    text.richText = true;
    // 400 wide letters do not fit into the 1280 of the pretended screen. They are the second line,
    // so the longest line must count and not the first.
    text.text = "short\n<color=orange>" + std::string(400, 'm') + "</color>";
    EXPECT_GT(width(), 1280);
    text.textBestFit = true;
    EXPECT_LT(width(), 1280);
    text.text = "short";
    const float small = width();
    text.textBestFit = false;
    EXPECT_EQ(width(), small) << "what fits keeps its size";
}

TEST(DevMenu, GoesOnWithoutAPageThatFails) {
    // The page reads this static flag while PanelWorld is being made. It is set before that and
    // cleared right after, or the page would fail in later tests too.
    WidgetsPage::fails = true;
    PanelWorld world;
    WidgetsPage::fails = false;
    EXPECT_TRUE(world.Logged("no ink"));
    // This control belongs to another page, which must be there in spite of the failure.
    EXPECT_NO_THROW(FindWidget(*world.menu, "Добавить 5 билетов"));
    EXPECT_FALSE(world.menu->IsOpen());
}

TEST(DevMenu, SaysWhatAPageDidWrong) {
    PanelWorld world;
    world.menu->BeginGroup("Nowhere");
    EXPECT_TRUE(world.Logged("Section with name <b>Nowhere</b> does not exists!"));
    // One group is begun and two are ended, so the second end has nothing to close.
    world.menu->BeginGroup("Logs");
    world.menu->EndGroup();
    world.menu->EndGroup();
    EXPECT_TRUE(world.Logged("Attempt to end group without BeginGroup!"));
    // No group is open any more and none is given, so the panel has to choose a section for the
    // button itself.
    const Ref<ButtonWidget> lost = ButtonWidget::Create(*world.menu, "Lost");
    EXPECT_EQ(lost->RootSection()->name, "Analytics");
    EXPECT_TRUE(world.Logged("New widget was placed in the \"Analytics\" section."));
    world.menu->AddSection("Logs", "");
    EXPECT_TRUE(world.Logged("View with name <b>Logs</b> already exists!"));
}

TEST(DevMenu, FindsControlsByTheBeginningOfTheirNameOrAPath) {
    PanelWorld world;
    const auto labelOf = [&](const char* name) { return FindWidget(*world.menu, name).label; };
    EXPECT_EQ(labelOf("Размер большого"), "Размер большого сферкаста игрока. Сейчас - 0.2");
    // Two controls bear this name. The part before the slash says whose control is meant, while
    // the bare name throws instead of picking one of them.
    EXPECT_EQ(labelOf("Сброс времени ожидания ближ./Сбросить время"), "Сбросить время");
    EXPECT_THROW(labelOf("Сбросить время"), std::runtime_error) << "there are two";
    EXPECT_THROW(labelOf("Nothing"), std::runtime_error);
}

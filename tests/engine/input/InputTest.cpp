/*
 * Feeds made-up SDL events and direct calls into the input system and reads the result through
 * Input, the open TouchKeyboard or the PointerQueue. Presses and releases show as edges in the
 * next frame, so those tests run Frame::Run between an action and its check; what is held can be
 * read at once. Input keeps its state between tests, which is why most of them reset it.
 */
#include "engine/input/Input.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/input/PointerQueue.h"
#include "engine/input/TouchKeyboard.h"
#include "engine/platform/Window.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Devices.h"

using namespace engine;

namespace {

/// Records in which frames "Act" is reported as pressed or released, and presses or releases it for the test.
class ActWatcher final : public Component {
public:
    void OnFrame() override {
        // Notes first and presses afterwards, so an edge that showed in the same frame would be
        // caught by OnLateFrame.
        Note();
        if (pressIn == Time::FrameCount()) Input::Press("Act");
        if (releaseIn == Time::FrameCount()) Input::Release("Act");
    }
    void OnLateFrame() override { Note(); }
    void Note() {
        if (Input::Pressed("Act")) seen += "p" + std::to_string(Time::FrameCount() - start) + " ";
        if (Input::Released("Act")) seen += "r" + std::to_string(Time::FrameCount() - start) + " ";
    }
    // No frame has the number -1, so a watcher does nothing until a test sets these.
    int64_t pressIn = -1, releaseIn = -1;
    // Shared by both watchers, so one text shows what each of them saw and in which order.
    static inline std::string seen;
    static inline int64_t start = 0;
};
REGISTER(ActWatcher)

}  // namespace

TEST(Input, EveryReaderSeesAnEdgeForExactlyOneFrame) {
    Input::Reset();
    Scenes::LoadText(R"({"entities": [{"name": "A", "components": [{"type": "ActWatcher"}]},
        {"name": "B", "components": [{"type": "ActWatcher"}]}]})");
    Frame::Run(Frame::LENGTH);
    ActWatcher::seen.clear();
    ActWatcher::start = Time::FrameCount();

    Input::Press("Act", InputSource::Keyboard);  // between the frames: counts in the next one
    Frame::Run(Frame::LENGTH);
    // Two watchers, each asked in two phases of the frame.
    EXPECT_EQ(ActWatcher::seen, "p1 p1 p1 p1 ");

    // When it is pressed in a frame callback, all phases of the next frame report it.
    ActWatcher::seen.clear();
    Input::Release("Act", InputSource::Keyboard);
    // The release shows in frame 2 after the start. This press happens in frame 3, after A has
    // already looked, so it is reported only in frame 4, where both watchers see it in both
    // phases.
    Scenes::FindEntity("B")->Get<ActWatcher>()->pressIn = Time::FrameCount() + 2;
    for (int i = 0; i < 4; ++i) Frame::Run(Frame::LENGTH);
    EXPECT_EQ(ActWatcher::seen, "r2 r2 r2 r2 p4 p4 p4 p4 ");
    Scenes::UnloadAll();
    Input::Reset();
}

TEST(Input, AButtonIsDownWhileAnybodyHoldsIt) {
    Input::Reset();
    Input::Release("Put");
    Frame::Run(Frame::LENGTH);
    EXPECT_FALSE(Input::Released("Put"));  // it was not down

    Input::Press("Put", InputSource::Keyboard);
    Input::Press("Put", InputSource::Script);
    // The script still holds the button, so this is no release yet; the edge comes when the last
    // holder lets go.
    Input::Release("Put", InputSource::Keyboard);
    Frame::Run(Frame::LENGTH);
    EXPECT_TRUE(Input::Held("Put"));
    EXPECT_FALSE(Input::Released("Put"));
    Input::Release("Put", InputSource::Script);
    Frame::Run(Frame::LENGTH);
    EXPECT_TRUE(Input::Released("Put"));
    EXPECT_FALSE(Input::Held("Put"));
    Input::Reset();
}

TEST(Devices, KeysPressTheGamesButtonsUntilThePlayerWrites) {
    Input::Reset();
    const auto key = [](SDL_Scancode code, bool isDown) {
        SDL_Event event{};
        event.type = isDown ? SDL_KEYDOWN : SDL_KEYUP;
        event.key.keysym.scancode = code;
        HearDevice(&event);
    };
    key(SDL_SCANCODE_E, true);
    key(SDL_SCANCODE_W, true);
    EXPECT_TRUE(Input::Held("Act"));
    EXPECT_EQ(Input::Axis("Vertical"), 1);
    // Down pulls against W, which is still held, and the two cancel out.
    key(SDL_SCANCODE_DOWN, true);
    EXPECT_EQ(Input::Axis("Vertical"), 0);  // both ways at once

    // A player who switches to another program while a key is held must not find the cat still running.
    SDL_Event leave{};
    leave.type = SDL_WINDOWEVENT;
    leave.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    HearDevice(&leave);
    EXPECT_FALSE(Input::Held("Act"));
    EXPECT_EQ(Input::Axis("Vertical"), 0);

    // The second number is the room in characters. While this is open, keys edit the text and do
    // not reach the game.
    const auto keyboard = TouchKeyboard::Open("Mil", 4);
    key(SDL_SCANCODE_E, true);
    EXPECT_FALSE(Input::Held("Act"));
    // Only the first letter fits after "Mil".
    TouchKeyboard::Type("oooo");
    EXPECT_EQ(keyboard->text, "Milo");
    key(SDL_SCANCODE_BACKSPACE, true);
    EXPECT_EQ(keyboard->text, "Mil");
    key(SDL_SCANCODE_LEFT, true);
    TouchKeyboard::Type("лл");
    EXPECT_EQ(keyboard->text, "Miлl") << "there is room for one more";
    // The cursor stands behind the inserted letter: backspace takes that one and delete takes the
    // "l" after it.
    key(SDL_SCANCODE_BACKSPACE, true);
    key(SDL_SCANCODE_DELETE, true);
    EXPECT_EQ(keyboard->text, "Mi");
    key(SDL_SCANCODE_HOME, true);
    // At the start of the text there is nothing to remove, so only the typed letter changes it.
    key(SDL_SCANCODE_BACKSPACE, true);
    TouchKeyboard::Type("E");
    EXPECT_EQ(keyboard->text, "EMi");
    SDL_Event all{};
    all.type = SDL_KEYDOWN;
    all.key.keysym.scancode = SDL_SCANCODE_A, all.key.keysym.mod = KMOD_LCTRL;
    HearDevice(&all);
    const auto type = [](const char* letter, SDL_Scancode code) {
        SDL_Event text{};
        // Sends the key before its letter, as a real keyboard does. SDL_SCANCODE_UNKNOWN is 0, so
        // with it the letter comes alone.
        if (code) text.type = SDL_KEYDOWN, text.key.keysym.scancode = code, HearDevice(&text);
        text = {};
        text.type = SDL_TEXTINPUT;
        SDL_strlcpy(text.text.text, letter, sizeof text.text.text);
        HearDevice(&text);
    };
    type("ф", SDL_SCANCODE_UNKNOWN);  // what a Russian keyboard sends with Ctrl+A
    EXPECT_EQ(keyboard->text, "EMi");
    // A new key press ends the shortcut, so this letter counts and replaces the whole selected
    // text.
    type("и", SDL_SCANCODE_B);
    EXPECT_EQ(keyboard->text, "и");
    Input::Reset();
}

TEST(Devices, LettersComeWhileSomebodyWrites) {
    // SDL's text input belongs to its video side, so this test needs a window, though a hidden
    // one.
    const Window window({.width = 160, .height = 90, .isHidden = true});
    const auto areLettersHeard = [] {
        // The switch is made during a frame, not by opening or closing the keyboard.
        Frame::Run(Frame::LENGTH);
        return SDL_IsTextInputActive() == SDL_TRUE;
    };
    EXPECT_FALSE(areLettersHeard()) << "they would keep keys from the game";
    const auto keyboard = TouchKeyboard::Open("Milo");
    EXPECT_TRUE(areLettersHeard());
    keyboard->Close();
    EXPECT_FALSE(areLettersHeard());
}

TEST(Devices, TheWheelTurnsWhereTheMouseIsByNow) {
    SDL_Event move{};
    move.type = SDL_MOUSEMOTION;
    move.motion.x = 300, move.motion.y = 200;
    HearDevice(&move);
    SDL_Event wheel{};
    wheel.type = SDL_MOUSEWHEEL;
    wheel.wheel.y = -1, wheel.wheel.mouseX = 300, wheel.wheel.mouseY = 200;
    HearDevice(&wheel);
    const std::vector<PointerHappening> happened = PointerQueue::Take();
    ASSERT_EQ(happened.size(), 2u);
    EXPECT_EQ(happened[1].position, happened[0].position) << "both came in one frame";
}

TEST(Devices, AFastMouseTurnsTheViewAsFarAsASlowOne) {
    Input::Reset();
    SDL_Event button{};
    button.type = SDL_MOUSEBUTTONDOWN;
    button.button.button = SDL_BUTTON_RIGHT;
    HearDevice(&button);
    const auto turnBy = [](int way, int frames) {
        float turned = 0;
        for (int i = 0; i < frames; ++i) {
            SDL_Event move{};
            move.type = SDL_MOUSEMOTION;
            // Whole pixels: 600 in one frame or 10 in each of 60. A limit per frame would make the
            // first sum smaller.
            move.motion.xrel = way / frames;
            HearDevice(&move);
            Frame::Run(Frame::LENGTH);
            turned += Input::Stick("Look").x;
        }
        return turned;
    };
    EXPECT_NEAR(turnBy(600, 1), turnBy(600, 60), 0.01f) << "also where a frame takes long";
    button.type = SDL_MOUSEBUTTONUP;
    HearDevice(&button);
    Input::Reset();
}

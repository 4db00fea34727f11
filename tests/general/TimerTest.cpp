/*
 * Drives a countdown by hand through `Tick` and compares the events it reports. A diary subscribes
 * to them and turns them into one line of text, so that their order is checked as well as their
 * number. `Take` also empties the diary, and each check sees only what is new.
 */
#include "general/Timer.h"

#include <gtest/gtest.h>

using Module::General::Timer;
using Module::General::TimerState;

/// Writes down what a timer says, such as "end tick(0)".
struct TimerDiary {
    std::string text;
    explicit TimerDiary(Timer& timer) {
        const auto note = [&](const char* word) {
            return engine::Callback<>(nullptr, [this, word] { text += std::string(word) + " "; });
        };
        timer.OnStart.Add(note("start"));
        timer.OnStop.Add(note("stop"));
        timer.OnPause.Add(note("pause"));
        timer.OnResume.Add(note("resume"));
        timer.OnEnd.Add(note("end"));
        timer.OnTick.Add(engine::Callback<const TimerState&>(nullptr, [this](const TimerState& state) {
            // Written in rounded tenths: 1.5 left gives int(15 + 0.5) = 15, and small float errors
            // do not matter.
            text += "tick(" + std::to_string(int(state.timeLeft * 10 + 0.5f)) + ") ";
        }));
    }
    std::string Take() { return std::exchange(text, ""); }
};

TEST(Timer, CountsDownAndEndsOnce) {
    Timer timer(2);
    TimerDiary diary(timer);
    timer.Tick(5);
    EXPECT_EQ(diary.Take(), "") << "it has not been started";
    timer.Start();
    timer.Tick(0.5f);
    EXPECT_FLOAT_EQ(timer.Progress(), 0.25f);
    // Only 1.5 is left, so this overshoots. The rest is reported as 0, not as a negative time, and
    // the further tick adds nothing.
    timer.Tick(1.7f);
    timer.Tick(1);
    EXPECT_EQ(diary.Take(), "start tick(20) tick(15) end tick(0) ");
    EXPECT_TRUE(timer.IsCompleted());
}

TEST(Timer, ARepeatingOneStartsOverWithItsFullTime) {
    Timer timer(2, true);
    TimerDiary diary(timer);
    timer.Start();
    diary.Take();
    // The 0.5 beyond the end is not taken from the next round, which begins with the full 2.
    timer.Tick(2.5f);
    EXPECT_EQ(diary.Take(), "end start tick(20) tick(20) ");
    EXPECT_FLOAT_EQ(timer.TimeLeft(), 2);
}

TEST(Timer, ResumeBringsBackOnlyWhatRan) {
    Timer timer(2);
    timer.Start();
    timer.Tick(0.5f);
    timer.Pause();
    timer.Pause();  // losing the focus and going to the background both pause
    timer.Tick(1);
    // The second pause must not make the timer forget that it was running before the first.
    timer.Resume();
    EXPECT_TRUE(timer.IsRunning());
    EXPECT_FLOAT_EQ(timer.TimeLeft(), 1.5f);
    timer.Stop();
    timer.Resume();
    EXPECT_FALSE(timer.IsRunning());
    EXPECT_FLOAT_EQ(timer.TimeLeft(), 2);
}

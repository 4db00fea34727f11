#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

namespace {

struct Diary : RoutineOwner {
    std::string lines;
    Routine Inner() {
        lines += "b";
        co_await NextFrame();
        lines += "c";
    }
    Routine Outer() {
        lines += "a";
        AWAIT(Inner());
        lines += "d";
        AWAIT(Seconds(0.1));
        lines += "e";
    }
    Routine Fails() {
        co_await NextFrame();
        throw std::runtime_error("tripped");
    }
    Routine Catches() {
        try {
            AWAIT(Fails());
        } catch (const std::runtime_error&) {
            lines += "!";
        }
    }
    Routine Asks(Completion<int> answer) {
        AWAIT_VALUE(const int value, answer);
        lines += std::to_string(value);
    }
};

}  // namespace

TEST(Routine, ByHandANestedOneStartsInTheNextCall) {
    Diary diary;
    Routine routine = diary.Outer();
    const char* expected[] = {"a", "ab", "abcd", "abcde"};
    for (const char* lines : expected) {
        routine.Step();
        EXPECT_EQ(diary.lines, lines);
    }
    EXPECT_TRUE(routine.Ended());
}

TEST(Routine, RunsToItsFirstWaitAtOnceThenWithTheFrames) {
    PlayWorld world;
    Diary diary;
    const RoutineHandle handle = StartTask(nullptr, diary.Outer());
    EXPECT_EQ(diary.lines, "ab");
    world.Frames(1);
    EXPECT_EQ(diary.lines, "abcd");
    Time::SetScale(0);
    world.Run(1);
    EXPECT_EQ(diary.lines, "abcd") << "scaled seconds stand still with the time scale";
    Time::SetScale(1);
    world.Run(0.2);
    EXPECT_EQ(diary.lines, "abcde");
    EXPECT_FALSE(handle.Running());
}

TEST(Routine, FaultsTravelThroughParentsAndEndOnlyTheirOwn) {
    PlayWorld world;
    Diary diary;
    StartTask(nullptr, diary.Catches());
    StartTask(nullptr, diary.Fails());
    world.Frames(2);
    EXPECT_EQ(diary.lines, "!");
    EXPECT_TRUE(world.Logged("tripped"));
}

TEST(Routine, AnAnswerThatIsThereGoesOnInTheSameCall) {
    PlayWorld world;
    Diary diary;
    Completion<int> late, there;
    there.Set(7);
    StartTask(nullptr, diary.Asks(late));
    StartTask(nullptr, diary.Asks(there));
    EXPECT_EQ(diary.lines, "7");
    late.Set(3);
    world.Frames(1);
    EXPECT_EQ(diary.lines, "73");
}

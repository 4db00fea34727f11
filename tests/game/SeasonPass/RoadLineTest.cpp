#include "game/SeasonPass/RoadLine.h"

#include <gtest/gtest.h>

TEST(RoadLine, MarksStandAtEqualStepsWhateverTheyCost) {
    const RoadLine line({100, 200, 400});
    struct Row {
        float score, place;
    };
    for (const Row& row :
         {Row{-5, 0}, Row{0, 0}, Row{100, 1 / 3.0f}, Row{150, 0.5f}, Row{300, 5 / 6.0f}, Row{400, 1}, Row{900, 1}})
        EXPECT_FLOAT_EQ(line.GetBarPos(row.score), row.place) << row.score;
}

TEST(RoadLine, StopsAtAMarkAndSaysOnceThatItHasArrived) {
    RoadLine line({100, 200, 400});
    line.SetTarget(250, 200);
    int arrivals = 0;
    for (int i = 0; i < 1000; ++i) arrivals += line.Run(0.02f, 4);
    EXPECT_EQ(line.ShowScore(), 200) << "the pet there was not taken yet";
    EXPECT_EQ(arrivals, 1);
    line.SetTarget(250, 400);
    EXPECT_TRUE(line.IsRising());
    for (int i = 0; i < 1000; ++i) arrivals += line.Run(0.02f, 4);
    EXPECT_EQ(line.ShowScore(), 250);
    EXPECT_EQ(arrivals, 2);
}

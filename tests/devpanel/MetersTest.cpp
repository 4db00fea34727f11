/*
 * Tests what the panel measures: the scale and labels of charts, frame rates and frame times, the
 * system report, and the overlays that are kept in the preferences. Most frames get their length
 * from the test, so the expected rates can be worked out by hand. Where real time matters, a
 * component sleeps during its frame. For the overlays, one panel is closed before the test reads
 * what it has saved.
 */
#include <gtest/gtest.h>

#include <thread>

#include "devpanel/Performance/StandardSystemInformationService.h"
#include "devpanel/Widgets/ChartWidget.h"
#include "devpanel/Widgets/FramesChartWidget.h"
#include "engine/platform/Window.h"
#include "tests/devpanel/PanelWorld.h"

using namespace Probeway::DevPanel;
using namespace Module::General::Analytics::Performance;

TEST(Charts, FillTheirHeightAndSayWhatItMeans) {
    PanelWorld world;
    world.menu->BeginGroup("Analytics");
    const Ref<ChartWidget> chart = ChartWidget::Create(*world.menu, "Chart");
    const auto labels = [&] { return chart->minValue + " " + chart->midValue + " " + chart->maxValue; };
    EXPECT_EQ(chart->NormalizeData({0, 5, 10}), (std::vector<float>{0, 0.5f, 1}));
    // Equal values have no range to divide by. The top is then set one above them, so the labels
    // run from 3 to 4 and each value lies at the bottom.
    EXPECT_EQ(chart->NormalizeData({3, 3, 3}), (std::vector<float>{0, 0, 0}));
    EXPECT_EQ(labels(), "3 3.5 4");
    // A value that is not a number counts as 0. That makes the range 0 to 4, so 1 becomes 0.25.
    EXPECT_EQ(chart->NormalizeData({1, std::nanf(""), 4}), (std::vector<float>{0.25f, 0, 1}));
    chart->NormalizeData({0, 12000});
    EXPECT_EQ(labels(), "0 6,000 12,000");
    chart->RedrawUsingDataSource();
    EXPECT_TRUE(world.Logged("You have to set the data source"));
    // At most two decimals are shown, and no zeros at the end.
    EXPECT_EQ(NumericMetricWidget::PrepareValue(1.239f), "1.24");
    EXPECT_EQ(NumericMetricWidget::PrepareValue(2.0f), "2");
    EXPECT_EQ(NumericMetricWidget::PrepareValue(42), "42");
}

TEST(Performance, CountsFramesAndForgetsNobodysMedian) {
    PlayWorld world;
    FpsMetrics fps;
    EXPECT_EQ(fps.FpsMedianTotal(), 0);
    // Rates are cut to whole numbers, so 29.9 counts as 29. Lengths of exactly 1/30 could fall on
    // either side of 30.
    for (const float seconds : {1 / 29.9f, 1 / 29.9f, 1 / 59.9f}) Frame::Run(seconds), fps.Sample();
    Time::SetScale(0);
    world.Frames(1);
    fps.Sample();
    Time::SetScale(1);
    EXPECT_EQ(fps.Fps.ToString(), "FPS: [29, 29, 59]") << "a frame without time is none";
    EXPECT_EQ(fps.FpsMedianTotal(), 29);
    // From the cut rates: 29, 29 and 59 make 117, and a third of that is 39.
    EXPECT_NEAR(fps.AverageFPS(), 39, 0.01f);
    // With the first three this makes 64 counted frames. The list of rates keeps the newest 60,
    // while the longest time still comes from the slow frames at the start.
    for (int i = 0; i < 61; ++i) world.Frames(1), fps.Sample();
    EXPECT_EQ(fps.Fps.Count(), 60);
    ASSERT_EQ(fps.MaxDeltaTimes.Count(), 1);
    EXPECT_NEAR(fps.MaxDeltaTimes.Front(), 1 / 29.9f, 0.001f);
}

namespace {
class PaperSloth final : public Component {
public:
    void OnFrame() override { std::this_thread::sleep_for(std::chrono::milliseconds(150)); }
};
REGISTER(PaperSloth)
}  // namespace

TEST(Performance, TellsHowLongAFrameTookThatWasTooLongForTheGame) {
    PlayWorld world;
    Entity::New("Sloth")->Add<PaperSloth>();
    FrameProfiler frames;
    // The sleep makes this frame take at least 0.15 seconds of real time, and the profiler must
    // report that, whatever length the game itself counts.
    Frame::Run(0.15f);
    frames.Sample();
    EXPECT_GE(frames.LastFrameTime(), 0.15f);
}

TEST(SystemInformation, StandsInColumns) {
    // A live entry is asked for its value when the text is made. One that throws shows the error
    // in its place and does not spoil the other rows.
    const auto failing = []() -> InfoEntry::Info { throw std::runtime_error("no"); };
    // Values begin after nine characters, tags not counted: \"A: \" gets six more spaces and
    // \"Four: \" three.
    EXPECT_EQ(StandardSystemInformationService::InfoBlockToString(
                  {InfoEntry::Create("A", true), InfoEntry::CreateLive("Four", failing)}, "#BCBCBC", "+", "-"),
              "<color=#BCBCBC>A: </color>      +\n<color=#BCBCBC>Four: </color>   Error (std::runtime_error)");
    const StandardSystemInformationService service;
    EXPECT_FALSE(service.CreateReport(false).at("System").contains("Device Name"));
    EXPECT_TRUE(service.CreateReport(true).at("System").contains("Device Name"));

    Window window({.width = 160, .height = 90, .isHidden = true});
    // Makes a new report each time, since an earlier one would not show the change.
    const auto fullScreen = [&] { return service.CreateReport(false).at("Display").at("Fullscreen"); };
    EXPECT_EQ(fullScreen(), InfoEntry::Info(false));
    window.ToggleFullScreen();
    EXPECT_EQ(fullScreen(), InfoEntry::Info(true));
}

TEST(Overlays, ComeBackWhereTheyWereAndBeginAnewWhenThatIsDamaged) {
    using Data = SystemMetricWidget::Data;
    // The panel must start in spite of this and replace it with a proper save.
    Preferences::SetString("SystemMetricWidget", "{broken");
    {
        // The world ends with this block, so the data below is what a closed panel has left
        // behind.
        PanelWorld world;
        world.Play(
            "panel set \"Enable Performance\" on\npanel set \"Overlay FPS/Size\" 2.5\n"
            "panel set \"Overlay FPS/Drag\" on\npanel close");
        world.Play("drag 1000 690 700 390 0.1");  // its corner to the middle
    }
    const Data saved = OverlaySaveData<Data>::Load("SystemMetricWidget")->Get();
    EXPECT_FLOAT_EQ(saved.SizeFactor, 2.5f);
    EXPECT_TRUE(saved.IsDrag);
    EXPECT_FALSE(saved.IsFirstSave);
    EXPECT_LT(saved.Position.x, 600);
    EXPECT_NEAR(saved.Position.y, -75, 5);

    Preferences::SetString("SystemMetricWidget", "{broken");
    EXPECT_TRUE(OverlaySaveData<Data>::Load("SystemMetricWidget")->Get().IsFirstSave);
    // The colour follows the amount of memory: red at 2048, yellow at 3000 and green at 3049, so
    // the last change lies between 3000 and 3049.
    for (const auto& [memory, color] : {std::pair(2048, "FF0000"), {3000, "FFEB04"}, {3049, "00FF00"}})
        EXPECT_NE(SystemMetricWidget::MemoryText(memory).find(color), std::string::npos) << memory;
}

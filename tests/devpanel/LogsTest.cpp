/*
 * Tests the log console from its parts up to the whole: the buffer, the cutting of long records,
 * the list of rows, the command line, and then the widget in a panel. The parts are called
 * directly and need no scene. Only the widget's test builds a world, to which it sends lines from
 * several threads, commands and keys.
 */
#include <gtest/gtest.h>

#include <deque>
#include <thread>

#include "devpanel/Logs/LogsWidget.h"
#include "tests/devpanel/PanelWorld.h"

using namespace Probeway::DevPanel;

TEST(DynamicCircularBuffer, IsAQueueThatGrows) {
    engine::RandomSource chance(5);
    // Starts without any room, so the very first Add must make it grow.
    DynamicCircularBuffer<int> buffer(0);
    std::deque<int> expected;
    for (int i = 0; i < 3000; ++i) {
        // For an empty buffer the bound falls to 2, which leaves only adding, since there is
        // nothing to remove. The fixed seed repeats the same steps on each run.
        const int what = chance.Range(0, expected.empty() ? 2 : 4);
        if (what < 2) buffer.Add(i), expected.push_back(i);
        if (what == 2) {
            EXPECT_EQ(buffer.RemoveFirst(), expected.front());
            expected.pop_front();
        }
        if (what == 3) {
            EXPECT_EQ(buffer.RemoveLast(), expected.back());
            expected.pop_back();
        }
        ASSERT_EQ(buffer.Count(), int(expected.size()));
        // Compares everything after each step, so a mistake shows at the step that made it, not
        // when the element is removed much later.
        for (size_t k = 0; k < expected.size(); ++k) ASSERT_EQ(buffer[int(k)], expected[k]) << "step " << i;
    }
}

TEST(LogRecord, IsCutWhereItIsLongest) {
    // The longer part gives way first: 9000 and 3000 are 2000 too many, so the text shrinks to
    // 7000 and the trace stays. Equal parts share the loss, and a sum of exactly 10000 is left
    // alone.
    const struct {
        int text, trace, textLeft, traceLeft;
    } rows[] = {
        {9000, 3000, 7000, 3000}, {1000, 12000, 1000, 9000}, {6000, 6000, 5000, 5000},
        {20000, 0, 10000, 0},     {5000, 5000, 5000, 5000},
    };
    for (const auto& row : rows) {
        LogRecord record{std::string(size_t(row.text), 'a'), std::string(size_t(row.trace), 'b')};
        record.Cut(10000);
        EXPECT_EQ(int(record.text.size()), row.textLeft) << row.text << " and " << row.trace;
        EXPECT_EQ(int(record.stackTrace.size()), row.traceLeft) << row.text << " and " << row.trace;
    }
    // The mark takes 11 of the 13 bytes. The 2 that are left would hold 'a' and half of the next
    // letter, which has two bytes in UTF-8, so only 'a' stays.
    LogRecord cyrillic{"aя" + std::string(40, 'x'), ""};
    cyrillic.Cut(13);
    EXPECT_EQ(cyrillic.text, "a<truncated>") << "the second letter would be cut in its middle";
}

TEST(LogList, ShowsWhatFilterSearchAndCollapseLeaveOver) {
    LogList logs;
    const auto add = [&](const char* text, LogRecord::Type type) { return logs.Add({text, "", type}); };
    const auto shown = [&] {
        std::string rows;
        for (int i = 0; i < logs.RowCount(); ++i) rows += logs.Row(i).record.text + " ";
        return rows;
    };
    for (int i = 0; i < 3; ++i) {
        add("hiss", LogRecord::Type::Error);
        add("Мурр", LogRecord::Type::Info);
    }
    add("yawn", LogRecord::Type::Warning);
    EXPECT_EQ(shown(), "hiss Мурр hiss Мурр hiss Мурр yawn ");
    // Equal records share a row even when others came between them, and the row stands where the
    // first one was.
    logs.SetCollapse(true);
    EXPECT_EQ(shown(), "hiss Мурр yawn ");
    EXPECT_EQ(logs.Row(0).count, 3);
    logs.ToggleFilter(LogList::Error);
    EXPECT_EQ(shown(), "Мурр yawn ");
    // Add returns the row that the record went to. With the errors hidden, \"yawn\" is in row 1,
    // and a record that the filter hides gives -1.
    EXPECT_EQ(add("yawn", LogRecord::Type::Warning), 1) << "a repeat stays in its row";
    EXPECT_EQ(add("hiss", LogRecord::Type::Error), -1);
    // Neither the spaces around the words nor upper and lower case matter, also for Cyrillic
    // letters.
    logs.Search(" мУ ");
    EXPECT_EQ(shown(), "Мурр ");
    logs.SetCollapse(false);
    EXPECT_EQ(shown(), "Мурр Мурр Мурр ");
    // A search for nothing but spaces is no search, so the empty list below comes from the three
    // filters alone.
    logs.Search("  ");
    logs.ToggleFilter(LogList::Info);
    logs.ToggleFilter(LogList::Warning);
    EXPECT_EQ(shown(), "");
    // Three from the loop and the one that was hidden: the count does not depend on what is shown.
    EXPECT_EQ(logs.Received(LogList::Error), 4);
    logs.Clear();
    EXPECT_EQ(logs.GetAllLogs(), "");
}

TEST(CommandLine, HelpsAndRemembers) {
    CommandLine line(3);
    EXPECT_EQ(CommandLine::AutoComplete("gra"), "grant");
    EXPECT_EQ(CommandLine::AutoComplete("xyz"), "xyz");
    // The number is the cursor's position. The colour marks the part being typed there: the
    // command's name at 3, and its second argument after \"grant hearts \".
    EXPECT_EQ(line.Suggestions("gra", 3), (std::vector<std::string>{"<color=orange>grant</color> WHAT AMOUNT"}));
    EXPECT_EQ(line.Suggestions("grant hearts ", 13),
              (std::vector<std::string>{"grant WHAT <color=orange>AMOUNT</color>"}));
    EXPECT_TRUE(line.Suggestions("", 0).empty());

    EXPECT_FALSE(line.Older());
    // Of these, b, c and d are kept. Four steps back give d, c, b and b again, because the oldest
    // stays put, and three forward give c, d and d.
    for (const char* text : {"a", "b", "b", "c", "d"}) line.Remember(text);
    std::string heard;
    for (int i = 0; i < 4; ++i) heard += *line.Older();
    for (int i = 0; i < 3; ++i) heard += *line.Newer();
    EXPECT_EQ(heard, "dcbbcdd") << "three are kept, and a repeated one once";
}

TEST(LogsWidget, TakesLinesOfEveryThreadAndCommands) {
    PanelWorld world;
    const Ref<LogsWidget> console = LogsWidget::Instance();
    Log::ToConsole(false);
    std::vector<std::thread> writers;
    for (int i = 0; i < 4; ++i)
        writers.emplace_back([] {
            for (int k = 0; k < 250; ++k) Log::Info("purr");
        });
    for (std::thread& writer : writers) writer.join();
    Log::ToConsole(true);
    world.Play("panel set Console \"say meow\"\nframes 3\nexpect panel Console contains meow");
    // The threads wrote 4 times 250 lines and the command at least one more. Other lines may be
    // among them, so this is a lower bound.
    EXPECT_GE(console->logs.Received(LogList::Info), 1001);

    world.Play("press LogWindow\nframes 2");
    EXPECT_FALSE(console->IsLogWindowVisible());
    world.Play("press LogWindow\nframes 2");
    EXPECT_TRUE(console->IsLogWindowVisible());

    Log::Error("it hurts");
    world.Frames(2);
    const std::string trace = console->logs.Row(console->logs.RowCount() - 1).record.stackTrace;
    // GoogleTest builds the name of a test's class from these two words, so finding it proves that
    // the trace reaches back to the caller.
    EXPECT_NE(trace.find("LogsWidget_TakesLinesOfEveryThreadAndCommands"), std::string::npos);
}

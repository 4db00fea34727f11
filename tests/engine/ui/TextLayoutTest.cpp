/*
 * Checks how text is broken into lines, how marks in angle brackets are read and how the letter
 * size shrinks to fit a room. The tests fill a TextLayout through Set or SetFitting, then read
 * back its lines, width, height or size. Where marks count, hasMarks is switched on before Set
 * lays the text out.
 */
#include "engine/ui/TextLayout.h"

#include <gtest/gtest.h>

#include <string>

using namespace engine;

namespace {

// The text of all lines, separated by '|'.
std::string LinesOf(const TextLayout& layout) {
    std::string text;
    for (const TextLayout::Line& line : layout.Lines()) {
        // An empty line in the middle still adds its bar, so "a\n\nb" reads "a||b".
        if (!text.empty()) text += '|';
        for (int i = line.first; i < line.last; ++i) text += char(layout.Letters()[size_t(i)].sign);
    }
    return text;
}

}  // namespace

TEST(TextLayout, BreaksBalancesAndObeysMarks) {
    const float word = TextWidth("aaaa", 20);
    // A width of 0 sets no limit. Four words in 3.5 word widths need two lines, and they are
    // expected as two and two, not as a full line and a rest.
    const struct Row {
        const char* name;
        const char* text;
        float width;
        const char* lines;
    } rows[] = {
        {"one line without a width", "aaaa aaaa aaaa", 0, "aaaaaaaaaaaa"},
        {"the same number of lines, as short as they can be", "aaaa aaaa aaaa aaaa", 3.5f * word, "aaaaaaaa|aaaaaaaa"},
        {"no last line of one word", "aa aa aa aa aaaaaaaa", 3 * word, "aaaaaa|aaaaaaaaaa"},
        {"a word wider than the line stands alone", "a bbbbbbbbbb a", 2 * word, "a|bbbbbbbbbb|a"},
        {"breaks in the text stay, empty lines too", "a\n\nb", 400, "a||b"},
        {"marks take no room", "<color=#FF0000>a</color> <b>b</b>", 0, "ab"},
        {"a sign that opens no mark is a letter", "1 < 2 > 0", 0, "1<2>0"},
        {"a doubled sign is a letter", "<<b>b<<", 0, "<b>b<"},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        TextLayout layout;
        layout.hasMarks = true;
        layout.Set(row.text, 20, row.width);
        EXPECT_EQ(LinesOf(layout), row.lines);
    }
}

TEST(TextLayout, WhatPlayersTypeIsShownAsTheyTypedIt) {
    const std::string name = "<b>Tom<color=#FF0000>";
    TextLayout layout;
    layout.Set(name, 20);
    EXPECT_EQ(LinesOf(layout), name);
    layout.hasMarks = true;
    layout.Set("<color=#00FF00>" + WithoutMarks(name) + "</color>", 20);
    EXPECT_EQ(LinesOf(layout), name);
}

TEST(TextLayout, FittingTextShrinksUntilItsRoomHoldsIt) {
    TextLayout layout;
    // As wide as the longest word at size 20, so a size near 20 can still do; the check for more
    // than 15 catches shrinking too far.
    const Vec2 room{TextWidth("grandmother's", 20), 70};
    layout.SetFitting("grandmother's garden party", 40, 10, room);
    EXPECT_LE(layout.Width(), room.x + 0.01f);
    EXPECT_LE(layout.Height(), room.y);
    EXPECT_GT(layout.Size(), 15);
    // Sizes come out whole: 15 fits a width measured at 15.5, and 16 does not.
    layout.SetFitting("garden party", 20, 10, {TextWidth("garden party", 15.5f), 70}, true);
    EXPECT_EQ(layout.Size(), 15) << "rather smaller than in two lines";
    EXPECT_EQ(layout.Lines().size(), 1u);
    layout.SetFitting("ab", 40, 10, room);
    EXPECT_EQ(layout.Size(), 40);
}

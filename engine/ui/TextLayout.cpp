/*
 * Turns a text into positioned letters grouped in lines. Read() splits it into words measured at
 * size 1, Break() spreads the words over lines and scales them, and KeepLastWordCompany() may then
 * adjust the last two lines. Set() runs these in that order and may call Break() several times
 * just to count lines. The writing call of Break() changes the letters in place, so it may run
 * once per Read().
 */
#include "engine/ui/TextLayout.h"

#include <algorithm>
#include <cctype>

#include "engine/ui/Fonts.h"

namespace engine {

namespace {

// Skips characters that are not hex digits, such as the "#". Six digits get full opacity, so
// "#FF8000" becomes 0xFF8000FF; a count other than 6 or 8 gives 0, the text's own color.
uint32_t MarkedColor(std::string_view value) {  // "#RRGGBB" or "#RRGGBBAA"
    uint32_t color = 0;
    int digits = 0;
    for (const char c : value) {
        const int digit = c >= '0' && c <= '9'                 ? c - '0'
                          : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10
                                                               : -1;
        if (digit >= 0) color = color << 4 | uint32_t(digit), ++digits;
    }
    return digits == 6 ? color << 8 | 255 : digits == 8 ? color : 0;
}

}  // namespace

// Takes the text literally: marks and spaces at the end count towards the width, unlike in
// TextLayout.
float TextWidth(std::string_view text, float size) {
    const Fonts& fonts = Fonts::Get();
    float width = 0;
    for (const char *at = text.data(), *end = at + text.size(); at < end;) width += fonts.Advance(TakeLetter(at, end));
    return width * size;
}

std::string WithoutMarks(std::string_view text) {
    std::string plain;
    // Doubles each "<", which Read() turns back into one when hasMarks is set: "a<b" becomes
    // "a<<b".
    for (const char letter : text) plain.append(letter == '<' ? 2 : 1, letter);
    return plain;
}

// First places all letters in one long line, for size 1. Break() then moves them to their lines.
void TextLayout::Read(std::string_view text) {
    letters.clear();
    words.clear();
    const Fonts& fonts = Fonts::Get();
    uint32_t color = 0;
    float x = 0, space = 0;
    bool startsLine = true, isInWord = false;
    for (const char *at = text.data(), *end = at + text.size(); at < end;) {
        if (hasMarks && *at == '<') {
            const std::string_view rest(at, size_t(end - at));
            if (rest.substr(0, 2) == "<<") ++at;  // the second one is taken as a letter
            const size_t close = rest.find('>');
            // A mark needs a closing ">" and a letter or "/" right after the "<", so "<3" stays
            // visible. After "<<" this test fails, as the second sign is "<", and one "<" is read
            // below.
            if (close != rest.npos && close > 1 &&
                (std::isalpha(static_cast<unsigned char>(rest[1])) || rest[1] == '/')) {
                const std::string_view mark = rest.substr(1, close - 1);
                if (mark.substr(0, 6) == "color=") color = MarkedColor(mark.substr(6));
                if (mark == "/color") color = 0;
                at += close + 1;
                continue;
            }
        }
        const char32_t letter = TakeLetter(at, end);
        if (letter == '\r') continue;
        if (letter == '\n' || letter == ' ') {
            if (letter == '\n') {
                // An empty line gets a word without letters, so that Break() still makes a line
                // for it: "a\n\nb" gives three lines. A single line break at the very end adds
                // none.
                if (startsLine && !isInWord) words.push_back({int(letters.size()), int(letters.size()), 0, 0, true});
                startsLine = true;
                space = 0;
            } else {
                space += fonts.Advance(' ');
            }
            isInWord = false;
            continue;
        }
        if (!isInWord) {
            words.push_back({int(letters.size()), int(letters.size()), 0, space, startsLine});
            isInWord = true;
            startsLine = false;
            space = 0;
            // Letters are placed from the start of their word; Break() adds the word's own place
            // in the line.
            x = 0;
        }
        letters.push_back({letter, x, color});
        x += fonts.Advance(letter);
        words.back().last = int(letters.size());
        words.back().width = x;
    }
}

int TextLayout::Break(float width, bool isWriting) {
    int count = 0;
    float x = 0;
    if (isWriting) lines.clear();
    for (size_t i = 0; i < words.size(); ++i) {
        const Word& word = words[i];
        // The small tolerance keeps a word that fits exactly from moving down through rounding. A
        // word wider than the line gets a line of its own and sticks out.
        const bool isNew = i == 0 || word.startsLine || x + word.space + word.width > width + 1e-4f;
        if (isNew) {
            ++count;
            // Spaces are dropped where a line wraps, but kept as an indent after a line break in
            // the text.
            x = word.startsLine && i > 0 ? word.space : 0;
            if (isWriting) lines.push_back({word.first, word.last, 0});
        } else {
            x += word.space;
        }
        if (isWriting) {
            for (int k = word.first; k < word.last; ++k) letters[size_t(k)].x = (letters[size_t(k)].x + x) * size;
            lines.back().last = word.last;
            lines.back().width = (x + word.width) * size;
        }
        x += word.width;
    }
    return count;
}

// When the last line has only one word, moves the word before it down, too, if there is room and the line above stays
// long enough.
void TextLayout::KeepLastWordCompany(float width) {
    if (lines.size() < 2 || words.size() < 4) return;
    Line& last = lines.back();
    Line& above = lines[lines.size() - 2];
    const Word& lonely = words.back();
    const Word& friendly = words[words.size() - 2];
    const Word& remaining = words[words.size() - 3];
    const float step = (friendly.width + lonely.space) * size;
    // Moves a word only if the last line holds just one, no line break precedes that one, and the
    // line above keeps at least two words. So "a b c" over "d" becomes "a b" over "c d". The room
    // is checked against the full width, not the narrower balanced one.
    if (last.first != lonely.first || lonely.startsLine || friendly.first == above.first ||
        remaining.first == above.first || step + last.width > width)
        return;
    const float start = letters[size_t(friendly.first)].x;
    for (int i = friendly.first; i < friendly.last; ++i) letters[size_t(i)].x -= start;
    for (int i = lonely.first; i < lonely.last; ++i) letters[size_t(i)].x += step;
    last.first = friendly.first;
    last.width += step;
    above.last = remaining.last;
    above.width = start - friendly.space * size;
}

void TextLayout::Set(std::string_view text, float newSize, float width, bool isBalanced) {
    size = newSize;
    Read(text);
    // Words are measured at size 1, so the width is divided by the size instead of scaling each
    // word.
    float limit = width > 0 && size > 0 ? width / size : 1e9f;
    if (width > 0 && isBalanced && !words.empty()) {
        const int count = Break(limit, false);
        if (count > 1) {
            float low = 0, high = limit;
            for (const Word& word : words) low = std::max(low, word.width);
            low = std::min(low, high);
            // Searches for the narrowest width that needs no more lines than the full one; `high`
            // is a width known to suffice throughout. Four words of width 4 with spaces of 1 and a
            // limit of 15 would fill lines of 14 and 4; the search ends close to 9, which gives 9
            // and 9.
            for (int step = 0; step < 10; ++step) {
                const float middle = (low + high) / 2;
                (Break(middle, false) > count ? low : high) = middle;
            }
            limit = high;
        }
    }
    Break(limit, true);
    if (width > 0 && isBalanced) KeepLastWordCompany(width);
    widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
}

void TextLayout::SetFitting(std::string_view text, float most, float least, Vec2 space, bool isOneLine) {
    // Tries sizes one unit apart and ends on `least` itself, which is kept even if the text does
    // not fit: 20 down to 17.5 tries 20, 19, 18 and 17.5.
    for (float trial = most;; trial = std::max(least, trial - 1)) {
        Set(text, trial, isOneLine ? 0 : space.x);
        if (trial <= least || (Height() <= space.y && widest <= space.x)) return;
    }
}

}  // namespace engine

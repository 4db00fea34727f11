#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// A text broken into lines. Without `hasMarks` every letter is shown as it is, so that players can type anything. Keep
/// the object and set new texts: it then uses its memory again.
class TextLayout {
public:
    /// Obeys <color=#RRGGBB[AA]>...</color> and leaves out other marks such as <b>; "<<" is a plain "<".
    bool hasMarks = false;

    struct Letter {
        char32_t sign;
        float x;         // from the line's start
        uint32_t color;  // 0: the text's own; else 0xRRGGBBAA
    };
    struct Line {
        int first = 0, last = 0;  // indices of its letters; `last` is one past the end
        float width = 0;
    };

    /// With `width` 0 lines end only at the text's own line breaks. Balanced lines are about equally long, without more
    /// lines than needed, and the last one has more than one word.
    void Set(std::string_view text, float size, float width = 0, bool isBalanced = true);
    /// The largest size from `most` down to `least` at which the text fits.
    void SetFitting(std::string_view text, float most, float least, Vec2 space, bool isOneLine = false);

    float Size() const { return size; }
    float Width() const { return widest; }
    float Height() const { return float(lines.size()) * size * lineHeight; }
    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<Letter>& Letters() const { return letters; }

    static constexpr float lineHeight = 1.3f;  // of letters of size 1

private:
    struct Word {
        int first, last;
        float width;      // without the space after it
        float space;      // width of the space before it
        bool startsLine;  // after a line break
    };
    void Read(std::string_view text);
    /// Returns the number of lines. With `isWriting` it also stores them.
    int Break(float width, bool isWriting);
    void KeepLastWordCompany(float width);

    float size = 0, widest = 0;
    std::vector<Letter> letters;
    std::vector<Word> words;
    std::vector<Line> lines;
};

/// Width of one line, for letters of `size`.
float TextWidth(std::string_view text, float size);

/// Changes a text that comes from players, links or servers so that it can be put into a text with marks: it is shown
/// as it was written.
std::string WithoutMarks(std::string_view text);

}  // namespace engine

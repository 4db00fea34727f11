/*
 * Merges several font files into one ImGui font per size and turns sign names and UTF-8 bytes into
 * letters. The constructor builds a small atlas just to measure with; Atlas() builds the larger
 * one for drawing when it or For() is first called. Both are filled by AddTo(), so measured and
 * drawn letters come from the same files and ranges.
 */
#include "engine/ui/Fonts.h"

#include <cstdio>
#include <cstring>
#include <utility>

#include "engine/ui/ImGuiLetters.h"

namespace engine {

namespace {

// Must rise, because For() returns the first font that is large enough. The first size is also the
// one used for measuring.
constexpr float ATLAS_SIZES[] = {30, 56, 100};

// Latin with its accents, dashes, quotes and money signs.
const ImWchar LATIN[] = {0x20, 0x17f, 0x2010, 0x2026, 0x20a0, 0x20bf, 0x2122, 0x2122, 0x2212, 0x2212, 0};
const ImWchar CYRILLIC[] = {0x400, 0x45f, 0x490, 0x491, 0x2116, 0x2116, 0};
// Pairs of first and last letter, ended by 0. The code of a new sign must lie in one of these
// pairs: UP, DOWN and THROW (0xf062 to 0xf064) come in through 0xf060 to 0xf064.
const ImWchar SIGNS[] = {0xf001, 0xf001, 0xf004, 0xf005, 0xf00c, 0xf00d, 0xf023, 0xf023, 0xf028, 0xf028,
                         0xf040, 0xf040, 0xf053, 0xf054, 0xf060, 0xf064, 0xf067, 0xf067, 0xf06e, 0xf06e,
                         0xf0ac, 0xf0ac, 0xf118, 0xf118, 0xf164, 0xf164, 0xf1b0, 0xf1b0, 0};

struct FontFile {
    const char* path;
    const ImWchar* letters;
    float scale;
};
const FontFile FONT_FILES[] = {
    {"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf", LATIN, 1},
    {"/usr/share/fonts/truetype/nanum/NanumSquareRoundB.ttf", CYRILLIC, 0.9f},
    {"/usr/share/fonts/truetype/font-awesome/fontawesome-webfont.ttf", SIGNS, 0.9f},
};

// Asked before ImGui gets the path, because ImGui asserts when it cannot open a font file.
bool CanRead(const char* path) {
    std::FILE* file = std::fopen(path, "rb");
    if (file) std::fclose(file);
    return file != nullptr;
}

}  // namespace

Fonts& Fonts::Get() {
    static Fonts fonts;
    return fonts;
}

ImFont* Fonts::AddTo(ImFontAtlas& atlas, float size, const unsigned short* signs) {
    ImFont* font = nullptr;
    for (const FontFile& file : FONT_FILES) {
        if (!CanRead(file.path)) continue;
        ImFontConfig config;
        // The first readable file starts the font and later ones are merged into it, so a missing
        // first file just lets the next one take its place.
        config.MergeMode = font != nullptr;
        config.OversampleH = size > 40 ? 1 : 2;
        config.PixelSnapH = false;
        font = atlas.AddFontFromFileTTF(file.path, size * file.scale, &config,
                                        signs && file.letters == SIGNS ? signs : file.letters);
    }
    if (font) return font;
    std::fprintf(stderr, "[Interface] The fonts are not installed; texts come out in a plain one\n");
    return atlas.AddFontDefault();
}

Fonts::Fonts() : small(new ImFontAtlas) {
    small->Flags |= ImFontAtlasFlags_NoMouseCursors | ImFontAtlasFlags_NoBakedLines;
    AddTo(*small, ATLAS_SIZES[0]);
    small->Build();
#if IMGUI_VERSION_NUM < 19200
    small->ClearTexData();
    small->ClearInputData();
#endif
}

float Fonts::Advance(char32_t letter) const {
    ImFont& font = *small->Fonts[0];
    // ImWchar may have only 16 bits and would cut 0x1f600 down to 0xf600, so larger letters are
    // measured as U+FFFD. An advance of 15 at size 30 gives 0.5.
    return LettersOf(font).GetCharAdvance(ImWchar(letter < 0x10000 ? letter : 0xfffd)) / SizeOf(font);
}

ImFontAtlas* Fonts::Atlas() {
    if (!atlas) {
        atlas = new ImFontAtlas;
        atlas->Flags |= ImFontAtlasFlags_NoMouseCursors;
        for (const float size : ATLAS_SIZES) AddTo(*atlas, size);
        atlas->Build();
#if IMGUI_VERSION_NUM >= 19200
        for (ImFont* font : atlas->Fonts)
            font->Flags |= ImFontFlags_NoLoadGlyphs;  // loading letters while we paint could change the texture
#endif
    }
    return atlas;
}

ImFont* Fonts::For(float pixels) {
    ImFontAtlas& all = *Atlas();
    for (ImFont* font : all.Fonts)
        if (SizeOf(*font) >= pixels) return font;
    return all.Fonts.back();
}

const char* SignOf(const char* name, int length) {
    static const std::pair<const char*, const char*> signs[] = {
        {"back", sign::BACK},   {"forward", sign::FORWARD}, {"tick", sign::TICK},   {"cross", sign::CROSS},
        {"lock", sign::LOCK},   {"plus", sign::PLUS},       {"paw", sign::PAW},     {"eye", sign::EYE},
        {"down", sign::DOWN},   {"up", sign::UP},           {"throw", sign::THROW}, {"smile", sign::SMILE},
        {"like", sign::LIKE},   {"heart", sign::HEART},     {"star", sign::STAR},   {"sound", sign::SOUND},
        {"music", sign::MUSIC}, {"world", sign::WORLD},     {"pen", sign::PEN},
    };
    // At least one character must follow "sign_". For "sign_paw" the length is 8, so only words of
    // 3 letters are compared, and a mere beginning such as "sign_pa" finds nothing.
    if (length < 6 || std::strncmp(name, "sign_", 5) != 0) return nullptr;
    for (const auto& [word, text] : signs)
        if (int(std::strlen(word)) == length - 5 && std::strncmp(name + 5, word, size_t(length - 5)) == 0) return text;
    return nullptr;
}

char32_t TakeLetter(const char*& at, const char* end) {
    const auto byte = [&](int i) { return static_cast<unsigned char>(at[i]); };
    // Needs at < end, as the first byte is read unchecked. 0xc3 0xa9 gives extra = 1, then 3 << 6
    // | 0x29 = 0xe9.
    const unsigned first = byte(0);
    const int extra = first < 0x80 ? 0 : first >> 5 == 6 ? 1 : first >> 4 == 14 ? 2 : first >> 3 == 30 ? 3 : -1;
    char32_t letter = extra == 0 ? first : extra > 0 ? first & (0x3fu >> extra) : 0xfffd;
    int length = 1;
    for (; length <= extra; ++length) {
        // The byte that does not fit is left for the next call: 0xe2 0x82 0x41 gives U+FFFD for
        // two bytes, then "A".
        if (at + length >= end || byte(length) >> 6 != 2) {
            letter = 0xfffd;
            break;
        }
        letter = letter << 6 | (byte(length) & 0x3f);
    }
    at += length;
    return letter;
}

}  // namespace engine

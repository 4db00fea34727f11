#pragma once
#include <cstdint>

struct ImFontAtlas;
struct ImFont;

namespace engine {

/// The interface's letters and signs. Texts can be measured without a window, with the same results on all machines.
class Fonts {
public:
    static Fonts& Get();

    /// The distance from this letter to the next, for letters of size 1.
    float Advance(char32_t letter) const;

    /// The atlas for drawing, with letters of several sizes; made at the first call.
    ImFontAtlas* Atlas();
    /// The smallest font that is at least `pixels` high, else the largest.
    ImFont* For(float pixels);

    /// Adds the interface's letters to another atlas. `signs` replaces the usual signs: pairs of a first and a last
    /// one, then 0.
    static ImFont* AddTo(ImFontAtlas& atlas, float size, const unsigned short* signs = nullptr);

private:
    Fonts();

    ImFontAtlas* small;  // only for measuring: one size, made in a few milliseconds
    ImFontAtlas* atlas = nullptr;
};

/// Small one-coloured symbols that are written into texts like letters. Things that have a model are shown by a picture
/// of it instead.
namespace sign {
inline constexpr const char* BACK = "\uf053";
inline constexpr const char* FORWARD = "\uf054";
inline constexpr const char* TICK = "\uf00c";
inline constexpr const char* CROSS = "\uf00d";
inline constexpr const char* LOCK = "\uf023";
inline constexpr const char* PLUS = "\uf067";
inline constexpr const char* PAW = "\uf1b0";
inline constexpr const char* EYE = "\uf06e";
inline constexpr const char* DOWN = "\uf063";
inline constexpr const char* UP = "\uf062";
inline constexpr const char* THROW = "\uf064";
inline constexpr const char* SMILE = "\uf118";
inline constexpr const char* LIKE = "\uf164";
inline constexpr const char* HEART = "\uf004";
inline constexpr const char* STAR = "\uf005";
inline constexpr const char* SOUND = "\uf028";
inline constexpr const char* MUSIC = "\uf001";
inline constexpr const char* WORLD = "\uf0ac";
inline constexpr const char* PEN = "\uf040";
}  // namespace sign

/// The sign of a picture name such as "sign_paw"; null when it names no sign.
const char* SignOf(const char* name, int length);

/// Takes the next letter off the text's front; damaged bytes become U+FFFD.
char32_t TakeLetter(const char*& at, const char* end);

}  // namespace engine

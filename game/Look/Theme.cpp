/*
 * Reads the palette once, at the first Get, into one list of names and colours, and sorts it.
 * Buttons, wishes and the common fields are then filled from that list through Find, a binary
 * search, so the sort has to come before them. Afterwards other code reads the fields or asks Find
 * by name.
 */
#include "game/Look/Theme.h"

#include <algorithm>
#include <cctype>

#include "engine/render/LookFile.h"

namespace {

// Skips the first character and gathers hex digits. "#FFF6FA" has 7 characters, so its 0xFFF6FA
// becomes 0xFFF6FAFF, opaque; only 9 characters bring their own alpha.
Color ThemeHex(std::string_view hex) {
    const bool hasAlpha = hex.size() == 9;
    unsigned value = 0;
    for (const char c : hex.substr(1))
        value = value * 16 + unsigned(c >= 'a' ? c - 'a' + 10 : c >= 'A' ? c - 'A' + 10 : c - '0');
    if (!hasAlpha) value = value << 8 | 255;
    const auto channel = [value](int shift) { return float(value >> shift & 255) / 255; };
    return {channel(24), channel(16), channel(8), channel(0)};
}

}  // namespace

const Theme& Theme::Get() {
    static const Theme theme;
    return theme;
}

Theme::Theme() {
    const Node json = ReadLookFile("palette.json");
    // A name already taken is passed over, so "ui" wins over "colors".
    for (const char* section : {"ui", "colors"})
        for (const auto& [name, hex] : json[section].Entries())
            if (std::none_of(colors.begin(), colors.end(), [&name = name](const auto& c) { return c.first == name; }))
                colors.emplace_back(name, ThemeHex(hex.AsString()));
    std::sort(colors.begin(), colors.end(), [](const auto& a, const auto& b) { return a.first < b.first; });

    for (const EnumEntry& kind : EnumEntries<ButtonKind>()) {
        // Go gives "b_Go", then "b_go", with "b_go_hi" above and "b_go_lip" as its lip.
        std::string name = "b_" + std::string(kind.name);
        name[2] = char(std::tolower(name[2]));
        kinds[kind.value] = {Find(name + "_hi"), Find(name), Find(name + "_lip")};
    }
    for (int i = 0; i < 5; ++i) wishes[i] = Find("wish" + std::to_string(i + 1));
    const std::pair<Color*, const char*> common[] = {
        // clang-format off
        {&ink, "ink"},          {&text, "text"},          {&textSoft, "text_soft"}, {&white, "white"},
        {&panel, "panel"},      {&panelLow, "panel_low"}, {&panelLip, "panel_lip"}, {&card, "card"},
        {&cardRow, "card_row"}, {&line, "line"},          {&hud, "hud"},            {&lock, "lock"},
        {&title, "title"},      {&titleTop, "title_hi"},  {&titleLip, "title_lip"}, {&ear, "ear_in"},
        {&alert, "alert"},      {&ray, "ray"},            {&heart, "heart"},        {&ticket, "ticket"},
        // clang-format on
    };
    for (const auto& [color, name] : common) *color = Find(name);
}

Color Theme::Find(std::string_view name) const {
    if (name.size() >= 7 && name[0] == '#') return ThemeHex(name);
    const auto found =
        std::lower_bound(colors.begin(), colors.end(), name,
                         [](const auto& color, std::string_view wanted) { return color.first < wanted; });
    // lower_bound stops at the first name not less than the wanted one, which may be another name,
    // hence the comparison.
    return found != colors.end() && found->first == name ? found->second : Color{0.23f, 0.15f, 0.26f, 1};
}

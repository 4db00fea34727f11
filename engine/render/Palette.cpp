/*
 * Loads the palette file once and answers look-ups of colours, coats, materials and lights by
 * name. The constructor fills plain lists in file order; they are searched from the front and do
 * not change afterwards, so pointers and references into them stay valid. Entries of coats and
 * defaults are kept as text and resolved at each call of Find(). Unknown names lead to a fallback
 * value, except that FindSet() gives null.
 */
#include "engine/render/Palette.h"

#include <cmath>

#include "engine/content/Content.h"
#include "engine/render/LookFile.h"

namespace engine {

namespace {

// The first character is skipped unread, as the '#'. "#FF8000" gives 1, 128 / 255 and 0; empty
// text gives black. Alpha is 1 in each case.
Color ColorFromHex(std::string_view hex) {
    unsigned value = 0;
    for (const char c : hex.substr(hex.empty() ? 0 : 1))
        value = value * 16 + (c >= 'a' ? c - 'a' + 10 : c >= 'A' ? c - 'A' + 10 : c - '0');
    return {float(value >> 16 & 255) / 255, float(value >> 8 & 255) / 255, float(value & 255) / 255, 1};
}

// Null when nothing matches; of two entries with one name, the earlier wins.
template <class List> auto FindNamed(const List& list, std::string_view name) -> decltype(&list[0]) {
    for (const auto& entry : list)
        if (entry.name == name) return &entry;
    return nullptr;
}

template <class List> auto FindPair(const List& list, std::string_view name) -> decltype(&list[0].second) {
    for (const auto& entry : list)
        if (entry.first == name) return &entry.second;
    return nullptr;
}

}  // namespace

// Takes 2.2 as the gamma and drops alpha: 0.5 becomes about 0.22.
Vec3 ToLinear(Color c) { return {std::pow(c.r, 2.2f), std::pow(c.g, 2.2f), std::pow(c.b, 2.2f)}; }

const Palette& Palette::Get() {
    static const Palette palette;
    return palette;
}

Palette::Palette() {
    const Node file = ReadLookFile("palette.json");
    for (const auto& [name, hex] : file["colors"].Entries()) colors.emplace_back(name, ColorFromHex(hex.AsString()));
    for (const auto& [name, hex] : file["defaults"].Entries()) defaults.emplace_back(name, hex.AsString());
    // "sets" lists the sections that hold coats, and each section is then read under its own name.
    for (const std::string& kind : LookNames(file["sets"])) {
        for (const auto& [name, entries] : file[kind].Entries()) {
            ColorSet set{name, entries["pattern"].AsString(), kind, {}};
            for (const auto& [key, value] : entries.Entries())
                if (key != "pattern") set.colors.emplace_back(key, value.AsString());
            sets.push_back(std::move(set));
        }
    }
    for (const auto& [name, m] : file["materials"].Entries())
        materials.push_back({name, m["wrap"].AsFloat(), m["gloss"].AsFloat(), m["shine"].AsFloat(20),
                             m["sheen"].AsFloat(), m["rim"].AsFloat(), m["glow"].AsFloat(), m["alpha"].AsFloat(1),
                             m["kind"].AsInt() == 1, m["edge"].AsBool(true)});
    if (materials.empty()) {
        Content::Report("look/palette.json", file["materials"].line, "the palette has no materials");
        // A default entry keeps index 0 valid, which MaterialIndex() returns for unknown names.
        materials.emplace_back();
    }
    for (const auto& [name, l] : file["lights"].Entries()) {
        const auto linear = [&l = l](const char* key) { return ToLinear(ColorFromHex(l[key].AsString())); };
        LightSetup light;
        light.name = name;
        light.background = linear("background");
        // Power multiplies the linear value: 0.5 with power 2 gives about 0.44, not 1.
        light.sun = linear("sun") * l["sun_power"].AsFloat();
        // toSun is the opposite of the file's direction, at length 1: (0, -1, 0) becomes (0, 1,
        // 0).
        light.toSun = -Normalized(LookVec3(l["sun_dir"]));
        light.sky = linear("sky") * l["sky_power"].AsFloat();
        light.ground = linear("ground") * l["ground_power"].AsFloat();
        light.fill = linear("fill");
        // Kept apart: unlike sun, sky and ground, the fill colour is not multiplied by its power
        // here.
        light.fillPower = l["fill_power"].AsFloat();
        light.rim = linear("rim");
        light.fog = linear("fog");
        light.fogStart = l["fog_start"].AsFloat(50);
        light.fogEnd = l["fog_end"].AsFloat(90);
        light.fogMost = l["fog_max"].AsFloat();
        light.sunBlur = l["shadow_soft"].AsFloat(0.05f);
        light.skyBlur = l["sky_soft"].AsFloat(0.2f);
        light.skyOcclusion = l["sky_occlusion"].AsFloat();
        light.exposure = l["exposure"].AsFloat(1);
        lights.push_back(std::move(light));
    }
    if (lights.empty()) {
        Content::Report("look/palette.json", file["lights"].line, "the palette has no lights");
        // Light() returns lights.front() for unknown names, so the list must not be empty.
        lights.emplace_back();
    }
    outlineWidth = file["outline_width"].AsFloat(outlineWidth);
}

Color Palette::Find(std::string_view name, const ColorSet* set) const {
    // Entries of a set may lead on to others ("lid" is "$fur"), never in a circle of more than a few.
    for (int step = 0; step < 6 && !name.empty(); ++step) {
        if (name[0] == '#') return ColorFromHex(name);
        if (name[0] != '$') {
            const Color* color = FindPair(colors, name);
            return color ? *color : Color{1, 0, 1, 1};
        }
        // The coat goes before the defaults. With "lid" as "$fur" in the coat and "fur" as
        // "#804020" in the defaults, "$lid" takes three steps to reach its colour.
        const std::string* next = set ? FindPair(set->colors, name.substr(1)) : nullptr;
        if (!next) next = FindPair(defaults, name.substr(1));
        if (!next) break;
        name = *next;
    }
    // Magenta is the answer to an empty name, an unknown $name or a chain longer than six steps.
    return {1, 0, 1, 1};
}

const ColorSet* Palette::FindSet(std::string_view name) const { return FindNamed(sets, name); }

std::vector<std::string> Palette::SetNames() const {
    std::vector<std::string> names;
    for (const ColorSet& set : sets) names.push_back(set.name);
    return names;
}

int Palette::MaterialIndex(std::string_view name) const {
    const SurfaceMaterial* found = FindNamed(materials, name);
    return found ? int(found - materials.data()) : 0;
}

const LightSetup& Palette::Light(std::string_view name) const {
    const LightSetup* found = FindNamed(lights, name);
    return found ? *found : lights.front();
}

}  // namespace engine

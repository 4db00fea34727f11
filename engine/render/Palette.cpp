#include "engine/render/Palette.h"

#include <cmath>

#include "engine/render/LookFile.h"

namespace engine {

namespace {

Color ColorFromHex(std::string_view hex) {
    unsigned value = 0;
    for (const char c : hex.substr(hex.empty() ? 0 : 1))
        value = value * 16 + (c >= 'a' ? c - 'a' + 10 : c >= 'A' ? c - 'A' + 10 : c - '0');
    return {float(value >> 16 & 255) / 255, float(value >> 8 & 255) / 255, float(value & 255) / 255, 1};
}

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

Vec3 ToLinear(Color c) { return {std::pow(c.r, 2.2f), std::pow(c.g, 2.2f), std::pow(c.b, 2.2f)}; }

const Palette& Palette::Get() {
    static const Palette palette;
    return palette;
}

Palette::Palette() {
    const LookJson file = ReadLookFile("palette.json");
    for (const auto& [name, hex] : file.at("colors").items())
        colors.emplace_back(name, ColorFromHex(hex.get<std::string>()));
    for (const auto& [name, hex] : file.at("defaults").items()) defaults.emplace_back(name, hex.get<std::string>());
    for (const auto& [group, names] : file.at("coats").items())
        coats.emplace_back(group, names.get<std::vector<std::string>>());
    for (const std::string kind : {"furs", "outfits"}) {
        for (const auto& [name, entries] : file.at(kind).items()) {
            ColorSet set{name, entries.value("pattern", ""), kind == "outfits", {}};
            for (const auto& [key, value] : entries.items())
                if (key != "pattern") set.colors.emplace_back(key, value.get<std::string>());
            sets.push_back(std::move(set));
        }
    }
    for (const auto& [name, m] : file.at("materials").items())
        materials.push_back({name, m.value("wrap", 0.0f), m.value("gloss", 0.0f), m.value("shine", 20.0f),
                             m.value("sheen", 0.0f), m.value("rim", 0.0f), m.value("glow", 0.0f),
                             m.value("alpha", 1.0f), m.value("kind", 0) == 1});
    for (const auto& [name, l] : file.at("lights").items()) {
        const auto linear = [&l = l](const char* key) { return ToLinear(ColorFromHex(l.at(key).get<std::string>())); };
        LightSetup light;
        light.name = name;
        light.background = linear("background");
        light.sun = linear("sun") * l.value("sun_power", 0.0f);
        light.toSun = -Normalized(LookVec3(l.at("sun_dir")));
        light.sky = linear("sky") * l.value("sky_power", 0.0f);
        light.ground = linear("ground") * l.value("ground_power", 0.0f);
        light.fill = linear("fill");
        light.fillPower = l.value("fill_power", 0.0f);
        light.rim = linear("rim");
        light.fog = linear("fog");
        light.fogStart = l.value("fog_start", 50.0f);
        light.fogEnd = l.value("fog_end", 90.0f);
        light.fogMost = l.value("fog_max", 0.0f);
        light.sunBlur = l.value("shadow_soft", 0.05f);
        light.skyBlur = l.value("sky_soft", 0.2f);
        light.skyOcclusion = l.value("sky_occlusion", 0.0f);
        light.exposure = l.value("exposure", 1.0f);
        lights.push_back(std::move(light));
    }
    const auto& focus = file.at("focus");
    focusThing = ColorFromHex(focus.at("thing").get<std::string>());
    focusPet = ColorFromHex(focus.at("pet").get<std::string>());
    focusWidth = focus.value("width", focusWidth);
}

Color Palette::Find(std::string_view name, const ColorSet* set) const {
    // Entries of a set may lead on to others ("lid" is "$fur"), never in a circle of more than a few.
    for (int step = 0; step < 6 && !name.empty(); ++step) {
        if (name[0] == '#') return ColorFromHex(name);
        if (name[0] != '$') {
            const Color* color = FindPair(colors, name);
            return color ? *color : Color{1, 0, 1, 1};
        }
        const std::string* next = set ? FindPair(set->colors, name.substr(1)) : nullptr;
        if (!next) next = FindPair(defaults, name.substr(1));
        if (!next) break;
        name = *next;
    }
    return {1, 0, 1, 1};
}

const ColorSet* Palette::FindSet(std::string_view name) const { return FindNamed(sets, name); }

const std::vector<std::string>& Palette::Coats(std::string_view group) const {
    static const std::vector<std::string> none;
    const auto* found = FindPair(coats, group);
    return found ? *found : none;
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

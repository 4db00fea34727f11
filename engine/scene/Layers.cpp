/*
 * Keeps one table of layer names for the whole program. A name's place in it is both its index and
 * its bit in a 32-bit mask, so names are only appended and an index once given out stays valid.
 */
#include "engine/scene/Layers.h"

#include <vector>

#include "engine/core/Log.h"

namespace engine {

static std::vector<std::string>& LayerNames() {
    // "Default" is the layer of every entity that names none.
    static std::vector<std::string> names{"Default"};
    return names;
}

int Layers::Index(std::string_view name) {
    std::vector<std::string>& names = LayerNames();
    if (name.empty()) return 0;
    for (size_t i = 0; i < names.size(); ++i)
        if (names[i] == name) return int(i);
    if (names.size() == 32) {
        Log::Error("[Layers] no room for a 33rd layer '" + std::string(name) + "', Default is used");
        return 0;
    }
    names.emplace_back(name);
    return int(names.size()) - 1;
}

const std::string& Layers::Name(int index) {
    // A negative index becomes a huge size_t, so one comparison catches both ends: -1 gives
    // "Default" just as 32 does.
    return LayerNames()[size_t(index) < LayerNames().size() ? size_t(index) : 0];
}
int Layers::Count() { return int(LayerNames().size()); }

uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
    uint32_t mask = 0;
    for (const std::string_view name : names) mask |= 1u << Index(name);
    return mask;
}

}  // namespace engine

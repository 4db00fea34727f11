#include "general/AssetReference.h"

#include "engine/core/Lists.h"

namespace Module::General {

static constexpr std::string_view TEMPLATE = "template:";

bool AssetReference::Exists() const {
    if (address.starts_with(TEMPLATE))
        return Content::Exists("templates/" + address.substr(TEMPLATE.size()) + ".template");
    const std::vector<std::string>& names = Assets::Names();
    return Contains(names, address);
}

Ref<Object> AssetReference::Load() const {
    if (!Exists()) return nullptr;
    if (address.starts_with(TEMPLATE)) return Templates::Load(address.substr(TEMPLATE.size()));
    return Assets::Load(address);
}

}  // namespace Module::General

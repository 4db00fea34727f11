#include "game/Tables/AssetsReferences.h"

#include <algorithm>

REGISTER(AssetsReferences)
REGISTER(ResourcesManager)

bool AssetsReferences::IsAssetExist(const std::string& name) const {
    return std::any_of(assets.begin(), assets.end(), [&](const Asset& entry) { return entry.name == name; });
}

Ref<Entity> AssetsReferences::Template(const std::string& name) {
    Asset* const entry = FindFirst(assets, [&](const Asset& one) { return one.name == name; });
    if (!entry) return nullptr;
    if (!entry->obj) entry->obj = entry->asset.Load<Entity>();
    if (!entry->obj) Log::Error(this, "Load error");  // the next request tries again
    return entry->obj;
}

void AssetsReferences::Check(ContentCheck& check) const {
    for (const Asset& entry : assets)
        check.That(entry.asset.Exists(), "'" + entry.name + "': there is no '" + entry.asset.address + "'");
}

#include "general/AutoReferences/ReferencesContext.h"

namespace Module::General::AutoReferences {

REGISTER(Module::General::AutoReferences::SceneReferencesContext)
REGISTER(Module::General::AutoReferences::SettingsAssetReferencesContext)
REGISTER(Module::General::AutoReferences::SettingsAssetReferencesContextContainer)

std::vector<SourceData> AuthoredReferences::SourcesOf(const std::vector<SerializedSource>& sources) {
    std::vector<SourceData> data;
    for (const SerializedSource& source : sources) {
        SourceData& one = data.emplace_back(SourceData{source.sourceObject, {}});
        for (const SerializedType& type : source.SourceTypes)
            if (type.Type()) one.SourceObjectTypes.push_back(*type.Type()->type);
    }
    return data;
}

std::vector<TargetData> AuthoredReferences::TargetsOf(const std::vector<SerializedTarget>& targets) {
    std::vector<TargetData> data;
    for (const SerializedTarget& target : targets) {
        if (!target.targetObject) continue;
        std::vector<std::string> names = target.fieldPaths;
        names.insert(names.end(), target.propertyPaths.begin(), target.propertyPaths.end());
        data.push_back({target.targetObject, {SerializedTypeConverter::GetFieldInfos(*target.targetObject, names)}});
    }
    return data;
}

}  // namespace Module::General::AutoReferences

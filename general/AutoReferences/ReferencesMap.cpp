#include "general/AutoReferences/ReferencesMap.h"

namespace Module::General::AutoReferences {

REGISTER(Module::General::AutoReferences::ReferencesMap)
REGISTER(Module::General::AutoReferences::ReferencesMapContainer)

const std::vector<ReferencesMap::Type>& ReferencesMap::UsingTypes() {
    if (!cashedUsingTypes) {
        cashedUsingTypes.emplace();
        for (const SerializedType& type : usingTypes) cashedUsingTypes->push_back(type.Type());
    }
    return *cashedUsingTypes;
}

bool ReferencesMap::IsSource(const ClassInfo& type) {
    if (!cashedSourcesTypesHash) {
        cashedSourcesTypesHash.emplace();
        for (const SerializedType& one : sourcesTypes) cashedSourcesTypesHash->insert(one.Type());
    }
    return cashedSourcesTypesHash->contains(&type);
}

const std::map<ReferencesMap::Type, TargetMembersContainer>& ReferencesMap::Targets() {
    if (cashedTargetsDictionary) return *cashedTargetsDictionary;
    std::map<Type, TargetMembersContainer>& all = cashedTargetsDictionary.emplace();
    for (const SerializedTargetInfo& info : targetsInfos) {
        const Type type = info.targetObjectType.Type();
        if (!type) continue;
        for (const std::vector<std::string>* names : {&info.fieldsPaths, &info.propertiesPaths})
            for (const std::string& name : *names)
                if (const Field* field = type->FindField(name)) all[type].FieldInfos.push_back(field);
    }
    const std::map<Type, TargetMembersContainer> own = all;
    for (auto& [type, container] : all)
        for (Type base = type->base; base; base = base->base)
            if (const auto known = own.find(base); known != own.end())
                for (const Field* field : known->second.FieldInfos) AddOnce(container.FieldInfos, field);
    return all;
}

bool ReferencesMap::TryGetFieldInfos(const ClassInfo& type, TargetMembersContainer& container) {
    const auto known = Targets().find(&type);
    if (known == Targets().end()) return false;
    container = known->second;
    return true;
}

std::map<ReferencesMap::Type, ReferencesMap::Type> ReferencesMap::DefaultContainers() const {
    std::map<Type, Type> defaults;
    for (const SerializedDefaultContainer& one : defaultContainers)
        defaults[one.defaultInterface.Type()] = one.defaultType.Type();
    return defaults;
}

}  // namespace Module::General::AutoReferences

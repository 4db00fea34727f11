#pragma once
#include <map>
#include <set>

#include "general/AutoReferences/IContext.h"
#include "general/AutoReferences/SerializedType.h"
#include "general/ScriptableList.h"
#include "general/ScriptableSingleton.h"

namespace Module::General::AutoReferences {

struct SerializedTargetInfo {
    SerializedType targetObjectType;
    std::vector<std::string> fieldsPaths, propertiesPaths;
    FIELDS(targetObjectType, fieldsPaths, propertiesPaths)
};
struct SerializedDefaultContainer {
    SerializedType defaultInterface, defaultType;
    FIELDS(defaultInterface, defaultType)
};

/// Lists the classes whose objects can be offered, and the members of classes that are to be filled. It is read once.
class ReferencesMap final : public Asset {
public:
    using Type = const ClassInfo*;

    const std::vector<Type>& UsingTypes();
    bool IsSource(const ClassInfo& type);
    bool IsTarget(const ClassInfo& type) { return Targets().contains(&type); }
    /// With the members of its bases.
    bool TryGetFieldInfos(const ClassInfo& type, TargetMembersContainer& container);
    /// Which class is used for an interface when no other was chosen.
    std::map<Type, Type> DefaultContainers() const;

    std::vector<SerializedType> usingTypes, sourcesTypes;
    std::vector<SerializedTargetInfo> targetsInfos;
    std::vector<SerializedDefaultContainer> defaultContainers;
    FIELDS(usingTypes, sourcesTypes, targetsInfos, defaultContainers)

private:
    const std::map<Type, TargetMembersContainer>& Targets();
    std::optional<std::vector<Type>> cashedUsingTypes;
    std::optional<std::set<Type>> cashedSourcesTypesHash;
    std::optional<std::map<Type, TargetMembersContainer>> cashedTargetsDictionary;
};

class ReferencesMapContainer final : public ScriptableSingleton<ReferencesMapContainer> {
public:
    ScriptableList<Ref<ReferencesMap>> maps;
    FIELDS(maps)
};

/// Replaces the values of a list, and calls `newProcedure` for each added and `deleteProcedure` for each removed value.
template <class T>
void SortValues(std::vector<T>& actualValues, const std::vector<T>& setValue,
                const std::function<void(const T&)>& newProcedure,
                const std::function<void(const T&)>& deleteProcedure) {
    for (const T& value : setValue) {
        const auto known = std::find(actualValues.begin(), actualValues.end(), value);
        if (known != actualValues.end())
            actualValues.erase(known);
        else if (newProcedure)
            newProcedure(value);
    }
    if (deleteProcedure)
        for (const T& value : actualValues) deleteProcedure(value);
    actualValues = setValue;
}

}  // namespace Module::General::AutoReferences

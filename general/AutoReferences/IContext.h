#pragma once
#include <typeindex>

#include "engine/Prelude.h"

namespace Module::General::AutoReferences {

/// An object that is offered to members, and the types as which it is offered. Only members of exactly these types get
/// it.
struct SourceData {
    Ref<Object> SourceObject;
    std::vector<std::type_index> SourceObjectTypes;
};

/// Members that are to be filled: references and lists of them.
struct TargetMembersContainer {
    std::vector<const Field*> FieldInfos;
};
struct TargetData {
    Ref<Object> TargetObject;
    TargetMembersContainer TargetMembers;
};

struct IContext {
    virtual ~IContext() = default;
    virtual std::vector<SourceData> GetSourcesData() = 0;
    virtual std::vector<TargetData> GetTargetsData() = 0;
};

/// The list of all contexts, in the order in which they were added.
struct ContextHandler {
    static Event<Ref<IContext>> OnAddContext, OnRemoveContext;
    /// Adding a context twice, or removing one that is not in the list, does nothing.
    static void Add(const Ref<IContext>& context);
    static void Remove(const Ref<IContext>& context);
    static std::vector<Ref<IContext>> GetCurrentContexts();
};

struct SerializedTypeConverter {
    /// The fields with those names, of the object's class and its bases. Unknown names are left out and logged.
    static std::vector<const Field*> GetFieldInfos(const Object& object, const std::vector<std::string>& names);
    static std::vector<std::string> GetPaths(const std::vector<const Field*>& members);
};

}  // namespace Module::General::AutoReferences

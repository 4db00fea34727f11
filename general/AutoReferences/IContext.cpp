#include "general/AutoReferences/IContext.h"

namespace Module::General::AutoReferences {

Event<Ref<IContext>> ContextHandler::OnAddContext, ContextHandler::OnRemoveContext;

static std::vector<Ref<IContext>>& ContextList() {
    // Never destroyed, because assets remove themselves from it at exit.
    static auto* const contexts = new std::vector<Ref<IContext>>;
    return *contexts;
}

void ContextHandler::Add(const Ref<IContext>& context) {
    std::erase(ContextList(), nullptr);
    if (!context || Contains(ContextList(), context)) return;
    ContextList().push_back(context);
    OnAddContext.Raise(context);
}

void ContextHandler::Remove(const Ref<IContext>& context) {
    if (context && std::erase(ContextList(), context)) OnRemoveContext.Raise(context);
}

std::vector<Ref<IContext>> ContextHandler::GetCurrentContexts() { return ContextList(); }

std::vector<const Field*> SerializedTypeConverter::GetFieldInfos(const Object& object,
                                                                 const std::vector<std::string>& names) {
    std::vector<const Field*> fields;
    const ClassInfo* type = object.Class();
    for (const std::string& name : names) {
        if (const Field* field = type ? type->FindField(name) : nullptr)
            fields.push_back(field);
        else
            Log::Error(&object, "[AutoReferences] no member '" + name + "'" +
                                    (type ? DidYouMean(name, type->FieldNames()) : "") + "; it is not filled");
    }
    return fields;
}

std::vector<std::string> SerializedTypeConverter::GetPaths(const std::vector<const Field*>& members) {
    std::vector<std::string> names;
    for (const Field* field : members) names.push_back(field->name);
    return names;
}

}  // namespace Module::General::AutoReferences

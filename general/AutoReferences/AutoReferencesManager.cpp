#include "general/AutoReferences/AutoReferencesManager.h"

#include <algorithm>

namespace Module::General::AutoReferences {

REGISTER(Module::General::AutoReferences::AutoReferencesManager, Module::General::SelfInstancingService)

void AutoReferencesManager::Initialize() {
    GetEntity().KeepOnLoad();
    ContextHandler::OnAddContext.Add(this, &AutoReferencesManager::AddContext);
    ContextHandler::OnRemoveContext.Add(this, &AutoReferencesManager::RemoveContext);
    for (const Ref<IContext>& context : ContextHandler::GetCurrentContexts())
        if (context) Register(*context);
    FillAll();
}

void AutoReferencesManager::AddContext(Ref<IContext> context) {
    Register(*context);
    FillAll();
}

void AutoReferencesManager::Register(IContext& context) {
    for (const SourceData& source : context.GetSourcesData())
        for (const std::type_index& type : source.SourceObjectTypes)
            sourcesDictionary[type].push_back(source.SourceObject);
    for (TargetData& target : context.GetTargetsData()) {
        const auto isSame = [&](const TargetData& known) { return known.TargetObject == target.TargetObject; };
        if (TargetData* known = FindFirst(targetsDictionary, isSame))
            *known = std::move(target);  // the latest description replaces the one before
        else
            targetsDictionary.push_back(std::move(target));
    }
}

void AutoReferencesManager::RemoveContext(Ref<IContext> context) {
    for (const SourceData& source : context->GetSourcesData())
        for (const std::type_index& type : source.SourceObjectTypes) {
            std::vector<Ref<Object>>& offered = sourcesDictionary[type];
            const auto found = std::find(offered.begin(), offered.end(), source.SourceObject);
            if (found != offered.end()) offered.erase(found);
        }
    for (const TargetData& target : context->GetTargetsData())
        std::erase_if(targetsDictionary,
                      [&](const TargetData& known) { return known.TargetObject == target.TargetObject; });
    FillAll();
}

// ---- filling ----

namespace {

/// Fills a field by letting it read from content: it then calls Resolve() with the type that it wants.
struct SourcesOffered final : ReadContext {
    explicit SourcesOffered(const std::map<std::type_index, std::vector<Ref<Object>>>& sources) : sources(sources) {}
    void Error(int, const std::string&) override {}
    void Resolve(const Node&, const std::type_info& wanted, std::function<bool(Object*)> assign) override {
        wasAsked = true;
        const auto offered = sources.find(wanted);
        if (offered == sources.end()) return;
        for (const Ref<Object>& source : offered->second)
            if (source && assign(source.Get())) fitting.push_back(source);
    }
    const std::map<std::type_index, std::vector<Ref<Object>>>& sources;
    std::vector<Ref<Object>> fitting;
    bool wasAsked = false;
};

struct SourcesChosen final : ReadContext {
    explicit SourcesChosen(const std::vector<Ref<Object>>& chosen) : chosen(chosen) {}
    void Error(int, const std::string&) override {}
    void Resolve(const Node& node, const std::type_info&, std::function<bool(Object*)> assign) override {
        assign(chosen[size_t(node.AsInt())].Get());
    }
    const std::vector<Ref<Object>>& chosen;
};

}  // namespace

bool AutoReferencesManager::Fill(Object& target, const Field& field) {
    const bool isList = std::string_view(field.type->kind) == "list";
    void* const member = field.In(static_cast<void*>(&target));
    const Node before = field.type->write(member);
    SourcesOffered offered(sourcesDictionary);
    Node question = Node::List();
    question.Add(0);
    field.type->read(isList ? question : Node(0), member, offered);
    if (!offered.wasAsked) {
        field.type->read(before, member, offered);
        Log::Error(&target, std::string("[AutoReferences] '") + field.name + "' is no reference; it is not filled");
        return false;
    }
    SourcesChosen chosen(offered.fitting);
    Node places = Node::List();
    for (int i = 0; i < int(offered.fitting.size()); ++i) places.Add(i);
    if (isList)
        field.type->read(places, member, chosen);
    else
        field.type->read(offered.fitting.empty() ? Node() : Node(0), member, chosen);
    return true;
}

void AutoReferencesManager::FillAll() {
    std::erase_if(targetsDictionary, [](const TargetData& target) { return !target.TargetObject; });
    for (const TargetData& target : std::vector<TargetData>(targetsDictionary)) {
        const auto isSame = [&](const TargetData& one) { return one.TargetObject == target.TargetObject; };
        std::erase_if(FindFirst(targetsDictionary, isSame)->TargetMembers.FieldInfos,
                      [&](const Field* field) { return !Fill(*target.TargetObject, *field); });
    }
}

}  // namespace Module::General::AutoReferences

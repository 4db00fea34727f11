/*
 * Pairs the pages' fields with living components. Renew collects the classes that the fields want,
 * looks for the first component of each and registers both lists with ContextHandler. A class
 * without a living component gets no source.
 */
#include "devpanel/PageReferences.h"

namespace Probeway::DevPanel {

using namespace Module::General::AutoReferences;

/// Collects the classes to which a page's fields refer.
struct WantedTypes final : ReadContext {
    void Error(int, const std::string&) override {}
    // Notes the class and drops the callback, so this pass assigns no object.
    void Resolve(const Node&, const std::type_info& wanted, std::function<bool(Object*)>) override {
        AddOnce(types, std::type_index(wanted));
    }
    std::vector<std::type_index> types;
};

void PageReferences::Renew() {
    // Unregistered while the lists are rebuilt, and registered again at the end, when both are
    // complete.
    ContextHandler::Remove(this);
    sources.clear();
    targets.clear();
    WantedTypes wanted;
    for (const std::unique_ptr<DevMenuBehaviour>& page : pages) {
        std::vector<const Field*> fields;
        page->Class()->EachField([&](const Field& field) {
            fields.push_back(&field);
            field.type->read(Node(0), field.In(static_cast<void*>(page.get())), wanted);
        });
        if (!fields.empty()) targets.push_back({page.get(), {fields}});
    }
    const std::vector<Ref<Component>> living = Scenes::FindAll<Component>();
    for (const std::type_index& type : wanted.types) {
        const auto isWanted = [&](const Ref<Component>& one) {
            // Climbs the base classes, so a field of a base type also finds a derived component.
            for (const ClassInfo* info = one->Class(); info; info = info->base)
                if (std::type_index(*info->type) == type) return true;
            return false;
        };
        if (const Ref<Component>* found = FindFirst(living, isWanted)) sources.push_back({*found, {type}});
    }
    ContextHandler::Add(this);
}

}  // namespace Probeway::DevPanel

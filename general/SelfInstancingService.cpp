/*
 * Makes one instance of each concrete service class when the game loads. CreateSelfInstance()
 * looks for one in the scenes, then builds a bare one or a copy of a template. Each instance is
 * initialized at once, while its OnLaunch() waits for the next frame. Errors are gathered as texts
 * and shown together in a window at the end.
 */
#include "general/SelfInstancingService.h"

#include "general/GUILogs.h"

namespace Module::General {

REGISTER(Module::General::SelfInstancingService)
REGISTER(Module::General::SelfInstancingTemplates)

void SelfInstancingService::CreateInstances() {
    preloadLogs.clear();
    for (const ClassInfo* type : ClassInfo::ConcreteOf<SelfInstancingService>()) {
        // Inside the loop, so that a service that throws costs only itself.
        try {
            const Ref<SelfInstancingService> instance = CreateSelfInstance(*type);
            if (!instance) continue;
            instance->Initialize();
            instance->Launch();
        } catch (const std::exception& fault) {
            LogCurrentException(nullptr, type->name.c_str());
            preloadLogs.push_back(type->name + ": " + fault.what());
        }
    }
    if (!preloadLogs.empty()) CreateLogsOutput();
}
// Runs after the load hooks of lower order, whose objects the services may use.
LOAD_HOOK(40, SelfInstancingService::CreateInstances)

void SelfInstancingService::CreateLogsOutput() { GUILogs::Open(preloadLogs); }

Routine SelfInstancingService::DeferredLaunch() {
    // The wait lets the loop in CreateInstances() finish first, so OnLaunch() can use services
    // that were made later than this one.
    AWAIT(NextFrame());
    OnLaunch();
}

Ref<SelfInstancingService> SelfInstancingService::CreateSelfInstance(const ClassInfo& type) {
    // The class must match exactly: a placed service of a derived class does not count.
    for (const Ref<SelfInstancingService>& placed : Scenes::FindAll<SelfInstancingService>())
        if (placed->Class() == &type) return placed;

    // The questions below are virtual methods, so an object of the class must exist before they
    // can be asked.
    const Ref<Entity> bare = CreateEmpty(type);
    const Ref<SelfInstancingService> service = bare->Get<SelfInstancingService>();
    if (!service->ShouldCreateSelfInstanceAutomatically()) {
        Destroy(bare);
        return nullptr;
    }
    bare->KeepOnLoad();  // the service is made for the whole run, not for the present scene
    const Ref<Entity> copy = service->ShouldBeCreatedFromTemplate() ? service->TryInstantiateTemplate() : nullptr;
    if (!copy) return service;
    Destroy(bare);
    copy->KeepOnLoad();
    return copy->Get<SelfInstancingService>();
}

Ref<Entity> SelfInstancingService::CreateEmpty(const ClassInfo& type) {
    const Ref<Entity> bare = Entity::New(type.shortName);
    bare->Add(type);
    return bare;
}

Ref<Entity> SelfInstancingService::GetTemplate(const ClassInfo& type) {
    Ref<Entity> original;
    // Sets the result to null when the class has no entry.
    SelfInstancingTemplates::Instance()->TryGetValue(type.name, original);
    return original;
}

Ref<Entity> SelfInstancingService::TryInstantiateTemplate() const {
    const Ref<Entity> original = Template();
    return original ? Clone(original) : nullptr;
}

}  // namespace Module::General

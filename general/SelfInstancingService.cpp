#include "general/SelfInstancingService.h"

#include "general/GUILogs.h"

namespace Module::General {

REGISTER(Module::General::SelfInstancingService)
REGISTER(Module::General::SelfInstancingTemplates)

void SelfInstancingService::CreateInstances() {
    std::vector<std::string> preloadLogs;
    for (const ClassInfo* type : ClassInfo::ConcreteOf<SelfInstancingService>()) {
        Ref<SelfInstancingService> instance;
        try {
            instance = CreateSelfInstance(*type);
            if (!instance) continue;
            instance->Initialize();
            StartTask(instance.Get(), instance->DeferredLaunch());
        } catch (const std::exception& fault) {
            LogCurrentException(instance.Get(), "service start");
            preloadLogs.push_back(type->name + ": " + fault.what());
        }
    }
    if (!preloadLogs.empty()) GUILogs::Open(std::move(preloadLogs));
}
// After the packages that the services may ask.
LOAD_HOOK(40, SelfInstancingService::CreateInstances)

Routine SelfInstancingService::DeferredLaunch() {
    AWAIT(NextFrame());
    OnLaunch();
}

Ref<SelfInstancingService> SelfInstancingService::CreateSelfInstance(const ClassInfo& type) {
    for (const Ref<SelfInstancingService>& placed : Scenes::FindAll<SelfInstancingService>())
        if (placed->Class() == &type) return placed;

    const Ref<Entity> bare = Entity::New(type.shortName);
    const Ref<SelfInstancingService> service = static_cast<SelfInstancingService*>(bare->Add(type).Get());
    if (!service->ShouldCreateSelfInstanceAutomatically()) {
        Destroy(bare);
        return nullptr;
    }
    bare->KeepOnLoad();  // made for the whole run, not for the scene that happens to be there
    if (!service->ShouldBeCreatedFromTemplate()) return service;
    const auto& templates = Assets::Settings<SelfInstancingTemplates>()->templatesSet;
    const auto original = templates.find(type.name);
    if (original == templates.end()) return service;
    Destroy(bare);
    const Ref<Entity> copy = Clone(original->second);
    copy->KeepOnLoad();
    return copy->Get<SelfInstancingService>();
}

}  // namespace Module::General

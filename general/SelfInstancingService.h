#pragma once
// Services that need not be placed in a scene: one of each class is made when the game starts.
//
//   class Weather final : public ServiceSingleton<Weather> { ... };
//   REGISTER(Weather, Module::General::SelfInstancingService)     // Weather::Instance() from then on

#include <string>
#include <vector>

#include "engine/Prelude.h"
#include "general/ScriptableSingleton.h"
#include "general/SerializableDictionary.h"

namespace Module::General {

class SelfInstancingService : public engine::Component {
public:
    /// Makes all services, before the first scene runs. When one fails, the others are still made, and a window lists
    /// the errors.
    static void CreateInstances();
    /// Returns the service of that class. If no scene has one, it makes one that survives scene loads. Null when the
    /// class does not allow that, see ShouldCreateSelfInstanceAutomatically().
    static Ref<SelfInstancingService> CreateSelfInstance(const ClassInfo& type);
    template <class T> static Ref<T> CreateSelfInstance() {
        return static_cast<T*>(CreateSelfInstance(ClassOf<T>()).Get());
    }
    /// A new object, named like the class, with nothing else on it.
    static Ref<Entity> CreateEmpty(const ClassInfo& type);
    /// The template of this class of services; null when there is none.
    static Ref<Entity> GetTemplate(const ClassInfo& type);
    /// Opens the window that lists the errors.
    static void CreateLogsOutput();

    /// False: this service exists only when a scene contains it.
    virtual bool ShouldCreateSelfInstanceAutomatically() const { return true; }
    /// True: the service is a copy of its template, see SelfInstancingTemplates.
    virtual bool ShouldBeCreatedFromTemplate() const { return false; }
    /// Called right after the service was made. Services that were made before it can be used.
    virtual void Initialize() {}
    /// Called in the first frame.
    virtual void OnLaunch() {}

    /// Made bare, without a template.
    bool IsEmptyObject() const { return GetEntity().Children().empty(); }
    Ref<Entity> Template() const { return GetTemplate(*Class()); }
    /// A copy of the template; null when there is none.
    Ref<Entity> TryInstantiateTemplate() const;
    /// OnLaunch in the next frame.
    void Launch() { StartTask(this, DeferredLaunch()); }

protected:
    SelfInstancingService() = default;  // protected: this base class itself is not a service

private:
    Routine DeferredLaunch();
    static inline std::vector<std::string> preloadLogs;  // a text for each service that could not be made
};

/// A service of which only one may exist. It survives scene loads. A second one logs an error and destroys its entity.
template <class T> class ServiceSingleton : public SelfInstancingService {
public:
    static Ref<T> Instance() { return instance; }

    void Initialize() override {
        T* self = static_cast<T*>(this);
        if (instance && instance != self) {
            Log::Error(this, "Singleton " + ClassOf<T>().name + " already exists!");
            Destroy(EntityRef());
            return;
        }
        instance = self;
        GetEntity().KeepOnLoad();
    }

private:
    static inline Ref<T> instance;
};

/// Which services are copied from a template, by the full name of their class.
class SelfInstancingTemplates final : public ScriptableSingleton<SelfInstancingTemplates> {
public:
    bool TryGetValue(const std::string& typeName, Ref<Entity>& original) const {
        return templatesSet.TryGetValue(typeName, original);
    }
    bool ContainsKey(const std::string& typeName) const { return templatesSet.ContainsKey(typeName); }
    void Add(const std::string& typeName, Ref<Entity> original) { templatesSet.Add(typeName, original); }
    void Set(const std::string& typeName, Ref<Entity> original) { templatesSet.Set(typeName, original); }
    bool Remove(const std::string& typeName) { return templatesSet.Remove(typeName); }

    SerializableDictionary<std::string, Ref<Entity>> templatesSet;
    FIELDS(templatesSet)
};

}  // namespace Module::General

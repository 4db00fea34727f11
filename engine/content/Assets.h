#pragma once
// Settings assets: shared data that designers edit. They live for the whole run; changes in play are not saved. An
// asset is written in any file content/**/NAME.asset: {"type": "GameAction", fields...}. A file can also hold a list of
// such records, each with its "name".

#include "engine/core/Reflect.h"

namespace engine {

class ContentCheck;

class Asset : public Object {
public:
    std::string name;
    std::string Describe() const override { return name.empty() ? Object::Describe() : name; }
    /// Called after the asset's fields were read.
    virtual void OnLoaded() {}
    virtual void Check(ContentCheck&) const {}
};

struct Assets {
    /// None when it is missing or of another type.
    static Ref<Asset> Load(const std::string& name);
    template <class T> static Ref<T> Load(const std::string& name) { return dynamic_cast<T*>(Load(name).Get()); }
    /// The asset named like its class or, when there is none, one with defaults.
    template <class T> static Ref<T> Settings() { return static_cast<T*>(SettingsOf(ClassOf<T>()).Get()); }
    /// With `orDefaults` false, null when there is no asset named like the class.
    static Ref<Asset> SettingsOf(const ClassInfo& info, bool orDefaults = true);
    template <class T> static std::vector<Ref<T>> All() {
        std::vector<Ref<T>> found;
        for (const std::string& name : Names())
            if (const Ref<T> asset = Load<T>(name)) found.push_back(asset);
        return found;
    }
    /// Like Load(), but logs no error when there is none.
    static Ref<Asset> Find(const std::string& name);
    static const std::vector<std::string>& Names();
    /// Adds a function that makes assets from data of another form. It is asked for names that no .asset file has.
    static void AddFinder(std::function<Ref<Asset>(const std::string& name)> finder);
    /// Makes one in code (tests); it lives until Forget.
    template <class T> static Ref<T> Make(const std::string& name) {
        return static_cast<T*>(Adopt(name, ClassOf<T>()).Get());
    }
    static Ref<Asset> Adopt(const std::string& name, const ClassInfo& info);
    /// Deletes all assets, so that they are read anew when next loaded (for tests).
    static void Forget();
};

}  // namespace engine

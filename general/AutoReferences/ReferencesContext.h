#pragma once
#include "general/AutoReferences/IContext.h"
#include "general/AutoReferences/SerializedType.h"
#include "general/ScriptableList.h"
#include "general/ScriptableSingleton.h"

namespace Module::General::AutoReferences {

struct SerializedSource {
    Ref<Object> sourceObject;
    std::vector<SerializedType> SourceTypes;
    FIELDS(sourceObject, SourceTypes)
};
struct SerializedTarget {
    Ref<Object> targetObject;
    std::vector<std::string> fieldPaths, propertyPaths;  // names of its described fields; the two lists mean the same
    FIELDS(targetObject, fieldPaths, propertyPaths)
};

/// Converts the entries that designers write to the types of IContext.h.
struct AuthoredReferences {
    static std::vector<SourceData> SourcesOf(const std::vector<SerializedSource>& sources);
    static std::vector<TargetData> TargetsOf(const std::vector<SerializedTarget>& targets);
};

/// A context for a scene: offers its sources and names its targets while the scene is loaded.
class SceneReferencesContext final : public Component, public IContext {
public:
    std::vector<SourceData> GetSourcesData() override { return AuthoredReferences::SourcesOf(sources); }
    std::vector<TargetData> GetTargetsData() override { return AuthoredReferences::TargetsOf(targets); }
    void OnCreated() override { ContextHandler::Add(this); }
    void OnDestroyed() override { ContextHandler::Remove(this); }

    // Set in the scene.
    std::vector<SerializedSource> sources;
    std::vector<SerializedTarget> targets;
    FIELDS(sources, targets)
};

/// A context in an asset: offers its sources and names its targets from the time when the asset is first loaded.
class SettingsAssetReferencesContext final : public Asset, public IContext {
public:
    ~SettingsAssetReferencesContext() override { ContextHandler::Remove(this); }
    std::vector<SourceData> GetSourcesData() override { return AuthoredReferences::SourcesOf(sources); }
    std::vector<TargetData> GetTargetsData() override { return AuthoredReferences::TargetsOf(targets); }
    void OnLoaded() override { ContextHandler::Add(this); }

    std::vector<SerializedSource> sources;
    std::vector<SerializedTarget> targets;
    FIELDS(sources, targets)
};

class SettingsAssetReferencesContextContainer final
    : public ScriptableSingleton<SettingsAssetReferencesContextContainer> {
public:
    ScriptableList<Ref<SettingsAssetReferencesContext>> contexts;
    FIELDS(contexts)
};

}  // namespace Module::General::AutoReferences

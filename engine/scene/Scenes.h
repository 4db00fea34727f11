#pragma once
// Which scenes there are, which are loaded, and finding things in them.

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Entity.h"

namespace engine {

class Scene {
public:
    std::string name;
    int buildIndex = -1;
    bool searchable = true;  // templates are never found
    const std::vector<Entity*>& Roots() const { return roots; }

private:
    friend class Entity;
    friend class World;
    friend class Scenes;
    std::vector<Entity*> roots;
    bool loaded = false;
};

/// A load that is under way.
class SceneLoad {
public:
    /// 0..1; stays at 0.9 until activation is allowed.
    float Progress() const { return progress; }
    bool Done() const { return done; }
    /// False when the scene could not be read.
    bool Succeeded() const { return done && !failed; }
    void AllowActivation(bool allow) { allowed = allow; }

private:
    friend class Scenes;
    std::string file;
    int buildIndex = -1;
    bool alone = true, allowed = true, unload = false, done = false, failed = false;
    float progress = 0;
    std::shared_ptr<void> data;
};
using SceneLoadRef = std::shared_ptr<SceneLoad>;

class Scenes {
public:
    /// The build list (content/scenes/build.json): scene names by index.
    static const std::vector<std::string>& BuildList();
    static int IndexOf(const std::string& name);

    /// Loads over the next frames, also while the game's clock stands still. With `alone`, all other scenes are closed
    /// first: their entities are gone before OnCreated() runs in the new scene.
    static SceneLoadRef Load(int buildIndex, bool alone = true);
    static SceneLoadRef Load(const std::string& name, bool alone = true);
    static SceneLoadRef Unload(const std::string& name);
    static bool IsLoaded(const std::string& name);
    static Scene* Find(const std::string& name);
    /// The scene that was last loaded alone. New entities without a parent are put into it.
    static Scene* Main();
    /// Raised after OnCreated() has run for the whole scene, before the first OnStart().
    static Event<Scene&>& OnLoaded();
    static Event<const std::string&>& OnUnloaded();

    /// The first active one over all loaded scenes.
    template <class T> static Ref<T> Find() { return FindFirst<T>(false); }
    template <class T> static Ref<T> FindFirst(bool inactiveToo) {
        return As<T>(FindComponent(castTo<T>, inactiveToo));
    }
    static Component* FindComponent(CastTo& to, bool inactiveToo);
    template <class T> static std::vector<Ref<T>> FindAll(bool inactiveToo = false) {
        std::vector<Ref<T>> found;
        for (const Scene* scene : Searchable())
            for (size_t i = 0; i < scene->Roots().size(); ++i)
                scene->Roots()[i]->VisitChildren<T>(inactiveToo, [&](T& one) { found.push_back(&one); });
        return found;
    }
    /// By path ("House/Hall/Shelf") or by name alone. Active entities are preferred.
    static Ref<Entity> FindEntity(std::string_view nameOrPath);
    static Ref<Entity> FindByStableId(std::string_view id);

    static const std::vector<Scene*>& Searchable();

    // ---- for the frame and tests ----
    static void ActivateDue();
    /// Reads and activates at once; errors are logged. Null when it cannot be read.
    static Scene* LoadNow(const std::string& fileOrName, bool alone = false);
    /// Builds a scene from text (tests).
    static Scene* LoadText(const std::string& text, const std::string& name = "test");
    /// Loads the first scene. `beforeCallbacks` runs once its objects exist, before any of their callbacks.
    static bool LoadBoot(const std::string& name, const std::function<void()>& beforeCallbacks);
    static void UnloadAll();

private:
    static Scene* Open(const Node& root, const std::string& file, const std::string& name, bool alone,
                       const std::function<void()>& beforeCallbacks = {});
    static void Close(std::vector<Scene*> closing);
};

/// Entities that exist only to be cloned, read from content/templates/NAME.template. They get no callbacks, and
/// searches never find them.
struct Templates {
    /// Null (with an error) when there is none.
    static Ref<Entity> Load(const std::string& name);
    /// Together with the assets that they refer to, see Assets::Forget.
    static void Forget();
};

}  // namespace engine

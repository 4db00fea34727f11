#pragma once
// Runs a scene without a window: a test lets time pass and then checks what has happened.

#include <functional>
#include <string>
#include <vector>

#include "engine/Prelude.h"

class PlayWorld {
public:
    /// A scene file below content/ ("try/scratching.scene") or, when it starts with '{', a scene's text.
    explicit PlayWorld(const std::string& fileOrText = R"({"entities": []})");
    ~PlayWorld();

    template <class T> Ref<T> Find(const std::string& name) const {
        const Ref<Entity> entity = Scenes::FindEntity(name);
        return entity ? entity->Get<T>() : nullptr;
    }
    template <class T> Ref<T> Find() const { return Scenes::Find<T>(); }
    Ref<Entity> Find(const std::string& name) const { return Scenes::FindEntity(name); }
    void Destroy(const std::string& name) const { engine::Destroy(Scenes::FindEntity(name)); }

    void Run(double seconds);
    void Frames(int count);
    /// Runs until `condition` is true. Returns false when `seconds` have passed before that.
    bool RunUntil(double seconds, const std::function<bool()>& condition);

    /// Whether something was logged that contains `text`.
    bool Logged(const std::string& text) const;
    std::vector<std::string> log;

private:
    int reader;
};

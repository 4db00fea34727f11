#pragma once
#include "engine/Prelude.h"

/// Registers an object under a well-known id such as "Player" or "PlayerCamera", so that any code can find it without a
/// reference. Objects that are the only ones of their type have an empty id and are found by the type.
class SceneObject final : public Component {
public:
    template <class T> static Ref<T> Find(std::string_view id = "") {
        for (const Ref<SceneObject>& entry : sceneObjects)
            if (entry && entry->id == id)
                if (T* found = dynamic_cast<T*>(entry->obj.Get())) return found;
        return nullptr;
    }

    /// Logs all registered objects.
    void Print();
    METHODS(Print)

    void OnCreated() override;
    void OnDestroyed() override;

    bool disableAfterCreation = false;  // for objects that are hidden at first but must be found
    Ref<Object> obj;                    // the entity or component to register; when empty: this entity
    std::string id;
    FIELDS(disableAfterCreation, obj, id)

private:
    static inline std::vector<Ref<SceneObject>> sceneObjects;  // in the order of registration
};

/// Marks an element of the interface that lets taps through to the world. No element has it, because that can also be
/// done by making it no touch target.
class SkipUIBlocking final : public Component {};

#pragma once
#include "engine/Prelude.h"

/// Puts an object under a well-known id ("Player", "PlayerCamera"), so that any code finds it without a
/// reference. One-of-a-kind objects stand under the empty id and are found by their type alone.
class SceneObject final : public Component {
public:
    template <class T> static Ref<T> Find(std::string_view id = "") {
        for (const Ref<SceneObject>& entry : sceneObjects)
            if (entry && entry->id == id)
                if (T* found = dynamic_cast<T*>(entry->obj.Get())) return found;
        return nullptr;
    }

    /// Writes the whole registry into the log.
    void Print();
    METHODS(Print)

    void OnCreated() override;
    void OnDestroyed() override;

    bool disableAfterCreation = false;  // for things that start hidden and must be found all the same
    Ref<Object> obj;                    // an entity or one of its components; itself when empty
    std::string id;
    FIELDS(disableAfterCreation, obj, id)

private:
    static inline std::vector<Ref<SceneObject>> sceneObjects;  // in the order of registration
};

/// Marks an element of the interface through which taps still reach the world. None has it: those that let taps
/// through are no touch targets.
class SkipUIBlocking final : public Component {};

#pragma once
#include <map>

#include "engine/Prelude.h"

/// All signs of one kind. It knows which sign points at which target. Signs are never destroyed: when one has
/// disappeared and is switched off, it is free and will be used again.
template <class View> class MarkerPool {
public:
    /// The sign that points at the target; null when there is none, or when it was switched off.
    Ref<View> Of(const Ref<Entity>& target) const {
        const auto found = pointed.find(target);
        const bool isShown = found != pointed.end() && found->second && found->second->GetEntity().ActiveSelf();
        return isShown ? found->second : nullptr;
    }
    /// A free sign, or a new copy of `model`.
    Ref<View> Take(const Ref<View>& model, const Ref<Entity>& parent) {
        for (const Ref<View>& view : all)
            if (view && !view->GetEntity().ActiveSelf()) return view;
        all.push_back(CloneOf(model, parent));
        return all.back();
    }
    void Point(const Ref<Entity>& target, const Ref<View>& view) {
        std::erase_if(pointed, [](const auto& entry) { return !entry.first; });
        pointed[target] = view;
    }
    /// Removes the connection between the target and its sign, and returns the sign; null when there was none.
    Ref<View> Release(const Ref<Entity>& target) {
        const auto found = pointed.find(target);
        if (found == pointed.end()) return nullptr;
        const Ref<View> view = found->second;
        pointed.erase(found);
        return view;
    }
    const std::vector<Ref<View>>& All() const { return all; }

private:
    std::map<Ref<Entity>, Ref<View>> pointed;
    std::vector<Ref<View>> all;  // in the order in which they were made
};

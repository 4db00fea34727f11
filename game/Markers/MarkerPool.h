#pragma once
#include <map>

#include "engine/Prelude.h"

/// The signs of one kind: who points at what, and which are free. None is ever destroyed; one is free again when it is
/// switched off, after its way out.
template <class View> class MarkerPool {
public:
    /// What points at the target now; none when it was sent away by somebody else.
    Ref<View> Of(const Ref<Entity>& target) const {
        const auto found = pointed.find(target);
        const bool isShown = found != pointed.end() && found->second && found->second->GetEntity().ActiveSelf();
        return isShown ? found->second : nullptr;
    }
    /// A free one, or a copy of the template.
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
    /// Forgets who pointed at it, and says who did.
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
    std::vector<Ref<View>> all;  // in the order of making
};

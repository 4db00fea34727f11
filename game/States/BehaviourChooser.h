#pragma once
// Decides which of its behaviours a creature runs.

#include "engine/Prelude.h"

namespace Quarlo::Behaviours {

/// All behaviours of one creature. `Behaviour` is a `BehaviourState` with a `priority()`, which may change at any time.
template <class Behaviour> class BehaviourChooser {
public:
    /// Adds a behaviour, unless it is there already. It comes after others of the same priority.
    void Add(const Ref<Behaviour>& behaviour) { AddOnce(behaviours, behaviour); }
    /// If the behaviour is running, it goes on until another one takes over.
    void Remove(const Ref<Behaviour>& behaviour) { std::erase(behaviours, behaviour); }
    const std::vector<Ref<Behaviour>>& All() const { return behaviours; }
    template <class T> Ref<T> Find() const {
        for (const Ref<Behaviour>& one : behaviours)
            if (T* const found = dynamic_cast<T*>(one.Get())) return found;
        return nullptr;
    }

    /// Goes through the behaviours by priority, highest first. Calls `begin` for each that `isValid`, until one of them
    /// runs.
    template <class IsValid, class Begin> void Choose(IsValid isValid, Begin begin) {
        std::erase(behaviours, nullptr);
        SortByPriority();
        for (size_t i = 0; i < behaviours.size(); ++i) {  // an index, because `begin` may add or remove behaviours
            const Ref<Behaviour> candidate = behaviours[i];
            if (!candidate || !isValid(*candidate)) continue;
            begin(candidate);
            if (candidate->running) break;
        }
    }

private:
    /// Insertion sort, because the list is short and nearly sorted, equal ones must keep their order, and nothing is
    /// allocated.
    void SortByPriority() {
        for (size_t i = 1; i < behaviours.size(); ++i)
            for (size_t k = i; k > 0 && behaviours[k - 1]->priority() < behaviours[k]->priority(); --k)
                std::swap(behaviours[k - 1], behaviours[k]);
    }

    std::vector<Ref<Behaviour>> behaviours;
};

}  // namespace Quarlo::Behaviours

using Quarlo::Behaviours::BehaviourChooser;

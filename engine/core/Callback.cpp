#include "engine/core/Callback.h"

#include <algorithm>

namespace engine {

AnyCallback::AnyCallback(const Target* made)
    : target(made, std::default_delete<const Target>(), RecycledFor<Target>()) {}

bool AnyCallback::Same(const AnyCallback& other) const {
    return target == other.target || (target && other.target && target->Same(*other.target));
}

bool AnyEvent::HasListeners() const {
    return listeners && std::any_of(listeners->begin(), listeners->end(),
                                    [](const AnyCallback& listener) { return bool(listener); });
}

void AnyEvent::AddListener(AnyCallback listener) {
    if (!listener) return;
    List& list = Writable();
    std::erase_if(list, [](const AnyCallback& old) { return !old; });
    list.push_back(std::move(listener));
}

void AnyEvent::RemoveListener(const AnyCallback& listener, bool all) {
    if (!listeners) return;
    List& list = Writable();
    for (size_t i = list.size(); i-- > 0;) {
        if (!list[i].Same(listener)) continue;
        list.erase(list.begin() + long(i));
        if (!all) return;
    }
}

AnyEvent::List& AnyEvent::Writable() {
    if (!listeners)
        listeners = std::allocate_shared<List>(RecycledFor<List>());
    else if (listeners.use_count() > 1)  // Raise() is walking this list: leave it as it is
        listeners = std::allocate_shared<List>(RecycledFor<List>(), *listeners);
    return *listeners;
}

}  // namespace engine

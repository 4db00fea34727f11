/*
 * Keeps the canvases that are switched on in one list, sorted by `order` when it is asked for, and
 * finds the outermost canvas above an entity. The list holds plain pointers, so OnDisabled has to
 * take out what OnEnabled put in.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/ui/Element.h"

namespace engine {

namespace {

std::vector<Canvas*>& Canvases() {
    static std::vector<Canvas*> all;
    return all;
}

}  // namespace

const std::vector<Canvas*>& Canvas::All() {
    // Orders may change in play; among equals the one switched on first lies below.
    std::vector<Canvas*>& all = Canvases();
    const auto isBelow = [](const Canvas* a, const Canvas* b) { return a->order < b->order; };
    if (!std::is_sorted(all.begin(), all.end(), isBelow)) std::stable_sort(all.begin(), all.end(), isBelow);
    return all;
}

bool Canvas::IsRoot() const {
    const Ref<Entity> parent = GetEntity().Parent();
    return !parent || !parent->GetInParents<Canvas>();
}

Ref<Canvas> Canvas::RootOf(const Entity& entity) {
    Ref<Canvas> root;
    // Climbs to the very top instead of stopping at the first canvas, so the last one found is the
    // outermost.
    for (const Entity* at = &entity; at; at = at->Parent().Get())
        if (const Ref<Canvas> found = at->Get<Canvas>()) root = found;
    return root;
}

void Canvas::OnEnabled() {
    if (!Get<Element>()) GetEntity().Add<Element>();
    Canvases().push_back(this);
}

void Canvas::OnDisabled() { std::erase(Canvases(), this); }

REGISTER(Canvas)
REGISTER(Opacity)
REGISTER(Mask)

}  // namespace engine

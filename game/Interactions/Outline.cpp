#include "game/Interactions/Outline.h"

#include "engine/render/Palette.h"
#include "game/Items/Item.h"

namespace Game::Scripts::OutlineSystem {

REGISTER(Game::Scripts::OutlineSystem::Outline)

// Collected anew each time the player looks at it, because a pet may have put on a hat since.
void Outline::Collect() {
    renderers.clear();
    if (outlineObjects.empty()) {
        const Ref<Item> own = GetInParents<Item>();
        for (const Ref<ModelRenderer>& renderer : GetAllInChildren<ModelRenderer>(true))
            if (renderer->GetInParents<Item>() == own)
                renderers.push_back(renderer);  // not the models of a pet that rides on this thing
    }
    for (const Ref<Entity>& object : outlineObjects)
        if (const Ref<ModelRenderer> renderer = object ? object->Get<ModelRenderer>() : nullptr)
            renderers.push_back(renderer);
}

void Outline::SetOutline(bool state) {
    state = state && !disable;
    if (state == currentState) return;
    currentState = state;
    if (glow) glow->SetActive(state);
    if (state) Collect();
    const Ref<Item> item = Get<Item>();
    const Color color = Palette::Get().Find(item && item->IsPet() ? "focus_pet" : "focus_thing");
    if (cloud) cloud->SetOutline(state ? std::optional(color) : std::nullopt);
    for (const Ref<ModelRenderer>& renderer : renderers) {
        if (!renderer) continue;
        state ? renderer->ShowOutline(color) : renderer->HideOutline();
    }
}

void Outline::SetDisabled(bool disabled) {
    disable = disabled;
    SetOutline(currentState);
}

}  // namespace Game::Scripts::OutlineSystem

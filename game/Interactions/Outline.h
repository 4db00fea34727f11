#pragma once
#include "engine/Prelude.h"
#include "engine/render/ModelRenderer.h"
#include "engine/render/ParticleEffect.h"

namespace Game::Scripts::OutlineSystem {

/// The bright edge round a thing that the player looks at: white round pets, yellow round all else.
class Outline final : public Component {
public:
    void SetOutline(bool state);
    /// While disabled, no edge is shown, even when the player looks at the thing.
    void SetDisabled(bool disabled);
    bool CurrentState() const { return currentState; }

    void OnDisabled() override { SetOutline(false); }

    // Set in the scene.
    std::vector<Ref<Entity>> outlineObjects;  // whose models get the edge; when empty, all models of this thing
    Ref<Entity> glow;                         // for a thing without a model: shown at the same time; may be absent
    bool disable = false;
    FIELDS(outlineObjects, glow, disable)

    Ref<ParticleEffect> cloud;  // for a thing that is a cloud: gets the edge

private:
    void Collect();
    std::vector<Ref<ModelRenderer>> renderers;
    bool currentState = false;
};

}  // namespace Game::Scripts::OutlineSystem

using Game::Scripts::OutlineSystem::Outline;

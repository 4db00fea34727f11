#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/render/Particles.h"
#include "engine/scene/Entity.h"

namespace engine {

/// Plays an effect of content/look/effects.json at its entity.
class ParticleEffect final : public Component {
public:
    /// Starts the effect anew. Particles that are still in the air stay.
    void Play();
    /// Throws no more particles; those in the air live on. A looping effect ends only by this or by Clear().
    void Stop();
    /// Stops the effect and removes the particles that are in the air.
    void Clear();
    /// Each particle wears one of these coats of the palette, by chance.
    void SetCoats(std::vector<std::string> coats) { cloud.coats = std::move(coats); }
    /// Draws an outline round the whole cloud, for one that the player can act on; without a colour, it has none.
    void SetOutline(std::optional<Color> color) { cloud.outline = color; }
    /// Until the last particle is gone.
    bool IsPlaying() const { return cloud.IsAlive(); }

    /// Raised when the last particle is gone.
    Event<> OnEnded;

    static const std::vector<ParticleEffect*>& Shown();
    const ParticleCloud& Cloud() const { return cloud; }

    // Set in the scene.
    std::string effect;
    bool playsWhenShown = true;
    float duration = 0;           // seconds in which it throws particles; 0: as the effect says
    bool usesRealTime = false;    // goes on while the game stands still
    bool isRemovedAtEnd = false;  // destroys its entity when the last particle is gone
    FIELDS(effect, playsWhenShown, duration, usesRealTime, isRemovedAtEnd)
    METHODS(Play, Stop, Clear)

    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;
    void Check(ContentCheck& check) const override;

private:
    ParticleCloud cloud;
};

}  // namespace engine

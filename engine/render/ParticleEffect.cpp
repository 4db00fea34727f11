/*
 * Ties a particle cloud to an entity: enabling the component may start the effect, each late frame
 * advances the cloud, and disabling it clears the particles at once. The end is noticed in the
 * frame in which the cloud stops being alive.
 */
#include "engine/render/ParticleEffect.h"

#include "engine/content/Content.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/platform/Window.h"
#include "engine/render/CameraView.h"

namespace engine {

REGISTER(ParticleEffect)

namespace {
std::vector<ParticleEffect*> shownEffects;
}

const std::vector<ParticleEffect*>& ParticleEffect::Shown() { return shownEffects; }

void ParticleEffect::Check(ContentCheck& check) const {
    check.That(FindParticles(effect), "no effect '" + effect + "'; nearest: " + NearestName(effect, ParticleNames()));
}

void ParticleEffect::Play() {
    const ParticleRecipe* recipe = FindParticles(effect);
    if (!recipe) return Log::Error(this, "[Render] no effect '" + effect + "', nothing is played");
    cloud.Play(*recipe, duration);
}

void ParticleEffect::Stop() { cloud.Stop(); }
void ParticleEffect::Clear() { cloud.Clear(); }

void ParticleEffect::OnEnabled() {
    shownEffects.push_back(this);
    if (playsWhenShown) Play();
}

void ParticleEffect::OnDisabled() {
    std::erase(shownEffects, this);
    cloud.Clear();
}

void ParticleEffect::OnLateFrame() {
    if (!cloud.IsAlive()) return;
    cloud.layer = GetEntity().layer;
    std::optional<Vec3> eye;
    // Without a window the eye stays empty and the cloud merely counts time; with a window but no
    // camera, the world's origin serves as the eye.
    if (Window::Current()) eye = CameraView::Main() ? CameraView::Main()->GetEntity().Position() : Vec3(0);
    cloud.Advance(usesRealTime ? Time::RealDelta() : Time::Delta(), GetEntity().WorldMatrix(), eye);
    if (cloud.IsAlive()) return;
    OnEnded.Raise();
    // Comes after the event, so listeners still find the entity.
    if (isRemovedAtEnd) Destroy(&GetEntity());
}

}  // namespace engine

#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Figure.h"

namespace engine {

/// One kind of particle within an effect; see the head of content/look/effects.json.
struct ParticleKind {
    std::vector<std::string> models;
    int burst = 0;     // thrown at once, at the start
    float rate = 0;    // per second, while the effect runs
    float delay = 0;   // seconds
    Vec2 life{1, 1};   // seconds, from and to
    Vec2 size{1, 1};   // factors on the model
    Vec2 speed{0, 0};  // metres per second
    Vec3 direction = UP;
    float spread = 0;  // degrees off the direction
    Vec3 room{0};      // size of the ellipsoid in which they start
    bool startsOnRim = false;
    float gravity = 0, drag = 0, wander = 0, orbit = 0;
    Vec2 spin{0, 0};          // degrees per second
    std::vector<float> grow;  // factors on the size at evenly spaced times of its life
    bool staysBehind = true;  // does not follow the effect when that moves
    bool standsUpright = false, facesCamera = false, pointsOutward = false;
};

struct ParticleRecipe {
    std::string name;
    float duration = 1;  // seconds in which it throws particles
    bool loops = false;
    std::vector<ParticleKind> kinds;
};

/// Null when there is no such effect.
const ParticleRecipe* FindParticles(std::string_view name);
std::vector<std::string> ParticleNames();

/// The particles of one running effect. Each is a small model, so they have the same colours and light as other things.
class ParticleCloud {
public:
    void Play(const ParticleRecipe& recipe, float durationOverride = 0);
    /// Throws no more; those in the air live on.
    void Stop();
    void Clear();
    /// True until the last particle is gone.
    bool IsAlive() const;

    /// `eye` is the camera's place, or nothing while the effect is out of view. Then no particles are computed. When it
    /// comes into view again, they are where they would be if it had been in view all the time.
    void Advance(float seconds, const Mat4& place, std::optional<Vec3> eye);
    /// Adds the particles in the air to two lists: those without gravity, and those with it.
    void Collect(std::vector<const Figure*>& floating, std::vector<const Figure*>& falling) const;

    int layer = 0;
    std::optional<Color> outline;    // round all of them together
    std::vector<std::string> coats;  // each particle wears one of them, by chance; none: its model's colours

private:
    struct Particle {
        Figure figure;
        Vec3 position{0}, speed{0}, turn{0}, spin{0};
        float age = 0, life = 0, size = 1;
        const ParticleKind* kind = nullptr;
    };
    void Step(float seconds, const Mat4& place, Vec3 eye);
    void StopWhenOver();
    size_t MostAtOnce() const;
    void Throw(const ParticleKind& kind, const Mat4& place);
    void Move(Particle& particle, float seconds, const Mat4& place, Vec3 eye);
    float Random();
    float Between(Vec2 range) { return range.x + (range.y - range.x) * Random(); }

    const ParticleRecipe* recipe = nullptr;
    std::vector<Particle> particles;  // dead ones are used again
    std::vector<float> owed;          // per kind: the fraction of a particle that is due but not thrown yet
    float time = 0, duration = 0, longestLife = 0, stoppedAt = 0, unseen = 0;
    bool isThrowing = false;
    // Particles have their own random numbers. With the game's, what is in view would change what happens in the game.
    uint32_t seed = 12345;
};

}  // namespace engine

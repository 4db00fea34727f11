/*
 * Reads particle recipes and simulates the clouds made from them. Play() picks a recipe, then
 * Advance() carries the cloud forward: seen, it throws new particles and then moves the living
 * ones; unseen, it counts time and catches up later. A particle without a kind is dead, and its
 * slot and figure wait for reuse by a later throw of the same model. Collect() sorts the living
 * figures into floating and falling ones.
 */
#include "engine/render/Particles.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <map>
#include <utility>

#include "engine/render/LookFile.h"

namespace engine {

namespace {

/// Reads a range; a single number is both ends of it.
Vec2 ReadRange(const Node& node, const char* key, Vec2 missing) {
    if (!node.Has(key)) return missing;
    const Node& value = node[key];
    return value.IsNumber() ? Vec2(value.AsFloat()) : Vec2(value[0].AsFloat(), value[1].AsFloat());
}

ParticleKind ReadParticleKind(const Node& node) {
    ParticleKind kind;
    kind.models = LookNames(node["models"]);
    kind.burst = int(node["burst"].AsInt());
    kind.rate = node["rate"].AsFloat();
    kind.delay = node["delay"].AsFloat();
    kind.life = ReadRange(node, "life", kind.life);
    kind.size = ReadRange(node, "size", kind.size);
    kind.speed = ReadRange(node, "speed", kind.speed);
    kind.spin = ReadRange(node, "spin", kind.spin);
    kind.direction = Normalized(LookVec3(node["direction"], UP));
    kind.spread = node["spread"].AsFloat();
    kind.room = LookVec3(node["room"]);
    kind.startsOnRim = node["rim"].AsBool();
    kind.gravity = node["gravity"].AsFloat();
    kind.drag = node["drag"].AsFloat();
    kind.wander = node["wander"].AsFloat();
    kind.orbit = node["orbit"].AsFloat();
    for (const Node& size : node["grow"].Items()) kind.grow.push_back(size.AsFloat());
    // Move() blends between two neighbours, so it needs at least two sizes; with fewer, the
    // particle grows, holds and shrinks again.
    if (kind.grow.size() < 2) kind.grow = {0, 1, 1, 1, 0};
    kind.staysBehind = node["stays"].AsBool(true);
    kind.facesCamera = node["faces"].AsBool();
    kind.standsUpright = node["upright"].AsBool(kind.facesCamera);
    kind.pointsOutward = node["outward"].AsBool();
    return kind;
}

const std::map<std::string, ParticleRecipe, std::less<>>& ParticleRecipes() {
    // Built at first use and then unchanged, so a cloud may keep pointers to recipes and their
    // kinds.
    static const auto recipes = [] {
        std::map<std::string, ParticleRecipe, std::less<>> result;
        const Node file = ReadLookFile("effects.json");
        for (const auto& [name, entry] : file["effects"].Entries()) {
            ParticleRecipe recipe{name, entry["duration"].AsFloat(1), entry["loop"].AsBool(), {}};
            for (const Node& kind : entry["particles"].Items()) recipe.kinds.push_back(ReadParticleKind(kind));
            result.emplace(name, std::move(recipe));
        }
        return result;
    }();
    return recipes;
}

}  // namespace

const ParticleRecipe* FindParticles(std::string_view name) {
    const auto found = ParticleRecipes().find(name);
    return found == ParticleRecipes().end() ? nullptr : &found->second;
}

std::vector<std::string> ParticleNames() {
    std::vector<std::string> names;
    for (const auto& [name, recipe] : ParticleRecipes()) names.push_back(name);
    return names;
}

void ParticleCloud::Play(const ParticleRecipe& newRecipe, float durationOverride) {
    // Particles point into their recipe's kinds and wear its models, so a change of recipe drops
    // them; a replay of the same one leaves them in the air.
    if (recipe != &newRecipe) particles.clear();
    recipe = &newRecipe;
    owed.assign(recipe->kinds.size(), 0);
    time = unseen = stoppedAt = 0;
    duration = durationOverride > 0 ? durationOverride : recipe->duration;
    isThrowing = true;
    longestLife = 0;
    for (const ParticleKind& kind : recipe->kinds) longestLife = std::max(longestLife, kind.life.y);
}

void ParticleCloud::Stop() {
    // A second Stop() must not move this time, or the cloud would live longer. Stopped at 2 s with
    // a longest life of 3 s, it is alive until 5 s.
    if (isThrowing) stoppedAt = time;
    isThrowing = false;
}

void ParticleCloud::Clear() {
    Stop();
    // Set back by the longest life, so IsAlive() turns false at once.
    stoppedAt = time - longestLife;
    unseen = 0;
    for (Particle& particle : particles) particle.kind = nullptr;
}

bool ParticleCloud::IsAlive() const { return recipe && (isThrowing || time < stoppedAt + longestLife); }

float ParticleCloud::Random() {
    seed = seed * 1664525u + 1013904223u;
    return float(seed >> 8) / float(1 << 24);
}

// An estimate for reserving memory: a burst of 10, a rate of 20 and a life of up to 1.5 s give 10
// + 30 + 1 = 41.
size_t ParticleCloud::MostAtOnce() const {
    float most = 0;
    for (const ParticleKind& kind : recipe->kinds) most += float(kind.burst) + kind.rate * kind.life.y + 1;
    return size_t(most);
}

void ParticleCloud::Throw(const ParticleKind& kind, const Mat4& place) {
    const std::string& model = kind.models[size_t(Random() * 0.9999f * float(kind.models.size()))];
    auto particle = std::find_if(particles.begin(), particles.end(),
                                 [&](const Particle& old) { return !old.kind && old.figure.Source().name == model; });
    if (particle == particles.end()) {
        Figure figure(model);
        if (figure.IsEmpty()) return;
        figure.castsShadow = false;
        if (particles.empty()) particles.reserve(MostAtOnce());
        particles.push_back({std::move(figure)});
        particle = particles.end() - 1;
    }
    // A point in the unit ball, or on its surface.
    const float height = 2 * Random() - 1, around = 6.2832f * Random(), flat = std::sqrt(1 - height * height);
    // The cube root spreads the points evenly through the volume: 0.125 gives radius 0.5, inside
    // which lies one eighth of the ball.
    const Vec3 point = Vec3(flat * std::sin(around), height, flat * std::cos(around)) *
                       (kind.startsOnRim ? 1.0f : std::cbrt(Random()));
    const Quat lean = FromEuler({0, Random() * 360, 0}) * FromAxis(RIGHT, kind.spread * std::sqrt(Random()));
    // The cone stands round the direction, whichever way that points.
    const Vec3 side = std::abs(kind.direction.y) > 0.999f ? RIGHT : Normalized(glm::cross(UP, kind.direction));
    // The middle column is the direction, so the frame carries UP to the direction, and the cone
    // with it.
    const glm::mat3 frame(side, kind.direction, glm::cross(side, kind.direction));
    if (!coats.empty()) particle->figure.SetCoat(coats[size_t(Random() * 0.9999f * float(coats.size()))]);
    particle->kind = &kind;
    particle->age = 0;
    particle->life = Between(kind.life);
    particle->size = Between(kind.size);
    particle->position = point * kind.room * 0.5f;
    particle->speed = frame * (lean * UP) * Between(kind.speed);
    particle->turn = kind.standsUpright ? Vec3(0, Random() * 360, 0) : Vec3(Random(), Random(), Random()) * 360.0f;
    // Tilts by the point's angle from UP and then turns to the point's side, so the particle's up
    // points away from the middle.
    if (kind.pointsOutward) particle->turn = glm::degrees(Vec3(std::acos(height), around, 0));
    particle->spin = Vec3(kind.standsUpright ? 0 : 1, 1, 0) * Between(kind.spin);
    if (kind.staysBehind) {
        // From here on the particle lives in world space and no longer follows the entity; the
        // others stay in the entity's space, and Move() applies the place each time.
        particle->position = Vec3(place * Vec4(particle->position, 1));
        particle->speed = glm::mat3(place) * particle->speed;
    }
}

void ParticleCloud::Move(Particle& p, float seconds, const Mat4& place, Vec3 eye) {
    const ParticleKind& kind = *p.kind;
    p.age += seconds;
    if (p.age >= p.life) {
        p.kind = nullptr;
        return;
    }
    p.speed.y -= kind.gravity * seconds;
    // Exponential, so two steps of half the length brake as much as one whole step.
    p.speed *= std::exp(-kind.drag * seconds);
    p.position += p.speed * seconds;
    if (kind.orbit != 0) p.position = FromEuler({0, kind.orbit * seconds, 0}) * p.position;
    p.turn += p.spin * seconds;
    // With sizes {0, 1, 1, 1, 0}, an age of 0.25 s in a life of 2 s gives 0.5: halfway between the
    // first two.
    const float at = p.age / p.life * float(kind.grow.size() - 1);
    const size_t step = std::min(size_t(at), kind.grow.size() - 2);
    const float size = p.size * glm::mix(kind.grow[step], kind.grow[step + 1], at - float(step));
    // Light ones sway as they rise.
    const Vec3 sway = Vec3(std::sin(p.age * 5 + p.turn.y), 0, std::cos(p.age * 4 + p.turn.y)) * kind.wander;
    Vec3 turn = p.turn;
    if (kind.facesCamera) {
        // Flat particles only rock a little. If they turned all round, they would vanish when seen from the edge.
        const Vec3 way = eye - (kind.staysBehind ? p.position : Vec3(place * Vec4(p.position, 1)));
        turn.y = glm::degrees(std::atan2(way.x, way.z)) + 35 * std::sin(p.age * 4 + p.life * 40);
    }
    const Mat4 own = glm::translate(Mat4(1), p.position + sway) * glm::mat4_cast(FromEuler(turn)) *
                     glm::scale(Mat4(1), Vec3(std::max(size, 0.0f)));
    p.figure.place = kind.staysBehind ? own : place * own;
    p.figure.layer = layer;
    p.figure.outline = outline;
    p.figure.Update();
}

void ParticleCloud::Advance(float seconds, const Mat4& place, std::optional<Vec3> eye) {
    if (!IsAlive()) return;
    if (!eye) {
        unseen += seconds;
        time += seconds;
        StopWhenOver();
        if (!IsAlive()) Clear();  // also removes particles that were in the air when the effect was last seen
        return;
    }
    if (unseen > 0) {  // add the particles that were thrown out of view and are still in the air
        constexpr float STEP = 1 / 30.0f;
        // Particles older than the longest life would be gone by now. After 5 s unseen and with a
        // longest life of 2 s, time goes back by 2 s and is replayed in steps of at most 1/30 s.
        float missed = std::min(std::exchange(unseen, 0.0f), longestLife);
        for (time -= missed; missed > 0; missed -= STEP) Step(std::min(missed, STEP), place, *eye);
    }
    Step(seconds, place, *eye);
}

void ParticleCloud::Step(float seconds, const Mat4& place, Vec3 eye) {
    const float before = time;
    time += seconds;
    // The second test serves the replay: an effect that stopped while out of view still throws in
    // steps that begin before stoppedAt.
    if (isThrowing || before < stoppedAt)
        for (size_t i = 0; i < recipe->kinds.size(); ++i) {
            const ParticleKind& kind = recipe->kinds[i];
            // The time of the next burst. A looping effect has one in each round.
            const float round = recipe->loops ? std::max(std::ceil((before - kind.delay) / duration), 0.0f) : 0;
            // In a loop with delay 0.5, duration 2 and before at 2.4, round is 1 and the burst
            // falls at 2.5.
            const float burstAt = kind.delay + round * duration;
            // Closed at the start and open at the end, so that a burst on the border of two steps
            // happens once.
            if (burstAt >= before && burstAt < time)
                for (int k = 0; k < kind.burst; ++k) Throw(kind, place);
            if (time < kind.delay) continue;
            // The fraction carries over: a rate of 20 at 60 steps per second adds a third each
            // time, so about every third step throws one.
            for (owed[i] += kind.rate * seconds; owed[i] >= 1; --owed[i]) Throw(kind, place);
        }
    StopWhenOver();
    for (Particle& particle : particles)
        if (particle.kind) Move(particle, seconds, place, eye);
}

void ParticleCloud::StopWhenOver() {
    if (isThrowing && !recipe->loops && time >= duration) Stop();
}

void ParticleCloud::Collect(std::vector<const Figure*>& floating, std::vector<const Figure*>& falling) const {
    // The lists receive pointers into particles: use them before the next Play() or Advance(),
    // which may move or remove the particles.
    for (const Particle& particle : particles)
        if (particle.kind && particle.age > 0)
            (particle.kind->gravity > 0 ? falling : floating).push_back(&particle.figure);
}

}  // namespace engine

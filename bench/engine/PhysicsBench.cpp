// Measures ray casts, character moves and path finding in a furnished storey of 800 solids.

#include <benchmark/benchmark.h>

#include "engine/navigation/NavigationSurface.h"
#include "engine/physics/CharacterMover.h"
#include "engine/physics/PhysicsBody.h"

namespace {

using namespace engine;

struct BenchStorey {
    PhysicsWorld world;
    std::vector<NavigationPart> parts;
    std::vector<Bounds> bounds;

    BenchStorey() {
        Add(Solid::Box({{10, -0.1f, 10}}, {24, 0.2f, 24}), true);
        for (int i = 0; i < 799; ++i) {
            const Vec3 place(0.35f + float(i % 28) * 0.7f, 0.25f + float(i * 7 % 5) * 0.4f,
                             0.35f + float(i / 28) * 0.7f);
            Add(Solid::Box({place, FromEuler({0, float(i * 31 % 90), 0})}, {0.3f, 0.5f, 0.2f}), false);
        }
    }
    void Add(const Solid& solid, bool isGround) {
        PhysicsShape description;
        description.solid = solid;
        world.SetOn(*world.AddShape(description), true);
        parts.push_back({solid, isGround});
        bounds.push_back(solid.WorldBounds());
    }
    static BenchStorey& Get() {
        static BenchStorey& storey = *new BenchStorey;
        return storey;
    }
};

Vec3 BenchDirection(int i) {
    return glm::normalize(Vec3(std::sin(float(i) * 0.37f), 0.05f, std::cos(float(i) * 0.37f)));
}

void RayWithAllHits(benchmark::State& state) {
    ShapeHit hits[100];
    int i = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(BenchStorey::Get().world.RayCast({10, 1, 10}, BenchDirection(++i), 30, {}, hits));
}
BENCHMARK(RayWithAllHits);

void SphereCastOf5Metres(benchmark::State& state) {
    ShapeHit hits[100];
    int i = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            BenchStorey::Get().world.SphereCast({10, 1, 10}, 0.2f, BenchDirection(++i), 5, {}, hits));
}
BENCHMARK(SphereCastOf5Metres);

void CharacterMove(benchmark::State& state) {
    PhysicsWorld& world = BenchStorey::Get().world;
    CharacterMover mover;
    mover.radius = 0.12f;
    mover.height = 0.3f;
    PhysicsShape* self = world.AddShape({});
    Vec3 feet(10, 0, 10);
    int i = 0;
    for (auto _ : state) feet = mover.Move(world, *self, feet, BenchDirection(++i / 50) * 0.03f, true).feet;
    world.RemoveShape(self);
}
BENCHMARK(CharacterMove);

void StepWithFiftyBalls(benchmark::State& state) {
    PhysicsWorld& world = BenchStorey::Get().world;
    std::vector<std::pair<PhysicsBody*, PhysicsShape*>> balls;
    for (int i = 0; i < 50; ++i) {
        PhysicsShape description;
        description.solid = Solid::Sphere({float(i % 10) * 2 + 1, 3, float(i / 10) * 4 + 1}, 0.1f);
        balls.emplace_back(world.AddBody({description.solid.center}), world.AddShape(description));
        world.SetOn(*balls.back().second, true);
        world.Attach(*balls.back().second, balls.back().first);
        balls.back().first->SetKinematic(false);
    }
    for (auto _ : state) {
        for (auto& [body, shape] : balls) body->WakeUp();
        world.Step(0.02f);
    }
    for (auto& [body, shape] : balls) {
        world.RemoveShape(shape);
        world.RemoveBody(body);
    }
}
BENCHMARK(StepWithFiftyBalls);

void PathThroughTheStorey(benchmark::State& state) {
    NavigationSurface surface({"Cat", 0.12f, 0.3f, 0.1f, 40, 0.06f});
    surface.Update(BenchStorey::Get().parts, BenchStorey::Get().bounds);
    std::vector<Vec3> corners;
    for (auto _ : state) benchmark::DoNotOptimize(surface.FindPath({-1, 0, -1}, {21, 0, 21}, corners));
    state.counters["corners"] = double(corners.size());
}
BENCHMARK(PathThroughTheStorey);

void CutTheSurface(benchmark::State& state) {
    for (auto _ : state) {
        NavigationSurface surface({"Cat", 0.12f, 0.3f, 0.1f, 40, 0.06f});
        surface.Update(BenchStorey::Get().parts, BenchStorey::Get().bounds);
    }
}
BENCHMARK(CutTheSurface)->Unit(benchmark::kMillisecond);

}  // namespace

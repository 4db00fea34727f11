// What the basic parts of the engine cost, compared with plain C++.

#include <benchmark/benchmark.h>

#include <memory>

#include "engine/Prelude.h"

namespace {

struct BenchCounter : Component {
    int frames = 0;
    void OnFrame() override { ++frames; }
};
REGISTER(BenchCounter)

/// The same work without an engine.
struct BareCounter {
    virtual ~BareCounter() = default;
    virtual void OnFrame() { ++frames; }
    int frames = 0;
};

/// A second class, because with only one the compiler could replace the virtual call by a direct one.
struct BareDoubleCounter final : BareCounter {
    void OnFrame() override { frames += 2; }
};

constexpr int MANY = 10000;

void BareVirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<BareCounter>> counters;
    for (int i = 0; i < MANY; ++i)
        counters.push_back(i % 2 ? std::make_unique<BareCounter>() : std::make_unique<BareDoubleCounter>());
    for (auto _ : state)
        for (const auto& counter : counters) counter->OnFrame();
}
BENCHMARK(BareVirtualCalls)->Unit(benchmark::kMicrosecond);

void ComponentTicks(benchmark::State& state) {
    Scenes::LoadText(R"({"entities": []})");
    for (int i = 0; i < MANY; ++i) Entity::New("Counter")->Add<BenchCounter>();
    Frame::Run(Frame::LENGTH);
    for (auto _ : state) Frame::Run(Frame::LENGTH);
    Application::Shutdown();
}
BENCHMARK(ComponentTicks)->Unit(benchmark::kMicrosecond);

Routine WaitForEver() {
    while (true) AWAIT(NextFrame());
}
void RoutineSteps(benchmark::State& state) {
    Scenes::LoadText(R"({"entities": []})");
    const Ref<BenchCounter> owner = Entity::New("Owner")->Add<BenchCounter>();
    for (int i = 0; i < MANY; ++i) owner->StartRoutine(WaitForEver());
    for (auto _ : state) Frame::Run(Frame::LENGTH);
    Application::Shutdown();
}
BENCHMARK(RoutineSteps)->Unit(benchmark::kMicrosecond);

void CloneAndDestroy(benchmark::State& state) {
    Scenes::LoadText(R"({"entities": []})");
    const Ref<Entity> original = Entity::New("Original");
    original->Add<BenchCounter>();
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i) Destroy(Clone(original));
        Frame::Run(Frame::LENGTH);
    }
    Application::Shutdown();
}
BENCHMARK(CloneAndDestroy)->Unit(benchmark::kMicrosecond);

}  // namespace

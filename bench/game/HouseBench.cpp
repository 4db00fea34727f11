// The house as it is played, without drawing: how long it takes to load, and what one of its frames costs.

#include <benchmark/benchmark.h>

#include "engine/Prelude.h"

namespace {

void StartTheGame() {
    Log::ToConsole(false);
    Application::Start("boot");
    for (int i = 0; i < 1200; ++i) Frame::Run(Frame::LENGTH);  // loading panel, pets, the first wish
}

void HouseLoad(benchmark::State& state) {
    StartTheGame();
    for (auto _ : state) {
        const SceneLoadRef unload = Scenes::Unload("house"), load = Scenes::Load("house", false);
        while (!load->Done()) Frame::Run(Frame::LENGTH);
    }
    Application::Shutdown();
}
BENCHMARK(HouseLoad)->Unit(benchmark::kMillisecond);

void HouseFrame(benchmark::State& state) {
    StartTheGame();
    for (auto _ : state) Frame::Run(Frame::LENGTH);
    Application::Shutdown();
}
BENCHMARK(HouseFrame)->Unit(benchmark::kMicrosecond);

}  // namespace

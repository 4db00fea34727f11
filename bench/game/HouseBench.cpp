// The house as it is played, without drawing: how long it takes to load, and what one of its frames costs.

#include <benchmark/benchmark.h>

#include "bench/game/StartTheGame.h"
#include "engine/navigation/Navigation.h"
#include "game/Catnap/Catnap.h"
#include "game/Catnap/CatnapAppear.h"
#include "game/Catnap/CatnapRage.h"
#include "game/Pets/PetsManager.h"

namespace {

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

void FillTheHouse() {
    for (const char* skin : {"name_pet1", "name_pet2", "name_pet3", "name_pet4", "name_pet5", "name_pet22", "name_kitten"})
        PetsManager::Instance()->CreateNewPet(skin, "Tom", false, PetBoxType::None, EnPetSpawnType::FLOOR);
}

/// As many pets as the house takes.
void FullHouseFrame(benchmark::State& state) {
    StartTheGame();
    FillTheHouse();
    for (auto _ : state) Frame::Run(Frame::LENGTH);
    Application::Shutdown();
}
BENCHMARK(FullHouseFrame)->Unit(benchmark::kMicrosecond);

/// The same while the sleepy creature runs wild among them.
void RageFrame(benchmark::State& state) {
    StartTheGame();
    FillTheHouse();
    Scenes::Find<CatnapAppear>()->Appear({});
    for (int i = 0; i < 600; ++i) Frame::Run(Frame::LENGTH);
    Scenes::Find<CatnapRageMode>()->_duration = 1e6f;
    Scenes::Find<CatnapHitDetector>()->Hit();
    for (auto _ : state) Frame::Run(Frame::LENGTH);
    state.SetLabel(Scenes::Find<CatnapAI>()->CurrentBehaviour()->Class()->shortName);
    Application::Shutdown();
}
BENCHMARK(RageFrame)->Unit(benchmark::kMicrosecond);

/// From where the player begins to the kitchen.
void PathThroughTheHouse(benchmark::State& state) {
    StartTheGame();
    const Vec3 from{13.9f, 0, 11.2f}, to{11.2f, 0, 7.5f};
    std::vector<Vec3> corners;
    PathStatus status = PathStatus::None;
    for (auto _ : state) status = Navigation::FindPath(from, to, corners);
    state.counters["corners"] = double(corners.size());
    state.counters["status"] = double(status);
    Application::Shutdown();
}
BENCHMARK(PathThroughTheHouse)->Unit(benchmark::kMicrosecond);

}  // namespace

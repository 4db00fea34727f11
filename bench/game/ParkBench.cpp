// The park with its visitors, without drawing.

#include <benchmark/benchmark.h>

#include "bench/game/StartTheGame.h"
#include "game/Park/Crowd/RavidoduzsNPCManager.h"

namespace {

/// The game never makes more visitors than there are places for them. To get more, this adds several for each place.
void BringVisitors(int count) {
    const Ref<RavidoduzsNPCManager> old = RavidoduzsNPCManager::Current();
    const Ref<Entity> stage = Entity::New("Crowd");
    stage->SetActive(false);
    const Ref<RavidoduzsNPCManager> crowd = stage->Add<RavidoduzsNPCManager>();
    crowd->player = old->player;
    crowd->playerCamera = old->playerCamera;
    crowd->npcTemplate = old->npcTemplate;
    crowd->outfits = old->outfits;
    crowd->despawnAnimation = old->despawnAnimation;
    crowd->npcEmojies = old->npcEmojies;
    crowd->numNPCs = count;
    while (int(crowd->spawnPoints.size()) < count)
        crowd->spawnPoints.push_back(old->spawnPoints[crowd->spawnPoints.size() % old->spawnPoints.size()]);
    Destroy(old->EntityRef());
    Frame::Run(Frame::LENGTH);
    stage->SetActive(true);
}

void ParkFrame(benchmark::State& state) {
    StartTheGame();
    const SceneLoadRef unload = Scenes::Unload("house"), load = Scenes::Load("park", false);
    while (!load->Done()) Frame::Run(Frame::LENGTH);
    for (int i = 0; i < 10; ++i) Frame::Run(Frame::LENGTH);
    BringVisitors(int(state.range(0)));
    for (int i = 0; i < 600; ++i) Frame::Run(Frame::LENGTH);
    for (auto _ : state) Frame::Run(Frame::LENGTH);
    state.counters["visitors"] = double(Scenes::FindAll<RavidoduzNPC>().size());
    Application::Shutdown();
}
BENCHMARK(ParkFrame)->Arg(0)->Arg(6)->Arg(60)->Unit(benchmark::kMicrosecond);

}  // namespace

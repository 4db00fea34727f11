// The house during play, without drawing: how long it takes to load, and how long a frame takes.

#include <benchmark/benchmark.h>

#include "bench/game/StartTheGame.h"
#include "engine/navigation/Navigation.h"
#include "game/Activities/RoboCleaner.h"
#include "game/Activities/Train.h"
#include "game/Catnap/Catnap.h"
#include "game/Catnap/CatnapAppear.h"
#include "game/Catnap/CatnapRage.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Pets/PetsManager.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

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
    for (const char* skin :
         {"name_pet1", "name_pet2", "name_pet3", "name_pet4", "name_pet5", "name_pet22", "name_kitten"})
        PetsManager::Instance()->CreateNewPet(skin, "Tom", false, PetBoxType::None, EnPetSpawnType::FLOOR);
}

/// A frame with as many pets as the house can hold.
void FullHouseFrame(benchmark::State& state) {
    StartTheGame();
    FillTheHouse();
    for (auto _ : state) Frame::Run(Frame::LENGTH);
    Application::Shutdown();
}
BENCHMARK(FullHouseFrame)->Unit(benchmark::kMicrosecond);

/// The same while two pets fight, one runs wild, and the robot cleaner and the toy train are running.
void BusyHouseFrame(benchmark::State& state) {
    StartTheGame();
    FillTheHouse();
    for (int i = 0; i < 600; ++i) Frame::Run(Frame::LENGTH);
    const Ref<WishesManager> wishes = WishesManager::Instance();
    std::string running;
    const auto keepUp = [&](const char* kind) {
        Ref<WishBehaviour> wish;
        const Ref<Wish> prototype = Templates::Load(std::string("wishes/") + kind)->Get<Wish>();
        for (int tries = 0; tries < 2000 && !(wish && wish->IsActive()); ++tries, Frame::Run(Frame::LENGTH))
            if (!wishes->IsWishScheduled(prototype, wish))
                for (const Ref<Character>& pet : wishes->GetFreeCharacters(false))
                    if (!wishes->IsWishScheduled(prototype, wish)) wishes->SetupWishForced(prototype, pet, false);
        if (wish && wish->IsActive()) running += std::string(kind) + " ";
    };
    keepUp("StopFightWish");
    keepUp("RageWish");
    const Ref<RoboCleaner> cleaner = Scenes::Find<RoboCleaner>();
    const Ref<Train> train = Scenes::Find<Train>();
    CloseWindows();
    const double start = Time::Now();
    for (auto _ : state) {
        if (cleaner->CanApply(nullptr)) cleaner->Apply(nullptr, nullptr);
        train->Run();
        Frame::Run(Frame::LENGTH);
    }
    state.counters["clock"] =
        (Time::Now() - start) /
        (double(state.iterations()) * Frame::LENGTH);  // must be 1; less means that a window has stopped the clock
    state.SetLabel(running + (cleaner->CanApply(nullptr) ? "" : "cleaner ") + (train->Active() ? "" : "train"));
    Application::Shutdown();
}
BENCHMARK(BusyHouseFrame)->Unit(benchmark::kMicrosecond);

/// A frame of a full house while the sleepy creature runs wild among the pets.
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

/// Finds the path from the player's first place to the kitchen.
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

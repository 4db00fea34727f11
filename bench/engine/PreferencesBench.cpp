// How much time of a frame saving takes.

#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/platform/Preferences.h"

using namespace engine;

static void CommitOfAFewKeys(benchmark::State& state) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "housecat-bench-preferences";
    std::filesystem::remove_all(folder);
    {
        PreferenceStore store((folder / "preferences.db").string());
        for (int i = 0; i < 500; ++i) store.SetString("pet" + std::to_string(i), std::string(300, 'm'));
        store.Commit();
        int round = 0;
        for (auto _ : state) {
            ++round;
            for (int i = 0; i < state.range(0); ++i) store.SetInt("key" + std::to_string(i), round);
            store.Commit();
        }
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(CommitOfAFewKeys)->Arg(1)->Arg(5)->Arg(50)->Unit(benchmark::kMicrosecond);

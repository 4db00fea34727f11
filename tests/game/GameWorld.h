#pragma once
#include "game/Saving/PrefsSaveService.h"
#include "game/Saving/SaveHolder.h"
#include "tests/PlayWorld.h"

/// A world with the game's ground under it: an empty save of its own, services that have nothing to show, no listeners
/// of earlier tests.
class GameWorld : public PlayWorld {
public:
    explicit GameWorld(const std::string& fileOrText = R"({"entities": []})") : PlayWorld((FreshSave(), fileOrText)) {
        StartServices();
    }

    /// Runs a start-up service to its end.
    template <class Service> void Initialize(Service& service) {
        Routine routine = service.InitializeAsync();
        while (routine.Step()) Frames(1);
    }

private:
    static void FreshSave();
    static void StartServices();
};

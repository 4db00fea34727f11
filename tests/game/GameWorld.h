#pragma once
#include "game/Saving/PrefsSaveService.h"
#include "game/Saving/SaveHolder.h"
#include "tests/PlayWorld.h"

/// A `PlayWorld` for classes of the game: it has an empty saved game, services that show no screens, and no listeners
/// of earlier tests.
class GameWorld : public PlayWorld {
public:
    explicit GameWorld(const std::string& fileOrText = R"({"entities": []})") : PlayWorld((FreshSave(), fileOrText)) {
        StartServices();
    }

    /// Starts a service and waits until it is ready.
    template <class Service> void Initialize(Service& service) {
        Routine routine = service.InitializeAsync();
        while (routine.Step()) Frames(1);
    }

private:
    static void FreshSave();
    static void StartServices();
};

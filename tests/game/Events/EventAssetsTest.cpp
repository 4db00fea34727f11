/*
 * Checks the order in which a GameEvent asset calls its listeners and how long it keeps its
 * payload. Three PauseEar components refer to one asset by name and write into one shared string,
 * so the order of the letters is the order of the calls.
 */
#include "game/Events/EventAssets.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

namespace {

/// Records its name when it hears the event, and "!" if the event's payload is its own entity.
class PauseEar final : public Component {
public:
    void OnEnabled() override {
        onPause.EventHandler.Add(this, &PauseEar::Heard);
        onPause.Subscribe();
        onPause.Subscribe();  // a second call must change nothing
    }
    void Heard(Ref<GameEvent> event) {
        heard += Name() + (event->data == Ref<Object>(&GetEntity()) ? "!" : "");
        // Leaving in the middle of a call must not make the event skip those still waiting: "b"
        // leaves, and "a" is heard after it.
        if (leaves) onPause.Unsubscribe();
    }
    static inline std::string heard;

    Quarlo::Core::GenericGameEventListener<GameEvent> onPause;
    bool leaves = false;
    FIELDS(onPause, leaves)
};

}  // namespace

REGISTER(PauseEar)

TEST(EventAssets, TheLastListenerHearsItFirstAndThePayloadIsGoneAfterwards) {
    Assets::Forget();
    // The asset has to exist before the world is built, because the scene text refers to it by
    // this name.
    const Ref<GameEvent> paused = Assets::Make<GameEvent>("ApplicationPaused");
    PlayWorld world(R"({"entities": [
      {"name": "a", "components": [{"type": "PauseEar", "onPause": {"m_Event": "asset:ApplicationPaused"}}]},
      {"name": "b", "components": [{"type": "PauseEar", "onPause": {"m_Event": "asset:ApplicationPaused"}, "leaves": true}]},
      {"name": "c", "components": [{"type": "PauseEar", "onPause": {"m_Event": "asset:ApplicationPaused"}}]}]})");
    PauseEar::heard.clear();
    // The payload is the entity "a", so only that ear adds the mark: "c", "b", then "a!".
    paused->Trigger(world.Find("a"));
    EXPECT_EQ(PauseEar::heard, "cba!");
    EXPECT_FALSE(paused->data);
    world.Destroy("c");
    world.Frames(1);
    paused->Raise();
    EXPECT_EQ(PauseEar::heard, "cba!a") << "one has left, one is gone";
    Assets::Forget();
}

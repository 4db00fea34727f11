#include <gtest/gtest.h>

#include "engine/scene/SceneEvent.h"
#include "game/Events/EventAssets.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "tests/game/GameWorld.h"

namespace {
struct EventsEar : Object {
    std::string heard;
    void Name(std::string name) { heard += name + " "; }
    void Number(int number) { heard += std::to_string(number) + " "; }
    void Bare() { heard += "bare "; }
};
using Bus = Events<GameEvents>;
}  // namespace

TEST(Events, TypedListenersComeFirstThenThoseWithoutArguments) {
    GameWorld world;
    EventsEar ear;
    Bus::AddListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Bare);
    Bus::AddListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Name);
    Bus::AddListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Name);
    Bus::Invoke(GameEvents::OnPetNameChanged, std::string("milo"));
    EXPECT_EQ(ear.heard, "milo milo bare ");
    Bus::RemoveListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Name);
    ear.heard.clear();
    Bus::Invoke(GameEvents::OnPetNameChanged, std::string("milo"));
    EXPECT_EQ(ear.heard, "bare ");
}

TEST(Events, AnotherPayloadIsAnErrorAndReachesNobody) {
    GameWorld world;
    EventsEar ear;
    Bus::AddListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Name);
    Bus::AddListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Bare);
    Bus::Invoke(GameEvents::OnPetNameChanged, 5);
    EXPECT_EQ(ear.heard, "");
    EXPECT_TRUE(world.Logged("event \"OnPetNameChanged\" exist, but type missmatch!"));
}

namespace {
struct AssetEar final : Component {
    void Hear(Ref<GameEvent> event) { heard += Name() + (event->data ? "+ " : " "); }
    Quarlo::Core::GenericGameEventListener<GameEvent> listener;
    FIELDS(listener)
    static inline std::string heard;
};
REGISTER(AssetEar)
}  // namespace

TEST(EventAssets, TheLastListenerHearsFirstAndThePayloadGoes) {
    const Ref<GameEvent> doorbell = Assets::Make<GameEvent>("Doorbell");
    GameWorld world(R"({"entities": [{"name": "A", "components": [{"type": "AssetEar", "listener": {"m_Event": "Doorbell"}}]},
      {"name": "B", "components": [{"type": "AssetEar", "listener": {"m_Event": "Doorbell"}}]},
      {"name": "C", "components": [{"type": "AssetEar", "listener": {"m_Event": "Doorbell"}}]}]})");
    AssetEar::heard.clear();
    for (const char* name : {"A", "B", "C"}) {
        const Ref<AssetEar> ear = world.Find<AssetEar>(name);
        ear->listener.EventHandler.Add(ear.Get(), &AssetEar::Hear);
        ear->listener.Subscribe();
        ear->listener.Subscribe();
    }
    doorbell->Trigger(world.Find("A"));
    EXPECT_EQ(AssetEar::heard, "C+ B+ A+ ");
    EXPECT_FALSE(doorbell->data);

    Destroy(world.Find("B"));
    world.Frames(2);
    AssetEar::heard.clear();
    doorbell->Raise();
    EXPECT_EQ(AssetEar::heard, "C A ");
}

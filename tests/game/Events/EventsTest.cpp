/*
 * Checks how the event bus for GameEvents matches a payload with its listeners. One EventsEar
 * listens with several methods, each of which adds a word and a space, so the string shows who was
 * called and in what order.
 */
#include <gtest/gtest.h>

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
    // Added first but heard last: order of adding does not put a listener without arguments before
    // a typed one. Name is added twice and therefore called twice.
    Bus::AddListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Bare);
    Bus::AddListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Name);
    Bus::AddListener(GameEvents::OnPetNameChanged, &ear, &EventsEar::Name);
    Bus::Invoke(GameEvents::OnPetNameChanged, std::string("milo"));
    EXPECT_EQ(ear.heard, "milo milo bare ");
    // One removal takes away both entries of Name, which is why only "bare " is left.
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
    // A number goes to an event whose listener takes a string. Even Bare, which needs no payload,
    // must stay silent.
    Bus::Invoke(GameEvents::OnPetNameChanged, 5);
    EXPECT_EQ(ear.heard, "");
    EXPECT_TRUE(world.Logged("event \"OnPetNameChanged\" exist, but type missmatch!"));
}

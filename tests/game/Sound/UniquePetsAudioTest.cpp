#include "game/Sound/UniquePetsAudio.h"

#include <gtest/gtest.h>

#include "tests/game/GameWorld.h"

namespace {

struct Voices : GameWorld {
    Voices() {
        Audio::StopAll();  // sounds of earlier tests
        Initialize(*SoundManager::Instance());
        voices = UniquePetsAudio::Instance();
        voices->config = Assets::Load<UniquePetsAudioConfig>("UniquePetsAudioConfig");
        Initialize(*voices);
    }
    /// Names of the sounds that are playing. Stops them.
    std::string Heard() {
        std::string names;
        for (const Playback* sound : Audio::Playing())
            if (sound->Clip()) names += sound->Clip()->name + " ";
        Audio::StopAll();
        return names;
    }
    Ref<UniquePetsAudio> voices;
};

}  // namespace

TEST(UniquePetsAudio, GreetsNowAndThen) {
    Voices world;
    world.voices->PlayZoneEnterFirstLook("unique_pet2");
    EXPECT_EQ(world.Heard(), "unique_pet2_main ");
    world.Run(10);
    world.voices->PlayZoneEnterRepeat("unique_pet2");
    EXPECT_EQ(world.Heard(), "") << "there was enough talk";
    world.Run(6);
    world.voices->PlayZoneEnterRepeat("unique_pet3");
    EXPECT_EQ(world.Heard(), "unique_pet3_main ");
    world.Run(16);
    world.voices->PlayZoneEnterRepeat("unique_pet3");
    EXPECT_EQ(world.Heard(), "unique_extra1 ");
}

TEST(UniquePetsAudio, SaysNothingWhileTheTelephoneRings) {
    Voices world;
    world.voices->PlayPhoneRing(nullptr);
    world.voices->PlayPetTap("unique_pet1");
    world.voices->PlayZoneEnterFirst();
    EXPECT_EQ(world.Heard(), "phone_ring ");
    world.voices->StopPhoneRing();
    world.voices->PlayPetTap("unique_pet1");
    EXPECT_EQ(world.Heard(), "unique_pet1_main ") << "and no pause was begun by silence";
    world.voices->PlayPetTap("unique_pet1");
    EXPECT_EQ(world.Heard(), "");
}

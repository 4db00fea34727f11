#include <gtest/gtest.h>

#include "game/Sound/SoundManager.h"
#include "tests/game/GameWorld.h"

TEST(SoundManager, EveryIdHasItsClip) {
    for (const EnumEntry& entry : EnumEntries<AudioClipID>())
        EXPECT_TRUE(Assets::Load<AudioClip>(entry.name)) << entry.name;
}

TEST(SoundManager, LoopsEndWithItAndVolumesAreRemembered) {
    GameWorld world;
    const Ref<SoundManager> sounds = SoundManager::Instance();
    world.Initialize(*sounds);
    sounds->SetSoundVolume(1.5f);
    sounds->SetMusicVolume(0.25f);
    EXPECT_EQ(sounds->SoundVolume(), 1);
    EXPECT_EQ(Audio::MusicVolume(), 0.25f);
    const int loop = sounds->PlaySound(AudioClipID::vacuumcleaner_loop, true);
    ASSERT_TRUE(Audio::Find(loop));
    Destroy(sounds);
    world.Frames(2);
    EXPECT_FALSE(Audio::Find(loop) && Audio::Find(loop)->IsPlaying());
}

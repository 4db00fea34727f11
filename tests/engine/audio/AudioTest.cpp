/*
 * Plays a silent clip of one second and moves the sound time on by hand with Audio::Advance, so
 * lengths, pauses and fades can be checked without waiting. The fixture starts Audio before each
 * test and stops it afterwards, while the clip still exists. The last test looks through the
 * samples of the real clips instead.
 */
#include "engine/audio/Audio.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "tests/PlayWorld.h"

using namespace engine;

/// A second of silence to play with.
struct AudioTest : testing::Test {
    AudioClip clip{"second", SOUND_FREQUENCY, 1, SOUND_FREQUENCY};
    void SetUp() override { Audio::Start(true); }
    void TearDown() override { Audio::Stop(); }
    static void Wait(float seconds) {
        // The added half rounds to whole steps: 0.9 seconds are 45 steps even if the product falls
        // just short of 45.
        for (int frame = 0; frame < int(seconds * 50 + 0.5f); ++frame) Audio::Advance(0.02f);
    }
};

TEST_F(AudioTest, SoundsEndOnTimeWithoutACard) {
    const int once = Audio::Play(&clip), looped = Audio::Play(&clip, 1, true);
    Wait(0.9f);
    EXPECT_TRUE(Audio::Find(once));
    Audio::Find(once)->Pause();
    Wait(1);
    ASSERT_TRUE(Audio::Find(once)) << "a paused sound waits";
    Audio::Find(once)->Play();
    Wait(0.2f);
    EXPECT_FALSE(Audio::Find(once));
    EXPECT_TRUE(Audio::Find(looped));
    Audio::SetPaused(true);
    Wait(5);
    // It has played 0.9 + 1 + 0.2 seconds, so it is 0.1 into its third round, give or take one
    // step.
    EXPECT_NEAR(Audio::Find(looped)->Position(), 0.1f, 0.021f) << "nothing moves while everything is paused";
    Audio::SetPaused(false);
    EXPECT_EQ(Audio::Play(nullptr), -1);
}

TEST_F(AudioTest, NothingIsHeardOfAGameThatWasPutAway) {
    const int ring = Audio::Play(&clip, 1, true);
    Application::SetPaused(true);
    EXPECT_TRUE(Audio::IsPaused());
    Application::SetPaused(false);
    Wait(0.1f);
    EXPECT_NEAR(Audio::Find(ring)->Position(), 0.1f, 0.021f);
}

TEST_F(AudioTest, AnEndlessSoundEndsWithWhatMadeIt) {
    PlayWorld world;
    const Ref<Entity> tap = Entity::New("Tap");
    const int running = Audio::Play(&clip, 1, true, tap), dripping = Audio::Play(&clip, 1, false, tap);
    world.Destroy("Tap");
    world.Frames(1);
    // Shorter than the clip, so the sound that does not loop is still playing.
    Wait(0.5f);
    EXPECT_FALSE(Audio::Find(running));
    EXPECT_TRUE(Audio::Find(dripping)) << "the last drop is heard to its end";
}

TEST_F(AudioTest, VolumesFadeAndAFadedOutSoundIsGone) {
    const int music = Audio::PlayMusic(&clip);
    Playback* playback = Audio::Find(music);
    // The second time is the one for fading out: after 0.9 seconds the sound is still there, after
    // 1.1 it is gone.
    playback->SetFadeTimes(0.5f, 1);
    playback->Stop();
    Wait(0.9f);
    EXPECT_TRUE(Audio::Find(music)) << "still fading";
    Wait(0.2f);
    EXPECT_FALSE(Audio::Find(music));
}

TEST(Sounds, AllThatAreDescribedCanBeHeard) {
    const std::vector<Ref<AudioClip>> clips = Assets::All<AudioClip>();
    EXPECT_GT(clips.size(), 100u);
    for (const Ref<AudioClip>& clip : clips) {
        const bool audible = std::any_of(clip->Data().begin(), clip->Data().end(),
                                         [](int16_t sample) { return std::abs(sample) > 5000; });
        EXPECT_TRUE(audible) << clip->name;
        EXPECT_LT(clip->Length(), 60) << clip->name;
    }
}

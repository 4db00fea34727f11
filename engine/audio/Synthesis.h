#pragma once
// Turns the description of a sound into samples.

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Reflect.h"

namespace engine {

enum class Wave { sine, triangle, saw, square, noise, pluck, bell, throat };
DESCRIBE_ENUM(Wave, sine, triangle, saw, square, noise, pluck, bell, throat)

/// One voice of a sound. Lists of numbers are spread evenly over its length and glide from one to the
/// next. Times are seconds, pitches and filters hertz.
struct SoundLayer {
    Wave wave = Wave::sine;  // pluck is a string, throat a voice that needs vowels
    float start = 0;
    float length = 0.3f;
    float volume = 1;
    float attack = 0.004f;
    float release = 0.05f;
    float fall = 0;                           // time in which it dies away by itself; 0: it does not
    std::vector<float> pitch;                 // 440 when absent
    std::vector<float> loudness;              // factors
    float vibratoRate = 0, vibratoDepth = 0;  // per second, semitones
    float tremoloRate = 0, tremoloDepth = 0;  // per second, 0..1
    std::vector<float> lowPass, highPass;
    std::string vowels;  // "m i a o u": what the throat says
    float breath = 0;    // noise in the throat, 0..1
    /// A melody in place of the pitch: "C4 E4/2 G4+B4 -": a note a beat, / with a length in beats,
    /// + for chords, - for a rest. Each note lasts `length`.
    std::string notes;
    float beat = 0.25f;
    int repeat = 1;  // that many times, `every` seconds
    float every = 0.2f;
    float scatter = 0;  // how irregular the repeats are, 0..1

    FIELDS(wave, start, length, volume, attack, release, fall, pitch, loudness, vibratoRate, vibratoDepth, tremoloRate,
           tremoloDepth, lowPass, highPass, vowels, breath, notes, beat, repeat, every, scatter)
};

struct SoundRecipe {
    float speed = 1;      // quicker is also higher
    float length = 0;     // of the whole; 0: until the last layer has ended
    float volume = 0.8f;  // of its loudest moment
    float room = 0;       // echo of a room, 0..1
    bool loops = false;   // its end runs into its beginning
    std::vector<SoundLayer> layers;
};

constexpr int SOUND_FREQUENCY = 32000;

/// Mono samples. The same recipe always gives the same ones.
std::vector<int16_t> Synthesize(const SoundRecipe& recipe);
/// How many that will be at such a speed, without making them.
size_t SampleCount(const SoundRecipe& recipe, float speed);

}  // namespace engine

#pragma once
// Turns the description of a sound into samples.

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Reflect.h"

namespace engine {

enum class Wave { sine, triangle, saw, square, noise, pluck, bell, throat };
DESCRIBE_ENUM(Wave, sine, triangle, saw, square, noise, pluck, bell, throat)

/// One voice of a sound. A list of numbers describes a value that changes: the numbers are spread evenly over the
/// voice's length, with a smooth change from one to the next. Times are in seconds, pitches and filters in hertz.
struct SoundLayer {
    Wave wave = Wave::sine;  // pluck: a plucked string; throat: an animal's voice, which needs `vowels`
    float start = 0;
    float length = 0.3f;
    float volume = 1;
    float attack = 0.004f;
    float release = 0.05f;
    float fall = 0;                           // time in which it dies away by itself; 0: it does not
    std::vector<float> pitch;                 // empty: 440
    std::vector<float> loudness;              // factors
    float vibratoRate = 0, vibratoDepth = 0;  // per second, semitones
    float tremoloRate = 0, tremoloDepth = 0;  // per second, 0..1
    std::vector<float> lowPass, highPass;
    std::string vowels;  // for Wave::throat, such as "m i a o u"
    float breath = 0;    // noise in the throat, 0..1
    /// A melody in place of the pitch: "C4 E4/2 G4+B4 -": a note a beat, / with a length in beats,
    /// + for chords, - for a rest. Each note lasts `length`.
    std::string notes;
    float beat = 0.25f;
    int repeat = 1;  // plays so many times, once in `every` seconds
    float every = 0.2f;
    float scatter = 0;  // how irregular the repeats are, 0..1

    FIELDS(wave, start, length, volume, attack, release, fall, pitch, loudness, vibratoRate, vibratoDepth, tremoloRate,
           tremoloDepth, lowPass, highPass, vowels, breath, notes, beat, repeat, every, scatter)
};

struct SoundRecipe {
    float speed = 1;      // a higher speed also raises the pitch
    float length = 0;     // of the whole; 0: until the last layer has ended
    float volume = 0.8f;  // of its loudest moment
    float room = 0;       // echo of a room, 0..1
    bool loops = false;   // the end is made to lead into the beginning
    std::vector<SoundLayer> layers;
};

constexpr int SOUND_FREQUENCY = 32000;

/// Mono samples. The same recipe always gives the same ones.
std::vector<int16_t> Synthesize(const SoundRecipe& recipe);
/// The number of samples that the sound will have at this speed; computed without making them.
size_t SampleCount(const SoundRecipe& recipe, float speed);

}  // namespace engine

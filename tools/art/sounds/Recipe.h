#pragma once

#include <array>
#include <string>
#include <vector>

#include "platform/data/OrderedMap.h"
#include "platform/data/Record.h"

namespace tools {

enum class Timbre {
    Sine,     // a plain tone; with a slide a drop or a pop
    Marimba,  // wood: most of the game's matches
    Bell,     // metal: stars and rewards
    Glass,    // thin and clear
    Pluck,    // a string
    Soft,     // a held tone, for chords that stay in the background
    Reed,     // hollow, a little funny
    Voice,    // an animal that says "meow"
    Noise,    // air around the note's pitch: whooshes, crumbling stone
};
const platform::Type& typeOf(const Timbre*);

// One player of a sound.
struct Part {
    Timbre timbre = Timbre::Sine;
    // One step after the other: "C5 E5+G5 - ." plays a note, then two at once that last another step, then nothing.
    std::string notes;
    std::vector<std::string> lines;  // the same, where one line is too short
    float step = 0.1f;               // seconds
    float at = 0;                    // when the first step begins
    float attack = 0.003f;           // until a note is at its loudest
    float decay = 0.4f;              // from there until it can't be heard; 0: it stays as long as its steps
    float slide = 0;                 // semitones that a note glides, first fast, then slowly
    float shake = 0;                 // semitones of vibrato
    float volume = 1;
    float side = 0;  // from -1, left, to 1, right
    int times = 1;   // how often the steps are repeated
};
const platform::Type& typeOf(const Part*);

struct Recipe {
    std::vector<Part> parts;
    float room = 0.15f;    // how much of it comes back from the walls
    float loudness = -20;  // of its loudest moment on a phone, in decibels below the most that there is
    float loop = 0;        // seconds of a piece that begins anew without a gap; 0 for what ends
};
const platform::Type& typeOf(const Recipe*);

constexpr int sampleRate = 44100;

// Left and right, one after the other.
std::vector<std::array<float, 2>> render(const Recipe& recipe);

}  // namespace tools

/*
 * Turns a recipe into stereo samples by adding up sines and filtered noise. A Player adds the
 * notes of all parts to one shared buffer that grows as they need it; then come the echoes of the
 * room, the folding of a loop, the loudness and the cut of a silent end. This order matters: the
 * tail that a loop folds back contains the echoes, and the gain is measured on everything that is
 * heard. Since the noise starts from a fixed seed, the same recipe gives the same samples.
 */
#include "tools/art/sounds/Recipe.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>
#include <sstream>
#include <stdexcept>

#include "platform/data/Rng.h"

namespace tools {

// Boost.Describe knows just the names listed here, so a new timbre or field has to be added to its
// list as well.
BOOST_DESCRIBE_ENUM(Timbre, Sine, Marimba, Bell, Glass, Pluck, Soft, Reed, Voice, Noise)
BOOST_DESCRIBE_STRUCT(Part, (), (timbre, notes, lines, step, at, attack, decay, slide, shake, volume, side, times))
BOOST_DESCRIBE_STRUCT(Recipe, (), (parts, room, loudness, loop))
const platform::Type& typeOf(const Timbre*) { return platform::enumeration<Timbre>("Timbre"); }
const platform::Type& typeOf(const Part*) { return platform::record<Part>("Part"); }
const platform::Type& typeOf(const Recipe*) { return platform::record<Recipe>("Recipe"); }

namespace {

using Sides = std::array<float, 2>;
constexpr float pi = std::numbers::pi_v<float>;

// What a timbre's tone is made of.
struct Partial {
    // At 440 Hz a ratio of 3.93 sounds at 1729 Hz.
    float ratio;  // to the note's pitch
    float volume;
    // With 0.3 here and a note's decay of 0.4 s the partial is down to a thousandth after 0.12 s.
    // It has no effect on notes without a decay.
    float decay;  // as a part of the note's
};

// The rows stand in the order of Timbre, from Sine to Reed, since its value is the index. Voice
// and Noise have no row; Player::play makes them in branches of their own.
const std::vector<Partial>& partials(Timbre timbre) {
    static const std::vector<Partial> tones[] = {
        {{1, 1, 1}},
        {{1, 1, 1}, {3.93f, 0.22f, 0.3f}, {9.2f, 0.07f, 0.1f}},
        {{1, 0.8f, 1}, {2, 0.25f, 0.8f}, {2.76f, 0.3f, 0.55f}, {5.4f, 0.16f, 0.3f}, {8.93f, 0.06f, 0.15f}},
        {{1, 1, 1}, {2, 0.3f, 0.9f}, {3.01f, 0.14f, 0.6f}, {4.03f, 0.1f, 0.4f}},
        {{1, 1, 1}, {2, 0.5f, 0.6f}, {3, 0.3f, 0.45f}, {4, 0.18f, 0.35f}, {5, 0.1f, 0.25f}, {6, 0.06f, 0.2f}},
        {{0.998f, 0.5f, 1}, {1.002f, 0.5f, 1}, {2.001f, 0.16f, 1}, {3, 0.06f, 1}, {0.5f, 0.2f, 1}},
        {{1, 1, 1}, {3, 0.33f, 0.8f}, {5, 0.2f, 0.6f}, {7, 0.1f, 0.5f}},
    };
    return tones[std::size_t(timbre)];
}

// The pitch of "C#5" in semitones above the lowest C.
float pitch(const std::string& note) {
    // The place of a letter is its semitone: C 0, E 4, F 5, A 9. The dots hold the places of the
    // black keys and are refused as names below.
    static const std::string letters = "C.D.EF.G.A.B";
    std::size_t letter = note.empty() ? letters.npos : letters.find(note[0]);
    std::size_t next = note.size() > 1 && (note[1] == '#' || note[1] == 'b') ? 2 : 1;
    if (letter == letters.npos || note[0] == '.' || note.size() != next + 1 || note[next] < '0' || note[next] > '9')
        throw std::invalid_argument("there is no note " + note);
    float shift = next == 1 ? 0 : note[1] == '#' ? 1 : -1;
    // "C#5" is 0 + 1 + 60 = 61, and "Cb4" is 47, the same as "B3".
    return float(letter) + shift + 12 * float(note[next] - '0');
}

float frequency(float pitch) {
    return 440 * std::exp2((pitch - 57) / 12);  // A4 stands at 57
}

// "Mi-a-u": how much of each pitch comes through the throat while the mouth opens and closes.
float throat(float frequency, float time) {
    // The two strongest resonances of each vowel in Hz, in the order in which the mouth passes
    // them.
    static constexpr float vowels[3][2] = {{330, 2300}, {850, 1500}, {380, 800}};
    // Staying below 2 keeps vowel + 1 inside the table. At a quarter of the note the place is 0.5,
    // so the first resonance is halfway from 330 to 850, at 590 Hz.
    float place = std::clamp(time, 0.0f, 0.999f) * 2;
    int vowel = int(place);
    float sum = 0;
    for (int i = 0; i < 2; ++i) {
        float centre = std::lerp(vowels[vowel][i], vowels[vowel + 1][i], place - float(vowel));
        // Counted in widths of the resonance, which grow with its pitch: one width away, half of
        // it is left.
        float distance = (frequency - centre) / (90 + centre / 12);
        sum += (i ? 0.5f : 1) / (1 + distance * distance);
    }
    return sum;
}

// Adds notes to a buffer that belongs to the caller and must outlive the player. Notes are added
// to what is there, so parts and chords may overlap.
class Player {
public:
    explicit Player(std::vector<Sides>& out) : _out(out) {}

    void play(const Part& part) {
        // It isn't set back for a repetition, so each round begins where the last one ended.
        float at = part.at;
        for (int time = 0; time < part.times; ++time) {
            std::string all = part.notes;
            for (const std::string& line : part.lines) all += ' ' + line;
            std::istringstream notes(all);
            std::vector<std::string> steps{std::istream_iterator<std::string>(notes), {}};
            for (std::size_t i = 0; i < steps.size(); ++i, at += part.step) {
                // The loop still moves the time on, so both take up a step. A "-" was already
                // counted by the note before it; one without such a note is a rest.
                if (steps[i] == "." || steps[i] == "-") continue;
                std::size_t last = i + 1;
                while (last < steps.size() && steps[last] == "-") ++last;
                std::istringstream chord(steps[i]);
                for (std::string note; std::getline(chord, note, '+');)
                    play(part, pitch(note), at, float(last - i) * part.step);
            }
        }
    }

private:
    void play(const Part& part, float pitch, float at, float held) {
        // A note that is held fades as slowly as it came.
        float release = std::max(part.attack, 0.03f);
        // With a decay the steps don't limit a note: 0.003 + 0.4 s sound even if the next step
        // comes after 0.1 s.
        float length = part.decay > 0 ? part.attack + part.decay : held + release;
        auto first = std::size_t(at * sampleRate), count = std::size_t(length * sampleRate);
        if (_out.size() < first + count) _out.resize(first + count);

        // The squares of both sides add up to that of the volume, so a sound is equally strong
        // wherever it stands; in the middle each side gets 0.707.
        float left = std::sqrt((1 - part.side) / 2) * part.volume, right = std::sqrt((1 + part.side) / 2) * part.volume;
        float phase = 0, low = 0, band = 0;
        for (std::size_t i = 0; i < count; ++i) {
            float time = float(i) / sampleRate;
            // Reaches the whole slide exactly at the end of the note, and 88 % of it at half time.
            float glide = part.slide * (1 - std::exp(-4 * time / length)) / (1 - std::exp(-4.0f));
            // The vibrato swings 5.5 times a second and grows to its full width during the first
            // quarter of a second.
            float shake = part.shake * std::sin(2 * pi * 5.5f * time) * std::min(1.0f, time * 4);
            float tone = frequency(pitch + glide + shake);
            // Adding up the cycles keeps the wave unbroken while slide and shake change the tone;
            // the tone times the time would jump.
            phase += tone / sampleRate;

            float fade = 0, value = 0;  // fade: how many times it has fallen to a thousandth
            float envelope = std::min(1.0f, time / part.attack);
            if (part.decay > 0)
                fade = std::max(0.0f, time - part.attack) / part.decay;
            else if (time > held)
                envelope *= 1 - (time - held) / release;

            if (part.timbre == Timbre::Noise) {
                // A band filter lets through the noise around the tone. The limit of 7000 Hz keeps
                // grip at 0.96 at most, as such a filter runs away when its steps get too large.
                float grip = 2 * std::sin(pi * std::min(tone, 7000.0f) / sampleRate);
                low += grip * band;
                band += grip * (float(_chance.fraction()) * 2 - 1 - low - 0.6f * band);
                value = band * std::exp(-6.9f * fade);
            } else if (part.timbre == Timbre::Voice) {
                // Whole multiples of the tone, shaped by the throat: at 440 Hz there are 11 of
                // them, up to 4840 Hz.
                for (int k = 1; tone * float(k) < 5000; ++k)
                    value += throat(tone * float(k), time / length) * std::sin(2 * pi * float(k) * phase) * 0.4f;
                value *= std::exp(-3 * fade * fade);
            } else {
                for (const Partial& partial : partials(part.timbre))
                    if (tone * partial.ratio < 16000)
                        value += partial.volume * std::exp(-6.9f * fade / partial.decay) *
                                 std::sin(2 * pi * partial.ratio * phase);
            }
            // The very end is nothing at all, so that nothing clicks.
            value *= envelope * std::min(1.0f, float(count - i) / (0.004f * sampleRate));
            _out[first + i][0] += value * left;
            _out[first + i][1] += value * right;
        }
    }

    std::vector<Sides>& _out;
    // It runs on from note to note, so two whooshes differ, and another order of the parts changes
    // their noise.
    platform::Rng _chance{7};
};

// The sound that comes back from the walls: echoes that feed themselves, then blurred.
void addRoom(std::vector<Sides>& out, float amount) {
    if (amount <= 0) return;
    // Room for the echoes to fade after the last note.
    out.resize(out.size() + std::size_t(sampleRate * 1.2f));
    for (std::size_t side = 0; side < 2; ++side) {
        std::vector<float> wet(out.size());
        // Four echoes side by side, 31 to 40 ms long. Each line is a ring: the place read at i was
        // filled one length earlier. The right side's are 31 samples longer, so that the two sides
        // differ.
        for (std::size_t delay : {1367u, 1453u, 1613u, 1777u}) {
            std::vector<float> line(delay + side * 31);
            float soft = 0;
            for (std::size_t i = 0; i < out.size(); ++i) {
                float& echo = line[i % line.size()];
                wet[i] += echo / 4;
                // Each round trip is smoothed and then weakened to 0.8, so the high tones die
                // first and the echo can't grow.
                soft += (echo - soft) * 0.6f;
                echo = out[i][side] + soft * 0.8f;
            }
        }
        for (std::size_t delay : {389u, 131u}) {
            std::vector<float> line(delay + side * 7);
            for (std::size_t i = 0; i < out.size(); ++i) {
                float& echo = line[i % line.size()];
                // An all-pass: it smears the echoes in time but leaves every pitch as strong as it
                // was. The two run one after the other.
                float now = wet[i] - 0.6f * echo;
                wet[i] = echo + 0.6f * now;
                echo = now;
            }
        }
        for (std::size_t i = 0; i < out.size(); ++i) out[i][side] += wet[i] * amount;
    }
}

// How strong the loudest twentieth of a second is on a phone, whose speaker hardly plays what lies below 450 Hz.
float loudest(const std::vector<Sides>& out) {
    constexpr std::size_t window = sampleRate / 20;
    std::vector<float> powers(out.size());
    Sides low{}, band{};  // of a state variable filter
    float most = 0, sum = 0;
    for (std::size_t i = 0; i < out.size(); ++i) {
        for (std::size_t side = 0; side < 2; ++side) {
            // The part above 450 Hz is what counts; 0.0641 is 2 * sin(pi * 450 / 44100).
            float high = out[i][side] - low[side] - 1.414f * band[side];
            band[side] += high * 0.0641f;
            low[side] += band[side] * 0.0641f;
            powers[i] += high * high / 2;
        }
        // A running sum: the new sample comes in and the one that leaves the window goes out. A
        // sound shorter than the window is still divided by all 2205 samples and so counts as
        // weaker.
        sum += powers[i] - (i >= window ? powers[i - window] : 0);
        most = std::max(most, sum / window);
    }
    return std::sqrt(most);
}

}  // namespace

std::vector<Sides> render(const Recipe& recipe) {
    std::vector<Sides> out;
    Player player(out);
    for (const Part& part : recipe.parts) player.play(part);
    addRoom(out, recipe.room);

    if (recipe.loop > 0) {
        // What still rings at the end is heard at the beginning of the next round.
        auto length = std::size_t(recipe.loop * sampleRate);
        // A loop longer than its notes is filled up with silence; one that is shorter takes its
        // tail back, several times round if need be.
        out.resize(std::max(out.size(), length));
        for (std::size_t i = length; i < out.size(); ++i)
            for (std::size_t side = 0; side < 2; ++side) out[i % length][side] += out[i][side];
        out.resize(length);
    }
    float peak = 0;
    for (const Sides& sample : out) peak = std::max({peak, std::abs(sample[0]), std::abs(sample[1])});
    // Silence has no loudness to divide by.
    if (peak == 0) return out;
    // A loudness of -20 asks for 0.1. If the loudest moment has 0.05, the gain would be 2, but a
    // peak of 0.5 allows 0.85 / 0.5 = 1.7, and the smaller one wins.
    float gain = std::min(std::pow(10.0f, recipe.loudness / 20) / loudest(out), 0.85f / peak);
    for (Sides& sample : out) sample = {sample[0] * gain, sample[1] * gain};

    auto isHeard = [](const Sides& sample) { return std::abs(sample[0]) + std::abs(sample[1]) > 0.001f; };
    // The search runs from the end, and base() is the place just after the last sample that is
    // heard. A loop keeps its length, or it would lose its beat.
    if (recipe.loop <= 0) out.erase(std::find_if(out.rbegin(), out.rend(), isHeard).base(), out.end());
    return out;
}

}  // namespace tools

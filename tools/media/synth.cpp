/*
 * Computes tones, reads melodies from text and mixes both into a stereo recording that is saved as
 * a WAV file. `melody` gives frequencies, an instrument turns each into a mono `Tone`, and
 * `Track::add` puts it at its time and side. The samples lie left, right, left, right in one
 * vector. `addRoom` only echoes what has been added before it, and `setPeak` belongs after
 * whatever else changes the loudness, just before `save`.
 */
#include "media/synth.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <sndfile.hh>
#include <sstream>
#include <stdexcept>

namespace tools {
namespace {

constexpr double turn = 2 * std::numbers::pi;

/// A part of a tone: its pitch against the tone's, how loud it begins and how fast it dies away.
struct Partial {
    double ratio, volume, decay;
};

Tone ring(double frequency, double length, std::initializer_list<Partial> partials) {
    constexpr double attack = 0.002, release = 0.03;
    Tone tone(static_cast<std::size_t>(length * soundRate));
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double time = static_cast<double>(i) / soundRate;
        double value = 0;
        // Each sample is worked out from its time alone, so no rounding errors build up along the
        // tone.
        for (const auto& [ratio, volume, decay] : partials)
            value += volume * std::exp(-decay * time) * std::sin(turn * frequency * ratio * time);
        tone[i] = static_cast<float>(value * std::min({1., time / attack, (length - time) / release}));
    }
    return tone;
}

/// The same noise in every build.
class Noise {
public:
    double operator()() { return spread_(generator_); }

private:
    // Each `Noise` starts from this seed, so a sound that makes its own comes out the same however
    // often it is called.
    std::mt19937 generator_{7};
    std::uniform_real_distribution<> spread_{-1, 1};
};

/// Repeats what it hears, ever softer and duller.
class Echo {
public:
    // The delay must be at least one sample long, because the line is read and wrapped by its
    // size. Feedback below 1 makes the echoes die away.
    Echo(double seconds, double feedback)
        : line_(static_cast<std::size_t>(seconds * soundRate)), feedback_(static_cast<float>(feedback)) {}

    float operator()(float input) {
        // The slot holds what went in one full delay ago. It has to be read before the new input
        // overwrites it.
        const float output = line_[at_];
        // Moves only 35% of the way to the new value, which smooths out high frequencies a little
        // more on each trip round the line.
        dulled_ += 0.35f * (output - dulled_);
        line_[at_] = input + feedback_ * dulled_;
        at_ = (at_ + 1) % line_.size();
        return output;
    }

private:
    std::vector<float> line_;
    std::size_t at_ = 0;
    float feedback_, dulled_ = 0;
};

}  // namespace

Tone marimba(double frequency) { return ring(frequency, 0.9, {{1, 0.8, 6}, {3.93, 0.18, 22}, {9.5, 0.07, 60}}); }

Tone bell(double frequency) {
    return ring(frequency, 1.8, {{1, 0.55, 3}, {2, 0.25, 4.5}, {3.01, 0.12, 7}, {5.2, 0.06, 12}});
}

Tone ukulele(double frequency) {
    return ring(frequency, 0.6, {{1, 0.5, 8}, {2, 0.28, 11}, {3, 0.14, 15}, {4, 0.08, 20}, {5, 0.04, 26}});
}

Tone bass(double frequency) { return ring(frequency, 0.7, {{1, 0.8, 4}, {2, 0.22, 8}, {3, 0.06, 14}}); }

Tone siren(double frequency, double length) {
    Tone tone = ring(frequency, length, {{1, 0.5, 0.5}, {2, 0.12, 1}, {3, 0.05, 2}});
    // A rise over 50 ms, on top of the 2 ms that `ring` gives, softens the start.
    const double swell = 0.05 * soundRate;
    for (std::size_t i = 0; i < tone.size() && i < swell; ++i) tone[i] *= static_cast<float>(i / swell);
    return tone;
}

Tone shaker() {
    Noise noise;
    Tone tone(static_cast<std::size_t>(0.07 * soundRate));
    double last = 0;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double time = static_cast<double>(i) / soundRate, value = noise();
        tone[i] = static_cast<float>(0.5 * (value - last) * std::min(1., time / 0.01) * std::exp(-60 * time));
        last = value;
    }
    return tone;
}

Tone whoosh(double length) {
    Noise noise;
    Tone tone(static_cast<std::size_t>(length * soundRate));
    double low = 0, band = 0;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double progress = static_cast<double>(i) / static_cast<double>(tone.size());
        const double swell = std::pow(std::sin(std::numbers::pi * std::pow(progress, 0.7)), 2);
        const double tuning = 2 * std::sin(std::numbers::pi * (350 + 1500 * swell) / soundRate);
        // `low` and `band` are the memory of a filter that lets through what lies around the tuned
        // frequency. `low` is updated first, as the next line uses its new value.
        low += tuning * band;
        band += tuning * (noise() - low - 0.7 * band);
        tone[i] = static_cast<float>(band * swell);
    }
    return tone;
}

double pitch(std::string_view note) {
    // A letter's position is its distance from C in semitones, and the spaces stand for the sharps
    // between: C is 0, E 4, F 5, A 9.
    constexpr std::string_view names = "C D EF G A B";
    const std::size_t step = note.empty() ? names.npos : names.find(note.front());
    // A space would be found among the names too, so it is turned away by itself.
    if (step == names.npos || note.front() == ' ') throw std::invalid_argument(fmt::format("\"{}\" is no note", note));
    const int octave = note.back() - '0';
    const int sharp = note.find('#') != note.npos ? 1 : 0;
    // Counts from A4 at 440 Hz, with 12 semitones to an octave. "F#5" gives 5 + 1 - 9 = -3, so the
    // exponent is -0.25 + 1 and the result about 740 Hz.
    return 440 * std::exp2((static_cast<int>(step) + sharp - 9) / 12. + octave - 4);
}

std::vector<double> melody(std::string_view notes) {
    std::vector<double> frequencies;
    std::istringstream words{std::string(notes)};
    for (std::string word; words >> word;)
        if (word != "|") frequencies.push_back(word == "." ? 0 : pitch(word));
    return frequencies;
}

// Doubled after rounding down, so left and right always have the same number of samples.
Track::Track(double seconds) : samples_(2 * static_cast<std::size_t>(seconds * soundRate)) {}

Track Track::looping(double seconds) {
    Track track(seconds);
    track.loops_ = true;
    return track;
}

void Track::add(double time, const Tone& tone, double volume, double side) {
    const std::size_t start = static_cast<std::size_t>(time * soundRate), length = samples_.size() / 2;
    // The square roots keep the power the same wherever the tone stands: in the middle both sides
    // get about 0.71 of the volume, at -1 the left gets all of it.
    const double left = volume * std::sqrt((1 - side) / 2), right = volume * std::sqrt((1 + side) / 2);
    for (std::size_t i = 0; i < tone.size(); ++i) {
        // A plain track cuts off what rings past its end; a looping one carries it on from the
        // beginning.
        if (start + i >= length && !loops_) break;
        const std::size_t at = (start + i) % length;
        samples_[2 * at] += static_cast<float>(left * tone[i]);
        samples_[2 * at + 1] += static_cast<float>(right * tone[i]);
    }
}

void Track::addRoom(double amount) {
    // The delays differ from each other and between the sides, so the echoes don't pile up into
    // one pitch and the room sounds wide.
    std::vector<Echo> echoes[] = {{{0.0297, 0.72}, {0.0371, 0.7}, {0.0411, 0.68}, {0.0437, 0.66}},
                                  {{0.0307, 0.72}, {0.0359, 0.7}, {0.0419, 0.68}, {0.0449, 0.66}}};
    // The echoes are fed from this copy, since `samples_` is overwritten on the way. In a loop the
    // second round replaces the first, whose only lasting effect is to fill the echo lines.
    const std::vector<float> dry = samples_;
    // A loop's first echoes come from its own end, so it is played to the room once before.
    for (int round = loops_ ? 0 : 1; round < 2; ++round)
        for (std::size_t i = 0; i < dry.size(); ++i) {
            float echo = 0;
            for (Echo& line : echoes[i % 2]) echo += line(dry[i]);
            samples_[i] = dry[i] + static_cast<float>(amount / 4) * echo;
        }
}

void Track::fadeOut(double seconds) {
    // Capped at the track's length, so a longer fade covers the whole track.
    const std::size_t count = std::min(samples_.size(), 2 * static_cast<std::size_t>(seconds * soundRate));
    // Runs backwards from the last sample. Halving `i` gives both sides of a moment the same
    // factor, from 0 at the very end.
    for (std::size_t i = 0; i < count; ++i)
        samples_[samples_.size() - 1 - i] *= static_cast<float>(i / 2) / static_cast<float>(count / 2);
}

void Track::setPeak(double peak) {
    float loudest = 0;
    for (const float sample : samples_) loudest = std::max(loudest, std::abs(sample));
    // With a loudest sample of 1.6 and a peak of 0.8, all are halved, so the balance between the
    // tones stays.
    for (float& sample : samples_) sample *= static_cast<float>(peak) / loudest;
}

void Track::save(const std::filesystem::path& file) const {
    SndfileHandle handle(file.string(), SFM_WRITE, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 2, soundRate);
    // Counts single samples, not pairs, as `write` expects.
    const auto count = static_cast<sf_count_t>(samples_.size());
    if (handle.error() || handle.write(samples_.data(), count) != count)
        throw std::runtime_error(fmt::format("cannot write {}: {}", file.string(), handle.strError()));
}

}  // namespace tools

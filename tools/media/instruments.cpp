/*
 * Computes the sounds of the instruments as mono samples. Struck and plucked ones are lists of
 * partials that `ring` adds up, held ones go through `blown` or get a longer envelope over `ring`,
 * and gliding ones come from `slide`. Rushing air is `noise` sent through a `Band`. The noise has
 * one state for the whole program, so the exact samples of a breathy or rattling sound depend on
 * what was made before it.
 */
#include "media/instruments.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace tools {
namespace {

constexpr double turn = 2 * std::numbers::pi;

Tone silence(double seconds) { return Tone(static_cast<std::size_t>(seconds * soundRate)); }
double timeOf(std::size_t sample) { return static_cast<double>(sample) / soundRate; }

/// A part of a tone: its pitch against the tone's, how loud it begins and how fast it dies away.
struct Partial {
    // `ratio` multiplies the tone's frequency. `decay` is per second: at 6 the partial falls to
    // about 37% in a sixth of a second, and at 0 it stays level.
    double ratio, volume, decay;
};

Tone ring(double frequency, double length, std::initializer_list<Partial> partials) {
    constexpr double attack = 0.002, release = 0.03;
    Tone tone = silence(length);
    for (const auto& [ratio, volume, decay] : partials) {
        // A hand that turns and shrinks with each sample; its height is the wave.
        const double angle = turn * frequency * ratio / soundRate, shrink = std::exp(-decay / soundRate);
        const double cosine = shrink * std::cos(angle), sine = shrink * std::sin(angle);
        // The hand starts out flat, so each partial begins at zero height.
        double x = volume, y = 0;
        for (float& sample : tone) {
            sample += static_cast<float>(y);
            // The old `x` is still needed for `y`, so the new one waits in `next`.
            const double next = x * cosine - y * sine;
            y = x * sine + y * cosine;
            x = next;
        }
    }
    // The smallest of the three values wins: a rise over the first 2 ms, full level, or a fall
    // over the last 30 ms. Without these ramps the tone would click where it is cut off.
    for (std::size_t i = 0; i < tone.size(); ++i)
        tone[i] *= static_cast<float>(std::min({1., timeOf(i) / attack, (length - timeOf(i)) / release}));
    return tone;
}

/// Fades in, and fades out after the note's time.
void swell(Tone& tone, double attack, double release) {
    const double length = timeOf(tone.size());
    for (std::size_t i = 0; i < tone.size(); ++i) {
        // A straight ramp from 0 to 1, which the next line bends so that it starts and ends flat:
        // 0.25 becomes about 0.16, while 0.5 stays 0.5.
        const double level = std::min({1., timeOf(i) / attack, (length - timeOf(i)) / release});
        tone[i] *= static_cast<float>(level * level * (3 - 2 * level));
    }
}

/// Different each time, and yet the same in every build.
double noise() {
    // Must not start at 0, because shifts and exclusive ors would then give 0 for good. As it
    // never gets there, the results lie between -1 and 1.
    static std::uint32_t state = 7;
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return state / 2147483648. - 1;
}

/// Lets through what lies around a frequency, which may wander.
class Band {
public:
    double operator()(double input, double frequency) {
        // Worked out anew for each sample, so that the frequency can move while `low_` and `band_`
        // carry on. Each tone needs a `Band` of its own, or it would begin with the remains of
        // another.
        const double tuning = 2 * std::sin(std::numbers::pi * frequency / soundRate);
        low_ += tuning * band_;
        band_ += tuning * (input - low_ - 0.7 * band_);
        return band_;
    }

private:
    double low_ = 0, band_ = 0;
};

/// A tone held by breath, which trembles a little once it stands.
Tone blown(double frequency, double seconds, std::initializer_list<double> partials, double breath) {
    constexpr double release = 0.12;
    // The release is added to the note's time, so the fade begins only when the note is over.
    Tone tone = silence(seconds + release);
    Band band;
    double phase = 0;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double time = timeOf(i), tremble = 0.004 * std::min(1., time / 0.6) * std::sin(turn * 4.8 * time);
        // The phase is summed up step by step. Multiplying the trembling frequency by the time
        // instead would make the wave jump.
        phase += turn * frequency * (1 + tremble) / soundRate;
        // `ratio` counts up with each volume in the list, so a volume's position decides which
        // multiple of the frequency it belongs to.
        double value = breath * band(noise(), 2 * frequency), ratio = 0;
        for (const double volume : partials) value += volume * std::sin(++ratio * phase);
        tone[i] = static_cast<float>(value);
    }
    swell(tone, 0.05, release);
    return tone;
}

/// A tone that slides from one frequency to another and dies away.
Tone slide(double from, double to, double slideSeconds, double length, double decay) {
    Tone tone = silence(length);
    double phase = 0;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double progress = std::min(1., timeOf(i) / slideSeconds);
        // The pitch moves by equal intervals, not equal numbers of hertz: halfway from 250 to 100
        // it is at about 158. After `slideSeconds` it stays at `to`.
        phase += turn * from * std::pow(to / from, progress) / soundRate;
        tone[i] = static_cast<float>(std::sin(phase) * std::exp(-decay * timeOf(i)));
    }
    swell(tone, 0.004, 0.03);
    return tone;
}

}  // namespace

// The unnamed second parameter is the note's length, which struck and plucked sounds ignore: they
// ring for a fixed time.
Tone marimba(double frequency, double) {
    return ring(frequency, 0.9, {{1, 0.8, 6}, {3.93, 0.18, 22}, {9.5, 0.07, 60}});
}

Tone bell(double frequency, double) {
    return ring(frequency, 1.8, {{1, 0.55, 3}, {2, 0.25, 4.5}, {3.01, 0.12, 7}, {5.2, 0.06, 12}});
}

Tone ukulele(double frequency, double) {
    return ring(frequency, 0.6, {{1, 0.5, 8}, {2, 0.28, 11}, {3, 0.14, 15}, {4, 0.08, 20}, {5, 0.04, 26}});
}

Tone harp(double frequency, double) {
    return ring(frequency, 1.8, {{1, 0.6, 2.6}, {2, 0.24, 4}, {3, 0.1, 6}, {4, 0.05, 9}, {5.01, 0.03, 14}});
}

Tone bass(double frequency, double) { return ring(frequency, 0.7, {{1, 0.8, 4}, {2, 0.22, 8}, {3, 0.06, 14}}); }

Tone strings(double frequency, double seconds) {
    // Three players who are never quite of one mind.
    constexpr double release = 0.5;
    Tone tone = silence(seconds + release);
    // At 440 Hz the players are at about 438.5, 440 and 441.8, and the slow beating between them
    // makes the sound wide. Their partials don't decay, so `swell` alone shapes the loudness.
    for (const double mood : {0.9965, 1., 1.0042}) {
        const Tone player =
            ring(frequency * mood, seconds + release, {{1, 0.2, 0}, {2, 0.08, 0}, {3, 0.04, 0}, {4, 0.015, 0}});
        std::ranges::transform(tone, player, tone.begin(), std::plus());
    }
    swell(tone, 0.3, release);
    return tone;
}

Tone flute(double frequency, double seconds) { return blown(frequency, seconds, {0.6, 0.12, 0.04}, 0.03); }

// The odd multiples are the strong ones. The 0 holds the place of the sixth, so that 0.03 falls on
// the seventh.
Tone clarinet(double frequency, double seconds) {
    return blown(frequency, seconds, {0.5, 0.03, 0.2, 0.02, 0.08, 0, 0.03}, 0.01);
}

Tone siren(double frequency, double seconds) {
    Tone tone = ring(frequency, seconds, {{1, 0.5, 0.5}, {2, 0.12, 1}, {3, 0.05, 2}});
    const double rise = 0.05 * soundRate;
    for (std::size_t i = 0; i < tone.size() && i < rise; ++i) tone[i] *= static_cast<float>(i / rise);
    return tone;
}

Tone hum(double frequency, double seconds) {
    // Whole waves fit into half the time, so that the tones that overlap agree.
    const double half = seconds / 2, joining = std::round(frequency * half) / half;
    Tone tone = ring(joining, seconds, {{1, 0.5, 0}, {2, 0.2, 0}, {3, 0.1, 0}, {4, 0.05, 0}});
    // The squared sine of one tone and that of another begun half its length later add up to 1, so
    // such a chain keeps an even loudness.
    for (std::size_t i = 0; i < tone.size(); ++i)
        tone[i] *= static_cast<float>(std::pow(std::sin(std::numbers::pi * timeOf(i) / seconds), 2));
    return tone;
}

Tone shaker(double, double) {
    Tone tone = silence(0.07);
    double last = 0;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double value = noise();
        // The difference between neighbouring values takes the low frequencies out of the noise
        // and leaves the hiss.
        tone[i] = static_cast<float>(0.5 * (value - last) * std::min(1., timeOf(i) / 0.01) * std::exp(-60 * timeOf(i)));
        last = value;
    }
    return tone;
}

Tone sleighBells(double, double) {
    return ring(3136, 0.35, {{1, 0.2, 16}, {1.34, 0.2, 14}, {1.71, 0.2, 18}, {2.13, 0.15, 20}, {2.52, 0.1, 24}});
}

Tone drum(double frequency, double) { return slide(2.5 * frequency, frequency, 0.05, 0.35, 14); }

Tone wood(double frequency, double) { return ring(frequency, 0.25, {{1, 0.7, 28}, {2.71, 0.35, 45}, {5.15, 0.2, 80}}); }

Tone metal(double frequency, double) {
    return ring(frequency, 1.1, {{1, 0.4, 5}, {2.76, 0.25, 7}, {5.4, 0.12, 12}, {8.93, 0.05, 20}});
}

Tone glass(double frequency, double) {
    return ring(frequency, 0.9, {{1, 0.5, 6}, {2.32, 0.22, 10}, {4.25, 0.1, 18}, {6.63, 0.04, 28}});
}

Tone bubble(double frequency, double) { return slide(0.6 * frequency, 1.3 * frequency, 0.1, 0.18, 12); }

Tone air(double frequency, double seconds) {
    Tone tone = silence(seconds);
    Band band;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double level = std::sin(std::numbers::pi * timeOf(i) / seconds);
        tone[i] = static_cast<float>(band(noise(), frequency) * level * level);
    }
    return tone;
}

Tone whoosh(double seconds) {
    Tone tone = silence(seconds);
    Band band;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double progress = timeOf(i) / seconds;
        // The power of 0.7 brings the peak forward to about 37% of the time. The same level drives
        // the filter from 350 to 1850 Hz, so the sound is highest where it is loudest.
        const double level = std::pow(std::sin(std::numbers::pi * std::pow(progress, 0.7)), 2);
        tone[i] = static_cast<float>(band(noise(), 350 + 1500 * level) * level);
    }
    return tone;
}

}  // namespace tools

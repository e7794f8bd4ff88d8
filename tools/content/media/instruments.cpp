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
    double ratio, volume, decay;
};

Tone ring(double frequency, double length, const std::vector<Partial>& partials, double attack = 0.002) {
    constexpr double release = 0.03;
    Tone tone = silence(length);
    for (const auto& [ratio, volume, decay] : partials) {
        if (frequency * ratio > 0.4 * soundRate) continue;
        // A hand that turns and shrinks with each sample; its height is the wave.
        const double angle = turn * frequency * ratio / soundRate, shrink = std::exp(-decay / soundRate);
        const double cosine = shrink * std::cos(angle), sine = shrink * std::sin(angle);
        double x = volume, y = 0;
        for (float& sample : tone) {
            sample += static_cast<float>(y);
            const double next = x * cosine - y * sine;
            y = x * sine + y * cosine;
            x = next;
        }
    }
    for (std::size_t i = 0; i < tone.size(); ++i)
        tone[i] *= static_cast<float>(std::min({1., timeOf(i) / attack, (length - timeOf(i)) / release}));
    return tone;
}

/// Fades in, and fades out after the note's time.
void swell(Tone& tone, double attack, double release) {
    const double length = timeOf(tone.size());
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double level = std::min({1., timeOf(i) / attack, (length - timeOf(i)) / release});
        tone[i] *= static_cast<float>(level * level * (3 - 2 * level));
    }
}

constexpr std::uint32_t noiseStart = 7;
thread_local std::uint32_t noiseState = noiseStart;

/// Different each time, and yet the same in every build.
double noise() {
    noiseState ^= noiseState << 13;
    noiseState ^= noiseState >> 17;
    noiseState ^= noiseState << 5;
    return noiseState / 2147483648. - 1;
}

/// Lets through what lies around a frequency, which may wander; the smaller `width`, the more it sings by itself.
class Band {
public:
    explicit Band(double width = 0.7) : width_(width) {}

    double operator()(double input, double frequency) {
        const double tuning = 2 * std::sin(std::numbers::pi * std::min(frequency / soundRate, 0.16));
        low_ += tuning * band_;
        band_ += tuning * (input - low_ - width_ * band_);
        return band_;
    }

private:
    double width_, low_ = 0, band_ = 0;
};

/// A wave with all its overtones, each `color` times as loud as the one below it.
double wave(double phase, double color) { return std::sin(phase) / (1 - 2 * color * std::cos(phase) + color * color); }

struct String {
    /// Where it is plucked or struck, as a part of its length.
    double place;
    /// How much softer each overtone is than the one below it.
    double color;
    /// How fast the tone dies away, and how much faster each overtone does.
    double decay, damping;
    /// The stiffer, the sharper its overtones are.
    double stiffness = 0;
    /// How loud the finger or the hammer is.
    double touch = 0.1;
};

Tone pluck(double frequency, double length, const String& string) {
    const double pace = std::pow(frequency / 262, 0.4);  // high strings are shorter
    std::vector<Partial> partials;
    double energy = 0;
    for (int n = 1; n <= 18; ++n) {
        const double ratio = n * std::sqrt(1 + string.stiffness * n * n);
        // The wooden body answers some pitches more than others: no two notes are quite alike.
        const double body = 1 + 0.25 * std::sin(9 * std::log2(frequency * ratio));
        const double volume = body * std::sin(std::numbers::pi * n * string.place) * std::pow(string.color, n - 1);
        const double decay = pace * string.decay * (1 + string.damping * (n - 1));
        partials.push_back({ratio, volume, decay});
        partials.push_back({ratio * 1.0007, 0.5 * volume, 0.5 * decay});
        energy += volume * volume;
    }
    for (Partial& partial : partials) partial.volume *= 0.33 / std::sqrt(energy);
    Tone tone = ring(frequency, length, partials);
    Band band;
    for (std::size_t i = 0; i < tone.size() && timeOf(i) < 0.04; ++i)
        tone[i] += static_cast<float>(string.touch * band(noise(), 900 + frequency) * std::exp(-160 * timeOf(i)) *
                                      std::min(1., timeOf(i) / 0.001));
    return tone;
}

struct Player {
    double color, breath, attack, release;
    /// How far the pitch trembles once the tone stands.
    double tremble = 0.004;
    bool onlyOddOvertones = false;
};

/// A tone held by breath or bow.
Tone hold(double frequency, double seconds, const Player& player, double mood = 0) {
    Tone tone = silence(seconds + player.release);
    Band band(0.3);
    const double pace = turn * (4.9 + 0.3 * std::sin(mood)), tuning = 1 + 0.0012 * std::sin(2 * mood);
    double phase = mood;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double time = timeOf(i), trembling = std::min(1., time / 0.6) * std::sin(pace * time + mood);
        phase += turn * frequency * (tuning + player.tremble * trembling) / soundRate;
        double value = wave(phase, player.color * (1 + 0.1 * trembling));
        if (player.onlyOddOvertones) value = (value - wave(phase + std::numbers::pi, player.color)) / 2;
        tone[i] = static_cast<float>(0.42 * value * (1 + 0.08 * trembling));
        if (player.breath > 0)
            tone[i] +=
                static_cast<float>(player.breath * (1 + 3 * std::exp(-30 * time)) * band(noise(), 2 * frequency));
    }
    swell(tone, player.attack, player.release);
    return tone;
}

/// A tone that slides from one frequency to another and dies away.
Tone slide(double from, double to, double slideSeconds, double length, double decay, double color = 0) {
    Tone tone = silence(length);
    double phase = 0;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double progress = std::min(1., timeOf(i) / slideSeconds);
        phase += turn * from * std::pow(to / from, progress) / soundRate;
        tone[i] = static_cast<float>(wave(phase, color) * std::exp(-decay * timeOf(i)));
    }
    swell(tone, 0.004, 0.03);
    return tone;
}

/// Noise around a frequency that comes at once and dies away.
Tone puff(double frequency, double length, double attack, double decay) {
    Tone tone = silence(length);
    Band band;
    for (std::size_t i = 0; i < tone.size(); ++i)
        tone[i] = static_cast<float>(2 * band(noise(), frequency) * std::min(1., timeOf(i) / attack) *
                                     std::exp(-decay * timeOf(i)));
    swell(tone, attack, 0.01);
    return tone;
}

/// How the mouth of an animal stands: the two pitches that it lets through best.
struct Mouth {
    double low, high;
};

/// A throat's sound through a mouth that opens and closes; the pitch rises by `rise` and falls again.
Tone call(double frequency, double seconds, double rise, double roughness, Mouth closed, Mouth open) {
    Tone tone = silence(seconds);
    Band low(0.25), high(0.2);
    double phase = 0;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double progress = timeOf(i) / seconds, opening = std::sin(std::numbers::pi * std::pow(progress, 0.75));
        phase += turn * frequency * (1 + rise * opening - 0.12 * progress) / soundRate;
        const double throat = wave(phase, 0.75) + roughness * noise();
        const double mouth = low(throat, std::lerp(closed.low, open.low, opening)) +
                             0.5 * high(throat, std::lerp(closed.high, open.high, opening));
        tone[i] = static_cast<float>(0.15 * mouth * opening);
    }
    swell(tone, 0.02, 0.04);
    return tone;
}

}  // namespace

void restartNoise() { noiseState = noiseStart; }

Tone marimba(double frequency, double) {
    const double pace = std::pow(frequency / 523, 0.5);
    Tone tone = ring(frequency, 1.2, {{1, 0.8, 5 * pace}, {3.98, 0.13, 16 * pace}, {9.6, 0.04, 50}}, 0.0035);
    const Tone mallet = puff(700, 0.03, 0.001, 180);
    std::ranges::transform(mallet, tone, tone.begin(), [](float hit, float sample) { return sample + 0.1f * hit; });
    return tone;
}

Tone bell(double frequency, double) {
    return ring(frequency, 2.2,
                {{1, 0.4, 2.4}, {1.0012, 0.2, 2}, {2, 0.05, 5}, {4.01, 0.1, 7}, {6.7, 0.025, 14}, {10.2, 0.012, 30}},
                0.003);
}

Tone piano(double frequency, double seconds) {
    // The pedal lets it ring a little longer than it is held.
    const double length = std::clamp(seconds + 0.5, 0.8, 4.);
    Tone tone = pluck(frequency, length,
                      {.place = 0.13, .color = 0.5, .decay = 1.5, .damping = 0.45, .stiffness = 0.0003, .touch = 0.12});
    swell(tone, 0.004, 0.4);
    return tone;
}

Tone ukulele(double frequency, double) {
    return pluck(frequency, 0.9, {.place = 0.3, .color = 0.62, .decay = 5.5, .damping = 0.4, .touch = 0.12});
}

Tone harp(double frequency, double) {
    return pluck(frequency, 2.2, {.place = 0.42, .color = 0.5, .decay = 2, .damping = 0.5, .touch = 0.05});
}

Tone pizzicato(double frequency, double) {
    return pluck(frequency, 0.6, {.place = 0.24, .color = 0.6, .decay = 10, .damping = 0.35, .touch = 0.2});
}

Tone bass(double frequency, double) {
    return pluck(frequency, 1.3, {.place = 0.36, .color = 0.55, .decay = 4, .damping = 0.6, .touch = 0.1});
}

Tone strings(double frequency, double seconds) {
    // Players who are never quite of one mind.
    Tone tone;
    for (const double mood : {0.4, 1.9, 3.1, 5.3}) {
        const Tone player =
            hold(frequency, seconds, {.color = 0.55, .breath = 0, .attack = 0.28, .release = 0.55}, mood);
        tone.resize(player.size());
        std::ranges::transform(tone, player, tone.begin(), [](float a, float b) { return a + 0.5f * b; });
    }
    return tone;
}

Tone flute(double frequency, double seconds) { return hold(frequency, seconds, {0.18, 0.012, 0.05, 0.14}); }

Tone clarinet(double frequency, double seconds) {
    return hold(frequency, seconds, {0.55, 0.003, 0.04, 0.1, 0.002, true});
}

Tone whistle(double frequency, double seconds) { return hold(frequency, seconds, {0.04, 0.015, 0.045, 0.1, 0.007}); }

Tone siren(double frequency, double seconds) { return hold(frequency, seconds, {0.3, 0.01, 0.05, 0.06, 0}); }

Tone hum(double frequency, double seconds) {
    // Whole waves fit into half the time, so that the tones that overlap agree.
    const double half = seconds / 2, joining = std::round(frequency * half) / half;
    Tone tone = ring(joining, seconds, {{1, 0.5, 0}, {2, 0.2, 0}, {3, 0.1, 0}, {4, 0.05, 0}});
    for (std::size_t i = 0; i < tone.size(); ++i)
        tone[i] *= static_cast<float>(std::pow(std::sin(std::numbers::pi * timeOf(i) / seconds), 2));
    return tone;
}

Tone shaker(double, double) { return puff(6500, 0.09, 0.015, 55); }

Tone brush(double, double) { return puff(2600, 0.22, 0.006, 24); }

Tone sleighBells(double, double) {
    return ring(3136, 0.35, {{1, 0.4, 16}, {1.34, 0.4, 14}, {1.71, 0.4, 18}, {2.13, 0.3, 20}, {2.52, 0.2, 24}});
}

Tone drum(double frequency, double) { return slide(2.2 * frequency, frequency, 0.05, 0.4, 13); }

Tone wood(double frequency, double) {
    return ring(frequency, 0.25, {{1, 0.7, 30}, {2.71, 0.3, 50}, {5.15, 0.12, 90}}, 0.001);
}

Tone metal(double frequency, double) {
    return ring(frequency, 0.9, {{1, 0.4, 7}, {1.004, 0.2, 6}, {2.76, 0.18, 12}, {5.4, 0.06, 22}, {8.93, 0.02, 40}});
}

Tone glass(double frequency, double) {
    return ring(frequency, 0.9, {{1, 0.5, 7}, {1.003, 0.2, 5}, {2.32, 0.18, 13}, {4.25, 0.06, 24}, {6.63, 0.02, 40}});
}

Tone bubble(double frequency, double) { return slide(0.6 * frequency, 1.4 * frequency, 0.09, 0.16, 18, 0.1); }

Tone spring(double frequency, double) {
    Tone tone = silence(0.9);
    double phase = 0;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        // It swings around its note, ever less.
        const double time = timeOf(i), swing = std::exp(-3.2 * time) * std::sin(2 * std::numbers::pi * 10 * time),
                     level = std::min(time / 0.004, 1.0) * std::exp(-4.5 * time);
        phase += 2 * std::numbers::pi * frequency * (1 + 0.3 * swing) / soundRate;
        tone[i] = static_cast<float>(level *
                                     (0.6 * std::sin(phase) + 0.25 * std::sin(2 * phase) + 0.12 * std::sin(3 * phase)));
    }
    return tone;
}

Tone air(double frequency, double seconds) {
    Tone tone = silence(seconds);
    Band band;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double level = std::sin(std::numbers::pi * timeOf(i) / seconds);
        tone[i] = static_cast<float>(band(noise(), frequency) * level * level);
    }
    return tone;
}

Tone meow(double frequency, double seconds) { return call(frequency, seconds, 0.3, 0.05, {500, 2600}, {1150, 2000}); }

Tone yap(double frequency, double seconds) { return call(frequency, seconds, 0.5, 0.25, {450, 1100}, {850, 1600}); }

Tone chirp(double frequency, double) { return slide(frequency, 1.5 * frequency, 0.07, 0.12, 16); }

Tone purr(double frequency, double seconds) {
    Tone tone = silence(seconds);
    Band throat, chest;
    for (std::size_t i = 0; i < tone.size(); ++i) {
        const double pulse = 0.2 + std::pow(0.5 + 0.5 * std::sin(turn * 24 * timeOf(i)), 2);
        tone[i] = static_cast<float>(4 * pulse * chest(throat(noise(), frequency), frequency));
    }
    swell(tone, 0.3, 0.4);
    return tone;
}

}  // namespace tools

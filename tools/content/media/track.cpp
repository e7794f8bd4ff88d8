/*
 * Turns written notes into frequencies, mixes tones into a stereo buffer, shapes that buffer and
 * writes it as Ogg Vorbis. Left and right alternate in `samples_`, so one moment takes two floats.
 * The shaping methods change the buffer in place, so their order counts: `setLoudness` measures
 * what is there, and tones, room or cuts that follow it shift the loudness again. `join` takes two
 * finished tracks and notes where the loop starts, which `save` needs for its loop comment.
 */
#include "media/track.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <sndfile.hh>
#include <sstream>
#include <stdexcept>

namespace tools {
namespace {

/// Repeats what it hears, ever softer and duller.
class Echo {
public:
    explicit Echo(std::size_t samples) : line_(samples) {}

    // The oldest sample leaves the line and a softened part of it goes back in with the input. A
    // single 1 comes out as 1 after a full round and leaves 0.78 * 0.6 = 0.468 for the next. The
    // 0.78 has to stay below 1, or the echo would grow instead of dying.
    float operator()(float input) {
        const float output = line_[at_];
        dulled_ += 0.6f * (output - dulled_);
        line_[at_] = input + 0.78f * dulled_;
        at_ = (at_ + 1) % line_.size();
        return output;
    }

private:
    std::vector<float> line_;
    std::size_t at_ = 0;
    float dulled_ = 0;
};

/// Blurs what it hears without colouring it.
class Blur {
public:
    explicit Blur(std::size_t samples) : line_(samples) {}

    float operator()(float input) {
        // An all-pass: what is taken off here is made up for by what goes into the line. A single
        // 1 comes out as -0.5, a round later as 0.75, then as 0.375, with the same energy in
        // total.
        const float output = line_[at_] - 0.5f * input;
        line_[at_] = input + 0.5f * output;
        at_ = (at_ + 1) % line_.size();
        return output;
    }

private:
    std::vector<float> line_;
    std::size_t at_ = 0;
};

/// What one ear hears of a room: echoes of many lengths, blurred until none stands out.
class Room {
public:
    explicit Room(std::size_t longer) {
        for (const std::size_t length : {1215, 1293, 1390, 1476, 1548, 1623, 1695, 1760})
            echoes_.emplace_back(length + longer);
        for (const std::size_t length : {605, 480, 371, 245}) blurs_.emplace_back(length + longer);
    }

    float operator()(float input) {
        float sound = 0;
        for (Echo& echo : echoes_) sound += echo(input);
        for (Blur& blur : blurs_) sound = blur(sound);
        return sound / 8;
    }

private:
    std::vector<Echo> echoes_;
    std::vector<Blur> blurs_;
};

/// A filter by its coefficients: those of this sample and the two before it, then those of the last two results.
class Filter {
public:
    explicit Filter(const std::array<double, 5>& factors) : factors_(factors) {}

    double operator()(double input) {
        const auto& [now, before, earlier, result, olderResult] = factors_;
        const double output = now * input + first_;
        // `first_` needs the `second_` of the sample before, so it is updated ahead of it.
        first_ = before * input - result * output + second_;
        second_ = earlier * input - olderResult * output;
        return output;
    }

private:
    std::array<double, 5> factors_;
    double first_ = 0, second_ = 0;
};

// The tiny addend keeps silence finite, at about -120.7.
constexpr double decibels(double energy) { return 10 * std::log10(energy + 1e-12) - 0.691; }

/// Mean of all energies above a limit.
double meanAbove(const std::vector<double>& energies, double limit) {
    double sum = 0;
    int count = 0;
    for (const double energy : energies)
        if (decibels(energy) > limit) {
            sum += energy;
            ++count;
        }
    return count ? sum / count : 0;
}

}  // namespace

double pitch(std::string_view note) {
    // A letter's place in `names` is its number of semitones above C. "Bb3" gives 11 - 1 - 9 = 1,
    // so it lies 1 / 12 + 3 - 4 octaves from A4, at about 233 Hz. The last character has to be the
    // octave's digit.
    constexpr std::string_view names = "C D EF G A B";
    const std::size_t step = note.empty() ? names.npos : names.find(note.front());
    if (step == names.npos || note.front() == ' ') throw std::invalid_argument(fmt::format("\"{}\" is no note", note));
    const int octave = note.back() - '0';
    const int shift = note.find('#') != note.npos ? 1 : note.find('b') != note.npos ? -1 : 0;
    return 440 * std::exp2((static_cast<int>(step) + shift - 9) / 12. + octave - 4);
}

std::vector<double> melody(std::string_view notes) {
    std::vector<double> frequencies;
    std::istringstream words{std::string(notes)};
    for (std::string word; words >> word;)
        if (word != "|") frequencies.push_back(word == "." ? 0 : pitch(word));
    return frequencies;
}

Track::Track(double seconds) : samples_(2 * static_cast<std::size_t>(seconds * soundRate)) {}

Track Track::looping(double seconds) {
    Track track(seconds);
    track.loops_ = true;
    return track;
}

void Track::add(double time, const Tone& tone, double volume, double side) {
    const std::size_t start = static_cast<std::size_t>(time * soundRate), length = samples_.size() / 2;
    // Square roots keep the power the same wherever the tone sits: in the middle both sides get
    // 0.707 of `volume`.
    const double left = volume * std::sqrt((1 - side) / 2), right = volume * std::sqrt((1 + side) / 2);
    for (std::size_t i = 0; i < tone.size(); ++i) {
        if (start + i >= length && !loops_) break;
        const std::size_t at = (start + i) % length;
        samples_[2 * at] += static_cast<float>(left * tone[i]);
        samples_[2 * at + 1] += static_cast<float>(right * tone[i]);
    }
}

void Track::addRoom(double amount) {
    Room rooms[] = {Room(0), Room(25)};
    // Both rounds read the dry sound, so the first one just fills the rooms with echoes, and its
    // result is overwritten.
    const std::vector<float> dry = samples_;
    // A loop's first echoes come from its own end, so it is played to the room once before.
    for (int round = loops_ ? 0 : 1; round < 2; ++round)
        for (std::size_t i = 0; i < dry.size(); ++i)
            samples_[i] = dry[i] + static_cast<float>(amount) * rooms[i % 2](dry[i]);
}

void Track::fadeOut(double seconds) {
    // `i` counts from the end, and `i / 2` gives both channels of a moment the same factor, 0 for
    // the last.
    const std::size_t count = std::min(samples_.size(), 2 * static_cast<std::size_t>(seconds * soundRate));
    for (std::size_t i = 0; i < count; ++i)
        samples_[samples_.size() - 1 - i] *= static_cast<float>(i / 2) / static_cast<float>(count / 2);
}

void Track::endAt(double seconds) {
    samples_.resize(std::min(samples_.size(), 2 * static_cast<std::size_t>(seconds * soundRate)));
}

void Track::setLoudness(double loudness) {
    // Energies of 0.4 s, every 0.1 s, as the ear weighs them.
    constexpr std::size_t step = 2 * soundRate / 10;
    std::vector<double> steps(std::max<std::size_t>(4, samples_.size() / step + 1));
    for (const std::size_t side : {0, 1}) {
        // Filters remember earlier samples, so each side gets its own. Their coefficients hold for
        // 48000 samples a second.
        Filter head({1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585});
        Filter low({1, -2, 1, -1.99004745483398, 0.99007225036621});
        for (std::size_t i = side; i < samples_.size(); i += 2) {
            const double heard = low(head(samples_[i]));
            // Divided by the samples of 0.4 s, so four neighbouring steps simply add up to the
            // mean energy of a window, both channels together.
            steps[i / step] += heard * heard / (2 * soundRate / 5);
        }
    }
    std::vector<double> energies;
    for (std::size_t i = 0; i + 4 <= steps.size(); ++i)
        energies.push_back(steps[i] + steps[i + 1] + steps[i + 2] + steps[i + 3]);
    // Windows at or below -70 drop out first; then those that lie 10 or more below the mean of the
    // rest.
    const double now = decibels(meanAbove(energies, decibels(meanAbove(energies, -70)) - 10));
    for (float& sample : samples_) sample *= static_cast<float>(std::pow(10, (loudness - now) / 20));
}

Track Track::join(const Track& intro, const Track& loop) {
    Track whole(0);
    whole.samples_ = intro.samples_;
    whole.introLength_ = intro.samples_.size() / 2;
    // The intro's last moment turns into that of the loop, which the loop's beginning continues.
    const std::size_t count = std::min({std::size_t{2 * soundRate / 20}, intro.samples_.size(), loop.samples_.size()});
    // Starts as pure intro and ends almost as pure loop, over 0.05 s or the shorter track.
    for (std::size_t i = 0; i < count; ++i)
        whole.samples_[intro.samples_.size() - count + i] = std::lerp(
            intro.samples_[intro.samples_.size() - count + i], loop.samples_[loop.samples_.size() - count + i],
            static_cast<float>(i) / static_cast<float>(count));
    whole.samples_.insert(whole.samples_.end(), loop.samples_.begin(), loop.samples_.end());
    return whole;
}

void Track::save(const std::filesystem::path& file) const {
    SndfileHandle handle(file.string(), SFM_WRITE, SF_FORMAT_OGG | SF_FORMAT_VORBIS, 2, soundRate);
    // Quality and loop comment are set before the first write, which starts the encoder and its
    // headers.
    double quality = 0.4;
    handle.command(SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    std::vector<float> samples = samples_;
    if (introLength_ > 0) {
        // The ends of a compressed sound are its roughest places: the loop is a little later, and runs on after it.
        const std::size_t later = soundRate / 10;
        handle.setString(SF_STR_COMMENT,
                         fmt::format("loop {} {}", introLength_ + later, samples.size() / 2 + later).c_str());
        // With an intro of 0.01 s and a loop of 2 s, the loop is marked from 0.11 s to 2.11 s and
        // the file runs to 2.21 s. Both marks have the same sound around them, because this tail
        // repeats the loop's beginning.
        for (std::size_t i = 0; i < 4 * later; ++i) samples.push_back(samples[2 * introLength_ + i]);
    }
    constexpr std::size_t portion = 8192;  // the encoder keeps each on its stack
    for (std::size_t at = 0; at < samples.size() && !handle.error(); at += portion)
        handle.write(samples.data() + at, static_cast<sf_count_t>(std::min(portion, samples.size() - at)));
    if (handle.error()) throw std::runtime_error(fmt::format("cannot write {}: {}", file.string(), handle.strError()));
}

}  // namespace tools

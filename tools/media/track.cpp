/*
 * Mixes mono tones into a stereo recording, sets its loudness and saves it, with an intro that
 * leads into a repeating part if wanted. Intro and loop are made as tracks of their own, and
 * `join` puts them together and remembers where the loop begins. `save` writes that point into the
 * file for a player to jump back to. Samples of left and right alternate, so lengths in moments
 * are half the vector's size.
 */
#include "media/track.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <sndfile.hh>
#include <sstream>
#include <stdexcept>

namespace tools {
namespace {

/// Repeats what it hears, ever softer and duller.
class Echo {
public:
    Echo(double seconds, double feedback)
        : line_(static_cast<std::size_t>(seconds * soundRate)), feedback_(static_cast<float>(feedback)) {}

    float operator()(float input) {
        const float output = line_[at_];
        dulled_ += 0.35f * (output - dulled_);
        // The line gets the new input plus the dulled echo, so each repeat is softer and duller
        // than the last.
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

double pitch(std::string_view note) {
    constexpr std::string_view names = "C D EF G A B";
    // An empty text counts as not found, which also keeps `front` from being called on it.
    const std::size_t step = note.empty() ? names.npos : names.find(note.front());
    if (step == names.npos || note.front() == ' ') throw std::invalid_argument(fmt::format("\"{}\" is no note", note));
    const int octave = note.back() - '0';
    const int sharp = note.find('#') != note.npos ? 1 : 0;
    // The name's place counts semitones from C and A is the ninth, so "A4" gives an exponent of 0
    // and 440 Hz, while "C5" gives -9 / 12 + 1 = 0.25 and about 523 Hz.
    return 440 * std::exp2((static_cast<int>(step) + sharp - 9) / 12. + octave - 4);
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
    const double left = volume * std::sqrt((1 - side) / 2), right = volume * std::sqrt((1 + side) / 2);
    for (std::size_t i = 0; i < tone.size(); ++i) {
        if (start + i >= length && !loops_) break;
        // The remainder only matters in a looping track, where a long tone may go round more than
        // once.
        const std::size_t at = (start + i) % length;
        samples_[2 * at] += static_cast<float>(left * tone[i]);
        samples_[2 * at + 1] += static_cast<float>(right * tone[i]);
    }
}

void Track::addRoom(double amount) {
    std::vector<Echo> echoes[] = {{{0.0297, 0.72}, {0.0371, 0.7}, {0.0411, 0.68}, {0.0437, 0.66}},
                                  {{0.0307, 0.72}, {0.0359, 0.7}, {0.0419, 0.68}, {0.0449, 0.66}}};
    const std::vector<float> dry = samples_;
    // A loop's first echoes come from its own end, so it is played to the room once before.
    for (int round = loops_ ? 0 : 1; round < 2; ++round)
        for (std::size_t i = 0; i < dry.size(); ++i) {
            float echo = 0;
            // Even samples are left and odd ones right, so each side runs through its own four
            // lines and their delays count whole moments.
            for (Echo& line : echoes[i % 2]) echo += line(dry[i]);
            samples_[i] = dry[i] + static_cast<float>(amount / 4) * echo;
        }
}

void Track::fadeOut(double seconds) {
    const std::size_t count = std::min(samples_.size(), 2 * static_cast<std::size_t>(seconds * soundRate));
    // The factor grows with the distance from the end, in steps of one left and right pair.
    for (std::size_t i = 0; i < count; ++i)
        samples_[samples_.size() - 1 - i] *= static_cast<float>(i / 2) / static_cast<float>(count / 2);
}

void Track::setPeak(double peak) {
    float loudest = 0;
    for (const float sample : samples_) loudest = std::max(loudest, std::abs(sample));
    for (float& sample : samples_) sample *= static_cast<float>(peak) / loudest;
}

// Sets the average loudness, not the peak: the root of the mean square over both sides, relative
// to full scale. At -20 decibels the target is 0.1, so an average of 0.25 is scaled by 0.4. Single
// peaks can still be far above the average.
void Track::setLoudness(double decibels) {
    double energy = 0;
    for (const float sample : samples_) energy += sample * sample;
    const double average = std::sqrt(energy / static_cast<double>(samples_.size()));
    for (float& sample : samples_) sample *= static_cast<float>(std::pow(10, decibels / 20) / average);
}

Track Track::join(const Track& intro, const Track& loop) {
    Track whole(0);
    whole.samples_ = intro.samples_;
    whole.introLength_ = intro.samples_.size() / 2;
    // The intro's last moment turns into that of the loop, which the loop's beginning continues.
    const std::size_t count = std::min({std::size_t{2 * soundRate / 20}, intro.samples_.size(), loop.samples_.size()});
    // Both tracks are read from their ends, so left meets left. The share of the loop grows from 0
    // to almost 1, and the intro ends as the loop does. The step into the loop's beginning then
    // sounds like the one at each repeat.
    for (std::size_t i = 0; i < count; ++i)
        whole.samples_[intro.samples_.size() - count + i] = std::lerp(
            intro.samples_[intro.samples_.size() - count + i], loop.samples_[loop.samples_.size() - count + i],
            static_cast<float>(i) / static_cast<float>(count));
    whole.samples_.insert(whole.samples_.end(), loop.samples_.begin(), loop.samples_.end());
    return whole;
}

void Track::save(const std::filesystem::path& file) const {
    SndfileHandle handle(file.string(), SFM_WRITE, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 2, soundRate);
    // Without an intro no loop is marked in the file.
    if (introLength_ > 0) {
        SF_INSTRUMENT loops{};
        loops.loop_count = 1;
        // The loop runs from the end of the intro to the end of the track, counted in left and
        // right pairs.
        loops.loops[0] = {SF_LOOP_FORWARD, static_cast<std::uint32_t>(introLength_),
                          static_cast<std::uint32_t>(samples_.size() / 2), 0};
        handle.command(SFC_SET_INSTRUMENT, &loops, sizeof loops);
    }
    const auto count = static_cast<sf_count_t>(samples_.size());
    // The error is looked at first, so a file that could not be opened is reported without trying
    // to write to it.
    if (handle.error() || handle.write(samples_.data(), count) != count)
        throw std::runtime_error(fmt::format("cannot write {}: {}", file.string(), handle.strError()));
}

}  // namespace tools

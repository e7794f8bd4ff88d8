#pragma once

#include "media/instruments.h"

#include <filesystem>
#include <string_view>
#include <vector>

namespace tools {

/// The frequency of a note such as "A4", "F#5" or "Bb3".
double pitch(std::string_view note);
/// The notes of a text such as "C5 . E5", with 0 for a rest; "|" only helps to read.
std::vector<double> melody(std::string_view notes);

/// A stereo recording that tones are put on.
class Track {
public:
    explicit Track(double seconds);

    /// What rings on past the end is heard at the beginning, so that the track can repeat without a seam.
    static Track looping(double seconds);
    /// An intro, and the loop into which it leads; a silent one of `softStart` seconds spares a loop its click. A game
    /// that plays the file comes back to the loop's beginning.
    static Track join(const Track& intro, const Track& loop);
    static constexpr double softStart = 0.01;

    /// `side` goes from -1, left, to 1, right.
    void add(double time, const Tone& tone, double volume, double side = 0);
    /// The echo of a small friendly room.
    void addRoom(double amount);
    /// Lets the last seconds die away.
    void fadeOut(double seconds);
    /// Cuts off what rings on for longer.
    void endAt(double seconds);
    /// Makes it this loud for the ear, in LUFS (EBU R 128): quiet moments don't count, nor do very low tones.
    void setLoudness(double loudness);

    const std::vector<float>& samples() const { return samples_; }
    /// Compressed. Its comment says where the loop begins and ends, such as "loop 480 96480".
    void save(const std::filesystem::path& file) const;

private:
    std::vector<float> samples_;
    bool loops_ = false;
    /// Samples of one channel before the loop.
    std::size_t introLength_ = 0;
};

}  // namespace tools

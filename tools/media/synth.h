#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

namespace tools {

constexpr int soundRate = 48000;

/// One struck or blown sound in mono.
using Tone = std::vector<float>;

/// Instruments; frequencies in hertz, lengths in seconds.
Tone marimba(double frequency);
Tone bell(double frequency);
Tone ukulele(double frequency);
Tone bass(double frequency);
Tone siren(double frequency, double length);
Tone shaker();
/// Air that rushes by, brightest in its middle.
Tone whoosh(double length);

/// The frequency of a note such as "A4" or "F#5".
double pitch(std::string_view note);
/// The notes of a text such as "C5 . E5", with 0 for a rest; "|" only helps to read.
std::vector<double> melody(std::string_view notes);

/// A stereo recording that tones are put on.
class Track {
public:
    explicit Track(double seconds);

    /// What rings on past the end is heard at the beginning, so that the track can repeat without a seam.
    static Track looping(double seconds);

    /// `side` goes from -1, left, to 1, right.
    void add(double time, const Tone& tone, double volume, double side = 0);
    /// The echo of a small friendly room.
    void addRoom(double amount);
    /// Lets the last seconds die away.
    void fadeOut(double seconds);
    /// Makes the loudest sample this loud, from 0 to 1.
    void setPeak(double peak);

    const std::vector<float>& samples() const { return samples_; }
    void save(const std::filesystem::path& file) const;

private:
    std::vector<float> samples_;
    bool loops_ = false;
};

}  // namespace tools

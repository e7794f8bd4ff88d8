// Makes the game's sounds: make_sounds FOLDER

#include "media/synth.h"

#include <fmt/format.h>

#include <cstdio>
#include <exception>

using namespace tools;

namespace {

struct Cue {
    const char* name;
    Tone (*instrument)(double frequency);
    const char* notes;
    /// Seconds from note to note, and of the whole.
    double step, length;
    double peak;
};

constexpr Cue cues[] = {
    {"click", marimba, "G5", 0, 0.35, 0.45},
    {"popup_open", marimba, "G5 C6 E6", 0.055, 0.8, 0.45},
    {"popup_close", marimba, "E6 G5", 0.065, 0.6, 0.4},
    {"toggle", marimba, "C6 F6", 0.05, 0.5, 0.4},
    {"error", marimba, "E4 C4", 0.13, 0.8, 0.5},
    {"reward", bell, "C5 E5 G5 C6 . E6", 0.075, 2.2, 0.5},
    {"tick", marimba, "E6", 0, 0.2, 0.25},
};

/// The hospital's tune, in eighths; the lower parts follow one chord for each half of a bar.
constexpr double eighth = 60 / 104. / 2;
constexpr const char* tune =
    "E5 .  G5 .  C6 .  G5 . | A5 .  .  G5 E5 .  C5 . | F5 .  A5 .  C6 .  A5 . | G5 .  .  .  D5 .  G5 . | "
    "E5 .  G5 .  C6 .  E6 . | D6 .  C6 .  A5 .  .  . | F5 .  A5 .  B5 .  D6 . | C6 .  .  .  .  .  .  . | "
    "A5 A5 .  A5 C6 .  A5 . | B5 .  G5 .  D5 .  .  . | G5 G5 .  G5 B5 .  G5 . | A5 .  E5 .  C5 .  .  . | "
    "A5 .  C6 .  F6 .  E6 . | D6 .  B5 .  G5 .  .  . | E6 .  C6 .  A5 .  F5 . | G5 .  .  .  A5 .  B5 . ";
constexpr const char* chords[] = {
    "C4 E4 G4", "C4 E4 G4", "C4 E4 A4", "C4 E4 A4", "C4 F4 A4", "C4 F4 A4", "B3 D4 G4", "B3 D4 G4",
    "C4 E4 G4", "C4 E4 G4", "C4 E4 A4", "C4 E4 A4", "D4 F4 A4", "B3 D4 G4", "C4 E4 G4", "C4 E4 G4",
    "C4 F4 A4", "C4 F4 A4", "B3 D4 G4", "B3 D4 G4", "B3 E4 G4", "B3 E4 G4", "C4 E4 A4", "C4 E4 A4",
    "C4 F4 A4", "C4 F4 A4", "B3 D4 G4", "B3 D4 G4", "C4 E4 A4", "C4 F4 A4", "B3 D4 G4", "B3 D4 G4",
};
constexpr const char* bassLine =
    "C3 G2 A2 E3 F2 C3 G2 D3 C3 G2 A2 E3 D3 G2 C3 G2 F2 C3 G2 D3 E3 B2 A2 E3 F2 C3 G2 D3 A2 F2 G2 G2";

Track makeCue(const Cue& cue) {
    Track track(cue.length);
    double time = 0;
    for (const double note : melody(cue.notes)) {
        if (note > 0) track.add(time, cue.instrument(note), 1);
        time += cue.step;
    }
    track.addRoom(0.15);
    track.fadeOut(cue.length / 2);
    track.setPeak(cue.peak);
    return track;
}

Track makeWhoosh() {
    Track track(0.5);
    track.add(0, whoosh(0.45), 1);
    track.setPeak(0.35);
    return track;
}

Track makeTheme() {
    const std::vector<double> notes = melody(tune), low = melody(bassLine);
    Track track = Track::looping(static_cast<double>(notes.size()) * eighth);
    const Tone shake = shaker();
    for (std::size_t i = 0; i < notes.size(); ++i) {
        const double time = static_cast<double>(i) * eighth;
        if (notes[i] > 0) {
            track.add(time, marimba(notes[i]), 0.5, 0.15);
            track.add(time, bell(notes[i]), 0.12, -0.2);
        }
        track.add(time, shake, i % 2 ? 0.1 : 0.05, 0.4);
        if (i % 4 == 0) track.add(time, bass(low[i / 4]), 0.4);
        if (i % 4 == 2 || i % 8 == 7) {
            double strum = time;
            for (const double note : melody(chords[i / 4])) {
                track.add(strum, ukulele(note), 0.16, -0.4);
                strum += 0.012;
            }
        }
    }
    track.addRoom(0.35);
    track.setPeak(0.6);
    return track;
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 2) throw std::runtime_error("usage: make_sounds FOLDER");
    const std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);
    for (const Cue& cue : cues) makeCue(cue).save(folder / fmt::format("{}.wav", cue.name));
    makeWhoosh().save(folder / "whoosh.wav");
    makeTheme().save(folder / "hospital_theme.wav");
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}

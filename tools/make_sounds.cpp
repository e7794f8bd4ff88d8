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
    {"correct", marimba, "C6 G6", 0.06, 0.5, 0.4},
    {"fanfare", bell, "G4 C5 E5 G5 . E5 G5 C6", 0.09, 2.6, 0.5},
    {"coins", bell, "E6 B6 G6", 0.04, 0.8, 0.3},
    {"upgrade", marimba, "C5 D5 E5 G5 C6", 0.06, 1, 0.45},
    // In the hospital's rooms.
    {"doorbell", bell, "E5 C5", 0.22, 1.6, 0.35},
    {"lullaby", bell, "E5 G5 . C5", 0.16, 1.8, 0.3},
    {"monitor", bell, "A5 . . A5", 0.12, 1.2, 0.25},
    {"bubbles", marimba, "C6 E6 D6 A6", 0.07, 0.7, 0.35},
    {"teaspoon", bell, "B6 . G6 B6", 0.08, 0.9, 0.2},
    // In surgery.
    {"stitch", ukulele, "E5 A5", 0.05, 0.5, 0.4},
    {"wood", marimba, "C5 G4", 0.04, 0.5, 0.5},
    {"metal", bell, "A5 E6", 0.02, 0.9, 0.35},
    {"glass", bell, "E7 B6 G7", 0.03, 0.7, 0.25},
    {"plop", bass, "C3 A3", 0.05, 0.5, 0.5},
    {"alert", bell, "A5 E5 . A5 E5", 0.13, 1.6, 0.45},
    {"heartbeat", bass, "E2 . C2", 0.1, 0.8, 0.6},
    {"charge", marimba, "C4 E4 G4 C5 E5 G5 C6 E6", 0.08, 1.2, 0.45},
};

/// A sound that a tool makes while it works: short tones that follow each other without a gap.
struct Layer {
    Tone tone;
    double step, volume;
};

/// Music that repeats: its tune in eighths, and lower parts that follow one chord for each half of a bar.
struct Song {
    const char* name;
    /// Quarters in a minute.
    double speed;
    const char *tune, *chords, *bassLine;
    /// How loud the marimba and the shaker are; the bell plays along.
    double marimba = 0.5, shaker = 0.1;
};

constexpr Song songs[] = {
    {"hospital_theme", 104,
     "E5 .  G5 .  C6 .  G5 . | A5 .  .  G5 E5 .  C5 . | F5 .  A5 .  C6 .  A5 . | G5 .  .  .  D5 .  G5 . | "
     "E5 .  G5 .  C6 .  E6 . | D6 .  C6 .  A5 .  .  . | F5 .  A5 .  B5 .  D6 . | C6 .  .  .  .  .  .  . | "
     "A5 A5 .  A5 C6 .  A5 . | B5 .  G5 .  D5 .  .  . | G5 G5 .  G5 B5 .  G5 . | A5 .  E5 .  C5 .  .  . | "
     "A5 .  C6 .  F6 .  E6 . | D6 .  B5 .  G5 .  .  . | E6 .  C6 .  A5 .  F5 . | G5 .  .  .  A5 .  B5 . ",
     "C4 E4 G4 | C4 E4 G4 | C4 E4 A4 | C4 E4 A4 | C4 F4 A4 | C4 F4 A4 | B3 D4 G4 | B3 D4 G4 | "
     "C4 E4 G4 | C4 E4 G4 | C4 E4 A4 | C4 E4 A4 | D4 F4 A4 | B3 D4 G4 | C4 E4 G4 | C4 E4 G4 | "
     "C4 F4 A4 | C4 F4 A4 | B3 D4 G4 | B3 D4 G4 | B3 E4 G4 | B3 E4 G4 | C4 E4 A4 | C4 E4 A4 | "
     "C4 F4 A4 | C4 F4 A4 | B3 D4 G4 | B3 D4 G4 | C4 E4 A4 | C4 F4 A4 | B3 D4 G4 | B3 D4 G4",
     "C3 G2 A2 E3 F2 C3 G2 D3 C3 G2 A2 E3 D3 G2 C3 G2 F2 C3 G2 D3 E3 B2 A2 E3 F2 C3 G2 D3 A2 F2 G2 G2"},
    {"story_calm", 80,
     "G5 .  .  .  E5 .  D5 . | C5 .  .  .  E5 .  .  . | A5 .  .  .  G5 .  E5 . | D5 .  .  .  .  .  .  . | "
     "G5 .  .  .  C6 .  B5 . | A5 .  .  .  E5 .  .  . | F5 .  E5 .  D5 .  B4 . | C5 .  .  .  .  .  .  . ",
     "C4 E4 G4 | C4 E4 G4 | C4 E4 A4 | C4 E4 A4 | C4 F4 A4 | C4 F4 A4 | B3 D4 G4 | B3 D4 G4 | "
     "C4 E4 G4 | B3 E4 G4 | C4 E4 A4 | C4 E4 A4 | C4 F4 A4 | B3 D4 G4 | C4 E4 G4 | C4 E4 G4",
     "C3 G2 A2 E3 F2 C3 G2 D3 C3 E3 A2 E3 F2 G2 C3 G2", 0.3, 0},
    {"story_funny", 116,
     "C5 .  E5 C5 .  G4 .  . | C5 .  E5 C5 .  A5 G5 . | F5 .  D5 .  B4 .  G4 . | C5 .  G4 .  .  .  .  . | "
     "E5 .  G5 E5 .  C5 .  . | F5 .  A5 F5 .  C6 A5 . | G5 F#5 G5 .  E5 .  D5 . | C5 .  .  C5 .  .  .  . ",
     "C4 E4 G4 | C4 E4 G4 | C4 E4 G4 | C4 E4 A4 | B3 D4 F4 | B3 D4 G4 | C4 E4 G4 | C4 E4 G4 | "
     "C4 E4 G4 | C4 E4 G4 | C4 F4 A4 | C4 F4 A4 | B3 E4 G4 | B3 D4 G4 | C4 E4 G4 | C4 E4 G4",
     "C3 G2 C3 A2 D3 G2 C3 G2 C3 G2 F2 C3 E3 G2 C3 C3"},
    {"story_worry", 88,
     "A4 .  .  C5 .  .  E5 . | D5 .  .  .  B4 .  .  . | A4 .  .  C5 .  .  F5 . | E5 .  .  .  .  .  .  . | "
     "A5 .  .  E5 .  .  C5 . | D5 .  .  F5 .  .  D5 . | C5 .  .  B4 .  .  G#4 . | A4 .  .  .  .  .  .  . ",
     "C4 E4 A4 | C4 E4 A4 | B3 D4 F4 | B3 D4 F4 | C4 F4 A4 | C4 F4 A4 | B3 E4 G#4 | B3 E4 G#4 | "
     "C4 E4 A4 | C4 E4 A4 | A3 D4 F4 | A3 D4 F4 | C4 E4 A4 | B3 E4 G#4 | C4 E4 A4 | C4 E4 A4",
     "A2 E3 D3 B2 F2 C3 E3 B2 A2 E3 D3 A2 E3 E2 A2 E2", 0.35, 0.04},
    {"story_sad", 60,
     "E5 .  .  .  C5 .  .  . | D5 .  .  E5 C5 .  .  . | A4 .  .  .  C5 .  .  . | B4 .  .  .  .  .  .  . | "
     "E5 .  .  .  G5 .  .  . | F5 .  .  E5 D5 .  .  . | C5 .  .  .  B4 .  .  . | A4 .  .  .  .  .  .  . ",
     "C4 E4 A4 | C4 E4 A4 | C4 F4 A4 | C4 F4 A4 | C4 E4 A4 | C4 E4 A4 | B3 E4 G4 | B3 E4 G4 | "
     "C4 E4 G4 | C4 E4 G4 | C4 F4 A4 | B3 D4 F4 | C4 E4 A4 | B3 E4 G#4 | C4 E4 A4 | C4 E4 A4",
     "A2 E3 F2 C3 A2 E3 E3 B2 C3 G2 F2 D3 A2 E3 A2 E3", 0.12, 0},
};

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

Track makeLoop(double length, double peak, const std::vector<Layer>& layers) {
    Track track = Track::looping(length);
    for (const Layer& layer : layers)
        for (double time = 0; time < length - layer.step / 2; time += layer.step)
            track.add(time, layer.tone, layer.volume);
    track.setPeak(peak);
    return track;
}

Track makeSong(const Song& song) {
    const std::vector<double> notes = melody(song.tune), low = melody(song.bassLine), chords = melody(song.chords);
    const double eighth = 60 / song.speed / 2;
    Track track = Track::looping(static_cast<double>(notes.size()) * eighth);
    const Tone shake = shaker();
    for (std::size_t i = 0; i < notes.size(); ++i) {
        const double time = static_cast<double>(i) * eighth;
        if (notes[i] > 0) {
            track.add(time, marimba(notes[i]), song.marimba, 0.15);
            track.add(time, bell(notes[i]), 0.12, -0.2);
        }
        track.add(time, shake, i % 2 ? song.shaker : song.shaker / 2, 0.4);
        if (i % 4 == 0) track.add(time, bass(low[i / 4]), 0.4);
        if (i % 4 == 2 || i % 8 == 7)
            for (std::size_t note = 0; note < 3; ++note)
                track.add(time + 0.012 * static_cast<double>(note), ukulele(chords[i / 4 * 3 + note]), 0.16, -0.4);
    }
    track.addRoom(0.35);
    track.setPeak(0.6);
    return track;
}

/// Tools sound for as long as they are held.
void makeTools(const std::filesystem::path& folder) {
    // The steps are whole numbers of waves, so that the tones join.
    const Tone beam = siren(880, 0.29), motor = siren(110, 0.29);
    makeLoop(1, 0.2, {{beam, 0.25, 0.5}, {bell(1760), 0.5, 0.15}}).save(folder / "laser.wav");
    makeLoop(1, 0.3, {{motor, 0.25, 0.6}, {shaker(), 0.05, 0.3}}).save(folder / "razor.wav");
    makeLoop(1, 0.25, {{whoosh(0.4), 0.1, 0.5}}).save(folder / "spray.wav");
    makeLoop(1, 0.25, {{whoosh(0.4), 0.1, 0.5}, {bell(1319), 0.5, 0.3}}).save(folder / "soothe.wav");
    makeLoop(0.8, 0.2, {{whoosh(0.25), 0.2, 0.6}}).save(folder / "scalpel.wav");
    makeLoop(1.2, 0.35, {{whoosh(0.5), 0.12, 0.4}, {bass(82), 0.3, 0.5}, {bass(110), 0.4, 0.4}})
        .save(folder / "suction.wav");
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 2) throw std::runtime_error("usage: make_sounds FOLDER");
    const std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);
    for (const Cue& cue : cues) makeCue(cue).save(folder / fmt::format("{}.wav", cue.name));
    makeWhoosh().save(folder / "whoosh.wav");
    for (const Song& song : songs) makeSong(song).save(folder / fmt::format("{}.wav", song.name));
    makeTools(folder);
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}

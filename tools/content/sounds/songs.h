#pragma once

#include "media/track.h"

#include <string_view>
#include <vector>

namespace tools {

/// What one player plays, in eighths: "." lets the last note go on, "-" is silence, and "|" only helps to read.
///
/// - "E5 . G5 ." names notes.
/// - "r . 1 2" follows the song's chords: `r` is the root and `f` the fifth, both low; 1, 2, 3 and so on are the
///   chord's notes from `lowest` upwards, and `x` strikes all of them. Drums may write any of them.
///
/// The notes begin anew when they are over.
struct Part {
    Instrument* instrument;
    double volume;
    double side;
    std::string_view notes;
    /// The part plays from this bar on, and up to the other one.
    int from = 0, to = 1000;
    std::string_view lowest = "G3";
    /// Plays written notes this much higher.
    int octaves = 0;
};

struct Song {
    std::string_view name;
    /// Quarters in a minute.
    double speed;
    /// Eighths in a bar.
    int bar;
    /// Bars that are heard once, before what repeats.
    int intro = 0;
    /// A chord for each bar: "C", "Am", "Gm7"; "F-G" changes in its middle.
    std::string_view chords;
    std::vector<Part> parts;
    /// How much later the eighths between the quarters come, as a part of an eighth.
    double swing = 0;
    /// In LUFS.
    double loudness = -20;
    bool repeats = true;
};

const std::vector<Song>& songs();

Track make(const Song& song);

}  // namespace tools

#pragma once

#include "media/track.h"

#include <string_view>
#include <vector>

namespace tools {

/// Notes that follow each other.
struct Layer {
    Instrument* instrument;
    std::string_view notes;
    /// Seconds from note to note.
    double step = 0;
    double volume = 1;
    /// When the first note comes.
    double start = 0;
    /// How long instruments hold a note that do.
    double seconds = 0.2;
    double side = 0;
};

struct Effect {
    std::string_view name;
    /// In LUFS: -26 for a tap, -21 for a reward, -30 for a tool that runs.
    double loudness;
    std::vector<Layer> layers;
    double length = 0.8;
    /// Plays on and on; its layers begin anew until the length is full.
    bool loops = false;
};

/// All that sounds for a moment, in the key of the music.
const std::vector<Effect>& effects();

Track make(const Effect& effect);

}  // namespace tools

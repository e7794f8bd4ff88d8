#pragma once

#include <vector>

namespace tools {

constexpr int soundRate = 48000;

/// One sound in mono.
using Tone = std::vector<float>;

/// Plays a note of a frequency in hertz. Those that hold their notes do so for `seconds`; the others ring as they do.
using Instrument = Tone(double frequency, double seconds);

/// Before each recording: it then sounds the same whichever thread makes it.
void restartNoise();

// Struck and plucked
Tone marimba(double frequency, double = 0);
/// With felt on its hammers.
Tone piano(double frequency, double seconds);
Tone bell(double frequency, double = 0);
Tone ukulele(double frequency, double = 0);
Tone harp(double frequency, double = 0);
Tone pizzicato(double frequency, double = 0);
Tone bass(double frequency, double = 0);

// Held
Tone strings(double frequency, double seconds);
Tone flute(double frequency, double seconds);
Tone clarinet(double frequency, double seconds);
/// Somebody who whistles at work.
Tone whistle(double frequency, double seconds);
Tone siren(double frequency, double seconds);
/// Something that runs; begun anew every half of its time, it hums on without a seam.
Tone hum(double frequency, double seconds);

// Percussion
Tone shaker(double = 0, double = 0);
Tone brush(double = 0, double = 0);
Tone sleighBells(double = 0, double = 0);
Tone drum(double frequency, double = 0);

// Things
Tone wood(double frequency, double = 0);
Tone metal(double frequency, double = 0);
Tone glass(double frequency, double = 0);
/// Something wet: a tone that slips up.
Tone bubble(double frequency, double = 0);
/// A bedspring that is let go.
Tone spring(double frequency, double = 0);
/// Air, paper or liquid that moves; the frequency is how bright it sounds.
Tone air(double frequency, double seconds);

// Pets
Tone meow(double frequency, double seconds);
Tone yap(double frequency, double seconds);
Tone chirp(double frequency, double = 0);
Tone purr(double frequency, double seconds);

}  // namespace tools

/*
 * Turns a written song into a finished recording. The text is split into words, and each bar's
 * chord fills two slots, one for either half of the bar. A struck word of a part becomes one or
 * more pitches, by way of the chord that holds at that eighth. The instrument makes the tone, a
 * map keeps it for the next time, and the moment it sounds decides whether it goes on the intro or
 * on the loop. Room, fade and loudness come last, when all parts are in. The parts draw from one
 * random generator, so their order shapes the result.
 */
#include "sounds/songs.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>
#include <random>
#include <sstream>
#include <stdexcept>
#include <string>

namespace tools {
namespace {

constexpr double semitone = 1.0594630943592953;

// Splits at any white space and at "|", so a bar line never counts as a note or a chord and may
// stand with or without spaces: "C5 .|E5" gives "C5", "." and "E5". A text of nothing but spaces
// and bar lines gives an empty list.
std::vector<std::string> words(std::string_view text) {
    std::string spaced(text);
    std::ranges::replace(spaced, '|', ' ');
    std::istringstream stream(spaced);
    return {std::istream_iterator<std::string>(stream), {}};
}

// A chord by its name. The root is kept in octave 2, and both methods only ever move notes upwards
// from there.
struct Chord {
    double root;
    /// Semitones above the root.
    std::vector<int> steps;

    // Takes the name apart into root and kind and looks the kind up in a fixed table, which is
    // built once for all chords.
    explicit Chord(const std::string& name) {
        // Only a "#" or "b" in second place belongs to the root: "Bbm7" is "Bb" and "m7", while
        // "Bm" is "B" and "m".
        const std::size_t rootLength = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
        const std::string kind = name.substr(rootLength);
        static const std::map<std::string, std::vector<int>> kinds{
            {"", {0, 4, 7}},         {"m", {0, 3, 7}},   {"7", {0, 4, 7, 10}}, {"m7", {0, 3, 7, 10}},
            {"maj7", {0, 4, 7, 11}}, {"sus", {0, 5, 7}}, {"dim", {0, 3, 6}}};
        // An unknown kind ends the work here, while the performance is still being built and
        // before a note is played. A new kind needs its entry in the table above.
        if (!kinds.contains(kind)) throw std::invalid_argument(fmt::format("\"{}\" is no chord", name));
        root = pitch(name.substr(0, rootLength) + "2");
        steps = kinds.at(kind);
    }

    /// The low root lies between E2 and D#3.
    double low(int step) const {
        const double note = root * std::pow(semitone, step);
        // One octave up is enough, as the root starts in octave 2 and steps only add to it. For a
        // C chord the root C2 moves to C3 but the fifth G2 stays, so the fifth may lie below the
        // root.
        return note < pitch("E2") ? 2 * note : note;
    }
    /// The chord's notes from a pitch upwards, beginning with 0.
    double above(double lowest, int index) const {
        // Each note of the chord climbs by octaves until it reaches the lowest pitch, and the
        // sorted result is one inversion of the chord. The factor 0.999 forgives rounding: without
        // it, a note that equals the lowest pitch could jump an octave. Notes are never brought
        // down, so only a lowest pitch of C3 or more keeps them all within one octave above it.
        std::vector<double> notes;
        for (const int step : steps) {
            double note = root * std::pow(semitone, step);
            while (note < lowest * 0.999) note *= 2;
            notes.push_back(note);
        }
        std::ranges::sort(notes);
        const int count = static_cast<int>(notes.size());
        // Past the last note the chord goes on an octave higher. For C from G3 the notes are G3,
        // C4 and E4; index 4 gives 4 % 3 = 1 and 4 / 3 = 1, so C4 is doubled to C5. The
        // whole-number division is intended, and the index must not be negative.
        return notes[static_cast<std::size_t>(index % count)] * std::exp2(index / count);
    }
};

// Gives the pitches that one word strikes; "." and "-" must be sorted out before. The octaves
// raise only notes written by name, and the lowest pitch matters only to "x" and to digits.
std::vector<double> pitches(const std::string& word, const Chord& chord, double lowest, int octaves) {
    if (word == "r") return {chord.low(0)};
    if (word == "f") return {chord.low(7)};
    if (word == "x") {
        std::vector<double> notes;
        // These indexes stay within the chord's first octave, so the notes come out from low to
        // high, which is the order in which they are strummed.
        for (std::size_t i = 0; i < chord.steps.size(); ++i) notes.push_back(chord.above(lowest, static_cast<int>(i)));
        return notes;
    }
    // Only the first character is read, so 9 is the highest chord note: in a triad that is index
    // 8, the third note two octaves up.
    if (word[0] >= '1' && word[0] <= '9') return {chord.above(lowest, word[0] - '1')};
    return {pitch(word) * std::exp2(octaves)};
}

/// Puts the notes of a song on a recording of its intro and one of its loop.
class Performance {
public:
    // The lengths come from the speed in quarters: at 100 an eighth lasts 30 / 100 = 0.3 s, so
    // four intro bars of eight eighths end at 9.6 s. The intro's track is never shorter than the
    // soft start, even for a song without an intro. A song that repeats gets a loop of just the
    // bars after the intro; the other kind gets all its bars and the tail.
    explicit Performance(const Song& song)
        : song_(song),
          eighth_(30 / song.speed),
          loopStart_(eighth_ * song.bar * song.intro),
          intro_(std::max(loopStart_, Track::softStart)),
          loop_(song.repeats ? Track::looping(length() - loopStart_) : Track(length() + tail)) {
        for (const std::string& bar : words(song.chords)) {
            // A bar always adds two chords, which play() relies on for its index: "F-G" adds F and
            // G, and "F" adds F twice.
            const std::size_t change = bar.find('-');
            chords_.emplace_back(bar.substr(0, change));
            chords_.emplace_back(change == bar.npos ? bar : bar.substr(change + 1));
        }
    }

    // Call it once for a performance, since it works on the tracks themselves. Room is added only
    // after the last part, so that it takes in all the notes, and the loudness is set at the very
    // end because the steps before change the level.
    Track record() {
        for (const Part& part : song_.parts) play(part);
        for (Track* track : {&intro_, &loop_}) track->addRoom(0.3);
        if (!song_.repeats) loop_.fadeOut(tail);
        // Without repeats the intro's track is dropped, so such a song must leave its intro at 0;
        // then every note lands on the other track.
        Track whole = song_.repeats ? Track::join(intro_, loop_) : loop_;
        whole.setLoudness(song_.loudness);
        return whole;
    }

private:
    // Seconds after the last bar in which a song that does not repeat rings out and fades.
    static constexpr double tail = 1.5;

    // Counts the bars in the text and not in the list of chords, because the constructor needs the
    // length before that list is filled.
    int bars() const { return static_cast<int>(words(song_.chords).size()); }
    double length() const { return eighth_ * song_.bar * bars(); }

    // Walks through the part's eighths, counted from the start of the song, and lays each struck
    // note on a track. A part that begins at or after the last bar plays nothing; any other needs
    // at least one word in its notes.
    void play(const Part& part) {
        const std::vector<std::string> notes = words(part.notes);
        // The end is cut to the song's last bar, which is why a part may say 1000 to play to the
        // end.
        const int first = part.from * song_.bar, end = std::min(part.to, bars()) * song_.bar;
        // The notes are counted from the part's own first bar, so a pattern starts at its first
        // word wherever the part enters, and begins anew when it runs out.
        const auto noteAt = [&](int at) { return notes[static_cast<std::size_t>(at - first) % notes.size()]; };
        for (int at = first; at < end; ++at) {
            // A "." is passed over here because the note before it has already taken its time. At
            // the start of a part there is no such note, so it is silence.
            if (noteAt(at) == "." || noteAt(at) == "-") continue;
            // Finds where the note ends: at the next word other than ".", or at the end of the
            // part. The search runs on into the next round of the pattern: in ". . x . . . x ."
            // the second x lasts four eighths, two of them in the next bar.
            int next = at + 1;
            while (next < end && noteAt(next) == ".") ++next;
            // In a bar of 8 the second half begins at eighth 4, in a bar of 6 at eighth 3. Eighth
            // 13 of a song with bars of 8 is the sixth of bar 1, so it takes chord 1 * 2 + 1 = 3.
            // The chord is chosen at the stroke, and a note held over a change keeps it.
            const int half = 2 * (at % song_.bar) >= song_.bar;
            const Chord& chord = chords_[static_cast<std::size_t>(at / song_.bar * 2 + half)];
            // People play neither like a clock nor each note as loud as the last.
            const double accent = (at % song_.bar == 0 ? 1 : at % 2 == 0 ? 0.9 : 0.8) + 0.06 * mood_(random_);
            // Swing delays only the odd eighths: at 0.3 s an eighth and a swing of 0.22, eighth 1
            // comes at 1.22 * 0.3 = 0.366 s. They are counted through the whole song, so they fall
            // between the quarters in every bar only if the bar has an even number of eighths.
            double time = (at + (at % 2 ? song_.swing : 0)) * eighth_;
            // Moves a note by up to 5 ms either way, but leaves the part's very first eighth on
            // time.
            if (at > first) time += 0.005 * mood_(random_);
            for (const double note : pitches(noteAt(at), chord, pitch(part.lowest), part.octaves)) {
                // The length is counted in plain eighths, without swing or the shift in time, so
                // equal notes can share one tone.
                add(time, tone(part.instrument, note, (next - at) * eighth_), accent * part.volume, part.side);
                time += 0.012;  // a strum takes a moment
            }
        }
    }

    // Sorts a note by its time onto the intro or the loop. The 20 ms allow for notes that come a
    // little early: with a loop from 9.6 s, a first note at 9.597 s still belongs to the loop and
    // is put at its start. On the intro it would be heard once and be missing from every repeat.
    void add(double time, const Tone& tone, double volume, double side) {
        if (time < loopStart_ - 0.02)
            intro_.add(std::max(0., time), tone, volume, side);
        else
            loop_.add(std::max(0., time - loopStart_), tone, volume, side);
    }

    // Makes a tone only the first time it is asked for. Pitch is rounded to a hundredth and length
    // to a millisecond, so tiny differences in the arithmetic still find the same tone. The
    // reference stays good while the map grows, as a std::map does not move its entries.
    const Tone& tone(Instrument* instrument, double note, double seconds) {
        Tone& known = tones_[{instrument, std::lround(note * 100), std::lround(seconds * 1000)}];
        // An empty tone marks an entry that the line above has just put in.
        if (known.empty()) known = instrument(note, seconds);
        return known;
    }

    // Only a reference: the song must outlive the performance.
    const Song& song_;
    // These stand before the tracks on purpose. Members are set up in the order of their
    // declaration, and the tracks' lengths are worked out from the song, the eighth and the start
    // of the loop.
    double eighth_, loopStart_;
    Track intro_, loop_;
    // Two for each bar, first half and second half, intro included.
    std::vector<Chord> chords_;
    std::map<std::tuple<Instrument*, long, long>, Tone> tones_;
    // Starts from its default seed, so a song gets the same small irregularities each time it is
    // made. Each note struck takes one or two numbers, so a part that is added or changed also
    // shifts those of the parts after it.
    std::minstd_rand random_;
    std::uniform_real_distribution<> mood_{-1, 1};
};

}  // namespace

Track make(const Song& song) { return Performance(song).record(); }

}  // namespace tools

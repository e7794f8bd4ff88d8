/*
 * Writes the film's score as text and has it played. Each scene's mood picks chords, a tune and
 * patterns for both hands from a table; bar after bar is added to four strings, which run on over
 * all scenes and become parts of a single song. The music is then cut to the length of the
 * pictures.
 */
#include "films/pianist.h"

#include "sounds/songs.h"

#include <fmt/format.h>

#include <cmath>
#include <iterator>
#include <map>
#include <sstream>
#include <stdexcept>
#include <string>

namespace tools {
namespace {

/// Four bars that go round; eighths as in songs.h.
struct Mood {
    // The tune has its four bars parted by |, and chords has one word for each bar; right and left
    // hold a single bar that repeats.
    const char *chords, *tune, *right, *left;
};
// clang-format off
const std::map<std::string, Mood> moods{
    {"jolly", {"C Am7 Dm7 G7",
               "E5 . G5 E5 . G5 A5 . | G5 . E5 C5 . E5 . . | F5 . A5 F5 . A5 B5 . | A5 . G5 . F5 . D5 .",
               ". . x . . . x .", "r . . . f . . ."}},
    {"sneaky", {"Am Dm E7 Am",
                "A4 - C5 - E5 - C5 - | D5 - F5 - A5 - . . | G#4 - B4 - D5 - B4 - | C5 - B4 - A4 - . .",
                ". . . x . . . x", "r - - - f - - -"}},
    {"tender", {"F Em7 Dm7 C",
                "C5 . . A4 . . F5 . | E5 . . . . . D5 . | F5 . . E5 . . D5 . | E5 . . . . . . .",
                "1 2 3 4 5 4 3 2", "r . . . . . . ."}},
    {"sad", {"Am F C E7",
             "A5 . . . G5 . E5 . | F5 . . . . . E5 . | E5 . . . D5 . C5 . | B4 . . . . . . .",
             "1 . 3 . 2 . 3 .", "r . . . . . . ."}},
    {"grand", {"C F G7 C",
               "E5 . E5 F5 G5 . C6 . | A5 . . F5 A5 . C6 . | B5 . G5 A5 B5 . D6 . | C6 . . G5 C6 . . .",
               "x . x . x . x .", "r . f . r . f ."}},
    {"end", {"F C G7 C",
             "A5 . G5 F5 A5 . . . | G5 . E5 . C5 . . . | D5 . E5 F5 B4 . . . | C5 . . . . . . .",
             "x . . . x . . .", "r . . . f . . ."}},
};
// clang-format on

std::string barOf(const std::string& notes, int bar) {
    std::istringstream stream(notes);
    std::string text;
    // Each getline replaces the text with the next bar, so bar 5 reads two and keeps the second.
    for (int i = 0; i <= bar % 4; ++i) std::getline(stream, text, '|');
    return text + " | ";
}

/// The words between bars, for chords and for patterns that every bar repeats.
std::string wordOf(const std::string& words, int index) {
    std::istringstream stream(words);
    const std::vector<std::string> all{std::istream_iterator<std::string>(stream), {}};
    return all[static_cast<std::size_t>(index) % all.size()] + " ";
}

}  // namespace

// `number` counts the bars within a mood. The mood "end" starts late enough to close on its fourth
// bar: with 2 bars it starts at 2 and plays 2 and 3; with 5 it starts at 3 and stops at 7, which
// is the fourth bar again.
Track accompany(const std::vector<Scene>& scenes) {
    std::string chords, tune, right, left;
    int number = 0;
    std::string before;
    double seconds = 0;
    for (const Scene& scene : scenes) {
        seconds += scene.seconds;
        const auto mood = moods.find(scene.mood);
        if (mood == moods.end()) throw std::runtime_error(fmt::format("the pianist can't play \"{}\"", scene.mood));
        const double bars = scene.seconds / secondsPerBar;
        // A scene of 5 seconds would be 2.5 bars, and the music would part from the pictures.
        if (bars != std::floor(bars)) throw std::runtime_error("scenes last an even number of seconds");
        // The same mood goes on where the last scene left it.
        if (scene.mood != before) number = scene.mood == "end" ? 4 - static_cast<int>(bars) % 4 : 0;
        before = scene.mood;
        for (int i = 0; i < static_cast<int>(bars); ++i, ++number) {
            chords += wordOf(mood->second.chords, number);
            tune += barOf(mood->second.tune, number);
            right += std::string(mood->second.right) + " | ";
            left += std::string(mood->second.left) + " | ";
        }
    }
    // Four beats in a bar of 2 seconds make a speed of 120 beats a minute.
    const Song song{.name = "film",
                    .speed = 4 * 60 / secondsPerBar,
                    .bar = 8,
                    .chords = chords,
                    .parts = {{piano, 0.5, 0.15, tune},
                              {piano, 0.16, -0.1, right, 0, 1000, "G3"},
                              {piano, 0.3, -0.2, left},
                              {clarinet, 0.07, 0.3, tune},
                              {brush, 0.05, 0.2, ". . 1 . . . 1 ."}},
                    .swing = 0.25,
                    .loudness = -19,
                    .repeats = false};
    Track music = make(song);
    // The last notes would break off with the last picture.
    music.endAt(seconds);
    music.fadeOut(1);
    return music;
}

}  // namespace tools

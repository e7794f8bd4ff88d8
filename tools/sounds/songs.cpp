/*
 * Describes music as text: nothing is played or calculated here, the songs are only laid out as
 * data for other code to read. A song has a row of chords, one per bar, and parts that lie over
 * it, each with an instrument, a pattern and, where needed, the bars between which it plays.
 * Chords, intro and bar ranges are separate numbers and strings that have to agree with each
 * other, and the compiler checks none of that. Whoever adds or removes a bar must therefore follow
 * it through the whole song.
 */
#include "sounds/songs.h"

namespace tools {

// The patterns named first are written for a certain bar: the two waltz ones have six slots and
// fit the song with a bar of 6, the others have eight and fit songs with a bar of 8. That is why
// the festival's strings spell out "1 . . . . ." instead of using longChord. Changing a shared
// pattern changes each song that names it; steadyBass is used by six of them, while story_funny
// has the same bass written out and would stay as it is. The constants are locals, but the text
// they point to is literals, which live as long as the program.
const std::vector<Song>& songs() {
    // Accompaniments that several songs share.
    constexpr std::string_view strum = ". . x . . . x x", waltzStrum = ". . x . x .", steadyBass = "r . . . f . . .",
                               waltzBass = "r . . . . .", longChord = "1 . . . . . . .", longThird = "2 . . . . . . .",
                               longFifth = "3 . . . . . . .", beat = "1 1 1 1 1 1 1 1", offBeat = ". . 1 . . . 1 .";

    // In hospital_theme the chords make 4 + 8 + 8 + 8 = 28 bars, where "Dm-G" is one bar shared by
    // two chords, and intro is the 4 bars before the first "|". Parts count bars from 0 and stop
    // before their second number: the first bell has bars 0 to 3, the marimba enters at 4 with 24
    // written bars and so reaches bar 27, the flute has 12 to 19 and the second bell takes over at
    // 20. An end of 1000 lies beyond the last bar of any song here; it fills the place when a note
    // such as "E3" has to follow.
    static const std::vector<Song> all{
        // The hospital
        {.name = "hospital_theme",
         .speed = 104,
         .bar = 8,
         .intro = 4,
         .chords = "C Am F G | C Am F G C Am Dm-G C | F G Em Am F G Am-F G | C Am F G C Am Dm-G C",
         .parts = {{bell, 0.2, -0.2, ". . . . G5 . . . | . . . . E5 . . . | . . . . C6 . . . | . . B5 . D6 . G5 .", 0,
                    4},
                   {marimba, 0.5, 0.15,
                    "E5 . G5 . C6 . G5 . | A5 . . G5 E5 . C5 . | F5 . A5 . C6 . A5 . | G5 . . . D5 . G5 . |"
                    "E5 . G5 . C6 . E6 . | D6 . C6 . A5 . . . | F5 . A5 . B5 . D6 . | C6 . . . . . . . |"
                    "A5 A5 . A5 C6 . A5 . | B5 . G5 . D5 . . . | G5 G5 . G5 B5 . G5 . | A5 . E5 . C5 . . . |"
                    "A5 . C6 . F6 . E6 . | D6 . B5 . G5 . . . | E6 . C6 . A5 . F5 . | G5 . . . A5 . B5 . |"
                    "E5 . G5 . C6 . G5 . | A5 . . G5 E5 . C5 . | F5 . A5 . C6 . A5 . | G5 . . . D5 . G5 . |"
                    "E5 . G5 . C6 . E6 . | D6 . C6 . A5 . . . | F5 . A5 . B5 . D6 . | C6 . . . . . . . ",
                    4},
                   {flute, 0.13, -0.3,
                    "C5 . . . . . . . | B4 . . . . . . . | B4 . . . . . . . | C5 . . . . . . . |"
                    "A4 . . . C5 . . . | D5 . . . . . . . | E5 . . . F5 . . . | D5 . . . . . . . ",
                    12, 20},
                   {bell, 0.13, -0.2,
                    ". . . . E6 . G6 . | . . . . C6 . E6 . | . . . . F6 . A6 . | . . . . D6 . G6 . |"
                    ". . . . E6 . G6 . | . . . . C6 . E6 . | . . . . D6 . G6 . | . . . . C7 . . . ",
                    20},
                   {ukulele, 0.16, -0.4, strum},
                   {strings, 0.16, 0.1, longChord, 12, 1000, "E3"},
                   {strings, 0.14, -0.1, longThird, 12, 1000, "E3"},
                   {bass, 0.4, 0, steadyBass},
                   {shaker, 0.14, 0.4, beat, 2}}},

        // A fair in the garden: a merry-go-round
        {.name = "hospital_festival",
         .speed = 156,
         .bar = 6,
         .intro = 4,
         .chords = "C C G G | C C G G Dm G C C C C F F Dm G C C | Am Am Em Em F F G G Am Am Em Em F G C C",
         .parts =
             {{clarinet, 0.2, 0.25,
               "G5 . E5 . C5 . | E5 . G5 . C6 . | B5 . A5 . G5 . | D5 . . . . . | F5 . A5 . D6 . | B5 . G5 . B5 . |"
               "C6 . B5 . A5 . | G5 . . . . . | G5 . E5 . C5 . | E5 . G5 . C6 . | A5 . C6 . F6 . | E6 . D6 . C6 . |"
               "A5 . D6 . C6 . | B5 . G5 . F5 . | E5 . D5 . E5 . | C5 . . . . . ",
               4, 20},
              {bell, 0.3, 0.2,
               "C6 . . C6 B5 A5 | E5 . . . . . | B5 . . B5 A5 G5 | E5 . . . . . | A5 . . A5 G5 F5 | C5 . F5 . A5 . |"
               "G5 . . A5 B5 . | D6 . . . . . | C6 . . C6 B5 A5 | E5 . A5 . C6 . | B5 . . B5 A5 G5 | E5 . G5 . B5 . |"
               "A5 . C6 . A5 . | B5 . D6 . B5 . | C6 . G5 . E5 . | C6 . . . . . ",
               20},
              {marimba, 0.2, -0.3, "1 . 3 . 4 . | 3 . 4 . 5 .", 4, 1000, "C5"},
              {ukulele, 0.17, -0.4, waltzStrum},
              {strings, 0.13, 0, "1 . . . . .", 20, 1000, "E4"},
              {bass, 0.42, 0, waltzBass},
              {sleighBells, 0.1, 0.4, ". . 1 . 1 ."},
              {drum, 0.16, 0, waltzBass, 4}}},

        // The game's name appears
        {.name = "title",
         .speed = 140,
         .bar = 8,
         .chords = "F-G C",
         .parts = {{bell, 0.5, 0, ". C5 E5 G5 A5 C6 B5 D6 | E6 G6 C7 . . . . . "},
                   {marimba, 0.35, 0.2, ". . A4 C5 F5 . G5 B5 | C6 . . . . . . . "},
                   {harp, 0.3, -0.2, ". . . . . . . . | x . . . x . . . ", 0, 1000, "C4"},
                   {bass, 0.4, 0, "r . . . r . . . | r . . . . . . . "}},
         .loudness = -23,
         .repeats = false},

        // Surgery: reading the patient's file
        {.name = "surgery_briefing",
         .speed = 88,
         .bar = 8,
         .intro = 2,
         .chords = "Am F | Am F C G Am F Dm E7 | C G Am Em F C Dm-G Am",
         .parts =
             {{harp, 0.2, -0.2, "1 2 3 4 5 4 3 2", 0, 1000, "A3"},
              {bell, 0.4, 0.2,
               "E5 . . . A5 . . . | . . C6 . A5 . . . | G5 . . . E5 . . . | D5 . . . . . . . | E5 . . . A5 . . . |"
               ". . C6 . F5 . . . | F5 . E5 . D5 . . . | E5 . . . . . . . ",
               2, 10},
              {flute, 0.2, 0.2,
               "G5 . . . E5 . . . | D5 . . . B4 . D5 . | C5 . . . E5 . . . | B4 . . . . . . . | A4 . . . C5 . F5 . |"
               "E5 . . . . . C5 . | D5 . F5 . D5 . B4 . | C5 . . . . . . . ",
               10},
              {strings, 0.15, 0.1, longChord, 0, 1000, "E3"},
              {strings, 0.13, -0.1, longFifth, 0, 1000, "E3"},
              {bass, 0.3, 0, "r . . . . . f .", 2}},
         .loudness = -22},

        // Surgery: steady hands
        {.name = "surgery_theme",
         .speed = 108,
         .bar = 8,
         .intro = 2,
         .chords = "Am Am | Am Am F F C C G G | Am Am F F Dm Dm E7 E7",
         .parts =
             {{marimba, 0.18, -0.25, "1 3 2 3 1 3 2 3", 0, 1000, "A4"},
              {bell, 0.38, 0.25,
               "E5 . . . . . C5 . | D5 . E5 . . . . . | F5 . . . . . C5 . | E5 . F5 . A5 . . . | G5 . . . . . E5 . |"
               "F5 . G5 . . . . . | D5 . . . . . G5 . | B5 . A5 . G5 . . . ",
               2, 10},
              {clarinet, 0.18, 0.25,
               "A4 . . . C5 . E5 . | D5 . C5 . A4 . . . | C5 . . . F5 . . . | E5 . D5 . C5 . . . | D5 . . . F5 . A5 . |"
               "G5 . F5 . D5 . . . | E5 . . . G#4 . . . | B4 . . . . . . . ",
               10},
              {strings, 0.13, 0, longThird, 2, 1000, "E3"},
              {bass, 0.28, 0, "r . . r . . f .", 1},
              {shaker, 0.07, 0.4, beat, 2},
              {drum, 0.2, 0, "r . . . . . . .", 2, 1000}}},

        // Surgery: a difficult part; the quiet makes room for the monitor
        {.name = "surgery_focus",
         .speed = 92,
         .bar = 8,
         .intro = 2,
         .chords = "Dm Dm | Dm Dm Am Am F F E7 E7 | Dm C F E7 Dm C E7 Am",
         .parts = {{harp, 0.2, -0.2, "1 . 3 . 4 . 3 .", 0, 1000, "D4"},
                   {marimba, 0.35, 0.2, ". . . 4 . . 3 . | . . . 5 . . . .", 2, 1000, "D4"},
                   {strings, 0.17, 0.1, longChord, 0, 1000, "D3"},
                   {strings, 0.13, -0.1, longFifth, 2, 1000, "D3"},
                   {drum, 0.28, 0, "r . r . . . . ."},
                   {bass, 0.26, 0, longChord, 2, 1000, "D2"}},
         .loudness = -24},

        // Surgery: the patient is getting worse
        {.name = "surgery_warning",
         .speed = 132,
         .bar = 8,
         .intro = 1,
         .chords = "Am | Am Am F F Dm Dm E7 E7 | Am G F E7 Am G F-E7 Am",
         .parts =
             {{marimba, 0.24, -0.2, "1 1 3 1 2 1 3 1", 0, 1000, "A4"},
              {clarinet, 0.22, 0.25,
               "E5 . . . D5 . C5 . | E5 . . . . . . . | F5 . . . E5 . C5 . | A4 . . . . . . . | D5 . . . F5 . A5 . |"
               "G5 . F5 . D5 . . . | E5 . . . D5 . B4 . | G#4 . . . . . . . ",
               1, 9},
              {bell, 0.35, 0.25,
               "A5 . E5 . A5 . C6 . | B5 . G5 . D5 . . . | A5 . F5 . C5 . F5 . | E5 . . . G#5 . B5 . |"
               "A5 . E5 . A5 . C6 . | B5 . G5 . D5 . . . | A5 . F5 . G#5 . B5 . | A5 . . . . . . . ",
               9},
              {strings, 0.16, 0, "1 . . . 1 . . .", 1, 1000, "E3"},
              {bass, 0.34, 0, "r . r . f . r ."},
              {drum, 0.3, 0, "r . . r . . r ."},
              {shaker, 0.1, 0.4, beat}}},

        // Surgery: it takes a quick hand now
        {.name = "surgery_quick",
         .speed = 144,
         .bar = 8,
         .chords = "Am Am Dm Dm E7 E7 Am E7",
         .parts = {{marimba, 0.35, 0.2,
                    "A4 C5 E5 A5 . E5 C5 . | A4 C5 E5 A5 . C6 A5 . | D5 F5 A5 D6 . A5 F5 . | D5 F5 A5 D6 . F6 D6 . |"
                    "E5 G#5 B5 E6 . B5 G#5 . | E5 G#5 B5 D6 . B5 G#5 . | A5 . E5 . C5 . E5 . | G#5 . B5 . E5 . . . "},
                   {ukulele, 0.16, -0.3, ". x . x . x . x"},
                   {bass, 0.34, 0, "r . f . r . f ."},
                   {drum, 0.3, 0, "r . r . r . r r"},
                   {shaker, 0.12, 0.4, beat}}},

        {.name = "surgery_won",
         .speed = 120,
         .bar = 8,
         .chords = "C F-G C C",
         .parts = {{bell, 0.4, 0.1,
                    "G5 . G5 G5 C6 . . . | A5 . C6 . B5 . D6 . | E6 . D6 . C6 . G5 . | C6 . . . . . . . "},
                   {marimba, 0.4,
                    -0.1, "E5 . E5 E5 G5 . . . | F5 . A5 . G5 . B5 . | C6 . B5 . G5 . E5 . | G5 . . . . . . . "},
                   {harp, 0.25, -0.3, "1 2 3 4 5 4 3 2", 0, 1000, "C4"},
                   {strings, 0.16, 0, "1 . . . 2 . . .", 0, 1000, "G3"},
                   {bass, 0.42, 0, steadyBass},
                   {drum, 0.25, 0, "r . . . r . . .", 0, 3}},
         .loudness = -22,
         .repeats = false},

        {.name = "surgery_lost",
         .speed = 76,
         .bar = 8,
         .chords = "Am F Dm-E7 Am",
         .parts = {{harp, 0.35, -0.2, "1 2 3 4 . . 3 .", 0, 1000, "A3"},
                   {flute, 0.18, 0.2,
                    "E5 . . . C5 . . . | A4 . . . C5 . . . | D5 . F5 . E5 . G#4 . | A4 . . . . . . . "},
                   {strings, 0.17, 0, longChord, 0, 1000, "E3"},
                   {bass, 0.3, 0, longChord, 0, 1000, "A2"}},
         .loudness = -21,
         .repeats = false},

        // Surgery: the marks
        {.name = "surgery_score",
         .speed = 96,
         .bar = 8,
         .chords = "F G Em Am F G C C",
         .parts = {{marimba, 0.38, 0.2,
                    "A5 . C6 . A5 . F5 . | G5 . B5 . D6 . . . | G5 . B5 . G5 . E5 . | A5 . . . E5 . . . |"
                    "F5 . A5 . C6 . A5 . | B5 . G5 . A5 . B5 . | C6 . . . G5 . . . | E5 . . . . . . . "},
                   {harp, 0.16, -0.2, "1 . 2 3 . 2 3 .", 0, 1000, "C4"},
                   {strings, 0.13, 0, longThird, 0, 1000, "E3"},
                   {bass, 0.34, 0, steadyBass},
                   {shaker, 0.05, 0.4, offBeat}},
         .loudness = -24},

        // The operating room itself: its air, and a monitor that says that all is well
        {.name = "surgery_room",
         .speed = 60,
         .bar = 8,
         .chords = "C C C C",
         .parts = {{air, 0.5, 0, "C4 . . ."}, {air, 0.5, 0.2, ". . G4 ."}, {flute, 0.1, 0.3, "A5 . . . . . . ."}},
         .loudness = -42},

        // The story's moods
        {.name = "story_normal",
         .speed = 92,
         .bar = 8,
         .intro = 1,
         .chords = "C | C F C G Am F G C",
         .parts = {{marimba, 0.35, 0.15,
                    "G5 . E5 . C5 . E5 . | A5 . . . F5 . . . | G5 . E5 . G5 . C6 . | B5 . . . . . . . |"
                    "C6 . B5 . A5 . E5 . | F5 . A5 . C6 . . . | B5 . A5 . G5 . D5 . | C5 . . . . . . . ",
                    1},
                   {ukulele, 0.16, -0.3, "x . . x . . x ."},
                   {bass, 0.34, 0, steadyBass},
                   {shaker, 0.05, 0.4, offBeat, 1}}},

        {.name = "story_good",
         .speed = 112,
         .bar = 8,
         .intro = 1,
         .chords = "F | F G C Am F G C C",
         .parts = {{bell, 0.4, 0.2,
                    "C6 . A5 . F5 . A5 . | B5 . G5 . D6 . . . | E6 . C6 . G5 . C6 . | A5 . . . E5 . . . |"
                    "C6 . A5 . C6 . F6 . | D6 . B5 . D6 . G6 . | E6 . . D6 C6 . . . | C6 . . . . . . . ",
                    1},
                   {marimba, 0.16, -0.1, "1 3 4 3 2 3 4 3", 0, 1000, "C5"},
                   {ukulele, 0.16, -0.4, strum},
                   {strings, 0.13, 0, longChord, 1, 1000, "F3"},
                   {bass, 0.4, 0, steadyBass},
                   {shaker, 0.08, 0.4, beat, 1}}},

        {.name = "story_funny",
         .speed = 116,
         .bar = 8,
         .chords = "C C-F G C C F Em-G C",
         .parts = {{clarinet, 0.2, 0.2,
                    "C5 . E5 C5 . G4 . . | C5 . E5 C5 . A5 G5 . | F5 . D5 . B4 . G4 . | C5 . G4 . . . . . |"
                    "E5 . G5 E5 . C5 . . | F5 . A5 F5 . C6 A5 . | G5 F#5 G5 . E5 . D5 . | C5 . . C5 . . . . "},
                   {wood, 0.35, -0.3, ". . C6 . . . C6 G5"},
                   {ukulele, 0.16, -0.4, ". . x . . . x ."},
                   {bass, 0.45, 0, "r . . . f . . ."}}},

        {.name = "story_happened",
         .speed = 96,
         .bar = 8,
         .chords = "Am Am Dm Dm F F E7 E7",
         .parts = {{marimba, 0.42, 0.2,
                    "A4 . . C5 . . E5 . | . . . . D5 . C5 . | D5 . . F5 . . A5 . | . . . . G5 . F5 . |"
                    "A5 . . F5 . . C5 . | . . . . D5 . E5 . | E5 . . B4 . . G#4 . | . . . . . . . . "},
                   {harp, 0.2, -0.2, "1 . 3 . 2 . 3 .", 0, 1000, "A3"},
                   {strings, 0.12, 0, longThird, 0, 1000, "E3"},
                   {bass, 0.34, 0, "r . . . . . r ."}}},

        {.name = "story_serious",
         .speed = 84,
         .bar = 8,
         .chords = "Am F Dm E7 Am C F E7",
         .parts = {{strings, 0.2, 0.1, longChord, 0, 1000, "A3"},
                   {strings, 0.16, -0.1, longThird, 0, 1000, "A3"},
                   {marimba, 0.16, 0.2, "1 1 1 1 2 1 1 1", 0, 1000, "E4"},
                   {clarinet, 0.2, 0.2,
                    "E5 . . . . . C5 . | A4 . . . C5 . . . | D5 . . . F5 . . . | E5 . . . . . . . |"
                    "C5 . . . E5 . A5 . | G5 . . . E5 . . . | F5 . . . C5 . . . | B4 . . . . . . . "},
                   {drum, 0.25, 0, "r . . . . . r ."},
                   {bass, 0.34, 0, longChord, 0, 1000, "A2"}}},

        {.name = "story_farewell",
         .speed = 60,
         .bar = 8,
         .chords = "Am F C G Dm Am F-E7 Am",
         .parts = {{harp, 0.22, -0.15, "1 2 3 4 3 2 3 2", 0, 1000, "A3"},
                   {flute, 0.2, 0.2,
                    "E5 . . . C5 . . . | . . A4 . C5 . . . | G5 . . . E5 . . . | D5 . . . . . . . |"
                    "F5 . . . E5 . D5 . | C5 . . . A4 . . . | A4 . C5 . B4 . G#4 . | A4 . . . . . . . "},
                   {strings, 0.16, 0, longChord, 0, 1000, "E3"}},
         .loudness = -23},

        {.name = "story_relief",
         .speed = 76,
         .bar = 8,
         .chords = "F C Dm Am F C Dm-G C",
         .parts = {{harp, 0.2, -0.2, "1 2 3 4 5 4 3 2", 0, 1000, "C4"},
                   {bell, 0.42, 0.2,
                    "A5 . . . C6 . . . | G5 . . . E5 . . . | F5 . . . A5 . . . | E5 . . . . . . . |"
                    "A5 . . . C6 . F6 . | E6 . . . C6 . . . | D6 . C6 . B5 . D6 . | C6 . . . . . . . "},
                   {strings, 0.17, 0, longThird, 0, 1000, "E3"},
                   {bass, 0.26, 0, longChord, 0, 1000, "F2"}}},

        {.name = "story_bad_news",
         .speed = 72,
         .bar = 8,
         .chords = "Dm Am Dm Am F C E7 Am",
         .parts = {{harp, 0.24, -0.2, "1 . 2 . 3 . 2 .", 0, 1000, "A3"},
                   {clarinet, 0.2, 0.2,
                    "F5 . . . D5 . . . | E5 . . . C5 . . . | D5 . . . A4 . . . | C5 . . . . . . . |"
                    "A4 . . . C5 . F5 . | E5 . . . G4 . . . | G#4 . . . B4 . . . | A4 . . . . . . . "},
                   {strings, 0.17, 0, longChord, 0, 1000, "D3"},
                   {bass, 0.28, 0, longChord, 0, 1000, "D2"}},
         .loudness = -23},

        {.name = "story_anger",
         .speed = 126,
         .bar = 8,
         .chords = "Am Am G G F F E7 E7",
         .parts = {{marimba, 0.32, -0.1,
                    "A4 . A4 C5 . A4 E5 . | D5 . C5 . A4 . . . | G4 . G4 B4 . G4 D5 . | C5 . B4 . G4 . . . |"
                    "F4 . F4 A4 . F4 C5 . | B4 . A4 . F4 . . . | E4 . E4 G#4 . B4 E5 . | D5 . B4 . G#4 . . . "},
                   {ukulele, 0.18, 0.3, "x . . x . . x ."},
                   {drum, 0.34, 0, "r . . r r . r ."},
                   {bass, 0.45, 0, "r . . r r . f ."},
                   {shaker, 0.1, 0.4, beat}}},

        {.name = "story_surprise",
         .speed = 120,
         .bar = 8,
         .chords = "C Am Dm G Em Am Dm G7",
         .parts = {{bell, 0.45, 0.2,
                    "E5 . . G5 . . C6 . | . . . . . . . . | F5 . . A5 . . D6 . | . . . . . . . . |"
                    "G5 . . B5 . . E6 . | . . C6 . A5 . . . | F5 A5 D6 F6 . . . . | D6 . B5 . G5 . F5 . "},
                   {marimba, 0.26, -0.2, "1 . 3 . 2 . 3 .", 0, 1000, "G4"},
                   {ukulele, 0.15, -0.4, ". . x . . . x ."},
                   {bass, 0.38, 0, "r . . r . . f ."}}},

        {.name = "story_quiet",
         .speed = 66,
         .bar = 8,
         .chords = "C Am F C Em Am Dm-G C",
         .parts = {{harp, 0.24, -0.2, "1 . 3 . 4 . 3 .", 0, 1000, "C4"},
                   {bell, 0.25, 0.3,
                    ". . . . G5 . . . | . . . . . . E5 . | . . . . A5 . . . | . . . . . . G5 . |"
                    ". . . . B5 . . . | . . . . . . C6 . | . . . . B5 . . . | . . . . . . G5 . "},
                   {strings, 0.17, 0.1, longChord, 0, 1000, "E3"},
                   {strings, 0.14, -0.1, longFifth, 0, 1000, "E3"}},
         .loudness = -24},

        {.name = "story_theme",
         .speed = 84,
         .bar = 8,
         .chords = "C Am F G C Am Dm-G C",
         .parts = {{bell, 0.42, 0.15,
                    "E5 . G5 . C6 . G5 . | A5 . . G5 E5 . C5 . | F5 . A5 . C6 . A5 . | G5 . . . D5 . G5 . |"
                    "E5 . G5 . C6 . E6 . | D6 . C6 . A5 . . . | F5 . A5 . B5 . D6 . | C6 . . . . . . . "},
                   {harp, 0.18, -0.2, "1 2 3 4 3 2 3 2", 0, 1000, "C4"},
                   {strings, 0.16, 0, longThird, 0, 1000, "E3"},
                   {bass, 0.32, 0, steadyBass}}},
    };
    // The list is built once, at the first call, and the reference stays valid until the program
    // ends. Fields that a song leaves out take their defaults, and those given must keep the order
    // in which the struct declares them. Long melodies are several literals that the compiler
    // joins with nothing in between, so the "|" at the end of a line is all that separates its
    // last slot from the next bar. A bar's slots normally match the song's bar number;
    // surgery_room also has patterns of four slots, half of its bar of 8.
    return all;
}

}  // namespace tools

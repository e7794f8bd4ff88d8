/*
 * Holds the scores of the game's music as one table, built at the first call and handed out by
 * reference. A song gives its tempo, form and chords, and its parts say who plays what, how loud,
 * on which side and in which bars. Melodies are written out note by note, while most
 * accompaniments are short patterns that follow the chords and repeat. A change to a song's chords
 * therefore changes its accompaniment too, but leaves the written melody as it was. Bars are
 * counted from the start of the song, intro included, so a new bar in the middle shifts the
 * numbers in the parts after it.
 */
#include "sounds/songs.h"

namespace tools {

// The two melodies have eight bars of eight eighths and so fill parts that span eight bars, such
// as 4 to 12. The shared patterns last one bar: those named for the waltz have six eighths and the
// others eight, and in a bar of another length they would drift against the beat. In the steady
// bass, the fifth falls on eighth 4, where the second half of the bar begins, so under "Gsus-G" it
// is already the fifth of G. Text that is split over several literals is joined without a gap, so
// a "|" or a space must stand at each seam.
const std::vector<Song>& songs() {
    // The hospital's tune and its answer; the story and the surgery remember them.
    constexpr std::string_view
        tune =
            "E5 . G5 . . E5 D5 C5 | A4 . . C5 . . . . | A4 . C5 . . D5 C5 A4 | D5 . . . G4 . . . |"
            "E5 . G5 . . E5 D5 C5 | A5 . . G5 . E5 . . | F5 . E5 D5 . . B4 D5 | C5 . . . . . . . ",
        answer =
            "A5 . . . . G5 F5 . | G5 . . F5 . D5 . . | G5 . . . . F5 E5 . | E5 . . C5 . . . . |"
            "A4 . C5 . F5 . . E5 | E5 . . D5 . C5 . . | D5 . E5 F5 . . A5 . | G5 . . . . . . . ";

    // Accompaniments that several songs share.
    constexpr std::string_view strum = "x . . x . x x .", backBeat = ". . x . . . x .", waltzChord = ". . x . x .",
                               steadyBass = "r . . r f . . .", slowBass = "r . . . f . . .", waltzBass = "r . . . . .",
                               longChord = "x . . . . . . .", ripple = "1 2 3 4 5 4 3 2", beat = "1 . 1 1 1 . 1 1",
                               offBeat = ". . 1 . . . 1 .";

    // A part lists instrument, volume, side, notes, first bar, end bar, lowest pitch and octaves
    // by position, so a later value needs the earlier ones: "0, 1000" often stands there only to
    // reach the lowest pitch. The end bar is not played itself: 4, 12 means bars 4 to 11. In the
    // first song, 4 bars of intro and six sections of 8 make 52 bars; at 0.3 s an eighth, that is
    // 124.8 s, of which the last 115.2 s repeat. The fields named with a dot must keep the order
    // in which the struct declares them.
    static const std::vector<Song> all{
        // The hospital by day: tune, tune, answer, tune, a quiet thought, tune
        {.name = "hospital_theme",
         .speed = 100,
         .bar = 8,
         .intro = 4,
         .chords = "C F C Gsus-G | C Am7 F G C Am7 Dm7-G C | C Am7 F G C Am7 Dm7-G C | F G Em Am7 F C Dm7 Gsus-G |"
                   "C Am7 F G C Am7 Dm7-G C | Am7 Em F C Am7 Em Dm7 Gsus-G | C Am7 F G C Am7 Dm7-G C",
         .parts = {{piano, 0.5, 0.1, ". . . . E5 . G5 . | . . . . A5 . . . | . . . . E5 . G5 . | D5 . . . . . . . ", 0,
                    4},
                   {marimba, 0.5, 0.15, tune, 4, 12},
                   {whistle, 0.28, -0.15, tune, 12, 20, "G3", 1},
                   {marimba, 0.22, 0.3, "1 . 3 . . 2 . 3", 12, 20, "E4"},
                   {clarinet, 0.3, 0.2, answer, 20, 28},
                   {marimba, 0.5, 0.15, tune, 28, 36},
                   {flute, 0.15, -0.3, "3 . . . . . . . | 2 . . . . . . . ", 28, 36, "C5"},
                   {piano, 0.5, 0.1,
                    "C5 . E5 . A5 . . . | G5 . . . E5 . . . | F5 . A5 . C6 . . A5 | G5 . . . . . E5 . |"
                    "C5 . E5 . A5 . . B5 | B5 . G5 . E5 . . . | F5 . E5 . D5 . F5 . | G5 . . . . . . . ",
                    36, 44},
                   {whistle, 0.25, -0.15, tune, 44, 52, "G3", 1},
                   {marimba, 0.42, 0.15, tune, 44, 52},
                   {ukulele, 0.16, -0.4, strum, 0, 36, "G3"},
                   {harp, 0.14, -0.3, ripple, 36, 44, "C4"},
                   {ukulele, 0.16, -0.4, strum, 44, 52, "G3"},
                   {strings, 0.06, 0, longChord, 20, 28, "E3"},
                   {strings, 0.07, 0, longChord, 36, 52, "E3"},
                   {bass, 0.42, 0, steadyBass},
                   {brush, 0.14, 0.2, offBeat, 4, 36},
                   {brush, 0.14, 0.2, offBeat, 44},
                   {shaker, 0.14, 0.4, beat, 12, 36},
                   {shaker, 0.14, 0.4, beat, 44}},
         .swing = 0.22},

        // A fair in the garden: a merry-go-round
        {.name = "hospital_festival",
         .speed = 152,
         .bar = 6,
         .intro = 4,
         .chords = "F F C7 C7 | F F C7 C7 C7 C7 F F F F Bb Bb Gm C7 F F | Bb Bb F F C7 C7 F F Bb Bb F F Gm C7 F F |"
                   "F F C7 C7 C7 C7 F F F F Bb Bb Gm C7 F F",
         .parts =
             {{clarinet, 0.28, 0.2,
               "C5 . F5 . A5 . | G5 . F5 . . . | E5 . G5 . Bb5 . | A5 . G5 . . . | Bb4 . E5 . G5 . | G5 . E5 . D5 . |"
               "C5 . F5 . A5 . | C6 . . . . . | C5 . F5 . A5 . | G5 . F5 . C6 . | D6 . . . Bb5 . | D6 . C6 . Bb5 . |"
               "Bb5 . A5 . G5 . | E5 . F5 . G5 . | F5 . . . C5 . | F5 . . . . . ",
               4, 20},
              {bell, 0.42, 0.2,
               "D6 . . C6 Bb5 . | F5 . Bb5 . D6 . | C6 . . Bb5 A5 . | F5 . . . . . | Bb5 . . A5 G5 . | E5 . G5 . Bb5 . "
               "|"
               "A5 . . G5 A5 . | C6 . . . . . | D6 . . C6 Bb5 . | F5 . Bb5 . D6 . | C6 . . Bb5 A5 . | F5 . A5 . C6 . |"
               "Bb5 . A5 . G5 . | G5 . A5 . E5 . | F5 . . . . . | F5 . A5 . C6 . ",
               20, 36},
              {flute, 0.29, 0.2,
               "C5 . F5 . A5 . | G5 . F5 . . . | E5 . G5 . Bb5 . | A5 . G5 . . . | Bb4 . E5 . G5 . | G5 . E5 . D5 . |"
               "C5 . F5 . A5 . | C6 . . . . . | C5 . F5 . A5 . | G5 . F5 . C6 . | D6 . . . Bb5 . | D6 . C6 . Bb5 . |"
               "Bb5 . A5 . G5 . | E5 . F5 . G5 . | F5 . . . C5 . | F5 . . . . . ",
               36, 52},
              {pizzicato, 0.22, -0.3, "1 . 3 . 2 . | 3 . 2 . 3 .", 4, 1000, "F4"},
              {ukulele, 0.18, -0.4, waltzChord},
              {strings, 0.07, 0, "x . . . . .", 20, 1000, "E3"},
              {bass, 0.42, 0, "r . . . . . | f . . . . ."},
              {sleighBells, 0.091, 0.4, ". . 1 . 1 ."},
              {drum, 0.14, 0, waltzBass, 4}}},

        // Surgery: reading the patient's file
        {.name = "surgery_briefing",
         .speed = 84,
         .bar = 8,
         .intro = 2,
         .chords = "Dm Bb | Dm Bb F C Dm Bb Gm7 C | F C Dm Am Bb F Gm7 C",
         .parts =
             {{harp, 0.2, -0.25, ripple, 0, 1000, "A3"},
              {piano, 0.5, 0.15,
               "A4 . D5 . F5 . . E5 | D5 . . . . . Bb4 . | C5 . . A4 . . C5 . | G4 . . . . . . . | A4 . D5 . F5 . . G5 "
               "|"
               "F5 . . D5 . . . . | D5 . . F5 . . D5 . | E5 . . . . . . . ",
               2, 10},
              {flute, 0.24, 0.2,
               "A5 . . G5 F5 . . . | G5 . . E5 . . . . | F5 . . E5 D5 . . . | E5 . . C5 . . . . | D5 . . F5 . . G5 . |"
               "A5 . . . F5 . . . | G5 . F5 . D5 . . . | E5 . . . G5 . . . ",
               10},
              {piano, 0.2, 0.15, "x . . . . . . .", 10, 1000, "F3"},
              {strings, 0.07, 0, longChord, 2, 1000, "D3"},
              {bass, 0.32, 0, slowBass, 2}}},

        // Surgery: steady hands
        {.name = "surgery_theme",
         .speed = 92,
         .bar = 8,
         .intro = 2,
         .chords = "Am7 D | Am7 D Am7 D C G Am7 Em7 | Am7 D Am7 D C G Am7 Em7 | C D Em Em C D G G",
         .parts =
             {{pizzicato, 0.32, -0.25, "1 . 3 . 2 3 . 2", 0, 1000, "A3"},
              {bell, 0.3, 0.2,
               "E5 . . . G5 . E5 . | F#5 . . . . . D5 . | E5 . . C5 . A4 . . | A4 . . . . . . . | G5 . . . E5 . C5 . |"
               "D5 . . . B4 . . . | C5 . D5 . E5 . . . | D5 . . B4 . . . . ",
               2, 10},
              {piano, 0.42, 0.15,
               "E5 . . . G5 . A5 . | F#5 . . . . . D5 . | E5 . . C5 . A4 . . | D5 . . . . . . . | G5 . . . E5 . G5 . |"
               "B5 . . A5 G5 . . . | E5 . D5 . C5 . . . | B4 . . . . . . . ",
               10, 18},
              {clarinet, 0.24, 0.2,
               "G4 . . C5 . . E5 . | F#5 . . . D5 . . . | G5 . . F#5 . E5 . . | B4 . . . . . . . | E5 . . G5 . . E5 . |"
               "A5 . . . F#5 . . . | G5 . . . D5 . . . | B4 . . . D5 . . . ",
               18},
              {strings, 0.08, 0, longChord, 0, 2, "E3"},
              {strings, 0.055, 0, longChord, 10, 1000, "E3"},
              {bass, 0.36, 0, "r . . . . r f ."},
              {brush, 0.09, 0.2, offBeat, 2},
              {shaker, 0.075, 0.4, beat, 10}},
         .swing = 0.15,
         .loudness = -21},

        // Surgery: deep inside; every touch counts
        {.name = "surgery_focus",
         .speed = 84,
         .bar = 8,
         .intro = 2,
         .chords = "Dm Dm | Dm Bb Gm Dm Bb F Gm Am | Dm C Bb Am Bb C Dm Dm",
         .parts =
             {{harp, 0.18, -0.2, "1 . 3 . 4 . 3 .", 0, 1000, "D4"},
              {piano, 0.4, 0.2,
               ". . . . A5 . . . | F5 . . . . . . . | . . . . G5 . . . | F5 . . . D5 . . . | . . . . F5 . . . |"
               "C6 . . . A5 . . . | Bb5 . . . G5 . . . | E5 . . . . . . . ",
               2, 10},
              {flute, 0.22, 0.2,
               "D5 . . . F5 . . . | E5 . . . G5 . . . | F5 . . . D5 . . . | C5 . . . E5 . . . | D5 . . . F5 . . . |"
               "G5 . . . E5 . . . | D5 . . . . . . . | - . . . . . . . ",
               10},
              {strings, 0.09, 0, longChord, 0, 1000, "D3"},
              {drum, 0.28, 0, "r . r . . . . ."},
              {bass, 0.3, 0, "r . . . . . . .", 2}},
         .loudness = -22},

        // Surgery: the patient is getting worse
        {.name = "surgery_warning",
         .speed = 126,
         .bar = 8,
         .intro = 1,
         .chords = "Dm | Dm Dm Bb C Dm Dm Gm Am | Bb C Dm Dm Bb C Am Am",
         .parts =
             {{pizzicato, 0.43, -0.2, "1 1 2 1 3 1 2 1", 0, 1000, "D4"},
              {clarinet, 0.3, 0.2,
               "A5 . . . G5 . F5 . | E5 . F5 . D5 . . . | D5 . . . F5 . Bb5 . | G5 . . E5 . . C5 . | A5 . . . G5 . F5 "
               ". |"
               "A5 . . . D6 . . . | Bb5 . A5 . G5 . D5 . | E5 . . . . . . . ",
               1, 9},
              {marimba, 0.5, 0.2,
               "F5 . . D5 . . F5 . | G5 . . E5 . . G5 . | A5 . . F5 . . A5 . | D6 . . . . . . . | D6 . . Bb5 . . F5 . |"
               "E5 . . G5 . . C6 . | C6 . . . A5 . . . | E5 . . . . . . . ",
               9},
              {strings, 0.1, 0, "x . . x . . x .", 1, 1000, "D3"},
              {bass, 0.4, 0, "r . r . f . r ."},
              {drum, 0.3, 0, "r . . r . . r ."},
              {shaker, 0.15, 0.4, "1 1 1 1 1 1 1 1"}}},

        // Surgery: it takes a quick hand now
        {.name = "surgery_quick",
         .speed = 144,
         .bar = 8,
         .intro = 1,
         .chords = "Am | Am Am F G Am Am Dm Em",
         .parts = {{marimba, 0.5, 0.2,
                    "E5 E5 . E5 . D5 C5 D5 | E5 . . A4 . . . . | F5 F5 . F5 . E5 D5 C5 | D5 . . G4 . . B4 . |"
                    "E5 E5 . E5 . D5 C5 D5 | E5 . . A5 . . . . | F5 F5 . A5 . F5 D5 F5 | E5 . B4 . E5 . G5 . ",
                    1},
                   {pizzicato, 0.27, -0.3, ". x . x . x . x"},
                   {strings, 0.08, 0, longChord, 1, 1000, "E3"},
                   {bass, 0.4, 0, "r . r . f . r ."},
                   {drum, 0.3, 0, "r . r . r . r r"},
                   {shaker, 0.15, 0.4, "1 1 1 1 1 1 1 1"}}},

        // Success and failure are shown for 6 and 7 s, and so long their tunes are.
        {.name = "surgery_won",
         .speed = 132,
         .bar = 8,
         .chords = "C F-G C",
         .parts = {{bell, 0.42, 0.1, "E5 . G5 . . E5 G5 C6 | A5 . C6 . B5 . D6 . | C6 . . . . . . . "},
                   {marimba, 0.42, -0.1, "C5 . E5 . . C5 E5 G5 | F5 . A5 . G5 . B5 . | E5 . . . . . . . "},
                   {harp, 0.2, -0.3, ripple, 0, 1000, "C4"},
                   {strings, 0.1, 0, "x . . . x . . ."},
                   {bass, 0.45, 0, slowBass},
                   {drum, 0.25, 0, "r . . . r . . .", 0, 2},
                   {sleighBells, 0.078, 0.4, offBeat, 0, 2}},
         .repeats = false},

        // It consoles, and does not scold.
        {.name = "surgery_lost",
         .speed = 72,
         .bar = 8,
         .chords = "Dm-Bb C-F",
         .parts = {{piano, 0.5, 0.1, "A5 . F5 . D5 . Bb4 . | C5 . G4 . A4 . . . "},
                   {harp, 0.16, -0.2, "1 2 3 4 1 2 3 .", 0, 1000, "A3"},
                   {strings, 0.09, 0, "x . . . x . . .", 0, 1000, "D3"},
                   {bass, 0.3, 0, "r . . . r . . ."}},
         .loudness = -21,
         .repeats = false},

        // Surgery: the marks. It begins without a beat, over the last notes of the tune before.
        {.name = "surgery_score",
         .speed = 96,
         .bar = 8,
         .intro = 2,
         .chords = "C C | F G Em Am F G C C",
         .parts = {{marimba, 0.45, 0.15,
                    "A4 . C5 . . A4 C5 D5 | D5 . . B4 . . . . | G5 . . E5 . D5 B4 . | C5 . . . . . . . |"
                    "A4 . C5 . . A4 C5 F5 | D5 . . G5 . . F5 . | E5 . . . C5 . . . | - . . . . . . . ",
                    2},
                   {piano, 0.17, -0.2, backBeat, 2, 1000, "A3"},
                   {strings, 0.14, 0, longChord, 0, 2, "E3"},
                   {strings, 0.05, 0, longChord, 2, 1000, "E3"},
                   {bass, 0.4, 0, steadyBass, 2},
                   {brush, 0.11, 0.3, offBeat, 2}},
         .swing = 0.2,
         .loudness = -23},

        // The operating room itself: its air, and a monitor that says that all is well
        {.name = "surgery_room",
         .speed = 60,
         .bar = 8,
         .chords = "C C C C C C C C C C",
         .parts = {{air, 0.5, -0.3, "C4 . . ."}, {air, 0.5, 0.3, ". . G4 ."}, {flute, 0.077, 0.4, "A5 - - - - - - -"}},
         .loudness = -38,
         .repeats = false},

        // The story's moods
        {.name = "story_theme",
         .speed = 76,
         .bar = 8,
         .intro = 1,
         .chords = "C | C Am7 F G C Am7 Dm7-G C | F G Em Am7 F C Dm7 Gsus-G",
         .parts = {{piano, 0.5, 0.15, tune, 1, 9},
                   {flute, 0.24, 0.15, answer, 9},
                   {harp, 0.16, -0.25, ripple, 0, 1000, "C4"},
                   {strings, 0.08, 0, longChord, 1, 1000, "E3"},
                   {bass, 0.34, 0, slowBass}}},

        {.name = "story_normal",
         .speed = 96,
         .bar = 8,
         .intro = 1,
         .chords = "G | G Em C D G Em C-D G",
         .parts = {{whistle, 0.28, 0.15,
                    "B4 . D5 . . B4 A4 G4 | E5 . . D5 . B4 . . | C5 . E5 . . D5 C5 . | D5 . . . A4 . . . |"
                    "B4 . D5 . . B4 A4 G4 | G5 . . E5 . D5 . . | E5 . C5 . A4 . F#4 . | G4 . . . . . . . ",
                    1, 1000, "G3", 1},
                   {ukulele, 0.21, -0.3, strum},
                   {bass, 0.4, 0, steadyBass},
                   {brush, 0.11, 0.3, offBeat, 1}},
         .swing = 0.2},

        {.name = "story_good",
         .speed = 112,
         .bar = 8,
         .intro = 1,
         .chords = "F | F Bb C F Dm Bb Gm-C F",
         .parts = {{bell, 0.42, 0.2,
                    "C5 . F5 . A5 . . G5 | F5 . . D5 . . F5 . | E5 . G5 . C6 . . Bb5 | A5 . . . . . C6 . |"
                    "D6 . . A5 . . F5 . | D5 . F5 . Bb5 . A5 . | G5 . . Bb5 E5 . G5 . | F5 . . . . . . . ",
                    1},
                   {marimba, 0.2, -0.1, "1 . 3 . 2 3 . 2", 0, 1000, "F4"},
                   {ukulele, 0.19, -0.4, strum},
                   {strings, 0.06, 0, longChord, 1, 1000, "F3"},
                   {bass, 0.42, 0, steadyBass},
                   {shaker, 0.12, 0.4, beat, 1}},
         .swing = 0.15},

        {.name = "story_funny",
         .speed = 112,
         .bar = 8,
         .intro = 1,
         .chords = "C | C C F G C C D7-G C",
         .parts = {{clarinet, 0.3, 0.2,
                    "C5 - E5 C5 - G4 - - | C5 - E5 G5 - . E5 - | F5 - A5 F5 - C5 - - | D5 - B4 - G4 . . - |"
                    "C5 - E5 C5 - G4 - - | E5 - G5 C6 . . G5 - | F#5 - A5 - G5 - B4 - | C5 - - C5 - - - - ",
                    1},
                   {wood, 0.25, -0.3, ". . C6 . . . C6 G5"},
                   {pizzicato, 0.34, -0.3, backBeat},
                   {bass, 0.45, 0, slowBass}},
         .swing = 0.3},

        {.name = "story_happened",
         .speed = 96,
         .bar = 8,
         .intro = 1,
         .chords = "Dm | Dm Dm Gm Dm Bb F Gm Am",
         .parts = {{pizzicato, 0.68, 0.2,
                    "D5 . . F5 . . A5 . | . . . . G5 . F5 . | Bb4 . . D5 . . G5 . | . . . . F5 . D5 . |"
                    "D5 . . F5 . . Bb5 . | . . . . A5 . C5 . | D5 . . Bb4 . . G4 . | E5 . . . . . . . ",
                    1},
                   {harp, 0.15, -0.2, "1 . 3 . 2 . 3 .", 0, 1000, "A3"},
                   {strings, 0.07, 0, longChord, 1, 1000, "D3"},
                   {bass, 0.38, 0, "r . . . . . r ."}}},

        {.name = "story_serious",
         .speed = 76,
         .bar = 8,
         .intro = 1,
         .chords = "Dm | Dm Bb Gm Am Dm F C Am",
         .parts = {{clarinet, 0.26, 0.2,
                    "D5 . . . F5 . E5 . | D5 . . . Bb4 . . . | D5 . . . G5 . F5 . | E5 . . . . . . . |"
                    "A5 . . . F5 . D5 . | C5 . . . F5 . A5 . | G5 . . . E5 . . . | C5 . . . E5 . . . ",
                    1},
                   {strings, 0.12, 0, longChord, 0, 1000, "D3"},
                   {piano, 0.2, -0.1, "1 . 2 . 3 . 2 .", 0, 1000, "D3"},
                   {bass, 0.34, 0, "r . . . . . . ."}}},

        {.name = "story_farewell",
         .speed = 60,
         .bar = 8,
         .intro = 1,
         .chords = "F | F C Dm Am Bb F Gm-C F",
         .parts = {{piano, 0.5, 0.15,
                    "A4 . . . C5 . . . | G5 . . . E5 . . . | F5 . . . D5 . A4 . | C5 . . . . . . . |"
                    "D5 . . . F5 . Bb5 . | A5 . . . F5 . . . | G5 . . . E5 . C5 . | F5 . . . . . . . ",
                    1},
                   {harp, 0.14, -0.2, "1 2 3 4 3 2 3 2", 0, 1000, "A3"},
                   {strings, 0.1, 0, longChord, 1, 1000, "E3"},
                   {bass, 0.26, 0, "r . . . . . . ."}},
         .loudness = -22},

        {.name = "story_relief",
         .speed = 80,
         .bar = 8,
         .intro = 1,
         .chords = "C | F G Em Am7 F C Dm7 Gsus-G",
         .parts = {{bell, 0.4, 0.2, answer, 1},
                   {harp, 0.2, -0.2, ripple, 0, 1000, "C4"},
                   {strings, 0.08, 0, longChord, 1, 1000, "E3"},
                   {bass, 0.32, 0, slowBass}}},

        {.name = "story_bad_news",
         .speed = 66,
         .bar = 8,
         .intro = 1,
         .chords = "Am | Am Em F C Dm Am Em Am",
         .parts = {{clarinet, 0.26, 0.2,
                    "E5 . . . C5 . . . | B4 . . . G4 . . . | A4 . . . C5 . F5 . | E5 . . . . . . . |"
                    "F5 . . . D5 . . . | C5 . . . E5 . . . | B4 . . . D5 . . . | C5 . B4 . A4 . . . ",
                    1},
                   {piano, 0.28, -0.1, "1 . 2 . 3 . 2 .", 0, 1000, "A3"},
                   {strings, 0.08, 0, longChord, 1, 1000, "E3"},
                   {bass, 0.3, 0, "r . . . . . . ."}},
         .loudness = -21},

        // Somebody stamps a foot, and not very dangerously.
        {.name = "story_anger",
         .speed = 122,
         .bar = 8,
         .intro = 1,
         .chords = "Dm | Dm Dm C C Bb Bb Am Am",
         .parts = {{marimba, 0.5, 0.1,
                    "D4 . D4 F4 . D4 A4 . | G4 . F4 . D4 . . . | C4 . C4 E4 . C4 G4 . | F4 . E4 . C4 . . . |"
                    "Bb3 . Bb3 D4 . Bb3 F4 . | F4 . D4 . Bb3 . . . | A4 . A4 C5 . A4 E5 . | D5 . C5 . A4 . . . ",
                    1},
                   {clarinet, 0.18, -0.2, "x - - - x - - -", 1, 1000, "D4"},
                   {pizzicato, 0.3, 0.3, "x . . x . . x ."},
                   {drum, 0.32, 0, "r . . r r . r ."},
                   {bass, 0.45, 0, "r . . r r . f ."}}},

        {.name = "story_surprise",
         .speed = 120,
         .bar = 8,
         .intro = 1,
         .chords = "C | C Am Dm G Em Am Dm G7",
         .parts = {{bell, 0.42, 0.2,
                    "E5 . . G5 . . C6 . | . . . . . . . . | F5 . . A5 . . D6 . | . . . . . . . . |"
                    "G5 . . B5 . . E6 . | . . C6 . A5 . . . | F5 A5 D6 F6 . . . . | D6 . B5 . G5 . F5 . ",
                    1},
                   {pizzicato, 0.38, -0.2, "1 . 3 . 2 . 3 .", 0, 1000, "G4"},
                   {ukulele, 0.18, -0.4, backBeat},
                   {bass, 0.42, 0, "r . . r . . f ."}},
         .swing = 0.15},

        // A slow waltz for nobody in particular
        {.name = "story_quiet",
         .speed = 72,
         .bar = 6,
         .intro = 2,
         .chords = "Fmaj7 Cmaj7 | Fmaj7 Cmaj7 Fmaj7 Cmaj7 Dm7 Am7 Fmaj7 Gsus |"
                   "Fmaj7 Cmaj7 Fmaj7 Cmaj7 Dm7 Am7 Gsus Cmaj7",
         .parts = {{piano, 0.45, 0.15,
                    ". . C5 . E5 . | G5 . . . E5 . | A4 . . . C5 . | B4 . . . . . | . . F5 . A5 . | G5 . . . E5 . |"
                    "F5 . . . E5 . | D5 . . . . . | . . C5 . E5 . | G5 . . . B5 . | A5 . . . E5 . | G5 . . . . . |"
                    ". . F5 . A5 . | C6 . . . G5 . | G5 . . . D5 . | E5 . . . . . ",
                    2},
                   {piano, 0.2, -0.1, ". . x . . .", 0, 1000, "E3"},
                   {strings, 0.06, 0, "x . . . . .", 2, 1000, "E3"},
                   {bass, 0.32, 0, waltzBass}},
         .loudness = -22},
    };
    // The table lives until the program ends, and so do the literals its texts point to; a caller
    // may keep references to a song or its name. The views above are local, but the characters
    // behind them are not, so the parts stay valid after the return. A text put together at run
    // time would not have that life and must not be stored here.
    return all;
}

}  // namespace tools

/*
 * Turns a table of short descriptions into sounds. A row names an effect and gives its loudness,
 * its layers of notes, its length and whether it loops. make() lays the notes of all layers into
 * one track, adds room, fades out what doesn't loop and then sets the loudness. effects() only
 * holds the table and renders nothing, so a sound is changed in its row and the way all of them
 * are mixed in make().
 */
#include "sounds/effects.h"

namespace tools {

// Layers are independent of each other: each has its own clock, which begins at its start and
// moves on by its step, and they meet only in the track. Their order in a row therefore decides
// nothing about when they sound. The steps after the loop work on the finished mix and not on
// single layers.
Track make(const Effect& effect) {
    // The two kinds of track part ways here and again at the end, fade and lead-in included. Notes
    // may last longer than the track in both: the hum of laser_start takes 0.5 seconds in a length
    // of 0.25, and the last hum of laser_loop begins at 0.75 of 1 second and takes 0.5 as well.
    Track track = effect.loops ? Track::looping(effect.length) : Track(effect.length);
    for (const Layer& layer : effect.layers) {
        // The notes are read once for each layer and then played as often as the loop needs. They
        // must not be empty in a looping effect, since time would never move on and the loop below
        // would not end.
        const std::vector<double> notes = melody(layer.notes);
        // Half a step is taken off because time is a sum and carries rounding errors. Ten steps of
        // 0.1 add up to slightly less than 1, so with the full length as the limit a layer of
        // laser_loop would begin an eleventh time, right at the seam. With 0.95 it stops after
        // ten. In an effect that doesn't loop, 0 ends the repetition after the first pass.
        const double end = effect.loops ? effect.length - layer.step / 2 : 0;
        // A later start shifts the whole layer, repetitions included, as with the second whistle
        // of kettle, which comes in at 0.8.
        double time = layer.start;
        // The notes are played through before time is tested, so each layer sounds at least once
        // and is never broken off within its melody. For a loop without a seam, the number of
        // notes times the step should fit into the length a whole number of times: in suction_loop
        // the air takes 4 * 0.1 and goes round three times in 1.2 seconds, while the bubbles take
        // 8 * 0.15 and play once.
        do
            for (const double note : notes) {
                // A rest comes as a value that isn't above 0. It makes no sound but still takes
                // its step: in claim the bell's notes fall at 0, 0.08, 0.32 and 0.48, as the dots
                // between them count too.
                if (note > 0) track.add(time, layer.instrument(note, layer.seconds), layer.volume, layer.side);
                // The step alone sets the distance between notes, whatever their seconds are, so
                // long notes overlap. A step of 0 suits a single note that is played once; in a
                // looping effect it would keep time below end for ever.
                time += layer.step;
            }
        while (time < end);
    }
    // Room is added to the whole mix, so that all layers seem to sound in the same place. A loop
    // gets half as much as a sound that is played once.
    track.addRoom(effect.loops ? 0.1 : 0.2);
    // The fade covers the second half, so a sound that is cut by its length still ends in silence:
    // accept_a, at 0.55 seconds, fades over its last 0.275. A loop must keep its level up to the
    // end, or each round would dip before the next one starts.
    if (!effect.loops) track.fadeOut(effect.length / 2);
    // This has to come after the room and the fade, as both change how loud the track is. It also
    // means that the volumes in a row only weigh its layers against each other: doubling all of
    // them would not make the effect louder.
    track.setLoudness(effect.loudness);
    // Only a loop gets an empty piece of softStart length in front. It is joined on last, so that
    // neither the room nor the loudness is worked out with it.
    return effect.loops ? Track::join(Track(Track::softStart), track) : track;
}

// The table is built at the first call and shared from then on, so callers may keep references to
// its rows but can't change them. Rows are grouped by where they are heard, and the loudness
// follows that: new_screen has -35 since it can sound all day, while rewards such as upgrade have
// -21.
const std::vector<Effect>& effects() {
    // In a layer, the instrument and its notes are followed by step, volume, start and seconds,
    // and trailing values may be left out. In ambulance the siren plays four notes 0.26 apart at
    // 0.8 of its volume, from 0 on, for 0.25 seconds each; the yaps join at 1.1, 0.17 apart. After
    // the layers comes the length, then true for a loop.
    static const std::vector<Effect> all{
        // Buttons and panels: the more often it is heard, the shorter and softer it is.
        {"select", -27, {{bubble, "G4", 0, 0.5}, {marimba, "C5", 0, 0.5}, {wood, "G5", 0, 0.15}}, 0.35},
        {"select_surgery", -26, {{marimba, "E5"}, {glass, "E6", 0, 0.15}}, 0.45},
        {"accept_a", -25, {{marimba, "C5 G5", 0.07}, {pizzicato, "C4", 0, 0.4}}, 0.55},
        {"accept_b", -25, {{marimba, "E5 G5", 0.07}}, 0.5},
        {"accept_c", -26, {{wood, "C5", 0, 0.6}, {marimba, "G5", 0.0, 0.6}}, 0.4},
        {"accept_d", -25, {{ukulele, "G4 C5", 0.06}}, 0.6},
        {"accept_e", -25, {{piano, "A4 E5", 0.06}, {bell, "A5", 0, 0.2, 0.06}}, 0.7},
        {"accept_f", -25, {{marimba, "C5 E5 G5", 0.055}}, 0.6},
        {"accept_g", -26, {{air, "C6", 0, 0.4, 0, 0.12}, {marimba, "D5", 0, 1, 0.03}}, 0.45},
        {"accept_h", -25, {{ukulele, "C5 E5", 0.05}}, 0.55},
        {"accept_i", -25, {{pizzicato, "G4 A4", 0.06}, {marimba, "G5 A5", 0.06, 0.5}}, 0.5},
        // A panel opens
        {"accept_j", -27, {{air, "A5", 0, 0.5, 0, 0.2}, {harp, "G4 C5 E5", 0.05, 0.6, 0.04}}, 0.9},
        {"cancel", -26, {{marimba, "E5 C5", 0.07}}, 0.5},
        {"warning", -24, {{pizzicato, "E4 C4", 0.13}, {clarinet, "E4 C4", 0.13, 0.3, 0, 0.1}}, 0.8},
        // A room lacks something, as some room does all day
        {"new_screen", -35, {{marimba, "G4"}}, 0.3},
        {"pause", -25, {{marimba, "C6 G5 C5", 0.07}}, 0.7},
        {"roll_up", -32, {{marimba, "G5", 0, 0.6}, {wood, "C6", 0, 0.3}}, 0.16},

        // Money, cards and rewards
        {"purchase",
         -22,
         {{metal, "E6 A6 G6", 0.05, 0.5}, {piano, "C4 G4 E5 C5", 0.03, 0.5, 0.12}, {bell, "C6", 0, 0.6, 0.2}},
         1.3},
        // A mission's rewards follow each other closely.
        {"claim",
         -22,
         {{bell, "E5 G5 . . E6 . C6", 0.08},
          {harp, "C4 E4 G4 C5 E5 G5 C6", 0.08, 0.7},
          {strings, "C4", 0, 0.4, 0.1, 0.6},
          {strings, "G4", 0, 0.3, 0.1, 0.6}},
         2.2},
        {"collect_cash", -23, {{metal, "G6 E6 A6 . C7 G6", 0.045, 0.5}, {marimba, "G5 C6", 0.09, 0.8, 0.05}}, 0.9},
        {"upgrade",
         -21,
         {{wood, "C5 . C5", 0.07, 0.5}, {marimba, "C5 D5 E5 G5 C6", 0.07, 1, 0.1}, {bell, "E6", 0, 0.7, 0.45}},
         1.6},
        {"folder_reveal", -24, {{air, "C6", 0, 1, 0, 0.25}, {harp, "C5 E5 A5 C6", 0.05, 0.8, 0.12}}, 1.3},
        {"folder_move", -28, {{air, "E6", 0, 1, 0, 0.18}, {air, "C6", 0, 0.6, 0.1, 0.2}}, 0.45},
        {"card_reveal",
         -21,
         {{air, "G5", 0, 0.6, 0, 0.4},
          {harp, "G4 C5 D5 E5 G5 C6", 0.05, 0.8, 0.1},
          {bell, "E6 G6 C7", 0.12, 0.5, 0.42}},
         2.2},
        {"card_duplicate", -24, {{marimba, "E5 . E5", 0.08}, {bell, "G5 . C6", 0.08, 0.3}}, 0.9},

        // The hospital's rooms, and who lives in them
        {"operating_room", -25, {{metal, "E6 . A5", 0.1, 0.4}, {marimba, "C5 . G5", 0.1, 0.8, 0.05}}, 1.1},
        {"examination_room", -24, {{drum, "C3 . G2 . . C3 . G2", 0.1}, {meow, "E5", 0, 0.4, 0.45, 0.35}}, 1.3},
        {"break_room",
         -26,
         {{glass, "A6 . G6", 0.09, 0.6}, {bubble, "C4 E4 G4 C4", 0.1, 0.7, 0.3}, {air, "E5", 0, 0.4, 0.75, 0.5}},
         1.4},
        {"ambulance", -25, {{siren, "A5 E5 A5 E5", 0.26, 0.8, 0, 0.25}, {yap, "A4 A4", 0.17, 0.5, 1.1, 0.12}}, 1.7},
        {"ward",
         -25,
         {{purr, "A3", 0, 0.6, 0, 1.6}, {meow, "C5", 0, 0.5, 0.35, 0.5}, {bell, "E5 G5 C6", 0.14, 0.2}},
         2},
        {"reception", -25, {{bell, "E6", 0, 0.8}, {glass, "E6", 0, 0.3}, {yap, "G4 . A4", 0.1, 0.7, 0.45, 0.13}}, 1.5},
        {"intensive_care", -27, {{flute, "A5 . . . A5", 0.14, 0.8, 0, 0.09}, {purr, "A3", 0, 1.2, 0.2, 1}}, 1.5},
        {"emergency_room", -24, {{marimba, "A5 E5 A5 E5 A5", 0.08}, {drum, "A2 A2", 0.2, 0.8}}, 0.9},
        {"clean_room", -26, {{bubble, "C5 E5 D5 A5 G5 C6", 0.07}, {air, "C7", 0, 0.4, 0, 0.5}}, 0.8},
        {"pharmacy",
         -26,
         {{shaker, "C5 C5 C5 . C5 C5", 0.06}, {glass, "E6 . G6", 0.1, 0.7, 0.1}, {chirp, "G6 A6", 0.09, 0.2, 0.5}},
         1.1},
        {"department_alert", -30, {{marimba, "G5 E5", 0.09}}, 0.5},
        {"boost_patients",
         -22,
         {{yap, "G4 A4", 0.14, 0.5, 0, 0.12},
          {marimba, "C5 D5 E5 G5 A5 C6", 0.06, 1, 0.3},
          {meow, "E5", 0, 0.5, 0.7, 0.35}},
         1.7},
        {"boost_beds",
         -22,
         {{harp, "C4 G4 C5 E5", 0.08}, {bell, "G5 E5 C5", 0.16, 0.6, 0.3}, {purr, "A3", 0, 0.8, 0.4, 1.1}},
         2},
        {"boost_energy",
         -22,
         {{bubble, "C4 E4 G4 C5", 0.08, 0.7}, {ukulele, "C4 E4 G4 C5", 0.06, 1, 0.3}, {bell, "G5", 0, 0.6, 0.5}},
         1.5},

        // Who comes to an event is heard from afar
        {"festival_welcome",
         -27,
         {{yap, "G4 . A4 . . . . . E4 G4", 0.2, 0.35, 0.3, 0.13},
          {meow, "E5 . . . . C5", 0.35, 0.3, 0.9, 0.4},
          {bell, "G5 C6 E6 C6 G5 E5 C6", 0.28, 0.4},
          {ukulele, "C4 E4 G4 E4 A4 G4 E4", 0.28, 0.5}},
         3.2},

        // Surgery: feedback
        {"tool_selected", -26, {{metal, "C6", 0, 0.3}, {marimba, "G5", 0, 1, 0.03}}, 0.6},
        {"wrong_tool", -25, {{wood, "E4 . C4", 0.06, 0.8}, {pizzicato, "E4 . C4", 0.06}}, 0.6},
        {"good", -23, {{marimba, "C5 E5 G5", 0.06}, {bell, "C6", 0, 0.6, 0.16}}, 1.1},
        {"idle", -28, {{whistle, "G5 . E5", 0.13, 0.8, 0, 0.11}}, 0.8},
        // The marks are in, be they good or bad.
        {"surgery_completed",
         -25,
         {{air, "C6 A5", 0.12, 0.6, 0, 0.2}, {piano, "C4 G4", 0.03, 0.7, 0.18}, {marimba, "C5", 0, 0.3, 0.2}},
         1.3},
        {"tray", -28, {{air, "G5", 0, 1, 0, 0.3}, {metal, "G5 C6", 0.05, 0.25, 0.22}}, 0.9},

        // Surgery: what is taken out and put in
        {"wood_out", -25, {{bubble, "C4", 0, 0.8}, {wood, "D4 G4", 0.05, 1, 0.05}}, 0.5},
        {"wood_drop", -25, {{wood, "C5 G4 . A4", 0.06}, {metal, "C6", 0, 0.12}}, 0.7},
        {"wood_release", -26, {{wood, "G4 E4", 0.07}}, 0.5},
        {"glass_out", -25, {{bubble, "E4", 0, 0.7}, {glass, "E6 G6", 0.05, 1, 0.05}}, 0.7},
        {"glass_drop", -27, {{glass, "E6 A6 G6 . E6", 0.045}, {metal, "C6", 0, 0.2}}, 0.9},
        {"metal_out", -25, {{bubble, "D4", 0, 0.7}, {metal, "A5 C6", 0.05, 0.8, 0.05}}, 0.8},
        {"metal_pick_up", -27, {{metal, "E6", 0, 0.8}, {air, "C7", 0, 0.2, 0, 0.12}}, 0.7},
        {"metal_drop", -26, {{metal, "A5 E6 . A5", 0.06}, {wood, "C5", 0, 0.4}}, 0.9},
        {"metal_plate",
         -24,
         {{metal, "C5", 0, 0.5}, {drum, "C3"}, {wood, "C5", 0, 0.6, 0.02}, {marimba, "G5", 0, 0.5, 0.12}},
         0.9},
        {"bone_pick_up", -26, {{wood, "A4 C5", 0.05}}, 0.4},
        {"bone_place", -24, {{wood, "C5 A4", 0.05}, {drum, "C3", 0, 0.6, 0.05}, {marimba, "E5", 0, 0.5, 0.12}}, 0.8},
        {"stitch", -25, {{air, "E6", 0, 0.7, 0, 0.1}, {pizzicato, "E4 A4", 0.06, 1, 0.05}}, 0.5},
        {"plaster",
         -24,
         {{air, "C6", 0, 0.8, 0, 0.12}, {drum, "C3", 0, 0.7, 0.04}, {bubble, "G4 C5", 0.08, 0.5, 0.06}},
         0.6},
        {"sneeze",
         -22,
         {{air, "C6", 0, 0.7, 0, 0.5},
          {air, "C5", 0, 1, 0.62, 0.3},
          {drum, "C3", 0, 0.5, 0.62},
          {bubble, "G4 C5", 0.05, 0.5, 0.64}},
         1.2},
        {"cough",
         -22,
         {{air, "C5", 0, 1, 0, 0.2},
          {drum, "C3", 0, 0.6},
          {yap, "C3", 0, 0.5, 0, 0.18},
          {bubble, "G4 C5", 0.05, 0.5, 0.04}},
         0.5},
        {"boing", -23, {{spring, "A3"}, {pizzicato, "E4", 0, 0.5}, {wood, "A4", 0, 0.3}}, 1},
        {"zip_tooth", -31, {{metal, "E6", 0, 0.4}, {wood, "A5"}, {air, "C7", 0, 0.6, 0, 0.05}}, 0.12},
        {"curtain_ring", -32, {{metal, "A5", 0, 0.5}, {air, "G5", 0, 0.8, 0, 0.1}}, 0.2},
        {"panting",
         -25,
         {{air, "E5 . A4 . E5 . A4 . E5 . A4 . E5 . A4 . E5 . A4", 0.08, 1, 0, 0.12},
          {yap, "C3 . . . C3 . . . C3 . . . C3 . . . C3", 0.08, 0.15, 0.16, 0.09}},
         2},
        // Cloth, with a last jerk
        {"tearing",
         -24,
         {{air, "C5 E5 D5 G5 E5 A5 G5 C6", 0.055, 1, 0, 0.09},
          {shaker, "C5 C5 C5 C5 C5 C5 C5 C5 C5 C5", 0.045, 0.7},
          {air, "A5 C6 E6 G6", 0.05, 1, 0.7, 0.08},
          {shaker, "C5 C5 C5 C5 C5", 0.04, 0.8, 0.7}},
         1.2},
        {"burp",
         -23,
         {{yap, "C3", 0, 1, 0, 0.55}, {purr, "A3", 0, 0.7, 0, 0.55}, {bubble, "C3 E3 D3 G3", 0.11, 0.4, 0.04}},
         0.9},
        // Two who think that they can sing
        {"tenor", -31, {{clarinet, "C4 . E4 G4 . E4 D4 .", 0.25, 1, 0, 0.34}}, 2, true},
        {"soprano", -32, {{meow, "E5 . . C5 . . A4 .", 0.25, 1, 0, 0.55}}, 2, true},
        {"stone_crack",
         -23,
         {{wood, "C5 . A4 . . G4 E4", 0.06}, {drum, "C3 . . . . . C3", 0.06, 0.6}, {air, "C6", 0, 0.6, 0.36, 0.2}},
         0.9},
        {"whistling", -31, {{whistle, "G5 . E5 G5 . C6 . . A5 . F5 A5 . G5 . .", 0.16, 0.8, 0, 0.15}}, 2.56, true},
        {"kettle",
         -35,
         {{whistle, "A5 . . . . . . .", 1, 0.5, 0, 0.9},
          {whistle, "C6 . . . . . . .", 1, 1, 0.8, 2},
          {bubble, "C4 . E4 A3 . . D4 .", 0.25, 0.15}},
         8,
         true},
        {"growth_out", -24, {{bubble, "C3 G3 C4", 0.06}, {drum, "G2", 0, 0.5}}, 0.6},

        // Surgery: tools at work; where a tool has a start, its loop follows without a gap
        {"laser_start", -29, {{hum, "A4", 0, 1, 0, 0.5}, {bell, "A5 E6", 0.06, 0.3}}, 0.25},
        {"laser_loop",
         -32,
         {{hum, "A3", 0.25, 1, 0, 0.5}, {hum, "A4 E4", 0.25, 0.4, 0, 0.5}, {air, "A6", 0.1, 0.15, 0, 0.3}},
         1,
         true},
        {"applicator_start", -29, {{wood, "G5", 0, 0.5}, {air, "C6", 0, 1, 0, 0.3}}, 0.2},
        {"applicator_loop",
         -31,
         {{air, "C6", 0.1, 1, 0, 0.3}, {bubble, "G4 . E4 A4 . . C5 . D4 .", 0.2, 0.2}},
         2,
         true},
        {"healing_loop", -29, {{air, "A5", 0.1, 0.3, 0, 0.3}, {bell, "C6 G5 E6 D6 A5 G5 E5 G5", 0.25, 0.3}}, 2, true},
        {"scalpel_start", -31, {{metal, "G6", 0, 0.3}, {air, "C7", 0, 1, 0, 0.2}}, 0.15},
        {"scalpel_loop", -33, {{air, "C7", 0.1, 0.7, 0, 0.26}, {air, "G6 D6 A6", 0.125, 0.8, 0, 0.3}}, 1.5, true},
        {"growth_loop", -30, {{air, "G5", 0.125, 1, 0, 0.3}, {bubble, "C4 . D4 . . A3 . E4", 0.125, 0.25}}, 2, true},
        {"suction_loop",
         -28,
         {{air, "G4 A4 G4 E4", 0.1, 1, 0, 0.35}, {bubble, "C3 E3 D3 G3 C3 A3 . E3", 0.15, 0.5}},
         1.2,
         true},
        {"razor_loop",
         -31,
         {{hum, "A2", 0.25, 1, 0, 0.5}, {hum, "E3 A3", 0.25, 0.4, 0, 0.5}, {air, "C7", 0.05, 0.15}},
         1,
         true},

        // Surgery: moments that need a quick hand
        {"quick_alert",
         -21,
         {{marimba, "A5 E5 . A5 E5", 0.12}, {pizzicato, "A4 E4 . A4 E4", 0.12}, {yap, "A4", 0, 0.5, 0.65, 0.15}},
         1.2},
        {"quick_success", -21, {{marimba, "G5 C6 E6", 0.07}, {bell, "C6 E6 G6", 0.07, 0.5, 0.07}}, 1.4},
        {"quick_failure", -23, {{clarinet, "E4 D4 C4", 0.16, 0.5, 0, 0.14}, {pizzicato, "E4 D4 C4", 0.16}}, 1.1},
        {"charge",
         -25,
         {{hum, "C4 D4 E4 G4 A4 C5", 0.18, 0.7, 0, 0.36}, {marimba, "C4 E4 G4 C5 E5 G5 C6 E6", 0.12, 0.5}},
         1.3},
        {"discharge", -21, {{drum, "C2 C2", 0.04}, {air, "C5", 0, 0.6, 0, 0.2}, {wood, "C4", 0, 0.4}}, 0.8},
        {"charge_button", -26, {{wood, "C5 G5", 0.04}}, 0.3},
        {"heartbeat", -24, {{drum, "A2 E2", 0.17}, {wood, "C3 A2", 0.17, 0.3}}, 0.6},
        {"splash", -24, {{air, "E5", 0, 0.8, 0, 0.25}, {bubble, "G3 C4 G4 E4 C5", 0.06, 1, 0.04}}, 0.7},
        {"slime", -25, {{bubble, "E3 C3 G3 D3", 0.07}, {air, "C5", 0, 0.6, 0, 0.3}}, 0.6},
        {"plastic_cap", -26, {{wood, "E5 . C6", 0.03}, {bubble, "C5", 0, 0.5, 0.05}}, 0.4},
        {"knob", -28, {{wood, "G5 G5 A5", 0.045}}, 0.35},
        {"plunger", -26, {{air, "G4", 0, 1, 0, 0.35}, {wood, "C5", 0, 0.4, 0.32}}, 0.7},
        {"pump", -26, {{air, "C5 E5 C5", 0.22, 1, 0, 0.25}, {drum, "C3 . C3", 0.22, 0.5}}, 1},
        {"air_mask", -27, {{air, "G5", 0, 1, 0, 0.45}, {air, "D5", 0, 0.8, 0.35, 0.5}}, 1},
        {"saliva", -26, {{bubble, "G3 C4 A3 D4 C4 E4", 0.08}, {air, "E5", 0, 0.8, 0, 0.5}}, 0.8},
        {"tube_slide", -27, {{air, "E5", 0, 1, 0, 0.4}, {wood, "E5 E5 E5", 0.1, 0.15}}, 0.6},
    };
    return all;
}

}  // namespace tools

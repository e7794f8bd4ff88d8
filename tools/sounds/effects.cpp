/*
 * Turns short written descriptions into sound. A table lists the effects as rows of data, and one
 * function mixes a row into a track: each layer's text becomes pitches, each pitch is handed to
 * the layer's instrument, and the results are added at evenly spaced times. Effects that end and
 * effects that loop share the mixing but part ways twice, in how often a melody is played and in
 * how the track is finished. The two functions share no state, so a new sound needs only a new
 * row.
 */
#include "sounds/effects.h"

namespace tools {

// Builds the track from nothing on each call and keeps no reference to the effect. The order
// matters: notes are mixed first, then room and fade are applied to the whole mix, and the peak is
// set at the very end.
Track make(const Effect& effect) {
    Track track = effect.loops ? Track::looping(effect.length) : Track(effect.length);
    // Each layer runs on its own clock from its own start, so layers overlap freely and their
    // order in the row does not shift them in time.
    for (const Layer& layer : effect.layers) {
        const std::vector<double> notes = melody(layer.notes);
        // A loop stops half a step before its end because time is a running sum of rounded
        // numbers. Ten steps of 0.1 add up to slightly less than 1, so comparing with a length of
        // 1 would let an eleventh note in; comparing with 0.95 stops after ten. For effects that
        // do not loop, 0 ends the repetition after the first pass.
        const double end = effect.loops ? effect.length - layer.step / 2 : 0;
        double time = layer.start;
        // The test comes after a whole pass, so a melody is played at least once and is never cut
        // in the middle. In growth_loop three slots of 0.125 s make a pass of 0.375 s; time is
        // 0.375, 0.75 and then 1.125, which is past the end at 1.0625, so there are three passes.
        // A looping layer needs at least one slot and a step above zero, or time would stand still
        // and this would never finish.
        do
            for (const double note : notes) {
                // A pitch that is not above zero is a rest: nothing is added, and the instrument
                // is not asked for a sound.
                if (note > 0) track.add(time, layer.instrument(note, layer.seconds), layer.volume, layer.side);
                // Rests move the clock too. With a step of 0.12 the melody "A5 E5 . A5 E5" sounds
                // at 0, 0.12, 0.36 and 0.48 s. The step is only the distance between starts; a
                // note may be asked to last longer than that and overlap the next one.
                time += layer.step;
            }
        while (time < end);
    }
    // A loop has to run from its last moment straight into its first, so it gets neither the room
    // nor the fade, which would be heard as a dip at each turn.
    if (!effect.loops) {
        track.addRoom(0.15);
        // The fade follows the room so that it also covers what the room has added. It is given
        // half of the effect's length, 1 s for the 2 s of "claim".
        track.fadeOut(effect.length / 2);
    }
    // This has to stay behind every step that changes the level. Layer volumes therefore serve as
    // a balance within one effect, such as 1 against 0.3 in laser_loop, while the peak places the
    // effect among the others.
    track.setPeak(effect.peak);
    return track;
}

// The list is built at the first call and lives until the program ends, so the reference may be
// kept. Later calls give the same list and cost nothing more.
const std::vector<Effect>& effects() {
    // A row holds the name, peak, layers, length in seconds and, for loops, true. A layer holds
    // the instrument, notes, step, volume, start and seconds, and what is left out at the end
    // takes its default. In "pump" the air starts at 0, 0.22 and 0.44 s, each time for 0.25 s,
    // within a length of 1 s. In a loop the length must be a whole number of passes of each
    // layer's melody, or the rhythm would stumble at the seam: suction_loop fits ten air notes of
    // 0.1 s and one pass of five slots of 0.2 s into 1 s.
    static const std::vector<Effect> all{
        // Buttons and panels
        {"select", 0.3, {{marimba, "G5"}, {wood, "G5", 0, 0.2}}, 0.4},
        {"select_surgery", 0.3, {{marimba, "E5"}, {metal, "E6", 0, 0.15}}, 0.5},
        {"accept_a", 0.35, {{marimba, "C5 G5", 0.07}}, 0.5},
        {"accept_b", 0.35, {{marimba, "E5 G5", 0.07}}, 0.5},
        {"accept_c", 0.3, {{wood, "C6"}, {marimba, "C6", 0, 0.5}}, 0.4},
        {"accept_d", 0.35, {{harp, "G4 C5", 0.07}}, 0.7},
        {"accept_e", 0.3, {{marimba, "A5"}, {bell, "A5", 0, 0.3}}, 0.6},
        {"accept_f", 0.35, {{marimba, "C5 E5 G5", 0.055}}, 0.6},
        {"accept_g", 0.25, {{air, "C6", 0, 0.4, 0, 0.12}, {marimba, "D5", 0, 1, 0.03}}, 0.4},
        {"accept_h", 0.35, {{ukulele, "C5 E5", 0.05}}, 0.5},
        {"accept_i", 0.3, {{marimba, "G5 A5", 0.06}}, 0.5},
        {"accept_j", 0.35, {{bell, "G5 C6", 0.07}, {marimba, "G5 C6", 0.07}}, 0.9},
        {"cancel", 0.3, {{marimba, "E5 C5", 0.07}}, 0.5},
        {"warning", 0.4, {{marimba, "E4 C4", 0.13}, {clarinet, "E4 C4", 0.13, 0.25, 0, 0.1}}, 0.8},
        {"new_screen", 0.25, {{air, "A5", 0, 0.6, 0, 0.2}, {bell, "G5 C6", 0.06, 0.5, 0.05}}, 0.9},
        {"pause", 0.3, {{marimba, "C6 G5 C5", 0.07}}, 0.7},
        {"roll_up", 0.2, {{marimba, "E6"}}, 0.15},

        // Money, cards and rewards
        {"purchase", 0.4, {{metal, "E6 B6 G6", 0.05, 0.6}, {bell, "C5 E5 G5", 0.05, 1, 0.12}}, 1.3},
        {"claim", 0.45, {{bell, "C5 E5 G5 C6 . E6", 0.075}, {harp, "C4 G4 C5", 0.075, 0.7}}, 2},
        {"collect_cash", 0.35, {{metal, "G6 E6 A6 . C7", 0.045, 0.8}, {marimba, "G5 C6", 0.09}}, 0.9},
        {"upgrade", 0.45, {{marimba, "C5 D5 E5 G5 C6", 0.06}, {bell, "G5 C6", 0.06, 0.6, 0.24}}, 1.4},
        {"folder_reveal", 0.35, {{air, "C6", 0, 1, 0, 0.25}, {harp, "C5 E5 A5 C6", 0.05, 0.8, 0.12}}, 1.3},
        {"folder_move", 0.4, {{air, "E6", 0, 1, 0, 0.18}, {air, "C6", 0, 0.6, 0.1, 0.2}}, 0.45},
        {"card_reveal", 0.45, {{harp, "G4 C5 E5 G5 C6 E6", 0.05}, {bell, "G6 E6 G6 C7", 0.1, 0.4, 0.3}}, 2},
        {"card_duplicate", 0.35, {{marimba, "E5 . E5", 0.08}, {bell, "E6 . E6", 0.08, 0.3}}, 0.9},

        // The hospital's rooms
        {"operating_room", 0.3, {{metal, "E6 . B5 G6", 0.09, 0.7}, {marimba, "C5", 0, 0.6}}, 1.1},
        {"examination_room", 0.35, {{drum, "C3 . G2 . . C3 . G2", 0.09}, {marimba, "E5", 0, 0.2, 0.8}}, 1.2},
        {"break_room", 0.25, {{glass, "B6 . G6 B6 . D7", 0.08}, {bubble, "C4 E4 G4", 0.11, 0.8, 0.35}}, 1.3},
        {"ambulance", 0.25, {{siren, "A5 E5 A5 E5", 0.28, 1, 0, 0.27}}, 1.4},
        {"ward", 0.3, {{bell, "E5 G5 . C5 . D5 C5", 0.16}}, 2.2},
        {"reception", 0.3, {{bell, "E5 C5", 0.25}, {metal, "E6", 0, 0.1}}, 1.7},
        {"intensive_care", 0.2, {{flute, "A5 . . A5 . . A5", 0.13, 1, 0, 0.08}, {strings, "A3", 0, 0.5, 0, 0.6}}, 1.5},
        {"emergency_room", 0.3, {{marimba, "A5 E5 A5 E5 A5", 0.08}, {drum, "A2 A2", 0.2, 0.8}}, 0.9},
        {"clean_room", 0.3, {{bubble, "C5 E5 D5 A5 G5 C6", 0.07}, {air, "C7", 0, 0.5, 0, 0.5}}, 0.8},
        {"pharmacy", 0.3, {{shaker, "C5 C5 C5 . C5 C5", 0.06}, {glass, "E6 . G6", 0.1, 0.7, 0.1}}, 1.1},
        {"department_alert", 0.35, {{marimba, "G5 . E5 . G5", 0.09}, {bell, "G5 . E5 . G5", 0.09, 0.4}}, 1.4},
        {"boost_patients", 0.4, {{bell, "E5 C5", 0.16, 0.6}, {marimba, "C5 D5 E5 F5 G5 A5 B5 C6", 0.05, 1, 0.2}}, 1.6},
        {"boost_beds", 0.4, {{harp, "C4 G4 C5 E5", 0.07}, {bell, "G5 E5 C5", 0.16, 0.6, 0.3}}, 2},
        {"boost_energy", 0.4, {{bubble, "C4 E4 G4 C5", 0.08, 0.8}, {marimba, "C5 E5 G5 . C6", 0.08, 1, 0.3}}, 1.4},

        // Surgery: feedback
        {"tool_selected", 0.35, {{metal, "C6", 0, 0.5}, {marimba, "G5", 0, 1, 0.03}}, 0.7},
        {"wrong_tool", 0.35, {{wood, "E4 . C4", 0.06}, {marimba, "E4 . C4", 0.06, 0.6}}, 0.6},
        {"good", 0.4, {{marimba, "C6 E6 G6", 0.06}, {bell, "G6", 0, 0.4, 0.12}}, 1},
        {"idle", 0.2, {{flute, "E5 . . . E5", 0.12, 1, 0, 0.07}}, 0.9},
        {"surgery_completed", 0.5, {{bell, "G4 C5 E5 G5 . E5 G5 C6", 0.09}, {harp, "C4 G4 C5 E5", 0.18, 0.8}}, 2.6},
        {"tray", 0.3, {{air, "G5", 0, 1, 0, 0.3}, {metal, "G5 C6", 0.05, 0.25, 0.22}}, 0.9},

        // Surgery: what is taken out and put in
        {"wood_out", 0.4, {{wood, "C4 D4 G4", 0.045}, {bubble, "C4", 0, 0.5, 0.12}}, 0.5},
        {"wood_drop", 0.45, {{wood, "C5 G4 . A4", 0.06}, {metal, "C6", 0, 0.12}}, 0.7},
        {"wood_release", 0.4, {{wood, "G4 E4", 0.07}}, 0.5},
        {"glass_out", 0.3, {{glass, "E6 G6", 0.05}, {bubble, "E4", 0, 0.5, 0.08}}, 0.7},
        {"glass_drop", 0.3, {{glass, "E7 B6 G7 . E7", 0.04}, {metal, "C6", 0, 0.15}}, 0.9},
        {"metal_out", 0.35, {{metal, "A5 C6", 0.05, 0.8}, {bubble, "D4", 0, 0.5, 0.08}}, 0.8},
        {"metal_pick_up", 0.3, {{metal, "E6", 0, 0.8}, {air, "C7", 0, 0.2, 0, 0.12}}, 0.8},
        {"metal_drop", 0.35, {{metal, "A5 E6 . A5", 0.055}}, 1},
        {"metal_plate", 0.4, {{metal, "C5", 0, 0.7}, {drum, "C3"}, {wood, "C5", 0, 0.4, 0.02}}, 0.9},
        {"bone_pick_up", 0.4, {{wood, "A4 C5", 0.05}}, 0.4},
        {"bone_place", 0.45, {{wood, "C5 A4", 0.05}, {drum, "C3", 0, 0.6, 0.05}, {marimba, "E5", 0, 0.3, 0.1}}, 0.7},
        {"stitch", 0.4, {{air, "E6", 0, 0.6, 0, 0.1}, {ukulele, "E5 A5", 0.06, 1, 0.05}}, 0.5},
        {"growth_out", 0.5, {{bubble, "C3 G3 C4", 0.06}, {drum, "G2", 0, 0.5}}, 0.6},

        // Surgery: tools at work; where a tool has a start, its loop follows without a gap
        {"laser_start", 0.2, {{hum, "A4", 0, 1, 0, 0.5}, {bell, "A5 E6", 0.06, 0.3}}, 0.25},
        {"laser_loop", 0.13, {{hum, "A4", 0.25, 1, 0, 0.5}, {hum, "E5 A5", 0.25, 0.3, 0, 0.5}}, 1, true},
        {"applicator_start", 0.25, {{wood, "G5", 0, 0.6}, {air, "C6", 0, 1, 0, 0.3}}, 0.2},
        {"applicator_loop", 0.2, {{air, "C6", 0.1, 1, 0, 0.3}, {bubble, "G4 . E4 A4 .", 0.2, 0.25}}, 1, true},
        {"healing_loop", 0.2, {{air, "A5", 0.1, 0.4, 0, 0.3}, {bell, "C6 G5 E6 G5", 0.5, 0.35}}, 2, true},
        {"scalpel_start", 0.2, {{metal, "G6", 0, 0.5}, {air, "C7", 0, 1, 0, 0.2}}, 0.15},
        {"scalpel_loop", 0.13, {{air, "C7", 0.1, 1, 0, 0.26}, {air, "G6", 0.25, 0.6, 0, 0.3}}, 1, true},
        {"growth_loop", 0.18, {{air, "G5", 0.125, 1, 0, 0.3}, {bubble, "C4 . D4", 0.125, 0.2}}, 1.125, true},
        {"suction_loop", 0.25, {{air, "G4", 0.1, 1, 0, 0.35}, {bubble, "C3 E3 D3 G3 C3", 0.2, 0.4}}, 1, true},
        {"razor_loop",
         0.2,
         {{hum, "A2", 0.25, 1, 0, 0.5}, {hum, "E4", 0.25, 0.3, 0, 0.5}, {air, "C7", 0.05, 0.3}},
         1,
         true},

        // Surgery: moments that need a quick hand
        {"quick_alert", 0.4, {{marimba, "A5 E5 . A5 E5", 0.12}, {siren, "A5 E5 . A5 E5", 0.12, 0.3, 0, 0.11}}, 1.2},
        {"quick_success", 0.45, {{marimba, "G5 C6 E6", 0.07}, {bell, "C6 E6 G6", 0.07, 0.5, 0.07}}, 1.4},
        {"quick_failure", 0.4, {{clarinet, "E4 D#4 D4", 0.15, 0.5, 0, 0.13}, {marimba, "E4 D#4 D4", 0.15}}, 1},
        {"charge", 0.35, {{marimba, "C4 E4 G4 C5 E5 G5 C6 E6", 0.09}, {hum, "C4 E4 G4 C5", 0.18, 0.4, 0, 0.36}}, 1.3},
        {"discharge", 0.55, {{drum, "C2 C2", 0.04}, {air, "C5", 0, 0.6, 0, 0.2}, {metal, "C4", 0, 0.2}}, 0.8},
        {"charge_button", 0.3, {{wood, "C5 G5", 0.04}}, 0.3},
        {"heartbeat", 0.55, {{drum, "E2 C2", 0.16}}, 0.6},
        {"slime", 0.4, {{bubble, "E3 C3 G3 D3", 0.07}, {air, "C5", 0, 0.6, 0, 0.3}}, 0.6},
        {"plastic_cap", 0.35, {{wood, "E5 . C6", 0.03}, {bubble, "C5", 0, 0.5, 0.05}}, 0.4},
        {"knob", 0.25, {{wood, "G5 G5 A5", 0.045}}, 0.35},
        {"plunger", 0.3, {{air, "G4", 0, 1, 0, 0.35}, {wood, "C5", 0, 0.4, 0.32}}, 0.7},
        {"pump", 0.3, {{air, "C5 E5 C5", 0.22, 1, 0, 0.25}, {drum, "C3 . C3", 0.22, 0.5}}, 1},
        {"air_mask", 0.35, {{air, "G5", 0, 1, 0, 0.45}, {air, "D5", 0, 0.8, 0.35, 0.5}}, 1},
        {"saliva", 0.3, {{bubble, "G3 C4 A3 D4 C4 E4", 0.08}, {air, "E5", 0, 0.8, 0, 0.5}}, 0.8},
        {"tube_slide", 0.35, {{air, "E5", 0, 1, 0, 0.4}, {wood, "E5 E5 E5", 0.1, 0.15}}, 0.6},
    };
    return all;
}

}  // namespace tools

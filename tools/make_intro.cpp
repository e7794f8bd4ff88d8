// Makes the clip that greets a new player: make_intro FILE

#include "media/canvas.h"
#include "media/track.h"
#include "media/video_writer.h"

#include <fmt/format.h>

#include <glm/vec3.hpp>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>
#include <map>
#include <numbers>

using namespace tools;

namespace {

// ---- The story: what appears when, in seconds ----

constexpr const char* title = "Whiskerfield";
// The sound has the same length, and the number of pictures follows from it: 8 s at 30 per second
// make 240.
constexpr double length = 8;
constexpr double hospitalRises = 0.3;
constexpr double titleBegins = 5.5, titleStep = 0.07;
constexpr double fadeOut = 7.6;

// Places in the house follow from the order in the table, three rooms to a row. `staffComes` must
// be later than `opens`, as drawRoom draws nothing before that.
struct Room {
    const char *picture, *wall;
    double opens;
    /// Who looks after the patients in it.
    const char* staff;
    double staffComes;
};
// The rooms open 0.13 s apart, which is also the beat of the six marimba notes in makeSound.
// Whoever changes one must change the other.
constexpr Room rooms[] = {
    {"🔬", "#fde8da", 1.00, "👩‍🔬", 4.6},   {"🛏️", "#e1f4ff", 1.13, "👨‍⚕️", 4.75},
    {"💊", "#e4f7e8", 1.26, "👩‍⚕️", 4.9}, {"🩻", "#ffe2ea", 1.39, "👩‍⚕️", 4.3},
    {"🛎️", "#dffaf3", 1.52, "🧑‍⚕️", 4.0},  {"🩺", "#e8e4ff", 1.65, "👨‍⚕️", 4.45},
};

// Positions and sizes are in pixels, times in seconds. `hops` also chooses the way of moving: with
// 0, a guest slows down and brakes, and gets neither joy nor a heart. Guests in `pets` need at
// least one hop, because makeSound divides by it.
struct Guest {
    const char* picture;
    float size, fromX, toX, footY;
    double comes, arrives;
    /// How often and how high it hops on the way; a car does neither.
    int hops;
    float hopHeight;
    bool facesRight;
};
// Comes from beyond the right edge, as 1060 is more than the width of 960; the pets come from
// beyond the left one.
constexpr Guest ambulance = {"🚑", 118, 1060, 742, 500, 1.9, 3.2, 0, 0, false};
constexpr Guest pets[] = {
    {"🐕", 84, -60, 402, 506, 2.9, 4.5, 9, 12, true},
    {"🐈", 72, -60, 296, 512, 3.2, 4.8, 10, 8, true},
    {"🐇", 60, -60, 200, 508, 3.5, 5.1, 6, 34, true},
};

// ---- The stage ----

constexpr int width = 960, height = 540, picturesPerSecond = 30;
// These numbers depend on each other. Across, three rooms of 132, two gaps of 10 and margins of 10
// make 436; down, two rooms of 112, one gap, 18 above and 10 below make 262. The left edge at 262
// centres the house: (960 - 436) / 2.
constexpr glm::vec2 houseCorner(262, 166), houseSize(436, 262), roomSize(132, 112);
constexpr float roomGap = 10, horizon = 330;

/// 0 before `start`, 1 from `seconds` later on.
float progress(double time, double start, double seconds) {
    // `seconds` must be more than 0. Times outside the span are clamped, so callers may ask long
    // before or after it.
    return static_cast<float>(std::clamp((time - start) / seconds, 0., 1.));
}
// Fast at first, then slower: halfway through the time, 0.875 of the way is done.
float easeOut(float x) { return 1 - std::pow(1 - x, 3.f); }
/// Shoots a little past its goal and settles.
float pop(float x) { return 1 + 2.7f * std::pow(x - 1, 3.f) + 1.7f * std::pow(x - 1, 2.f); }

// Draws the clip's picture for a given time. A picture depends on nothing but that time; what is
// kept between calls, the backdrop and the sprites, merely saves work. So pictures can be made in
// any order.
class Film {
public:
    Film() : backdrop_(width, height) { paintBackdrop(); }

    // Starts from a copy of the finished backdrop and goes from back to front, as later drawing
    // covers earlier.
    Canvas picture(double time) {
        Canvas canvas = backdrop_;
        drawClouds(canvas, time);
        drawHouse(canvas, time);
        drawPlants(canvas, time);
        drawGuest(canvas, ambulance, time);
        for (const Guest& pet : pets) drawGuest(canvas, pet, time);
        drawTitle(canvas, time);
        // White lifts during the first 0.4 s and returns from 7.6 s on. It is complete at 7.95 s,
        // 0.05 s before the end, so that the last picture, at about 7.97 s, is wholly white.
        const float veil = std::max(1 - progress(time, 0, 0.4), progress(time, fadeOut, length - fadeOut - 0.05));
        if (veil > 0) canvas.box({0, 0}, {width, height}, 0, Paint("#ffffff").faded(veil));
        return canvas;
    }

private:
    // Makes each text and size once. The references stay valid when more sprites are added, since
    // std::map doesn't move its entries; drawTitle relies on that while it holds one.
    const Sprite& sprite(std::string_view text, float size) {
        const std::string key = fmt::format("{} {}", text, size);
        const auto known = sprites_.find(key);
        return known != sprites_.end() ? known->second
                                       : sprites_.emplace(key, makeSprite(fonts_, text, size)).first->second;
    }

    void paintBackdrop() {
        backdrop_.box({-2, -2}, {width + 4, horizon + 4}, 0, {"#8fd3f5", "#d9f2ff"});
        backdrop_.ellipse({150, 96}, {120, 120}, Paint("#fff6c8").faded(0.7f), 140);
        backdrop_.ellipse({150, 96}, {38, 38}, {"#fff3a8", "#ffd95e"}, 1.5f);
        backdrop_.ellipse({170, 420}, {420, 130}, {"#b4e39a", "#8fd077"}, 1.5f);
        backdrop_.ellipse({820, 430}, {460, 150}, {"#acdf92", "#8fd077"}, 1.5f);
        backdrop_.box({-2, horizon + 36}, {width + 4, height - horizon}, 0, {"#a3da89", "#78c164"}, 1.5f);
        // The guests move on this strip: it reaches from y = 468 to 520, and their feet are
        // between 500 and 512.
        backdrop_.box({-20, 468}, {width + 40, 52}, 0, {"#e9dcc3", "#d8c6a4"}, 1.5f);
        backdrop_.box({-20, 464}, {width + 40, 5}, 2, "#f7efdd");
        backdrop_.box({-20, 519}, {width + 40, 5}, 2, "#bfa981");
    }

    void drawClouds(Canvas& canvas, double time) {
        constexpr glm::vec3 clouds[] = {{90, 190, 0.8f}, {330, 60, 1}, {700, 110, 1.2f}, {905, 50, 0.7f}};
        for (const glm::vec3& cloud : clouds) {
            // The third number is size and speed in one, so larger clouds seem nearer: at 1.2, one
            // drifts about 67 pixels in 8 seconds.
            const glm::vec2 centre(cloud.x + 7 * static_cast<float>(time) * cloud.z, cloud.y);
            const Paint white = Paint("#ffffff", "#f1faff").faded(0.9f);
            canvas.ellipse(centre, glm::vec2(58, 17) * cloud.z, white, 5);
            canvas.ellipse(centre + glm::vec2(-16, -13) * cloud.z, glm::vec2(25, 21) * cloud.z, white, 5);
            canvas.ellipse(centre + glm::vec2(17, -16) * cloud.z, glm::vec2(30, 25) * cloud.z, white, 5);
        }
    }

    void drawHouse(Canvas& canvas, double time) {
        const float rise = pop(progress(time, hospitalRises, 0.6));
        if (time < hospitalRises) return;
        const float foot = houseCorner.y + houseSize.y;
        // The height grows from nothing, the width from 70 percent. The corner is worked out from
        // the size, which keeps the house centred and its foot at y = 428, even while pop
        // overshoots.
        const glm::vec2 size(houseSize.x * (0.7f + 0.3f * rise), houseSize.y * rise);
        const glm::vec2 corner(houseCorner.x + (houseSize.x - size.x) / 2, foot - size.y);
        canvas.ellipse({width / 2.f, foot + 2}, {size.x * 0.56f, 16}, Paint("#2b5a2f").faded(0.35f), 16);
        canvas.box(corner, size, 20, {"#ffffff", "#eef1fa"});

        // Rooms are placed by the finished house and not by its present size. It stops growing at
        // 0.9 s, so no room should open earlier.
        for (std::size_t i = 0; i < std::size(rooms); ++i) drawRoom(canvas, rooms[i], i, time);

        const float sign = pop(progress(time, 0.75, 0.35));
        if (time < 0.75) return;
        const glm::vec2 middle(width / 2.f, houseCorner.y - 2);
        canvas.ellipse(middle + glm::vec2(0, 3), glm::vec2(31) * sign, Paint("#2b3a55").faded(0.2f), 3);
        canvas.ellipse(middle, glm::vec2(30) * sign, "#ffffff");
        canvas.ellipse(middle, glm::vec2(25) * sign, {"#ff8f80", "#ee6352"});
        // Two bars make a cross. Each starts half its size from the middle, so it grows evenly to
        // all sides.
        canvas.box(middle - glm::vec2(5, 15) * sign, glm::vec2(10, 30) * sign, 3, "#ffffff");
        canvas.box(middle - glm::vec2(15, 5) * sign, glm::vec2(30, 10) * sign, 3, "#ffffff");
    }

    void drawRoom(Canvas& canvas, const Room& room, std::size_t number, double time) {
        if (time < room.opens) return;
        const float open = pop(progress(time, room.opens, 0.35));
        // Column and row: room 4 is in column 1 and row 1, which puts its corner at (414, 306).
        const glm::vec2 cell(static_cast<float>(number % 3), static_cast<float>(number / 3));
        const glm::vec2 corner = houseCorner + 10.f + cell * (roomSize + roomGap) + glm::vec2(0, 8);
        // `half` is half the size at this moment, so the room opens from its centre. Wall and
        // floor are both measured by it and stay together.
        const glm::vec2 centre = corner + roomSize / 2.f, half = roomSize / 2.f * open;
        canvas.box(centre - half, half * 2.f, 12, room.wall);
        canvas.box(centre + glm::vec2(-half.x, half.y * 0.38f), {half.x * 2, half.y * 0.62f}, 12,
                   {"#d0ad84", "#b8936a"});
        // Covers the upper part of the floor's rounded box, so that the floor meets the wall in a
        // straight edge.
        canvas.box(centre + glm::vec2(-half.x, half.y * 0.38f), {half.x * 2, half.y * 0.3f}, 0, {"#d0ad84", "#c4a077"});

        const float foot = corner.y + roomSize.y - 12;
        canvas.sprite(sprite(room.picture, 50), {{corner.x + 38, foot}, glm::vec2(open)});
        if (time < room.staffComes) return;
        const float come = pop(progress(time, room.staffComes, 0.35));
        // Only the height grows, so the staff seem to rise from the floor, whereas the picture
        // beside them grows both ways.
        canvas.sprite(sprite(room.staff, 50), {{corner.x + 94, foot}, {1, come}});
    }

    void drawPlants(Canvas& canvas, double time) {
        struct Plant {
            const char* picture;
            float size, x, y;
        };
        constexpr Plant plants[] = {{"🌳", 130, 186, 440}, {"🌳", 104, 96, 424}, {"🌲", 112, 868, 432},
                                    {"🌳", 130, 776, 442}, {"🌷", 26, 40, 458},  {"🌼", 24, 238, 456},
                                    {"🌷", 26, 720, 458},  {"🌼", 24, 918, 456}, {"🌼", 24, 130, 462},
                                    {"🌷", 26, 838, 461}};
        for (const Plant& plant : plants) {
            // Adding x shifts the phase, so that the plants don't sway in step.
            const float sway = 0.02f * std::sin(static_cast<float>(time) * 2 + plant.x);
            canvas.ellipse({plant.x, plant.y}, {plant.size * 0.4f, plant.size * 0.07f}, Paint("#2b5a2f").faded(0.25f),
                           6);
            canvas.sprite(sprite(plant.picture, plant.size), {{plant.x, plant.y}, {1, 1}, sway});
        }
    }

    void drawGuest(Canvas& canvas, const Guest& guest, double time) {
        if (time < guest.comes) return;
        const float way = progress(time, guest.comes, guest.arrives - guest.comes);
        // Hopping guests keep an even pace, because makeSound spaces the sounds of their landings
        // evenly. The car eases to its stop.
        const float travelled = guest.hops ? way : easeOut(way);
        const float x = std::lerp(guest.fromX, guest.toX, travelled);

        // Everybody jumps for joy under the name.
        const float joy = guest.hops ? progress(time, titleBegins + 0.2 + guest.toX / 1500, 0.9) : 0;
        // Whole numbers are landings. With 9 hops, halfway gives 4.5: the middle of the fifth hop,
        // where arc is 1. After arrival, joy gives two more jumps, 26 pixels high, and ends at 2
        // and thus on the ground. Its start depends on toX, so a wave runs from left to right.
        const float phase = way < 1 ? way * static_cast<float>(guest.hops) : joy * 2;
        const float arc = std::sin(std::numbers::pi_v<float> * (phase - std::floor(phase)));
        const float up = arc * (way < 1 ? guest.hopHeight : 26);
        // Stretches by 3 percent at the top of a hop and flattens by as much on landing. Without
        // the last factor, a guest standing still would remain flattened, as arc is 0 then.
        const float squash = guest.hops ? 0.06f * (arc - 0.5f) * (way < 1 || (joy > 0 && joy < 1) ? 1.f : 0.f) : 0;
        // Half a sine wave from 0.35 s before arrival to 0.25 s after it: the car tips and comes
        // back level.
        const float brake =
            guest.hops ? 0 : 0.05f * std::sin(progress(time, guest.arrives - 0.35, 0.6) * std::numbers::pi_v<float>);

        // The shadow stays on the ground and narrows as the guest rises: at 34 pixels, its factor
        // falls from 0.48 to about 0.37.
        canvas.ellipse({x, guest.footY}, {guest.size * (0.48f - up / 300), guest.size * 0.07f},
                       Paint("#5a4526").faded(0.35f), 7);
        canvas.sprite(sprite(guest.picture, guest.size),
                      {{x, guest.footY - up}, {1 - squash, 1 + squash}, -brake, guest.facesRight});
        if (guest.hops) drawHeart(canvas, {x, guest.footY - guest.size}, time - guest.arrives);
    }

    void drawHeart(Canvas& canvas, glm::vec2 from, double age) {
        // The fade below begins at 0.75 s and takes 0.35 s, so the heart has vanished by the time
        // it is no longer drawn.
        if (age < 0 || age > 1.1) return;
        const float rise = progress(age, 0, 1.1);
        canvas.sprite(sprite("❤️", 28), {{from.x + 6 * std::sin(rise * 7), from.y - 30 * easeOut(rise)},
                                        glm::vec2(pop(progress(age, 0, 0.25))),
                                        0,
                                        false,
                                        1 - progress(age, 0.75, 0.35)});
    }

    void drawTitle(Canvas& canvas, double time) {
        constexpr float size = 92, line = 118;
        float total = 0;
        // Measures the whole name, including letters yet to appear, so that the line is centred
        // from the start and doesn't shift as it fills.
        for (const char* letter = title; *letter; ++letter) total += sprite({letter, 1}, size).advance;
        float pen = (width - total) / 2;
        double appears = titleBegins;
        for (const char* letter = title; *letter; ++letter, appears += titleStep) {
            const Sprite& shape = sprite({letter, 1}, size);
            if (time >= appears) {
                const float shown = progress(time, appears, 0.4);
                // The middle of the letter's lower edge. `top` counts upwards from the baseline:
                // 60 with a height of 70 puts the foot 10 pixels below it.
                const glm::vec2 foot(pen + shape.left + shape.width / 2.f, line - shape.top + shape.height);
                drawLetter(
                    canvas, shape,
                    {foot, glm::vec2(pop(shown)), 0.25f * (1 - easeOut(shown)), false, std::min(1.f, shown * 4)});
            }
            // Moves on for hidden letters too, which keeps the place of each one fixed.
            pen += shape.advance;
        }
    }

    /// White with a dark blue rim and a shadow, to be read on any sky.
    void drawLetter(Canvas& canvas, const Sprite& letter, const Placing& pose) {
        const Sprite rim = silhouette(letter, "#2f6fb5");
        // Sixteen copies at steps of 22.5 degrees form a rim of 5 pixels. Every second one lies 4
        // pixels lower, which thickens the rim below into a shadow. The letter itself must come
        // last, on top of them.
        for (int step = 0; step < 16; ++step) {
            const float angle = static_cast<float>(step) * std::numbers::pi_v<float> / 8;
            Placing moved = pose;
            moved.foot += glm::vec2(std::cos(angle), std::sin(angle)) * 5.f + glm::vec2(0, step % 2 ? 0 : 4);
            canvas.sprite(rim, moved);
        }
        canvas.sprite(letter, pose);
    }

    engine::FontSet fonts_;
    std::map<std::string, Sprite> sprites_;
    Canvas backdrop_;
};

/// Every picture's beat is heard too.
Track makeSound() {
    Track track(length);
    // Plays notes one after another, `beat` seconds apart. A very short beat, such as 0.012, makes
    // a strummed chord of them.
    const auto play = [&](double time, double beat, Instrument* instrument, std::string_view notes, double volume,
                          double side) {
        for (const double note : melody(notes)) {
            // A note that is not above 0 is a rest: it is silent but still takes its beat.
            if (note > 0) track.add(time, instrument(note, beat), volume, side);
            time += beat;
        }
    };

    track.add(hospitalRises - 0.1, whoosh(0.6), 0.25);
    play(rooms[0].opens, 0.13, marimba, "C5 E5 G5 C6 E6 G6", 0.4, 0);
    // Two calls of a high and a low tone fill 1.9 to 3.1 s, just before the ambulance stops. The
    // second is louder and nearer the middle, as the car is by then.
    for (int call = 0; call < 2; ++call) {
        track.add(ambulance.comes + 0.6 * call, siren(pitch("A5"), 0.3), 0.13 + 0.05 * call, 0.7 - 0.3 * call);
        track.add(ambulance.comes + 0.6 * call + 0.3, siren(pitch("E5"), 0.3), 0.13 + 0.05 * call, 0.6 - 0.3 * call);
    }
    for (const Guest& pet : pets) {
        // The same even hops as in drawGuest. Counting from 1 puts a sound on each landing, the
        // last one on the arrival.
        const double hop = (pet.arrives - pet.comes) / pet.hops;
        for (int i = 1; i <= pet.hops; ++i)
            track.add(pet.comes + i * hop,
                      marimba(pitch(pet.hopHeight > 20 ? "G5"
                                    : i % 2            ? "C5"
                                                       : "E5")),
                      0.13, -0.8 + 0.06 * i);
        play(pet.arrives, 0.08, bell, "E6 A6", 0.18, -0.4);
    }

    // One light accompaniment from the first room to the last chord.
    constexpr double beat = 0.5;
    constexpr const char* chords[] = {"C4 E4 G4", "C4 E4 G4", "C4 E4 A4", "C4 E4 A4", "C4 F4 A4",
                                      "C4 F4 A4", "B3 D4 G4", "B3 D4 G4", "B3 D4 G4"};
    constexpr const char* roots[] = {"C3", "G2", "A2", "E3", "F2", "C3", "G2", "D3", "G2"};
    // Nine chords, half a second apart, last from 1 s to 5 s and make way for the title at 5.5 s.
    // `roots` needs an entry for each chord. The bass plays on the beat, the ukulele between
    // beats.
    for (std::size_t i = 0; i < std::size(chords); ++i) {
        const double time = rooms[0].opens + static_cast<double>(i) * beat;
        track.add(time, bass(pitch(roots[i])), 0.35);
        play(time + beat / 2, 0.012, ukulele, chords[i], 0.13, 0.3);
    }
    // The bells share the step of the letters, so the notes fall together with the first ten of
    // them.
    play(titleBegins, titleStep, bell, "C5 E5 G5 C6 E6 G6 C6 E6 G6 C7", 0.22, 0);
    play(titleBegins, 0.02, ukulele, "C4 E4 G4 C5", 0.25, 0);
    play(titleBegins + 1, 0.03, marimba, "C4 G4 C5 E5 G5 C6", 0.3, 0);
    track.add(titleBegins, bass(pitch("C3")), 0.4);
    track.add(titleBegins + 1, bass(pitch("C2")), 0.5);
    track.addRoom(0.35);
    // Gives 0.4 s, so the sound fades while the picture turns white.
    track.fadeOut(length - fadeOut);
    track.setPeak(0.7);
    return track;
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 2) throw std::runtime_error("usage: make_intro FILE");
    const std::filesystem::path file = arguments[1];
    std::filesystem::create_directories(file.parent_path());
    VideoWriter writer(file, width, height, picturesPerSecond, makeSound().samples());
    Film film;
    // The time is worked out anew from the picture's number; adding up thirtieths would let
    // rounding errors grow.
    for (int picture = 0; picture < length * picturesPerSecond; ++picture)
        writer.add(film.picture(static_cast<double>(picture) / picturesPerSecond).pixels());
    writer.finish();
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}

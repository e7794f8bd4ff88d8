/*
 * Plays a farewell of 2.5 seconds on a single timeline. begin sets up a new figure beside the
 * anchor, with one toy for the guest and one for the balloon, and runs a first step at once. From
 * then on each frame adds to the elapsed time and works out position, size and opacity afresh from
 * it, so the movement doesn't depend on the frame rate. At the end the object destroys itself.
 */
#include "game/hospital/look/farewell.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/easing.h"
#include "game/hospital/look/toy.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<Farewell> registered;

// When what happens, in seconds
constexpr float hopsAt = 0.12f, landsAt = 0.62f, balloonComesAt = 0.5f, balloonIsThereAt = 0.85f, risesAt = 1.2f,
                shrinksAt = 2.1f, fadesAt = 2.25f, endsAt = 2.5f;

/// How much of the way from one moment to another has passed.
float passed(float time, float from, float to) { return std::clamp((time - from) / (to - from), 0.f, 1.f); }

/// Whoever jumps ducks before, and after landing.
float ducking(float time) {
    constexpr float depth = 0.16f, duration = 0.12f;
    // The duck is deepest at 0.12 s and at 0.67 s, shortly after landing. At 0.18 s the distance
    // is 0.06, half the duration, so the result is 0.08, half the depth.
    const float distance = std::min(std::abs(time - hopsAt), std::abs(time - landsAt - 0.05f));
    return depth * eased(Easing::sineInOut, 1 - std::min(distance / duration, 1.f));
}

// The clamp limits how far to the side the landing can be: a bed at x = 2 leads to x = 1.25.
glm::vec3 frontOf(const glm::vec3& bed) { return {std::clamp(bed.x, -1.25f, 1.25f), -1.63f, 0.42f}; }

}  // namespace

void Farewell::begin(const RoomLook::Spot& from, const Guest& guest) {
    SceneObject& figure = from.anchor->parent()->addChild("Farewell");
    figure.layer = from.anchor->layer;
    figure.setLocalPosition(from.anchor->localPosition());
    auto& farewell = figure.add<Farewell>();
    farewell.bed_ = figure.localPosition();
    farewell.guest_ = &Toy::addTo(figure, guest.toy, guest.loop, glm::vec3(0));
    farewell.guest_->setLoop("happy");
    farewell.balloon_ = &Toy::addTo(figure, guest.balloon, "float", {0.3f, 0.5f, -0.02f});
    // Brings the balloon down to scale zero right away; otherwise it could show at full size until
    // the next step.
    farewell.frameStep();
}

void Farewell::frameStep() {
    time_ += Clock::get().delta();
    if (time_ >= endsAt) return object().destroy();

    const float hop = passed(time_, hopsAt, landsAt), rise = passed(time_, risesAt, endsAt);
    glm::vec3 place = glm::mix(bed_, frontOf(bed_), hop);
    // The hop is a parabola, zero at both ends and 0.75 high in the middle. The rise is squared so
    // that it starts slowly, and halfway through it has lifted the figure by only 0.475.
    place.y += 0.75f * 4 * hop * (1 - hop) + 1.9f * rise * rise;
    place.x += 0.07f * std::sin(rise * 7);
    object().setLocalPosition(place);

    const float size = 1 - 0.35f * passed(time_, shrinksAt, endsAt), ducks = ducking(time_);
    // A duck adds half as much width as it takes height: at the full depth of 0.16 the figure is
    // 1.08 wide and 0.84 high.
    object().setLocalScale(size * glm::vec3(1 + ducks / 2, 1 - ducks, 1));
    balloon_->object().setLocalScale(
        glm::vec3(eased(Easing::backOut, passed(time_, balloonComesAt, balloonIsThereAt))));
    guest_->opacity = balloon_->opacity = 1 - passed(time_, fadesAt, endsAt);
}

}  // namespace game

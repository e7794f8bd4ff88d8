/*
 * Gives birth to particles, moves them and lists them for drawing. Each `lateStep` first ages and
 * moves the living ones, then emits new ones along a round of `duration_` seconds; `show` turns
 * the result into a cloud. Particles are kept in one of three ways: in world space, in the
 * object's own space when attached, or, in a flight, as offsets from a way between two places.
 * `add`, `moveOn` and `show` must agree on which it is.
 */
#include "engine/particles/particle_emitter.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/render/camera.h"
#include "engine/render/texture_field.h"
#include "engine/scene/animated_property.h"
#include "engine/scene/component_types.h"
#include "engine/ui/canvas.h"

#include <glm/gtc/constants.hpp>
#include <glm/gtx/norm.hpp>

#include <cmath>
#include <limits>

namespace engine {
namespace {

const Registered<ParticleEmitter> registered;
const AnimatedProperty animatedRate("rate", &ParticleEmitter::rate);

// Equal ends give that number without asking the generator.
float anyBetween(float low, float high) { return low < high ? Random::ofThisThread().between(low, high) : low; }

// Draws from the surrounding cube until a point falls into the ball, which takes about two tries.
// So no part of the ball is favoured, as its middle or the cube's corners would be otherwise.
glm::vec3 anyPointInBall() {
    for (;;) {
        const glm::vec3 point(anyBetween(-1, 1), anyBetween(-1, 1), anyBetween(-1, 1));
        if (glm::length2(point) <= 1) return point;
    }
}

/// Any direction at most this far (in radians) from another one.
glm::vec3 anyWithin(float angle, const glm::vec3& direction) {
    // The helper axis mustn't be parallel to `direction`, or the cross product would be zero and
    // couldn't be normalized. `direction` must have length 1.
    const glm::vec3 other = std::abs(direction.y) < 0.9f ? glm::vec3(0, 1, 0) : glm::vec3(1, 0, 0);
    const glm::vec3 side = glm::normalize(glm::cross(direction, other)), up = glm::cross(side, direction);
    // As likely everywhere on the cap of the sphere.
    const float along = anyBetween(std::cos(angle), 1), around = anyBetween(0, glm::two_pi<float>());
    // Keeps the result at length 1: with `along` 0.6, `out` is 0.8.
    const float out = std::sqrt(1 - along * along);
    return direction * along + (side * std::cos(around) + up * std::sin(around)) * out;
}

const Canvas* screenOf(const SceneObject& object) {
    const auto* canvas = object.componentAbove<Canvas>();
    return canvas && canvas->mode() == CanvasMode::Screen ? canvas : nullptr;
}

}  // namespace

float Range::any() const { return anyBetween(low, high); }

// Takes one number or a pair. A plain 2 sets both ends, and `any` then always gives 2.
void FieldCodec<Range>::read(const Json& json, Range& value, FieldContext&) {
    if (json.is_number()) {
        value.low = value.high = json.get<float>();
        return;
    }
    const auto ends = valueFromJson<glm::vec2>(json);
    if (ends.x > ends.y) throw ContentError("a range goes from the lower to the higher number");
    value = {ends.x, ends.y};
}

void ParticleEmitter::describe(Fields& fields) {
    fields("picture", picture_);
    fields("colors", colors_);
    fields("glow", glow_);
    fields("size", size);
    fields("angle", angle_);
    fields("spin", spin_);
    fields("order", order);
    fields("rate", rate);
    fields("bursts", bursts_);
    fields("duration", duration_);
    fields("headStart", headStart_);
    fields("loop", loops_);
    fields("startsItself", startsItself_);
    fields("clearsOnStop", clearsOnStop);
    fields("shape", shape_);
    fields("extent", extent_);
    fields("direction", direction_);
    fields("spread", spread_);
    fields("outwards", goesOutwards_);
    fields("most", most_);
    fields("lifetime", lifetime);
    fields("speed", speed);
    fields("pull", pull_);
    fields("sizeOverLife", sizeOverLife_);
    fields("colorOverLife", colorOverLife_);
    fields("speedOverLife", speedOverLife_);
    fields("attached", isAttached_);
    fields("target", target_);
    fields("bow", bow_);
    fields.method("emit", this, &ParticleEmitter::emit);
    fields.method("stop", this, &ParticleEmitter::stop);
    fields.method("burst", this, &ParticleEmitter::burst);
    fields.check([this] {
        // With a `duration_` of 0 a looping emitter would never leave the loop in `emitFor`.
        if (duration_ <= 0) throw ContentError("duration: a round takes some time");
        // Age is divided by the lifetime. Checking the lower end is enough, since reading a range
        // refuses one whose ends are swapped.
        if (lifetime.low <= 0) throw ContentError("lifetime: a particle lives for some time");
        if (colors_.empty()) throw ContentError("colors: a particle needs one");
        if (direction_ == glm::vec3(0)) throw ContentError("direction: it leads nowhere");
    });
}

void ParticleEmitter::created() {
    // Other names are left to the render list, which gets either the texture or the name.
    if (isPictureFile(picture_)) texture_ = contentTexture(picture_);
    returnToOwnFlight();
}

void ParticleEmitter::enabled() {
    Visual::enabled();
    if (startsItself_) emit();
}

// Also ends a way set by `fly`, so that the emitter starts with its own target when it is enabled
// again.
void ParticleEmitter::disabled() {
    Visual::disabled();
    isEmitting_ = false;
    clear();
    returnToOwnFlight();
}

// Starts a new round from its beginning; particles already in the air stay. The head start is only
// noted here and lived through in the next `lateStep`.
void ParticleEmitter::emit() {
    isEmitting_ = true;
    time_ = due_ = 0;
    secondsBehind_ = headStart_;
}

void ParticleEmitter::stop() {
    for (ParticleEmitter* emitter : object().componentsBelow<ParticleEmitter>()) {
        emitter->isEmitting_ = false;
        if (emitter->clearsOnStop) emitter->clear();
    }
}

// Stays true after `stop` until the last particle has died, unless the particles were cleared.
bool ParticleEmitter::isAlive() const {
    return std::ranges::any_of(object().componentsBelow<ParticleEmitter>(), [](const ParticleEmitter* emitter) {
        return emitter->isEmitting_ || !emitter->particles_.empty();
    });
}

// ---- Where things are ----

const Canvas* ParticleEmitter::screen() const { return screenOf(object()); }

// The length of the object's upward axis in the world. Turning doesn't change it; sizes and pull
// are multiplied by it.
float ParticleEmitter::scale() const { return glm::length(glm::vec3(object().toWorld()[1])); }

// Answers in the space this emitter draws in, which may be the screen while the other object is in
// the world, or the reverse.
glm::vec3 ParticleEmitter::placeOf(SceneObject& other) const {
    // The layout may be out of date, and the position with it.
    if (auto* place = other.component<Place>()) place->layOutNow();
    const bool isOnScreen = screenOf(other);
    const Camera* camera = Camera::main();
    if (isOnScreen == (screen() != nullptr) || !camera) return other.position();
    if (!isOnScreen) return {glm::vec2(camera->worldToScreen(other.position())), 0};
    const float depth = camera->worldToScreen(object().position()).z;
    // A point on the screen has no depth, so it gets the emitter's own, but at least twice the
    // near plane: with a plane at 0.3 and the emitter at 0.1 it becomes 0.6. Nearer points
    // wouldn't be seen.
    return camera->screenToWorld({glm::vec2(other.position()), std::max(depth, 2 * camera->nearClipPlane)});
}

void ParticleEmitter::returnToOwnFlight() {
    origin_ = &object();
    end_ = target_;
    isFlight_ = static_cast<bool>(target_);
}

// Takes the place of the emitter's own target until it is disabled.
void ParticleEmitter::fly(Ref<SceneObject> origin, Ref<SceneObject> target) {
    origin_ = origin;
    end_ = target;
    isFlight_ = true;
    followFlight();
}

void ParticleEmitter::followFlight() {
    // If a reference is empty, the last known place stays, so particles on their way still have
    // somewhere to go.
    if (origin_) wayBegin_ = placeOf(*origin_);
    if (end_) wayEnd_ = placeOf(*end_);
}

// ---- Birth ----

void ParticleEmitter::emitFor(float seconds) {
    // A step may cross the end of a round, even several times. With a duration of 1, a time of 0.9
    // and a step of 0.25, it emits from 0.9 to 1 and then, if it loops, from 0 to 0.15.
    while (isEmitting_ && time_ + seconds >= duration_) {
        emitBetween(time_, duration_);
        seconds -= duration_ - time_;
        time_ = 0;
        isEmitting_ = loops_;
    }
    if (!isEmitting_) return;
    emitBetween(time_, time_ + seconds);
    time_ += seconds;
}

void ParticleEmitter::emitBetween(float from, float to) {
    // The end is left out, so a burst on the border of two steps comes once. One set at
    // `duration_` or later never comes.
    for (const Burst& each : bursts_)
        if (each.at >= from && each.at < to) burst(each.count);
    // Carries the fraction over to the next step: a rate of 30 at 60 frames a second adds 0.5,
    // which makes one particle in every second frame.
    due_ += rate * (to - from);
    burst(static_cast<int>(due_));
    due_ -= std::floor(due_);
}

void ParticleEmitter::burst(int count) {
    // What exceeds `most_` is dropped and not made up for later.
    for (; count > 0 && particleCount() < most_; --count) add();
}

void ParticleEmitter::add() {
    const glm::vec3 place = anyPlace();
    // Attached particles stay in the object's space, and `show` places them. The others are
    // brought into the world at birth, so they don't follow the object afterwards.
    const glm::mat4 toParticles = isAttached_ && !isFlight_ ? glm::mat4(1) : object().toWorld();
    // The 0 leaves out the object's position, as a flight needs only the offset from its way.
    const glm::vec3 start(toParticles * glm::vec4(place, isFlight_ ? 0 : 1));
    const glm::vec3 velocity(toParticles * glm::vec4(anyDirection(place) * speed.any(), 0));
    const Color color = Random::ofThisThread().oneOf(colors_);
    particles_.push_back({.position = start,
                          .velocity = velocity,
                          .age = 0,
                          .lifetime = lifetime.any(),
                          .size = size.any(),
                          .turn = glm::radians(angle_.any()),
                          .spin = glm::radians(spin_.any()),
                          .bow = bow_.any(),
                          .color = color});
}

glm::vec3 ParticleEmitter::anyPlace() const {
    // `extent_` is the full size, while the random numbers below reach from the middle to the
    // edge.
    const glm::vec3 half = extent_ / 2.f;
    switch (shape_) {
        case EmitterShape::Point: return glm::vec3(0);
        case EmitterShape::Box: return half * glm::vec3(anyBetween(-1, 1), anyBetween(-1, 1), anyBetween(-1, 1));
        case EmitterShape::Sphere: return half * anyPointInBall();
        case EmitterShape::Disc: {
            // The root spreads the points evenly over the area. Half the radius encloses a quarter
            // of the disc, and 0.25 gives just 0.5.
            const float angle = anyBetween(0, glm::two_pi<float>()), out = std::sqrt(anyBetween(0, 1));
            return half * glm::vec3(std::cos(angle), std::sin(angle), 0) * out;
        }
    }
    return glm::vec3(0);
}

glm::vec3 ParticleEmitter::anyDirection(const glm::vec3& place) const {
    glm::vec3 direction = direction_;
    // A particle born in the very middle has no way outwards, so it gets a random one.
    if (goesOutwards_) direction = place == glm::vec3(0) ? anyPointInBall() : place;
    // On a screen nothing comes out of it.
    if (screen()) {
        const float angle = std::atan2(direction.y, direction.x) + glm::radians(anyBetween(-spread_, spread_));
        return {std::cos(angle), std::sin(angle), 0};
    }
    direction = direction == glm::vec3(0) ? glm::vec3(0, 1, 0) : glm::normalize(direction);
    // Beyond 180 degrees the cosine rises again and the cone would get narrower.
    return spread_ > 0 ? anyWithin(glm::radians(std::min(spread_, 180.f)), direction) : direction;
}

// ---- Life ----

void ParticleEmitter::lateStep() {
    const auto seconds = static_cast<float>(Clock::get().delta());
    // While the clock stands still nothing moves, and a head start waits.
    if (seconds <= 0) return;
    if (isFlight_) followFlight();
    // Lives through the head start in strides, so that its particles differ in age as if they had
    // been emitted all along. The last stride is a whole one too: 0.5 seconds take three strides,
    // 0.6 seconds in all.
    for (constexpr float stride = 0.2f; secondsBehind_ > 0; secondsBehind_ -= stride) liveFor(stride);
    liveFor(seconds);
}

void ParticleEmitter::liveFor(float seconds) {
    // Moving comes first, so that newborn particles are shown at age 0 where they were born.
    moveOn(seconds);
    emitFor(seconds);
}

void ParticleEmitter::moveOn(float seconds) {
    const bool isLocal = isAttached_ && !isFlight_;
    // For attached particles `show` applies the object's scale to the whole position; applying it
    // here too would count it twice.
    const glm::vec3 pull = (isLocal ? pull_ : pull_ * scale()) * seconds;
    std::erase_if(particles_, [&](Flying& particle) {
        particle.age += seconds;
        // Removing them here keeps age divided by lifetime below 1 for the curves and for `show`.
        if (particle.age >= particle.lifetime) return true;
        particle.velocity += pull;
        // The curve slows or speeds only the distance covered in this step. The velocity itself
        // stays whole and goes on gathering the pull.
        particle.position += particle.velocity * (speedOverLife_.at(particle.age / particle.lifetime) * seconds);
        particle.turn += particle.spin * seconds;
        return false;
    });
}

void ParticleEmitter::show(RenderList& list) {
    const Canvas* canvas = screen();
    if (particles_.empty() || (canvas && !canvas->isRunning())) return;
    const glm::mat4& toWorld = object().toWorld();
    const float unit = scale();
    const glm::vec3 way = wayEnd_ - wayBegin_;
    // The way turned by a quarter, and as long as the way, so `bow` is a share of its length: on a
    // way of 10, a bow of 0.5 leads 5 aside at half of the life.
    const glm::vec3 sideways(-way.y, way.x, 0);

    shown_.clear();
    glm::vec3 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    float largest = 0;
    for (const Flying& particle : particles_) {
        const float life = particle.age / particle.lifetime;
        glm::vec3 place = particle.position;
        // The offset from birth and speed fades out with `1 - life` and the bow's sine returns to
        // 0, so all particles meet at `wayEnd_`. As the way is applied only here, they follow ends
        // that move.
        if (isFlight_)
            place = wayBegin_ + way * glm::smoothstep(0.f, 1.f, life) + place * (1 - life) +
                    sideways * (particle.bow * std::sin(life * glm::pi<float>()));
        else if (isAttached_)
            place = glm::vec3(toWorld * glm::vec4(place, 1));
        const float extent = particle.size * unit * sizeOverLife_.at(life);
        shown_.push_back({place, extent, particle.turn, particle.color * colorOverLife_.at(life)});
        low = glm::min(low, place);
        high = glm::max(high, place);
        largest = std::max(largest, extent);
    }
    // The list gets a pointer to `shown_`, so it must be drawn before the next `show` refills it.
    // The radius reaches past the outermost middles by the largest particle: corners at (0, 0, 0)
    // and (6, 8, 0) with a largest extent of 1 give 6.
    list.clouds.push_back({.particles = &shown_,
                           .picture = texture_ ? std::string_view() : picture_,
                           .texture = texture_.get(),
                           .glow = glow_,
                           .position = (low + high) / 2.f,
                           .radius = glm::distance(low, high) / 2 + largest,
                           .layer = object().layer,
                           .order = order,
                           .screenOrder = canvas ? std::optional(canvas->sortOrder()) : std::nullopt});
}

}  // namespace engine

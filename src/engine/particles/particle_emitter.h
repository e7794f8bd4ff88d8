#pragma once

#include "engine/particles/curve.h"
#include "engine/render/visual.h"

#include <glm/vec3.hpp>

#include <memory>
#include <string>
#include <vector>

namespace engine {

class Canvas;

/// Numbers that are drawn anew for each particle. Scene files write `[low, high]`, or one number.
struct Range {
    float low = 0, high = 0;

    float any() const;
};

/// Where particles start, in a place of the emitter's `extent`.
NAMED_ENUM(EmitterShape, Point, Box, Disc, Sphere)

/// Particles that come at once.
struct Burst {
    /// Seconds after the start of a round.
    float at = 0;
    int count = 10;

    DESCRIBE(at, count)
};

/// Throws out small pictures that live for a while, such as sparks, bubbles and coins:
/// ```
/// "ParticleEmitter": {"picture": "⭐", "rate": 0, "bursts": {"count": 12}, "loop": false, "outwards": true,
///                     "lifetime": [0.4, 0.7], "speed": [2, 3], "size": 0.3, "sizeOverLife": [1, 1, 0]}
/// ```
/// It stands anywhere: in the world, where its units are those of its object, or on a canvas of the screen, where the
/// particles lie over the canvas and its units are the canvas's. It starts by itself each time it is switched on.
/// Emitters below its object are parts of the same effect.
///
/// Looks
/// - `picture`: an emoji or an image file; without it, soft dots.
/// - `colors`: each particle takes one of these. `glow`: 0 covers what lies behind, 1 only adds light to it.
/// - `size`, and `angle` and `spin` in degrees (a second), against the clock.
/// - `order`: as in a `Cutout`; particles lie over the flat things of their order.
///
/// Birth
/// - `rate` a second, and `bursts`, over rounds of `duration` seconds; `loop`: on, unless switched off.
/// - `headStart`: seconds for which it has been going on when it starts, such as snow that falls all day.
/// - `shape`, of the size `extent`, around the object.
/// - `direction`, and `spread` in degrees around it; or `outwards` from the middle of the shape.
/// - `most`: particles at one time.
///
/// Life
/// - `lifetime` in seconds, `speed`, and `pull`: how it changes a second, such as `[0, -9.8, 0]`.
/// - `sizeOverLife`, `colorOverLife`, `speedOverLife`: curves that multiply; see `Curve`.
/// - `attached`: the particles move along with the object.
///
/// Flight
/// - `target`: an object, in the world or on a screen, that every particle reaches at the end of its life. `bow`: how
///   far it swings out to a side, in lengths of the way.
class ParticleEmitter : public Visual {
public:
    void describe(Fields& fields) override;
    void created() override;
    void enabled() override;
    void disabled() override;
    void lateStep() override;
    void show(RenderList& list) override;

    /// Starts a first round.
    void emit();
    /// No more particles come, here and from the emitters below; those that are out live on, unless it `clearsOnStop`.
    void stop();
    void clear() { particles_.clear(); }
    /// Throws out so many particles at once.
    void burst(int count);
    bool isEmitting() const { return isEmitting_; }
    /// It emits or has particles out, or an emitter below does.
    bool isAlive() const;
    int particleCount() const { return static_cast<int>(particles_.size()); }

    /// The particles fly from one object to another, wherever the two go, in the world or on a screen, until the
    /// emitter is switched off.
    void fly(Ref<SceneObject> origin, Ref<SceneObject> target);
    /// Where something is for the particles: in the world, or for an emitter on the screen in pixels.
    glm::vec3 placeOf(SceneObject& object) const;

    bool clearsOnStop = false;
    float rate = 10;
    Range lifetime{1, 1}, speed{1, 1}, size{0.2f, 0.2f};
    int order = 0;

private:
    struct Flying {
        /// In the world, or with `attached` in the object's coordinates; in flight, from the place on the way.
        glm::vec3 position, velocity;
        float age, lifetime, size, turn, spin;
        /// How far it swings out to a side, in lengths of the way.
        float bow;
        Color color;
    };

    void liveFor(float seconds);
    void moveOn(float seconds);
    void emitFor(float seconds);
    /// Emits what falls into a part of the round.
    void emitBetween(float from, float to);
    void add();
    glm::vec3 anyPlace() const;
    glm::vec3 anyDirection(const glm::vec3& place) const;
    /// Goes back to the flight that the scene file gives by `target`, if any.
    void returnToOwnFlight();
    void followFlight();
    /// The screen canvas on which it stands, if any.
    const Canvas* screen() const;
    float scale() const;

    // As the scene file has it
    std::string picture_;
    std::shared_ptr<Texture> texture_;
    std::vector<Color> colors_{Color::white()};
    float glow_ = 0;
    Range angle_, spin_;
    std::vector<Burst> bursts_;
    float duration_ = 1, headStart_ = 0;
    bool loops_ = true, startsItself_ = true;
    EmitterShape shape_ = EmitterShape::Point;
    glm::vec3 extent_{1}, direction_{0, 1, 0}, pull_{0};
    float spread_ = 0;
    bool goesOutwards_ = false, isAttached_ = false;
    int most_ = 1000;
    Curve<float> sizeOverLife_{1.f}, speedOverLife_{1.f};
    Curve<Color> colorOverLife_{Color::white()};
    Ref<SceneObject> target_;
    Range bow_;

    // As it is
    std::vector<Flying> particles_;
    std::vector<Particle> shown_;
    bool isEmitting_ = false, isFlight_ = false;
    float time_ = 0, due_ = 0;
    /// What is left of the head start.
    float secondsBehind_ = 0;
    Ref<SceneObject> origin_, end_;
    /// Where the flight begins and ends in this frame.
    glm::vec3 wayBegin_{0}, wayEnd_{0};
};

template <>
struct FieldCodec<Range> {
    static void read(const Json& json, Range& value, FieldContext& context);
    static void copy(const Range& from, Range& to, const Copies&) { to = from; }
};

}  // namespace engine

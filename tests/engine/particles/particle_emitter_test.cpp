/*
 * Builds emitters from templates written on the spot, plays them in frames of 0.05 s and checks
 * the number, place, size and colour of their particles. The counts come from the emitter, the
 * rest from the cloud it adds to a render list. Tolerances allow for about one frame, since
 * particles are born at frames.
 */
#include "engine/particles/particle_emitter.h"

#include "engine/render/camera.h"
#include "engine/ui/canvas.h"
#include "tests/engine/scene/world_fixture.h"

using namespace engine;

namespace {

class ParticleEmitterTest : public WorldTest {
protected:
    ParticleEmitter& add(const std::string& fields, SceneObject* parent = nullptr) {
        write("templates/Effect.json", R"({"ParticleEmitter": {)" + fields + "}}");
        // Each call overwrites the same template, so what was read before has to be forgotten, or
        // instantiate could build the previous effect.
        files.forget();
        return world.instantiate("Effect", parent).require<ParticleEmitter>();
    }
    std::vector<Particle> shown(ParticleEmitter& emitter) {
        RenderList list;
        emitter.show(list);
        return list.clouds.empty() ? std::vector<Particle>() : *list.clouds.front().particles;
    }
    void play(double seconds) {
        // The 0.01 takes up rounding in the summed time: play(0.25) is five frames, not sometimes
        // six.
        for (double time = 0; time < seconds - 0.01; time += 0.05) frame(0.05);
    }
};

TEST_F(ParticleEmitterTest, RoundsBringTheirBurstsAndTheirRate) {
    // With a lifetime of 100 none die, so the counts add up. By 1.25 s there were bursts of 3 and
    // 4, then 3 again from the next round, and 1.25 * 20 = 25 from the rate.
    ParticleEmitter& rounds = add(R"("rate": 20, "bursts": [{"count": 3}, {"at": 0.5, "count": 4}], "lifetime": 100)");
    play(0.25);
    EXPECT_NEAR(rounds.particleCount(), 3 + 5, 1);
    play(0.5);
    EXPECT_NEAR(rounds.particleCount(), 7 + 15, 1);
    play(0.5);
    EXPECT_NEAR(rounds.particleCount(), 10 + 25, 1);
    rounds.stop();
    play(0.5);
    EXPECT_NEAR(rounds.particleCount(), 10 + 25, 1);

    // The burst of nine is cut to the most allowed, five. At 1.2 s the round is over but the
    // particles live on; at 1.7 s, past their lifetime of 1.5, they are gone.
    ParticleEmitter& once = add(R"("rate": 0, "bursts": {"count": 9}, "loop": false, "lifetime": 1.5, "most": 5)");
    play(1.2);
    EXPECT_EQ(once.particleCount(), 5);
    EXPECT_FALSE(once.isEmitting());
    EXPECT_TRUE(once.isAlive());
    play(0.5);
    EXPECT_FALSE(once.isAlive());
    once.object().setActive(false);
    once.object().setActive(true);
    play(0.1);
    EXPECT_EQ(once.particleCount(), 5) << "it starts anew";
}

TEST_F(ParticleEmitterTest, AHeadStartHasParticlesOnTheirWayAtOnce) {
    ParticleEmitter& snow = add(R"("rate": 10, "headStart": 4, "lifetime": 10, "speed": 1, "direction": [0, -1, 0])");
    for (int time = 0; time < 2; ++time) {
        frame(0.05);
        // Four seconds at ten a second are there after the first frame. The front one is the
        // oldest and has fallen about 4 at speed 1. The second pass shows that switching on again
        // repeats the head start.
        EXPECT_NEAR(snow.particleCount(), 40, 2);
        EXPECT_NEAR(shown(snow).front().position.y, -4, 0.3);
        snow.object().setActive(false);
        snow.object().setActive(true);
    }
}

TEST_F(ParticleEmitterTest, ParticlesChangeOverTheirLife) {
    ParticleEmitter& emitter =
        add(R"("rate": 0, "bursts": {"count": 1}, "loop": false, "lifetime": 1, "speed": 2, "direction": [1, 0, 0],
               "size": 3, "sizeOverLife": [0, 1], "colorOverLife": ["#fff", "#fff0"],
               "speedOverLife": [{"value": 1}, {"at": 0.5, "value": 1}, {"at": 0.501, "value": 0}])");
    emitter.object().setLocalScale(glm::vec3(2));
    play(0.55);
    ASSERT_EQ(shown(emitter).size(), 1u);
    // Eleven frames were played, but the particle is born in the first and is 0.5 old, half its
    // life. The object's scale doubles both way and size: 2 * 2 * 0.5 = 2 and 3 * 2 * 0.5 = 3.
    Particle particle = shown(emitter).front();
    EXPECT_NEAR(particle.position.x, 2, 0.21);
    EXPECT_NEAR(particle.size, 3 * 2 * 0.5, 0.01);
    EXPECT_NEAR(particle.color.a, 0.5, 0.01);
    const float reached = particle.position.x;
    play(0.4);
    particle = shown(emitter).front();
    EXPECT_NEAR(particle.position.x, reached, 0.1) << "the speed has gone";
    EXPECT_NEAR(particle.size, 3 * 2 * 0.9, 0.01);
}

/// From a room to a counter on the screen, both of which move.
TEST_F(ParticleEmitterTest, FlightsReachTheirTargetInTheWorldAndOnTheScreen) {
    SceneObject& eye = root.addChild("Eye");
    eye.tag = "MainCamera";
    eye.setLocalPosition({0, 0, -10});
    auto& camera = eye.add<Camera>();
    SceneObject& room = root.addChild("Room");
    SceneObject& canvas = root.addChild("Canvas");
    canvas.add<Canvas>();
    SceneObject& counter = canvas.addChild("Counter");
    counter.add<Place>().setSize({100, 50});

    const char* flight = R"("rate": 0, "bursts": {"count": 5}, "loop": false, "lifetime": 1, "speed": 0, "bow": 0.2)";
    ParticleEmitter& inWorld = add(flight, &room);
    ParticleEmitter& onScreen = add(flight, &canvas);
    for (ParticleEmitter* emitter : {&inWorld, &onScreen}) emitter->fly(&room, &counter);
    play(0.05);
    // Both ends move after the flight has begun, so the particles must follow them and not the
    // places they left from.
    room.setPosition({2, 1, 0});
    counter.require<Place>().setPosition({300, 200});
    // The counter lies 300 and 200 from the middle of the screen at 640, 360.
    const glm::vec2 start(camera.worldToScreen(room.position())), end(940, 560);
    play(0.05);
    for (const Particle& particle : shown(onScreen)) EXPECT_LT(glm::distance(glm::vec2(particle.position), start), 60);
    // One second has been played in all. The particles are a frame younger than that, so they are
    // still alive and nearly there.
    play(0.9);
    ASSERT_EQ(shown(onScreen).size(), 5u);
    for (const Particle& particle : shown(onScreen)) EXPECT_LT(glm::distance(glm::vec2(particle.position), end), 60);
    for (const Particle& particle : shown(inWorld))
        EXPECT_LT(glm::distance(glm::vec2(camera.worldToScreen(particle.position)), end), 60);

    inWorld.clearsOnStop = true;
    // No frame follows: the particles must be gone as soon as stop returns.
    inWorld.stop();
    EXPECT_FALSE(inWorld.isAlive());

    inWorld.object().setActive(false);
    inWorld.object().setActive(true);
    play(0.9);
    // Without a flight, particles of speed 0 stay where they are born, at the room that is the
    // emitter's parent.
    for (const Particle& particle : shown(inWorld))
        EXPECT_EQ(particle.position, room.position()) << "the next use has a way of its own";
}

}  // namespace

/*
 * Plays blood effects through the managers and counts the active children of one pool object,
 * which is how a test sees whether an effect is in use. A play takes an inactive child of the pool
 * or clones one when none is left, and the effect becomes inactive again when its time is over or
 * it is stored. Time moves only through the frames that a test runs, so checks stand on either
 * side of an effect's end.
 */
#include "game/ui/effects/vfx.h"
#include "engine/base/log.h"
#include "engine/particles/particle_emitter.h"
#include "engine/render/mesh_renderer.h"
#include "game/ui/effects/vfx_manager.h"
#include "game/ui/effects/vfx_pool_manager.h"
#include "tests/engine/scene/world_fixture.h"

using namespace game;

namespace {

/// A scene with two effects of blood ready, each of which lasts for two seconds and half a second more.
class VfxTest : public WorldTest {
protected:
    VfxTest() {
        write("templates/Blood.json", R"({"name": "Blood", "active": false, "VFX": {"vfxId": "Blood", "particles": "."},
            "ParticleEmitter": {"rate": 100, "lifetime": 0.5}})");
        for (int i = 0; i < 2; ++i) world.instantiate("Blood", &pool);
        // Comes after the pool is filled, so that the manager finds both effects in it. The
        // members below already exist here, since they are initialised before this body runs.
        manager.InitForScene(&pool);
    }
    void play(bool onlyOne = false) { manager.PlayWorldVFX(VFXId::Blood, {1, 2, 3}, nullptr, false, onlyOne); }
    int shown() {
        return static_cast<int>(
            std::ranges::count_if(pool.children(), [](const auto& effect) { return effect->isActive(); }));
    }
    void pass(double seconds) {
        // Runs whole frames of a tenth of a second and rounds up: pass(0.25) runs three.
        for (double passed = 0; passed < seconds; passed += 0.1) frame(0.1);
    }

    SceneObject& pool = root.addChild("Pool");
    VFXManager& manager = root.add<VFXManager>();
    VFXPoolManager& pools = root.add<VFXPoolManager>();
};

TEST_F(VfxTest, AReflectionSlidesWithItsPlaceOnTheScreen) {
    write("templates/Pane.json", R"({"name": "Scene", "children": [
        {"name": "Camera", "tag": "MainCamera", "position": [0, 0, -5], "Camera": {}},
        {"name": "Pane", "MeshRenderer": {"materials": "#fff"}, "UVReflexion": {"movementScale": 0.5}}]})");
    SceneObject& pane = *world.instantiate("Pane").find("Pane");
    const auto offset = [&] {
        pass(0.2);
        return pane.require<MeshRenderer>().material().textureOffset;
    };
    // The middle lies at 0.5 of the screen, and the scale of 0.5 makes 0.25 of it.
    EXPECT_NEAR(offset().x, 0.25, 0.001) << "in the middle";
    pane.setLocalPosition({1, 0, 0});
    EXPECT_GT(offset().x, 0.26);
    EXPECT_NEAR(offset().y, 0.25, 0.001);
}

TEST_F(VfxTest, AnEffectGoesBackWhenItsLastParticleHasGone) {
    play();
    pass(2.2);
    EXPECT_FALSE(manager.IsAnyVFXParticleAlive());
    EXPECT_EQ(shown(), 1);
    // At 2.2 seconds no particle lives but the object is still active. At 2.8 it has gone back.
    pass(0.6);
    EXPECT_EQ(shown(), 0);
}

TEST_F(VfxTest, WhatIsMissingIsCopiedAndStays) {
    log::clear();
    for (int i = 0; i < 3; ++i) play();
    EXPECT_TRUE(log::contains("Not enough instances of Blood, cloning a new instance."));
    EXPECT_EQ(shown(), 3);
    pass(3);
    EXPECT_EQ(shown(), 0);
    log::clear();
    // The clone of the first round has stayed in the pool, so three plays now find three effects.
    for (int i = 0; i < 3; ++i) play();
    EXPECT_FALSE(log::contains("cloning"));
    manager.PlayWorldVFX(VFXId::ToolSuction, {}, nullptr, false, false);
    EXPECT_TRUE(log::contains("couldnt create instance of ToolSuction"));
}

TEST_F(VfxTest, ASingleEffectMovesUntilItIsStopped) {
    play(true);
    play(true);
    EXPECT_EQ(shown(), 1);
    manager.StopAllActiveVFX();
    play(true);
    // The stopped effect is still shown while it fades, so this play takes the second one instead
    // of moving the first. StoreAll then takes both back without a frame passing.
    EXPECT_EQ(shown(), 2);
    manager.StoreAll();
    EXPECT_EQ(shown(), 0);
    play(true);
    EXPECT_EQ(shown(), 1);
}

TEST_F(VfxTest, AFlightEndsWithItsTarget) {
    SceneObject& counter = root.addChild("Counter");
    manager.PlayUIVfx(VFXId::Blood, root, &counter, false);
    pass(0.5);
    EXPECT_TRUE(manager.IsAnyVFXParticleAlive());
    counter.destroy();
    pass(0.3);
    EXPECT_FALSE(manager.IsAnyVFXParticleAlive());
}

}  // namespace

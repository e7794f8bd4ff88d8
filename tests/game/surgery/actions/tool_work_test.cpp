/*
 * Drives the tools of an operation with simulated finger strokes on a small made-up patient and
 * checks when each action counts as good, wrong or finished. The fixture writes the mesh, pictures
 * and templates; begin() then builds an op-block from JSON, and stroke() and pass() move finger
 * and time frame by frame. The controller reports to a fake stage, whose lives, notes, ratio and
 * readiness the tests read. Tool and block size are plain members to be set by the test, the size
 * before begin() and the tool before the stroke. A second fixture adds a tray and a seed to pick,
 * and the last tests exercise the guides on their own.
 */
#include "engine/audio/audio_output.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_file.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/ui/place.h"
#include "game/missions/story/mission_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"
#include "tests/game/profile/profile_fixture.h"
#include "tests/game/surgery/fake_stage.h"

#include <fstream>

using namespace game;
using Tool = OperationToolEntries;

namespace {

/// Done with the first press.
struct OneTap : OperationActionBase {
    // Ends the action from inside its own press, so the controller must be able to move on to the
    // next step while it is still handing out this one.
    void onPress(glm::vec2) override { _opActionController->endOpAction(); }
};
// Makes the type known by name, so that a template can ask for "OneTap".
const Registered<OneTap> registered;

/// A patient two metres wide and high, 21 x 21 vertices, seen from the front: a metre is 360 pixels, and the middle is
/// at (640, 360). In its second shape the vertices near the middle line stand 0.1 higher, or all stand 0.2 to the
/// right.
class ToolWork : public ProfileTest {
protected:
    ToolWork() {
        MeshFile skin;
        skin.submeshes.resize(1);
        skin.shapes.resize(3);
        const char* const names[] = {"closed", "open", "pulled"};
        for (int i = 0; i < 3; ++i) skin.shapes[i].name = names[i];
        for (std::uint32_t row = 0; row <= 20; ++row)
            for (std::uint32_t column = 0; column <= 20; ++column) {
                // The vertices stand 0.1 apart from -1 to 1; row 10 and column 10 meet in the
                // middle.
                const glm::vec3 at(column * 0.1f - 1, row * 0.1f - 1, 0);
                skin.shapes[0].vertices.push_back(at);
                // Row 10 is the line y = 0, and columns 6 to 14 reach from x = -0.4 to 0.4. These
                // nine vertices rise by 0.02 in the open shape, and the others stay.
                const bool isInCut = row == 10 && column > 5 && column < 15;
                skin.shapes[1].vertices.push_back(at + glm::vec3(0, isInCut ? 0.02f : 0, 0));
                skin.shapes[2].vertices.push_back(at + glm::vec3(0.2f, 0, 0));
                // Maps -1 to 1 onto 0 to 1, so one metre is half the picture: x = -0.5 lies at
                // 0.25.
                skin.uvs.push_back(glm::vec2(at) / 2.f + 0.5f);
                // Each vertex closes the square to its lower left, and the first row and column
                // have none.
                if (row == 0 || column == 0) continue;
                const std::uint32_t i = row * 21 + column;
                // Two triangles for the square: with 21 vertices in a row, i - 21 is the one below
                // and i - 22 the one below and to the left. The three shapes share these corners,
                // which is why they must list their vertices in the same order.
                for (const std::uint32_t corner : {i - 22, i - 1, i, i - 22, i, i - 21})
                    skin.submeshes[0].push_back(corner);
            }
        // The normals look towards the camera, which stands at z = -5.
        for (auto& shape : skin.shapes) shape.normals.assign(shape.vertices.size(), {0, 0, -1});
        write("meshes/skin.mesh", skin.toFile());
        savePicture("skin", 100, {200, 200, 200, 255});
        savePicture("cream", 100, {0, 255, 0, 255});
        savePicture("brush", 20, {255, 255, 255, 255});
        // One Mark stands in for nearly all the parts that the guides need. Just the dashes around
        // the tumour have objects of their own, because a test has to tell them apart.
        write("templates/Guides.json", R"({"name": "Guides", "children": [{"name": "Mark", "Place": {}},
                {"name": "Above", "Place": {}}, {"name": "Below", "Place": {}}],
            "WoundHelpersLogic": {"tumor": "Mark", "tumorDashes": ["Above", "Below"], "cutLine": "Mark", "cutRightBorder": "Mark", "cutLeftBorder": "Mark",
                "antisepticArea": "Mark", "stitches": ["Mark", "Mark", "Mark"], "drag": ["Mark"]}})");
        root.add<MissionManager>();
        root.add<AudioManager>();
        root.add<VFXManager>();
        stage.guides = world.instantiate("Guides").component<WoundHelpersLogic>();
        stage.line = &root.addChild("Thread").add<LineRenderer>();
    }

    void savePicture(const std::string& name, int size, Rgba8 color) {
        Texture picture(size, size);
        std::ranges::fill(picture.edit(), color);
        write("pictures/" + name + ".png", "");
        picture.savePng(folder() / ("pictures/" + name + ".png"));
    }

    /// Begins an op-block with these actions, which lie on objects of their own.
    void begin(const std::string& actions, const std::string& steps, const std::string& more = "") {
        // The given actions become children beside the fixed ones, so they reach these by paths
        // such as ../Skin. The steps fill the controller's list in their order, and more adds
        // further fields to the controller. Open and Pulled are inactive, as they only lend their
        // shapes.
        write("templates/Work.json", R"({"name": "Work", "OperationActionController": {"mainCamera": "Camera",
            "operationActionsConfig": [)" +
                                         steps + "]" + (more.empty() ? "" : ", " + more) + R"(}, "children": [
            {"name": "Camera", "position": [0, 0, -5], "Camera": {"isOrthographic": true, "orthographicSize": 1}},
            {"name": "Skin", "MeshRenderer": {"mesh": "meshes/skin.mesh:closed",
                "materials": {"texture": "pictures/skin.png"}}, "MeshCollider": {}},
            {"name": "Open", "active": false, "MeshRenderer": {"mesh": "meshes/skin.mesh:open"}},
            {"name": "Pulled", "active": false, "MeshRenderer": {"mesh": "meshes/skin.mesh:pulled"}},
            {"name": "Left", "position": [-0.5, 0, 0], "OperationAreaHelper": {"areaSize": 0.25}},
            {"name": "Right", "position": [0.5, 0, 0], "OperationAreaHelper": {"areaSize": 0.25}},
            )" + actions + "]}");
        // The template has just been written anew, so anything remembered of the files is dropped
        // before it is instantiated.
        files.forget();
        SceneObject& made = world.instantiate("Work");
        // The size is set before the actions awake, so that they start out in a block that already
        // has its final scale.
        made.setLocalScale(glm::vec3(opBlockSize));
        work = made.component<OperationActionController>();
        // The stage has its camera before the controller gets the stage, and the actions awake
        // last, when both are in place.
        stage.camera = work->mainCamera;
        work->registerStage(stage);
        work->AwakeActions();
        frame(dt);
    }

    // The left area at (-0.5, 0) comes out at (460, 360). A larger y in metres is also a larger
    // one in pixels.
    static glm::vec2 pixel(glm::vec2 metres) { return metres * 360.f + glm::vec2(640, 360); }

    // Follows the finger at frames + 1 points, both ends included, with one frame of time after
    // each: the usual 20 take 21/60 of a second. The count must be at least 1, because the
    // position is i / frames. Three more frames run after the release, so that its effects show.
    void stroke(glm::vec2 from, glm::vec2 to, int frames = 20) {
        work->onPress(pixel(from));
        for (int i = 0; i <= frames; ++i) {
            work->followFinger(pixel(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames))));
            frame(dt);
        }
        work->onRelease();
        for (int i = 0; i < 3; ++i) frame(dt);
    }
    // Runs whole frames until the time is reached, so it can be slightly longer than asked but not
    // shorter.
    void pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += dt) frame(dt);
    }

    static constexpr float dt = 1 / 60.f;
    /// Operations have another size on very wide screens.
    float opBlockSize = 1;
    // Made before the constructor's body runs, so there is an output when the AudioManager is
    // added.
    AudioOutput audio{AudioOutput::Device::Offscreen};
    FakeStage& stage = root.addChild("Stage").add<FakeStage>();
    Ref<OperationActionController> work;
};

TEST_F(ToolWork, StepsRunOneAfterTheOther) {
    begin(R"({"name": "A", "OneTap": {}}, {"name": "B", "OneTap": {}})",
          R"({"opActionConfig": "A", "startMessage": "begin A", "endMessage": "end A"},
             {"opActionConfig": "B", "startMessage": "begin B", "endMessage": "end B"})");
    work->onPress({});
    // The next step begins before the end of the former one is reported.
    EXPECT_EQ(stage.notes, (std::vector<std::string>{"2 steps", "begin A", "begin B", "end A"}));
    // During a quick-time event the last step doesn't make the stage ready by itself; that waits
    // for the part's animation to be started.
    stage.isOnQte = true;
    stage.notes.clear();
    work->onPress({});
    EXPECT_FALSE(stage.isReady);
    work->startPartAnimation();
    EXPECT_TRUE(stage.isReady);
    EXPECT_EQ(stage.notes, (std::vector<std::string>{"clock stops", "end B"}));
}

TEST_F(ToolWork, TheScalpelOpensAllPlaces) {
    begin(R"({"name": "Cut", "OperationBlendCut": {"myMeshFilter": "../Skin", "startMeshFilter": "../Skin",
              "targetMeshFilter": "../Open", "cutTexture": "pictures/cream.png", "brush": "pictures/brush.png",
              "cutDefinitions": [{"cutArea": "../Left"}, {}]}})",
          R"({"opActionConfig": "Cut"})");
    // The wrong tool on the right place costs a life, even with a stroke that doesn't move.
    stage.tool = Tool::LASER;
    stroke({-0.5f, 0}, {-0.5f, 0}, 1);
    EXPECT_LT(stage.lives, 3);
    stage.tool = Tool::SCALPEL;
    // Runs across the left area, whose middle is at -0.5, and finishes the first of the two cuts.
    // The second has no area of its own, and the stroke after this one finishes it.
    stroke({-0.8f, 0}, {-0.2f, 0}, 60);
    EXPECT_EQ(stage.good, 1);
    stroke({-0.2f, 0}, {0.6f, 0}, 60);
    EXPECT_EQ(stage.good, 2);
    EXPECT_FALSE(stage.isReady);
    // Both cuts count at once, but the action takes some time before it reports its end.
    pass(1.5f);
    EXPECT_TRUE(stage.isReady);
}

TEST_F(ToolWork, StitchesGoAcross) {
    // Start and target are the reverse of the scalpel's: the skin begins open and is blended back
    // to the closed shape.
    begin(R"({"name": "Stitch", "OperationBlendStitch": {"myMeshFilter": "../Skin", "startMeshFilter": "../Open",
              "targetMeshFilter": "../Skin", "brushSize": 0.6, "brushSolidSize": 0.3,
              "helperObjects": ["../Left", "../Right"], "visualHelpersCount": 3}})",
          R"({"opActionConfig": "Stitch"})");
    stage.tool = Tool::NEEDLE_THREAD;
    stage.isResting = true;
    // Ends 0.1 above the cut and never crosses it, so it would be a miss if the stage weren't
    // resting.
    stroke({0, 0.2f}, {0, 0.1f});
    EXPECT_EQ(stage.lives, 3) << "a pause in the middle of a stitch";
    stage.isResting = false;
    const struct {
        glm::vec2 from, to;
        int lives;
    } misses[] = {{{0, 0.5f}, {0, 0}, 2}, {{-0.3f, 0.02f}, {0.3f, -0.02f}, 1}, {{0, 0.1f}, {0.1f, 0.1f}, 0}};
    // The first miss ends on the cut without passing it, the second runs 0.6 along it and just
    // 0.04 across, and the third stays 0.1 above it. Each costs one of the three lives.
    for (const auto& miss : misses) {
        stroke(miss.from, miss.to);
        EXPECT_EQ(stage.lives, miss.lives);
    }
    // Straight across the cut from 0.15 above to 0.15 below. It closes the left part, which shows
    // in the ratio but isn't enough to finish.
    stroke({-0.3f, 0.15f}, {-0.3f, -0.15f});
    EXPECT_GT(stage.ratio, 0);
    EXPECT_FALSE(stage.isReady);
    stroke({0.3f, 0.15f}, {0.3f, -0.15f});
    EXPECT_TRUE(stage.isReady) << "closed far enough, though a mark has no thread";
    // The misses had used up the three lives, and the good stitches neither took nor gave back
    // any.
    EXPECT_EQ(stage.lives, 0);
}

TEST_F(ToolWork, PullsSpringBackUnlessNearlyDone) {
    begin(R"({"name": "Pull", "OperationBlendDeform": {"myMeshFilter": "../Skin", "startMeshFilter": "../Skin",
              "deformDefinitions": {"targetMeshFilter": "../Pulled", "startPoint": "../Left", "targetPoint": "../Right"}}})",
          R"({"opActionConfig": "Pull"})");
    stage.tool = Tool::FORCEPS;
    MeshRenderer& skin = work->object().find("Skin")->require<MeshRenderer>();
    // The first vertex stands at x = -1 in the closed shape, so adding 1 gives how far the skin is
    // pulled; the pulled shape has it at 0.2.
    const auto shift = [&] { return skin.mesh().vertices()[0].x + 1; };
    // Half of the way from Left to Right gives half of the pull, 0.1. Let go there, the skin
    // returns to its first shape within 0.6 seconds.
    stroke({-0.5f, 0}, {0, 0});
    EXPECT_NEAR(shift(), 0.1f, 0.02f);
    pass(0.6f);
    EXPECT_NEAR(shift(), 0, 1e-4f);
    // Goes 0.95 of the one metre and drifts 0.1 off the straight line. That is near enough, and
    // the skin moves on to the full 0.2 by itself.
    stroke({-0.5f, 0}, {0.45f, 0.1f});
    pass(0.2f);
    EXPECT_TRUE(stage.isReady);
    EXPECT_NEAR(shift(), 0.2f, 1e-4f);
}

TEST_F(ToolWork, OneLongPullGoesOnWithTheNextStep) {
    // Middle has no position of its own and so lies at the origin, where the first pull ends and
    // the second begins.
    begin(R"({"name": "Middle"},
             {"name": "Pull", "OperationBlendDeform": {"myMeshFilter": "../Skin", "startMeshFilter": "../Skin",
              "deformDefinitions": {"targetMeshFilter": "../Pulled", "startPoint": "../Left", "targetPoint": "../Middle"}}},
             {"name": "Next", "OperationBlendDeform": {"myMeshFilter": "../Skin", "startMeshFilter": "../Pulled",
              "deformDefinitions": {"targetMeshFilter": "../Open", "startPoint": "../Middle", "targetPoint": "../Right"}}})",
          R"({"opActionConfig": "Pull"}, {"opActionConfig": "Next"})");
    stage.tool = Tool::FORCEPS;
    // Seven steps of 1/7 metre: the finger jumps from about -0.07 to 0.07 and is never exactly at
    // Middle. The second pull must take over without a new press.
    stroke({-0.5f, 0}, {0.5f, 0}, 7);
    EXPECT_TRUE(stage.isReady);
}

TEST_F(ToolWork, PaintCountsWhereItIsNew) {
    // The right area names no number of pixels to finish, so it goes by the default.
    begin(R"({"name": "Paint", "OperationPaint": {"myMeshFilter": "../Skin", "paintTexture2d": "pictures/cream.png",
              "brush": "pictures/brush.png", "paintDefinitions": [{"paintArea": "../Left", "pixelsCompletedToFinish": 600},
              {"paintArea": "../Right"}]}})",
          R"({"opActionConfig": "Paint"})");
    stage.tool = Tool::APPLICATOR;
    // The brush rests on one spot for 21 frames. Its 20 x 20 picture covers 400 pixels, and
    // counting them again in each frame would soon pass the 600.
    stroke({-0.5f, 0}, {-0.5f, 0});
    EXPECT_EQ(stage.good, 0);
    // A metre is 50 pixels of the picture, so 0.2 metres are 10 further rows of 20 pixels: 400 +
    // 200 reaches the 600.
    stroke({-0.5f, 0}, {-0.5f, 0.2f});
    EXPECT_EQ(stage.good, 1);
    stroke({0.5f, 0}, {0.5f, 0});
    EXPECT_TRUE(stage.isReady);
}

TEST_F(ToolWork, AQuickBrushLeavesNoGap) {
    // The stroke is 0.48 metres long, which is 24 pixels, and the brush is 20 wide, so its two
    // prints leave 4 columns between them. With these filled, 44 x 20 = 880 pixels pass the 850.
    begin(R"({"name": "Paint", "OperationPaint": {"myMeshFilter": "../Skin", "paintTexture2d": "pictures/cream.png",
              "brush": "pictures/brush.png", "paintDefinitions": [{"paintArea": "../Left", "pixelsCompletedToFinish": 850}]}})",
          R"({"opActionConfig": "Paint"})");
    stage.tool = Tool::APPLICATOR;
    // Its two ends alone are 800 pixels.
    stroke({-0.74f, 0}, {-0.26f, 0}, 1);
    EXPECT_TRUE(stage.isReady);
}

TEST_F(ToolWork, SuctionDrainsInFiveSeconds) {
    begin(R"({"name": "Suck", "OperationSuction": {"myMeshFilter": "../Skin", "endFluidPos": [0, 0, 1]}})",
          R"({"opActionConfig": "Suck"})");
    stage.tool = Tool::SUCTION;
    // Holds for 298 frames, just short of five seconds. The three frames after the release would
    // bring it to 301, so time without the finger down doesn't count.
    stroke({0, 0}, {0.2f, 0}, 297);
    EXPECT_FALSE(stage.isReady);
    EXPECT_EQ(stage.advice, "KeepHolding");
    // Four more frames are enough, because the time of the first stroke is kept.
    stroke({0, 0}, {0.2f, 0}, 3);
    EXPECT_TRUE(stage.isReady);
}

TEST_F(ToolWork, FluidSinksToItsPlaceOnAWideScreen) {
    // Has to come before begin(), which scales the block by it.
    opBlockSize = 1.25f;
    begin(R"({"name": "Suck", "OperationSuction": {"myMeshFilter": "../Skin", "endFluidPos": [0, 0, 1]}})",
          R"({"opActionConfig": "Suck"})");
    stage.tool = Tool::SUCTION;
    stroke({0, 0}, {0.2f, 0}, 300);
    ASSERT_TRUE(stage.isReady);
    // The end position is meant in the block's own measure: it is 1 as a local position, whatever
    // the scale of 1.25 makes of it in the world.
    EXPECT_NEAR(work->object().find("Skin")->localPosition().z, 1, 1e-4f);
}

/// A seed to the left of the middle, and a tray over the upper quarter of the picture.
class Picking : public ToolWork {
protected:
    // The seed lies 0.2 in front of the skin. The dish is 0.4 high around y = 0.75, so it reaches
    // from 0.55 to 0.95. Showing and hiding the tray take 0.5 seconds each, which is why the tests
    // pass 0.6 before they count on either. The action always has to be named Pick, as the single
    // step refers to it.
    void beginPicking(const std::string& action) {
        begin(
            R"({"name": "Seed", "position": [-0.5, 0, -0.2], "MeshRenderer": {"size": [0.2, 0.2, 0.2]}, "MeshCollider": {}},
                 {"name": "Tray", "Animator": {"entry": "In", "parameters": {"EnterTray": "trigger", "ExitTray": "trigger"},
                    "states": {"In": {}}},
                  "NewTrayController": {"trayCamera": "Camera", "trayAnimator": ".", "trayObject": "Dish",
                    "trayCenter": "Dish", "trayShowTime": 0.5, "trayHideTime": 0.5}, "children": [
                    {"name": "Camera", "position": [0, 0, -5], "Camera": {"isOrthographic": true, "orthographicSize": 1}},
                    {"name": "Dish", "layer": 20, "position": [0, 0.75, 0],
                     "MeshRenderer": {"size": [2, 0.4, 0.1]}, "MeshCollider": {}}]},
                 )" +
                action,
            R"({"opActionConfig": "Pick"})", R"("trayController": "Tray")");
        stage.tool = Tool::FORCEPS;
    }
};

TEST_F(Picking, OutOfThePatientOntoTheTray) {
    beginPicking(R"({"name": "Pick", "OperationPickObjectsNew": {"myMeshFilter": "../Skin",
                     "pickObjectsColliders": "../Seed"}})");
    const Ref<SceneObject> seed = work->object().find("Seed");
    // Let go over the patient and not over the tray: the seed stays about where it was dropped and
    // can be taken up again from there.
    stroke({-0.5f, 0}, {0.2f, 0});
    pass(1);
    EXPECT_FALSE(stage.isReady);
    EXPECT_NEAR(seed->position().x, 0.2f, 0.1f);
    stroke({0.2f, 0}, {0.2f, 0.75f});
    EXPECT_FALSE(stage.isReady);
    // The stage is ready only after the tray has gone, not at the moment of the drop.
    pass(0.6f);
    EXPECT_TRUE(stage.isReady);
    EXPECT_FALSE(seed->isActive());
    // The detour over the patient was no mistake.
    EXPECT_EQ(stage.lives, 3);
}

TEST_F(Picking, WhatIsDroppedAtOneSpotLiesSideBySide) {
    beginPicking(
        R"({"name": "Stone", "position": [0.5, 0, -0.2], "MeshRenderer": {"size": [0.2, 0.2, 0.2]}, "MeshCollider": {}},
                    {"name": "Pick", "OperationPickObjectsNew": {"pickObjectsColliders": ["../Seed", "../Stone"]}})");
    const Ref<SceneObject> seed = work->object().find("Seed"), stone = work->object().find("Stone");
    // Both are let go at the same point. They are 0.2 wide, so a distance above 0.19 means that
    // they hardly overlap, if at all.
    stroke({-0.5f, 0}, {0.1f, 0.75f});
    stroke({0.5f, 0}, {0.1f, 0.75f});
    pass(0.3f);
    EXPECT_GT(std::abs(seed->position().x - stone->position().x), 0.19f);
}

TEST_F(Picking, TheForcepsTakeWhatIsMeant) {
    beginPicking(
        R"({"name": "Big", "position": [-0.18, -0.12, -0.2], "MeshRenderer": {"size": [0.4, 0.2, 0.2]}, "MeshCollider": {}},
                    {"name": "Pick", "OperationPickObjectsNew": {"pickObjectsColliders": ["../Seed", "../Big"]}})");
    const Ref<SceneObject> seed = work->object().find("Seed"), big = work->object().find("Big");
    const glm::vec3 before = big->position();
    // Just below the one, and as close beside the other.
    stroke({-0.4f, -0.12f}, {-0.4f, 0.3f});
    EXPECT_EQ(big->position(), before);
    EXPECT_GT(seed->position().y, 0.3f);
}

TEST_F(Picking, LumpsLandWhereTheyAreLetGo) {
    beginPicking(R"({"name": "Pick", "OperationPickObjectsOldTumor": {"myMeshFilter": "../Skin", "useDeformation": true,
                     "pickObjectsColliders": "../Seed"}})");
    // A pull of 0.02 is too little to free the lump, and the player is told so.
    stroke({-0.5f, -0.08f}, {-0.5f, -0.06f}, 10);
    pass(1);
    EXPECT_EQ(stage.advice, "StillHolds");
    // The lump comes loose, but 0.78 metres in ten steps is too quick for it to be held up to the
    // tray.
    stroke({-0.5f, -0.08f}, {-0.5f, 0.7f}, 10);
    EXPECT_EQ(stage.advice, "") << "it doesn't any more";
    pass(2);
    EXPECT_FALSE(stage.isReady) << "it has slipped out of the quick forceps";
    // Asks where the lump has landed, since that depends on when it slipped.
    const glm::vec2 lump = work->object().find("Seed")->position();
    // From there to the tray in 201 frames, more than three seconds, slow enough to keep hold of
    // it.
    stroke(lump, {lump.x, 0.7f}, 200);
    pass(2);
    EXPECT_TRUE(stage.isReady);
}

TEST_F(Picking, FromTheTrayBackToItsPlace) {
    beginPicking(
        R"({"name": "Pick", "OperationTrayPickNew": {"hideObjects": true, "pickObjectsColliders": "../Seed"}})");
    const Ref<SceneObject> seed = work->object().find("Seed");
    pass(0.6f);
    // Here the action begins with the seed on the tray, though the template puts it on the
    // patient.
    EXPECT_GT(seed->position().y, 0.6f);
    // Let go away from its place, the seed waits there at x = 0.2, where the next stroke picks it
    // up.
    stroke({0, 0.75f}, {0.2f, 0});
    pass(1);
    EXPECT_FALSE(stage.isReady);
    // Let go 0.1 beside its place, it is moved exactly onto it, to x = -0.5.
    stroke({0.2f, 0}, {-0.4f, 0});
    pass(0.6f);
    EXPECT_TRUE(stage.isReady);
    EXPECT_FLOAT_EQ(seed->position().x, -0.5f);
}

TEST_F(Picking, WhatIsAlikeFitsAnyFreePlace) {
    beginPicking(
        R"({"name": "Twin", "position": [0.5, 0, -0.2], "MeshRenderer": {"size": [0.2, 0.2, 0.2]}, "MeshCollider": {}},
           {"name": "Pick", "OperationTrayPickNew": {"areAlike": true, "pickObjectsColliders": ["../Seed", "../Twin"]}})");
    const Ref<SceneObject> seed = work->object().find("Seed");
    pass(0.6f);
    // Moves the seed aside on the tray, so that the strokes can tell the two apart: it is taken at
    // 0.4 and the twin at 0.
    seed->setPosition(seed->position() + glm::vec3(0.4f, 0, 0));
    stroke({0.4f, 0.75f}, {0.45f, 0});
    // The seed settles in the twin's place, which was free and the nearest.
    EXPECT_FLOAT_EQ(seed->position().x, 0.5f);
    // This place is now taken, so the twin may lie there but doesn't count as placed, and it has
    // to go to the seed's place instead.
    stroke({0, 0.75f}, {0.5f, 0});
    pass(0.6f);
    EXPECT_FALSE(stage.isReady);
    stroke({0.5f, 0}, {-0.5f, 0});
    pass(0.6f);
    EXPECT_TRUE(stage.isReady);
}

TEST_F(Picking, ThePlateEndsTheOpBlock) {
    beginPicking(R"({"name": "Pick", "OperationTrayPick": {"_metalPlateObj": "../Seed"}})");
    pass(0.6f);
    stroke({0, 0.75f}, {-0.45f, 0});
    // The plate is in its place, but the block ends some time later, and then with a full ratio.
    EXPECT_FALSE(stage.isReady);
    pass(1);
    EXPECT_TRUE(stage.isReady);
    EXPECT_EQ(stage.ratio, 1);
}

TEST_F(Picking, NeedsATray) {
    // Calls begin() directly and so leaves out the tray that beginPicking() would pass to the
    // controller. The missing tray is reported while the block is set up and not at the first
    // touch.
    EXPECT_THROW(begin(R"({"name": "Pick", "OperationPickObjectsNew": {"pickObjectsColliders": "../Skin"}})",
                       R"({"opActionConfig": "Pick"})"),
                 ContentError);
}

TEST_F(ToolWork, AGuideComesBackWhenNothingRightHappens) {
    WoundHelpersLogic& guides = *stage.guides;
    const SceneObject& line = *guides.object().find("Mark");
    // No op-block is begun here: the guides from the constructor work on their own, given a line
    // from -100 to 100.
    guides.setCutPosition({-100, 0}, {100, 0}, 10, 0);
    guides.activeHelper(HelperType::Cut);
    EXPECT_TRUE(guides.isShown());
    guides.touchCorrectAction();
    EXPECT_FALSE(guides.isShown());
    EXPECT_TRUE(line.isActive()) << "the scalpel still follows it";
    // The second right action comes after two seconds and starts the wait anew: two seconds later,
    // four after the first, the guide is still hidden. It returns within the next 1.1, so the wait
    // lies between 2 and 3.1 seconds.
    pass(2);
    guides.touchCorrectAction();
    pass(2);
    EXPECT_FALSE(guides.isShown());
    pass(1.1f);
    EXPECT_TRUE(guides.isShown());
    // Another helper puts away the line, which the right actions had left in place.
    guides.activeHelper(HelperType::Shave);
    EXPECT_FALSE(line.isActive());
}

TEST_F(ToolWork, TheRingAroundALumpShowsWhatIsLeftToCut) {
    WoundHelpersLogic& guides = *stage.guides;
    const SceneObject &above = *guides.object().find("Above"), &below = *guides.object().find("Below");
    guides.setTumorPosition({50, 50}, {200, 200});
    guides.activeHelper(HelperType::Tumor);
    EXPECT_TRUE(above.isActive() && below.isActive());
    // The ring is centred on (50, 50). The point in the first list lies above that and makes its
    // dash disappear; the one in the second lies below, and its dash remains.
    guides.setTumorCut({{50, 90}}, {{50, 10}});
    EXPECT_FALSE(above.isActive());
    EXPECT_TRUE(below.isActive());
}

}  // namespace

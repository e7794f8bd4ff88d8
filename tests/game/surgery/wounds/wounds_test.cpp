/*
 * Plays whole surgical jobs with a simulated finger on small generated meshes, and checks steps,
 * lives, advice and readiness on a fake stage. The WoundWork constructor writes pictures, meshes
 * and templates; a begin method then writes and instantiates one job and hands it the stage, and
 * stroke, rub and pass move the finger and the time. Results are read from the stage or from where
 * the pieces lie in the picture. InterruptedWork repeats jobs with an emergency after each step,
 * so that a job has to survive being switched off and on.
 */
#include "engine/audio/audio_output.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_file.h"
#include "engine/scene/component_types.h"
#include "engine/ui/place.h"
#include "game/missions/story/mission_manager.h"
#include "game/surgery/actions/operation_action_controller.h"
#include "game/surgery/wounds/wound_base.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"
#include "tests/game/profile/profile_fixture.h"
#include "tests/game/surgery/fake_stage.h"

#include <algorithm>

using namespace game;
using Tool = OperationToolEntries;

namespace {

// Vertex colours for the marks channel. In the cut mesh yellow and red sit on the two ends, green
// on the line between them and blue along one side of it.
constexpr glm::vec4 yellow{1, 1, 0, 1}, red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

/// Flat pieces of skin, one for each submesh.
struct Patches {
    MeshFile file;

    Patches() {
        file.shapes.resize(1);
        file.channels = {{"marks", {}}};
    }
    /// A square of `cells` x `cells`, without those in the middle that a hole of `hole` x `hole` cells takes.
    void add(float halfSize, std::uint32_t cells, std::uint32_t hole, const std::function<glm::vec4(int, int)>& mark) {
        // Submeshes share one vertex list, so the indices of a new one start at the number of
        // vertices already there. The hole is centred: 20 cells with a hole of 6 give edge 7, so
        // cells 7 to 12 are left out. The difference of cells and hole has to be even, or the hole
        // sits off the middle.
        const auto first = static_cast<std::uint32_t>(file.uvs.size()), side = cells + 1, edge = (cells - hole) / 2;
        const auto isInHole = [&](std::uint32_t cell) { return cell >= edge && cell < edge + hole; };
        auto& corners = file.submeshes.emplace_back();
        for (std::uint32_t y = 0; y < side; ++y)
            for (std::uint32_t x = 0; x < side; ++x) {
                const glm::vec2 uv(static_cast<float>(x) / cells, static_cast<float>(y) / cells);
                file.uvs.push_back(uv);
                file.shapes[0].vertices.emplace_back((uv * 2.f - 1.f) * halfSize, 0);
                file.channels[0].values.push_back(mark(static_cast<int>(x), static_cast<int>(y)));
                // The last row and column of vertices begin no cell. Vertices are written before
                // this check, even inside a hole, so that the index below stays a plain sum of row
                // and column.
                if (x == cells || y == cells || (isInHole(x) && isInHole(y))) continue;
                const std::uint32_t i = first + y * side + x;
                // Two triangles for a cell, both counter-clockwise seen from +z, which agrees with
                // the normals that toFile gives.
                for (const std::uint32_t corner : {i, i + 1, i + side, i + 1, i + side + 1, i + side})
                    corners.push_back(corner);
            }
    }
    std::string toFile() {
        file.shapes[0].normals.assign(file.shapes[0].vertices.size(), {0, 0, 1});
        return file.toFile();
    }
};

glm::vec4 unmarked(int, int) { return glm::vec4(0); }

/// Two metres of skin on a table, seen from above. The tray is at the top of the picture.
class WoundWork : public ProfileTest {
protected:
    WoundWork() {
        root.add<MissionManager>();
        root.add<AudioManager>();
        root.add<VFXManager>();
        for (const char* name : {"skin", "sore", "burnt", "healed", "brush"}) {
            Texture picture(32, 32);
            std::ranges::fill(picture.edit(),
                              name == std::string("skin") ? Rgba8{255, 200, 200, 255} : Rgba8{255, 255, 255, 255});
            write(std::string("pictures/") + name + ".png", "");
            picture.savePng(folder() / (std::string("pictures/") + name + ".png"));
        }
        // A cut in the middle, half a metre to each side
        Patches cut;
        // Neighbouring vertices are 0.1 m apart, so x 5 and 15 are half a metre left and right of
        // the middle at x 10, and y 9 is the row beside the cut.
        cut.add(1, 20, 0, [](int x, int y) {
            if (y == 10 && x == 5) return yellow;
            if (y == 10 && x == 15) return red;
            if (x <= 5 || x >= 15) return glm::vec4(0);
            return y == 10 ? green : y == 9 ? blue : glm::vec4(0);
        });
        write("meshes/cut.mesh", cut.toFile());
        // A sore place of 60 x 60 cm
        Patches sore;
        // The hole runs from vertex 7 to 13, that is from -0.3 to 0.3 m, and the green marks lie
        // on its rim, 3 vertices from the middle. The second patch fills it exactly, as a submesh
        // with its own material.
        sore.add(1, 20, 6,
                 [](int x, int y) { return std::max(std::abs(x - 10), std::abs(y - 10)) == 3 ? green : glm::vec4(0); });
        sore.add(0.3f, 6, 0, unmarked);
        write("meshes/sore.mesh", sore.toFile());
        // One lies around the other.
        Patches neighbours;
        neighbours.add(1, 20, 12, unmarked);
        neighbours.add(0.6f, 12, 6, unmarked);
        neighbours.add(0.3f, 6, 0, unmarked);
        write("meshes/neighbours.mesh", neighbours.toFile());
        Patches thing;
        // A square of 30 cm with nine vertices. Only the ends of its middle column are marked, red
        // at y 0 and green at y 2, which gives the piece a direction.
        thing.add(0.15f, 2, 0, [](int x, int y) {
            return x != 1 ? glm::vec4(0) : y == 0 ? red : y == 2 ? green : glm::vec4(0);
        });
        write("meshes/thing.mesh", thing.toFile());
        write("templates/Guides.json", R"({"name": "Guides", "children": [{"name": "Mark", "Place": {}},
            {"name": "First", "Place": {"anchor": "Center"}}, {"name": "Second", "Place": {"anchor": "Center"}}],
            "WoundHelpersLogic": {"cutLine": "Mark", "cutRightBorder": "Mark", "cutLeftBorder": "Mark",
                "antisepticArea": "Mark", "tumor": "Mark", "drag": ["Mark"],
                "stitches": ["First", "Second"]}})");
        // EnterTray moves the dish from y 1 to 0 in 0.4 seconds, and ExitTray takes it back in one
        // second. Away has no track of its own, so a dish resting at y 1 after a job tells of a
        // tray that came and went out again.
        write("templates/Tray.json", R"({"name": "Tray", "Animator": {"entry": "Away",
            "parameters": {"EnterTray": "trigger", "ExitTray": "trigger"}, "states": {
                "Away": {"transitions": [{"to": "In", "when": "EnterTray"}]},
                "In": {"transitions": [{"to": "Out", "when": "ExitTray"}], "tracks": [{"target": "Dish",
                    "property": "position", "keys": [{"value": [0, 1, 0]}, {"at": 0.4, "value": [0, 0, 0]}]}]},
                "Out": {"transitions": [{"to": "In", "when": "EnterTray"}], "tracks": [{"target": "Dish",
                    "property": "position", "keys": [{"value": [0, 0, 0]}, {"at": 1, "value": [0, 1, 0]}]}]}}},
            "TrayController": {"TrayHighlight": "Dish/Glow", "_trayConfigurations": ["Dish/Two"]}, "children": [
                {"name": "Dish", "MeshRenderer": {"size": [1, 0.1, 0.1]}, "children": [{"name": "Glow"},
                    {"name": "Two", "TrayConfiguration": {"TrayPositions": ["A", "B"]}, "children": [
                        {"name": "A", "position": [-0.3, -0.2, -0.2]}, {"name": "B", "position": [0.3, -0.2, -0.2]}]}]}]})");
        stage.guides = world.instantiate("Guides").component<WoundHelpersLogic>();
        stage.line = &root.addChild("Thread").add<LineRenderer>();
    }

    // Builds the job from pieces of JSON: kind is the component of the root, and more holds
    // further children, each starting with its own comma. The camera looks straight down with a
    // half height of 1 m, on which pixel relies.
    void begin(const std::string& kind, const std::string& mesh, const std::string& more = "") {
        write("templates/Work.json", R"({"name": "Work", )" + kind + R"(, "children": [
            {"name": "Camera", "position": [0, 5, 0], "rotation": [90, 0, 0],
             "Camera": {"isOrthographic": true, "orthographicSize": 1, "layers": [0]}},
            {"name": "Skin", "rotation": [-90, 0, 0], "MeshRenderer": {"mesh": "meshes/)" +
                                         mesh + R"(.mesh",
                "materials": [{"texture": "pictures/skin.png"}, {"texture": "pictures/sore.png"}]}, "MeshCollider": {}})" +
                                         more + "]}");
        // Each begin writes to the same path, so what was read from it before must be dropped, or
        // a second job in one test would be the first one again.
        files.forget();
        SceneObject& made = world.instantiate("Work");
        work = made.component<ToolWork>();
        wound = made.component<WoundBase>();
        sequence = made.component<OperationActionController>();
        stage.camera = made.find("Camera")->component<Camera>();
        // A single wound and a sequence of actions start differently. The reference that finds no
        // component stays empty, and that decides the way here and in playEmergency.
        if (wound) {
            wound->registerStage(stage);
            wound->startAlone();
            wound->OnCameraFinishedMovement();
        } else {
            sequence->registerStage(stage);
            sequence->AwakeActions();
        }
        frame(dt);
    }

    // Whole lies in the middle, Left and Right 30 cm to each side of it. The list of wound states
    // is a parameter, so that a test can run the glass alone or between other states.
    void beginGlass(const std::string& steps = R"({"state": "RemoveGlass"})") {
        begin(R"("GlassRemoval": {"_myMeshFilter": "Skin", "_meshRenderer": "Skin", "trayTemplate": "Tray",
             "trayCameraDistance": 3, "maxStitchDist": 0.3, "stitchCloseDistance": 0.4, "minStitchUVSideLength": 1,
             "bigGlass": "Whole", "glassParts": ["Left", "Right"],
             "woundStatesDef": [)" +
                  steps + "]}",
              "cut", thing("Whole", "0") + thing("Left", "-0.3") + thing("Right", "0.3"));
    }
    void beginPolyp(const std::string& mesh = "sore") {
        begin(
            R"("PolypRemoval": {"_myMeshFilter": "Skin", "_meshRenderer": "Skin", "burnBrushTexture": "pictures/brush.png",
             "healBrushTexture": "pictures/brush.png", "polypTextures": [{"start": "pictures/sore.png",
             "burn": "pictures/burnt.png", "heal": "pictures/healed.png"}],
             "antisepticCorrectToolMessage": "SMessage1", "onlyBurntMessage": "SMessage2"})",
            mesh);
    }
    void beginBone() {
        begin(
            R"("BoneFracture": {"_myMeshFilter": "Skin", "trayTemplate": "Tray", "trayCameraDistance": 3, "sizeOnTray": 0.5,
             "boneParts": ["Left", "Right"], "metalPlate": "Plate", "distanceToSnap": 0.1,
             "maxDistanceRandomScatter": 0.1})",
            "cut", thing("Left", "-0.3") + thing("Right", "0.3") + thing("Plate", "0"));
    }
    // Lump is 30 cm wide and lies 10 cm above the sore square of 60 cm, which leaves a rim of 15
    // cm around it for the scalpel.
    void beginLump() {
        begin(R"("TumorRemoval": {"_myMeshFilter": "Skin", "_meshRenderer": "Skin", "tumorMeshFilter": "Lump",
             "baseCollider": "Skin", "tumorCollider": "Lump", "scalpelStop": "LumpFace", "dragElasticity": 2, "trayTemplate": "Tray", "trayCameraDistance": 3,
             "burnBrushTexture": "pictures/brush.png", "healBrushTexture": "pictures/brush.png",
             "underTumorTexture": {"start": "pictures/sore.png", "burn": "pictures/burnt.png", "heal": "pictures/healed.png"}})",
              "sore",
              R"(, {"name": "Lump", "position": [0, 0.1, 0], "rotation": [-90, 0, 0],
               "MeshRenderer": {"mesh": "meshes/thing.mesh"}, "MeshCollider": {}},
               {"name": "LumpFace", "position": [0, 0.1, 0], "rotation": [-90, 0, 0],
               "MeshRenderer": {"mesh": "meshes/thing.mesh"}, "MeshCollider": {}})");
    }

    /// It lies over the skin, so far to the right, and points up.
    static std::string thing(const std::string& name, const std::string& x) {
        return R"(, {"name": ")" + name + R"(", "position": [)" + x +
               R"(, 0.2, 0], "rotation": [90, 0, 0], "MeshRenderer": {"mesh": "meshes/thing.mesh"}, "MeshCollider": {}})";
    }
    SceneObject& part(const std::string& path) { return *work->object().find(path); }
    /// Metres to the right and up from the middle of the picture.
    static glm::vec2 pixel(glm::vec2 metres) { return metres * 360.f + glm::vec2(640, 360); }
    glm::vec2 placeOf(const std::string& path) const {
        return (glm::vec2(stage.camera->worldToScreen(work->object().find(path)->position())) - pixel({0, 0})) / 360.f;
    }
    glm::vec2 inTray(const std::string& piece) const { return placeOf("Tray/Dish/" + piece); }
    // Presses at the first point, takes frames + 1 frames for each leg, lets go at the end and
    // waits for what the release sets off. With frames at 1 the finger is seen only at the
    // corners, so the job has to fill in the way between. An emergency ends the movement early. A
    // single point is just a tap.
    void stroke(const std::vector<glm::vec2>& way, int frames = 20) {
        ASSERT_LE(way.front().y, 1) << "no finger gets there";
        work->onPress(pixel(way.front()));
        for (std::size_t leg = 1; leg < way.size(); ++leg)
            for (int i = 0; i <= frames && !stage.isOnQte; ++i) {
                const float part = static_cast<float>(i) / static_cast<float>(frames);
                const glm::vec2 finger = pixel(glm::mix(way[leg - 1], way[leg], part));
                work->followFinger(finger);
                frame(dt);
            }
        work->onRelease();
        pass(0.1f);
    }
    /// To and fro over the sore place.
    void rub(int frames = 20) {
        // Eleven rows 5.6 cm apart, from -0.28 to 0.28 m, alternately to the right and to the
        // left, so the finger never leaves the sore square, whose edge is at 0.3 m.
        std::vector<glm::vec2> way;
        for (int i = 0; i <= 10; ++i) {
            const float y = -0.28f + 0.056f * static_cast<float>(i);
            way.emplace_back(i % 2 ? 0.28f : -0.28f, y);
            way.emplace_back(i % 2 ? -0.28f : 0.28f, y);
        }
        stroke(way, frames);
    }
    void pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += dt) frame(dt);
    }

    static constexpr float dt = 1 / 60.f;
    static constexpr glm::vec2 tray{0, 0.8f};
    AudioOutput audio{AudioOutput::Device::Offscreen};
    FakeStage& stage = root.addChild("Stage").add<FakeStage>();
    Ref<ToolWork> work;
    /// It is one of these.
    Ref<WoundBase> wound;
    Ref<OperationActionController> sequence;
};

TEST_F(WoundWork, StitchesCloseACutFromSideToSide) {
    begin(R"("EnterWound": {"_myMeshFilter": "Skin", "_meshRenderer": "Skin", "maxStitchDist": 0.3,
             "stitchCloseDistance": 0.4, "minStitchUVSideLength": 1, "woundStatesDef": [{"state": "Stitch"}]})",
          "cut");
    stage.tool = Tool::NEEDLE_THREAD;
    // The same stroke is made twice. It stays above the cut and so closes nothing, which costs a
    // life only when the stage isn't resting.
    stage.isResting = true;
    stroke({{-0.2f, 0.1f}, {-0.2f, 0.2f}});
    EXPECT_EQ(stage.lives, 3) << "a pause in the middle of a stitch";
    stage.isResting = false;
    stroke({{-0.2f, 0.1f}, {-0.2f, 0.2f}});
    EXPECT_EQ(stage.lives, 2);
    stroke({{-0.4f, 0.01f}, {0.4f, -0.01f}});
    EXPECT_EQ(stage.lives, 1);
    // The cut goes from -0.5 to 0.5 m. The stitch at -0.17 is 0.33 m from the left end, within the
    // 0.4 m of stitchCloseDistance, so a third is done. The other 0.67 m stay open, and their
    // middle, (0.5 - 0.17) / 2 = 0.165, is where the mark has to be.
    stroke({{-0.17f, 0.15f}, {-0.17f, -0.15f}});
    EXPECT_FALSE(stage.isReady);
    EXPECT_NEAR(stage.ratio, 0.33f, 0.01f);
    // A mark shows where the thread is missing.
    const SceneObject& mark = *stage.guides->object().find("First");
    EXPECT_TRUE(mark.isActive());
    EXPECT_FALSE(stage.guides->object().find("Second")->isActive());
    EXPECT_NEAR(mark.localPosition().x, pixel({0.165f, 0}).x - pixel({0, 0}).x, 5);
    // The finger is far beyond the cut in the next frame.
    stroke({{0.17f, 0.15f}, {0.17f, -0.6f}}, 1);
    // The gaps are now 0.33, 0.34 and 0.33 m, all under 0.4, so two stitches are enough.
    EXPECT_TRUE(stage.isReady);
    EXPECT_EQ(stage.ratio, 1);
    EXPECT_EQ(stage.lives, 1);
}

TEST_F(WoundWork, WhoSewsInOneGoIsAskedForSingleStitches) {
    begin(R"("EnterWound": {"_myMeshFilter": "Skin", "_meshRenderer": "Skin", "maxStitchDist": 0.3,
             "stitchCloseDistance": 0.3, "minStitchUVSideLength": 1, "woundStatesDef": [{"state": "Stitch"}]})",
          "cut");
    stage.tool = Tool::NEEDLE_THREAD;
    // With 0.15 a stitch is 0.3 m long, just the maxStitchDist; with 0.4 it is 0.55 m and goes
    // beyond it. Either way a single stroke brings no advice, while one that crosses the cut three
    // times without letting go does.
    for (const float top : {0.15f, 0.4f}) {
        stage.advice.clear();
        stroke({{-0.2f, -0.15f}, {-0.2f, top}});
        EXPECT_EQ(stage.advice, "") << top;
        stroke({{0, -0.15f}, {0, top}, {0.1f, -0.15f}, {0.1f, top}});
        EXPECT_EQ(stage.advice, "OneStitch") << top;
    }
}

TEST_F(WoundWork, AQuickCutMayEndBesideTheMark) {
    begin(R"("EnterWound": {"_myMeshFilter": "Skin", "_meshRenderer": "Skin", "distanceToCut": 0.08,
             "woundStatesDef": [{"state": "Cut"}]})",
          "cut");
    stage.tool = Tool::SCALPEL;
    // The finger jumps 0.325 m from frame to frame, and the way between has to count as cut. It
    // starts 5 cm from the end of the cut, within the 8 cm of distanceToCut. Stopping at 0.2
    // leaves 0.3 m, the length of the guide below.
    stroke({{-0.45f, 0}, {0.2f, 0}}, 2);
    EXPECT_GT(stage.ratio, 0.5f);
    EXPECT_FALSE(stage.isReady);
    // The guide shows what is left.
    EXPECT_NEAR(stage.guides->object().find("Mark")->require<Place>().size().x, 0.3f * 360, 5);
    stroke({{0.2f, 0}, {0.45f, 0}});
    EXPECT_TRUE(stage.isReady);
}

TEST_F(WoundWork, GlassBreaksWhenItIsPushed) {
    beginGlass();
    stage.tool = Tool::FORCEPS;
    EXPECT_FALSE(part("Left").isActive());
    // Pushed down, against the way it points, the glass breaks: one life is lost, and the two
    // parts have to be taken out one by one.
    stroke({{0, 0}, {0, -0.2f}});
    EXPECT_EQ(stage.lives, 2);
    EXPECT_FALSE(part("Whole").isActive());
    stroke({{-0.3f, 0}, {-0.3f, 0.4f}, tray});
    EXPECT_FALSE(stage.isReady);
    stroke({{0.3f, 0}, {0.3f, 0.4f}, tray});
    EXPECT_TRUE(stage.isReady);
    EXPECT_EQ(stage.lives, 2);
}

TEST_F(WoundWork, WhatStillSticksDoesNotJumpOntoTheTray) {
    // It comes out to the right.
    begin(R"("GlassRemoval": {"_myMeshFilter": "Skin", "_meshRenderer": "Skin", "trayTemplate": "Tray",
             "trayCameraDistance": 3, "bigGlass": "Whole", "woundStatesDef": [{"state": "RemoveGlass"}]})",
          "cut", R"(, {"name": "Whole", "position": [0, 0.2, 0], "rotation": [90, 90, 0],
                       "MeshRenderer": {"mesh": "meshes/thing.mesh"}, "MeshCollider": {}})");
    stage.tool = Tool::FORCEPS;
    // The tray lies straight up, across the way the glass points, so it holds and no step is
    // counted. Drawing it 0.4 m to the right first frees it, and the same stroke then carries it
    // to the tray.
    stroke({{0, 0}, tray});
    EXPECT_EQ(stage.steps, 0);
    stroke({{0, 0}, {0.4f, 0}, tray});
    EXPECT_EQ(stage.steps, 1);
}

TEST_F(WoundWork, PolypsAreBurntAndThenHealed) {
    beginPolyp();
    EXPECT_EQ(work->getCorrectToolMessage(Tool::APPLICATOR), SpecialMessages::SMessage2) << "it needs the laser first";
    stage.tool = Tool::LASER;
    rub();
    EXPECT_EQ(stage.steps, 1);
    EXPECT_EQ(work->getCorrectToolMessage(Tool::APPLICATOR), SpecialMessages::SMessage1);
    EXPECT_FALSE(stage.isReady);
    stage.tool = Tool::APPLICATOR;
    rub(1);
    EXPECT_EQ(stage.steps, 2) << "a quick finger rubs all of its way";
    EXPECT_TRUE(stage.isReady);
}

TEST_F(WoundWork, TheLaserOnABurntPolypIsAMistake) {
    beginPolyp("neighbours");
    stage.tool = Tool::LASER;
    rub();
    ASSERT_EQ(stage.steps, 1);
    stage.toolSounds = 0;
    stroke({{0, 0}, {0.1f, 0}});
    EXPECT_LT(stage.lives, 3);
    EXPECT_EQ(stage.toolSounds, 0);
}

TEST_F(WoundWork, BonesSnapIntoTheirPlaces) {
    beginBone();
    stage.tool = Tool::FORCEPS;
    // A piece dropped beside the tray isn't lost: it sinks from 0.2 m to the skin and can be
    // picked up again, which is why the loop below asks placeOf where it lies now.
    stroke({placeOf("Left"), {-0.6f, -0.4f}});
    pass(0.2f);
    EXPECT_NEAR(part("Left").position().y, 0, 0.1f) << "it lies on the skin";
    for (const char* bone : {"Left", "Right"}) stroke({placeOf(bone), tray});
    EXPECT_EQ(stage.steps, 1);
    pass(3.5f);
    // 1.7 m would be pixel 1252, but the piece is held at 1180, which is 1.5 m. It is near no
    // place for a bone, so no step is counted.
    stroke({inTray("Left"), {1.7f, -0.6f}});
    EXPECT_NEAR(pixel(placeOf("Left")).x, 1180, 1) << "out from behind the tools";
    EXPECT_EQ(stage.steps, 1);
    // The two look alike.
    stroke({placeOf("Left"), {0.28f, 0.02f}});
    // Left was dropped 2.8 cm from the place of Right, within the 10 cm of distanceToSnap, and it
    // fits there because the two pieces have the same mesh. Its scale is back from the 0.5 of
    // sizeOnTray to 1.
    EXPECT_NEAR(placeOf("Left").x, 0.3f, 1e-3f);
    EXPECT_NEAR(part("Left").localScale().x, 1, 1e-5f);
    stroke({inTray("Right"), {-0.3f, 0}});
    EXPECT_EQ(stage.steps, 2);
    pass(1.5f);
    stroke({inTray("Plate"), {0, 0}});
    EXPECT_EQ(stage.steps, 3);
    EXPECT_FALSE(stage.isReady);
    pass(1.1f);
    EXPECT_TRUE(stage.isReady);
}

TEST_F(WoundWork, ALumpIsCutFreeBeforeItComesOff) {
    beginLump();
    stage.tool = Tool::SCALPEL;
    // The way around the lump is a square of 40 cm, 5 cm outside its edge. This stroke does one
    // and a half sides and the next goes on where it stopped, so a cut may be made in pieces.
    stroke({{-0.2f, -0.2f}, {0.2f, -0.2f}, {0.2f, 0}});
    pass(2);
    EXPECT_EQ(stage.steps, 0);
    stroke({{0.2f, 0}, {0.2f, 0.2f}, {-0.2f, 0.2f}, {-0.2f, -0.2f}});
    pass(2);
    EXPECT_EQ(stage.steps, 1);
    stage.tool = Tool::FORCEPS;
    // A pull of 5 cm doesn't free the lump: it goes back to the middle and the stage gets the
    // advice. The 15 cm of the next stroke are enough.
    stroke({{0, 0}, {0, 0.05f}});
    pass(1);
    EXPECT_EQ(stage.advice, "StillHolds");
    EXPECT_NEAR(placeOf("Lump").y, 0, 1e-3f);
    // It stays where the forceps drop it until they come again.
    stroke({{0, 0}, {0, 0.15f}, {-0.6f, 0}}, 60);
    pass(1);
    stroke({tray});
    pass(1);
    EXPECT_NEAR(placeOf("Lump").x, -0.6f, 0.1f);
    EXPECT_EQ(stage.steps, 1);
    stroke({{-0.6f, 0}, {0, 0.5f}, tray}, 60);
    pass(2);
    EXPECT_EQ(stage.steps, 2);
    EXPECT_EQ(stage.lives, 3);
    stage.tool = Tool::LASER;
    rub();
    stage.tool = Tool::APPLICATOR;
    rub();
    EXPECT_TRUE(stage.isReady);
}

TEST_F(WoundWork, WhatCouldNeverBeFinishedDoesNotLoad) {
    // The cut mesh has a single submesh and no polyp textures are named, so there would be nothing
    // to burn, and begin throws while the job loads.
    EXPECT_THROW(begin(R"("PolypRemoval": {"_myMeshFilter": "Skin", "_meshRenderer": "Skin",
                          "burnBrushTexture": "pictures/brush.png", "healBrushTexture": "pictures/brush.png"})",
                       "cut"),
                 ContentError);
    EXPECT_THROW(begin(R"("BoneFracture": {"_myMeshFilter": "Skin", "trayTemplate": "Tray", "boneParts": ["Only"],
                          "metalPlate": "Plate"})",
                       "cut", thing("Only", "-0.3") + thing("Plate", "0")),
                 ContentError);
}

/// Work that an emergency breaks into, with or without a pause during its alert.
class InterruptedWork : public WoundWork {
protected:
    struct Step {
        Tool tool;
        std::function<void()> play;
    };

    /// As the surgery does it: the alert, the work switched off, the fade, and on it goes.
    void playEmergency(bool withPause, bool isLastStep) {
        // Without a pause the first pass gets 0 seconds and makes no frame. isOnQte has to be
        // false before the next step, since stroke doesn't move the finger while it is set. How
        // the job goes on depends on its kind: a sequence starts its next part, a wound is told
        // that the emergency is over, and after the last step of a wound the stage itself is told
        // that it is ready.
        stage.isResting = withPause;
        pass(withPause ? 3 : 0);
        stage.isResting = false;
        pass(0.5f);
        work->object().setActive(false);
        pass(0.1f);
        work->object().setActive(true);
        pass(0.4f);
        stage.isOnQte = false;
        if (sequence)
            sequence->startPartAnimation();
        else if (isLastStep)
            stage.woundReady();
        else
            wound->onEndQte();
    }

    void play(const std::vector<Step>& steps, int stepOfQte, bool withPause) {
        // The stage outlives the jobs, so the counts of the run before are cleared. stepOfQte
        // counts from 1, as done does after its first increment.
        stage.steps = stage.endings = 0;
        stage.stepOfQte = stepOfQte;
        for (int done = 0; const Step& step : steps) {
            stage.tool = step.tool;
            step.play();
            // A step that counts twice or not at all stops the run here. ASSERT leaves only this
            // method, so the caller still destroys the job.
            ASSERT_EQ(stage.steps, ++done);
            if (stage.isOnQte) playEmergency(withPause, done == std::ssize(steps));
            pass(3.2f);
        }
        EXPECT_EQ(stage.endings, 1);
        // A job without a trayTemplate has no dish, and nothing is checked for it.
        if (const SceneObject* dish = work->object().find("Tray/Dish"))
            EXPECT_NEAR(dish->localPosition().y, 1, 1e-3f) << "the tray has left";
    }
};

TEST_F(InterruptedWork, GoesOnAsItWasAfterAnyStep) {
    // The way is copied into the function, as it is played after the vector passed in here is
    // gone.
    const auto along = [&](std::vector<glm::vec2> way) { return [this, way] { stroke(way, 8); }; };
    const Step burn{Tool::LASER, [&] { rub(1); }}, soothe{Tool::APPLICATOR, [&] { rub(1); }};
    const struct {
        const char* kind;
        std::function<void()> begin;
        std::vector<Step> steps;
    } cases[] = {
        {"a splinter in a cut",
         [&] {
             beginGlass(R"({"state": "Antiseptic"}, {"state": "Cut"}, {"state": "RemoveGlass"}, {"state": "Stitch"})");
             // It would be in the way of the swab and the scalpel.
             part("Whole").setActive(false);
         },
         {{Tool::APPLICATOR, along({{-0.55f, 0.07f}, {0.55f, 0.07f}, {0.55f, -0.07f}, {-0.55f, -0.07f}})},
          {Tool::SCALPEL, along({{-0.5f, 0}, {0.5f, 0}})},
          {Tool::FORCEPS,
           [&] {
               part("Whole").setActive(true);
               stroke({{0, 0}, {0, 0.4f}, tray}, 8);
           }},
          {Tool::NEEDLE_THREAD,
           [&] {
               for (const float x : {-0.17f, 0.17f}) stroke({{x, 0.15f}, {x, -0.15f}}, 8);
           }}}},
        {"a polyp", [&] { beginPolyp(); }, {burn, soothe}},
        {"a bone",
         [&] { beginBone(); },
         {{Tool::FORCEPS,
           [&] {
               for (const char* bone : {"Left", "Right"}) stroke({placeOf(bone), tray}, 8);
           }},
          {Tool::FORCEPS,
           [&] {
               stroke({inTray("Left"), {-0.3f, 0}}, 8);
               stroke({inTray("Right"), {0.3f, 0}}, 8);
           }},
          {Tool::FORCEPS, [&] { stroke({inTray("Plate"), {0, 0}}, 8); }}}},
        {"a lump",
         [&] { beginLump(); },
         {{Tool::SCALPEL,
           [&] {
               stroke({{-0.2f, -0.2f}, {0.2f, -0.2f}, {0.2f, 0.2f}, {-0.2f, 0.2f}, {-0.2f, -0.2f}}, 1);
               pass(1);
           }},
          {Tool::FORCEPS,
           [&] {
               stroke({{0, 0}, {0, 0.4f}, tray}, 60);
               pass(0.3f);
           }},
          burn,
          soothe}},
        {"a sequence",
         [&] {
             // A sequence has no WoundBase, so begin takes its other branch. Drain and Soothe are
             // siblings of Skin and reach it by ../Skin.
             begin(R"("OperationActionController": {"mainCamera": "Camera",
                      "operationActionsConfig": [{"opActionConfig": "Drain"}, {"opActionConfig": "Soothe"}]})",
                   "cut",
                   R"(, {"name": "Drain", "OperationSuction": {"myMeshFilter": "../Skin", "suctionRelativeSpeed": 10}},
                      {"name": "Soothe", "OperationAreaHelper": {"areaSize": 0.3},
                       "OperationPaint": {"myMeshFilter": "../Skin", "paintTexture2d": "pictures/healed.png",
                           "brush": "pictures/brush.png", "paintDefinitions": [{"paintArea": "."}]}})");
         },
         {{Tool::SUCTION, along({{0, 0}, {0.1f, 0}})}, soothe}},
    };
    // Every step of every job, with and without a pause: 4 + 2 + 3 + 4 + 2 steps make 15, so there
    // are 30 runs. Each gets a new job, and the one before is destroyed and given a frame to go,
    // or two would work on one stage.
    for (const auto& [kind, beginWork, steps] : cases)
        for (int step = 1; step <= std::ssize(steps); ++step)
            for (const bool withPause : {false, true}) {
                SCOPED_TRACE(fmt::format("{}, after step {}{}", kind, step, withPause ? ", with a pause" : ""));
                beginWork();
                play(steps, step, withPause);
                work->object().destroy();
                frame(dt);
            }
}

}  // namespace

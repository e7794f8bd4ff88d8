/*
 * Measures what the game costs in its hospital, its operations and its tree of research. Each
 * benchmark makes one OpenHospital, whose constructor starts the engine, enters the first scene
 * and plays on until the hospital is open; further methods then bring the game to the state that
 * is timed. The static helpers reach the game through its singletons, so they need an engine that
 * is alive. The folder has one fixed path, which a second OpenHospital would wipe under the first,
 * so two must not live at once.
 */
#include "engine/app/frame.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/sdk/privacy_policy_helper.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/startup/launch.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/ui/models/operation_main_view_model.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <chrono>
#include <cmath>

using namespace engine;
using namespace game;

namespace {

/// The game, opened at the hospital of a new player.
class OpenHospital {
public:
    // settings() empties the folder before the engine is built on it, so the profile starts as
    // that of a new player.
    OpenHospital() : engine_(settings()) {
        KeyValueStore::get().setInteger(PrivacyPolicyHelper::acceptedKey, 1);
        World::get().loadScene(firstScene);
        // reopen() asks for a change of scene, so the first scene has to be through and the
        // transition manager free before it.
        playUntil([] { return World::get().activeScene().name == "IntroVideo" && isFree(); });
        reopen();
    }
    ~OpenHospital() { std::filesystem::remove_all(folder()); }

    // The step is fixed, whatever the frame really took, so equal numbers of frames are equal
    // stretches of game time.
    void frame() { engine_.frame(1.0 / 60); }
    // Enters the hospital anew. fill() ends with it, because it changes the profile behind the
    // back of the scene that is open.
    void reopen() {
        HospitalMainViewController::GoToHospital();
        playUntil([] { return World::get().activeScene().name == "HospitalMainView" && isFree(); });
        // One second of game time, for whatever still moves after the scene has opened.
        for (int i = 0; i < 60; ++i) frame();
        glFinish();  // software drivers draw later, and what comes next would have to wait for that
    }

    // Writes to the profile alone; a screen opened afterwards finds the staff there.
    static void recruitEverybody() {
        for (const auto& [id, row] : DataManager::Instance()->StaffConfigurationDataMap)
            ProfileManager::Instance()->LocalProfileData->AddNewStaff(id, row->Skill, row->Empathy, row->Dedication);
    }

    /// Fills whole floors with departments at work, whose staff never tire.
    void fill(int floors) {
        using enum DepartmentType;
        // Eight types at four rooms a floor make a pattern of two floors: the third floor begins
        // with a reception again.
        constexpr std::array types{RECEPTION, WARD, EXAMINATION_ROOM, EXAMINATION_ROOM,
                                   WARD,      WARD, OPERATING_ROOM,   PHARMACY};
        // Three floors are taken as built, so fill(5) adds two and fill(11) adds eight.
        constexpr int level = 10, builtFloors = 3, roomsOnFloor = 4;
        const auto profiles = ProfileManager::Instance();
        LocalProfileData& profile = *profiles->LocalProfileData;
        // Departments, their map by wing and the staff in use describe the same rooms, so all
        // three are emptied together. One empty wing stays, since everything below goes to wing 0.
        profile.DepartmentsOwned.clear();
        profiles->DepartmentsByWingMap.assign(1, {});
        profiles->StaffUsedByDepartments.clear();
        // Each expansion is finished right after it is begun, so no game time has to pass for it.
        for (int i = builtFloors; i < floors; ++i) {
            profile.CreateNewHospitalExpansionFloor(0);
            profile.FinishHospitalFloorExpansion(0);
        }
        for (int i = 0; i < floors * roomsOnFloor; ++i) {
            // The hundreds are the floor and the rest is the place on it, both from 1: i = 0 gives
            // 101, i = 5 gives 202, i = 19 gives 504.
            const int room = (i / roomsOnFloor + 1) * 100 + i % roomsOnFloor + 1;
            const DepartmentType type = types[static_cast<std::size_t>(i) % types.size()];
            // The entry has to exist before its construction can be finished and its data looked
            // up.
            profiles->CreateNewDepartmentEntry(0, room, type);
            profile.FinishConstructionInDepartment(0, room);
            const auto department = profiles->GetDepartmentData(0, room);
            const auto row = DataManager::Instance()->RoomsTypeDataMap.get(type);
            // A type whose highest level is below 10 gets that one instead. The level comes before
            // the staff, because the number of slots depends on it.
            department->Level = std::min(level, DepartmentObjectLogic::getMaxLevel(*row));
            for (int slot = 0; slot < getStaffSlots(*row, department->Level); ++slot)
                profiles->AddStaffToDepartment(0, room, recruit());
        }
        // Builds the scene from the new profile, and returns when the rooms have had a second to
        // begin.
        reopen();
    }

    /// Empties the tills, so that the rooms go on, and answers how many are at work.
    int collect() {
        // Each room is counted right after its till is emptied, before the closing frame lets the
        // game go on; the comparison adds 1 or 0.
        int working = 0;
        for (const auto& place : World::get().find<DepartmentGridLogic>()->DepartmentContainerList()) {
            place->CurrentDepartment()->forceCashCollection();
            working += place->GetCurrentRoomState() == DepartmentState::Working;
        }
        frame();
        return working;
    }

    /// The patient sleeps behind the brief.
    void prepare(const std::string& operation) {
        // The model asks for this one operation, which is why operate() can choose the entry 0.
        const auto model = std::make_shared<OperationMainViewModel>();
        model->requiredOperationsID = {operation};
        SceneTransitionManager::Instance()->LoadSceneAsync(model->sceneIndex, model);
        playUntil([] { return World::get().activeScene().name == "OperationScene" && isFree(); });
    }

    /// Begins an operation and takes its first tool.
    void operate(const std::string& operation) {
        prepare(operation);
        surgery().selectOperation(0);
        // The controller and its stage can still be null after the choice, so they are tested in
        // this order. The tool is taken once the camera stands still.
        playUntil([] {
            const auto playing = surgery().operationController();
            return playing && playing->CurrentOperationStage() && !playing->CurrentOperationStage()->isCameraMoving();
        });
        surgery().HudLogic()->OnButtonClick(
            surgery().operationController()->CurrentOperationStage()->CurrentNeededTool().at(0));
    }

    /// Opens a topic with so many questions.
    void openResearch(int questions) {
        // The loop counts from 3, the number in the last id, so 3 questions add nothing. For 40 it
        // adds 37, from 008.004 to 008.040: twelve rounds of three and a single one on the top
        // right.
        constexpr const char *topic = "008", *last = "008.003";
        auto& rows = DataManager::Instance()->ResearchNodesDataMap;
        // A copy, not a reference, as the loop adds rows to the same table.
        const ResearchNodesDataEntriesData pattern = *rows.get(last);
        std::string middle = last;
        for (int i = 3; i < questions;)
            for (const char* side : {"TopRight", "BottomRight", "Right"}) {
                // Every question owns its row, so changing the id and the dependency leaves the
                // others alone.
                const auto row = std::make_shared<ResearchNodesDataEntriesData>(pattern);
                row->Entryid = fmt::format("008.{:03}", ++i);
                row->Nodedependencyid = {middle};
                row->Nodebranchconfiguration = {side};
                rows.add(row->Entryid, row);
                // The question on the right carries the next round: 008.004 to 008.006 depend on
                // 008.003, and 008.007 to 008.009 on 008.006. The std::string makes this a
                // comparison of text rather than of pointers.
                if (side == std::string("Right")) middle = row->Entryid;
                if (i == questions) break;
            }
        // The managers start their data after the rows are in the table, and the topic is opened
        // after both.
        const auto topics = ResearchTopicManager::Instance();
        topics->StartResearchData();
        ResearchNodeManager::Instance()->StartResearchData();
        topics->start(topics->OpenResearchTreeSceneByTopicId(topic));
        playUntil([] {
            return isFree() && SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen() ==
                                   SceneIndexEnum::MedicalResearchTreeScene;
        });
    }

private:
    // Needs the scene of the operation, so prepare() comes first; find() is dereferenced without a
    // test.
    static BriefSceneController& surgery() { return *World::get().find<BriefSceneController>(); }
    static std::filesystem::path folder() { return std::filesystem::temp_directory_path() / "whiskerfield-bench"; }
    static EngineSettings settings() {
        log::echo(false);
        // The destructor removes the folder too, but a run that was broken off never got there,
        // and its leftovers would make this player an old one.
        std::filesystem::remove_all(folder());
        EngineSettings settings = launchSettings(folder());
        settings.isOffscreen = true;
        return settings;
    }
    // Polled from the first frames on, when the manager or its current controller may not exist
    // yet, hence the tests for null.
    static bool isFree() {
        const auto flow = SceneTransitionManager::Instance();
        return flow && flow->CurrentSceneController() && flow->IsAvailableForTransition();
    }
    template <class Condition>
    void playUntil(const Condition& isReady) {
        // One frame runs before the first test, so that a change just asked for can begin while
        // the old scene still meets the condition. Nothing limits the number of frames: the
        // condition must come true by playing alone.
        do engine_.unseenFrame(1.0 / 60);
        while (!isReady());
    }
    static int recruit() {
        LocalProfileData& profile = *ProfileManager::Instance()->LocalProfileData;
        // The list grows by one with each call, so the ids differ: with 3 people owned the next
        // are 1003 and 1004.
        const int id = 1000 + static_cast<int>(profile.StaffOwned.size());
        const auto staff = std::make_shared<ProfileStaffData>(id, "Nurse_Lindle", 0.f, 0.f, 0.f);
        staff->EnergyMaximumFloat = staff->EnergyCurrentFloat = 1e6f;
        profile.StaffOwned.push_back(staff);
        return id;
    }

    Engine engine_;
};

/// A frame of the hospital with so many floors full of rooms at work, up to the hand-over to the graphics driver:
/// nothing is rasterised.
void hospitalFrame(benchmark::State& state) {
    OpenHospital hospital;
    // 0 keeps the new player's hospital as it is; 11 floors hold 44 rooms.
    if (state.range(0) > 0) hospital.fill(static_cast<int>(state.range(0)));
    // Switched on after the preparation, whose frames are drawn as usual.
    glEnable(GL_RASTERIZER_DISCARD);
    for (auto _ : state) hospital.frame();
    glDisable(GL_RASTERIZER_DISCARD);
}
BENCHMARK(hospitalFrame)->Arg(0)->Arg(11)->Unit(benchmark::kMillisecond);

/// From the tap on its button until the screen takes touches, with a colleague in every place of the list. The longest
/// frame is the one that a player could feel.
void openStaffCollection(benchmark::State& state) {
    OpenHospital hospital;
    hospital.recruitEverybody();
    glEnable(GL_RASTERIZER_DISCARD);
    const auto flow = SceneTransitionManager::Instance();
    // Kept across all iterations, while total begins anew with each.
    double longest = 0;
    for (auto _ : state) {
        flow->AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::StaffCollectionScene));
        double total = 0;
        do {
            const auto start = std::chrono::steady_clock::now();
            hospital.frame();
            const double taken = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
            total += taken;
            longest = std::max(longest, taken);
        } while (!flow->IsAvailableForTransition());
        state.SetIterationTime(total);
        // Half a second for the screen to settle, and another after closing it. Neither counts,
        // since the time handed over is the sum of the frames up to the first touch.
        for (int i = 0; i < 30; ++i) hospital.frame();
        flow->CloseCurrentAdditiveScene();
        for (int i = 0; i < 30; ++i) hospital.frame();
    }
    state.counters["longest_ms"] = longest * 1000;
    glDisable(GL_RASTERIZER_DISCARD);
}
BENCHMARK(openStaffCollection)->UseManualTime()->Unit(benchmark::kMillisecond);

/// What a frame costs before anything is drawn, by floors full of rooms at work.
void logicOfFullHospital(benchmark::State& state) {
    OpenHospital hospital;
    hospital.fill(static_cast<int>(state.range(0)));
    state.counters["working"] = hospital.collect();
    for (auto _ : state) {
        beginFrame(1. / 60);
        endFrame();
    }
}
// Ten minutes: longer, and the tills are full.
BENCHMARK(logicOfFullHospital)->Arg(5)->Arg(10)->Iterations(36'000)->Unit(benchmark::kMicrosecond);

/// What a frame costs, before anything is drawn, while a finger works on a patient: the mesh gives way, its picture is
/// painted, and rays look for what lies under the finger.
void workOnPatient(benchmark::State& state, const std::string& operation, const std::string& opBlock) {
    OpenHospital hospital;
    // The operation is cut down to one block. The changed copy has to replace the row before
    // operate() loads the scene.
    auto& operations = DataManager::Instance()->OperationsMainDataMap;
    const auto row = std::make_shared<OperationsMainDataEntriesData>(*operations.get(operation));
    row->Opblocks = {opBlock};
    operations.set(operation, row);
    hospital.operate(operation);
    const glm::vec2 middle = Window::get().size() / 2;
    // The finger goes down once and stays down, so each iteration is a further move of one long
    // stroke.
    Input::get().touchBegins(0, middle);
    float turn = 0;
    for (auto _ : state) {
        turn += 0.1f;
        // The two rates differ, so the finger wanders over a patch of 60 to each side instead of a
        // circle. In 120 iterations turn reaches 12, and the path would repeat after 20π, about
        // 63.
        Input::get().touchMoves(0, middle + 60.f * glm::vec2(std::cos(turn), std::sin(turn * 0.7f)));
        beginFrame(1. / 60);
        endFrame();
    }
}
BENCHMARK_CAPTURE(workOnPatient, wound, "FenceCut", "LongCut")->Iterations(120)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(workOnPatient, polyps, "BumpsInTheGut", "MLIntestineOut1M2QTE")
    ->Iterations(120)
    ->Unit(benchmark::kMillisecond);

/// A whole frame of a surgery, with the software renderer's own work where there is no graphics card: 40 ms are 25
/// frames a second.
void drawSurgery(benchmark::State& state, const std::string& operation, bool hasBegun) {
    OpenHospital hospital;
    hasBegun ? hospital.operate(operation) : hospital.prepare(operation);
    for (auto _ : state) {
        hospital.frame();
        // Waits for the driver, so the drawing falls into the iteration that caused it. Real time
        // is reported, because a software renderer may work on other threads.
        glFinish();
    }
}
BENCHMARK_CAPTURE(drawSurgery, brief, "FenceCut", false)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(drawSurgery, wound, "FenceCut", true)->UseRealTime()->Unit(benchmark::kMillisecond);

/// A whole frame while a finger drags a tree of research, by its questions.
void scrollResearchTree(benchmark::State& state) {
    OpenHospital hospital;
    hospital.openResearch(static_cast<int>(state.range(0)));
    const glm::vec2 middle = Window::get().size() / 2;
    Input::get().touchBegins(0, middle);
    float turn = 0;
    for (auto _ : state) {
        turn += 0.1f;
        // Swings 500 to either side and is back after about 63 frames, with at most 50 between two
        // of them.
        Input::get().touchMoves(0, middle + glm::vec2(500 * std::sin(turn), 0));
        hospital.frame();
        glFinish();
    }
}
BENCHMARK(scrollResearchTree)->Arg(3)->Arg(40)->UseRealTime()->Unit(benchmark::kMillisecond);

/// The player comes back after five hours, by the same floors.
void fiveHoursAway(benchmark::State& state) {
    OpenHospital hospital;
    hospital.fill(static_cast<int>(state.range(0)));
    const auto time = TimeManager::Instance();
    for (auto _ : state) {
        // Emptying the tills plays a whole frame, which must not count. The counter is overwritten
        // each time and shows the last round.
        state.PauseTiming();
        state.counters["working"] = hospital.collect();
        state.ResumeTiming();
        // Each round starts from the time the last one set, so ten rounds move the clock on by
        // fifty hours. Calling frameStep() directly leaves the rest of a frame out.
        time->setTimeFromServer(time->CurrentTime() + TimeSpan::fromHours(5));
        HospitalSimulationManager::Instance()->frameStep();
    }
}
BENCHMARK(fiveHoursAway)->Arg(5)->Arg(10)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace

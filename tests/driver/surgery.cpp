/*
 * Starts an operation by name and plays it through the fingers of a `Player`. `beginSurgery` fills
 * a model from the tables, loads the operating room and, where there is just one operation to do,
 * begins it. The other functions reach the running game through `surgery` and `stage`, which throw
 * a `CommandError` as long as there is no operating room or no operation, so they can only follow
 * once one has begun.
 */
#include "tests/driver/surgery.h"

#include <sstream>
#include "engine/app/window.h"
#include "engine/render/camera.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/operation_tables.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/operation_stage.h"
#include "game/surgery/flow/surgery_controller.h"
#include "game/surgery/tools/operation_hud_button_logic.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/ui/models/operation_main_view_model.h"
#include "tests/driver/player.h"

using namespace engine;
using namespace game;

namespace {

constexpr const char* ownId = "Driver";

/// An operation of one op-block, which is in the tables or only a template.
std::string operationOf(const std::string& opBlock, const std::string& emergency) {
    const auto data = DataManager::Instance();
    std::string id = opBlock;
    // A block that is in the tables is used with its own row, and `emergency` is then ignored.
    if (!data->OperationsOpblocksDataMap.contains(opBlock)) {
        OperationsOpblocksDataEntriesData row;
        row.Entryid = id = ownId;
        row.Assetname = opBlock;
        row.Assetbundlename = "None";
        row.Qteid = "None";
        row.Steptoshowqte = 1;
        // What can't be read keeps the values above: "Foo" alone changes only the id, while "Foo
        // 3" also sets the step to 3.
        std::istringstream(emergency) >> row.Qteid >> row.Steptoshowqte;
        row.Partime = 30;
        // What all op-blocks say, such as that the forceps closed on nothing.
        row.Specialmessages = data->OperationsOpblocksDataMap.begin()->second->Specialmessages;
        data->OperationsOpblocksDataMap.set(id, std::make_shared<OperationsOpblocksDataEntriesData>(row));
    }
    OperationsMainDataEntriesData operation;
    operation.Entryid = ownId;
    operation.Difficulty = 1;
    operation.Opblocks = {id};
    operation.Entercameratype = {"ZoomInStart"};
    operation.Exitcameratype = {"ZoomOutEnd"};
    operation.Time = 300;
    operation.Brieftitle = opBlock;
    operation.Briefimagepath = "pictures/toys/Surgery_Stitch-surgery.dds";
    operation.Briefimageassetbundle = "None";
    data->OperationsMainDataMap.set(ownId, std::make_shared<OperationsMainDataEntriesData>(operation));
    return ownId;
}

// A cast of null gives null, so having no scene and having another scene end in the same error.
// The reference is only good while this scene is the current one.
BriefSceneController& surgery() {
    const auto flow = SceneTransitionManager::Instance();
    auto* room = flow ? dynamic_cast<BriefSceneController*>(flow->CurrentSceneController().get()) : nullptr;
    if (!room) throw CommandError("there is no surgery");
    return *room;
}

OperationStage& stage() {
    const auto operation = surgery().operationController();
    if (!operation || !operation->CurrentOperationStage()) throw CommandError("no operation has begun");
    return *operation->CurrentOperationStage();
}

}  // namespace

// The name is tried as a kind of operation, a mission, a row of the grinding table, a single
// operation and at last an op-block; the first that fits wins. An unknown name is no error here,
// as it is taken for the asset of an op-block. `emergency` matters only in that last case.
void beginSurgery(Player& player, const std::string& name, int difficulty, const std::string& emergency) {
    const auto flow = SceneTransitionManager::Instance();
    if (!flow) throw CommandError("the game is not that far yet");
    const auto model = std::make_shared<OperationMainViewModel>();
    model->difficulty = difficulty;
    const auto data = DataManager::Instance();
    const auto practice = enumValueIgnoringCase<OperationTypes>(name);
    if (practice) {
        model->operationType = *practice;
        model->isGrindingSurgery = true;
    } else if (const auto mission = data->OperationsForMissionsDataMap.get(name)) {
        model->operationEntryId = name;
        model->requiredOperationsID = mission->Opentriesid;
        model->requiredOperationsDescriptions = mission->Briefdescription;
        model->needsStaffEnergy = true;
        model->unlockedRewardsImgPath = mission->Unlockedcontentimgpath;
        model->unlockedRewardsImgBundles = mission->Unlockedcontentimgbundle;
        model->unlockedRewardsDescLocKey = mission->Unlockedcontentdesckey;
        model->unlockedContentType = mission->Unlockedcontenttype;
    } else if (const auto row = data->OperationsGrindingDataMap.get(name)) {
        model->requiredOperationsID = row->Opentriesid;
        model->requiredOperationsDescriptions = row->Briefdescription;
    } else {
        const bool isOperation = data->OperationsMainDataMap.contains(name);
        model->requiredOperationsID = {isOperation ? name : operationOf(name, emergency)};
        model->requiredOperationsDescriptions = {name};
    }
    flow->LoadSceneAsync(model->sceneIndex, model);
    player.waitUntil([&] { return flow->IsAvailableForTransition(); }, "the operating room");
    player.wait(1);
    // Missions, and models with several operations or none, stop here with the operating room
    // open. Only a single operation is begun by the tap below.
    if (model->requiredOperationsID.size() != 1 || !model->operationEntryId.empty()) return;
    player.tap("Operations/Middle");
    // `stage` throws without a controller, so that is checked first. The camera has to rest
    // because `stroke` works out its pixels from where the camera is at that moment.
    player.waitUntil([] { return surgery().operationController() && !stage().isCameraMoving(); }, name);
}

void heal(Player& player) {
    // Called only for its error, so that no win is kept before an operation has begun.
    stage();
    surgery().keepWin();
    surgery().ShowEndOperationScreen();
    player.playFrames(1);
}

void takeTool(Player& player, const std::string& name) {
    const auto tool = enumValueIgnoringCase<OperationToolEntries>(name);
    if (!tool) throw CommandError("there is no tool " + name);
    // Before an operation, this reports that none has begun, rather than that a button is missing.
    stage();
    for (const auto* button : surgery().HudLogic()->object().componentsBelow<OperationHudButtonLogic>())
        if (button->buttonType == *tool) return player.tap(button->object());
    throw CommandError("there is no button for " + name);
}

// All points are worked out before the finger goes down, so a wrong path or a place outside the
// window throws with nothing touched. The camera's y counts from the bottom and the player's from
// the top: 700 becomes 20 in a window 720 high.
void stroke(Player& player, const std::vector<std::string>& paths, double seconds) {
    std::vector<glm::vec2> points;
    const glm::vec2 window = Window::get().size();
    for (const std::string& path : paths) {
        const glm::vec3 pixel = stage().MainCamera()->worldToScreen(player.require(path).position());
        if (pixel.x < 0 || pixel.y < 0 || pixel.x > window.x || pixel.y > window.y)
            throw CommandError(path + " is outside the window");
        points.emplace_back(pixel.x, window.y - pixel.y);
    }
    // A drag needs two points, so a single path becomes a tap and `seconds` has no effect.
    points.size() == 1 ? player.tapAt(points.front()) : player.drag(points, seconds);
}

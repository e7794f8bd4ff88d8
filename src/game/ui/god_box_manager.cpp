/*
 * Decides when the guide explains something, and shows one explanation at a time. `teach` has to
 * supply the lessons first; `RequestGodBoxDisplay` then checks a wish and queues it, `frameStep`
 * waits for a calm moment, checks again and opens the dialog, and `finish` closes it and leads the
 * player on. The dialog's model holds `_speech` from the opening until `closeAndPress` lets go of
 * it, and meanwhile no other request is shown.
 */
#include "game/ui/god_box_manager.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/ui/control.h"
#include "game/backend/bridge/free_screen.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/narrative_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/highlight_manager.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<GodBoxManager> registered;

/// A row names this in the place of a mission, or of its state, when none decides.
constexpr std::string_view noMission = "None", noState = "NONE";

RowPtr<GodBoxDataData> rowOf(GodBoxID id) { return DataManager::Instance()->GodboxDataMap.get(id); }

// `Right` lets a request's calm time grow. `Busy` sets both of its counts to zero, so it can wait
// without limit. `Elsewhere` uses up its patience.
enum class Moment { Right, Busy, Elsewhere };

Moment momentFor(const GuideLesson& lesson) {
    const auto flow = SceneTransitionManager::Instance();
    const auto popUps = PopUpManager::Instance();
    if (!flow->IsAvailableForTransition() || popUps->IsLoading() || isEveryScreenCovered()) return Moment::Busy;
    const auto popUp = popUps->CurrentPopUpController();
    // `Max` stands for no pop-up on both sides. A pop-up other than the wanted one means waiting;
    // a wanted one that isn't open means the player is elsewhere.
    if ((popUp ? popUp->popUpIndex : PopUpSceneIndex::Max) != lesson.popUp)
        return popUp ? Moment::Busy : Moment::Elsewhere;
    const SceneIndexEnum screen = flow->GetLastSceneIndexOnScreen();
    if (screen == SceneIndexEnum::TutorialScene) return Moment::Busy;
    // With `Max` the lesson fits any screen that got this far.
    if (lesson.screen != SceneIndexEnum::Max && screen != lesson.screen) return Moment::Elsewhere;
    return lesson.isCovered && lesson.isCovered() ? Moment::Busy : Moment::Right;
}

}  // namespace

// May it show?

bool GodBoxManager::CanExecuteGodBox(GodBoxID id, const std::string& entryMission) {
    return Instance() && Instance()->canShow(id, entryMission);
}

// Asked when a request comes in and again just before it shows. What was seen, or is already
// fulfilled, is refused before the missions are looked at.
bool GodBoxManager::canShow(GodBoxID id, const std::string& entryMission) const {
    if (_lessons.empty()) {
        GameLog::Log("The guide has no lessons yet, and leaves out {}", enumName(id));
        return false;
    }
    const auto row = rowOf(id);
    if (!row) {
        GameLog::Log("There is no godbox data for type: {}", enumName(id));
        return false;
    }
    if (profile().HasGodBoxBeenSeen(id) || HasFulfilledConditionsPreviously(*row)) return false;

    const auto& missions = row->Missionrequriementid;
    std::size_t ready = 0, inactive = 0, otherThanEntry = 0;
    for (std::size_t i = 0; i < missions.size(); ++i) {
        // The list of states may be shorter than that of missions; a mission without an entry
        // accepts any state.
        const std::string wanted = i < row->Missionstatusrequired.size() ? row->Missionstatusrequired[i] : "";
        // The first such entry settles the matter: the lesson's own condition decides, whatever
        // the missions before it gave.
        if (missions[i] == noMission || wanted == noState) return HasFulfilledCustomConditions(id);
        if (const auto state = _missions.stateOfListed(missions[i]))
            ready += wanted.empty() || wanted == "Any" || wanted == *state;
        else
            ++inactive;
        otherThanEntry += !entryMission.empty() && entryMission != missions[i];
    }
    // One listed mission in the wanted state is enough, provided the entry mission, if given, is
    // among those of the row. For missions A and B with only A ready, entry A passes, while entry
    // C makes `otherThanEntry` 2 of 2 and is refused. A row without missions is refused too, as 0
    // equals 0.
    return otherThanEntry != missions.size() && inactive != missions.size() && ready > 0;
}

// A single completed mission makes the explanation needless, except for
// `DepartmentContentUnlocker`, where only the lesson's `isLearnt` counts.
bool GodBoxManager::HasFulfilledConditionsPreviously(const GodBoxDataData& row) const {
    if (row.GODBOXID != GodBoxID::DepartmentContentUnlocker)
        for (const std::string& mission : row.Missionrequriementid) {
            if (mission == noMission) break;
            if (_missions.isCompleted(mission)) return true;
        }
    const auto& lesson = lessonOf(row.GODBOXID);
    return lesson.isLearnt && lesson.isLearnt();
}

bool GodBoxManager::HasFulfilledCustomConditions(GodBoxID id) const {
    const auto& lesson = lessonOf(id);
    return !lesson.isDue || lesson.isDue();
}

// An id without a lesson gets an empty one, so callers test each function before they call it. The
// reference into `_lessons` doesn't outlive a new `teach`.
const GuideLesson& GodBoxManager::lessonOf(GodBoxID id) const {
    static const GuideLesson plain;
    const auto found = _lessons.find(id);
    return found == _lessons.end() ? plain : found->second;
}

void GodBoxManager::teach(GuideLessons lessons, GuideMissions missions) {
    _lessons = std::move(lessons);
    _missions = std::move(missions);
}

// The right moment

GodBoxID GodBoxManager::CurrentGodBoxID() {
    const auto self = Instance();
    if (!self) return GodBoxID::None;
    // The explanation being shown goes before those that wait.
    if (self->_speech.isHeld()) return self->_spoken;
    return self->_requests.empty() ? GodBoxID::None : self->_requests.front().id;
}

bool GodBoxManager::RequestGodBoxDisplay(GodBoxID id, GodBoxWishes wishes) {
    const auto self = Instance();
    if (!self || !DataManager::Instance()) {
        GameLog::LogError("Unable to request GodBoxDisplay because DataManager is null");
        return false;
    }
    if (!rowOf(id)) return true;
    if (!self->canShow(id, wishes.entryMission)) return false;
    // A repeated request keeps its place in the queue and its calm time, but takes the new wishes
    // and fresh patience.
    const auto former = std::ranges::find(self->_requests, id, &Request::id);
    Request& request = former == self->_requests.end() ? self->_requests.emplace_back(Request{.id = id}) : *former;
    request.wishes = std::move(wishes);
    request.secondsElsewhere = 0;
    return true;
}

void GodBoxManager::frameStep() {
    // Long enough for a screen that only shows in passing to be gone, and for the player to see where they are.
    constexpr double calm = 0.4, patience = 3;
    if (_speech.isHeld()) return;
    // Unscaled, so that slowed or halted game time doesn't hold up the guide.
    const double passed = Clock::get().unscaledDelta();
    for (std::size_t i = 0; i < _requests.size(); ++i) {
        Request& request = _requests[i];
        const Moment moment = momentFor(lessonOf(request.id));
        // The calm has to be unbroken: 0.3 seconds, one busy frame and another 0.3 don't reach
        // 0.4.
        request.calmSeconds = moment == Moment::Right ? request.calmSeconds + passed : 0;
        request.secondsElsewhere = moment == Moment::Elsewhere ? request.secondsElsewhere + passed : 0;
        if (request.calmSeconds < calm) continue;
        // Moved out before the erase, which would leave `request` referring to another entry or to
        // none. The queue is then in order if the lesson's functions add to it.
        Request chosen = std::move(request);
        _requests.erase(_requests.begin() + static_cast<std::ptrdiff_t>(i));
        // Missions and lessons may have changed while the request waited; if it no longer fits, it
        // is dropped.
        if (canShow(chosen.id, chosen.wishes.entryMission)) DisplayGodBox(rowOf(chosen.id), std::move(chosen.wishes));
        return;
    }
    // Only unbroken time elsewhere counts, so a request is given up after more than 3 seconds of
    // it.
    std::erase_if(_requests, [](const Request& request) { return request.secondsElsewhere > patience; });
}

// The dialog

void GodBoxManager::DisplayGodBox(const RowPtr<GodBoxDataData>& godboxData, GodBoxWishes wishes) {
    _spoken = godboxData->GODBOXID;
    // Saved before the dialog opens, so the explanation counts as seen even if it is closed early.
    profile().SaveGodBoxSeenData(_spoken);
    const auto& lesson = lessonOf(_spoken);
    if (lesson.opens) lesson.opens();
    const auto model = std::make_shared<GodBoxSceneModel>();
    model->GodBoxData = godboxData;
    model->OnOpenAction = std::move(wishes.onOpenAction);
    model->OnCloseAction = std::move(wishes.onCloseAction);
    // Data from the request goes before what the lesson would show.
    model->CustomData = wishes.customData.has_value() || !lesson.shows ? std::move(wishes.customData) : lesson.shows();
    model->speech = _speech.hold();
    if (const auto marks = HighlightManager::Instance()) model->silence = marks->hideMarks();
    SceneTransitionManager::Instance()->AddSceneAsync(model, Closes::Nothing, WhileLoading::Wait);
}

void GodBoxManager::finish(Ref<SceneController> dialog, std::shared_ptr<GodBoxSceneModel> model, Ref<Control> control) {
    start(closeAndPress(dialog, std::move(model), control));
}

// The parameters are values, since the routine goes on after `finish` has returned. The dialog
// goes first, then the holds, then the close action, and only then is anything pressed.
Routine GodBoxManager::closeAndPress(Ref<SceneController> dialog, std::shared_ptr<GodBoxSceneModel> model,
                                     Ref<Control> control) {
    const auto flow = SceneTransitionManager::Instance();
    const GodBoxID id = model->GodBoxData->GODBOXID;
    co_await until([flow] { return flow->IsAvailableForTransition(); });
    if (dialog) co_await flow->CloseAdditiveScene(dialog);
    // From here on others may talk, such as the next explanation.
    model->silence = {};
    model->speech = {};
    if (model->OnCloseAction) model->OnCloseAction();
    const auto& lesson = lessonOf(id);
    // The player may have done it at once.
    if (lesson.isLearnt && lesson.isLearnt()) co_return;
    // The lesson's own way of pressing comes first. Otherwise the control is clicked, but only
    // without a close action, which takes the place of the press, and only if it still exists and
    // can be pressed.
    if (lesson.presses)
        lesson.presses();
    else if (!model->OnCloseAction && control && control->canBePressed())
        control->clicked({});
    // Runs whether or not something was pressed, but not when the lesson was already learnt above.
    if (lesson.leadsOn) lesson.leadsOn();
}

void GodBoxManager::RequestGodBoxRefresh() {
    // Also covers a missing instance, for which the current id is `None`; `self` can be used
    // below.
    if (CurrentGodBoxID() != GodBoxID::RushDepartmentButton) return;
    const auto self = Instance();
    std::erase_if(self->_requests, [](const Request& request) { return request.id == GodBoxID::RushDepartmentButton; });
    if (self->_speech.isHeld()) SceneTransitionManager::Instance()->CloseAllAditiveScenes();
}

void GodBoxManager::withdraw(GodBoxID id) {
    const auto self = Instance();
    if (!self) return;
    std::erase_if(self->_requests, [id](const Request& request) { return request.id == id; });
    // A request that still waits is simply dropped; one being shown needs its dialog closed as
    // well.
    if (self->_speech.isHeld() && self->_spoken == id) self->start(self->closeUnheard());
}

// Unlike `closeAndPress`, this runs no close action, presses nothing and doesn't lead on.
Routine GodBoxManager::closeUnheard() {
    const auto flow = SceneTransitionManager::Instance();
    co_await until([flow] { return flow->IsAvailableForTransition(); });
    if (const auto dialog = flow->GetLastSceneControllerOnScreenOfType(SceneIndexEnum::GodBoxesScene))
        co_await flow->CloseAdditiveScene(dialog);
}

}  // namespace game

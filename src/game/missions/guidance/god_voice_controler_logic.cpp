/*
 * Hands out a fixed pool of bubbles to mission hints and decides when they may be seen. Rows come
 * in through addGodVoices, wait in a queue until onHospitalFocus gives them bubbles, and free
 * those again when they are closed by the player, by a condition or along with their mission.
 * frameStep looks at intervals whether anything else claims the player, and shows or hides the
 * active bubbles together. Init has to come first, since it fills the pool and sets the screen
 * that mayTalk asks.
 */
#include "game/missions/guidance/god_voice_controler_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/narrative_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/guidance/god_voice_logic.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/profile/profile_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/highlight_manager.h"

#include <algorithm>
#include <set>

namespace game {
namespace {

const Registered<GodVoiceControlerLogic> registered;

RowPtr<GodVoiceDataEntriesData> rowOf(const std::string& voiceId) {
    return DataManager::Instance()->GodVoiceDataMap.get(voiceId);
}

bool isAnythingBeingBuilt() {
    // A hospital without rooms counts as having no building work, since all_of holds for an empty
    // list.
    return !std::ranges::all_of(profile().DepartmentsOwned, [](const auto& room) { return room->isBuilt(); });
}

bool hasNext(const GodVoiceDataEntriesData& row) {
    return !row.Nextvoiceonclose.empty() && row.Nextvoiceonclose != "NONE";
}

}  // namespace

void GodVoiceControlerLogic::describe(Fields& fields) { fields("godVoices", godVoices); }

void GodVoiceControlerLogic::Init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    _freeGodVoices.assign(godVoices.begin(), godVoices.end());
}

// They come

void GodVoiceControlerLogic::addGodVoices(const RowList<GodVoiceDataEntriesData>& rows) {
    // Null rows are dropped here because activeGodVoice reads the row without a check.
    std::ranges::copy_if(rows, std::back_inserter(_queuedGodVoices), [](const auto& row) { return row != nullptr; });
}

void GodVoiceControlerLogic::onHospitalFocus() {
    // The queue is emptied before the loop, so a hint that finds no free bubble is logged and
    // doesn't wait for the next visit.
    for (const auto& row : std::exchange(_queuedGodVoices, {})) activeGodVoice(row);
    // Builders may have come before the game was closed.
    if (isAnythingBeingBuilt()) checkForceChange(ForceCloseCondition::StartConstruct);
}

void GodVoiceControlerLogic::activeGodVoice(const RowPtr<GodVoiceDataEntriesData>& row) {
    // A second request for the same Entryid must not take another bubble: the index holds one per
    // hint.
    if (_activeGodVoices.contains(row->Entryid)) return;
    if (_freeGodVoices.empty()) return GameLog::Log("not enought free god voices to use");
    const auto voice = _freeGodVoices.front();
    _freeGodVoices.pop_front();
    // A new bubble joins the state of the others. If something else holds the player's attention
    // now, it starts hidden and appears when showGodVoices next turns them on.
    voice->object().setActive(_isTalking);
    voice->initGodVoice(this, _sceneController, row);
    _activeGodVoices.add(row->Entryid, voice);
}

// They go

void GodVoiceControlerLogic::closeGodVoice(const GodVoiceDataEntriesData& row) {
    const auto voice = _activeGodVoices.get(row.Entryid);
    if (!voice) return;
    // Bubbles return at the back and are taken from the front, so the one that has just begun its
    // hiding animation is reused last.
    _freeGodVoices.push_back(voice);
    voice->closeGodVoice(row.Fastclose);
    _activeGodVoices.remove(row.Entryid);
}

void GodVoiceControlerLogic::forceCloseGodVoice(const std::string& voiceId) {
    const auto row = rowOf(voiceId);
    if (!row)
        return GameLog::LogError("[GodVoiceControlerLogic] Could not find data in GodVoiceDataMapa for voiceId = {}",
                                 voiceId);
    // The next hint takes its bubble before this one gives its own back, so a chain needs one free
    // bubble besides the one it is in.
    if (hasNext(*row)) {
        if (const auto next = rowOf(row->Nextvoiceonclose))
            activeGodVoice(next);
        else
            GameLog::LogError(
                "[GodVoiceControlerLogic] Could not find data in GodVoiceDataMapa for data.Nextvoiceonclose = {}",
                row->Nextvoiceonclose);
    }
    closeGodVoice(*row);
}

void GodVoiceControlerLogic::removeGodVoices(const RowList<GodVoiceDataEntriesData>& rows) {
    // Follows each chain to its end, since a later hint may have replaced the first by now. If A
    // leads to B and B back to A, both are taken out, then the second insert of A fails and the
    // loop stops.
    for (auto row : rows)
        // A table may lead back to where it began.
        for (std::set<std::string> removed; row && removed.insert(row->Entryid).second;
             row = hasNext(*row) ? rowOf(row->Nextvoiceonclose) : nullptr) {
            if (const auto queued = std::ranges::find(_queuedGodVoices, row); queued != _queuedGodVoices.end())
                _queuedGodVoices.erase(queued);
            closeGodVoice(*row);
        }
}

void GodVoiceControlerLogic::checkForceChange(ForceCloseCondition condition) {
    // The ids are gathered first, because forceCloseGodVoice adds to and removes from the index
    // that this loop walks.
    std::vector<std::string> done;
    for (const auto& [id, voice] : _activeGodVoices)
        if (const auto row = rowOf(id); row && row->FORCECLOSECONDITION == condition) done.push_back(id);
    for (const std::string& id : done) forceCloseGodVoice(id);
}

void GodVoiceControlerLogic::resetGodVoices() {
    _queuedGodVoices.clear();
    // A copy, as closing takes them out.
    for (const auto& [id, voice] : Index(_activeGodVoices))
        if (const auto row = rowOf(id)) closeGodVoice(*row);
}

// One voice at a time

bool GodVoiceControlerLogic::mayTalk() const {
    const auto flow = SceneTransitionManager::Instance();
    // The empty index answers first, so before Init, when no bubble can be active,
    // _sceneController isn't touched. The last condition keeps hints silent while the missions
    // button is expected to point the way, unless a highlight is already under way.
    return !_activeGodVoices.empty() && flow->IsAvailableForTransition() && !flow->IsAnyAdditiveSceneActive() &&
           !PopUpManager::Instance()->IsAnyActivePopUp() && !GodBoxManager::isGodBoxOpen() &&
           _sceneController->IsSceneCameraEnabled() && !_sceneController->IsInEditMode() &&
           !_sceneController->Limits()->IsInSelectionState() &&
           (HighlightManager::Instance()->isUnderWay() || !MissionsButtonGuide::isExpected());
}

void GodVoiceControlerLogic::frameStep() {
    if (!_sceneController || !_nextLook.isDue()) return;
    // Whoever has strayed hears where to go, besides the mark on what leads there.
    const bool talks =
        mayTalk() && (!ButtonHighlightController::isAnyShown() || HighlightManager::Instance()->hasPlayerStrayed());
    if (talks != _isTalking) showGodVoices(talks);
}

void GodVoiceControlerLogic::showGodVoices(bool show) {
    _isTalking = show;
    for (const auto& [id, voice] : _activeGodVoices) voice->setShown(show);
}

}  // namespace game

/*
 * Lists the town rescues that are over and offers another try at the lost ones. The canvas makes
 * one entry from the template for each record that DisasterManager returns, and the entry fills
 * itself in its Init. What an entry shows is the state at that moment; a press goes to
 * DisasterReplayOrder, which checks the conditions again. When the canvas is disabled it destroys
 * its entries, so the next Init starts with an empty list.
 */
#include "game/disasters/replay_disaster_canvas_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/rows/disaster_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/disasters/disaster_replay_order.h"

namespace game {
namespace {

const Registered<ReplayDisasterButtonLogic> registeredButton;
const Registered<ReplayDisasterCanvasLogic> registered;

}  // namespace

void ReplayDisasterButtonLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_explanation, _disasterLabelText, _disasterReplayCostText, _completedLabel,
                                    _laterLabel, _playAgainButton));
    // Makes the method reachable by its name, so the text has to stay in step with whatever refers
    // to it.
    fields.method("ReplayDisaster", this, &ReplayDisasterButtonLogic::ReplayDisaster);
}

void ReplayDisasterButtonLogic::Init(const RecordPtr<DisasterStatus>& status) {
    _disasterStatus = status;
    const auto row = DataManager::Instance()->DisasterConfigDataMap.get(status->id);
    // Kept so that a press orders at the same price that the label shows.
    _cost = row->Replaycost;
    _disasterLabelText->setKey(row->Titlekey);
    _disasterReplayCostText->setText(std::to_string(_cost));
    _completedLabel->setActive(status->status == DisasterState::CompletedSuccesfully);
    const bool canReplay = DisasterManager::Instance()->canReplay(*status);
    _playAgainButton->object().setActive(canReplay);
    // A lost rescue shows either this label or the button, depending on canReplay, and so never
    // both.
    _laterLabel->setActive(!canReplay && status->status == DisasterState::CompletedWithFailure);
    const int missing = DisasterReplayOrder::missingFor(_cost);
    // Too few gems leave the button in sight but disabled, and the explanation gives the number:
    // at a cost of 50 with 30 gems, 20 are missing.
    _playAgainButton->setInteractable(missing == 0);
    _explanation->object().setActive(canReplay);
    _explanation->setText(missing > 0 ? formatText(localised("DisasterScenes/Again_Missing"), {missing})
                                      : formatText(localised("DisasterScenes/Again_Buys"),
                                                   {Constants::formatTime(DisasterManager::preparationTime(), false)}));
}

// The gems or the current rescue may have changed since Init, and place then refuses; the answer
// is dropped, so nothing happens.
void ReplayDisasterButtonLogic::ReplayDisaster() { DisasterReplayOrder::place(*_disasterStatus, _cost); }

void ReplayDisasterCanvasLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_contentParent, _nothingYet, _entryTemplate));
}

// Entries are added to the list without clearing it, so a second call without disabled in between
// would show each rescue twice.
void ReplayDisasterCanvasLogic::Init() {
    for (const auto& disaster : DisasterManager::Instance()->GetAllCompletedDisasters()) {
        SceneObject& entry = World::get().instantiate(_entryTemplate, _contentParent.get());
        entry.setLayerOfAll(object().layer);
        _instancedDisasterButtons.emplace_back(&entry.require<ReplayDisasterButtonLogic>());
        _instancedDisasterButtons.back()->Init(disaster);
    }
    setShown(_nothingYet, _instancedDisasterButtons.empty());
}

void ReplayDisasterCanvasLogic::disabled() {
    // The exchange empties the member before the first entry is destroyed, so the list never holds
    // entries that are half gone. An entry whose object no longer exists is passed over.
    for (const auto& entry : std::exchange(_instancedDisasterButtons, {}))
        if (entry) entry->object().destroy();
}

}  // namespace game

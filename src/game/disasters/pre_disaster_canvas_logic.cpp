/*
 * Drives the screen for the time before a town rescue. Init finds the row, fills the reward boxes
 * and chooses between the regular and the coming-soon panel. After that, frameStep asks
 * DisasterManager for the phase in every frame and sets texts and timer to match, so a change
 * there shows without any notice being sent. Once the rescue is active, control goes to the main
 * canvas, which shows its window.
 */
#include "game/disasters/pre_disaster_canvas_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/rows/disaster_tables.h"
#include "game/disasters/disaster_main_canvas_logic.h"
#include "game/disasters/disaster_manager.h"
#include "game/disasters/disaster_pop_ups.h"
#include "game/profile/profile_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/mission_reward_helper.h"

namespace game {
namespace {

const Registered<PreDisasterCanvasLogic> registered;

}  // namespace

void PreDisasterCanvasLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_titleLabel, _descriptionLabel, _reputationLabel, _timerCaption,
                                    _disasterRemainingTime, _reputationProgress, _regularContentPanel, _comingSoonPanel,
                                    _timerObjParent, _reputationRequirementMetMarker));
}

void PreDisasterCanvasLogic::Init(const std::string& disasterID, Ref<DisasterMainCanvasLogic> controller) {
    _canvasLogic = controller;
    // An id without a row leaves this null; the coming-soon panel then takes over, and frameStep
    // does nothing.
    _disasterData = DataManager::Instance()->DisasterConfigDataMap.get(disasterID);
    _regularContentPanel->setActive(_disasterData != nullptr);
    _comingSoonPanel->setActive(!_disasterData);
    if (_disasterData) DisplayDisasterRewards(*_disasterData, object().componentsBelow<MissionRewardHelper>());
    if (DisasterManager::Instance()->IsInInterDisasterColdown())
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::DisasterTab);
}

void PreDisasterCanvasLogic::frameStep() {
    if (!_disasterData) return;
    DisplayNeededReputation();
    const auto disasters = DisasterManager::Instance();
    const auto disaster = disasters->CurrentDisaster();
    const bool isResting = disasters->IsInInterDisasterColdown();
    // The current rescue may be missing, but it may also be one that is already finished, so its
    // status has to be checked and not just its presence.
    const bool isInPreparation = disaster && disaster->status == DisasterState::InPreparation;
    _timerObjParent->setActive(isResting || isInPreparation);
    // Nobody knows yet what it will be.
    _titleLabel->setKey(isInPreparation ? _disasterData->Titlekey : "DisasterScenes/Quiet");
    _descriptionLabel->setKey(isInPreparation ? _disasterData->Descriptionkey : "DisasterScenes/Prepare");
    // After the rest, the next one still waits for more people to know the hospital.
    _timerCaption->setKey(isResting ? "DisasterScenes/Quiet_For" : "DisasterScenes/Starts_In");
    // The rest is tested first, just as for the caption, so that the time belongs to the words
    // beside it. When neither timer applies, the only thing left to look for is a rescue that has
    // become active.
    if (isResting)
        showTime(ProfileManager::Instance()->LocalProfileData->InterDisasterGenerationColdownEnd);
    else if (isInPreparation)
        showTime(disaster->preparationTimeEnding);
    else if (disaster && disaster->status == DisasterState::Active)
        _canvasLogic->DisplayActiveDisasterWindow();
}

void PreDisasterCanvasLogic::DisplayNeededReputation() const {
    const int collected = ProfileManager::Instance()->GetTotalReputation(), needed = _disasterData->Reputationthreshold;
    _reputationLabel->setText(formatAmount(collected) + "/" + formatAmount(needed));
    // Reaching the threshold exactly is enough.
    _reputationRequirementMetMarker->setActive(collected >= needed);
    // With 150 of 200 the slider stands at 0.75. A threshold of 0 asks for nothing, so it shows as
    // full and the division is avoided.
    _reputationProgress->setValue(needed > 0 ? static_cast<float>(collected) / static_cast<float>(needed) : 1);
}

// The time left is worked out anew from the fixed end instead of being counted down, so slow or
// skipped frames don't make it drift.
void PreDisasterCanvasLogic::showTime(DateTime end) const {
    Constants::formatTimeAndSetText(_disasterRemainingTime, end - TimeManager::Instance()->CurrentTime(), true);
}

}  // namespace game

/*
 * Fills and closes the two pop-ups of a town rescue: the alarm at its beginning and the notice of
 * its failure. Each Init takes the id from its model, then the saved record from the profile for
 * the state and the row from the tables for the texts. Closing has effects too: the alarm tells
 * the opening story and saves the profile, while the failure notice tells the closing story and
 * lets DisasterManager finish the rescue.
 */
#include "game/disasters/disaster_pop_ups.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/rows/disaster_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/events/screens/gift_look.h"
#include "game/profile/profile_manager.h"
#include "game/ui/mission_reward_helper.h"

namespace game {
namespace {

const Registered<DisasterStartPopupSceneController> registeredStart;
const Registered<DisasterEndFailPopUpSceneController> registeredFailure;

RecordPtr<DisasterStatus> savedStatus(const std::string& disasterId) {
    return ProfileManager::Instance()->LocalProfileData->GetDisasterState(disasterId);
}

}  // namespace

// Boxes and rewards are matched by position. With 3 types, 2 amounts and 4 boxes the count is 2,
// so boxes 0 and 1 are filled and boxes 2 and 3 are hidden. Rewards beyond the last box aren't
// shown.
void DisplayDisasterRewards(const DisasterDataEntriesData& disaster, const std::vector<MissionRewardHelper*>& boxes) {
    const auto given = DisasterManager::withRewardsForPlayer(disaster);
    const std::size_t count = std::min(given.Rewardtypes.size(), given.Rewardamounts.size());
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        boxes[i]->object().setActive(i < count);
        if (i < count) GiftLook(given.Rewardtypes[i], given.Rewardamounts[i]).showIn(*boxes[i]);
    }
}

// ---- It begins ----

void DisasterStartPopupSceneController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_disasterNowPanel, _remainingTimePanel, _remainingPrepTimeLabel));
}

void DisasterStartPopupSceneController::Init(std::shared_ptr<PopUpModel> model) {
    // A cast to a reference throws std::bad_cast for a model of another type, so this pop-up has
    // to be opened with a DisasterPopUpModel.
    const auto& disaster = dynamic_cast<const DisasterPopUpModel&>(*model);
    popUpIndex = model->popUpIndex;
    _disasterStatus = savedStatus(disaster.DisasterID);
    _countsDown = disaster.useRemainingTime;
    showWhen(_countsDown);
    const auto row = DataManager::Instance()->DisasterConfigDataMap.get(disaster.DisasterID);
    if (!row) return;
    _titleText->setKey(row->Titlekey);
    _descriptionText->setKey(row->Descriptionkey);
    DisplayDisasterRewards(*row, object().componentsBelow<MissionRewardHelper>());
}

void DisasterStartPopupSceneController::showWhen(bool isStillComing) const {
    setShown(_remainingTimePanel, isStillComing);
    setShown(_disasterNowPanel, !isStillComing);
}

void DisasterStartPopupSceneController::frameStep() {
    // Without a countdown the panels stay as Init has set them.
    if (!_countsDown || !_disasterStatus) return;
    const TimeSpan left = _disasterStatus->preparationTimeEnding - TimeManager::Instance()->CurrentTime();
    // It may break out while the player reads, or before the player comes to it.
    showWhen(left > TimeSpan());
    // The difference turns negative once the moment has passed; the label then stays at zero.
    Constants::formatTimeAndSetText(_remainingPrepTimeLabel, std::max(left, TimeSpan()), true);
}

// The exchange empties the narratives in the record while handing them over, so closing the pop-up
// again finds no story to tell.
bool DisasterStartPopupSceneController::OnForcedClose() {
    // Told once, also to a player who starts the game again before it breaks out.
    if (_disasterStatus)
        DisasterManager::Instance()->DisplayNarrative(std::exchange(_disasterStatus->startNarratives, std::nullopt));
    // Keeps the emptied narratives in the profile; otherwise the story would come again after a
    // restart.
    ProfileManager::Instance()->SaveAfterFrame();
    return PopUpController::OnForcedClose();
}

// ---- It was too much ----

void DisasterEndFailPopUpSceneController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_progressLabel, _progresSlider));
}

void DisasterEndFailPopUpSceneController::Init(std::shared_ptr<PopUpModel> model) {
    popUpIndex = model->popUpIndex;
    // The reference points into the model, which the parameter keeps alive until Init ends.
    const std::string& id = dynamic_cast<const DisasterFailPopUpModel&>(*model).DisasterID;
    _disasterStatus = savedStatus(id);
    if (const auto row = DataManager::Instance()->DisasterConfigDataMap.get(id)) {
        _titleText->setKey(row->Titlekey);
        _descriptionText->setKey(row->Failuredescriptionkey);
    }
    const int done = _disasterStatus->GetMissionsCompleted(), all = _disasterStatus->missionCount();
    _progressLabel->setText(fmt::format("{}/{}", done, all));
    // With 2 of 5 missions done the slider stands at 0.4. The casts avoid an integer division,
    // which would give 0 until the last mission, and a rescue without missions gives 0 instead of
    // a division by zero.
    _progresSlider->setValue(all > 0 ? static_cast<float>(done) / static_cast<float>(all) : 0);
}

bool DisasterEndFailPopUpSceneController::OnForcedClose() {
    const auto disasters = DisasterManager::Instance();
    // FinishCurrentDisaster acts on whichever rescue is current, so without this comparison a
    // pop-up left over from an earlier one could end another.
    if (_disasterStatus && disasters->CurrentDisaster() == _disasterStatus) {
        disasters->DisplayNarrative(_disasterStatus->failureEndNarratives);
        disasters->FinishCurrentDisaster();
    }
    return PopUpController::OnForcedClose();
}

}  // namespace game

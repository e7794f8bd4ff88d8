#include "game/staff/training_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/kept_order.h"
#include "game/data/data_manager.h"
#include "game/data/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/staff_more_info_scene_controller.h"
#include "game/staff/staff_training.h"

#include <algorithm>

namespace game {
namespace {

KeptOrder<TrainingOrder> kept("trainingOrder");

StaffTraining trainingOf(const RecordPtr<ProfileStaffData>& staff) {
    return {DataManager::Instance()->StaffConfigurationDataMap.get(staff->StaffTypeID), staff};
}

}  // namespace

void TrainingOrder::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, staffType, bundle, stat, level, notes));
}

bool TrainingOrder::isUnderWay() { return kept.underWay.isHeld(); }

bool TrainingOrder::place(const RecordPtr<ProfileStaffData>& staff, TrainingItemTypes stat, Trained onTrained) {
    const StaffTraining training = trainingOf(staff);
    const auto nextLevel = training.nextLevelOf(stat);
    if (isUnderWay() || !nextLevel || !nextLevel->Buyable()) return false;
    TrainingOrder order;
    order.id = kept.newId();
    order.staffType = staff->StaffTypeID;
    order.bundle = nextLevel->Data.name;
    order.stat = stat;
    order.level = training.getCurrentLevelForTrainingStat(stat);
    order.notes = std::min(training.getPointsForNextLevelForTrainingStats(stat), StaffTraining::notesOf(stat));
    kept.keep(order);
    order.ask(onTrained);
    return true;
}

void TrainingOrder::takeUp() {
    if (isUnderWay()) return;
    if (const auto order = kept.left()) order->ask({});
}

void TrainingOrder::ask(const Trained& onTrained) const {
    const auto nextLevel = GameData::Bundles()->get(bundle);
    if (!nextLevel) return kept.forget();
    nextLevel->Buy(
        PlayerDataUpdateReasons::ItemUpgrade, Constants::QORV_STAFFSCREEN, Constants::REASON_STAFF_UPGRADE, id,
        [order = *this, onTrained, hold = kept.underWay.hold()](const auto&) { order.fulfil(onTrained); },
        [] { kept.forget(); });
}

void TrainingOrder::fulfil(const Trained& onTrained) const {
    const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByType(staffType);
    if (!staff) return kept.forget();
    GameData::Items()->get(stat)->Balance(-notes, Constants::QORV_ITEMUSE, Constants::QORV_STAFFSCREEN,
                                          Constants::REASON_TRAINING_CARD, id + "-notes",
                                          [hold = kept.underWay.hold()](const auto&) {});
    StaffTraining training = trainingOf(staff);
    // The profile may have been saved with it before a kill.
    if (training.getCurrentLevelForTrainingStat(stat) == level) {
        training.TrainingStaffUpgrade(stat, static_cast<float>(training.getPointsForNextLevelForTrainingStats(stat)));
        StaffMoreInfoSceneController::checkDepartmentStateAfterTrainingStatChange(staff->StaffID);
        StaffMoreInfoSceneController::checkStaffStateAfterTrainingStatChange(staff, stat);
        ProfileManager::Instance()->LocalProfileData->AddTrainingUsed();
        AnalyticsManager::CharactersTraining(staffType, stat, level + 1);
    }
    ProfileManager::Instance()->SaveProfile();
    kept.forget();
    if (onTrained) onTrained(notes);
}

}  // namespace game

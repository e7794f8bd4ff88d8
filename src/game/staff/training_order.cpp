#include "game/staff/training_order.h"

#include "engine/base/hold.h"
#include "engine/scene/fields.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/constants.h"
#include "game/data/data_manager.h"
#include "game/data/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/staff_more_info_scene_controller.h"
#include "game/staff/staff_training.h"

#include <algorithm>
#include <optional>

namespace game {
namespace {

constexpr const char* orderKey = "trainingOrder";

/// Until the publisher has answered.
Held underWay;

StaffTraining trainingOf(const RecordPtr<ProfileStaffData>& staff) {
    return {DataManager::Instance()->StaffConfigurationDataMap.get(staff->StaffTypeID), staff};
}

void forget() { KeyValueStore::get().setText(orderKey, ""); }

}  // namespace

void TrainingOrder::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, staffType, bundle, stat, level, notes));
}

bool TrainingOrder::isUnderWay() { return underWay.isHeld(); }

bool TrainingOrder::place(const RecordPtr<ProfileStaffData>& staff, TrainingItemTypes stat, Trained onTrained) {
    const StaffTraining training = trainingOf(staff);
    const auto nextLevel = training.nextLevelOf(stat);
    if (isUnderWay() || !nextLevel || !nextLevel->Buyable()) return false;
    TrainingOrder order;
    order.id = fmt::format("training-{}", TimeManager::Instance()->CurrentTime().toFileTime());
    order.staffType = staff->StaffTypeID;
    order.bundle = nextLevel->Data.name;
    order.stat = stat;
    order.level = training.getCurrentLevelForTrainingStat(stat);
    order.notes = std::min(training.getPointsForNextLevelForTrainingStats(stat), StaffTraining::notesOf(stat));
    KeyValueStore::get().setText(orderKey, valueToText(order));
    order.ask(onTrained);
    return true;
}

void TrainingOrder::takeUp() {
    const std::string text = KeyValueStore::get().text(orderKey);
    if (text.empty() || isUnderWay()) return;
    std::optional<TrainingOrder> order;
    guarded(orderKey, [&] { order = valueFromForeignJson<TrainingOrder>(Json::parse(text)); });
    if (order)
        order->ask({});
    else
        forget();
}

void TrainingOrder::ask(const Trained& onTrained) const {
    const auto nextLevel = GameData::Bundles()->get(bundle);
    if (!nextLevel) return forget();
    nextLevel->Buy(
        PlayerDataUpdateReasons::ItemUpgrade, Constants::QORV_STAFFSCREEN, Constants::REASON_STAFF_UPGRADE, id,
        [order = *this, onTrained, hold = underWay.hold()](const auto&) { order.fulfil(onTrained); }, forget);
}

void TrainingOrder::fulfil(const Trained& onTrained) const {
    const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByType(staffType);
    if (!staff) return forget();
    GameData::Items()->get(stat)->Balance(-notes, Constants::QORV_ITEMUSE, Constants::QORV_STAFFSCREEN,
                                          Constants::REASON_TRAINING_CARD, id + "-notes",
                                          [hold = underWay.hold()](const auto&) {});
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
    forget();
    if (onTrained) onTrained(notes);
}

}  // namespace game

/*
 * Carries one training purchase from the tap to the raised stat. place() checks what can be bought
 * and writes it down as a TrainingOrder, ask() takes the cash and then the notes, and fulfil()
 * raises the stat. The steps share only the order's fields, so ask() and fulfil() look up the
 * bundle and the staff member again by name.
 */
#include "game/staff/training_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/staff/staff_more_info_scene_controller.h"
#include "game/staff/staff_training.h"

#include <algorithm>

namespace game {
namespace {

KeptOrder<TrainingOrder> trainings("trainingOrder");

StaffTraining trainingOf(const RecordPtr<ProfileStaffData>& staff) {
    return {DataManager::Instance()->StaffConfigurationDataMap.get(staff->StaffTypeID), staff};
}

}  // namespace

void TrainingOrder::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(id, staffType, bundle, stat, level, notes));
}

bool TrainingOrder::isUnderWay() { return trainings.isUnderWay(); }

bool TrainingOrder::place(const RecordPtr<ProfileStaffData>& staff, TrainingItemTypes stat,
                          std::function<void(int spentNotes)> onTrained) {
    const StaffTraining training = trainingOf(staff);
    const auto nextLevel = training.nextLevelOf(stat);
    // An order that stops here leaves nothing behind, and onTrained is not called for it.
    if (isUnderWay() || !nextLevel || !nextLevel->Buyable()) return false;
    TrainingOrder order;
    order.staffType = staff->StaffTypeID;
    order.bundle = nextLevel->Data.name;
    order.stat = stat;
    order.level = training.getCurrentLevelForTrainingStat(stat);
    // The smaller of wanted and owned: with 12 wanted and 9 owned the order takes 9. With none
    // owned it is 0, and ask() then skips the notes.
    order.notes = std::min(training.getPointsForNextLevelForTrainingStats(stat), StaffTraining::notesOf(stat));
    return trainings.place(order, [onTrained = std::move(onTrained), notes = order.notes](bool isPaid) {
        if (isPaid && onTrained) onTrained(notes);
    });
}

void TrainingOrder::ask(const OrderAnswer& answer) const {
    const auto nextLevel = GameData::Bundles()->get(bundle);
    if (!nextLevel) return answer.refused();
    // Works on a copy of the order, because the answer to the purchase may come after this object
    // is gone.
    const auto takeNotes = [order = *this, answer](const auto&) {
        if (order.notes == 0) return answer.granted();
        // The money is paid: whoever has lost the notes meanwhile learns all the same. Otherwise the books take nothing
        // now, and are asked again when the hospital opens the next time.
        const auto onRefused = [order, answer] {
            if (StaffTraining::notesOf(order.stat) < order.notes) answer.granted();
        };
        // The suffix gives the notes an id apart from the cash booking, and the same one whenever
        // the order is asked again.
        GameData::Items()
            ->get(order.stat)
            ->Balance(-order.notes, Constants::QORV_ITEMUSE, Constants::QORV_STAFFSCREEN,
                      Constants::REASON_TRAINING_CARD, order.id + "-notes", answer.granted, onRefused);
    };
    nextLevel->Buy(PlayerDataUpdateReasons::ItemUpgrade, Constants::QORV_STAFFSCREEN, Constants::REASON_STAFF_UPGRADE,
                   id, takeNotes, answer.refused);
}

void TrainingOrder::fulfil() const {
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    const auto staff = profile->GetStaffProfileDataByType(staffType);
    // Someone who has left the staff meanwhile can't be trained, so the order ends without effect.
    if (!staff || !profile->GetStaffDataById(staff->StaffID)) return;
    StaffTraining training = trainingOf(staff);
    // Passes the full points of the next level, not order.notes, which may be fewer.
    training.TrainingStaffUpgrade(stat, static_cast<float>(training.getPointsForNextLevelForTrainingStats(stat)));
    StaffMoreInfoSceneController::checkDepartmentStateAfterTrainingStatChange(staff->StaffID);
    StaffMoreInfoSceneController::checkStaffStateAfterTrainingStatChange(staff, stat);
    profile->AddTrainingUsed();
    AnalyticsManager::CharactersTraining(staffType, stat, level + 1);
}

}  // namespace game

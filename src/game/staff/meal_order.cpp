/*
 * Gives a member of staff a meal by way of an order: `place` starts it, `ask` has the consumable
 * booked, and `fulfil` raises the energy in the profile. The order keeps the staff type rather
 * than the record, so `fulfil` looks the member up afresh. `meals` holds the orders under way,
 * which `place` consults to refuse a second one.
 */
#include "game/staff/meal_order.h"

#include "game/boosts/consumable_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/social_manager.h"
#include "game/staff/staff_more_info_scene_controller.h"

namespace game {
namespace {

KeptOrder<MealOrder> meals("mealOrder");

}  // namespace

void MealOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, staffType, tier)); }

bool MealOrder::place(const RecordPtr<ProfileStaffData>& staff, ConsumableType tier, std::function<void()> onEaten) {
    for (const MealOrder& meal : meals.underWay())
        if (meal.staffType == staff->StaffTypeID) return false;
    return meals.place({.id = "", .staffType = staff->StaffTypeID, .tier = tier},
                       [onEaten = std::move(onEaten)](bool isServed) {
                           // An order that isn't served ends without a call to `onEaten`.
                           if (isServed && onEaten) onEaten();
                       });
}

void MealOrder::ask(const OrderAnswer& answer) const {
    ConsumableManager::Instance()->SetConsumableUse(tier, id, answer.granted, answer.refused);
}

void MealOrder::fulfil() const {
    const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByType(staffType);
    if (!staff) return;
    // The energy goes up first, so that both checks below run on the new level.
    staff->updateEnergy(static_cast<float>(ConsumableManager::Instance()->GetEnergyItemAmountRecovered(tier)));
    StaffMoreInfoSceneController::checkDepartmentStateAfterTrainingStatChange(staff->StaffID);
    StaffMoreInfoSceneController::checkStaffStateAfterEnergyRecovery(staff);
    SocialManager::OnAchievement(SocialManager::c_achRechargeID);
}

}  // namespace game

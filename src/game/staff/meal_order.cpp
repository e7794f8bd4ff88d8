#include "game/staff/meal_order.h"

#include "game/core/kept_order.h"
#include "game/profile/profile_manager.h"
#include "game/services/social_manager.h"
#include "game/staff/staff_more_info_scene_controller.h"
#include "game/store/consumable_manager.h"

namespace game {
namespace {

KeptOrder<MealOrder> kept("mealOrder");

}  // namespace

void MealOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, staffType, tier)); }

bool MealOrder::isUnderWay() { return kept.underWay.isHeld(); }

bool MealOrder::place(const RecordPtr<ProfileStaffData>& staff, ConsumableType tier, std::function<void()> onEaten) {
    if (isUnderWay()) return false;
    MealOrder order;
    order.id = kept.newId();
    order.staffType = staff->StaffTypeID;
    order.tier = tier;
    kept.keep(order);
    order.ask(onEaten);
    return true;
}

void MealOrder::takeUp() {
    if (isUnderWay()) return;
    if (const auto order = kept.left()) order->ask({});
}

void MealOrder::ask(const std::function<void()>& onEaten) const {
    ConsumableManager::Instance()->SetConsumableUse(
        tier, id,
        [order = *this, onEaten, hold = kept.underWay.hold()](const auto&) {
            order.serve();
            kept.forget();
            if (onEaten) onEaten();
        },
        [] { kept.forget(); });
}

void MealOrder::serve() const {
    const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByType(staffType);
    if (!staff) return;
    staff->updateEnergy(static_cast<float>(ConsumableManager::Instance()->GetEnergyItemAmountRecovered(tier)));
    StaffMoreInfoSceneController::checkDepartmentStateAfterTrainingStatChange(staff->StaffID);
    StaffMoreInfoSceneController::checkStaffStateAfterEnergyRecovery(staff);
    ProfileManager::Instance()->SaveProfile();
    SocialManager::OnAchievement(SocialManager::c_achRechargeID);
}

}  // namespace game

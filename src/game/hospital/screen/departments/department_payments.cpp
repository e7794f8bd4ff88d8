/*
 * Weighs a price against the player's balance, rushes whatever a department is busy with, and
 * opens the store over the hospital screen. The functions keep no state between calls. The rush
 * pop-up asks canPay first, then goes on to hurry or, when the balance falls short, to
 * openStoreFor.
 */
#include "game/hospital/screen/departments/department_payments.h"

#include "game/backend/bridge/game_data.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/records/profile_department_data.h"

namespace game::DepartmentPayments {

bool canPay(GameBundle::Price price) {
    const auto wallet = GameData::Currencies()->get(price.currency);
    // A currency without a wallet counts as too little money. A price equal to the balance can be
    // paid, so 50 of 50 is enough.
    return wallet && wallet->FetchNewestBalance() >= price.price;
}

bool hurry(const DepartmentObjectLogic& department, GameBundle::Price price, const std::string& details) {
    const ProfileDepartmentData& record = *department.ProfileDepartmentData();
    BuildingRush rush;
    rush.roomNumber = record.RoomNumber;
    // The start time must belong to the process that the state names. States other than
    // OnConstruction and Upgrading count as a work cycle and send WorkingStartTime.
    rush.startTime = department.State() == DepartmentState::OnConstruction ? record.ConstructionStartTime
                     : department.State() == DepartmentState::Upgrading    ? record.UpgradeStartTime
                                                                           : record.WorkingStartTime;
    rush.price = price.price;
    rush.currency = price.currency;
    rush.location = department.getDepartmentAnalyticEventName();
    rush.details = details;
    return rush.place();
}

void openStoreFor(GameBundle::Price price, std::function<void()> onBack) {
    const auto flow = SceneTransitionManager::Instance();
    const auto hospital = flow->currentScene<HospitalMainViewController>();
    flow->AddSceneAsync(StoreSceneModel::sellingMoneyFor(price, hospital, std::move(onBack)));
}

}  // namespace game::DepartmentPayments

/*
 * Shows what has come from the store, one prize after the other. `Init` makes a list of entries
 * out of the model and shows the first; `OnForcedClose` steps on to the next as long as one is
 * left, and then leaves the closing to the base class. `_rewardIdx` links the two: it counts the
 * entries shown so far. The hospital's check for missions is switched off before the first prize
 * and comes back on in `destroyed`. Two further methods lead the player on to the skins.
 */
#include "game/store/purchases/store_reward_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/popup_offer_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/hospital_top_bar_buttons.h"
#include "game/missions/rewards/mission_complete_screen_logic.h"
#include "game/profile/profile_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/models/skin_scene_model.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<StoreRewardPopUpController> registered;

// Only the first item counts. An unknown or empty bundle gives 0, so its reward is still shown,
// with that amount.
int firstAmountOf(const std::string& bundleName) {
    const auto bundle = GameData::Bundles()->get(bundleName);
    return bundle && !bundle->Items().empty() ? bundle->Items().front().Amount : 0;
}

}  // namespace

void StoreRewardPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_prizeScreen, _trainingRewardPaths));
}

void StoreRewardPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _rewardModel = std::dynamic_pointer_cast<StoreRewardPopUpModel>(model);
    if (!_rewardModel) throw std::invalid_argument("the pop-up for what has come needs its own model");
    popUpIndex = _rewardModel->popUpIndex;
    // `entries` reads the model without a check, so this has to come after the test above.
    _storeRewards = entries();
    _prizeScreen->Init();
    // Must come before `SetNextStoreReward`, whose `at` would throw on an empty list. The check
    // for missions hasn't been switched off yet at this point.
    if (_storeRewards.empty()) return Close();
    ToggleMissionCheck(false);
    SetNextStoreReward();
}

// Runs for a pop-up that closed at once, too, and sets the flag there although `Init` never
// cleared it.
void StoreRewardPopUpController::destroyed() { ToggleMissionCheck(true); }

void StoreRewardPopUpController::SkinsHamburgerGodbox() {
    constexpr std::size_t few = 2;
    // With two skins the box is still asked for, with three no longer.
    if (ProfileManager::Instance()->LocalProfileData->OwnedSkins.size() <= few)
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::HospitalSkinsHamburgerButton);
}

void StoreRewardPopUpController::SkinsOnCloseLastGodbox() {
    const auto flow = SceneTransitionManager::Instance();
    // Applies only if the hospital is the current scene; the scene with the skins opens in either
    // case.
    if (const auto hospital = flow->currentScene<HospitalMainViewController>())
        hospital->HudLogic()->HamburgerButton()->avoidToCancelOnFocus = false;
    flow->AddSceneAsync(std::make_shared<SkinSceneModel>(), Closes::Last);
}

void StoreRewardPopUpController::ToggleMissionCheck(bool flag) const {
    // There is no model if `Init` refused it or never ran, and a model may come without a
    // hospital.
    if (_rewardModel && _rewardModel->hospitalController) _rewardModel->hospitalController->CheckMissionsFlag = flag;
}

// What has come

std::vector<StoreRewardEntry> StoreRewardPopUpController::entries() const {
    // The order of these tests is the order of precedence: a model with both a `directRewardId`
    // and `itemData` shows the direct reward alone. `IsResource` without its row falls through to
    // the other sources.
    if (_rewardModel->IsResource && _rewardModel->resourceData) return {resource()};
    if (!_rewardModel->directRewardId.empty()) return {directReward()};
    // An empty list makes `Init` close the pop-up.
    if (!_rewardModel->itemData) return {};
    if (_rewardModel->itemData->CONSUMABLETYPE == ConsumableType::TrainingCardBox) return notes();
    return {consumable()};
}

StoreRewardEntry StoreRewardPopUpController::resource() const {
    const auto& row = *_rewardModel->resourceData;
    // The amount comes from the bundle that is sold, not from the model as in the other single
    // entries.
    return {.itemName = row.Titlekey,
            .itemDesc = row.Desckey,
            .itemAmount = firstAmountOf(row.QORVid),
            .imagePath = row.Offericonname};
}

StoreRewardEntry StoreRewardPopUpController::directReward() const {
    const auto data = DataManager::Instance();
    const std::string& id = _rewardModel->directRewardId;
    const MissionRewardType type = _rewardModel->directRewardType;
    // Filled in before any skin is looked up, so amount, template and id are there even if the
    // lookup fails; the texts and pictures then stay empty.
    StoreRewardEntry entry{.itemAmount = _rewardModel->directRewardAmount,
                           .rewardTemplate = MissionRewardConfig::GetPrefabForRewardType(type),
                           .itemRewardId = id};
    // Both tables are searched for the same id, and the type then decides which row counts.
    const auto department = data->SkinDepartmentDataMap.get(id);
    const auto hospital = data->SkinDataDataMap.get(id);
    if (type == MissionRewardType::DepartmentSkin && department) {
        entry.itemName = department->Namelocalizedkey;
        entry.itemDesc = department->Descriptionlocalizedkey;
        entry.imagePath = department->Imageassetname;
        entry.imageBundle = department->Imageassetbundlename;
        entry.iconImagePath = department->Iconassetname;
        entry.iconImageBundle = department->Iconassetbundlename;
    } else if (type == MissionRewardType::HospitalSkin && hospital) {
        entry.itemName = hospital->Namelocalizedkey;
        entry.itemDesc = hospital->Descriptionlocalizedkey;
        entry.imagePath = hospital->Iconname;
        entry.imageBundle = hospital->Iconbundle;
        entry.iconImagePath = hospital->Materialiconpath;
        entry.iconImageBundle = hospital->Materialiconbundle;
    } else if (type == MissionRewardType::DepartmentSkin || type == MissionRewardType::HospitalSkin) {
        // Skins that were found have been dealt with above, so a skin gets here only if its row is
        // missing.
        GameLog::LogError("Could not find Skin Data with id '{}' for showing rewards.", id);
    } else {
        GameLog::LogError("Reward for type '{}' not implemented yet. Use itemData instead.", enumName(type));
    }
    return entry;
}

std::vector<StoreRewardEntry> StoreRewardPopUpController::notes() const {
    const auto data = DataManager::Instance();
    std::vector<StoreRewardEntry> entries;
    const auto reward = data->RewardInstancesData.get(_rewardModel->itemData->Rewardid);
    if (!reward) return entries;
    // Ids without a card are passed over: three ids, one of them unknown, make two prizes. The
    // pictures in `_trainingRewardPaths` must stand in the order of `TrainingItemTypes`, and `at`
    // throws if one is missing at the end.
    for (const std::string& id : reward->Itemidarray)
        if (const auto card = data->TrainingConfigData.get(id))
            entries.push_back(
                {.itemName = "Store/Training_" + std::string(enumName(card->TRAININGITEMTYPES)),
                 .itemDesc = _rewardModel->itemData->Offerdesc,
                 .itemAmount = card->Amount,
                 .imagePath = _trainingRewardPaths.at(static_cast<std::size_t>(card->TRAININGITEMTYPES))});
    return entries;
}

StoreRewardEntry StoreRewardPopUpController::consumable() const {
    const auto& row = *_rewardModel->itemData;
    // The amount is `directRewardAmount` here as well, although `directRewardId` is empty on this
    // path. Whoever fills the model for a consumable has to set it.
    StoreRewardEntry entry{.itemName = row.Titlekey,
                           .itemDesc = row.Offerdesc,
                           .itemAmount = _rewardModel->directRewardAmount,
                           .imagePath = row.Iconname,
                           .imageBundle = row.Iconbundle};
    // Only the builder's text takes an argument, the effect in per cent without trailing zeros:
    // 0.25 becomes `25`, and 0.125 becomes `12.5`.
    if (row.CONSUMABLETYPE == ConsumableType::BuilderConsumable)
        entry.itemDescParams = {fmt::format(
            "{:.7g}", ConsumableManager::Instance()->GetBuilderConsumableDescriptor(0)->effectAmountFloat * 100)};
    return entry;
}

// One after the other

void StoreRewardPopUpController::SetNextStoreReward() {
    // The index moves on before the prize is shown. With two entries it is 1 after the first and 2
    // after the second, which is what `OnForcedClose` compares with the size.
    const StoreRewardEntry& entry = _storeRewards.at(_rewardIdx++);
    const Prize prize{.title = entry.itemName,
                      .subtitle = "",
                      .description = entry.itemDesc,
                      .descParams = entry.itemDescParams,
                      .amount = entry.itemAmount,
                      .hasPerkBonus = _rewardModel->hasPerkBonus,
                      .buttonAction = [this] { Close(); }};
    // Only direct rewards can have a template. It takes the place of the image, so none is loaded
    // for them.
    if (entry.rewardTemplate) return _prizeScreen->ShowPrize(prize, *entry.rewardTemplate, &entry);
    _prizeScreen->LoadImage(entry.imagePath, entry.imageBundle);
    _prizeScreen->ShowPrize(prize);
}

bool StoreRewardPopUpController::OnForcedClose() {
    // With two entries, the first call shows the second prize and the next call goes to the base
    // class.
    if (_rewardIdx >= _storeRewards.size()) return PopUpController::OnForcedClose();
    SetNextStoreReward();
    return true;
}

}  // namespace game

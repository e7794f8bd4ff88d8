/*
 * Turns the lines of a pack into the cards of a pop-up. `ShowPackage` finds the lines by product
 * and hands them over in a model; `Init` takes them from there, has the base class set up the
 * frame, and then goes through the lines one by one. The reward type decides what a line becomes:
 * staff get a card of their own, while other things get a picture with an amount.
 * `PurchaseRewardPopUpItem` can also show a line without the controller, and then takes its sprite
 * from the reward configuration instead of the controller's lists.
 */
#include "game/store/purchases/purchase_reward_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/conventions/durations.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/mission_reward_config.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/types/training_item_types.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_info_card.h"
#include "game/store/boxes/parser.h"

#include <stdexcept>

namespace game {
namespace {

const Registered<PurchaseRewardPopUpItem> registeredRewardItem;
const Registered<PurchaseRewardPopUpController> registered;

/// Insurance and builders are counted in minutes, and a campaign is always one.
std::string amountOf(const PackageItemData& line) {
    const MissionRewardType type = Parser::ToMissionRewardType(line);
    // Read before the type is looked at, so even a campaign's line must hold a number: `std::stoi`
    // throws on text that doesn't begin with one.
    const int value = std::stoi(line.value);
    if (type == MissionRewardType::ConsumableCampaign) return formatAmount(1);
    // A value of 90 goes on as a time span of 90 minutes, where other lines would show it as a
    // plain number.
    if (type == MissionRewardType::ConsumableInsurance || Parser::isBuilder(line))
        return Constants::formatTime(TimeSpan::fromMinutes(value), false);
    return formatAmount(value);
}

}  // namespace

// ---- One thing ----

void PurchaseRewardPopUpItem::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(rewardIcon, rewardText, _builderIcon, _supplySize));
}

// For callers that have chosen the picture already. `value` is the finished text, so minutes can
// read as a time while `amount` keeps the bare number for the picture.
void PurchaseRewardPopUpItem::init(const std::string& rewardIconImage, const std::string& value, int amount) {
    rewardIcon->setPicture(rewardIconImage);
    rewardIcon->setAmount(amount);
    rewardText->setText(value);
}

void PurchaseRewardPopUpItem::init(const PackageItemData& line) {
    if (Parser::isBuilder(line)) return init(_builderIcon, amountOf(line), std::stoi(line.value));
    const MissionRewardType type = Parser::ToMissionRewardType(line);
    const auto item = line.type == "ITEM" ? GameData::Items()->get(std::stoi(line.id)) : nullptr;
    // An item named like one of the `TrainingItemTypes` gets the sprite of that type. Lines that
    // aren't items, and items with other names, fall back on the sprite of their reward type.
    const auto stat = item ? enumValue<TrainingItemTypes>(item->Data.name) : std::nullopt;
    const auto sprite = stat ? MissionRewardConfig::GetSpriteForTrainingItemType(*stat)
                             : MissionRewardConfig::GetSpriteForRewardType(type, "");
    // Without a sprite the picture stays as it was, but the amount and the text are still set.
    if (sprite) sprite->showOn(*rewardIcon);
    if (item && !stat) rewardIcon->setToySize(_supplySize);
    rewardIcon->setAmount(std::stoi(line.value));
    rewardText->setText(amountOf(line));
}

// ---- All of them ----

void PurchaseRewardPopUpController::ShowPackage(const std::string& productId) {
    const auto items = DataManager::Instance()->StoreOfferCurrencyQORVEntriesDataMap.get(productId);
    // No lines means no pop-up at all, not one with a title and no cards.
    if (items.empty()) return;
    const auto reward = std::make_shared<PurchaseRewardPopUpModel>();
    reward->titleLocKey = "Store/StarterPack_PopUp_Title";
    reward->packageItems = items;
    PopUpManager::Instance()->ShowPopUp(reward);
}

void PurchaseRewardPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_gift, _staffRewardAnchor, _rewardItemAnchor, _rewardItemObject, _staffCard,
                                    purchaseRewardImageGroup, _purchaseRewardTrainingImageGroup, _builderImage));
}

void PurchaseRewardPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    const auto reward = std::dynamic_pointer_cast<PurchaseRewardPopUpModel>(model);
    if (!reward) throw std::invalid_argument("the pop-up for a bought pack needs its own model");
    // The base class knows only its own `titleTextKey`, so the title has to be copied before its
    // `Init` runs.
    reward->titleTextKey = reward->titleLocKey;
    // A button without an action would be hidden.
    reward->onAcceptAction = [] {};
    PopUpController::Init(reward);
    for (const auto& line : reward->packageItems) initRewardItem(*line);
}

void PurchaseRewardPopUpController::initRewardItem(const PackageItemData& line) {
    // Builders are sorted out first, because their picture is a setting of its own and isn't in
    // the lists by type.
    if (Parser::isBuilder(line)) return initItem(_builderImage, line);
    const MissionRewardType type = Parser::ToMissionRewardType(line);
    // These two are left out here, before the type serves as an index below.
    if (type == MissionRewardType::Max || type == MissionRewardType::None) return;
    const auto item = line.type == "ITEM" ? GameData::Items()->get(std::stoi(line.id)) : nullptr;
    if (type == MissionRewardType::Staff) return initStaffItem(item->Data.name);
    const bool isTraining = type == MissionRewardType::TrainingCardEntry;
    // Each list has its own index: training cards go by `TrainingItemTypes`, the rest by
    // `MissionRewardType`. The pictures must stand in the order of those enums, and `at` throws
    // for a type beyond the end of its list.
    const auto& pictures = isTraining ? _purchaseRewardTrainingImageGroup : purchaseRewardImageGroup;
    const auto place = isTraining ? static_cast<std::size_t>(*enumValue<TrainingItemTypes>(item->Data.name))
                                  : static_cast<std::size_t>(type);
    initItem(pictures.at(place), line);
}

void PurchaseRewardPopUpController::initItem(const std::string& picture, const PackageItemData& line) {
    World::get()
        .instantiate(_rewardItemObject, _rewardItemAnchor.get())
        .require<PurchaseRewardPopUpItem>()
        .init(picture, amountOf(line), std::stoi(line.value));
}

void PurchaseRewardPopUpController::initStaffItem(const std::string& staffId) {
    const auto row = DataManager::Instance()->StaffConfigurationDataMap.get(staffId);
    // The card shows the staff as the profile has them, so they must be in the profile before this
    // pop-up opens. Otherwise there is a line in the log and no card.
    const auto staff = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByType(staffId);
    if (!row || !staff)
        return GameLog::LogError("Trying to show a staff as reward that hasn't been given yet to the player: {}",
                                 staffId);
    auto& card = World::get().instantiate(_staffCard, _staffRewardAnchor.get()).require<StaffInfoCard>();
    card.SetStaffInfo(staff->StaffID, row);
    card.showHappy(true);
    // Above so tall a card, there is no room for it.
    _gift->setActive(false);
}

}  // namespace game

/*
 * Sorts goods into the game's own kinds by their names, since the publisher's data has just ids,
 * names and amounts. An opened box becomes a model for the recruitment screen: each changed item
 * is looked up, `prizeOf` finds its kind, and the result goes into the model's reward arrays.
 * Goods in packs and offers take a second path, through `rewardOfCurrency` and `rewardOfItem`,
 * which match names more loosely. In both paths the order of the tests decides when a name fits
 * several kinds.
 */
#include "game/store/boxes/parser.h"

#include "game/backend/bridge/game_data.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/types/campaing_type.h"
#include "game/data/types/consumable_type.h"
#include "game/data/types/research_resource_type.h"
#include "game/data/types/training_item_types.h"
#include "game/hospital/screen/hospital_main_view_controller.h"

#include <string_view>
#include <utility>

namespace game {
namespace {

const std::string researchPrefix = "Research_";
constexpr int moneyInCashCase = 100'000;

template <class E>
bool isNameOf(std::string_view name) {
    // The name must match as a whole, unlike in `rewardOfItem`, where a part is enough.
    return enumValue<E>(name).has_value();
}

/// A prize as its card shows it.
struct ParsedPrize {
    // The name without its research prefix, as the screen looks it up again in the enum or table
    // of its kind.
    std::string name;
    // `Max` stands for a name that fits no kind.
    ItemTypeEnum type = ItemTypeEnum::Max;
    int amount = 0;
};

// The first test that fits wins. Names of enums are tested without the tables, and plain
// consumables come last, after skins and staff.
ParsedPrize prizeOf(const std::string& name, int amount) {
    const auto data = DataManager::Instance();
    // The amount handed in counts cases, so it is replaced by the sum of money: one case shows
    // 100,000.
    if (name == Parser::cashCase) return {name, ItemTypeEnum::CurrencyType, moneyInCashCase};
    if (isNameOf<TrainingItemTypes>(name)) return {name, ItemTypeEnum::DirectTrainingCardItem, amount};
    // The prefix is cut off for the test as well as for the stored name, because
    // `ResearchResourceType` knows the bare names.
    if (name.starts_with(researchPrefix) && isNameOf<ResearchResourceType>(name.substr(researchPrefix.size())))
        return {name.substr(researchPrefix.size()), ItemTypeEnum::ResearchResourceType, amount};
    // A campaign shares its kind with the other consumables.
    // `StoreRecruitmentController::buildCard` tells them apart by trying the name as a campaign
    // first.
    if (isNameOf<CampaingType>(name)) return {name, ItemTypeEnum::ConsumableItem, amount};
    if (data->SkinDepartmentDataMap.contains(name)) return {name, ItemTypeEnum::DepartmentSkin, amount};
    if (data->StaffConfigurationDataMap.contains(name)) return {name, ItemTypeEnum::StaffCard, amount};
    if (isNameOf<ConsumableType>(name)) return {name, ItemTypeEnum::ConsumableItem, amount};
    return {name, ItemTypeEnum::Max, amount};
}

MissionRewardType rewardOfCurrency(const Ref<GameCurrency>& currency) {
    if (!currency) return MissionRewardType::None;
    switch (currency->CurrencyType()) {
        case CurrencyTypes::SoftCurrency: return MissionRewardType::SoftCurrency;
        case CurrencyTypes::HardCurrency: return MissionRewardType::HardCurrency;
        case CurrencyTypes::Reputation: return MissionRewardType::Reputation;
        default: return MissionRewardType::None;
    }
}

MissionRewardType rewardOfItem(const std::string& name) {
    using enum MissionRewardType;
    using Parts = std::vector<std::pair<std::string_view, MissionRewardType>>;
    // Parts of names, tried from first to last. The lists are built once, at the first call.
    static const Parts consumables{{"Hypothermy", ConsumableHypothermy},     {"Insurance", ConsumableInsurance},
                                   {"Campaign", ConsumableCampaign},         {"EnergyNormal", ConsumableEnergyNormal},
                                   {"EnergySilver", ConsumableEnergySilver}, {"EnergyGold", ConsumableEnergyGold}};
    static const Parts researchResources{{"Stethoscope", ResearchResourceStethoscope},
                                         {"Bloodbag", ResearchResourceBloodbag},
                                         {"Vaccine", ResearchResourceVaccine}};
    // Gives the reward of the first part found anywhere in the name, so `Research_Vaccine` yields
    // `ResearchResourceVaccine` with its prefix still on.
    const auto firstIn = [&](const Parts& parts) {
        for (const auto& [part, reward] : parts)
            if (name.find(part) != std::string::npos) return reward;
        return None;
    };

    const auto data = DataManager::Instance();
    // Consumables go before the tables: a name that contains `Campaign` counts as one even if a
    // table has a row of that name.
    if (const auto reward = firstIn(consumables); reward != None) return reward;
    if (data->StaffConfigurationDataMap.contains(name)) return Staff;
    if (data->SkinDepartmentDataMap.contains(name)) return DepartmentSkin;
    if (const auto reward = firstIn(researchResources); reward != None) return reward;
    if (isNameOf<TrainingItemTypes>(name)) return TrainingCardEntry;
    if (data->MovieEpisodesDataMap.contains(name)) return EpisodePiece;
    return None;
}

}  // namespace

std::shared_ptr<StoreRecruitmentSceneModel> Parser::ToGachaModel(const PlayerDataUpdatedData& openGachaResult) {
    const auto model = std::make_shared<StoreRecruitmentSceneModel>();
    model->hospitalController = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    // With this flag the recruitment screen hides its way to the staff collection and leaves by
    // the plain way back.
    model->FromScoreScreen = true;

    RewardInstancesData& reward = model->rewardInstanceData;
    reward.Rewardid = "GachaReward";
    // The three arrays belong together by index, so they must grow together.
    const auto add = [&](const ParsedPrize& prize) {
        reward.Itemidarray.push_back(prize.name);
        reward.Itemtypeenumarray.push_back(enumName(prize.type));
        reward.Amountarray.push_back(prize.amount);
    };
    for (const PlayerItemData& change : openGachaResult.items) {
        const auto item = GameData::Items()->get(change.id);
        // An item that the game doesn't know is left out, but it still counts as an item below.
        if (!item) continue;
        const ParsedPrize prize = prizeOf(item->Data.name, change.delta);
        add(prize);
        // The prize is counted already.
        if (prize.type == ItemTypeEnum::StaffCard && item->FetchCurrentBalance() >= 2) model->isDuplicatedReward = true;
    }
    // Currencies are looked at just when no item changed at all. A box that gave an item shows no
    // money.
    if (!openGachaResult.items.empty()) return model;
    // A change of zero or less is no gain, so it isn't shown as a prize.
    for (const PlayerCurrencyData& change : openGachaResult.currencies)
        if (change.delta > 0) add({change.name, ItemTypeEnum::CurrencyType, change.delta});
    return model;
}

PopupOfferType Parser::ToPopupOfferType(const GameBundle::GameBundleItem& item) {
    switch (item.Type) {
        case GameBundleItemType::CURRENCY: return PopupOfferType::Cash;
        case GameBundleItemType::GACHA: return PopupOfferType::Gacha;
        default: return PopupOfferType::Consumable;
    }
}

bool Parser::isBuilder(const PackageItemData& packageItem) {
    // The id is read as a number after the type is tested, since ids of other types needn't be
    // numbers and `std::stoi` throws on those.
    const auto item = packageItem.type == "ITEM" ? GameData::Items()->get(std::stoi(packageItem.id)) : nullptr;
    return item && item->Data.name == enumName(ConsumableType::BuilderConsumable);
}

MissionRewardType Parser::ToMissionRewardType(const PackageItemData& packageItem) {
    if (packageItem.type == "CURRENCY") return rewardOfCurrency(GameData::Currencies()->get(std::stoi(packageItem.id)));
    // Currencies and items have separate lists of ids, so the type has to pick the list first.
    if (packageItem.type != "ITEM") return MissionRewardType::None;
    const auto item = GameData::Items()->get(std::stoi(packageItem.id));
    return item ? rewardOfItem(item->Data.name) : MissionRewardType::None;
}

}  // namespace game

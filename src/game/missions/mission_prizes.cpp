/*
 * Turns the paired reward lists of a mission into prizes that a screen can show. The list of kinds
 * and the list of rewards are read side by side, and each pair goes through one lookup that picks
 * title, description and picture by kind. Goods are tried first, then hard currency, training
 * cards and the two sorts of skin. A kind outside these, or an id that its table doesn't know,
 * yields no prize and is left out of the result.
 */
#include "game/missions/mission_prizes.h"

#include "game/core/conventions/constants.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/skin_tables.h"
#include "game/data/staff_tables.h"
#include "game/missions/mission_rewards.h"

#include <algorithm>
#include <optional>

namespace game {
namespace {

using enum MissionRewardType;

/// Goods are called in the store as their kind of reward is: "ConsumableEnergyGold" is "Store/EnergyGold".
std::optional<Prize> goods(MissionRewardType type, int amount) {
    // Two ResearchResourceBloodbag become the title "Store/Bloodbag" with the plural suffix and
    // the description "Store/Bloodbag_Desc"; the description's key has no plural.
    const std::string kind = enumName(type);
    for (const std::string prefix : {"Consumable", "ResearchResource"}) {
        if (!kind.starts_with(prefix)) continue;
        const std::string name = "Store/" + kind.substr(prefix.size());
        // These last for a time, and aren't counted.
        const bool isCounted = type != ConsumableInsurance && type != ConsumableCampaign;
        return Prize{.title = name + (isCounted && amount > 1 ? Constants::c_localizationPluralSuffix : ""),
                     .description = name + "_Desc",
                     .amount = amount,
                     .showAmount = isCounted};
    }
    return std::nullopt;
}

std::optional<MissionPrize> prizeOf(MissionRewardType type, const std::string& reward) {
    const auto data = DataManager::Instance();
    // For a training card the amount comes from its table row. An unknown card gives -1 here, but
    // it finds no row below either, so that number isn't shown.
    const int amount = MissionRewards::ParseRewardAmount(type, reward);
    MissionPrize special{.prize = {.amount = amount},
                         .picture = MissionRewardConfig::GetSpriteForRewardType(type, reward)};
    if (const auto known = goods(type, amount)) {
        special.prize = *known;
    } else if (type == HardCurrency) {
        special.prize.title = "StaffInfo/Prize_HardCurrency";
    } else if (const auto card = type == TrainingCardEntry ? data->TrainingConfigData.get(reward) : nullptr) {
        special.prize.title = "Store/Training_" + std::string(enumName(card->TRAININGITEMTYPES));
        special.prize.description = "Store/Training_Desc";
    } else if (const auto skin = type == HospitalSkin ? data->SkinDataDataMap.get(reward) : nullptr) {
        // This replaces the whole prize, so the amount set above is dropped along with it.
        special.prize = {
            .title = skin->Namelocalizedkey, .description = skin->Descriptionlocalizedkey, .showAmount = false};
        special.imagePath = skin->Iconname;
        special.imageBundle = skin->Iconbundle;
    } else if (const auto look = type == DepartmentSkin ? data->SkinDepartmentDataMap.get(reward) : nullptr) {
        special.prize = {
            .title = look->Namelocalizedkey, .description = look->Descriptionlocalizedkey, .showAmount = false};
        special.imagePath = look->Imageassetname;
        special.imageBundle = look->Imageassetbundlename;
    } else {
        return std::nullopt;
    }
    return special;
}

}  // namespace

std::vector<MissionPrize> prizesOf(const std::vector<std::string>& types, const std::vector<std::string>& amounts,
                                   const std::string& missionTitle) {
    std::vector<MissionPrize> prizes;
    // The lists pair by index, and the shorter one sets the end: three kinds with two rewards give
    // two prizes at most.
    for (std::size_t i = 0; i < std::min(types.size(), amounts.size()); ++i) {
        auto special = prizeOf(Constants::ParseEnum<MissionRewardType>(types[i]), amounts[i]);
        if (!special) continue;
        special->prize.subtitle = missionTitle;
        prizes.push_back(std::move(*special));
    }
    return prizes;
}

}  // namespace game

/*
 * Works out the picture, text and amount of a gift from its type name and a second string, which
 * is an amount for some types and an id for others. The constructor first fills in the values for
 * the kind, then lets a matching table row add a picture of its own. showIn hands the result to a
 * box and prefers that own picture.
 */
#include "game/events/screens/gift_look.h"

#include "engine/text/culture.h"
#include "game/core/conventions/constants.h"
#include "game/core/conventions/durations.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/names.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/missions/rewards/mission_rewards.h"
#include "game/ui/mission_reward_helper.h"

namespace game {

GiftLook::GiftLook(const std::string& typeName, const std::string& what) {
    using enum MissionRewardType;
    const auto type = Constants::ParseEnum<MissionRewardType>(typeName);
    const auto data = DataManager::Instance();
    amount = MissionRewards::ParseRewardAmount(type, what);
    picture = MissionRewardConfig::GetSpriteForRewardType(type, what);
    // For these two kinds the amount is in minutes, so 90 is formatted as a time span of an hour
    // and a half and not as a plain number.
    text = type == ConsumableInsurance || type == ConsumableCampaign
               ? Constants::formatTime(TimeSpan::fromMinutes(amount), false)
               : formatAmount(amount);
    // Only a department replaces the text, by its name. Staff and skins need both the right type
    // and a matching row; without the row, as with a room that has no offer, the picture of the
    // kind remains.
    if (type == DepartmentUnlock) {
        const auto room = Constants::ParseEnum<DepartmentType>(what);
        text = Constants::GetDepartmentLocalizedNameByCategory(room);
        if (const auto offer = data->offerOf(room)) ownPicture = {offer->Iconname, offer->Iconbundle};
    } else if (const auto person = data->StaffConfigurationDataMap.get(what); type == Staff && person) {
        ownPicture = {person->Photoassetname, person->Photoassetabpackage};
    } else if (const auto skin = data->SkinDataDataMap.get(what); type == HospitalSkin && skin) {
        ownPicture = {skin->Iconname, skin->Iconbundle};
    }
}

void GiftLook::showIn(MissionRewardHelper& box) const {
    box.showAmountOf(amount);
    if (ownPicture)
        box.showReward(*ownPicture, text);
    else
        box.showReward(picture, text, false);
}

}  // namespace game

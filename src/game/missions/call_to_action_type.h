#pragma once

#include "engine/base/enums.h"

namespace game {

/// Where a mission's button leads.
NAMED_ENUM(CallToActionType, Watch, BuildShop, Operate, RecluitmentShop, HardCurrencyShop, ItemShop, Manage,
           CollectReward, OperateScreen, MissionStates, Info, FBLoginInfo, StaffCollection, EpisodePiecePopUp, Research,
           Grind, CollectFail, Donation, GoToEventWorld, SocialMission, SkinChange, UpgradeShop, Max)

}  // namespace game

#pragma once

#include "engine/base/enums.h"

namespace game {

/// A call to action is a mission's button; its type says where the button leads.
NAMED_ENUM(CallToActionType, Watch, BuildShop, Operate, RecluitmentShop, HardCurrencyShop, ItemShop, Manage,
           CollectReward, OperateScreen, MissionStates, Info, FBLoginInfo, StaffCollection, EpisodePiecePopUp, Research,
           Grind, CollectFail, Donation, GoToEventWorld, SocialMission, SkinChange, UpgradeShop, Max)

}  // namespace game

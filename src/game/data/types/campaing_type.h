#pragma once

#include "engine/base/enums.h"

namespace game {

/// Campaigns that bring patients. The names are also the backend's items.
NAMED_ENUM(CampaingType, NormalPRCampaign, SilverPRCampaign, GoldPRCampaign, Max)

}  // namespace game

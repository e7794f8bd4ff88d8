#pragma once

#include "engine/base/enums.h"

namespace game {

/// The numbers that all town rescues (disasters) share.
NAMED_ENUM(DisasterGeneralDataEntriesId, disasterPreparationDuration, interDisasterColdown, levelToUnlock)

}  // namespace game

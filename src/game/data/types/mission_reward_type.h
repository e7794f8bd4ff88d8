#pragma once

#include "engine/base/enums.h"

namespace game {

/// What a mission, a level or a festival can give.
NAMED_ENUM(MissionRewardType, SoftCurrency, Reputation, ConsumableHypothermy, ConsumableInsurance, ConsumableCampaign,
           TrainingCardEntry, ConsumableEnergyNormal, ConsumableEnergySilver, ConsumableEnergyGold, HardCurrency, Staff,
           EpisodePiece, ResearchResourceStethoscope, ResearchResourceBloodbag, ResearchResourceVaccine,
           EventReputation, DepartmentUnlock, HospitalSkin, DepartmentSkin, Max, None)

}  // namespace game

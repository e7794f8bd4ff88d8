#pragma once

#include "engine/base/enums.h"

namespace game {

/// Every pop-up by number; the name is that of its scene file. `Max` names none.
NAMED_ENUM(PopUpSceneIndex, BasePopUp, EndPointRetryPopUp, RoomInfo, RoomInfoRegenerator, RoomBeds,
           RushConfirmationPopUp, UpgradeConfirmationPopUp, DiagnosticWindow, InternetNotDetectedPopUp,
           StoreRewardPopUpScene, BaseSmallPopUp, PlayerNamePopUp, HospitalNamePopUp, RushPassiveMissionPopUp,
           FacebookLikePopUp, BaseSmallPopUpNotClose, StoreOfferPopUp, RankUpPopUpScene, GameVersionErrorPopUp,
           TutorialConfirmationPopUp, RateUsPopUp, EpisodeRewardPopUp, PurchaseRewardPopUp, SeasonEndsPopUp,
           RewardVideoPopUp, ResourcesOfferPopUp, EventRewardPopUpScene, NextRankUpPopUp, NotEnoughStaminaPopUpScene,
           VideoAdRewardedGameBoostPopUp, CrossDeviceSyncPopUp, EventRewardsInfoPopUp, DisasterStartPopUp,
           DisasterFailPopUp, Max)

/// The places of a pop-up's buttons, and of their labels.
NAMED_ENUM(PopUpButtonIndexes, ACCEPT, DECLINE, PASS, EXCEPTION, MAX)

}  // namespace game

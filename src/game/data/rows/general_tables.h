/*
 * Holds design values as rows of one shape, each named by an enum id. Whole numbers, texts and
 * fractions have a field each, and nothing in the row tells which of them is in use, so the code
 * that reads a value must know the right field for its id.
 */
#pragma once

#include "engine/base/enums.h"
#include "game/core/game.h"

#include <string>

namespace engine {
// A declaration is enough here because `describe` only takes a reference, which keeps the table
// code out of this header.
class Fields;
}

namespace game {

/// The design values that belong to no other table.
NAMED_ENUM(GeneralDataEntriesId, MissionCapForSurgeryFeedback, MainMissionForInstantRoomContruction,
           OpRoomFreeConstructionMissionIdx, WardFreeConstructionMissionIdx, ExamRoomFreeConstructionMissionIdx,
           PlayerConstructionLimit, PlayerUpgradeLimit, DepartmentAnimatedStaffMaxAmount, DepartmentMaxUpgradeLevel,
           DepartmentCancelBuildReturnPercentage, DepartmentCancelUpgradeReturnPercentage, TrainingCardApplicationCost,
           FTUEFirstConstructionSlotIdx, FTUESecondConstructionSlotIdx, FTUEThirdConstructionSlotIdx,
           OperationMinHdrToReachWarningState, MainMissionHidingAttentionIcon, MainMissionForVideoAdInShop,
           FTUEFirstFreeConsumable, FTUESecondFreeConsumable, FTUECharacterNameNarrativeIDx,
           FTUEHospitalNameNarrativeIDx, DelayBetweenFacebookLikePopup, CashRewardForSharing, ShareLimitPerDay,
           MistakePointsMultiplier, LifePointsMultiplier, TimePointsMultiplier, DefaultGrindingOpDifficulty,
           FreeRushPassiveMissionId, MissionToEnableDepartmentDiagnosticButton, ShareEnablingMission,
           NarrativeCapForToolGlow, MissionToGlowTaskButton, PointsToReputationMultiplier,
           MinToNextOperationSecondaryMission, MissionNeededToShowSecondaryMissions, SplashScreenMissionId,
           DelayBetweenWhatsComingUpPopup, LocalizationVersion, OperationMaxDifficultyToShowToolNames,
           MissionToDisableStaffTrayFilter, MissionToActiveAllAlerts, MissionToShowDailyBonus,
           MissionNeededToShowStarterPack, PlayerLevelToDisplayBillboard, ChangeDayTime, PopupOfferStartDate,
           PopupOfferLengthInDays, PlayerLevelToDisplayPopupOffer, ShowSpecialOffer, EnableTreeLevelUp,
           EnableTreeLockByPath, EnableResearchReplayability, MaxExpansionFloors, NewOpsTimesToForceHighlights,
           PlayerLevelToDisplayBreakRoomBoostVideoAd, SecondaryMissionIdForSocialLoginGodbox,
           SecondaryMissionIdForInviteFriendGodbox, CloseAllAdditiveScenesAfterReward, EnableFinishNowMission,
           DepartmentAnimatedPetAmount, FTUECharacterNameMissionId, FTUEHospitalNameMissionId,
           LevelToUnlockUpgradeButton, PlayerLevelToDisplaySplashScreen, Max)

/// One general design value, in the column that suits it. Switches are the texts "True" and "False".
struct GeneralDataData {
    // The braces start the id at zero rather than at an undefined value. The enum has no entry for
    // "none", so zero must not be taken as a missing id.
    GeneralDataEntriesId GENERALDATAENTRIESID{};
    // 0 is also the default, so a value of 0 looks the same as a column that was never filled.
    int Intvalue = 0;
    // Switches must be compared with the whole text: "False" is not empty, so a test for any text
    // would take it as on.
    std::string Stringvalue;
    // Keeps fractions: 0.5 fits here, while `Intvalue` would cut it to 0.
    float Floatvalue = 0;
    std::string Description;

    // Its body comes from the column list in the .cpp file, so a new field must be added there as
    // well.
    void describe(Fields& fields);
};

}  // namespace game

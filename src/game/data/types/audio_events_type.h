#pragma once

#include "engine/base/enums.h"

namespace game {

/// Every sound that the game asks for. Tables keep the numbers.
NAMED_ENUM(AudioEventsType, None, ButtonOnPurchase, ButtonClaim, ButtonCancel, RecruitmentFolderReveal, GachaCardReveal,
           ButtonUpgrade, GachaCardDuplicate, NewScreen, ButtonWarning, FolderMovement, ButtonSelectSurgery = 20,
           TrayEnterOrExit, ApplyStitch, SurgeryCompleted, DropWoodOnTray, DropGlassOnTray, PlaceMetalPlateOnBone,
           UseLaserIntro, PickUpBone, PlaceBackBone, PickUpMetal, UseApplicatorStart, UseApplicatorLoop,
           UseScalpelStart, UseScalpelLoop, UseLaserLoop, ReleaseTumor, ButtonPause, WrongToolSelected, ToolSelected,
           HealBurnAction, RemoveTumorAction, OperationIdle, GoodFeedback, RemoveMetalAction, RemoveGlassAction,
           RemoveWoodAction, ReleaseMetalInTray, ReleaseWoodInTray, UseSuctionLoop, UseRazorLoop = 51, ScoreRollup = 50,
           ButtonSelectHospital = 60, CollectDepartmentCash, OperatingRoom, ExaminationRoom, BreakRoom, AmbulanceGarage,
           Ward, Reception, ICU, EmergencyRoom, CleanRoom, DepartmentAlertTriggered, Pharmacy, NarrativeNormal = 80,
           NarrativeGood, NarrativeFunny, NarrativeSomethingHappened, NarrativeSomethingSeriousHappened,
           NarrativeSomeoneDied, NarrativeRelief, NarrativeBadNews, NarrativeAnger, NarrativeSurprise, NarrativeAmbient,
           NarrativeMainTheme, ButtonAccept_A, ButtonAccept_B, ButtonAccept_C, ButtonAccept_D, ButtonAccept_E,
           ButtonAccept_F, ButtonAccept_G, ButtonAccept_H, ButtonAccept_I, ButtonAccept_J, QteSuccess, QteFailed,
           QteDesfibrilatorCharge, QteDesfibrilatorDischarge, QteDesfibrilatorButton, QteAlert, QTESlimySound,
           QTEPlasticCap, QTEPounding, QTEPlasticKnobTurning, QTEPlungerPressing, QTEMechanicalSucking, QTEAirMaskSplit,
           QTEIntubationSaliva = 118, QTEIntubationTubeSlide, BoostPatientsGenerator = 115, BoostBeds,
           BoostBreakRoomEnergyRegen)

}  // namespace game

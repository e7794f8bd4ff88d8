#pragma once

#include "engine/base/enums.h"

namespace game {

/// Where a hint (`GodVoice`) can point to.
NAMED_ENUM(GodVoicePlaceFamily, Departments, Menus)

/// The menus that a hint can point to: those of the hospital's own bar, and the counters of the player's bar.
NAMED_ENUM(GodVoiceMenus, MinTopBar, Narrative, Operations, Missions, Info, Store, MaxTopBar, MinPlayerTopBar, Pacients,
           Beds, Reputation, Cash, HardCurrency, MaxPlayerTopBar)

/// The side of a hint's arrow.
NAMED_ENUM(GodVoiceDirection, Up, Down, Right, Left)

/// What closes a hint that the player doesn't close.
NAMED_ENUM(ForceCloseCondition, NONE, StartConstruct)

/// Every explanation of a control that the guide gives (`GodBox`).
NAMED_ENUM(GodBoxID, None, AcceptNameChangeButton, StoreDepartmentButton, DepartmentSelectionButton, PreEditModeButton,
           RushDepartmentButton, StaffRemovalButton, StaffAddButton, PassiveStaffButton, RushPassiveMissionButton,
           SnippetMissionButton, StaffTrainingButton, StaffInfoButton, MissionStructureButton, QteButton, QteSlider,
           QtePaddle, ResearchTopics, ResearchTree, ResearchNode, ResearchRunning, ResearchClaim, HospitalExpansion,
           EventFirstMissionStart, EventFirstMissionComplete, DepartmentContentUnlocker, EventFirstMissionRewardReady,
           CollectCashMissionButton, SocialLoginHamburgerButton, SocialLoginHudButton, DisasterButton,
           DisasterMissionButton, DisasterTab, HospitalSkinsHamburgerButton, HospitalSkinsHudButton, RecruitmentGodBox,
           DepartmentSkinGacha, HospitalSkinEquip, EnergyOpenHambugerButton, EnergyOpenStaffCollectionButton,
           EnergyOpenStaff, EnergyGive, DepartmentUpgradeSelect, DepartmentUpgradeButton, DepartmentUpgradePopup,
           PerkScreen, BuilderConsumableSplash)

/// Every picture tutorial.
NAMED_ENUM(TutorialId, NarrativeScreen, Surgery, MainHospitalScreen, MissionReel, ManagementMode, StaffCollection,
           StaffMoreInfo, Store, InfoScreen, EpisodeCollection, StaffEnergy, PassiveMissions, None)

}  // namespace game

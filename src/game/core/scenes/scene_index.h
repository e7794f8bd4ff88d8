#pragma once

#include "engine/base/enums.h"

namespace game {

/// The full screens and panels; a value's name is the name of its scene file. `PopUpSceneIndex` has the pop-ups.
/// `EpisodeTitleScene` has no file, since nothing opens it, and `Max` stands for none.
NAMED_ENUM(SceneIndexEnum, TarvoSDKInitializer, SceneLoader, Intro, InitializationIdle, IntroVideo, OperationScene,
           HospitalMainView, SingletonManagerScene, StoreScene, GachaScene, PrerequisitesScene,
           FloorExpansionPrerequisitesScene, MissionMainScene, MissionNarrativeScene, StaffCollectionScene,
           EpisodeCollectionScene, EpisodeTitleScene, VideoScene, StaffInfoScene, TutorialScene, TutorialListScene,
           GodBoxesScene, WelcomeOffer, MedicalResearchScene, MedicalResearchTreeDetailScene, MedicalResearchTreeScene,
           EventStart, EventEnd, EventMissionScene, EventHospital, StoreRoomInformation, StoreGachaInformationNoScroll,
           StoreGachaInformationVerticalScroll, SocialHubScene, FacebookInviteFriendsPopup, SkinScene,
           DisasterMainPanel, PerkScene, DebugMenuScreen, Max)

/// Whether the screen is the player's own hospital, or a festival's grounds (`EventHospital`).
constexpr bool isHospital(SceneIndexEnum screen) {
    return screen == SceneIndexEnum::HospitalMainView || screen == SceneIndexEnum::EventHospital;
}

}  // namespace game

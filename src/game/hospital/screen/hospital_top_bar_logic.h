#pragma once

#include "game/data/types/guidance_types.h"
#include "game/hospital/screen/hospital_top_bar_buttons.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/missions/story/mission_manager.h"

#include <glm/vec2.hpp>

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Text;
}

namespace game {

class ButtonHighlightController;
class UpdateOfferTimer;

/// The top bar is the round buttons over the hospital, each of which opens a screen. They make room while the player
/// chooses where to build, puts staff to work or listens to a story.
class HospitalTopBarLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(Ref<HospitalMainViewController> controller);
    /// Does what a button stands for. The guide calls it too, to press some for the player.
    void OnButtonClick(HospitalTopBarButtons button);

    // What shows
    void onHospitalFocus(bool isInConstructionSelectionState, bool isInEditMode);
    void onEditModeActivation(bool editModeActive);
    /// `forceEnableShopButton` also hides the cancel button, and brings back what that had replaced.
    void SetButtonGroupActivation(bool leftGroupActive, bool rightGroupActive, bool forceEnableShopButton = false);
    /// While the player chooses where to build, the only way on is to choose or to cancel.
    void ToggleCancelButton(bool enableCancel);
    void ToggleButton(HospitalTopBarButtons button, bool toggle);
    void ToggleStoreButton(bool toggle);
    void pointToStore() const;
    /// The story's button and that of the departments take turns.
    void SwitchNarrativeButton(bool active);
    void ResetContainerButton() { _hamburguerButton->CancelHighlightedState(true); }
    Ref<HospitalTopBarContainerButtonLogic> HamburgerButton() const { return _hamburguerButton; }
    Ref<HospitalTopBarButtonLogic> EditModeButton() const { return _editModeButton; }
    Ref<SceneObject> NarrativeButton() const { return _narrativeButton; }

    // What waits for the player
    void SetRewardAvailable(bool state);
    void updateReadyToClaimIcons();
    void updateListMissionCount();
    void RefreshDisasterNotification();
    void refreshSpecialOfferButtonState();
    void refreshPopupOfferButtonState();
    /// The story's button is grey while the story has nothing to tell.
    void refreshNarrativeButtonState();

    /// What the story has to tell now; none after it was told, for what is told only once.
    std::optional<MissionManager::Narrative> hasBestNarrative() const;
    /// Shows the story scene once no pop-up is in the way.
    Routine DisplayNarrativeScreen(MissionManager::Narrative narrative);

    /// Where a hint points to, in the bar's own coordinates.
    glm::vec2 getMenuPos(GodVoiceMenus type) const;

private:
    /// Not while people are put to work.
    void showButtonsBesideRooms(bool areShown) const;
    void OverrideButtonsConfigurationForFTUE();
    void checkForHighlightsToTrigger();
    Ref<HospitalTopBarButtonLogic> buttonOf(HospitalTopBarButtons type) const;

    void openStore();
    void openResearch();
    void toggleEditMode();
    void tellStory();
    void askForSpecialOffer();

    // A pack for real money (`IAP`) that the publisher (`Tarvo`) offers on a splash screen
    void OnTarvoIAPRequestPurchase(const std::string& skuId);
    void OnIAPStarterPackSuccess();

    // From the scene
    std::vector<Ref<HospitalTopBarButtonLogic>> buttons;
    Ref<HospitalTopBarContainerButtonLogic> _hamburguerButton;
    Ref<HospitalTopBarButtonLogic> _editModeButton;
    Ref<SceneObject> _leftButtonsGroup, _middleLeftButtonsGroup, _bottomLeftButtonsGroup, _rightButtonsGroup;
    Ref<SceneObject> _departmentsButton, _narrativeButton;
    Ref<Text> _listMissionsNumberText;
    Ref<SceneObject> _listMissionReward, _listMissionNoRewardBG;
    Ref<SceneObject> _editModeBackground, _taskHighlight;
    /// What shows while the player chooses where to build, with the button to cancel.
    Ref<SceneObject> _cancelButton;
    Ref<UpdateOfferTimer> _updateOfferTimer;
    Ref<SceneObject> _disasterMissionPresentIcon;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;

    Ref<HospitalMainViewController> _sceneController;
    Ref<ButtonHighlightController> _storeButtonHighlightController;
    int _playerLevelToDisplayPopupOffer = -1;
    RoutineHandle _offerRequest;
};

}  // namespace game

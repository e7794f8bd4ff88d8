#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/guidance_types.h"
#include "game/data/types/research_resource_type.h"
#include "game/data/types/training_item_types.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/ui/effects/vfx_manager.h"
#include "game/ui/models/store_scene_model.h"

#include <glm/vec2.hpp>

#include <vector>

namespace engine {
class Animator;
class Button;
class Place;
class Text;
}  // namespace engine

namespace game {

class AmountCounter;
class HospitalMainViewController;
class PlayerRankView;
class PlayerTopBarLogic;
struct PlayerCurrencyData;
struct PlayerItemData;

NAMED_ENUM(PlayerTopBarButtons, PATIENTS, BEDS, REPUTATION, SOFT_CURRENCY, HARD_CURRENCY, RESOURCE_VACCINE,
           RESOURCE_STETHOSCOPE, RESOURCE_BLOODBAG, NEXT_RANK, MAX)

/// A part of the player's bar that answers to taps.
class PlayerTopBarButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void Init(Ref<PlayerTopBarLogic> controller) { _controller = controller; }
    void OnButtonClick();
    void ToggleButton(bool toggle);

    PlayerTopBarButtons buttonType = PlayerTopBarButtons::MAX;

private:
    Ref<PlayerTopBarLogic> _controller;
    Ref<Button> _button;
    /// Says what is counted to those who tap while the button has to wait.
    Ref<Animator> _meaning;
};

/// What the player has, over the hospital and its panels: cash and gems always, and beside them the hospital's state
/// with the reputation, or the training notes, or the research supplies.
///
/// Amounts change by themselves with the publisher's books.
class PlayerTopBarLogic : public Component {
public:
    void describe(Fields& fields) override;
    /// In an operation there is no hospital, and only the currencies are filled in.
    void Init(Ref<HospitalMainViewController> controller);

    Ref<PlayerRankView> PlayerRank() const { return _playerRank; }

    void UpdatePatients();
    void UpdateBeds(bool rushed);
    /// `diff` is the change that led to the present amount.
    void updateTrainingPointsInfo(TrainingItemTypes trainingType, int diff);
    void StopSpentSequence();

    // Which counters show
    void ToggleHospitalInfo(bool enable);
    void ToggleReputationInfo(bool enable);
    /// The training notes show in place of the hospital's state and the reputation.
    void toggleTrainingCardsInfo(bool enable);
    void ToggleTrainingCardsInfoOnly(bool enable);
    /// The research supplies show in place of the hospital's state, the reputation and the training notes.
    void ToggleResourceItemsInfo(bool enable);
    void ShowResourceItemStatus(ResearchResourceType type);
    void ConsumablesRegistration(bool registration);

    bool AreButtonsToggle() const { return _buttonsToggle; }
    void ToggleButtons(bool toggle);
    void ShowButtons(bool show);
    /// Some buttons wait while a new player is to do something else.
    void ButtonOverrideForMainThread() const;
    void OnButtonClick(PlayerTopBarButtons button);

    /// Shows once more the tutorial's pages that last came by themselves.
    void OnTutorialRequest();
    void onTutorialDisplayed();
    void onTutorialFinished();
    /// Where a hint points to, in the bar's own coordinates.
    glm::vec2 getMenuPos(GodVoiceMenus type);

private:
    void UpdateSoftCurrency(const PlayerCurrencyData& updatedData);
    void UpdateHardCurrency(const PlayerCurrencyData& updatedData);
    void UpdateResearchResource(const PlayerItemData& updatedData);
    void UpdateTrainingNotes(const PlayerItemData& updatedData);
    void setTrainingPointsInfo();
    void setResearchPointsInfo();

    void refreshTutorialButton() const;

    void openStore(PlayerTopBarButtons currency);
    Routine loadStore(StoreTabsType tab);
    void showResourcesOffer();
    void showNextRank();

    Ref<SceneObject> _patientValueContainer, _bedsValueContainer, _reputationValueContainer;
    Ref<Text> _patientValueText, _bedsValueText;
    Ref<Animator> _bedsAnimator;
    Ref<PlayerRankView> _playerRank;
    Ref<AmountCounter> _softCurrency, _hardCurrency;
    /// The counters of training notes, by `TrainingItemTypes`.
    std::vector<Ref<AmountCounter>> _trainingCards;
    /// The counters of research supplies, by `ResearchResourceType`.
    std::vector<Ref<AmountCounter>> _resourceItems;
    std::vector<Ref<PlayerTopBarButtonLogic>> buttons;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;
    std::vector<UIVfXAttractor> _currencyVfxAttractors;
    /// Hides while there is no tutorial to see again.
    Ref<SceneObject> _tutorialButton;
    /// Each label sits in an object that shows while its consumable runs.
    Ref<Text> _insuranceLabelText, _campaignLabelText, _builderLabelText;

    /// The bar's own place, in whose coordinates hints are placed.
    Ref<Place> _myRectTransform;

    Ref<HospitalMainViewController> _sceneController;
    bool _buttonsToggle = true;
};

}  // namespace game

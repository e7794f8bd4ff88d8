#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/ui/difficulty_image.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class BriefSceneController;
class HypothermyOffer;
class PatientCardLogic;
struct DifficultyDataData;
struct OperationMainViewModel;
struct OperationsMainDataEntriesData;

/// One of the three places for an operation.
struct OperationScreens {
    Ref<Button> operationButton;
    Ref<SceneObject> buttonsSelectionObject;
    Ref<Text> buttonTitle;
    Ref<Image> buttonImage;
    Ref<SceneObject> buttonsFinish, buttonsHighlight;

    void describe(Fields& fields);
};

/// The brief: the screen that tells the player about the patient and lets them choose the next operation.
class BriefScreenLogic : public Component {
public:
    void describe(Fields& fields) override;

    void Init(BriefSceneController& controller, const OperationMainViewModel& model);
    /// Puts the operations in their places: one in the middle, two left and right.
    Routine showOperations(const std::vector<const OperationsMainDataEntriesData*>& operations);
    void showDifficulty(const DifficultyDataData& difficulty);
    void showDescription(const std::string& key);
    /// Shows the life points and the seconds that are left for the operations to come.
    void showLifeAndTime(int life, float time);
    void showLife(int life);

    // The operations, by their order
    /// Moves the mark to this one.
    void selectButton(int operation);
    void markFinished(int operation);
    /// The first one that isn't finished.
    std::size_t nextOperation() const;
    /// Highlights the next operation, or none.
    void highlightNext(bool on);
    /// Brings the places in that are in use.
    void playEntry();
    /// Covers the screen before the patient is seen. It ends uncovered and out of the way.
    Routine fadeOut();
    void endFade();

    /// Only the way to the score is left.
    void HideBriefingElements();

    Ref<HypothermyOffer> Hypothermy() const { return _hypothermy; }
    bool isWayBackShown() const;

    // Buttons
    void OnPressOperation(int number);
    void OnBackButton();
    void OnStoreButtonClick();

private:
    void OnExitConfirmation();

    Ref<BriefSceneController> _sceneController;
    Ref<PatientCardLogic> _patientCard;
    Ref<HypothermyOffer> _hypothermy;
    Ref<SceneObject> descriptionDialogueContent, briefTitle;
    Ref<Text> description, operationDifficulty, operationLifePoints, operationTotalTime;
    std::vector<DifficultyImage> operationDifficultyBackgrounds;
    Ref<SceneObject> _backButton;
    Ref<Animator> operationButtonsAnimator;
    std::vector<OperationScreens> operationScreens;
    Ref<AssetLoaderAsyncOperation> loader;
    float _selectionSeconds = 0.4f;
    Ref<Image> _fadeBackground;

    /// For each operation, the index of its place in `operationScreens`.
    std::vector<std::size_t> _operationScreensOrdered;
    std::size_t _totalOperations = 0;
    int _selectedOperation = -1;
    bool _needsStaffEnergy = false;

    const OperationScreens& screenOf(int operation) const;
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"
#include "game/data/index.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/profile/records/records.h"
#include "game/staff/staff_training.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Button;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class ButtonHighlightController;
class StaffCollectionController;
struct ProfileStaffData;
struct StaffDataEntriesData;

/// Somebody of the staff, or somebody whom the player doesn't have yet: portrait, name, rank, training and energy. Each
/// layout has the parts that it wants; any may be missing.
class StaffInfoCard : public Component {
public:
    void describe(Fields& fields) override;

    void SetStaffInfo(int staffId, const RowPtr<StaffDataEntriesData>& staffData, bool isStaffOwned = true);
    int StaffID() const { return _staffId; }
    /// None for somebody whom the player doesn't have.
    const RecordPtr<ProfileStaffData>& ProfileData() const { return _profileData; }

    // Energy
    /// Answers whether anything has changed since the last time. A recruit is shown as fresh as the table has them.
    bool SetEnergyInfo(bool fromRecruitmentScreen = false);
    /// The energy that a task takes, as a negative number. Whoever has too little is marked.
    void SetStaffEnergyConsumptionRequirement(float energyRequired);
    bool HasEnoughEnergyToBeAssigned() const { return _hasEnoughEnergy; }

    const StaffTraining& Training() const { return _training; }
    void setLevelInfoForAllTrainingStats();
    /// Smiles, as after a good meal.
    void showHappy(bool isHappy);

    /// For a colleague out of a box whom the player has already. Answers where the prize goes that comes instead.
    Ref<SceneObject> ActivataDuplicatedGroup();

    /// A tap on the card opens the person's own screen, for those whom the player has.
    void setMoreStaffInfoButton(Ref<StaffCollectionController> controller) { _collectionController = controller; }
    void onStaffMoreInfoSceneButtonClick();

private:
    void showPerson(bool isStaffOwned);
    void updateTrainingStatLabels(std::size_t place);
    void showRank(bool isStaffOwned);

    Ref<Image> CharacterImg, Rarity, RarityBackground, RarityRibbon, ProfessionIcon;
    Ref<Text> Name, Profession, RarityName, EnergyTextValue;
    Ref<Slider> EnergyProgressbar;
    Ref<Button> ButtonStaffMoreInfoScene;
    Ref<Image> EnergyProgressbarImage;
    /// Shows when none is left.
    Ref<SceneObject> _noEnergy;
    /// The labels of the stats, in the order of `trainedStats`.
    std::vector<Ref<Text>> TrainingStatLevels, CurrentTrainingStatBoostText;
    /// How far each stat has come towards its next level.
    std::vector<Ref<Slider>> TrainingStatProgress;
    /// Which picture shows: the photo, else the icon for lists with `UseAtlas`, else the one for rooms.
    bool DisplayLargeCharacterImg = true, UseAtlas = false;
    /// Pictures, by `StaffCategory`.
    std::vector<std::string> _iconPerStaffCategory;
    /// Shows when the player can pay for some training.
    Ref<SceneObject> _canTrainObj;
    Ref<SceneObject> _duplicatedObj, _trainingCardContainerTransform;
    std::vector<Ref<SceneObject>> _onlyForOwned, _onlyForUnavailable;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;
    /// Lets the guidance point to this one person.
    Ref<ButtonHighlightController> _highlight;

    int _staffId = 0;
    RecordPtr<ProfileStaffData> _profileData;
    RowPtr<StaffDataEntriesData> _staffDataEntry;
    StaffTraining _training;
    Ref<StaffCollectionController> _collectionController;
    float _energyCurrentOnLastStep = -1, _energyMaxOnLastStep = -1;
    bool _hasEnoughEnergy = true;
    std::optional<Color> _energyTextNormalColor;
};

}  // namespace game

/*
 * Shows one member of the staff on a card, with face, rank, energy and trained stats.
 * `SetStaffInfo` has to come first, since it stores the table row and the player's record that the
 * other methods read. After that, `SetEnergyInfo` can be called again and again, and redraws only
 * when a value has changed. Parts such as the name or the ribbon may be absent from a layout, so
 * they are checked before use.
 */
#include "game/staff/staff_info_card.h"

#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/core/extensions.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_collection_controller.h"
#include "game/ui/staff_colors.h"

#include <algorithm>
#include <string>
#include "game/ui/button_highlight_controller.h"

namespace game {
namespace {

const Registered<StaffInfoCard> registered;

/// Behind the rank's own name.
constexpr Color ribbonOfRank(StaffRank rank) {
    // Other ranks share the default colour. For `NONE` it is set but not seen, because `showRank`
    // hides the ribbon.
    switch (rank) {
        case StaffRank::SILVER: return StaffColors::rgb(0x7f8eac);
        case StaffRank::GOLD: return StaffColors::rgb(0xd98f12);
        case StaffRank::DIAMOND: return StaffColors::rgb(0x7a5be0);
        default: return StaffColors::rgb(0x66779a);
    }
}

/// Of somebody whom the player doesn't have: only the outline shows.
constexpr Color unavailableColor{0, 0, 0, 0.22f};
constexpr Color unavailableCard = StaffColors::rgb(0xeef3fa);
constexpr StaffColors::Wall unavailableWall{StaffColors::rgb(0xdde6f2), StaffColors::rgb(0xc6d3e6)};

void setShown(const std::vector<Ref<SceneObject>>& parts, bool isShown) {
    for (const auto& part : parts) part->setActive(isShown);
}

}  // namespace

void StaffInfoCard::describe(Fields& fields) {
    describeMembers(
        fields,
        MEMBERS(CharacterImg, Rarity, RarityBackground, RarityRibbon, ProfessionIcon, Name, Profession, RarityName,
                EnergyTextValue, ButtonStaffMoreInfoScene, EnergyProgressbar, EnergyProgressbarImage, _noEnergy,
                TrainingStatLevels, CurrentTrainingStatBoostText, TrainingStatProgress, DisplayLargeCharacterImg,
                UseAtlas, _iconPerStaffCategory, _canTrainObj, _duplicatedObj, _trainingCardContainerTransform,
                _onlyForOwned, _onlyForUnavailable, _gameObjectsToDeactivateByMainThread, _highlight));
    fields.method("onStaffMoreInfoSceneButtonClick", this, &StaffInfoCard::onStaffMoreInfoSceneButtonClick);
}

void StaffInfoCard::SetStaffInfo(int staffId, const RowPtr<StaffDataEntriesData>& staffData, bool isStaffOwned) {
    _staffId = staffId;
    // May be null. The card then shows what the table row alone gives.
    _profileData = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(staffId);
    _staffDataEntry = staffData;
    _training = StaffTraining(staffData, _profileData);
    // Stands for "nothing shown yet": without it, a card reused for somebody with the same energy
    // as the last member would skip the redraw in `SetEnergyInfo`.
    _energyCurrentOnLastStep = _energyMaxOnLastStep = -1;
    if (_highlight) _highlight->Initialize(staffData->Stafftypeid);
    showPerson(isStaffOwned);
    showRank(isStaffOwned);
    if (ButtonStaffMoreInfoScene) ButtonStaffMoreInfoScene->setInteractable(isStaffOwned);
    setShown(_onlyForOwned, isStaffOwned);
    setShown(_onlyForUnavailable, !isStaffOwned);
    setLevelInfoForAllTrainingStats();
    SetEnergyInfo();
    for (const auto& waiting : _gameObjectsToDeactivateByMainThread) waiting.TryToDeactivate();
}

void StaffInfoCard::showPerson(bool isStaffOwned) {
    const StaffDataEntriesData& row = *_staffDataEntry;
    if (Name) Name->setText(localised(isStaffOwned ? row.Namelocalizedkey : "StaffInfo/Staff_Collection_Unavailable"));
    if (Profession)
        Profession->setText(localised(ProfileStaffData::GetLocalizationKeyForStaffCategory(row.STAFFCATEGORY)));
    if (ProfessionIcon) showPictureOf(row.STAFFCATEGORY, _iconPerStaffCategory, *ProfessionIcon);
    if (!CharacterImg) return;
    CharacterImg->setColor(isStaffOwned ? Color::white() : unavailableColor);
    showHappy(false);
}

void StaffInfoCard::showHappy(bool isHappy) {
    if (!CharacterImg) return;
    const StaffDataEntriesData& row = *_staffDataEntry;
    // The large picture wins when both flags are set, and the efficiency icon serves when neither
    // is. The pair holds copies, so the ending inserted below doesn't alter the table's row.
    auto [picture, bundle] = DisplayLargeCharacterImg ? std::pair(row.Photoassetname, row.Photoassetabpackage)
                             : UseAtlas ? std::pair(row.Staffcollectioniconname, row.Staffcollectioniconabpackage)
                                        : std::pair(row.Efficiencyiconassetname, row.Efficiencyiconabpackage);
    // Faces lie beside each other: NAME-portrait.dds and NAME-portrait-happy.dds.
    if (const auto ending = picture.rfind('.'); isHappy && ending != std::string::npos)
        picture.insert(ending, "-happy");
    // A name without a dot has no place for the ending, so the plain face shows even if the happy
    // one was asked for.
    showPicture(*CharacterImg, {picture, bundle});
}

void StaffInfoCard::showRank(bool isStaffOwned) {
    const StaffRank rank = _staffDataEntry->STAFFRANK;
    const StaffColors::Wall wall = isStaffOwned ? StaffColors::GetEffiencyColorForStaffRank(rank) : unavailableWall;
    if (RarityBackground) {
        RarityBackground->setColor(wall.top);
        RarityBackground->setBottomColor(wall.bottom);
    }
    if (Rarity) {
        Rarity->setColor(isStaffOwned ? Color::white() : unavailableCard);
        Rarity->setBorderColor(isStaffOwned ? StaffColors::GetColorForStaffRank(rank) : unavailableCard);
    }
    if (RarityRibbon) {
        RarityRibbon->object().setActive(isStaffOwned && rank != StaffRank::NONE);
        RarityRibbon->setColor(ribbonOfRank(rank));
    }
    // The key is built from the enumerator's name, GOLD giving `StaffInfo/Rank_GOLD`, so renaming
    // a rank means renaming its text too.
    if (RarityName) RarityName->setKey("StaffInfo/Rank_" + std::string(enumName(rank)));
}

// Energy

bool StaffInfoCard::SetEnergyInfo(bool fromRecruitmentScreen) {
    // The result tells whether anything was redrawn. Without a row there is nothing to show yet.
    if (!_staffDataEntry) return false;
    // Somebody without a record, or shown for recruitment, appears fully rested. A base of 100
    // with a boost of 20 from the training they bring shows as 120/120, even if a record exists
    // with other values.
    const bool isFresh = !_profileData || fromRecruitmentScreen;
    float current = 0, most = 0;
    if (isFresh) {
        const StaffTraining brought(_staffDataEntry, nullptr);
        current = most =
            _staffDataEntry->Energybase + brought.getCurrentLevelBoostForTrainingStat(TrainingItemTypes::Dedication);
    } else {
        current = _profileData->EnergyCurrentFloat, most = _profileData->EnergyMaximumFloat;
    }
    // Unchanged values end here, before any text is formatted. The comparison can be exact,
    // because the stored values are plain copies of the earlier ones.
    if (current == _energyCurrentOnLastStep && most == _energyMaxOnLastStep) return false;
    _energyCurrentOnLastStep = current, _energyMaxOnLastStep = most;
    // 45 of 60 fills 0.75 of the bar, and the same share picks its colour. A maximum of 0 counts
    // as empty.
    const float share = most > 0 ? current / most : 0;
    if (EnergyProgressbar) EnergyProgressbar->setValue(share);
    if (EnergyProgressbarImage) EnergyProgressbarImage->setColor(StaffColors::GetColorForCurrentEnergy(share));
    if (_noEnergy) _noEnergy->setActive(current < 1);
    if (EnergyTextValue) EnergyTextValue->setText(fmt::format("{}/{}", saturated<int>(current), saturated<int>(most)));
    return true;
}

void StaffInfoCard::SetStaffEnergyConsumptionRequirement(float energyRequired) {
    // Without a record there is no energy to measure, so the member counts as having enough.
    _hasEnoughEnergy = !_profileData || _profileData->hasEnoughEnergyToBeAssigned(energyRequired, true);
    if (!EnergyTextValue) return;
    // The normal colour is remembered once, before the first change. Read again later, it could
    // already be the exhausted one, and the text would never change back.
    if (!_energyTextNormalColor) _energyTextNormalColor = EnergyTextValue->color();
    EnergyTextValue->setColor(_hasEnoughEnergy ? *_energyTextNormalColor : StaffColors::exhaustedAtWork);
}

// Training

void StaffInfoCard::setLevelInfoForAllTrainingStats() {
    for (std::size_t place = 0; place < trainedStats.size(); ++place) updateTrainingStatLabels(place);
    // The mark needs a record, so it stays off for somebody whom the player doesn't have;
    // otherwise one affordable stat is enough.
    if (_canTrainObj)
        _canTrainObj->setActive(_profileData && std::ranges::any_of(trainedStats, [this](TrainingItemTypes stat) {
                                    return _training.canPayNextLevelOf(stat);
                                }));
}

void StaffInfoCard::updateTrainingStatLabels(std::size_t place) {
    // `place` indexes `trainedStats` and each of the label lists alike, so their entries must be
    // in the same order. A layout may fill a list only partly or not at all; stats beyond its end
    // are skipped, but the entries it has must not be null.
    const TrainingItemTypes stat = trainedStats[place];
    if (place < TrainingStatLevels.size())
        TrainingStatLevels[place]->setText(std::to_string(_training.getCurrentLevelForTrainingStat(stat)));
    if (place < CurrentTrainingStatBoostText.size())
        CurrentTrainingStatBoostText[place]->setText(
            boostText(stat, _training.getCurrentLevelBoostForTrainingStat(stat)));
    if (place >= TrainingStatProgress.size()) return;
    const auto needed = static_cast<float>(_training.getPointsForNextLevelForTrainingStats(stat));
    // 30 points of 40 needed give 0.75, and the cast above keeps the division from dropping the
    // fraction. When no points are needed, the bar is full.
    TrainingStatProgress[place]->setValue(
        needed > 0 ? _training.getCurrentProgressionPointsForTrainingStat(stat) / needed : 1);
}

Ref<SceneObject> StaffInfoCard::ActivataDuplicatedGroup() {
    // The container is returned even when there is no group to switch on.
    if (_duplicatedObj) _duplicatedObj->setActive(true);
    return _trainingCardContainerTransform;
}

void StaffInfoCard::onStaffMoreInfoSceneButtonClick() {
    // A card that was given no controller only logs the click, since it has nowhere to send the
    // id.
    if (_collectionController) return _collectionController->displayStaffMoreInfoScene(_staffId);
    GameLog::LogError(
        "StaffInfoCard - onStaffMoreInfoSceneButtonClick(): trying to go to staff more info scene when the collection "
        "controller is null.");
}

}  // namespace game

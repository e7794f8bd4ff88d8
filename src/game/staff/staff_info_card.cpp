#include "game/staff/staff_info_card.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/data/staff_tables.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_colors.h"

#include <string>

namespace game {
namespace {

const Registered<StaffInfoCard> registered;

constexpr Color inkColor = StaffColors::rgb(0x66779a);

}  // namespace

void StaffInfoCard::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(CharacterImg, RarityBackground, Name, Profession, EnergyTextValue,
                                    EnergyProgressbar, EnergyProgressbarImage));
}

void StaffInfoCard::SetStaffInfo(int staffId, const RowPtr<StaffDataEntriesData>& staffData) {
    _staffId = staffId;
    _profileData = ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(staffId);
    _energyCurrentOnLastStep = _energyMaxOnLastStep = -1;
    if (CharacterImg) CharacterImg->setPicture(staffData->Staffcollectioniconname);
    if (Name) Name->setText(localised(staffData->Namelocalizedkey));
    if (Profession)
        Profession->setText(localised(ProfileStaffData::GetLocalizationKeyForStaffCategory(staffData->STAFFCATEGORY)));
    if (RarityBackground) {
        RarityBackground->setColor(StaffColors::wallOfRank(staffData->STAFFRANK).top);
        RarityBackground->setBottomColor(StaffColors::wallOfRank(staffData->STAFFRANK).bottom);
    }
    SetEnergyInfo();
}

bool StaffInfoCard::SetEnergyInfo() {
    if (!_profileData) return false;
    const float current = _profileData->EnergyCurrentFloat, most = _profileData->EnergyMaximumFloat;
    if (current == _energyCurrentOnLastStep && most == _energyMaxOnLastStep) return false;
    _energyCurrentOnLastStep = current, _energyMaxOnLastStep = most;
    const float share = most > 0 ? current / most : 0;
    if (EnergyProgressbar) EnergyProgressbar->setValue(share);
    if (EnergyProgressbarImage) EnergyProgressbarImage->setColor(StaffColors::ofEnergy(share));
    if (EnergyTextValue) EnergyTextValue->setText(std::to_string(static_cast<int>(current)));
    return true;
}

void StaffInfoCard::SetStaffEnergyConsumptionRequirement(float energyRequired) {
    _hasEnoughEnergy = !_profileData || _profileData->hasEnoughEnergyToBeAssigned(energyRequired, true);
    if (EnergyTextValue) EnergyTextValue->setColor(_hasEnoughEnergy ? inkColor : StaffColors::exhaustedAtWork);
}

}  // namespace game

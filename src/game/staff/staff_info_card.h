#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/index.h"
#include "game/profile/records.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

struct ProfileStaffData;
struct StaffDataEntriesData;

/// Somebody of the staff: portrait, name, and energy. Any part may be missing.
class StaffInfoCard : public Component {
public:
    void describe(Fields& fields) override;

    void SetStaffInfo(int staffId, const RowPtr<StaffDataEntriesData>& staffData);
    /// Answers whether anything has changed since the last time.
    bool SetEnergyInfo();
    /// What a task takes, below 0. Whoever doesn't have it is marked.
    void SetStaffEnergyConsumptionRequirement(float energyRequired);
    bool HasEnoughEnergyToBeAssigned() const { return _hasEnoughEnergy; }

    int StaffID() const { return _staffId; }
    const RecordPtr<ProfileStaffData>& ProfileData() const { return _profileData; }

private:
    Ref<Image> CharacterImg, RarityBackground;
    Ref<Text> Name, Profession, EnergyTextValue;
    Ref<Slider> EnergyProgressbar;
    Ref<Image> EnergyProgressbarImage;

    int _staffId = 0;
    RecordPtr<ProfileStaffData> _profileData;
    float _energyCurrentOnLastStep = -1, _energyMaxOnLastStep = -1;
    bool _hasEnoughEnergy = true;
};

}  // namespace game

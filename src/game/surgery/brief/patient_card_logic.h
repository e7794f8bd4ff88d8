#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/index.h"

#include <string>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
struct PatientsInfoData;

/// Who is operated on in a mission; nobody in a practice surgery.
RowPtr<PatientsInfoData> patientOf(const std::string& missionId);

/// Introduces the patient on the brief. Practice surgeries have none.
class PatientCardLogic : public Component {
public:
    void describe(Fields& fields) override;

    void SetPatientInfo(const std::string& missionId);

private:
    Ref<Image> _patientPortrait;
    Ref<Text> _petNameText, _ownerNameText, _petAgeText, _flavorText;
    Ref<AssetLoaderAsyncOperation> _loader;
};

}  // namespace game

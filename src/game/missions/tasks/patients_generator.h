#pragma once

#include "game/data/rows/patient_tables.h"

#include <memory>

namespace game {

/// Makes up patients for tasks (`Secondary` missions), from the faces, names and stories of the tables.
struct PatientsGenerator {
    /// An empty patient when nobody in the tables looks like that.
    static std::shared_ptr<PatientsInfoData> GenerateRandomPatient(AnimalType aType, FurType fType);
    /// Only cats and dogs have names and stories to draw from.
    static void SetRandomValues(PatientsInfoData& patient);
};

}  // namespace game

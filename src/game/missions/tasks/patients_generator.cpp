/*
 * Makes up a patient in two steps: it draws a face from the table rows that match animal and fur,
 * then overwrites name, story, owner and age of a copy with values drawn from the name lists and
 * the configuration. Missing data leads to empty or default values instead of an error.
 */
#include "game/missions/tasks/patients_generator.h"

#include "engine/base/random.h"
#include "game/core/game_log.h"
#include "game/data/data_manager.h"
#include "game/missions/mission_surgery.h"

namespace game {
namespace {

using MissionSurgery::drawPlace;

std::string drawName(PatientsRandomNameType list) {
    const auto names = DataManager::Instance()->PatientsNamesPoolDataMap.get(list);
    return names.empty() ? "" : Random::ofThisThread().oneOf(names);
}

PatientsRandomConfigData configured(PatientsConfigId id) {
    const auto row = DataManager::Instance()->PatientsRandomConfigDataMap.get(id);
    return row ? *row : PatientsRandomConfigData{};
}

// A negative amount is raised to 0 first, since the cast to an unsigned type would turn -1 into a
// huge number.
std::size_t count(PatientsConfigId id) { return static_cast<std::size_t>(std::max(0, configured(id).Intvalue)); }

std::string drawStory(PatientsConfigId prefix, PatientsConfigId amount) {
    if (count(amount) == 0) return "Flavor keys not set";
    // The key is the configured prefix followed by the drawn number: "Story" and 3 would give
    // "Story3".
    return fmt::format("{}{}", configured(prefix).Stringvalue, drawPlace(count(amount)));
}

}  // namespace

std::shared_ptr<PatientsInfoData> PatientsGenerator::GenerateRandomPatient(AnimalType aType, FurType fType) {
    RowList<PatientsInfoData> faces;
    for (const auto& [id, row] : DataManager::Instance()->PatientsInfoDataMap)
        if (row->ANIMALTYPE == aType && row->FURTYPE == fType && !row->Isspecial) faces.push_back(row);
    if (faces.empty()) return std::make_shared<PatientsInfoData>();
    // The row is copied because SetRandomValues writes into the patient, and would otherwise
    // change the table for everyone.
    const auto patient = std::make_shared<PatientsInfoData>(*Random::ofThisThread().oneOf(faces));
    SetRandomValues(*patient);
    return patient;
}

void PatientsGenerator::SetRandomValues(PatientsInfoData& patient) {
    using enum PatientsConfigId;
    const bool isDog = patient.ANIMALTYPE == AnimalType::Dog;
    // Other animals keep what their row says.
    if (!isDog && patient.ANIMALTYPE != AnimalType::Cat) return;
    patient.Petkey = drawName(isDog ? PatientsRandomNameType::DogNames : PatientsRandomNameType::CatNames);
    patient.Flavorkey =
        isDog ? drawStory(dogFlavorKeyFormat, dogFlavorKeyCount) : drawStory(catFlavorKeyFormat, catFlavorKeyCount);
    patient.Ownerkey = drawName(PatientsRandomNameType::OwnerNames);
    patient.Age = drawPlace(count(isDog ? dogMaxAge : catMaxAge));
}

}  // namespace game

/*
 * Finds the patient of a mission and fills the card with portrait, names, age and flavour text.
 * patientOf() asks the secondary missions first and then goes through two tables, from mission to
 * surgery and from surgery to patient. SetPatientInfo() hides the whole card when that yields
 * nothing.
 */
#include "game/surgery/brief/patient_card_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/core/game_log.h"
#include "game/data/data_manager.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/patient_tables.h"
#include "game/missions/tasks/secondary_mission_manager.h"

namespace game {
namespace {

const Registered<PatientCardLogic> registered;

constexpr const char* noPatient = "None";

}  // namespace

RowPtr<PatientsInfoData> patientOf(const std::string& missionId) {
    // A secondary mission's own patient wins, and the tables aren't read.
    if (const auto patient = SecondaryMissionManager::Instance()->patientInfo(missionId)) return patient;
    const auto data = DataManager::Instance();
    const auto surgery = data->OperationsForMissionsDataMap.get(missionId);
    if (!surgery) {
        GameLog::LogWarning("No patient ID set for this mission: {}", missionId);
        return nullptr;
    }
    // Having no patient is a valid entry, so it passes without a warning, unlike a missing row.
    if (surgery->Patientid == noPatient) return nullptr;
    const auto patient = data->PatientsInfoDataMap.get(surgery->Patientid);
    if (!patient) GameLog::LogWarning("No patient configured with this id: {}", surgery->Patientid);
    return patient;
}

void PatientCardLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_patientPortrait, _petNameText, _ownerNameText, _petAgeText, _flavorText, _loader));
}

void PatientCardLogic::SetPatientInfo(const std::string& missionId) {
    const auto patient = patientOf(missionId);
    // This also shows the card again after a mission without a patient. When it hides, the old
    // texts stay in place unseen.
    object().setActive(bool(patient));
    if (!patient) return;
    _loader->LoadAssetIntoImage(_patientPortrait, patient->Patientbriefimagepath,
                                patient->Patientbriefimageassetbundle);
    _petNameText->setText(patient->Petkey);
    _ownerNameText->setText(patient->Ownerkey);
    // Kittens and puppies aren't a year old yet.
    _petAgeText->setText(patient->Age > 0 ? std::to_string(patient->Age) : "½");
    _flavorText->setKey(patient->Flavorkey);
}

}  // namespace game

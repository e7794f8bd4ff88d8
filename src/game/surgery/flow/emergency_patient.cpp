/*
 * Replaces the pictures of the worried and the better pet by those of the patient whose surgery is
 * played. When created, the component finds the surgery above it, looks up the patient by its
 * operation entry and derives both files from the picture for the brief.
 */
#include "game/surgery/flow/emergency_patient.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/data/patient_tables.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/surgery/flow/patient_card_logic.h"

#include <filesystem>

namespace game {
namespace {

const Registered<EmergencyPatient> registered;

/// "toys/dog-figure.dds" has "toys/dog-figure-sad.dds" beside it.
std::string inMood(const std::string& picture, const char* mood) {
    const std::filesystem::path file(picture);
    return (file.parent_path() / (file.stem().string() + mood + file.extension().string())).string();
}

}  // namespace

void EmergencyPatient::describe(Fields& fields) {
    fields("_worried", _worried);
    fields("_better", _better);
}

void EmergencyPatient::created() {
    const auto* surgery = object().componentAbove<BriefSceneController>();
    const auto patient = surgery ? patientOf(surgery->GetOperationEntryId()) : nullptr;
    // Without a surgery above, without a patient, or with a bundle name other than NULL_AB_NAME,
    // the pictures of the scene stay.
    if (!patient || patient->Patientbriefimageassetbundle != AssetLoaderAsyncOperation::NULL_AB_NAME) return;
    _worried->setPicture(inMood(patient->Patientbriefimagepath, "-sad"));
    _better->setPicture(inMood(patient->Patientbriefimagepath, "-happy"));
}

}  // namespace game

/*
 * Shows either the patient or what is there without one, and names both objects to `Fields`; an
 * unset one is passed over.
 */
#include "game/hospital/simulation/department/patient_population_config.h"

#include "engine/scene/fields.h"

namespace game {

void PatientPopulationConfig::TogglePatient(bool showPatient) const {
    if (PatientObj) PatientObj->setActive(showPatient);
    if (NoPatientObj) NoPatientObj->setActive(!showPatient);
}

void PatientPopulationConfig::describe(Fields& fields) {
    fields("PatientObj", PatientObj);
    fields("NoPatientObj", NoPatientObj);
}

}  // namespace game

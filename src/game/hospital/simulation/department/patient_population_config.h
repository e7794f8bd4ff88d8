#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

namespace game {

/// A place for a patient in a room: the patient, or what is seen there without one.
struct PatientPopulationConfig {
    Ref<SceneObject> PatientObj, NoPatientObj;

    void TogglePatient(bool showPatient) const {
        if (PatientObj) PatientObj->setActive(showPatient);
        if (NoPatientObj) NoPatientObj->setActive(!showPatient);
    }
};

}  // namespace game

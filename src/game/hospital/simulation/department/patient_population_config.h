#pragma once

#include "engine/scene/object.h"
#include "game/core/game.h"

namespace engine {
class Fields;
class SceneObject;
}  // namespace engine

namespace game {

/// A place for a patient in a room: the patient, or what is seen there without one.
struct PatientPopulationConfig {
    Ref<SceneObject> PatientObj, NoPatientObj;

    void TogglePatient(bool showPatient) const;
    void describe(Fields& fields);
};

}  // namespace game

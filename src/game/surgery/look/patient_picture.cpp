#include "game/surgery/look/patient_picture.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/surgery/look/patient_coat.h"

namespace game {
namespace {

const Registered<PatientPicture> registered;

}  // namespace

void PatientPicture::describe(Fields& fields) { fields("_mood", _mood); }

void PatientPicture::enabled() {
    const std::string mood = _mood.empty() ? "" : "-" + _mood;
    object().require<Image>().setPicture("pictures/toys/" + PatientCoat::current().figure + "-figure" + mood + ".dds");
}

}  // namespace game

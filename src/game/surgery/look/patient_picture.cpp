#include "game/surgery/look/patient_picture.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/surgery/look/patient_coat.h"

#include <set>

namespace game {
namespace {

const Registered<PatientPicture> registered;

}  // namespace

void PatientPicture::describe(Fields& fields) { describeMembers(fields, MEMBERS(_mood, _plasters)); }

void PatientPicture::enabled() {
    const std::string mood = _mood.empty() ? "" : "-" + _mood;
    object().require<Image>().setPicture("pictures/toys/" + PatientCoat::current().figure + "-figure" + mood + ".dds");
}

void PatientPicture::wearPlasters(const std::vector<OperatedPlace>& places) {
    const PatientCoat coat = PatientCoat::current();
    std::set<std::string> worn;
    // Other animals have these places elsewhere.
    if (coat.hasPlushLimbs)
        for (const OperatedPlace place : places) {
            const std::string name(enumName(place == OperatedPlace::Cloud ? OperatedPlace::Skull : place));
            worn.insert({name, coat.kind + name});
        }
    for (const auto& plaster : _plasters->children()) plaster->setActive(worn.contains(plaster->name));
}

}  // namespace game

/*
 * Shows the present patient on an image and puts plasters on it. `enabled` reads the coat and fits
 * the plasters' layer to the sheet, so a patient chosen later appears only when this is enabled
 * again; `wearPlasters` switches the layer's children.
 */
#include "game/surgery/look/patient_picture.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/place.h"
#include "game/hospital/look/toy_sheets.h"
#include "game/surgery/look/patient_coat.h"

#include <algorithm>
#include <set>

namespace game {
namespace {

const Registered<PatientPicture> registered;

}  // namespace

void PatientPicture::describe(Fields& fields) { describeMembers(fields, MEMBERS(_mood, _plasters)); }

void PatientPicture::enabled() {
    const std::string loop = _mood.empty() ? "figure" : "figure-" + _mood;
    const ToySheet& sheet = ToySheets::get().find(PatientCoat::current().figure, loop);
    object().require<Image>().setPicture(sheet.file());
    // The layer is optional here, but `wearPlasters` needs it.
    if (!_plasters) return;
    // A hat makes the picture larger, and the pet on it smaller.
    const glm::vec2 room = Place::of(object()).size() / sheet.frame, foot = sheet.foot - sheet.frame / 2.f;
    // The tighter side decides: a frame of 200 by 400 in a place of 100 by 100 gives 0.25.
    const float scale = std::min(room.x, room.y);
    _plasters->setLocalPosition({foot.x * scale, -foot.y * scale, 0});
    _plasters->setLocalScale(glm::vec3(scale));
}

void PatientPicture::wearPlasters(const std::vector<OperatedPlace>& places) {
    // "Dog_WhiteMid_Pompom", "Dog_WhiteMid" and "Dog".
    const std::string toy = PatientCoat::current().figure, coat = toy.substr(0, toy.rfind('_')),
                      animal = toy.substr(0, toy.find('_'));
    std::set<const SceneObject*> worn;
    // The closest name wins: "Dog_WhiteMidEar" is tried before "DogEar", and plain "Ear" last. A
    // cloud uses the plaster of the skull.
    for (const OperatedPlace place : places) {
        const std::string name(enumName(place == OperatedPlace::Cloud ? OperatedPlace::Skull : place));
        const SceneObject* plaster = nullptr;
        for (const std::string& whose : {toy, coat, animal, std::string()})
            if (!plaster) plaster = _plasters->find(whose + name);
        // Null if no name was found, which matches no child below.
        worn.insert(plaster);
    }
    for (const auto& plaster : _plasters->children()) plaster->setActive(worn.contains(plaster.get()));
}

}  // namespace game

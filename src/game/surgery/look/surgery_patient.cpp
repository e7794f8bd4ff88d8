/*
 * Dresses the sleeping pet from its coat and its operated places, by building the names of meshes
 * and switching children on and off. `prepareFor` chooses the window of the cloth and what it
 * shows; `coverUp`, `uncover` and `closeWounds` then work from the `window_` and `seen_` it has
 * set. Meanwhile `frameStep` breathes, on top of the scale that `move` has left.
 */
#include "game/surgery/look/surgery_patient.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/surgery/look/fur.h"
#include "game/surgery/look/patient_coat.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<SurgeryPatient> registered;

constexpr float breathSeconds = 3.4f, breathHeight = 0.012f;

}  // namespace

void SurgeryPatient::describe(Fields& fields) {
    fields("body", body_);
    fields("face", face_);
    fields("drape", drape_);
    fields("blanket", blanket_);
    fields("toys", toys_);
    fields("plasters", plasters_);
    fields("inWindow", inWindow_);
    fields("coat", coat_);
}

// A name given in the scene goes before the current patient's coat.
PatientCoat SurgeryPatient::coat() const { return coat_.empty() ? PatientCoat::current() : PatientCoat::named(coat_); }

// The parts are optional here, so a scene can leave some out. `prepareFor` uses the drape, the
// plasters and `inWindow_` without asking, and needs all three.
void SurgeryPatient::created() {
    const PatientCoat coat = this->coat();
    if (body_) {
        body_->setMesh(contentMesh("meshes/pet_" + coat.name + ".mesh"));
        if (auto* fur = body_->object().component<Fur>()) fur->isFeathers = coat.isFeathers;
    }
    if (face_) sleepCalmly();
    if (drape_) drape_->setMesh(contentMesh("meshes/drape_" + coat.kind + ".mesh"));
    if (blanket_) blanket_->setMesh(contentMesh("meshes/blanket_" + coat.kind + ".mesh"));
    for (const std::string place : {"Belly", "Leg"})
        if (const auto fur = inWindow_ ? inWindow_->find(place + "/Fur") : nullptr)
            fur->require<MeshRenderer>().setMesh(contentMesh("meshes/shorn_" + place + "_" + coat.kind + ".mesh"));
    if (!toys_) return;
    for (const auto& toy : toys_->children()) toy->setActive(toy->name == coat.plaything);
}

void SurgeryPatient::prepareFor(const std::set<OperatedPlace>& places) {
    const PatientCoat coat = this->coat();
    seen_ = OperatedPlace::Nowhere;
    // The first match in this order wins: with Belly and Wires, the window shows the Wires. With
    // none of the four, `seen_` stays Nowhere and the cloth is a blanket without a window.
    for (const auto place : {OperatedPlace::Leg, OperatedPlace::Brambles, OperatedPlace::Wires, OperatedPlace::Belly})
        if (seen_ == OperatedPlace::Nowhere && places.contains(place)) seen_ = place;
    // There are just two windows, so Brambles and Wires are seen through the one over the belly.
    window_ = seen_ == OperatedPlace::Leg ? OperatedPlace::Leg : OperatedPlace::Belly;
    uncover();
    for (const auto& plaster : plasters_->children()) {
        const auto place = enumValue<OperatedPlace>(plaster->name);
        const bool isWorn = place && places.contains(*place);
        auto* fitted = plaster->component<MeshRenderer>();
        if (isWorn && fitted)
            fitted->setMesh(contentMesh("meshes/plaster_" + plaster->name + "_" + coat.name + ".mesh"));
        // Also hides a child whose name is no place.
        plaster->setActive(isWorn);
    }
}

void SurgeryPatient::showThroughCloth(OperatedPlace place) {
    const std::string cloth = place == OperatedPlace::Leg       ? "legs_"
                              : place == OperatedPlace::Nowhere ? "blanket_"
                                                                : "drape_";
    drape_->setMesh(contentMesh("meshes/" + cloth + coat().kind + ".mesh"));
    // Nowhere matches no sight unless a child has that very name.
    for (const auto& sight : inWindow_->children()) sight->setActive(sight->name == enumName(place));
}

void SurgeryPatient::closeWounds(const std::vector<OperatedPlace>& places) {
    // Nothing changes if the place of the window isn't among them; the others are covered by their
    // own plasters.
    if (std::ranges::count(places, window_) == 0) return;
    // What lay in the fur gives way to the window's own place before the plaster goes over it.
    seen_ = window_;
    uncover();
    auto& plaster = plasters_->find("Window")->require<MeshRenderer>();
    plaster.setMesh(contentMesh("meshes/plaster_" + std::string(enumName(window_)) + "_" + coat().kind + ".mesh"));
    plaster.object().setActive(true);
}

void SurgeryPatient::showFace(const std::string& kind) {
    face_->setMesh(contentMesh("meshes/" + kind + coat().name + ".mesh"));
}

void SurgeryPatient::move(const glm::vec3& scale, const glm::quat& rotation) {
    // Just stored: `frameStep` writes the scale, and would overwrite one that was set on the
    // object here.
    squeezed_ = scale;
    object().setLocalRotation(rotation);
}

void SurgeryPatient::rest() {
    sleepCalmly();
    move(glm::vec3(1), glm::quat(1, 0, 0, 0));
}

/// All that lies on it rises with it.
void SurgeryPatient::frameStep() {
    time_ += Clock::get().delta();
    // Runs from 0 to 1 and back in 3.4 seconds. After 1.7 seconds it is 1, and the body is 1.2
    // percent higher; starting at 0 avoids a jump.
    const float breath = 0.5f - 0.5f * std::cos(time_ / breathSeconds * glm::two_pi<float>());
    object().setLocalScale(squeezed_ * glm::vec3(1, 1 + breathHeight * breath, 1));
}

}  // namespace game

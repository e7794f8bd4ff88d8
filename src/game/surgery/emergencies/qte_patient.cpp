/*
 * Shows the patient from near while its object is on. enabled finds the table and measures the
 * muzzle, lateStep passes this object's scale and turn on to the patient and takes the things at
 * the muzzle along, and disabled undoes the view. Without a table, nothing is moved.
 */
#include "game/surgery/emergencies/qte_patient.h"

#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "game/surgery/look/surgery_arrival.h"
#include "game/surgery/look/surgery_patient.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

const Registered<QtePatient> registered;

/// Where that of a cat ends, in front of the middle of its head; things lie as it needs them.
constexpr float usualMuzzle = 0.91f;

}  // namespace

void QtePatient::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_things, _atMuzzle));
    fields.method("worry", this, &QtePatient::worry);
    fields.method("relieve", this, &QtePatient::relieve);
}

void QtePatient::enabled() {
    _table = World::get().find<SurgeryArrival>();
    if (!_table) return;
    _table->showFace();
    _things->setLayerOfAll(_table->layer());
    findMuzzle();
}

void QtePatient::disabled() {
    if (!_table) return;
    _table->patient()->rest();
    _table->hideFace();
}

void QtePatient::lateStep() {
    if (!_table) return;
    _table->patient()->move(object().localScale(), object().localRotation());
    _atMuzzle->setLocalPosition(endOfMuzzle() + _wayFromMuzzle);
}

void QtePatient::worry() {
    if (_table) _table->patient()->sleepUneasily();
}

void QtePatient::relieve() {
    if (_table) _table->patient()->sleepCalmly();
}

void QtePatient::findMuzzle() {
    float longest = 0;
    const glm::mat4 toThings = skinToThings();
    for (const glm::vec3& place : _table->patient()->skin()) {
        const glm::vec3 at(toThings * glm::vec4(place, 1));
        // The muzzle points along negative z, so the furthest skin in this narrow window below the
        // middle wins.
        if (std::abs(at.x) >= 0.25f || at.y <= -0.55f || at.y >= 0 || -at.z < longest) continue;
        longest = -at.z;
        _muzzle = place;
    }
    // A reach of 1.11 puts the things 0.2 further out; one of 0.8 leaves them at 0. The end of the
    // muzzle is subtracted because lateStep adds it again, wherever it has moved by then.
    _wayFromMuzzle = glm::vec3(0, 0, std::min(usualMuzzle - longest, 0.f)) - endOfMuzzle();
}

glm::vec3 QtePatient::endOfMuzzle() const { return skinToThings() * glm::vec4(_muzzle, 1); }

glm::mat4 QtePatient::skinToThings() const {
    return glm::inverse(_things->toWorld()) * _table->patient()->object().toWorld();
}

}  // namespace game

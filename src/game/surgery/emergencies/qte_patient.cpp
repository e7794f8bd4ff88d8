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
    _atMuzzle->setLocalPosition({0, 0, usualMuzzle - lengthOfMuzzle()});
}

void QtePatient::disabled() {
    if (!_table) return;
    _table->patient()->rest();
    _table->hideFace();
}

void QtePatient::lateStep() {
    if (_table) _table->patient()->move(object().localScale(), object().localRotation());
}

void QtePatient::worry() {
    if (_table) _table->patient()->sleepUneasily();
}

void QtePatient::relieve() {
    if (_table) _table->patient()->sleepCalmly();
}

float QtePatient::lengthOfMuzzle() const {
    const glm::mat4 toThings = glm::inverse(_things->toWorld()) * _table->patient()->object().toWorld();
    float longest = usualMuzzle;
    for (const glm::vec3& place : _table->patient()->skin()) {
        const glm::vec3 at(toThings * glm::vec4(place, 1));
        if (std::abs(at.x) < 0.25f && at.y > -0.55f && at.y < 0) longest = std::max(longest, -at.z);
    }
    return longest;
}

}  // namespace game

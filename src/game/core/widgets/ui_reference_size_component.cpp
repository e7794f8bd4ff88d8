/*
 * Copies another panel's size, plus an offset, onto its own panel, on the axes that are switched
 * on. Both switches start off, so nothing changes until one is set; a missing reference leaves the
 * size alone.
 */
#include "game/core/widgets/ui_reference_size_component.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/place.h"
#include "game/core/game_log.h"

namespace game {
namespace {

const Registered<UIReferenceSizeComponent> registered;

}  // namespace

void UIReferenceSizeComponent::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_referenceContainer, _updateWidth, _updateHeight, _sizeOffset));
}

void UIReferenceSizeComponent::UpdateSize() {
    if (!_referenceContainer) return GameLog::LogWarning("Unable to retrieve reference size because reference is null");
    // A reference of 300 by 200 with an offset of (20, -10) gives 320 by 190.
    const glm::vec2 wanted = _referenceContainer->size() + _sizeOffset;
    Place& place = Place::of(object());
    if (_updateWidth) place.setWidth(wanted.x);
    if (_updateHeight) place.setHeight(wanted.y);
}

}  // namespace game

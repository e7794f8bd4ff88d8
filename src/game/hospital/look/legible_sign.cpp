#include "game/hospital/look/legible_sign.h"

#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/place.h"
#include "game/hospital/look/corner_line.h"

#include <algorithm>

namespace game {
namespace {

const Registered<LegibleSign> registered;

/// Small print can be read from this length on: a name of 14 units is 11 pixels high then.
constexpr float shortestLegibleUnit = 0.8f;

/// How long one unit of a room's signs is on the screen, in the units in which screens are laid out.
float lengthOfUnitOn(const SceneObject& signs) {
    const Camera& camera = *Camera::main();
    const float pixels =
        camera.worldToScreen(signs.toWorldPoint({0, 1, 0})).y - camera.worldToScreen(signs.toWorldPoint({0, 0, 0})).y;
    return pixels / Canvas::pixelsPerUnitIn(camera.pixelSize());
}

}  // namespace

void LegibleSign::describe(Fields& fields) {
    fields("smallest", smallest_);
    fields("smallPrint", smallPrint_);
    fields("line", line_);
}

void LegibleSign::created() { home_ = Place::of(object()).position(); }

void LegibleSign::frameStep() {
    if (!Camera::main()) return;
    const float unit = lengthOfUnitOn(*object().parent());
    const bool isFar = unit < shortestLegibleUnit;
    for (const auto& print : smallPrint_)
        if (print->isSelfActive() == isFar) print->setActive(!isFar);
    if (line_) line_->setAlongCeiling(isFar);
    const float growth = std::max(shortestLegibleUnit / unit, smallest_);
    Place& place = Place::of(object());
    object().setLocalScale({growth, growth, 1});
    place.setPosition(home_ + (place.anchors().low - 0.5f) * place.size() * (1 - growth));
}

}  // namespace game

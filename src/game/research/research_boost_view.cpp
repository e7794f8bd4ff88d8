/*
 * Paints the sign of one kind of boost, taking its icon and both wall colours from lists that the
 * scene's fields fill.
 */
#include "game/research/research_boost_view.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/core/extensions.h"

namespace game {
namespace {

const Registered<ResearchBoostView> registered;

}  // namespace

void ResearchBoostView::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_wall, _icon, _boostIcons, _wallColors, _bottomColors));
}

void ResearchBoostView::show(GameBoostType type) const {
    showPictureOf(type, _boostIcons, *_icon);
    // The type's number is the index. `at` throws where a colour list is too short for it.
    _wall->setColor(_wallColors.at(static_cast<std::size_t>(type)));
    _wall->setBottomColor(_bottomColors.at(static_cast<std::size_t>(type)));
}

}  // namespace game

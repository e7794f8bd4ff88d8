/*
 * Gives every helper call an empty body, so showing, hiding or placing a helper changes nothing
 * here. Positions, directions, counts and flags passed in are dropped rather than stored, which
 * means no call depends on an earlier one and empty lists need no special care. The one object
 * defined here is the file-local registration constant, set up during static initialisation.
 */
#include "game/surgery/procedures/wound_helpers_logic.h"

#include "engine/scene/component_types.h"
#include "engine/ui/place.h"

namespace game {
namespace {

const Registered<WoundHelpersLogic> registered;

}  // namespace

void WoundHelpersLogic::describe(Fields&) {}
void WoundHelpersLogic::frameStep() {}
void WoundHelpersLogic::activeHelper(HelperType) {}
void WoundHelpersLogic::deactiveHelper() {}
void WoundHelpersLogic::showHelper(HelperType, bool, bool) {}
void WoundHelpersLogic::hideHelper(bool) {}
void WoundHelpersLogic::touchCorrectAction() {}
void WoundHelpersLogic::showTutorial() {}
void WoundHelpersLogic::setCutPosition(glm::vec2, glm::vec2, float, int) {}
void WoundHelpersLogic::setStitchPositions(const std::vector<glm::vec2>&, int) {}
void WoundHelpersLogic::setPolypsPositions(const std::vector<glm::vec2>&) {}
void WoundHelpersLogic::setDragPositions(const std::vector<glm::vec2>&) {}
void WoundHelpersLogic::setDotPositions(const std::vector<glm::vec2>&) {}
void WoundHelpersLogic::setDragDirections(const std::vector<glm::vec2>&, const std::vector<glm::vec2>&) {}
void WoundHelpersLogic::setDeformDirections(const std::vector<glm::vec2>&, const std::vector<glm::vec2>&) {}
void WoundHelpersLogic::setTumorPosition(glm::vec2) {}
void WoundHelpersLogic::setAndShowScrewEffects(const std::vector<glm::vec2>&) {}

}  // namespace game

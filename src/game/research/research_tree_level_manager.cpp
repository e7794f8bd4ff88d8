/*
 * Registers `ResearchTreeLevelManager` as a component type, and does nothing more.
 */
#include "game/research/research_tree_level_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<ResearchTreeLevelManager> registered;

}  // namespace
}  // namespace game

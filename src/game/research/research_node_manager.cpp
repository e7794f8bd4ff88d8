#include "game/research/research_node_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<ResearchNodeManager> registered;

}  // namespace
}  // namespace game

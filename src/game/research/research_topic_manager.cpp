#include "game/research/research_topic_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<ResearchTopicManager> registered;

}  // namespace
}  // namespace game

#include "game/ui/highlight_manager.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<HighlightManager> registered;

}  // namespace

void HighlightManager::RequestHighlightSequence(const std::string&, int) {}
void HighlightManager::RequestHighlightSequence(SceneIndexEnum, int) {}
void HighlightManager::RequestHighlightSequence(PopUpSceneIndex, int) {}

}  // namespace game

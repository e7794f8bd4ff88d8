#include "game/ui/highlight_manager.h"

#include "engine/scene/component_types.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"

namespace game {
namespace {

const Registered<HighlightManager> registered;

}  // namespace

void HighlightManager::started() {
    SceneTransitionManager::Instance()->OnSceneFocus.add(
        this, [this](SceneIndexEnum scene) { RequestHighlightSequence(scene, 0); });
    PopUpManager::Instance()->OnPopUpShown.add(this,
                                               [this](PopUpSceneIndex popUp) { RequestHighlightSequence(popUp, 0); });
}

void HighlightManager::RequestHighlightSequence(const std::string&, int) {}
void HighlightManager::RequestHighlightSequence(SceneIndexEnum, int) {}
void HighlightManager::RequestHighlightSequence(PopUpSceneIndex, int) {}

}  // namespace game

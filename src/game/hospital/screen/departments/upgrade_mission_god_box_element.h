#pragma once

#include "game/ui/god_box_element.h"

namespace game {

/// The guide's explanation (`GodBox`) of the upgrade button: it also outlines the department's menu that the button
/// is in, which is as wide as it has buttons.
class UpgradeMissionGodBoxElement : public ControlGodBoxElement {
public:
    void describe(Fields& fields) override;
    void Initialize(Ref<GodBoxSceneController> sceneController) override;

private:
    Ref<SceneObject> threeButtonsConfig, fourButtonsConfig, fiveButtonsConfig;
};

}  // namespace game

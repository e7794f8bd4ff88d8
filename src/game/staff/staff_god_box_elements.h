#pragma once

#include "game/ui/god_box_element.h"

namespace engine {
class Text;
}

namespace game {

/// Shows a member of the staff, and how tired they are, in an explanation of the guide (`GodBox`). Its data is their
/// record.
class StaffCardGodBoxElement : public GodBoxElement {
public:
    void describe(Fields& fields) override;
    void Initialize(Ref<GodBoxSceneController> sceneController) override;

private:
    Ref<Text> _staffEnergy;
    Ref<Image> _staffEnergySliderImage, _staffIcon;
    /// Shows when none is left.
    Ref<SceneObject> _noEnergy;
};

/// Shows how many hot drinks the player has, in an explanation of the guide (`GodBox`). Its data is that number.
class UseConsumableGodBoxElement : public GodBoxElement {
public:
    void describe(Fields& fields) override;
    void Initialize(Ref<GodBoxSceneController> sceneController) override;

private:
    /// Shows when there are none.
    Ref<SceneObject> _disabledGameobject;
    Ref<Text> _energyAmount;
};

}  // namespace game

#pragma once

#include "game/ui/god_box_element.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace game {

/// Repeats what the first level of a perk brings and takes, in an explanation of the guide (`GodBox`). Its data is
/// the list of the perk's pages.
class PerkGodBoxElement : public GodBoxElement {
public:
    void describe(Fields& fields) override;
    void Initialize(Ref<GodBoxSceneController> sceneController) override;

private:
    Ref<Text> _previousPercentage, _nextPercentage, _costText, _upgradeDuration, _departmentLevelRequirementText;
    Ref<Image> _previousPercentageIcon, _nextPercentageIcon, _costIcon, _departmentIcon;
    Ref<Slider> _departmentLevelRequirementSlider;
    Ref<SceneObject> _departmentLevelMetIcon;
};

}  // namespace game

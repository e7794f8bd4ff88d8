#pragma once

#include "engine/scene/component.h"
#include "game/core/assets/named_asset.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

/// A prerequisite is what the player needs before building: how much of it there is, and whether that is enough.
class DepartmentPrerequisiteDataLogic : public Component {
public:
    void describe(Fields& fields) override;

    /// Without a `prerequisiteImage`, the picture from the scene stays.
    void Initialize(int prerequisiteCurrentValue, int prerequisiteTotalValue, const std::string& prerequisiteName,
                    const NamedAsset& prerequisiteImage);

private:
    Ref<Text> PrerequisiteTitle, PrerequisiteRequiredAmount;
    Ref<Slider> PrerequisiteProgress;
    Ref<SceneObject> PrerequisiteIsCompletedCheck;
    Ref<Image> PrerequisiteIcon;
};

}  // namespace game

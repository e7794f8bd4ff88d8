#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

struct StaffSlotRequirements;

/// Shows what a place still needs: energy, a profession, a level of training.
class StaffSlotRequirementsController : public Component {
public:
    void describe(Fields& fields) override;
    /// What somebody who has the place already lacks shows in red.
    void Initialize(const StaffSlotRequirements& missing, bool isTaken = false);

private:
    Ref<Text> _energyNeccesary, _jobNeccesary, _statNecessaryLevel;
    Ref<SceneObject> _energyNecessaryObject, _statNecessaryObject;
    Ref<Image> _statNecessaryImage;
    /// Pictures, by `TrainingItemTypes`.
    std::vector<std::string> _statIcons;
};

}  // namespace game

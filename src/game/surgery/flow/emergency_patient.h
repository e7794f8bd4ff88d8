#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Image;
}

namespace game {

/// Shows the surgery's own patient in an emergency. Practice surgeries have none, so that the scene's pet stays.
class EmergencyPatient : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

private:
    Ref<Image> _worried, _better;
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace engine {
class Text;
}

namespace game {

/// Shows how long today's offer still lasts.
class UpdateOfferTimer : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void init() { _isInitialized = true; }

private:
    Ref<Text> timeText;
    bool _isInitialized = false;
};

}  // namespace game

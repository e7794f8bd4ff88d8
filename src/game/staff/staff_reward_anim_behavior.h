#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// Ends a reward's animation: its object is switched off when the animator beside it enters a state.
class StaffRewardAnimBehavior : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

private:
    void OnStateEnter(const std::string& state);

    std::string _state;
};

}  // namespace game

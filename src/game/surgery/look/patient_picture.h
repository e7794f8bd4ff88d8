#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// Shows in this image the pet from the operating table, as it feels now.
class PatientPicture : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;

private:
    /// "happy", "sad", or empty for calm.
    std::string _mood;
};

}  // namespace game

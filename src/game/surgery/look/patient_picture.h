#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/surgery/look/operated_place.h"

#include <string>
#include <vector>

namespace game {

/// Shows in this image the pet from the operating table, as it feels now.
class PatientPicture : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    /// It wears plasters on these places, and nowhere else.
    void wearPlasters(const std::vector<OperatedPlace>& places);

private:
    /// "happy", "sad", or empty for calm.
    std::string _mood;
    /// Above the picture, each named like its place; those of one toy, coat or animal begin with its name:
    /// "DogEar".
    Ref<SceneObject> _plasters;
};

}  // namespace game

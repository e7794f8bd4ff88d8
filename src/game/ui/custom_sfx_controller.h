#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/audio_events_type.h"

namespace game {

/// The sound that a button, or the closing of a screen, makes.
class CustomSFXController : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void PlaySFX();

private:
    AudioEventsType _audioEventsType = AudioEventsType::None;
    /// Sounds once only.
    bool oneShot = false;
    bool autoPlayOnEnable = false;
    int playCount = 0;
};

}  // namespace game

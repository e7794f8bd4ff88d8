#pragma once

#include "game/core/widgets/click_sound.h"
#include "game/data/types/audio_events_type.h"

namespace game {

/// The sound that a button, or the closing of a screen, makes.
class CustomSFXController : public ClickSound {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void PlaySFX() override;

private:
    AudioEventsType _audioEventsType = AudioEventsType::None;
    /// The sound plays only the first time.
    bool oneShot = false;
    bool autoPlayOnEnable = false;
    int playCount = 0;
};

}  // namespace game

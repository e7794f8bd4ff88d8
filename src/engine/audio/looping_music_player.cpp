/*
 * Plays music on two voices that swap roles: play() starts the new piece on the older one, and
 * frameStep() then raises it while the other sinks and stops.
 */
#include "engine/audio/looping_music_player.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"

#include <algorithm>

namespace engine {

static const Registered<LoopingMusicPlayer> registered;

void LoopingMusicPlayer::describe(Fields& fields) {
    fields("mixer", mixer_);
    fields("group", group_);
    fields("volume", volume_);
}

void LoopingMusicPlayer::play(const LoopingMusic& music, float fadeSeconds) {
    if (isPlaying() && newer().clip == music.clip) return;
    // In the middle of a fade this takes over the voice that was still sinking.
    newer_ = 1 - newer_;
    fade_ = fadeSeconds;
    newer().clip = music.clip;
    newer().loop = true;
    newer().volume = fadeSeconds > 0 ? 0 : volume_;
    newer().mixer = mixer_;
    newer().group = group_;
    newer().play();
    if (fadeSeconds <= 0) older().stop();
}

void LoopingMusicPlayer::stop() {
    for (Voice& voice : voices_) voice.stop();
}

void LoopingMusicPlayer::frameStep() {
    if (fade_ <= 0) return;
    // With a volume of 0.5 and a fade of 2 s, a frame of 0.1 s moves both voices by 0.025.
    const float step = volume_ * Clock::get().unscaledDelta() / fade_;
    newer().volume = std::min(volume_, newer().volume + step);
    older().volume = std::max(0.f, older().volume - step);
    if (older().volume == 0) older().stop();
}

}  // namespace engine

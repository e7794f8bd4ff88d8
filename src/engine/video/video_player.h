#pragma once

#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/video/video_playback.h"

namespace engine {

/// Plays a video in a scene, on an image.
class VideoPlayer : public Component, public VideoPlayback {
public:
    Ref<Image> target;
    /// Its volume and mixer are those of the video's sound; without one the video is heard in full.
    Ref<AudioSource> audioSource;

    void describe(Fields& fields) override;
    void frameStep() override;
    void disabled() override { pause(); }

private:
    void showPicture();
};

}  // namespace engine

#pragma once

#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/video/video_playback.h"

namespace engine {

/// Plays a video in a scene, on an image.
class VideoPlayer : public Component, public VideoPlayback {
public:
    Ref<Image> target;
    /// Takes on the video's colours without its shapes, for the room that the video leaves on a screen of another
    /// shape.
    Ref<Image> surroundings;
    /// Its volume and mixer are those of the video's sound; without one the video is heard in full.
    Ref<AudioSource> audioSource;

    void describe(Fields& fields) override;
    void frameStep() override;
    void disabled() override { pause(); }

private:
    void showPicture();
    void showSurroundings();
    /// Of the picture's pixels from `low` up to and without `high`.
    Rgba8 averageColor(glm::ivec2 low, glm::ivec2 high) const;
};

}  // namespace engine

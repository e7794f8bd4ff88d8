#pragma once

#include "engine/audio/audio_source.h"
#include "engine/render/texture.h"
#include "engine/video/video_playback.h"

namespace engine {

/// Plays a video in a scene; what draws it takes `picture`.
class VideoPlayer : public Component, public VideoPlayback {
public:
    /// Its volume and mixer are those of the video's sound; without one the video is heard in full.
    Ref<AudioSource> audioSource;

    /// None until the video is prepared; the same one for all pictures of a video.
    const std::shared_ptr<Texture>& picture() const { return picture_; }

    void describe(Fields& fields) override;
    void frameStep() override;
    void disabled() override { pause(); }

private:
    std::shared_ptr<Texture> picture_;
};

}  // namespace engine

#include "engine/video/video_player.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <cstring>

namespace engine {

static const Registered<VideoPlayer> registered;

void VideoPlayer::describe(Fields& fields) {
    fields("source", source_);
    fields("audioSource", audioSource);
}

void VideoPlayer::frameStep() {
    if (audioSource) {
        voice().volume = audioSource->volume;
        voice().mixer = audioSource->mixer;
        voice().group = audioSource->group;
    }
    update();
    if (!hasNewPicture()) return;

    if (!picture_ || glm::ivec2(picture_->width(), picture_->height()) != size())
        picture_ = std::make_shared<Texture>(size().x, size().y, "video");
    const std::span<Rgba8> target = picture_->edit();
    std::memcpy(target.data(), pixels().data(), target.size_bytes());
}

}  // namespace engine

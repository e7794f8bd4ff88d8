#include "engine/video/video_player.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <cstring>

namespace engine {

static const Registered<VideoPlayer> registered;
static constexpr const char* textureName = "video";

void VideoPlayer::describe(Fields& fields) {
    fields("source", source_);
    fields("target", target);
    fields("audioSource", audioSource);
}

void VideoPlayer::frameStep() {
    if (audioSource) {
        voice().volume = audioSource->volume;
        voice().mixer = audioSource->mixer;
        voice().group = audioSource->group;
    }
    update();
    if (hasNewPicture() && target) showPicture();
}

void VideoPlayer::showPicture() {
    std::shared_ptr<Texture> texture = target->texture();
    if (!texture || texture->name() != textureName || glm::ivec2(texture->width(), texture->height()) != size()) {
        texture = std::make_shared<Texture>(size().x, size().y, textureName);
        target->setTexture(texture);
    }
    const std::span<Rgba8> pixelsShown = texture->edit();
    std::memcpy(pixelsShown.data(), pixels().data(), pixelsShown.size_bytes());
}

}  // namespace engine

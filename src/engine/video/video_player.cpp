/*
 * Runs the playback once a frame and copies each new picture into the scene's images. `frameStep`
 * passes the sound settings on before `update`, which may start the voice, and looks for a new
 * picture after it. `target` gets the picture pixel by pixel, `surroundings` a coarse grid of its
 * average colours.
 */
#include "engine/video/video_player.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

#include <glm/ext/vector_uint3_sized.hpp>
#include <glm/vec3.hpp>

#include <algorithm>
#include <cstring>

namespace engine {

static const Registered<VideoPlayer> registered;
static constexpr const char* textureName = "video";

void VideoPlayer::describe(Fields& fields) {
    fields("source", source_);
    fields("target", target);
    fields("surroundings", surroundings);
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
    if (hasNewPicture() && surroundings) showSurroundings();
}

void VideoPlayer::showPicture() {
    std::shared_ptr<Texture> texture = target->texture();
    // The name tells a texture made here from one that the image had before, which must not be
    // painted over. The equal size keeps the copy below within the video's pixels.
    if (!texture || texture->name() != textureName || glm::ivec2(texture->width(), texture->height()) != size()) {
        texture = std::make_shared<Texture>(size().x, size().y, textureName);
        target->setTexture(texture);
    }
    const std::span<Rgba8> pixelsShown = texture->edit();
    std::memcpy(pixelsShown.data(), pixels().data(), pixelsShown.size_bytes());
}

void VideoPlayer::showSurroundings() {
    // So few pixels melt into each other.
    constexpr glm::ivec2 cells(8, 18);
    if (!surroundings->texture()) surroundings->setTexture(std::make_shared<Texture>(cells.x, cells.y, textureName));
    for (int y = 0; y < cells.y; ++y)
        for (int x = 0; x < cells.x; ++x) {
            const glm::ivec2 cell(x, y);
            // Multiplying before dividing leaves no gaps between cells: at a width of 100, the
            // first covers 0 to 12 and the second 12 to 25.
            surroundings->texture()->setPixel(x, y, averageColor(cell * size() / cells, (cell + 1) * size() / cells));
        }
}

Rgba8 VideoPlayer::averageColor(glm::ivec2 low, glm::ivec2 high) const {
    constexpr int step = 4;
    glm::ivec3 sum(0);
    int count = 0;
    // One pixel in sixteen is enough for an average.
    for (int y = low.y; y < high.y; y += step)
        for (int x = low.x; x < high.x; x += step, ++count) {
            const std::uint8_t* pixel = &pixels()[static_cast<std::size_t>(y * size().x + x) * sizeof(Rgba8)];
            sum += glm::ivec3(pixel[0], pixel[1], pixel[2]);
        }
    // A picture narrower than the grid has cells without pixels; they turn black instead of
    // dividing by zero.
    const glm::u8vec3 average(sum / std::max(count, 1));
    return {average.r, average.g, average.b, 255};
}

}  // namespace engine

#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include <glm/vec2.hpp>

namespace engine {

class HttpStream;

/// Reads pictures and sound out of an mp4 video, just as far as it is asked to.
class VideoDecoder {
public:
    /// Samples a second in each of two channels, as `Voice` streams them.
    static constexpr int soundRate = 48000;

    /// Opens a file up to its first picture; throws with a message when there is no video to read.
    explicit VideoDecoder(const std::string& path);
    /// The same for a video on a server. It waits for that here, and nowhere else.
    explicit VideoDecoder(std::shared_ptr<HttpStream> stream);
    ~VideoDecoder();

    glm::ivec2 size() const;
    /// Seconds; 0 when the video does not tell.
    double duration() const;

    /// Whether the server has sent all up to this time, in seconds. Else the video can't go on yet.
    bool isReadUntil(double time) const;
    /// Goes on to the picture that shows at this time; true when it is another one than before. Throws when the video
    /// turns out to be damaged, or the server sends nothing more.
    bool advanceTo(double time);
    /// The current picture, RGBA from the bottom row up, as textures hold them.
    std::span<const std::uint8_t> pixels() const;
    /// No picture comes after the current one.
    bool atLastPicture() const;

    /// The next samples of the first sound track; fewer than asked at its end, and where the server is behind.
    std::size_t readSound(std::span<std::int16_t> samples);
    bool isSoundOver() const;
    /// Makes the next samples those of this time, with silence where the track has none yet.
    void alignSound(double time);

    void seek(double time);

private:
    class Reader;
    std::unique_ptr<Reader> reader_;
};

}  // namespace engine

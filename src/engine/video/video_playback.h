#pragma once

#include "engine/audio/voice.h"
#include "engine/scene/event.h"
#include "engine/video/video_decoder.h"

#include <future>
#include <memory>
#include <optional>
#include <string>

namespace engine {

class HttpStream;

/// Plays one video by the engine's clock, picture and sound.
///
/// Whatever is asked for, its outcome is told by `update`, so never within the call that asked. A video from a server
/// stands still while that is behind.
class VideoPlayback {
public:
    Event<> onPrepared, onEnded;
    /// Tells what is wrong with the video.
    Event<const std::string&> onError;

    VideoPlayback() = default;
    ~VideoPlayback();

    /// A path or an address; forgets the video before it.
    void setSource(std::string source);
    void prepare();
    /// Prepares first when that has not been done; begins anew after the end.
    void play();
    void pause();
    /// Back to the start, and silent.
    void stop();
    void seek(double seconds);

    bool isPrepared() const { return decoder_ != nullptr; }
    bool isPlaying() const { return playing_ && isPrepared(); }
    /// Whether the video stands still until its server has caught up.
    bool isWaiting() const { return waits_; }
    double position() const { return position_; }
    double length() const { return decoder_ ? decoder_->duration() : 0; }

    /// Goes on by the clock's current frame.
    void update();
    /// Whether the last `update` brought another picture.
    bool hasNewPicture() const { return newPicture_; }
    /// Size and pixels are empty until the first picture.
    glm::ivec2 size() const { return decoder_ ? decoder_->size() : glm::ivec2(0); }
    std::span<const std::uint8_t> pixels() const;

    /// Plays the sound track: its volume and mixer may be set at any time.
    Voice& voice() { return voice_; }

protected:
    std::string source_;

private:
    enum class Outcome { None, Prepared, Ended };

    Outcome finishOpening();
    Outcome advance(double seconds);
    bool isOver() const;
    bool isServerBehind();
    void silence();
    void keepSoundInStep(double frame);
    std::size_t readSound(std::span<std::int16_t> samples);

    /// Where the video comes from; none for a file.
    std::shared_ptr<HttpStream> stream_;
    std::future<std::unique_ptr<VideoDecoder>> opening_;
    std::unique_ptr<VideoDecoder> decoder_;
    bool playing_ = false, newPicture_ = false, moved_ = false, waits_ = false;
    double position_ = 0;
    /// Up to which second the voice has taken the sound; none while it does not run.
    std::optional<double> soundTaken_;
    bool soundEnded_ = false;
    std::string soundFault_;
    Voice voice_;
};

}  // namespace engine

/*
 * Plays a `VideoDecoder` frame by frame. `prepare` only begins the opening, and `seek` only notes
 * the new position; `update` collects the decoder, carries out the seek, moves the picture on and
 * raises the events. `position_` is the time that both picture and sound follow: the voice draws
 * samples through `readSound`, and `keepSoundInStep` restarts it when it strays. Errors from
 * opening, pictures and sound all come together in `update`, which resets the video before it
 * raises `onError`.
 */
#include "engine/video/video_playback.h"

#include "engine/base/clock.h"
#include "engine/net/http.h"
#include "engine/net/http_stream.h"

#include <cmath>
#include <stdexcept>
#include <utility>

namespace engine {
namespace {

/// Whether the video has to be fetched, which `Http` does for addresses that it trusts.
bool isRemote(const std::string& source) { return source.find("://") != source.npos && !source.starts_with("file:"); }

}  // namespace

VideoPlayback::~VideoPlayback() { setSource({}); }

// The order matters. The voice stops first because it reads from `decoder_`, and the stream ends
// before `opening_` is dropped, because letting go of an async future waits for its task.
void VideoPlayback::setSource(std::string source) {
    pause();
    if (stream_) stream_->end("the video isn't wanted any more");
    opening_ = {};
    decoder_.reset();
    stream_.reset();
    soundFault_.clear();
    newPicture_ = moved_ = waits_ = false;
    position_ = 0;
    source_ = std::move(source);
}

void VideoPlayback::prepare() {
    if (decoder_ || opening_.valid()) return;
    if (!isRemote(source_)) {
        // Runs only within `get` in `finishOpening`, so a file's errors reach `onError` just as a
        // server's do.
        opening_ = std::async(std::launch::deferred, [this] { return std::make_unique<VideoDecoder>(source_); });
        return;
    }
    // A server may take its time to answer.
    stream_ = Http::get().stream(source_);
    opening_ = std::async(std::launch::async, [stream = stream_] { return std::make_unique<VideoDecoder>(stream); });
}

void VideoPlayback::play() {
    prepare();
    if (decoder_ && isOver()) seek(0);
    playing_ = true;
}

void VideoPlayback::pause() {
    playing_ = false;
    silence();
}

void VideoPlayback::silence() {
    soundTaken_.reset();
    voice_.stop();
}

void VideoPlayback::stop() {
    pause();
    seek(0);
}

void VideoPlayback::seek(double seconds) {
    position_ = std::max(0., seconds);
    moved_ = true;
}

std::span<const std::uint8_t> VideoPlayback::pixels() const {
    return decoder_ ? decoder_->pixels() : std::span<const std::uint8_t>();
}

void VideoPlayback::update() {
    newPicture_ = false;
    Outcome outcome = Outcome::None;
    std::string failure;
    try {
        if (opening_.valid()) {
            outcome = finishOpening();
        } else if (decoder_) {
            outcome = advance(Clock::get().unscaledDelta());
        }
    } catch (const std::exception& error) {
        failure = error.what();
        setSource(source_);
    }

    // Raised last and from locals, so that a listener may call `setSource` or `play` without
    // upsetting the rest of the update.
    if (outcome == Outcome::Prepared) onPrepared.raise();
    if (outcome == Outcome::Ended) onEnded.raise();
    if (!failure.empty()) onError.raise(failure);
}

VideoPlayback::Outcome VideoPlayback::finishOpening() {
    // Not compared with `ready`: a deferred opening reports `deferred` and has to go on to `get`,
    // which then opens the file.
    if (opening_.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return Outcome::None;
    decoder_ = opening_.get();
    newPicture_ = true;
    return Outcome::Prepared;
}

VideoPlayback::Outcome VideoPlayback::advance(double seconds) {
    if (!soundFault_.empty()) throw std::runtime_error(soundFault_);
    const bool hasMoved = std::exchange(moved_, false);
    if (hasMoved) {
        decoder_->seek(position_);
        soundTaken_.reset();
    }
    if (isServerBehind()) {
        silence();
        return Outcome::None;
    }
    // The frame of a seek shows the very time asked for: a seek to 10 shows 10, and only the next
    // frame adds its delta. Paused videos come through here too, so a seek changes their picture.
    if (playing_ && !hasMoved) position_ += seconds;
    newPicture_ = decoder_->advanceTo(position_);
    if (!playing_) return Outcome::None;

    if (!isOver()) {
        keepSoundInStep(seconds);
        return Outcome::None;
    }
    pause();
    return Outcome::Ended;
}

bool VideoPlayback::isOver() const { return length() > 0 ? position_ >= length() : decoder_->atLastPicture(); }

/// Once it has had to wait, the video goes on with a reserve, so that it doesn't stop at every other picture.
bool VideoPlayback::isServerBehind() {
    constexpr double least = 0.5, reserve = 2;
    // At position 10 the video halts when data ends before 10.5, and then goes on only once there
    // is data up to 12.
    waits_ = !decoder_->isReadUntil(position_ + (waits_ ? reserve : least));
    return waits_;
}

/// Starts the sound, or starts it anew when the clock has left it behind, as after a long frame.
void VideoPlayback::keepSoundInStep(double frame) {
    constexpr double tolerance = 0.15;
    // What is heard now is what was taken less what the voice still holds: 5.4 taken with 0.3
    // ahead is 5.1, in step with a position of 5. After the track's end `soundTaken_` stands
    // still, and without `soundEnded_` the voice would be restarted over and over.
    const bool inStep = soundTaken_ && (soundEnded_ || std::abs(*soundTaken_ - voice_.streamedAhead() - position_) <=
                                                           tolerance + frame);
    if (inStep) return;

    decoder_->alignSound(position_);
    // Has to be set before the voice starts, as `readSound` adds to it.
    soundTaken_ = position_;
    soundEnded_ = false;
    voice_.playStream([this](std::span<std::int16_t> samples) { return readSound(samples); });
}

std::size_t VideoPlayback::readSound(std::span<std::int16_t> samples) {
    std::size_t count = 0;
    try {
        count = decoder_->readSound(samples);
    } catch (const std::exception& error) {
        soundFault_ = error.what();  // for the next `update`
    }
    // A short read alone may just mean that the server is behind. Samples count both channels, so
    // 9600 of them are 0.1 s.
    soundEnded_ = count < samples.size() && decoder_->isSoundOver();
    *soundTaken_ += static_cast<double>(count) / 2 / VideoDecoder::soundRate;
    return count;
}

}  // namespace engine

#include "engine/video/video_playback.h"

#include "engine/base/clock.h"

#include <cmath>

namespace engine {

VideoPlayback::~VideoPlayback() { setSource({}); }

void VideoPlayback::setSource(std::string source) {
    pause();
    cancelled_ = true;
    opening_ = {};
    decoder_.reset();
    cancelled_ = false;
    newPicture_ = moved_ = false;
    position_ = 0;
    source_ = std::move(source);
}

void VideoPlayback::prepare() {
    if (decoder_ || opening_.valid()) return;
    if (!VideoDecoder::isRemote(source_)) {
        opening_ = std::async(std::launch::deferred, [this] { return std::make_unique<VideoDecoder>(source_); });
        return;
    }
    // A server may take its time to answer.
    opening_ = std::async(std::launch::async,
                          [this, source = source_] { return std::make_unique<VideoDecoder>(source, &cancelled_); });
}

void VideoPlayback::play() {
    prepare();
    if (decoder_ && isOver()) seek(0);
    playing_ = true;
}

void VideoPlayback::pause() {
    playing_ = false;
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

    if (outcome == Outcome::Prepared) onPrepared.raise();
    if (outcome == Outcome::Ended) onEnded.raise();
    if (!failure.empty()) onError.raise(failure);
}

VideoPlayback::Outcome VideoPlayback::finishOpening() {
    if (opening_.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return Outcome::None;
    decoder_ = opening_.get();
    newPicture_ = decoder_->advanceTo(0);
    return Outcome::Prepared;
}

VideoPlayback::Outcome VideoPlayback::advance(double seconds) {
    if (moved_) {
        moved_ = false;
        decoder_->seek(position_);
        soundTaken_.reset();
    } else if (playing_) {
        position_ += seconds;
    }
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

/// Starts the sound, or starts it anew when the clock has left it behind, as after a long frame.
void VideoPlayback::keepSoundInStep(double frame) {
    constexpr double tolerance = 0.15;
    const bool inStep = soundTaken_ && (soundEnded_ || std::abs(*soundTaken_ - voice_.streamedAhead() - position_) <=
                                                           tolerance + frame);
    if (inStep) return;

    decoder_->alignSound(position_);
    soundTaken_ = position_;
    soundEnded_ = false;
    voice_.playStream([this](std::span<std::int16_t> samples) {
        std::size_t count = 0;
        try {
            count = decoder_->readSound(samples);
        } catch (const std::exception&) {
            // The picture meets the same fault and reports it.
        }
        soundEnded_ = count < samples.size();
        *soundTaken_ += static_cast<double>(count) / 2 / VideoDecoder::soundRate;
        return count;
    });
}

}  // namespace engine

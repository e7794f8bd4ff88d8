#include "engine/audio/voice.h"

#include "engine/audio/audio_output.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>

namespace engine {

/// One source of the sound library, with the samples that it plays.
class Voice::Sound {
public:
    /// A source without samples yet, for a stream.
    Sound() {
        alGetError();
        alGenSources(1, &source_);
        if (alGetError() != AL_NO_ERROR) {
            source_ = 0;
            log::warning("Too many sounds at once: one is left out");
        }
        alSourcei(source_, AL_SOURCE_RELATIVE, AL_TRUE);
    }

    /// A clip behind `delay` seconds of silence, which is what makes a later start exact.
    Sound(const SoundClip& clip, double delay) : Sound() {
        const auto silence = static_cast<std::size_t>(std::llround(delay * clip.rate()));
        std::vector<std::int16_t> delayed;
        std::span<const std::int16_t> samples = clip.samples();
        if (silence > 0) {
            delayed.resize(silence * static_cast<std::size_t>(clip.channels()));
            delayed.insert(delayed.end(), samples.begin(), samples.end());
            samples = delayed;
        }
        const ALuint buffer = addBuffer(samples, clip.channels(), clip.rate());
        const ALint loopPoints[] = {static_cast<ALint>(silence) + clip.loopStart(),
                                    static_cast<ALint>(samples.size() / static_cast<std::size_t>(clip.channels()))};
        alBufferiv(buffer, AL_LOOP_POINTS_SOFT, loopPoints);
        alSourcei(source_, AL_BUFFER, static_cast<ALint>(buffer));
        delay_ = static_cast<double>(silence) / clip.rate();
        start();
    }

    ~Sound() {
        alSourceStop(source_);
        alSourcei(source_, AL_BUFFER, 0);
        alDeleteSources(1, &source_);
        alDeleteBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
    }
    Sound(const Sound&) = delete;
    Sound& operator=(const Sound&) = delete;

    void start() { alSourcePlay(source_); }
    void setGain(float gain) { alSourcef(source_, AL_GAIN, gain); }
    void setLooping(bool on) { alSourcei(source_, AL_LOOPING, on); }

    bool isPlaying() const {
        ALint state = AL_STOPPED;
        alGetSourcei(source_, AL_SOURCE_STATE, &state);
        return state == AL_PLAYING;
    }

    double position() const { return std::max(0., offset() - delay_); }

    void queue(std::span<const std::int16_t> samples) {
        const ALuint buffer = addBuffer(samples, 2, streamRate);
        alSourceQueueBuffers(source_, 1, &buffer);
        queued_ += static_cast<double>(samples.size()) / 2 / streamRate;
    }

    double queuedAhead() const { return isPlaying() ? queued_ - offset() : 0; }

    void dropHeardBuffers() {
        ALint heard = 0;
        alGetSourcei(source_, AL_BUFFERS_PROCESSED, &heard);
        for (; heard > 0; --heard) {
            ALuint buffer = 0;
            ALint bytes = 0;
            alSourceUnqueueBuffers(source_, 1, &buffer);
            alGetBufferi(buffer, AL_SIZE, &bytes);
            alDeleteBuffers(1, &buffer);
            std::erase(buffers_, buffer);
            queued_ -= bytes / 4. / streamRate;
        }
    }

private:
    ALuint addBuffer(std::span<const std::int16_t> samples, int channels, int rate) {
        ALuint buffer = 0;
        alGenBuffers(1, &buffer);
        alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(samples.size_bytes()), rate);
        buffers_.push_back(buffer);
        return buffer;
    }

    double offset() const {
        ALfloat seconds = 0;
        alGetSourcef(source_, AL_SEC_OFFSET, &seconds);
        return seconds;
    }

    ALuint source_ = 0;
    std::vector<ALuint> buffers_;
    double delay_ = 0, queued_ = 0;
};

Voice::Voice() = default;

Voice::~Voice() {
    if (AudioOutput::exists()) AudioOutput::get().voices_.erase(this);
}

namespace {

void tellOf(const std::shared_ptr<const SoundClip>& clip) {
    const auto& onPlay = AudioOutput::get().onPlay;
    if (clip && onPlay) onPlay(*clip);
}

}  // namespace

void Voice::play() { playAfter(0); }

void Voice::playAt(double time) { playAfter(std::max(0., time - Clock::get().realTime())); }

void Voice::playAfter(double delay) {
    join();
    stream_ = nullptr;
    running_.reset();
    awaited_ = clip;
    tellOf(clip);
    awaitedStart_ = Clock::get().realTime() + delay;
    startAwaited();
}

void Voice::startAwaited() {
    if (!awaited_ || awaited_->isComing()) return;
    running_ = std::make_unique<Sound>(*awaited_, std::max(0., awaitedStart_ - Clock::get().realTime()));
    awaited_ = nullptr;
}

void Voice::playOneShot(std::shared_ptr<const SoundClip> oneShot) {
    if (!oneShot) return;
    join();
    tellOf(oneShot);
    oneShots_.push_back(std::make_unique<Sound>(*oneShot, 0));
}

void Voice::playStream(Stream stream) {
    join();
    awaited_ = nullptr;
    running_ = std::make_unique<Sound>();
    stream_ = std::move(stream);
}

/// The output looks after a voice from its first sound on.
void Voice::join() { AudioOutput::get().voices_.insert(this); }

void Voice::stop() {
    stream_ = nullptr;
    awaited_ = nullptr;
    running_.reset();
    oneShots_.clear();
}

bool Voice::isPlaying() const {
    return stream_ || awaited_ || (running_ && running_->isPlaying()) ||
           std::ranges::any_of(oneShots_, [](const auto& sound) { return sound->isPlaying(); });
}

double Voice::position() const { return running_ && running_->isPlaying() ? running_->position() : 0; }

double Voice::streamedAhead() const { return running_ ? running_->queuedAhead() : 0; }

void Voice::update(double seconds) {
    std::erase_if(oneShots_, [](const auto& sound) { return !sound->isPlaying(); });
    startAwaited();

    if (stream_) {
        constexpr double reserve = 0.2;  // bridges a late frame
        constexpr std::size_t chunk = 2 * streamRate / 20;
        running_->dropHeardBuffers();
        const bool silent = !running_->isPlaying();
        double ahead = running_->queuedAhead();
        while (stream_ && ahead < seconds + reserve) {
            std::vector<std::int16_t> samples(chunk);
            samples.resize(stream_(samples));
            if (samples.size() < chunk) stream_ = nullptr;
            if (samples.empty()) break;
            running_->queue(samples);
            ahead += static_cast<double>(samples.size()) / 2 / streamRate;
        }
        if (silent) running_->start();
    } else if (running_) {
        running_->setLooping(loop);
    }

    const float gain = volume * AudioOutput::get().gain(mixer, group);
    if (running_) running_->setGain(gain);
    for (const auto& sound : oneShots_) sound->setGain(gain);
}

}  // namespace engine

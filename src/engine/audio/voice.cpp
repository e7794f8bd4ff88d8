/*
 * Plays clips and streams through OpenAL, one source to a `Sound`. A short clip fills a single
 * buffer and starts as soon as its `Sound` is made; a long clip or a stream goes out in chunks,
 * which `feed` queues and starts. `Voice` holds the sounds and enters itself with `AudioOutput`,
 * but volume, looping and further chunks reach them only through `update`, without which a stream
 * runs dry. Sounds that are replaced or stopped while playing pass to the output's `fading_`. On a
 * change of device, `leaveDevice` has to come before `enterNewDevice`.
 */
#include "engine/audio/voice.h"

#include "engine/audio/audio_output.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

/// One source of the sound library, with the samples that it plays: all at once, or as a stream.
class Voice::Sound {
public:
    explicit Sound(Stream stream) : Sound(2, streamRate) { stream_ = std::move(stream); }

    /// Begins after `delay` seconds of silence, which is what makes a later start exact.
    Sound(const std::shared_ptr<const SoundClip>& clip, double delay) : Sound(clip->channels(), clip->rate()) {
        clip_ = clip;
        // Whole frames only: 0.25 seconds at 48000 Hz are 12000 frames, or 24000 samples in
        // stereo. `delay_` keeps the rounded length, so that `position` subtracts exactly what was
        // put in front.
        const auto silence = static_cast<std::size_t>(std::llround(delay * rate_));
        delay_ = static_cast<double>(silence) / rate_;
        std::vector<std::int16_t> samples(silence * static_cast<std::size_t>(channels_));
        if (clip->isLong()) {
            mostReserve_ = 2;
            if (!samples.empty()) queue(samples);
            // The reader gets `loops_` anew for each chunk, so a change doesn't touch what is
            // already queued. Since the lambda keeps `this`, a `Sound` must stay at its address.
            stream_ = [this, read = clip->readFromStart()](std::span<std::int16_t> next) { return read(next, loops_); };
        } else {
            samples.insert(samples.end(), clip->samples().begin(), clip->samples().end());
            playWhole(std::move(samples), static_cast<int>(silence) + clip->loopStart());
        }
    }

    ~Sound() { leaveDevice(); }
    Sound(const Sound&) = delete;
    Sound& operator=(const Sound&) = delete;

    // A buffer that a source still uses can't be deleted, so the source stops and lets go first.
    // What was queued but not heard counts as dropped, because the stream has already moved past
    // it; `position` skips ahead with it.
    void leaveDevice() {
        alSourceStop(source_);
        alSourcei(source_, AL_BUFFER, 0);
        alDeleteSources(1, &source_);
        alDeleteBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
        buffers_.clear();
        dropped_ += std::exchange(queued_, 0);
    }
    /// There, streams go on, loops begin anew, and all else is over.
    void enterNewDevice() {
        makeSource();
        if (!isWhole_ || !loops_) return;
        delay_ = 0;
        playWhole(clip_->samples(), clip_->loopStart());
    }

    void setGain(float gain) { alSourcef(source_, AL_GAIN, gain); }
    void setLooping(bool on) {
        loops_ = on;
        // On a queue, `AL_LOOPING` would repeat the buffers instead of releasing them, so a long
        // clip loops in its reader.
        if (isWhole_) alSourcei(source_, AL_LOOPING, on);
    }

    // A stream counts as playing even before its first `feed`, or when it has run dry and the
    // source is silent.
    bool isPlaying() const { return stream_ || isHeard(); }

    /// Seconds into the clip or stream.
    double position() const {
        // OpenAL's offset counts from the first buffer still queued; `dropped_` adds those taken
        // off before it.
        const double played = std::max(0., dropped_ + offset() - delay_);
        if (!clip_ || played < clip_->length()) return played;
        // A streamed loop keeps counting up, so the time is folded back: with length 10, loop
        // start 4 and 13 seconds played, it is 4 + 9 mod 6 = 7.
        const double loopStart = static_cast<double>(clip_->loopStart()) / rate_;
        return loopStart + std::fmod(played - loopStart, clip_->length() - loopStart);
    }

    /// Seconds that a stream has handed over and that aren't heard yet.
    double queuedAhead() const { return isHeard() ? queued_ - offset() : 0; }

    /// Asks a stream for what the next `seconds` need, and for more, in case that the frame after them is late.
    void feed(double seconds) {
        if (!stream_) return;
        // A stopped source that is played again begins at the head of its queue, so heard buffers
        // have to go first.
        dropHeardBuffers();
        const bool isSilent = !isHeard();
        double ahead = queuedAhead();
        // With a frame of 1/60 second and a reserve of 0.2, an empty queue gets five chunks of
        // 0.05 seconds.
        while (stream_ && ahead < seconds + reserve_) {
            std::vector<std::int16_t> samples(static_cast<std::size_t>(channels_ * (rate_ / 20)));
            const std::size_t wanted = samples.size();
            samples.resize(stream_(samples));
            if (!clip_ && ahead == 0) fadeIn(samples);
            // A short answer ends the stream. Even an empty one still becomes a buffer, of one
            // silent frame.
            if (samples.size() < wanted) {
                stream_ = nullptr;
                endInSilence(samples);
            }
            queue(samples);
            ahead += secondsOf(samples.size());
        }
        if (isSilent) alSourcePlay(source_);
        reserve_ = std::min(mostReserve_, reserve_ + seconds);  // bit by bit, so that no frame has to decode it all
    }

private:
    Sound(int channels, int rate) : channels_(channels), rate_(rate) { makeSource(); }

    void makeSource() {
        alGetError();
        alGenSources(1, &source_);
        if (alGetError() != AL_NO_ERROR) {
            // Queries on source 0 fail and leave their variables as they were set, so `isHeard`
            // says no and a short clip counts as finished.
            source_ = 0;
            log::warning("Too many sounds at once: one is left out");
        }
        alSourcei(source_, AL_SOURCE_RELATIVE, AL_TRUE);
    }

    /// A film may go on amid a tone, which would click.
    void fadeIn(std::span<std::int16_t> samples) const {
        const int length = std::min(static_cast<int>(samples.size()), channels_ * rate_ / 100);
        for (int i = 0; i < length; ++i) {
            std::int16_t& sample = samples[static_cast<std::size_t>(i)];
            sample = static_cast<std::int16_t>(sample * i / length);
        }
    }

    /// The sound library may hold the last sample for a moment, over what follows.
    void endInSilence(std::vector<std::int16_t>& samples) const {
        samples.resize(samples.size() + static_cast<std::size_t>(channels_));
    }

    void playWhole(std::vector<std::int16_t> samples, int loopStart) {
        // Counted in frames, and before the silence is added, so that a loop leaves it out. OpenAL
        // takes loop points only while the buffer isn't attached to a source, hence the order
        // below.
        const ALint loopPoints[] = {loopStart,
                                    static_cast<ALint>(samples.size() / static_cast<std::size_t>(channels_))};
        endInSilence(samples);
        const ALuint buffer = addBuffer(samples);
        alBufferiv(buffer, AL_LOOP_POINTS_SOFT, loopPoints);
        alSourcei(source_, AL_BUFFER, static_cast<ALint>(buffer));
        isWhole_ = true;
        alSourcePlay(source_);
    }

    void queue(std::span<const std::int16_t> samples) {
        const ALuint buffer = addBuffer(samples);
        alSourceQueueBuffers(source_, 1, &buffer);
        queued_ += secondsOf(samples.size());
    }

    void dropHeardBuffers() {
        ALint heard = 0;
        alGetSourcei(source_, AL_BUFFERS_PROCESSED, &heard);
        for (; heard > 0; --heard) {
            ALuint buffer = 0;
            ALint bytes = 0;
            alSourceUnqueueBuffers(source_, 1, &buffer);
            // The size has to be read before the buffer is deleted: 9600 bytes of stereo at 48000
            // Hz are 0.05 seconds.
            alGetBufferi(buffer, AL_SIZE, &bytes);
            alDeleteBuffers(1, &buffer);
            std::erase(buffers_, buffer);
            const double seconds = secondsOf(static_cast<std::size_t>(bytes) / sizeof(std::int16_t));
            queued_ -= seconds;
            dropped_ += seconds;
        }
    }

    ALuint addBuffer(std::span<const std::int16_t> samples) {
        ALuint buffer = 0;
        alGenBuffers(1, &buffer);
        alBufferData(buffer, channels_ == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     static_cast<ALsizei>(samples.size_bytes()), rate_);
        buffers_.push_back(buffer);
        return buffer;
    }

    bool isHeard() const {
        ALint state = AL_STOPPED;
        alGetSourcei(source_, AL_SOURCE_STATE, &state);
        return state == AL_PLAYING;
    }

    double offset() const {
        ALfloat seconds = 0;
        alGetSourcef(source_, AL_SEC_OFFSET, &seconds);
        return seconds;
    }

    double secondsOf(std::size_t samples) const { return static_cast<double>(samples) / channels_ / rate_; }

    ALuint source_ = 0;
    std::vector<ALuint> buffers_;
    int channels_, rate_;
    double delay_ = 0;
    bool isWhole_ = false, loops_ = false;

    Stream stream_;
    /// None for a stream from outside.
    std::shared_ptr<const SoundClip> clip_;
    /// Seconds, all of them.
    double queued_ = 0, dropped_ = 0, reserve_ = 0.2, mostReserve_ = 0.2;
};

Voice::Voice() = default;

// `stop` hands sounds that still play to the output, where they outlive the voice; then the
// output's pointer to this voice has to go.
Voice::~Voice() {
    if (!AudioOutput::exists()) return;
    stop();
    AudioOutput::get().voices_.erase(this);
}

namespace {

void tellOf(const SoundClip& clip) {
    const auto& onPlay = AudioOutput::get().onPlay;
    if (onPlay) onPlay(clip);
}

}  // namespace

void Voice::play() { playAfter(0); }

void Voice::playAt(double time) { playAfter(std::max(0., time - Clock::get().realTime())); }

// Moving `running_` out leaves it null, so without a clip this only ends what ran.
void Voice::playAfter(double delay) {
    join();
    fadeOut(std::move(running_));
    if (!clip) return;
    tellOf(*clip);
    running_ = std::make_unique<Sound>(clip, delay);
}

void Voice::playOneShot(std::shared_ptr<const SoundClip> oneShot) {
    if (!oneShot) return;
    join();
    tellOf(*oneShot);
    oneShots_.push_back(std::make_unique<Sound>(oneShot, 0));
}

void Voice::playStream(Stream stream) {
    join();
    fadeOut(std::move(running_));
    running_ = std::make_unique<Sound>(std::move(stream));
}

/// The output looks after a voice from its first sound on.
void Voice::join() { AudioOutput::get().voices_.insert(this); }

void Voice::stop() {
    fadeOut(std::move(running_));
    for (auto& sound : std::exchange(oneShots_, {})) fadeOut(std::move(sound));
}

/// Cut off at once, it would click. The sound library moves to a new gain smoothly.
void Voice::fadeOut(std::unique_ptr<Sound> sound) {
    // A sound that is already over is destroyed on return; another one lives on in `fading_`, with
    // a time 0.05 seconds ahead.
    if (!sound || !sound->isPlaying()) return;
    sound->setGain(0);
    constexpr double longestStep = 0.05;  // in which a sound card takes its samples
    AudioOutput::get().fading_.emplace_back(std::move(sound), Clock::get().realTime() + longestStep);
}

bool Voice::isPlaying() const {
    return (running_ && running_->isPlaying()) ||
           std::ranges::any_of(oneShots_, [](const auto& sound) { return sound->isPlaying(); });
}

double Voice::position() const { return running_ && running_->isPlaying() ? running_->position() : 0; }

double Voice::streamedAhead() const { return running_ ? running_->queuedAhead() : 0; }

void Voice::leaveDevice() {
    oneShots_.clear();
    if (running_) running_->leaveDevice();
}

void Voice::enterNewDevice() {
    if (running_) running_->enterNewDevice();
}

// Looping is set before `feed` decodes with it, and only on the running sound, so one-shots end
// after one pass.
void Voice::update(double seconds) {
    std::erase_if(oneShots_, [](const auto& sound) { return !sound->isPlaying(); });
    if (running_) running_->setLooping(loop);

    const float gain = volume * AudioOutput::get().gain(mixer, group);
    const auto go = [&](Sound& sound) {
        sound.feed(seconds);
        sound.setGain(gain);
    };
    if (running_) go(*running_);
    for (const auto& sound : oneShots_) go(*sound);
}

}  // namespace engine

#pragma once

#include "engine/audio/sound_clip.h"

#include <functional>
#include <span>
#include <string>

namespace engine {

/// Something that sounds: one running clip or stream, with any number of one-shots over it.
///
/// What is asked of voices within one frame begins on the same sample, when the frame ends.
class Voice {
public:
    /// Writes the next samples, stereo at `streamRate`, and returns how many it wrote; fewer than asked ends the
    /// stream.
    using Stream = std::function<std::size_t(std::span<std::int16_t>)>;
    static constexpr int streamRate = 48000;

    Voice();
    ~Voice();
    Voice(const Voice&) = delete;
    Voice& operator=(const Voice&) = delete;

    /// Plays the clip from its start, in place of what ran before; one-shots go on.
    void play();
    /// Plays the clip from the moment when the clock's real time reaches `time`, exact to the sample.
    void playAt(double time);
    void playOneShot(std::shared_ptr<const SoundClip> clip);
    void playStream(Stream stream);
    /// Ends everything, one-shots too.
    void stop();

    /// Also true while only one-shots sound.
    bool isPlaying() const;
    /// Seconds into the running clip; 0 when none runs.
    double position() const;
    /// Seconds of the stream that are handed over and not heard yet.
    double streamedAhead() const;

    /// What the next `play` plays.
    std::shared_ptr<const SoundClip> clip;
    /// From 0 to 1, for one-shots too.
    float volume = 1;
    /// Also changes whether the running clip begins anew at its end; for long clips, up to four seconds late.
    bool loop = false;
    /// Name of the mixer that the voice feeds, and its group there; without one it feeds the output directly.
    std::string mixer, group;

private:
    friend class AudioOutput;
    class Sound;

    void playAfter(double delay);
    void join();
    static void fadeOut(std::unique_ptr<Sound> sound);
    void update(double seconds);
    void leaveDevice();
    void enterNewDevice();

    std::unique_ptr<Sound> running_;
    std::vector<std::unique_ptr<Sound>> oneShots_;
};

}  // namespace engine

#pragma once

#include "engine/audio/audio_mixer.h"
#include "engine/audio/voice.h"
#include "engine/base/service.h"

#include <AL/alc.h>

#include <functional>
#include <set>

namespace engine {

/// Where all sound goes: the player's speakers, or, offscreen, a silent device that plays as the clock steps.
/// When many sounds meet, it turns them down together rather than let them clip.
class AudioOutput : public Service<AudioOutput> {
public:
    enum class Device { Speakers, Offscreen };

    /// Without working speakers the offscreen device stands in. Speakers that are lost later are looked for until they
    /// are back.
    explicit AudioOutput(Device device);
    ~AudioOutput();

    /// Hands over what voices were asked for in this frame; once a frame, after the game's own steps.
    void update();

    /// All sounds stand still during a pause, and then go on where they were.
    void setPaused(bool isPaused);

    /// The mixer of this name, made on first use.
    AudioMixer& mixer(const std::string& name) { return mixers_[name]; }
    /// Sets up mixers from a table of name and record, and so puts their levels back to the designer's.
    void configureMixers(const nlohmann::ordered_json& table);

    /// Takes the device anew; music and films go on there.
    void reopen();

    /// Hears of every clip that begins.
    std::function<void(const SoundClip&)> onPlay;

    /// The last frame's sound in stereo, as the offscreen device played it.
    std::span<const float> heard() const { return heard_; }

private:
    friend class Voice;

    void open();
    void close();
    void openSpeakers();
    void openOffscreen();
    void playOffscreen(double seconds);
    void lookForLostSpeakers();
    float gain(const std::string& mixer, const std::string& group) const;

    const Device wanted_;
    ALCdevice* device_ = nullptr;
    ALCcontext* context_ = nullptr;
    bool offscreen_ = false;
    bool areSpeakersLost_ = false;
    double nextLook_ = 0;
    double unplayed_ = 0;
    std::vector<float> heard_;
    std::set<Voice*> voices_;
    /// Sounds that were stopped, and when they are silent.
    std::vector<std::pair<std::shared_ptr<void>, double>> fading_;
    std::map<std::string, AudioMixer> mixers_;
};

}  // namespace engine

/*
 * Runs the OpenAL device that voices play on and replaces it when it is lost. The context stays
 * suspended but for a moment in update(), which first looks after the device, then moves mixers
 * and voices on, and last lets the library take over the changes. Without speakers a loopback
 * device steps in, from which update() itself draws as many frames as the clock has moved.
 */
#include "engine/audio/audio_output.h"

#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

#include <AL/al.h>
#include <AL/alext.h>

#include <utility>

namespace engine {
namespace {

constexpr int offscreenRate = 48000;
constexpr double secondsBetweenLooks = 3;

}  // namespace

AudioOutput::AudioOutput(Device device) : wanted_(device) { open(); }

AudioOutput::~AudioOutput() {
    for (Voice* voice : voices_) voice->stop();
    close();
}

void AudioOutput::open() {
    offscreen_ = false;
    if (wanted_ == Device::Speakers) openSpeakers();
    // openSpeakers() leaves the context null when either of its steps fails, so this one test
    // covers both, and also the case that no speakers are wanted.
    if (!context_) openOffscreen();
    if (!context_) throw std::runtime_error("cannot start the sound library");
    alcMakeContextCurrent(context_);
    alcSuspendContext(context_);
}

void AudioOutput::close() {
    fading_.clear();
    alcMakeContextCurrent(nullptr);
    // A context must not be current when it is destroyed, hence the call before. The null left
    // here is what open() goes by.
    alcDestroyContext(std::exchange(context_, nullptr));
    alcCloseDevice(device_);
}

void AudioOutput::reopen() {
    for (Voice* voice : voices_) voice->leaveDevice();
    close();
    open();
    for (Voice* voice : voices_) voice->enterNewDevice();
}

// A sound card is pulled out, or the desktop's sound service ends. What comes back is a new device.
void AudioOutput::lookForLostSpeakers() {
    ALCint isConnected = ALC_TRUE;
    alcGetIntegerv(device_, ALC_CONNECTED, 1, &isConnected);
    // Stays set after a fall back to the offscreen device, which counts as connected itself;
    // otherwise the search for speakers would end there.
    if (!isConnected) areSpeakersLost_ = true;
    // The first try comes at once, as nextLook_ starts at 0; later ones are at least three seconds
    // apart.
    if (!areSpeakersLost_ || Clock::get().realTime() < nextLook_) return;
    nextLook_ = Clock::get().realTime() + secondsBetweenLooks;
    reopen();
    areSpeakersLost_ = offscreen_;
}

void AudioOutput::update() {
    lookForLostSpeakers();
    const float seconds = Clock::get().unscaledDelta();
    for (auto& [name, mixer] : mixers_) mixer.update(seconds);
    for (Voice* voice : voices_) voice->update(seconds);
    std::erase_if(fading_, [](const auto& sound) { return sound.second <= Clock::get().realTime(); });

    // Between the two calls the library takes over everything at once, so that sounds of one frame start together.
    alcProcessContext(context_);
    if (offscreen_) playOffscreen(seconds);
    alcSuspendContext(context_);
}

void AudioOutput::setPaused(bool isPaused) {
    // The offscreen device only plays in frames.
    if (offscreen_ || !alcIsExtensionPresent(device_, "ALC_SOFT_pause_device")) return;
    const char* name = isPaused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device_, name))(device_);
}

void AudioOutput::configureMixers(const nlohmann::ordered_json& table) {
    for (const auto& [name, record] : table.items()) mixers_[name].configure(record);
}

void AudioOutput::openSpeakers() {
    device_ = alcOpenDevice(nullptr);
    if (!device_) return;
    const ALCint settings[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    context_ = alcCreateContext(device_, settings);
    // device_ is stale after this, until openOffscreen() puts its own device there.
    if (!context_) alcCloseDevice(device_);
}

void AudioOutput::openOffscreen() {
    static const auto open =
        reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
    const ALCint format[] = {ALC_FORMAT_TYPE_SOFT,    ALC_FLOAT_SOFT, ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,         ALC_FREQUENCY,  offscreenRate,
                             ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE,       0};
    offscreen_ = true;
    device_ = open(nullptr);
    if (device_) context_ = alcCreateContext(device_, format);
}

void AudioOutput::playOffscreen(double seconds) {
    static const auto render =
        reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
    // The part of a frame that is left over is carried on, so that sound keeps up with the clock:
    // a step of 0.01111 s gives 533.28 frames, of which 533 play now and 0.28 count towards the
    // next step.
    unplayed_ += seconds * offscreenRate;
    const auto frames = static_cast<ALCsizei>(unplayed_);
    unplayed_ -= frames;
    heard_.resize(2 * static_cast<std::size_t>(frames));
    render(device_, heard_.data(), frames);
}

float AudioOutput::gain(const std::string& mixer, const std::string& group) const {
    const auto found = mixers_.find(mixer);
    // An unknown mixer leaves the voice at full volume and, unlike mixer(), is not created by the
    // question.
    return found == mixers_.end() ? 1 : found->second.gain(group);
}

}  // namespace engine

/*
 * Keeps a master volume and a level per group in decibels and turns their sum into a factor for
 * voices. A transition notes the present levels in from_ and its goal in to_, and update() moves
 * levels_ from one to the other.
 */
#include "engine/audio/audio_mixer.h"

#include "engine/base/json.h"
#include "engine/base/log.h"

#include <cmath>

namespace engine {
namespace {

constexpr std::string_view masterVolume = "MasterVolume";

float levelOf(const std::map<std::string, float>& levels, const std::string& group) {
    const auto found = levels.find(group);
    return found == levels.end() ? 0 : found->second;
}

}  // namespace

bool AudioMixer::setFloat(std::string_view parameter, float decibels) {
    if (parameter != masterVolume) return false;
    masterVolume_ = decibels;
    return true;
}

std::optional<float> AudioMixer::getFloat(std::string_view parameter) const {
    return parameter == masterVolume ? std::optional(masterVolume_) : std::nullopt;
}

void AudioMixer::transitionTo(std::string_view snapshot, float seconds) {
    const auto found = snapshots_.find(snapshot);
    if (found == snapshots_.end()) {
        log::warning("The mixer has no snapshot \"{}\"", snapshot);
        return;
    }
    from_ = levels_;
    to_ = found->second;
    // update() only goes through to_, so a group missing there would stay at its old level.
    for (const auto& [group, level] : from_) to_.try_emplace(group, 0.f);
    elapsed_ = 0;
    duration_ = seconds;
    // With a duration of 0 the new levels hold at once, without waiting for the next frame.
    update(0);
}

float AudioMixer::gain(const std::string& group) const {
    const float level = levelOf(levels_, group);
    if (masterVolume_ <= off || level <= off) return 0;
    // Decibels add up where factors multiply: -6 and -14 make -20, which is a factor of 0.1.
    return std::pow(10.f, (masterVolume_ + level) / 20);
}

void AudioMixer::configure(const nlohmann::ordered_json& record) {
    *this = AudioMixer();
    masterVolume_ = record.value(masterVolume, 0.f);
    if (record.contains("snapshots")) record.at("snapshots").get_to(snapshots_);
}

void AudioMixer::update(float seconds) {
    elapsed_ += seconds;
    const float progress = elapsed_ < duration_ ? elapsed_ / duration_ : 1;
    for (const auto& [group, level] : to_) levels_[group] = std::lerp(levelOf(from_, group), level, progress);
}

}  // namespace engine

#pragma once

#include <nlohmann/json_fwd.hpp>

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A bus that voices feed: the player's switches set its volume, and snapshots balance its groups for a mood.
class AudioMixer {
public:
    /// The decibels that count as silence.
    static constexpr float off = -80;

    /// The one parameter is "MasterVolume", in decibels; any other name is refused.
    bool setFloat(std::string_view parameter, float decibels);
    std::optional<float> getFloat(std::string_view parameter) const;

    /// Moves every group to the levels of the snapshot over the time; groups that it does not name go to 0 dB.
    void transitionTo(std::string_view snapshot, float seconds);

    /// Factor for a voice of this group.
    float gain(const std::string& group) const;

    /// Takes the levels of a record such as {"MasterVolume": -3, "snapshots": {"Calm": {"music": -6}}}.
    void configure(const nlohmann::ordered_json& record);
    void update(float seconds);

private:
    using Levels = std::map<std::string, float>;

    float masterVolume_ = 0;
    std::map<std::string, Levels, std::less<>> snapshots_;
    Levels levels_, from_, to_;
    float elapsed_ = 0, duration_ = 0;
};

}  // namespace engine

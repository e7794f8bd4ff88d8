#pragma once

#include "engine/base/guarded.h"

#include <functional>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace game {

/// How a part of the game joins in: what it does at each turn of the game's life. What it has no use for stays empty.
/// `startup/features.cpp` lists all of them, in the order in which they are called.
struct Feature {
    /// For the log.
    std::string_view name;
    /// Tables and profile are read: the feature takes up where the player left it.
    std::function<void()> tablesAreRead = {};
    /// All features have had `tablesAreRead`: what is due begins.
    std::function<void()> gameStarts = {};
    /// The player can go anywhere from now on.
    std::function<void()> gameIsReady = {};
    /// The rooms stand, and work in them starts.
    std::function<void()> workStarts = {};
    /// The hospital is about to show.
    std::function<void()> hospitalShows = {};
    /// A festival's grounds (`EventHospital`) open, then show. They have no rooms: these are for what needs the screen.
    std::function<void()> eventHospitalOpens = {};
    std::function<void()> eventHospitalShows = {};
    /// Every few seconds, in the hospital and on a festival's grounds: what the player has reached is counted.
    std::function<void()> progressIsChecked = {};
    /// The player comes back to the hospital from whatever covered it.
    std::function<void()> focusComesBack = {};
    std::function<void(int)> levelIsReached = {};
    /// The profile has been emptied: the feature forgets what it had taken from there.
    std::function<void()> profileIsReset = {};
};

/// All features, in the order in which they take part.
class Features {
public:
    static void joinAll(std::vector<Feature> features) { _all = std::move(features); }
    /// `Features::tell(&Feature::workStarts)`. One that throws doesn't keep the others from their turn.
    template <class... Args>
    static void tell(std::function<void(Args...)> Feature::* turn, std::type_identity_t<Args>... args) {
        for (const Feature& feature : _all)
            if (const auto& answer = feature.*turn) engine::guarded(feature.name, [&] { answer(args...); });
    }

private:
    static inline std::vector<Feature> _all;
};

}  // namespace game

#pragma once

/// The missions whose operations teach a new player how to operate.
namespace game::FirstSurgeries {

inline constexpr const char* stitches = "MI000";
inline constexpr const char* polyps = "MI003";

}  // namespace game::FirstSurgeries

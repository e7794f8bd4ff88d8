#pragma once

#include <array>

/// The rows of the tables that the code itself names, as it leads a new player by the hand. `tables_test.cpp` checks
/// that they exist.
namespace game::StoryIds {

// Missions, in the order of the story
inline constexpr const char *firstStitches = "MI000", *firstRoom = "MI002", *firstPolyps = "MI003",
                            *firstShift = "MI014", *firstWard = "MI006", *wardShift = "MI008", *breakRoom = "MI009",
                            *reception = "MI010", *biscuit = "MI011", *pepper = "MI013";
/// The first patient who needs only care.
inline constexpr const char* firstCare = "MI012";
inline constexpr const char* firstUpgrade = "MI021";
/// Its first call only closes the notice board, so that the player finds the lab's own button.
inline constexpr const char* firstResearch = "MI068_Research";

/// The missions of the story whose steps the publisher hears of.
inline constexpr std::array tutorialMissions{firstRoom, firstPolyps, firstShift, firstWard, wardShift,
                                             breakRoom, reception,   biscuit,    pepper};

inline constexpr const char *guide = "Nurse_Hallorin", *tiredNurse = "Nurse_Lindle", *firstSurgeon = "Surgeon_Morvane";

/// What the publisher sells on the screen that the hospital's "Basket" asks for.
inline constexpr const char* starterPack = "Pack_Starter";

/// The box that brings only notes.
inline constexpr const char* boxOfNotes = "Box_Study";

}  // namespace game::StoryIds

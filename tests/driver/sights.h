#pragma once

#include "engine/ui/control.h"

#include <string>
#include <vector>

/// A path that no other object on the screen has: namesakes are counted, and places of the hospital go by their room's
/// number.
std::string ownPath(const engine::SceneObject& object);

/// Where the game points: at a button, or at a sign in front of what the player touches there.
struct Mark {
    const engine::SceneObject* object;
    glm::vec2 pixel;
    /// None while no finger gets there.
    const engine::Control* control;
};
std::vector<Mark> marks();

/// What the screen shows, for programs that play by it. A line has kind, x, y, state, own path and text, parted by
/// tabs:
///
/// - `text`: a label that is `whole`, `shrunk` or `cut`
/// - `control`: one that is `free` for a finger, `grey`, `outside` of the window, `covered`, or `blocked` like all
/// others
/// - `mark`: where the game points, `free` or `covered`
/// - `time`: the last line, with the device's time as its state and the scene as its text
std::string sights();

#pragma once

#include "meshes/clay.h"

#include <string>

namespace tools {

/// A part of a pet that lies alone on the cloth. The surgeon looks down at its middle, where the ground is at 0.
struct Limb {
    Form form;
    /// How far a place is from bare skin.
    std::function<float(const glm::vec3&)> toBare;
    /// How far the skin goes on at the sides of a wound's net.
    float beyondNet = 0.5f;
    /// Also up the leg, where it would else have a parting behind the sole.
    bool isCombedToToes = false;
    /// Nobody sees what is lower. The skin beside the limb lies at the floor, well below the cloth.
    float lowestFur = -0.53f, floor = -0.7f;
    /// So far from bare skin it is fully grown.
    float fringe = 0.07f;
    /// A wound's net that goes around the limb to its end, instead of down to the cloth: where a place of it lies that
    /// is so far along, around, and above the skin.
    std::function<glm::vec3(const glm::vec3&)> around{};
    /// Half of how far the net goes around it.
    float girth = 0;
};

/// How far out a place lies in a shaved patch, which has straight edges at 1, and round corners.
float acrossPatch(const glm::vec2& part);

/// "Paw", "Hoof", "SplitHoof", "Ear", "RoundEar", "HangingEar", "Thigh" or "Tail".
const Limb& limbNamed(const std::string& name);

/// Where the middle of the tail lies below its wound.
inline constexpr float tailHeight = -0.29f;
/// The last part of a tail that comes from the left: it bends away from the surgeon, and its thin tip curls. A place on
/// its skin, after a part of its length and so far around from its upper side; `half` is how high and how wide the tail
/// is where it begins, halved.
glm::vec3 onCurledEnd(float part, float around, const glm::vec2& half);
/// Which way it goes on there, and how long it is.
glm::vec3 aheadOnCurledEnd(float part);
float lengthOfCurledEnd();
/// So far around from its upper side the skin of a tail or a leg is seen.
inline constexpr float seenAround = 2.13f;

/// The hard part of a hoof, to be tinted.
engine::MeshFile hoofHorn(bool isSplit);

/// A cat's ear has a tip. One that hangs, or is a bear's, is narrow above the head, and round at its end.
enum class EarShape { Pointed, Hanging };
/// An ear that is open towards the surgeon, and its hollow. As moulded: twice as large as in the field.
float earFlap(const glm::vec3& p, float smaller, EarShape shape);
inline const glm::vec3 earHollow(0, 0.28f, -0.05f);

}  // namespace tools

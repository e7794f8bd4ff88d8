#pragma once

#include "meshes/clay.h"
#include "toys/pose.h"
#include "toys/toy_box.h"

namespace tools {

/// Where a face is on a head: the right eye, and how high the mouth.
struct FacePlaces {
    glm::vec2 eye{0.36f, 0};
    float mouth = -0.235f;
    bool hasMouth = true;
};

/// The head of a toy for a patient that wears it: ears, horns, manes and beaks. The first ball on it is the bare head,
/// which patients have already; all measures here are such that it reaches 0.84 to each side.
class ToyHead {
public:
    /// `colors` replace those that the toy has by the same names.
    ToyHead(Toy toy, const ToyLoop& loop, const std::map<std::string, glm::vec3>& colors);

    /// Puts it around a bare head, whose colour at this place may be a pattern; `q` is up and towards the player.
    void addTo(Clay& clay, const glm::vec3& q) const { add(clay, q, Shown::All); }
    /// The same around a face that all patients share and that lies on a cloth: it has a muzzle and cheeks, and a mane
    /// behind it would be covered.
    void addAroundSharedFace(Clay& clay, const glm::vec3& q) const { add(clay, q, Shown::AroundSharedFace); }
    /// Only its ears, or the horns that a ram has in their place, for a crown: none lies so low that it covers that.
    void addEars(Clay& clay, const glm::vec3& q) const { add(clay, q, Shown::Ears); }
    /// How long fur grows here: not on what shines, and long on manes.
    float hairAt(const glm::vec3& q) const;

    /// How far the bare head reaches.
    glm::vec3 bare{0};
    FacePlaces face;

private:
    struct Part {
        Body body;
        std::string bone;
        bool isFur, isOfFace, isBehind, isEar, isBeside;
    };
    enum class Shown { All, AroundSharedFace, Ears };
    void add(Clay& clay, const glm::vec3& q, Shown shown) const;
    float distance(const Part& part, const glm::vec3& q) const;

    std::vector<Part> parts_;
    glm::vec3 middle_{0};
    float size_ = 1;
};

}  // namespace tools

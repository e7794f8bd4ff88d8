#pragma once

#include "engine/base/enums.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/visual.h"
#include "game/core/game.h"

#include <glm/mat3x3.hpp>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace engine {
class MeshRenderer;
class Random;
}  // namespace engine

namespace game {

struct PatientCoat;

/// Where a patient's fur grows. The face that is seen from near has ears beside it; an ear, eye, paw or tail lies
/// alone.
NAMED_ENUM(FurryPlace, Body, Face, Ears, Ear, Eye, Paw, Tail)

/// Fur or feathers on what the object's MeshRenderer shows: opaque leaves, each rooted in a vertex of the mesh, so that
/// they go along when the pet breathes or is pressed.
///
///     "MeshRenderer": {"mesh": "meshes/pet_Cat.mesh"}, "Fur": {"perArea": 1000, "length": 0.12, "width": 0.045}
///
/// Where it grows, and which way it is combed, tells the mesh's channel "fur".
class Fur : public Visual {
public:
    Fur();

    void describe(Fields& fields) override;
    void created() override;
    void lateStep() override;
    void show(RenderList& list) override;

    /// Has to be set before the fur grows.
    bool isFeathers = false;

    /// Takes the fur off along a stroke through the world.
    void shave(const glm::vec3& from, const glm::vec3& to, float radius);
    /// Takes off what grows at such places of the skin's picture.
    void shave(const std::function<bool(glm::vec2 uv)>& isBare);
    /// Bares a strip for a seam. Its edge is soft, also where the skin's triangles are large.
    void part(const glm::vec3& from, const glm::vec3& to, float radius);
    /// Hides whatever reaches into such a stroke, also from further away: something lies on it.
    void flatten(const glm::vec3& from, const glm::vec3& to, float radius);
    /// How high it lies over a place of the skin, which looks along z.
    float heightAt(const glm::vec3& place) const;

private:
    /// Takes off what grows on these corners of the leaves' mesh.
    void remove(const std::function<bool(std::uint32_t vertex)>& isTaken);
    /// A place of the skin: so much of each corner of one of its triangles.
    struct Foot {
        std::array<std::uint32_t, 3> corners;
        glm::vec3 shares;

        template <class Values>
        auto in(const Values& of) const {
            return of[corners[0]] * shares.x + of[corners[1]] * shares.y + of[corners[2]] * shares.z;
        }
    };
    /// How leaves are made, before each differs a little.
    struct Leaf;
    struct Root;
    struct Growth;
    void grow(const Mesh& skin);
    Color tintAt(const PatientCoat& coat, const glm::vec3& place) const;
    Leaf leafOf(const PatientCoat& coat, const Mesh& skin, const std::vector<glm::vec4>& hair) const;
    void addLeaves(const Mesh& skin, const Leaf& leaf, Growth& growth) const;
    void addLeaf(const Root& root, const Leaf& leaf, Random& random, Growth& growth) const;
    /// The mesh's channel "fur", but nowhere so long that it reaches through the cloth.
    std::vector<glm::vec4> hairOf(const Mesh& skin, float lengthOfCoat) const;
    /// A layer below the leaves, so that bare skin never shows between them.
    void addUndercoat(const Mesh& skin, Growth& growth) const;
    /// Puts every leaf where its root is now, and turns it with the skin there.
    void follow(const Mesh& skin);

    float perArea_ = 1000, length_ = 0.12f, width_ = 0.045f, lift_ = 0.35f, tipLight_ = 1.06f, rootShade_ = 0.84f;
    /// Without a graphics card: the most leaves per square metre, where 0 leaves it to the usual limits, and how much
    /// wider they get for each one that is missing.
    float weakPerArea_ = 0, weakWidening_ = 0.12f;
    /// Half of the window in the cloth that lies over the fur, in the parent's x and z; 0 for no cloth.
    glm::vec2 window_{0};
    /// Takes the patient's colours, instead of those of the mesh, and hides the skin below.
    bool isOfPatient_ = false;
    /// The surgeon's razor leaves it.
    bool isKept_ = false;
    FurryPlace on_ = FurryPlace::Body;
    /// So far down the screen, it is a paw or an ear. What follows is plain.
    std::optional<float> upTo_;
    /// The middle of a tail's tip, as it lies.
    glm::vec2 tip_{0};

    Ref<MeshRenderer> skin_;
    std::shared_ptr<Mesh> leaves_;
    Material look_;
    std::vector<Foot> feet_;
    /// For each vertex of the leaves: its foot, and its place seen from there, as it has grown.
    std::vector<std::uint32_t> roots_;
    std::vector<glm::vec3> offsets_, normals_;
    /// How the skin lay at each of its vertices then.
    std::vector<glm::mat3> frames_;
    /// The first vertex of the leaves; those before it are the undercoat.
    std::uint32_t firstLeaf_ = 0;
    /// Where the skin was when the leaves last followed them.
    std::vector<glm::vec3> skinThen_;
};

}  // namespace game

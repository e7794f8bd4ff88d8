#pragma once

#include "meshes/cloth.h"
#include "meshes/toy_head.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace tools {

/// What differs between the pets that lie on the operating table.
struct Coat {
    enum class Kind { Mammal, Bird, Turtle, Crab } kind = Kind::Mammal;
    enum class Pattern { Plain, Tabby, Spots, Patches } pattern = Pattern::Plain;
    enum class Feet { Paws, Hooves, Flippers } feet = Feet::Paws;
    glm::vec3 main{0.98f, 0.80f, 0.60f}, second{0.93f, 0.66f, 0.44f}, third{0.36f, 0.30f, 0.36f},
        belly{1.0f, 0.96f, 0.90f}, skin{0.99f, 0.75f, 0.69f}, nose{0.95f, 0.55f, 0.58f}, hoof{0.52f, 0.40f, 0.38f};
    float earLength = 0.42f, earWidth = 0.27f, earDroop = 0, muzzle = 1, tail = 1, tailWidth = 1, hair = 1;
    /// How much of the tail, from its tip, is a tuft in the second colour.
    float tuft = 0;
    /// Ovals on its head, in the second colour or the third.
    struct Marking {
        glm::vec2 at{0}, size{1};
        bool isTwin = false, isThird = false;
    };
    std::vector<Marking> markings;
    /// Ears and paws in the second colour.
    bool hasDarkEars = false, hasDarkPaws = false, hasWhiskers = true, hasEars = true;
    /// Its ears hang or stand off, and show their furry back beside a crown.
    bool hasFlaps = false;
    /// The toy whose head it wears, instead of ears and a muzzle by these measures.
    std::string toy;
};

/// A plush pet that sleeps on its back on y = 0, the head at +z; turtles lie on their belly.
class SleepingPet {
public:
    SleepingPet(const Coat& coat, const ToyBox& toys);

    bool hasEars() const { return coat_.kind == Coat::Kind::Mammal && coat_.hasEars; }
    /// What stands out of its head, for a face or an opened crown that all pets share and that looks along y: ears,
    /// horns, a mane.
    enum class Around { Face, Crown };
    engine::MeshFile ears(Around around) const;

    /// Without eyes, nose and mouth, and as thin as `MeshMaker::mostLost` says but for the markings of its face. The
    /// channel "fur" tells how its coat lies.
    engine::MeshFile mesh(float mostLost) const;
    enum class Sleep { Calm, Uneasy };
    /// Eyes, nose, mouth and whiskers, which tell how it sleeps.
    engine::MeshFile features(Sleep sleep) const;
    /// What the window of its cloth leaves free.
    enum class Window { Belly, Thigh };
    /// The cloth over it. Submesh 0 is cloth with a picture, 1 its seams, 2 the shaved place in its window.
    engine::MeshFile drape(Window window) const;
    /// What grows there around the shaved place, which is such a part of the window.
    engine::MeshFile furIn(Window window, const glm::vec2& bare) const;
    /// What lies on the shaved place after the operation.
    engine::MeshFile plasterIn(Window window) const;
    /// The same cloth without a window.
    engine::MeshFile blanket() const;

    /// "Ear", "Paw" and "Tail".
    static const std::vector<std::string>& limbs();
    /// A strip of plaster around a sore place.
    engine::MeshFile plaster(const std::string& limb) const;
    /// A small cloth with a window over the forehead, in which a compress lies. Submesh 0 is cloth with a picture, 1
    /// its seams and the compress.
    engine::MeshFile headCloth() const;

private:
    /// A sore place, and where one looks at it from.
    struct Spot {
        glm::vec3 from, way;
    };
    glm::vec3 ear() const;
    Spot spotOf(const std::string& limb) const;
    glm::vec3 onHead(const glm::vec3& p) const;
    glm::vec3 fromHead(const glm::vec3& q) const;
    /// What its cloth lies on, and that cloth.
    Clay covered(const glm::vec3& p, Window window = Window::Belly) const;
    Cloth cloth(Window window = Window::Belly) const;
    /// The height of the shaved skin.
    std::function<float(const glm::vec2&)> shaved(const Cloth& whole, Window window) const;
    /// Cut flat, then laid over the head: x leads to the side and z up the forehead, as angles. Ears stick out.
    static Cloth cutForHead();
    std::function<glm::vec3(const glm::vec3&)> ontoHead() const;
    engine::MeshFile laidOverHead(const Cloth& flat) const;
    engine::MeshFile compress() const;
    Clay torso(const glm::vec3& p) const;
    Clay body(const glm::vec3& p) const;
    Clay mammal(const glm::vec3& p) const;
    Clay bird(const glm::vec3& p) const;
    Clay turtle(const glm::vec3& p) const;
    Clay crab(const glm::vec3& p) const;
    void addFeet(Clay& clay, const glm::vec3& p) const;
    Clay face(const glm::vec3& p) const;
    /// `rise` is how much nearer to the eye their tips are.
    void addEars(Clay& clay, const glm::vec3& q, float rise = 0) const;
    /// Ears like leaves, which grow out of the edge of a crown.
    Form flaps() const;
    /// A terrier's, which stand there with their tips folded over.
    Form foldedEars() const;
    glm::vec3 colorOfHead(const glm::vec3& q) const;
    void paintFace(Clay& clay, const glm::vec3& q) const;
    Clay whole(const glm::vec3& p) const;
    glm::vec3 bareHead() const;
    /// The colour of the coat at a place.
    glm::vec3 marking(const glm::vec3& p) const;
    float hairAt(const glm::vec3& p) const;

    Coat coat_;
    std::optional<ToyHead> head_;
    FacePlaces places_;
};

}  // namespace tools

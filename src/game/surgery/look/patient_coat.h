#pragma once

#include "engine/base/color.h"

#include <glm/vec2.hpp>

#include <string>
#include <vector>

namespace game {

/// What the pet on the operating table wears: an entry of `meshes/coats.json`.
struct PatientCoat {
    std::string name;
    /// The kind that it goes back to, such as "Cat"; cloths are cut for kinds.
    std::string kind;
    /// The coat whose ears it has; none for a seal, and for who has feathers or a shell.
    std::string ears;
    /// The toy that it is on pictures.
    std::string figure;
    /// What lies on the bed beside it, called like the kind that it is for.
    std::string plaything;
    engine::Color main, second, third;
    /// Of most paws.
    engine::Color belly;
    engine::Color nose;
    engine::Color hoof{0x85 / 255.f, 0x66 / 255.f, 0x61 / 255.f, 1};
    /// The length of its hair, as a factor: 1 is usual.
    float hair = 1;
    bool hasStripes = false, hasPatches = false, isFeathers = false, isShell = false;
    /// It walks on hooves, which may be split.
    bool hasHooves = false, hasSplitHooves = false;
    bool hasTail = true, hasWhiskers = true;
    /// The tip of its tail has the second colour, not that of its belly.
    bool hasTuft = false;
    /// Long ears with round tips. A bear's are round, too, but stand up.
    bool hasHangingEars = false, hasRoundEars = false;
    /// In the second colour.
    bool hasDarkEars = false, hasDarkPaws = false;
    /// Ovals on its head.
    struct Marking {
        glm::vec2 at{0}, size{1};
        bool isTwin = false, isThird = false;
    };
    std::vector<Marking> markings;
    /// Its ears, paws and tail are like those that lie on the operating table: furry, and all there.
    bool hasPlushLimbs = true;

    /// The colour of its head at a place, such as 0.36 0 for an eye. `SleepingPet::colorOfHead` gives its mesh the
    /// same.
    engine::Color onHead(const glm::vec2& place) const;

    /// An unknown name gives a cat's coat.
    static PatientCoat named(const std::string& name);
    /// The coat of the present patient, which everything in the operating room uses.
    static PatientCoat current();
    /// From here on the patient looks like the toy on its picture, such as "pictures/toys/Dog_BrownShort-figure.dds".
    /// "Dog_BrownShort_Bruno" is a dog with this coat and a look of his own. One without such a coat gets that of its
    /// kind of animal, or a dog's.
    static void choose(const std::string& picture, const std::string& animal);
    /// From here on the patient is any one with the ears, paws and tail that practice is about, of this kind if given.
    /// Whoever tries the same `mission` again finds the same patient.
    static void chooseAny(const std::string& kind, const std::string& mission);
};

}  // namespace game

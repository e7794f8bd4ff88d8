#pragma once

#include "engine/base/color.h"

#include <string>

namespace game {

/// What the pet on the operating table wears: an entry of `meshes/coats.json`.
struct PatientCoat {
    std::string name;
    /// The kind that it goes back to, such as "Cat"; cloths are cut for kinds.
    std::string kind;
    /// The toy that it is on pictures.
    std::string figure;
    /// What lies on the bed beside it, called like the kind that it is for.
    std::string plaything;
    engine::Color main, second;
    /// How long it is, against that of other pets.
    float hair = 1;
    bool hasStripes = false, hasPatches = false, isFeathers = false, isShell = false;

    /// Unknown names give a cat's.
    static PatientCoat named(const std::string& name);
    /// The one that all who dress the operating room now take.
    static PatientCoat current();
    /// From here on the patient looks like the toy on its picture, such as "pictures/toys/Dog_BrownShort-figure.dds".
    /// "Dog_BrownShort_Bruno" is a dog with this coat and a look of his own. One without such a coat gets that of its
    /// kind of animal, or a dog's.
    static void choose(const std::string& picture, const std::string& animal);
    /// From here on it is any of them.
    static void chooseAny();
};

}  // namespace game

#pragma once

#include "engine/base/color.h"

#include <string>

namespace game {

/// What the pet on the operating table wears: an entry of `meshes/coats.json`.
struct PatientCoat {
    std::string name;
    /// The kind that it goes back to, such as "Cat"; cloths are cut for kinds.
    std::string kind;
    /// Who looks like it on pictures.
    std::string toy;
    engine::Color main, second;
    /// How long it is, against that of other pets.
    float hair = 1;
    bool hasStripes = false, isFeathers = false, isShell = false;

    /// Unknown names give a cat's.
    static PatientCoat named(const std::string& name);
    /// The one that all who dress the operating room now take.
    static PatientCoat current();
    /// From here on the patient is such an animal, as the tables name animal and fur ("Dog", "BrownShort") or, when
    /// they know no kind, by its picture. One without a coat of its own gets that of its kind, or a dog's.
    static void choose(const std::string& animal, const std::string& fur, const std::string& picture);
    /// From here on it is any of them.
    static void chooseAny();
};

}  // namespace game

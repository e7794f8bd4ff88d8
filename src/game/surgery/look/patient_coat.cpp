/*
 * Turns entries of the coat table into `PatientCoat` values and remembers whose turn it is on the
 * table. `choose` and `chooseAny` store only names in one shared `Choice`; `current` resolves them
 * through `named` at each call. Whoever keeps a coat therefore keeps the old look until asking
 * again.
 */
#include "game/surgery/look/patient_coat.h"

#include "engine/assets/content.h"
#include "engine/base/json.h"
#include "engine/base/random.h"

#include <glm/glm.hpp>

#include <cmath>
#include <filesystem>
#include <vector>

namespace game {
namespace {

using engine::Json;

// Must be an entry of the table itself, since `named` calls itself with it for an unknown name.
constexpr const char* fallback = "Cat";

struct Choice {
    std::string coat = fallback;
    /// None for one who looks like everybody with this coat.
    std::string ownFigure = {};
    /// None for who has a look that the tables tell.
    std::string mission = {};
};

// Before anybody is chosen, this is the fallback coat without a figure of its own.
Choice& choice() {
    static Choice chosen;
    return chosen;
}

// Read at the first call and then kept for the whole run.
const Json& coats() {
    static const Json all = engine::Content::get().json("meshes/coats.json");
    return all;
}

}  // namespace

PatientCoat PatientCoat::named(const std::string& name) {
    const auto found = coats().find(name);
    if (found == coats().end()) return named(fallback);
    PatientCoat coat;
    // The entry that this one is like is resolved first, with all that it is like in turn; the
    // rest then overrides only what this entry tells. `kind` thus comes from the end of the chain,
    // the entry without a "like".
    if (const auto like = found->find("like"); like != found->end())
        coat = named(like->get<std::string>());
    else
        coat.kind = name;
    if (coat.kind == name || found->contains("toy")) coat.ears = name;
    coat.name = name;
    // Unlike most members, the figure isn't inherited: without one of its own, an entry is shown
    // under its own name.
    coat.figure = found->value("figure", name);
    coat.plaything = found->value("plaything", coat.plaything.empty() ? coat.kind : coat.plaything);
    // A missing or unreadable colour leaves the inherited one.
    const auto readColor = [&](const char* member, engine::Color& color) {
        if (const auto value = found->find(member); value != found->end())
            color = engine::parseColor(value->get<std::string>()).value_or(color);
    };
    readColor("main", coat.main);
    readColor("second", coat.second);
    readColor("third", coat.third);
    readColor("belly", coat.belly);
    readColor("nose", coat.nose);
    readColor("hoof", coat.hoof);
    // The table has a number here, so a 0 takes away an inherited tuft.
    coat.hasTuft = found->value("tuft", coat.hasTuft ? 1.f : 0.f) > 0;
    coat.hair = found->value("hair", coat.hair);
    // Any pattern replaces the inherited one, and another word than these clears both.
    if (const auto pattern = found->find("pattern"); pattern != found->end()) {
        coat.hasStripes = *pattern == "Tabby";
        coat.hasPatches = *pattern == "Spots" || *pattern == "Patches";
    }
    // The head of a toy has its own.
    if (found->contains("toy")) coat.markings.clear();
    coat.hasDarkEars = !found->contains("toy") && found->value("hasDarkEars", coat.hasDarkEars);
    coat.hasHangingEars = found->value("earDroop", coat.hasHangingEars ? 1.f : 0.f) > 0;
    // Only hanging ears count as round. The default is turned round twice, so without "hasFlaps"
    // the inherited value stays.
    coat.hasRoundEars = coat.hasHangingEars && !found->value("hasFlaps", !coat.hasRoundEars);
    coat.hasDarkPaws = found->value("hasDarkPaws", coat.hasDarkPaws);
    // An entry's own markings replace the inherited ones and don't add to them.
    if (const auto markings = found->find("markings"); markings != found->end()) {
        coat.markings.clear();
        const auto pair = [](const Json& from) { return glm::vec2(from.at(0).get<float>(), from.at(1).get<float>()); };
        for (const Json& each : *markings)
            coat.markings.push_back({pair(each.at("at")), pair(each.at("size")), each.value("isTwin", false),
                                     each.value("isThird", false)});
    }
    if (const auto feet = found->find("feet"); feet != found->end()) coat.hasHooves = *feet == "Hooves";
    coat.hasSplitHooves = found->value("isSplit", coat.hasSplitHooves);
    if (const auto animal = found->find("kind"); animal != found->end()) {
        coat.isFeathers = *animal == "Bird";
        coat.isShell = *animal == "Turtle" || *animal == "Crab";
    }
    // After the ears were set above, so that feathers, a shell or "hasEars" can still take them
    // away.
    if (coat.isFeathers || coat.isShell || !found->value("hasEars", true)) coat.ears.clear();
    coat.hasWhiskers = found->value("hasWhiskers", coat.hasWhiskers);
    coat.hasTail = found->value("tail", coat.hasTail ? 1.f : 0.f) > 0;
    constexpr float shortestFur = 0.5f;
    // Comes last, as it rests on the final ears, hooves, tail and hair.
    coat.hasPlushLimbs = !coat.ears.empty() && !coat.hasHooves && coat.hasTail && coat.hair > shortestFur;
    return coat;
}

// Later markings cover earlier ones. Distance is measured in the oval's own size, so its edge is
// at 1: full colour up to 0.95, half at 1, none from 1.05. A twin is mirrored by taking x without
// its sign.
engine::Color PatientCoat::onHead(const glm::vec2& place) const {
    engine::Color color = main;
    for (const Marking& marking : markings) {
        const glm::vec2 away = glm::vec2(marking.isTwin ? std::abs(place.x) : place.x, place.y) - marking.at;
        color = mix(color, marking.isThird ? third : second,
                    glm::smoothstep(1.05f, 0.95f, glm::length(away / marking.size)));
    }
    return color;
}

PatientCoat PatientCoat::current() {
    PatientCoat coat = named(choice().coat);
    if (!choice().ownFigure.empty()) coat.figure = choice().ownFigure;
    return coat;
}

void PatientCoat::choose(const std::string& picture, const std::string& animal) {
    // "pictures/toys/Dog_BrownShort_Bruno-figure.dds" gives the toy "Dog_BrownShort_Bruno" and the
    // coat "Dog_BrownShort".
    const std::string file = std::filesystem::path(picture).filename().string(), toy = file.substr(0, file.find('-'));
    const std::string coat = toy.substr(0, toy.rfind('_'));
    // An entry for the whole toy wins; otherwise its coat is used and the toy kept as the figure.
    // Both assignments also clear the mission, so `chooseAny` draws anew after this.
    if (!coats().contains(toy) && coats().contains(coat))
        choice() = {coat, toy};
    else
        choice() = {coats().contains(toy) ? toy : coats().contains(animal) ? animal : "Dog", ""};
}

void PatientCoat::chooseAny(const std::string& kind, const std::string& mission) {
    // An empty mission never matches and draws each time.
    if (!mission.empty() && choice().mission == mission) return;
    std::vector<std::string> furs;
    // Each entry is resolved in full, since limbs and kind may come from what it is like.
    for (const auto& [name, entry] : coats().items())
        if (const PatientCoat coat = named(name); coat.hasPlushLimbs && (kind.empty() || coat.kind == kind))
            furs.push_back(name);
    const int last = static_cast<int>(furs.size()) - 1;
    choice() = {furs.at(static_cast<std::size_t>(engine::Random::ofThisThread().between(0, last))), "", mission};
}

}  // namespace game

/*
 * Gathers the descriptions of all picture sheets into one table by toy and loop, filled at first
 * use and only read afterwards. Toys can therefore keep pointers to its entries and compare them.
 */
#include "game/hospital/look/toy_sheets.h"

#include "engine/assets/content.h"
#include "engine/scene/fields.h"

#include <algorithm>

namespace game {

void ToySheet::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(toy, loop, isFirst, frames, columns, frame, foot, pixelsPerMetre, isFlat, version));
}

const ToySheets& ToySheets::get() {
    static const ToySheets all;
    return all;
}

ToySheets::ToySheets() {
    // The build makes the sheets in several parts at once.
    for (int part = 0;; ++part) {
        const std::string file = "pictures/toys/toys-" + std::to_string(part) + ".json";
        // The first missing number ends the search, so parts must be numbered from 0 without a
        // gap.
        if (!Content::get().has(file)) return;
        for (auto& sheet : valueFromJson<std::vector<ToySheet>>(Content::get().json(file)))
            loops_[sheet.toy][sheet.loop] = sheet;
    }
}

const ToySheet& ToySheets::find(const std::string& toy, const std::string& loop) const {
    const auto loops = loops_.find(toy);
    if (loops == loops_.end()) throw ContentError("there are no pictures of a toy \"" + toy + "\"");
    if (const auto wanted = loops->second.find(loop); wanted != loops->second.end()) return wanted->second;
    // Without a sheet marked as first, the loop that sorts first by name serves; a toy in the
    // table has at least one.
    const auto first = std::ranges::find_if(loops->second, [](const auto& each) { return each.second.isFirst; });
    return (first == loops->second.end() ? loops->second.begin() : first)->second;
}

}  // namespace game

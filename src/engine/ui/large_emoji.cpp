/*
 * Picks the toy picture that stands in for an emoji shown large, and works out its rectangle. The
 * table comes from the content file at the first question and is kept from then on; without the
 * file it stays empty, so no emoji has a toy.
 */
#include "engine/ui/large_emoji.h"

#include "engine/assets/content.h"
#include "engine/render/texture_field.h"

#include <algorithm>
#include <map>

namespace engine::large_emoji {
namespace {

/// A picture's side to that of the toy on it.
constexpr float roomAround = 1.68f;

using ToysByAmount = std::map<int, std::string>;

std::map<std::string, ToysByAmount> readTable() {
    constexpr const char* file = "config/large_emoji.json";
    std::map<std::string, ToysByAmount> table;
    if (!Content::get().has(file)) return table;
    const Json rows = Content::get().json(file);
    for (const auto& [emoji, toys] : rows.items()) {
        // A plain name counts from amount 0 on.
        if (toys.is_string())
            table[emoji][0] = toys.get<std::string>();
        else
            for (const auto& [from, toy] : toys.items()) table[emoji][std::stoi(from)] = toy.get<std::string>();
    }
    return table;
}

}  // namespace

std::shared_ptr<Texture> toyFor(const std::string& emoji, int amount) {
    static const auto table = readTable();
    const auto toys = table.find(emoji);
    if (toys == table.end()) return nullptr;
    // The entry before the first greater one applies: with toys from 0 and 5, amount 4 takes the
    // first, 5 the second.
    const auto next = toys->second.upper_bound(std::max(amount, 0));
    return next == toys->second.begin() ? nullptr : contentTexture(std::prev(next)->second);
}

Rect placeFor(const Rect& emoji, float side) {
    if (side <= 0) side = std::min(emoji.width, emoji.height) * roomAround;
    const glm::vec2 middle = emoji.center();
    return {middle.x - side / 2, middle.y - side / 2, side, side};
}

}  // namespace engine::large_emoji

/*
 * Hashes the list's JSON text, then hashes that result with the configured salt behind it;
 * checking repeats this and compares.
 */
#include "game/core/conventions/seals.h"

#include "engine/assets/content.h"
#include "engine/base/json.h"
#include "engine/text/hash.h"
#include "game/core/game.h"

namespace game {

std::string Constants::createHash(const std::vector<std::string>& texts) {
    const auto settings = Content::get().json("config/hash.json");
    // JSON keeps the borders between texts, so "ab", "c" and "a", "bc" get different seals. A
    // changed salt invalidates earlier seals.
    return sha1(sha1(Json(texts).dump()) + settings.at("salt").get<std::string>());
}

bool Constants::checkHash(const std::vector<std::string>& texts, std::string_view hash) {
    return createHash(texts) == hash;
}

}  // namespace game

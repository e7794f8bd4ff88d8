/*
 * Hands the serialized profile to the publisher's SDK and reads it back, except that a text
 * waiting in the device's key-value store is read in its place. Saving leaves such a text where it
 * is, so it goes on winning over the newly saved copy until it is dropped.
 */
#include "game/backend/bridge/game_state.h"

#include "engine/base/foreign_json.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/sdk/tarvo.h"

namespace game {
namespace {

constexpr const char* replacementKey = "_profileToLoad";

std::string storedProfile() {
    std::string replacement = KeyValueStore::get().text(replacementKey);
    return replacement.empty() ? Tarvo::Instance()->GetPrivateGameState() : replacement;
}

}  // namespace

void GameState::SaveProfile(const std::string& serializedData) {
    Tarvo::Instance()->SetPrivateGameState(serializedData);
}

std::string GameState::LoadProfile() {
    std::string profile = storedProfile();
    // Put between quotes, `{\"a\":1}` is a JSON string whose parsing takes off one level of
    // escapes and yields `{"a":1}`. A text that doesn't parse to a string is returned as it came.
    if (!profile.starts_with("{\\")) return profile;
    // Some services give texts back with every quote escaped.
    const Json unescaped = foreignJsonOrNull('"' + profile + '"');
    return unescaped.is_string() ? unescaped.get<std::string>() : profile;
}

bool GameState::HasReplacement() { return KeyValueStore::get().has(replacementKey); }
void GameState::DropReplacement() { KeyValueStore::get().erase(replacementKey); }

}  // namespace game

/*
 * Sorts the errors that the game logs into announced ones, which must come, and others, which wait
 * in unannounced_ until takeUnannounced empties it and make requireNone throw.
 */
#include "tests/driver/logged_errors.h"

#include "engine/base/log.h"
#include "game/core/game_log.h"
#include "tests/driver/player.h"

#include <algorithm>
#include <utility>

engine::Hold LoggedErrors::listen() {
    engine::log::listen([this](const engine::log::Line& line) {
        if (line.level == engine::log::Level::Error) hear(line.text);
    });
    // The listener points to this object, so the Hold puts an empty one in its place when it ends.
    return engine::Hold([] { engine::log::listen({}); });
}

void LoggedErrors::hear(const std::string& error) {
    bool isMeant = areAllAllowed_;
    // The loop goes on after a match, since one error can fulfil several announcements.
    for (auto& [words, hasCome] : announced_)
        if (error.find(words) != std::string::npos) isMeant = hasCome = true;
    // Some come in every frame.
    if (!isMeant && std::ranges::find(unannounced_, error) == unannounced_.end()) unannounced_.push_back(error);
}

void LoggedErrors::announce(const std::string& words) {
    if (words.empty()) throw CommandError("say some of the error's words");
    // Announcing the same words again asks for one more such error.
    announced_[words] = false;
}

std::vector<std::string> LoggedErrors::takeUnannounced() { return std::exchange(unannounced_, {}); }

void LoggedErrors::requireNone() const {
    if (!unannounced_.empty()) throw CommandError("the game has logged an error that no line has announced");
}

std::vector<std::string> LoggedErrors::complaintsAtEnd() {
    std::vector<std::string> complaints;
    for (const std::string& error : takeUnannounced()) complaints.push_back("logged at the end: " + error);
    // A release build logs only some errors.
    for (const auto& [words, hasCome] : announced_)
        if (!hasCome && !game::GameLog::isSilent) complaints.push_back("announced, and never logged: " + words);
    return complaints;
}

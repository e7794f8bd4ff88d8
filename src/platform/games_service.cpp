/*
 * Signs the player in and records achievements, with each request queued in `answers_` until
 * `update` gives it its turn. The state is read and changed at that moment, not when the game
 * asks, so a `report` made right after `signIn` already sees the outcome of the sign-in. Changes
 * go through `save` before the callback runs.
 */
#include "platform/games_service.h"

#include "engine/base/foreign_json.h"
#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "platform/achievements_card.h"

#include <algorithm>

namespace platform {

using engine::Json;

GamesService::GamesService(const std::filesystem::path& folder, std::vector<Achievement> achievements)
    : file_(folder / "games.json"), achievements_(std::move(achievements)) {
    try {
        if (!std::filesystem::exists(file_)) return;
        const Json saved = engine::parseForeignJson(engine::readFile(file_));
        isSignedIn_ = saved.at("isSignedIn");
        reached_ = saved.at("reached").get<std::set<std::string>>();
    } catch (const std::exception& error) {
        engine::log::warning("The games service has forgotten the player: {}", error.what());
    }
}

void GamesService::save() const {
    engine::guarded("games service",
                    [&] { engine::writeFile(file_, Json{{"isSignedIn", isSignedIn_}, {"reached", reached_}}.dump()); });
}

void GamesService::signIn(std::function<void(bool, const std::string&)> answer) {
    answers_.add([this, answer = std::move(answer)] {
        // Declining also signs out a player who was signed in before.
        isSignedIn_ = !isDeclined;
        save();
        answer(isSignedIn_, isSignedIn_ ? "" : "declined");
    });
}

void GamesService::report(const std::string& achievement, std::function<void(bool)> answer) {
    answers_.add([this, achievement, answer = std::move(answer)] {
        const bool isAccepted = isSignedIn_ && std::ranges::count(achievements_, achievement, &Achievement::id) > 0;
        // `insert` tells whether the id is new: reporting an achievement twice is accepted both
        // times, but written once.
        if (isAccepted && reached_.insert(achievement).second) save();
        answer(isAccepted);
    });
}

void GamesService::showAchievements() {
    answers_.add([this] { AchievementsCard::show(*this); });
}

}  // namespace platform

/*
 * Plays a social network on the device itself, with people from the content and two small JSON
 * files for what the player has agreed to. Requests that need consent go through ask, which
 * settles them by mood or by a sheet on the screen; plain questions go through query to find. Both
 * pass their answers to answerLater, so callers hear them from update. logIn fills token_, whose
 * user id picks the player's own invitations, and plays reads those to decide who has become a
 * friend.
 */
#include "platform/social_network/social_network.h"

#include "engine/assets/content.h"
#include "engine/base/foreign_json.h"
#include "engine/base/guarded.h"
#include "engine/storage/files.h"
#include "engine/text/localisation.h"
#include "platform/new_number.h"
#include "platform/outside.h"
#include "platform/social_network/network_sheet.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <utility>

namespace platform {

using engine::Json;

namespace {

// The result begins as an empty object and stays one when the file is missing. JSON of another
// kind, such as a list, is dropped as well, so callers can use value and contains without a check.
Json readIfThere(const std::filesystem::path& file) {
    Json found = Json::object();
    if (std::filesystem::exists(file))
        engine::guarded("social network", [&] { found = engine::parseForeignJson(engine::readFile(file)); });
    return found.is_object() ? found : Json::object();
}

void write(const std::filesystem::path& file, const Json& content) {
    engine::guarded("social network", [&] { engine::writeFile(file, content.dump()); });
}

}  // namespace

SocialNetwork::SocialNetwork(const std::filesystem::path& folder) : folder_(folder) {
    const Json known = engine::Content::get().json("config/people.json");
    for (const Json& each : known)
        people_.push_back({each.at("id"), each.at("name"), each.at("portrait"), each.value("hours", 0.0)});
    const Json session = readIfThere(folder_ / "session.json");
    engine::guarded("social network", [&] {
        name_ = session.value("name", "");
        // The proof itself is never written down.
        if (!name_.empty()) token_ = {session.value("userId", ""), newNumber()};
    });
}

void SocialNetwork::initialise(std::function<void()> done, std::function<void(bool)> visibility) {
    visibility_ = std::move(visibility);
    answerLater([this, done = std::move(done)] {
        isInitialised_ = true;
        done();
    });
}

void SocialNetwork::ask(const std::string& title, const std::string& text, std::function<Result()> agreed,
                        Answer tell) {
    // exchange raises the flag and tells whether it was up. A second request leaves it up, as it
    // belongs to the first one.
    if (std::exchange(isAsking_, true)) return answerLater([=] { tell({.isCancelled = true}); });
    const Answer answer = [this, tell = std::move(tell)](const Result& result) {
        // Lowered before tell runs, so that the answer to one request may start the next, which
        // would else be cancelled.
        isAsking_ = false;
        tell(result);
    };
    // Connection and mood count as they are when the answer falls due, not when the request was
    // made. agreed runs only on consent, so the other outcomes store nothing.
    answerLater([=, this] {
        if (!Outside::isReachable()) return answer({.error = "There is no connection"});
        switch (mood) {
            case NetworkMood::Agrees: return answer(agreed());
            case NetworkMood::Cancels: return answer({.isCancelled = true});
            case NetworkMood::Refuses: return answer({.error = "The network refuses"});
            case NetworkMood::Asks: break;
        }
        if (visibility_) visibility_(false);
        NetworkSheet::show(title, text, [=, this](bool agrees) {
            answerLater([=, this] {
                if (visibility_) visibility_(true);
                answer(agrees ? agreed() : Result{.isCancelled = true});
            });
        });
    });
}

// ---- The player ----

void SocialNetwork::logIn(const std::vector<std::string>& /*permissions*/, Answer answer) {
    const auto agreed = [this] {
        name_ = player;
        // The id follows from the name, as in "player.Robin Ashdown", so the same name finds its
        // earlier invitations again.
        token_ = {"player." + player, newNumber()};
        write(folder_ / "session.json", {{"userId", token_.userId}, {"name", name_}});
        return Result{.text = "{}"};
    };
    ask(engine::localised("SocialNetwork/Login_Title"),
        engine::formatText(engine::localised("SocialNetwork/Login_Text"), {player}), agreed, std::move(answer));
}

void SocialNetwork::logOut() {
    token_ = {};
    name_.clear();
    // Without a name in the file, the constructor leaves the next start logged out. Invitations
    // have their own file and outlast this.
    write(folder_ / "session.json", Json::object());
}

bool SocialNetwork::confirms(std::string_view userId, std::string_view token) {
    // exists comes first, since get needs the service. isLoggedIn keeps two empty strings from
    // matching the empty token_ after logOut.
    return exists() && get().isLoggedIn() && get().token_.userId == userId && get().token_.token == token;
}

// ---- Questions ----

void SocialNetwork::query(std::string path, Answer answer) {
    answerLater([=, this] {
        if (!Outside::isReachable()) return answer({.error = "There is no connection"});
        if (mood == NetworkMood::Refuses || !isLoggedIn()) return answer({.error = "The network refuses"});
        answer(find(path));
    });
}

SocialNetwork::Result SocialNetwork::find(std::string_view path) const {
    if (path == "me?fields=name") return {.text = Json{{"name", name_}, {"id", token_.userId}}.dump()};
    if (path == "me/friends") {
        Json friends = Json::array();
        for (const Person& each : people_)
            if (plays(each)) friends.push_back({{"name", each.name}, {"id", each.id}});
        return {.text = Json{{"data", friends}}.dump()};
    }
    // For "anna/picture?width=200" this looks up "anna", and without a slash the whole path, since
    // substr then gets npos. The width plays no part.
    const auto person = std::ranges::find(people_, path.substr(0, path.find('/')), &Person::id);
    if (person == people_.end()) return {.error = "Nobody is known by that name"};
    return {.text = fmt::format("pictures/toys/{}-portrait-happy.dds", person->portrait)};
}

// ---- Friends ----

std::filesystem::path SocialNetwork::invitationsFile() const {
    return (Outside::folder.empty() ? folder_ : Outside::folder) / "invitations.json";
}

// The file maps user id to person id to the ticks of the invitation, so one file can serve several
// players.
Json SocialNetwork::invitations() const { return readIfThere(invitationsFile()).value(token_.userId, Json::object()); }

bool SocialNetwork::plays(const Person& person) const {
    if (person.hours == 0) return true;
    const Json asked = invitations();
    if (!asked.contains(person.id)) return false;
    const engine::DateTime since(asked[person.id].get<std::int64_t>());
    // With hours at 3, somebody asked at 10:00 plays from 13:00 on. A clock put back to 6:00 gives
    // -4 hours, which counts as 4.
    const engine::TimeSpan passed = engine::DateTime::utcNow() - since;
    // Less than nothing has passed when the clock was set back. After a second's correction, nobody plays yet.
    return std::max(passed, -passed) >= engine::TimeSpan::fromHours(person.hours);
}

void SocialNetwork::request(const std::string& title, const std::string& message,
                            const std::vector<std::string>& filters, Answer answer) {
    constexpr std::size_t mostAtOnce = 4;
    const bool skipsPlayers = std::ranges::count(filters, "app_non_users") > 0;
    std::vector<std::string> ids, names;
    const Json asked = invitations();
    for (const Person& each : people_) {
        // Goes by the order of the people in the content: of six who can be asked, the first four
        // are taken, and the next request gets the other two.
        if ((skipsPlayers && each.hours == 0) || asked.contains(each.id) || ids.size() == mostAtOnce) continue;
        ids.push_back(each.id);
        names.push_back(each.name);
    }
    // This still goes through ask, but the empty Result has no text, so isAnswer is false although
    // there is no error.
    if (ids.empty()) return ask(title, engine::localised("SocialNetwork/Nobody_Left"), [] { return Result(); }, answer);
    const auto agreed = [this, ids] {
        // Read again on consent, as the sheet may have stood open for a while. The whole file is
        // taken, not just this player's part, so that writing it back keeps the others.
        Json all = readIfThere(invitationsFile());
        for (const std::string& id : ids) all[token_.userId][id] = engine::DateTime::utcNow().ticks();
        write(invitationsFile(), all);
        return Result{.text = Json{{"request", newNumber()}, {"to", ids}}.dump()};
    };
    const std::string text = engine::formatText(engine::localised("SocialNetwork/Request_Text"),
                                                {message, fmt::format("{}", fmt::join(names, ", "))});
    ask(title, text, agreed, std::move(answer));
}

void SocialNetwork::invite(const std::string& link, const std::string&, Answer answer) {
    ask(engine::localised("SocialNetwork/Share_Title"), link, [] { return Result{.text = "{}"}; }, std::move(answer));
}

void SocialNetwork::share(const Post& post, Answer answer) {
    ask(
        post.name, fmt::format("{}\n{}", post.description, post.link), [] { return Result{.text = "{}"}; },
        std::move(answer));
}

}  // namespace platform

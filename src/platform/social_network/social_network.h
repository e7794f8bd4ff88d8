#pragma once

#include "engine/base/date_time.h"
#include "engine/base/enums.h"
#include "engine/base/json.h"
#include "engine/base/service.h"
#include "platform/late_answers.h"

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// What the driver lets the network do with a request. Without a word from it, the player is asked.
NAMED_ENUM(NetworkMood, Asks, Agrees, Cancels, Refuses)

/// A stand-in for the social network (`Facebook` in the game's code). Its people stand in content/config/people.json;
/// those who are invited begin to play some hours later. Who is logged in is kept on the device.
///
/// All answers come on a later frame, with `update`.
class SocialNetwork : public engine::Service<SocialNetwork> {
public:
    struct Result {
        /// Empty when all went well.
        std::string error = {};
        bool isCancelled = false;
        /// The answer as it came: JSON, or the name of a picture.
        std::string text = {};

        bool isAnswer() const { return error.empty() && !isCancelled && !text.empty(); }
    };
    using Answer = std::function<void(const Result&)>;
    struct AccessToken {
        std::string userId, token;
    };
    struct Post {
        std::string link, name, caption, description, picture;
    };

    explicit SocialNetwork(const std::filesystem::path& folder);

    // What the game may ask
    bool isInitialised() const { return isInitialised_; }
    /// `visibility` hears false while the network's own screens cover the game, and true afterwards.
    void initialise(std::function<void()> done, std::function<void(bool isGameShown)> visibility);
    /// Tells the network that the game is being played. This one doesn't keep count.
    void activateApp() {}

    bool isLoggedIn() const { return !token_.userId.empty(); }
    /// Empty while nobody is logged in.
    const AccessToken& currentAccessToken() const { return token_; }
    void logIn(const std::vector<std::string>& permissions, Answer answer);
    void logOut();

    /// "me?fields=name", "me/friends", or somebody's "…/picture?width=200".
    void query(std::string path, Answer answer);
    /// Asks friends; with the filter "app_non_users" only those who don't play yet. The answer names the request and
    /// those who got it.
    void request(const std::string& title, const std::string& message, const std::vector<std::string>& filters,
                 Answer answer);
    void invite(const std::string& link, const std::string& previewPicture, Answer answer);
    void share(const Post& post, Answer answer);
    /// Once a frame.
    void update() { answers_.give("social network"); }

    /// Whether somebody proves with this token to be who they say; other services ask it.
    static bool confirms(std::string_view userId, std::string_view token);

    // What the driver may do
    static inline NetworkMood mood = NetworkMood::Asks;
    /// How many real seconds an answer takes.
    static inline double seconds = 0;
    /// Who logs in on this device.
    static inline std::string player = "Robin Ashdown";

private:
    struct Person {
        std::string id, name, portrait;
        /// Hours from being invited until they play; 0 for those who play already.
        double hours = 0;
    };

    /// Lets the player agree to something, or as the driver says. A second request meanwhile is cancelled.
    void ask(const std::string& title, const std::string& text, std::function<Result()> agreed, Answer tell);
    void answerLater(std::function<void()> answer) { answers_.add(std::move(answer), seconds); }
    Result find(std::string_view path) const;
    bool plays(const Person& person) const;
    /// When each of the player's friends was first asked.
    engine::Json invitations() const;
    std::filesystem::path invitationsFile() const;

    std::filesystem::path folder_;
    std::vector<Person> people_;
    AccessToken token_;
    std::string name_;
    bool isInitialised_ = false, isAsking_ = false;
    std::function<void(bool)> visibility_;
    LateAnswers answers_;
};

}  // namespace platform

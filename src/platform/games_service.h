#pragma once

#include "engine/base/service.h"
#include "platform/late_answers.h"

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

namespace platform {

/// A stand-in for the device's service for achievements, which `SocialManager` talks to. It keeps in a file of its own
/// who is signed in, and which achievements the player has reached.
///
/// All answers come on a later frame, with `update`.
class GamesService : public engine::Service<GamesService> {
public:
    struct Achievement {
        std::string id, name, description;
    };

    /// `achievements` are those that the game has registered with the service, in the order in which it shows them.
    GamesService(const std::filesystem::path& folder, std::vector<Achievement> achievements);

    // What the game may ask
    void signIn(std::function<void(bool isSignedIn, const std::string& message)> answer);
    bool isSignedIn() const { return isSignedIn_; }
    /// Reports an achievement as reached. Refused while nobody is signed in, and for an unknown one.
    void report(const std::string& achievement, std::function<void(bool isAccepted)> answer);
    bool hasReached(const std::string& achievement) const { return reached_.contains(achievement); }
    /// Opens the service's own screen.
    void showAchievements();
    const std::vector<Achievement>& achievements() const { return achievements_; }
    /// Once a frame.
    void update() { answers_.give("games service"); }

    /// The player doesn't want to sign in.
    static inline bool isDeclined = false;

private:
    void save() const;

    std::filesystem::path file_;
    std::vector<Achievement> achievements_;
    bool isSignedIn_ = false;
    std::set<std::string> reached_;
    LateAnswers answers_;
};

}  // namespace platform

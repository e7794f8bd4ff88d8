#pragma once

#include "engine/app/engine.h"
#include "engine/base/date_time.h"
#include "game/data/types/mission_reward_type.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// A command that could not be carried out; the text says why.
struct CommandError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Plays the real game as a person would: looks at the screen, uses fingers and keys, and lets time pass.
///
/// Places on the screen are pixels from the top left, as on its pictures. Objects are named by the end of their path
/// ("Menu/Close"); with several of that name, an active one is meant.
class Player {
public:
    explicit Player(std::filesystem::path dataFolder);

    // Time
    /// Only the last of them is drawn.
    void playFrames(int count);
    void wait(double seconds);
    /// Plays until the object is on the screen, or until it is gone.
    void waitFor(std::string_view path, double longest);
    void waitUntilGone(std::string_view path, double longest);
    /// Plays until it holds; `what` names it when it doesn't in good time.
    void waitUntil(const std::function<bool()>& holds, const std::string& what);
    /// Closes the game, lets time pass, and starts it again with the same progress.
    void restartAfter(engine::TimeSpan away);
    /// The same at a certain moment.
    void restartOn(engine::DateTime moment);
    /// The same for a game that ends without a chance to save.
    void killAndStart();
    /// Closes the game and opens it on another device, which keeps data of its own; an empty name means the first.
    void takeUpDevice(const std::string& name);
    /// Goes on with the same progress in a window of another size.
    void restartWithWindow(glm::ivec2 size);
    /// Looks at another program for a while.
    void leaveFor(engine::TimeSpan away);

    /// Opens any panel, pop-up or full scene, whatever the way there would be.
    void open(const std::string& name);

    // Fingers and keys
    void tap(std::string_view path);
    void tapAt(glm::vec2 place);
    /// Taps what the game points to, as soon as it does, and answers what that was.
    std::string follow(double longest);
    /// Draws a line through at least two points, as long for each piece.
    void drag(const std::vector<glm::vec2>& points, double seconds);
    void moveFinger(int number, const std::string& what, glm::vec2 place);
    /// Spreads two fingers (steps above 0) or closes them.
    void pinch(glm::vec2 center, int steps);
    void pressBack();
    /// The device shows something else for a second.
    void leaveAndReturn();
    void type(const std::string& text);

    /// What the player has done for the hospital pays off, as a mission's text says it.
    void giveReward(game::MissionRewardType kind, const std::string& text, std::string_view fromPath);

    // The world outside
    void setNetwork(engine::NetworkReachability reachability);
    /// What a player can get when the game fetches a bundle, or the manifest, which is named after the system.
    /// "missing", "truncated", "broken", or "whole" for a server without faults. The device forgets what it has.
    void spoilServer(const std::string& bundle, const std::string& how);

    // Looking
    void takePicture(const std::filesystem::path& png) const;
    /// The objects below a path, one a line, with their state and texts.
    std::string tree(std::string_view path) const;
    /// The scenes on the screen, top last.
    std::string scenes() const;
    engine::SceneObject& require(std::string_view path) const;
    /// What began to sound since the last time: seconds and the clip's file.
    std::vector<std::string> takeSounds();
    /// Lays a scene over the game, as its file is now, in place of the last one.
    void look(std::string scene);
    /// Shows a scene file alone. The game is gone then.
    void view(std::string scene);
    /// Milliseconds for a frame, with all that the graphics card has to do for it.
    struct Pace {
        double frame, allProcessors;
    };
    Pace measurePace();

private:
    void playUnseenFrame();
    void passFrame();
    void start();
    engine::SceneObject* find(std::string_view path) const;
    glm::vec2 flipped(glm::vec2 place) const;
    void touch(glm::vec2 pixel);

    /// Content that stands in for what was made with the game.
    std::filesystem::path ownContent() const { return dataFolder_ / "content"; }

    std::filesystem::path firstDevice_, dataFolder_;
    engine::NetworkReachability reachability_ = engine::NetworkReachability::Reachable;
    glm::ivec2 windowSize_{1280, 720};
    std::vector<std::string> sounds_;
    std::optional<engine::Engine> engine_;
    engine::Ref<engine::Scene> lookedAt_;
};

#pragma once

#include "engine/app/engine.h"
#include "engine/base/date_time.h"
#include "game/data/types/mission_reward_type.h"
#include "tests/driver/frame_lengths.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <set>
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
/// ("Menu/Close") or of their own path ("Room203/Sign"); with several of that name, an active one is meant.
class Player {
public:
    /// Seconds that the player waits for something, unless told otherwise.
    static constexpr double patience = 60;

    explicit Player(std::filesystem::path dataFolder);

    /// Before the first frame: what the game draws by chance, and how long its frames are.
    void seed(unsigned value);
    /// Before the first frame, on a new folder: plays until the hospital of a `Veteran` is open.
    void beginAsVeteran();

    // Time
    FrameLengths frameLengths;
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
    /// Minimises the window for a while.
    void leaveFor(engine::TimeSpan away);

    /// Opens any panel, pop-up or full scene, whatever the way there would be.
    void open(const std::string& name);

    // Fingers and keys. A finger that leaves the window is an error.
    void tap(std::string_view path);
    void tap(engine::SceneObject& object);
    void tapAt(glm::vec2 place);
    /// Taps what the game points to, as soon as it does, and answers what that was.
    std::string follow(double longest);
    /// Draws a line through at least two points, as long for each piece.
    void drag(const std::vector<glm::vec2>& points, double seconds);
    void moveFinger(int number, const std::string& what, glm::vec2 place);
    /// Spreads two fingers (steps above 0) or closes them.
    void pinch(glm::vec2 center, int steps);
    void pressBack();
    void type(const std::string& text);

    /// What the player has done for the hospital pays off, as a mission's text says it.
    void giveReward(game::MissionRewardType kind, const std::string& text, std::string_view fromPath);

    // The world outside
    void setNetwork(engine::NetworkReachability reachability);
    /// What a player can get when the game fetches a bundle, or the manifest, which is named after the system.
    /// "missing", "truncated", "broken", or "whole" for a server without faults. The device forgets what it has.
    void spoilServer(const std::string& bundle, const std::string& how);

    // Looking
    /// Drawing costs far more than playing. So a frame is drawn only when it shows something for the first time, and
    /// while this is on, only for a picture.
    bool isQuick = false;
    void takePicture(const std::filesystem::path& png);
    /// What a label says; for another object, its labels one after the other.
    std::string textOf(std::string_view path) const;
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
    /// Answers its seconds.
    double playFrame();
    /// Whether it holds within so many seconds.
    bool playUntil(const std::function<bool()>& holds, double longest);
    /// Lays the screen out, as every frame of the real game does, and draws it if it has something new.
    void glance();
    bool isShown(std::string_view path) const;
    void start();
    engine::SceneObject* find(std::string_view path) const;
    glm::vec2 flipped(glm::vec2 place) const;
    /// The same for a finger.
    glm::vec2 reached(glm::vec2 place) const;
    void touch(glm::vec2 pixel);

    /// Content that stands in for what was made with the game.
    std::filesystem::path ownContent() const { return dataFolder_ / "content"; }

    std::filesystem::path firstDevice_, dataFolder_;
    engine::NetworkReachability reachability_ = engine::NetworkReachability::Reachable;
    glm::ivec2 windowSize_{1280, 720};
    std::vector<std::string> sounds_;
    std::set<std::string> drawn_;
    long framesPlayed_ = 0;
    std::optional<engine::Engine> engine_;
    engine::Ref<engine::Scene> lookedAt_;
};

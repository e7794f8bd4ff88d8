#pragma once

#include "engine/base/hold.h"
#include "engine/base/service.h"

#include <filesystem>
#include <string>
#include <utility>

namespace engine {

/// The game as the device sees it: a program that has the player's attention, may rest, and ends.
class Application : public Service<Application> {
public:
    Application(std::string programVersion, std::filesystem::path folder)
        : version(std::move(programVersion)), dataFolder(std::move(folder)) {}

    const std::string version;
    /// Where the game may keep files of its own.
    const std::filesystem::path dataFolder;

    /// Ends the game after the current frame.
    void quit() { isQuitting_ = true; }
    /// Ends the game because it can't go on; the player reads why.
    void fail(std::string why) { failure_ = std::move(why), quit(); }
    bool isQuitting() const { return isQuitting_; }
    /// Empty unless it failed.
    const std::string& failure() const { return failure_; }

    bool hasFocus() const { return hasFocus_; }
    /// The game rests while its window is minimised or hidden: no frame is played.
    bool isPaused() const { return isPaused_; }
    /// Every component is told when the focus or the pause changes.
    void setFocus(bool hasFocus);
    void setPaused(bool isPaused);

    /// Held while the player waits behind a cover: frames then follow each other at once, and only some are drawn.
    Held haste;

    /// Whether the screen may go dark while nobody touches it.
    void allowSleep(bool allowed);
    /// Shows an address outside of the game.
    static void openUrl(const std::string& url);
    /// Like `openUrl`, for an address that comes from outside: only pages of the web are opened.
    static void openWebPage(const std::string& url);

private:
    bool isQuitting_ = false, hasFocus_ = true, isPaused_ = false;
    std::string failure_;
};

}  // namespace engine

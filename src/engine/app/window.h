#pragma once

#include "engine/base/enums.h"
#include "engine/base/service.h"

#include <glm/vec2.hpp>

#include <filesystem>
#include <memory>
#include <string>

struct SDL_Window;

namespace engine {

class Texture;

NAMED_ENUM(ScreenOrientation, Unknown, LandscapeLeft, LandscapeRight, Portrait, PortraitUpsideDown)

/// The game's window and its OpenGL context. With SDL_VIDEODRIVER=offscreen it has no display and draws all the same.
class Window : public Service<Window> {
public:
    /// Throws std::runtime_error with a text for the player when the machine offers no usable graphics driver.
    explicit Window(const std::string& title, glm::ivec2 size = {1280, 720});
    ~Window();

    /// Stands for the window in the desktop's bars.
    void setIcon(const Texture& picture);

    /// In pixels of the drawing surface.
    glm::ivec2 size() const;
    /// How many of these pixels a step of the mouse is; more than 1 on some sharp displays.
    float pixelsPerMouseStep() const;
    /// The window's size, for code that also runs without one: 1280 × 720 then.
    static glm::ivec2 currentSize();

    /// How the device is held.
    static ScreenOrientation orientation();
    /// The screen turns with the device, but lies on its long side always.
    static void keepLandscape();
    /// The size of the whole display, in pixels; the window's size where there is no display.
    static glm::ivec2 displaySize();

    /// Shows what has been drawn since the last call.
    void swap();

    /// What has been drawn so far in this frame; call it before `swap`.
    std::shared_ptr<Texture> picture() const;
    void savePicture(const std::filesystem::path& png) const;

private:
    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
};

}  // namespace engine

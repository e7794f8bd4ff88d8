/*
 * Opens the one window with its OpenGL 3.3 context through SDL, and answers questions about its
 * size, its display and its picture. The constructor either leaves both window and context ready
 * or gives everything back and throws. The destructor takes them down in the opposite order.
 * Questions that also make sense without a window are static and fall back to a fixed size.
 */
#include "engine/app/window.h"

#include "engine/render/gl_object.h"
#include "engine/render/texture.h"

#include <SDL2/SDL.h>
#include <X11/Xlib.h>
#include <epoxy/gl.h>

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>
#include <string_view>
#include <vector>

namespace engine {
namespace {

[[noreturn]] void failToOpen(std::string_view problem) {
    throw std::runtime_error(fmt::format("{} ({}).", problem, SDL_GetError()));
}

/// With its title, and beside the desktop's panels.
bool fitsDesktop(glm::ivec2 size) {
    constexpr int titleHeight = 40;
    SDL_Rect room;
    // The usable area leaves out the panels but knows nothing of the title bar: a window of 1280 ×
    // 720 needs 760 rows. When the area can't be found out, the size counts as fitting.
    return SDL_GetDisplayUsableBounds(0, &room) != 0 || (size.x <= room.w && size.y + titleHeight <= room.h);
}

}  // namespace

Window::Window(const std::string& title, glm::ivec2 size) {
    // Else a text that is being composed comes in pieces of ten Japanese letters.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) failToOpen("No display answers");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);

    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    // Wayland ends a game whose window begins maximized.
    if (SDL_GetCurrentVideoDriver() == std::string_view("x11") && !fitsDesktop(size)) flags |= SDL_WINDOW_MAXIMIZED;
    // A display that refuses OpenGL would else end the game before a word reaches the player.
    const XErrorHandler usual = XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
    if (window_) context_ = SDL_GL_CreateContext(window_);
    // The handler holds for the whole process, so it is put back before either outcome is dealt
    // with.
    XSetErrorHandler(usual);
    // A missing context covers both failures, since none is made without a window. No destructor
    // runs after a constructor that throws, so the window and the video subsystem are given back
    // here.
    if (!context_) {
        if (window_) SDL_DestroyWindow(window_);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        failToOpen("No graphics driver with OpenGL 3.3 could be opened");
    }
    // `swap` doesn't wait for the screen; `Engine::run` sets the pace by sleeping, which also lets
    // it hurry.
    SDL_GL_SetSwapInterval(0);
    // Below this, nobody could read a text or hit a button.
    SDL_SetWindowMinimumSize(window_, std::min(size.x, 640), std::min(size.y, 360));
    GlObject::contextOpened();
}

void Window::setIcon(const Texture& picture) {
    // A texture's rows run upwards, those of an icon downwards.
    std::vector<Rgba8> pixels;
    // With a height of 3, the rows are copied in the order 2, 1, 0.
    for (int y = picture.height() - 1; y >= 0; --y)
        for (int x = 0; x < picture.width(); ++x) pixels.push_back(picture.pixel(x, y));
    // The surface only borrows the pixels, so the vector must outlive it. SDL copies the picture
    // for the window, which is why both may go afterwards. `4 * width` is the length of a row in
    // bytes.
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), picture.width(), picture.height(), 32,
                                                           4 * picture.width(), SDL_PIXELFORMAT_RGBA32);
    if (icon) SDL_SetWindowIcon(window_, icon);
    SDL_FreeSurface(icon);
}

Window::~Window() {
    // Comes first, while the context still exists.
    GlObject::contextClosed();
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

glm::ivec2 Window::size() const {
    glm::ivec2 size;
    SDL_GL_GetDrawableSize(window_, &size.x, &size.y);
    return size;
}

float Window::pixelsPerMouseStep() const {
    glm::ivec2 steps;
    SDL_GetWindowSize(window_, &steps.x, &steps.y);
    // A window 1280 steps wide with a surface of 2560 pixels gives 2. The `max` keeps a width of 0
    // from dividing by zero.
    return static_cast<float>(size().x) / static_cast<float>(std::max(steps.x, 1));
}

glm::ivec2 Window::currentSize() { return exists() ? get().size() : glm::ivec2(1280, 720); }

// The cast needs `ScreenOrientation` to list its values in the order of SDL's own enum.
ScreenOrientation Window::orientation() { return static_cast<ScreenOrientation>(SDL_GetDisplayOrientation(0)); }

void Window::keepLandscape() { SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight"); }

glm::ivec2 Window::displaySize() {
    SDL_DisplayMode mode;
    return SDL_GetCurrentDisplayMode(0, &mode) == 0 ? glm::ivec2(mode.w, mode.h) : currentSize();
}

void Window::swap() { SDL_GL_SwapWindow(window_); }

std::shared_ptr<Texture> Window::picture() const {
    const glm::ivec2 area = size();
    auto picture = std::make_shared<Texture>(area.x, area.y, "screen");
    const std::span<Rgba8> pixels = picture->edit();
    // OpenGL delivers the lowest row first, which is also how a texture keeps its rows, so nothing
    // is turned over.
    glReadPixels(0, 0, area.x, area.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // Drawing leaves all sorts of alpha values behind, which would make holes in a saved picture.
    for (Rgba8& pixel : pixels) pixel.a = 255;
    return picture;
}

void Window::savePicture(const std::filesystem::path& png) const { picture()->savePng(png); }

}  // namespace engine

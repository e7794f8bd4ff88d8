/*
 * Tells every component when the focus or the pause changes, and leaves the screen saver and the
 * opening of addresses to SDL.
 */
#include "engine/app/application.h"

#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <SDL2/SDL_error.h>
#include <SDL2/SDL_misc.h>
#include <SDL2/SDL_video.h>

namespace engine {

void Application::setFocus(bool hasFocus) {
    // `exchange` stores the new value and returns the old one. A repeated call therefore ends
    // here, and a component that asks `hasFocus` while it is being told already reads the new
    // state.
    if (std::exchange(hasFocus_, hasFocus) == hasFocus) return;
    World::get().forEachComponent(
        [&](Component& component) { guarded("focus", [&] { component.applicationFocused(hasFocus); }); });
}

void Application::setPaused(bool isPaused) {
    if (std::exchange(isPaused_, isPaused) == isPaused) return;
    World::get().forEachComponent(
        [&](Component& component) { guarded("pause", [&] { component.applicationPaused(isPaused); }); });
}

void Application::allowSleep(bool allowed) { allowed ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver(); }

void Application::openUrl(const std::string& url) {
    if (SDL_OpenURL(url.c_str()) != 0) log::error("{} can't be opened: {}", url, SDL_GetError());
}

void Application::openWebPage(const std::string& url) {
    if (url.starts_with("https://") || url.starts_with("http://"))
        openUrl(url);
    else
        log::warning("{} is no web page", url);
}

}  // namespace engine

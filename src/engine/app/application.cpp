#include "engine/app/application.h"

#include "engine/scene/world.h"

#include <SDL2/SDL_video.h>

namespace engine {

void Application::setFocus(bool hasFocus) {
    if (std::exchange(hasFocus_, hasFocus) == hasFocus) return;
    World::get().forEachComponent([&](Component& component) { component.applicationFocused(hasFocus); });
}

void Application::setPaused(bool isPaused) {
    if (std::exchange(isPaused_, isPaused) == isPaused) return;
    World::get().forEachComponent([&](Component& component) { component.applicationPaused(isPaused); });
}

void Application::allowSleep(bool allowed) { allowed ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver(); }

}  // namespace engine

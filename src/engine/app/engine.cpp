#include "engine/app/engine.h"

#include "engine/app/frame.h"
#include "engine/base/guarded.h"
#include "engine/render/texture.h"
#include "engine/render/visual.h"

#include <SDL2/SDL.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <stdexcept>
#include <thread>

namespace engine {
namespace {

using Seconds = std::chrono::duration<double>;

constexpr Seconds frameLength(1.0 / 60);
// In haste, no frame waits for the screen, and a picture is drawn only after so much time for the work itself.
constexpr Seconds hastyFrameLength(0.002), hastyTimeBetweenPictures(1.0 / 30);
// After a long halt (a sleeping laptop, a debugger) all that moves goes on as after a short one.
constexpr double longestStep = 0.25;

/// The time since the computer was started. Unlike the steady clock, it goes on while the computer sleeps.
Seconds sinceStart() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

/// Drawing without a graphics card takes large blocks of memory in every frame. To give them back to the system each
/// time would cost more than the drawing.
void keepFreedMemory() {
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 512 << 20);
    // Else each of the threads that come and go keeps as much again, which no other thread can use.
    mallopt(M_ARENA_MAX, 1);
}

const std::string& prepared(const EngineSettings& settings) {
    keepFreedMemory();
    // Left to itself, SDL would also play without a display, where nobody sees it.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, settings.isOffscreen ? "offscreen" : "x11,wayland");
    return settings.title;
}

}  // namespace

Engine::Engine(const EngineSettings& settings)
    : isOffscreen_(settings.isOffscreen),
      onlyGame_(settings.dataFolder),
      content_(settings.contentRoots),
      store_(settings.dataFolder),
      application_(settings.version, settings.dataFolder),
      localisation_(settings.contentRoots.front() / "texts"),
      window_(prepared(settings), settings.windowSize),
      audio_(settings.isOffscreen ? AudioOutput::Device::Offscreen : AudioOutput::Device::Speakers) {
    // SDL begins as if somebody waited for it.
    input_.expectText(false);
    float density = 0;
    if (SDL_GetDisplayDPI(0, &density, nullptr, nullptr) == 0) input_.screenDensity = density;
    if (!isOffscreen_ && !settings.icon.empty()) window_.setIcon(*Texture::load(content_.path(settings.icon)));
}

Engine::~Engine() {
    world_.forEachComponent([](Component& component) { guarded("quitting", [&] { component.applicationQuits(); }); });
}

void Engine::run(const std::string& firstScene) {
    using RealClock = std::chrono::steady_clock;
    world_.loadScene(firstScene);
    auto lastPicture = RealClock::now();
    Seconds last = sinceStart();
    while (!application_.isQuitting()) {
        const auto now = RealClock::now();
        const Seconds time = sinceStart();
        const double seconds = (time - last).count();
        last = time;
        const double step = std::min(seconds, longestStep);
        Clock::get().halt(seconds - step);
        const bool isHasty = application_.haste.isHeld() && !application_.isPaused();
        if (isHasty && now - lastPicture < hastyTimeBetweenPictures) {
            unseenFrame(step);
        } else {
            frame(step);
            if (!application_.isPaused()) window_.swap();
            lastPicture = RealClock::now();
        }
        std::this_thread::sleep_until(now + (isHasty ? hastyFrameLength : frameLength));
    }
    if (!application_.failure().empty()) throw std::runtime_error(application_.failure());
}

void Engine::frame(double seconds) {
    takeWindowEvents();
    if (application_.isPaused()) return;
    beginFrame(seconds);
    draw();
    endFrame();
}

void Engine::unseenFrame(double seconds) {
    takeWindowEvents();
    if (application_.isPaused()) return;
    beginFrame(seconds);
    endFrame();
}

void Engine::draw() {
    shown_.clear();
    Visual::showAll(shown_);
    ui_.show(shown_);
    if (isOffscreen_) textures_.finish();
    renderer_.draw(shown_, window_.size());
}

void Engine::takeWindowEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT)
            application_.quit();
        else if (event.type == SDL_APP_WILLENTERBACKGROUND)
            setPaused(true);
        else if (event.type == SDL_APP_DIDENTERFOREGROUND)
            setPaused(false);
        else if (event.type == SDL_WINDOWEVENT)
            followWindow(event.window.event);
        else
            input_.handle(event, window_.size(), window_.pixelsPerMouseStep());
    }
}

// Desktops differ in which of these they send.
void Engine::followWindow(int whatHappened) {
    switch (whatHappened) {
        case SDL_WINDOWEVENT_HIDDEN:
        case SDL_WINDOWEVENT_MINIMIZED: return setPaused(true);
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED: return setPaused(false);
        case SDL_WINDOWEVENT_FOCUS_LOST: return application_.setFocus(false);
        case SDL_WINDOWEVENT_FOCUS_GAINED: setPaused(false); return application_.setFocus(true);
        default: return;
    }
}

void Engine::setPaused(bool isPaused) {
    if (application_.isPaused() == isPaused) return;
    if (isPaused) input_.cancelTouches();
    application_.setPaused(isPaused);
    audio_.setPaused(isPaused);
}

}  // namespace engine

#pragma once

#include "engine/app/application.h"
#include "engine/app/window.h"
#include "engine/assets/content.h"
#include "engine/audio/audio_output.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/net/http.h"
#include "engine/render/glyph_atlas.h"
#include "engine/render/renderer.h"
#include "engine/render/texture_loader.h"
#include "engine/scene/animator.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/tweens.h"
#include "engine/scene/world.h"
#include "engine/storage/files.h"
#include "engine/storage/key_value_store.h"
#include "engine/text/localisation.h"
#include "engine/ui/ui.h"

#include <filesystem>
#include <string>
#include <vector>

namespace engine {

/// What a program that runs the game decides about it.
struct EngineSettings {
    std::string title;
    std::string version;
    /// A picture of the content, for the desktop's bars. It may be empty.
    std::string icon = {};
    /// Written content first, then generated.
    std::vector<std::filesystem::path> contentRoots;
    std::filesystem::path dataFolder;
    glm::ivec2 windowSize{1280, 720};
    /// Without a display and speakers, for tests and tours; the pictures are the same.
    bool isOffscreen = false;
};

/// All parts of the engine together, and the frame that moves them.
class Engine {
public:
    explicit Engine(const EngineSettings& settings);
    ~Engine();

    /// Plays in real time until the game quits. Throws when it can't go on.
    void run(const std::string& firstScene);

    /// Everything that happens in one frame of `seconds`, up to the finished picture; nothing while the game rests.
    void frame(double seconds);
    /// A frame without its picture, for time that nobody watches.
    void unseenFrame(double seconds);
    /// Draws the world as it is now, while no time passes.
    void draw();

private:
    void takeWindowEvents();
    void followWindow(int whatHappened);
    void setPaused(bool isPaused);

    /// Offscreen, drawing waits for textures that are still loading, so that every picture is complete.
    bool isOffscreen_;
    /// Two games on one folder would save over each other.
    FolderLock onlyGame_;
    Clock clock_;
    Content content_;
    KeyValueStore store_;
    Application application_;
    Localisation localisation_;
    Http http_;
    Window window_;
    TextureLoader textures_;
    GlyphAtlas glyphs_;
    Renderer renderer_;
    RenderList shown_;
    AudioOutput audio_;
    Input input_;
    Ui ui_;
    Routines routines_;
    Tweens tweens_;
    Animators animators_;
    SceneFiles sceneFiles_;
    World world_;
};

}  // namespace engine

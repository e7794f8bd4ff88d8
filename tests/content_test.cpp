#include "engine/assets/content.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"
#include "game/startup/launch.h"

#include <gtest/gtest.h>

#include <deque>
#include <filesystem>

using namespace engine;

namespace {

/// Finds what designers mistyped: unknown components, fields, methods, and references that lead nowhere.
TEST(Content, EverySceneAndTemplateCanBeBuilt) {
    const Content content(game::launchSettings({}).contentRoots);
    SceneFiles files;
    // All of it stays, so that meshes, sounds and the like are read once, as in the game.
    std::deque<Scene> built;
    Scene& templates = built.emplace_back("Templates");
    for (const std::string& name : content.list("templates"))
        EXPECT_NO_THROW(templates.adopt(files.buildTemplate(std::filesystem::path(name).stem().string(), templates)))
            << name;
    for (const std::string& name : content.list("scenes"))
        EXPECT_NO_THROW(files.buildScene(built.emplace_back(std::filesystem::path(name).stem().string()))) << name;
}

}  // namespace

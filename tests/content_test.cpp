#include "engine/assets/content.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"
#include "game/core/startup/launch.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace engine;

namespace {

/// Finds what designers mistyped: unknown components, fields, methods, and references that lead nowhere.
TEST(Content, EverySceneAndTemplateCanBeBuilt) {
    const Content content(game::launchSettings({}).contentRoots);
    SceneFiles files;
    for (const std::string& name : content.list("templates")) {
        Scene scene("Template");
        EXPECT_NO_THROW(files.buildTemplate(std::filesystem::path(name).stem().string(), scene)) << name;
    }
    for (const std::string& name : content.list("scenes")) {
        Scene scene(std::filesystem::path(name).stem().string());
        EXPECT_NO_THROW(files.buildScene(scene)) << name;
    }
}

}  // namespace

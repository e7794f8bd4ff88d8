/*
 * Gives each test a fresh world, the systems that run in it and a temporary content folder, with
 * time moving only when frame() is called. Tests write their files first, then instantiate or load
 * them.
 */
#pragma once

#include "engine/app/frame.h"
#include "engine/assets/content.h"
#include "engine/base/clock.h"
#include "engine/scene/animator.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/tweens.h"
#include "engine/scene/world.h"
#include "tests/content_folder.h"
#include "tests/temporary_folder.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

/// A world with its own small content folder, stepped by hand.
class WorldTest : public testing::Test {
protected:
    void write(const std::string& name, const std::string& text) {
        std::filesystem::create_directories((folder_ / name).parent_path());
        // The stream closes at the end of the statement, so the text is on disk when the engine
        // reads it.
        std::ofstream(folder_ / name) << text;
    }

    void frame(double seconds = 0.1) {
        engine::beginFrame(seconds);
        engine::endFrame();
    }

    /// The small folder, in which the engine looks first.
    const std::filesystem::path& folder() const { return folder_.path(); }

private:
    // Has to stand before the content, which takes its path when built. Members go in reverse
    // order, so the folder outlives the world.
    TemporaryFolder folder_;

protected:
    engine::Clock clock;
    engine::Routines routines;
    engine::Tweens tweens;
    engine::Animators animators;
    engine::Content content{{folder_.path(), contentFolder()}};
    engine::SceneFiles files;
    engine::World world;
    engine::SceneObject& root = world.activeScene().addObject("Root");
};

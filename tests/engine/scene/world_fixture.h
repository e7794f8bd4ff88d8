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

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

/// A world with its own small content folder, stepped by hand.
class WorldTest : public testing::Test {
protected:
    WorldTest() { std::filesystem::create_directories(folder_); }
    ~WorldTest() override { std::filesystem::remove_all(folder_); }

    void write(const std::string& name, const std::string& text) {
        std::filesystem::create_directories((folder_ / name).parent_path());
        std::ofstream(folder_ / name) << text;
    }

    void frame(double seconds = 0.1) {
        engine::beginFrame(seconds);
        engine::endFrame();
    }

    /// The small folder, in which the engine looks first.
    const std::filesystem::path& folder() const { return folder_; }

private:
    std::filesystem::path folder_ = std::filesystem::temp_directory_path() /
                                    ("whiskerfield-test-" + std::to_string(reinterpret_cast<std::uintptr_t>(this)));

protected:
    engine::Clock clock;
    engine::Routines routines;
    engine::Tweens tweens;
    engine::Animators animators;
    engine::Content content{{folder_, contentFolder()}};
    engine::SceneFiles files;
    engine::World world;
    engine::SceneObject& root = world.activeScene().addObject("Root");
};

/*
 * Stands in for a running surgery when tool code is tested. A test sets the public fields, which
 * the getters hand back, and afterwards reads what the tool's calls left in the counters, flags
 * and notes. Several other calls have empty bodies and leave no trace, so a test cannot tell
 * whether they were made.
 */
#pragma once

#include "engine/render/line_renderer.h"
#include "game/surgery/tools/tool_work_stage.h"

#include <fmt/format.h>

#include <glm/common.hpp>
#include <string>
#include <vector>

/// A surgery that only takes notes.
class FakeStage : public game::ToolWorkStage {
public:
    using Tool = game::OperationToolEntries;

    // Entries stay in the order of the calls, so a test can check the sequence as well as the
    // texts.
    std::vector<std::string> notes;
    /// What the nurse said last.
    std::string advice;
    int lives = 3, steps = 0, good = 0, endings = 0, toolSounds = 0;
    /// An emergency begins when so many steps are done.
    int stepOfQte = 0;
    float ratio = 0;
    Tool tool = Tool::MAX;
    // As isLast starts out true, isEndOperationBlock answers yes unless a test clears it first.
    bool isOnQte = false, isLast = true, isReady = false, isMoving = false, isResting = false;
    engine::Ref<engine::Camera> camera;
    engine::Ref<game::WoundHelpersLogic> guides;
    engine::Ref<engine::LineRenderer> line;

    engine::Ref<engine::Camera> MainCamera() const override { return camera; }
    engine::Ref<game::WoundHelpersLogic> getWoundHelper() const override { return guides; }
    glm::vec2 canvasSize() const override { return {1280, 720}; }
    // The canvas is 1280 wide but the reach ends at 1180, so (1250, -5) comes back as (1180, 0).
    glm::vec2 withinReach(glm::vec2 place) const override { return glm::clamp(place, {0, 0}, glm::vec2(1180, 720)); }
    engine::Ref<engine::LineRenderer> getLineRenderer() const override { return line; }
    Tool getCurrentSelectedTool() const override { return tool; }
    game::VFXId GetVFXForCurrentTool() const override { return game::VFXId::Unassigned; }
    bool takesTouches() const override { return true; }
    bool asksFor(Tool) const override { return true; }

    void ShowSelectToolGlow(Tool needed) override {
        notes.push_back(fmt::format("needs {}", engine::enumName(needed)));
    }
    void ResetToolGlows() override {}
    // A message is noted and also becomes the advice, while remind and explainTool replace the
    // advice without leaving a note.
    void showMessage(const std::string& id) override { notes.push_back(advice = id); }
    void showStartMessage() override { notes.emplace_back("start"); }
    void showEndMessage() override { notes.emplace_back("end"); }
    void showSpecialMessage(game::SpecialMessages) override {}
    void showReminder(game::SpecialMessages) override {}
    void remind(const std::string& id) override { advice = id; }
    void explainTool(const std::string& id) override { advice = id; }
    void takeBackReminder() override { advice.clear(); }

    void ShowGoodFeedback() override { ++good; }
    void ShowSilentGoodFeedback() override { ++good; }
    void ShowBadFeedback() override {}
    void InflictLifeDamange() override { --lives; }
    // Draws on the same lives as InflictLifeDamange. Nothing stops the count at zero, so a fourth
    // loss from the usual three gives -1.
    void operationMistake(glm::vec2) override { --lives; }
    bool isInMistakeArea(glm::vec2) const override { return true; }
    void operationChangeState() override {}
    void addSurgeryAction(int) override {}
    void addToolEfficiency(float) override {}

    void setProgressSteps(int number) override { notes.push_back(fmt::format("{} steps", number)); }
    // The step is counted before it is compared: with stepOfQte at 2 the second call starts the
    // emergency, while the default 0 is already passed at the first call. The |= keeps the
    // emergency on through later steps.
    void succeedProgressStep() override { isOnQte |= ++steps == stepOfQte; }
    int stepsDone() const override { return steps; }
    bool IsOnQte() const override { return isOnQte; }
    void changeWoundRatio(float value, glm::vec2) override { ratio = value; }
    // Counting the calls beside the flag lets a test notice a wound that is reported ready twice.
    void woundReady() override { isReady = true, ++endings; }
    void endOperationPauseTimer() override { notes.emplace_back("clock stops"); }
    bool isEndOperationBlock() const override { return isLast; }
    bool isPaused() const override { return isResting; }

    void PlaySfxForActiveTool() override { ++toolSounds; }
    void StopSfxForActiveTool() override {}
    void SetSpecialSFXState(game::SpecialSFXState) override {}
    void moveLineCameraToMainCamera() override {}
    void setCameraMoving(bool moving) override { isMoving = moving; }
    void setBlackOutAlpha(float) override {}
};

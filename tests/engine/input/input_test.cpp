/*
 * Feeds touches, SDL events and pinches into an Input and checks what beginFrame makes of them.
 * Events that arrive between two frames are queued or merged, so that a frame shows a finger in
 * one phase.
 */
#include "engine/input/input.h"

#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(Input, ATapWithinOneFrameStillBeginsAndEnds) {
    Input input;
    input.touchBegins(0, {10, 10});
    input.touchMoves(0, {12, 10});
    input.touchEnds(0, {14, 10});
    input.touchBegins(0, {50, 50});
    // The move to 12 is merged away, and the end at 14 waits for the second frame. The next touch
    // of the same finger begins in the third, so no phase is lost to a game that looks once a
    // frame.
    const std::vector<std::pair<TouchPhase, float>> expected = {
        {TouchPhase::Began, 10}, {TouchPhase::Ended, 14}, {TouchPhase::Began, 50}, {TouchPhase::Stationary, 50}};
    for (const auto& [phase, x] : expected) {
        input.beginFrame(0.016f);
        ASSERT_EQ(input.touches().size(), 1u);
        EXPECT_EQ(input.touches()[0].phase, phase);
        EXPECT_EQ(input.touches()[0].position.x, x);
    }
}

TEST(Input, TheFirstFingerOnTheScreenIsNumberZero) {
    Input input;
    // Handles one event, begins a frame and returns the number of the last finger in it.
    const auto touch = [&](SDL_EventType type, SDL_FingerID id) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = id;
        input.handle(event, {100, 100});
        input.beginFrame(0.016f);
        return input.touches().back().finger;
    };
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7001), 0);
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7002), 1);
    touch(SDL_FINGERUP, 7001);
    // 7001 has left and its number is free again, while 7002 still holds 1.
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7003), 0);
    // A hidden window never hears that a finger was lifted, even one that has only just come down.
    SDL_Event last{};
    last.type = SDL_FINGERDOWN;
    last.tfinger.fingerId = 7004;
    input.handle(last, {100, 100});
    input.cancelTouches();
    input.beginFrame(0.016f);
    // The first frame may still report how the touches ended; the second must have none.
    input.beginFrame(0.016f);
    EXPECT_TRUE(input.touches().empty());
    EXPECT_EQ(touch(SDL_FINGERDOWN, 7005), 0);
}

TEST(Input, AClickIsCountedInPixelsAlsoWhereTheMouseGoesInLongerSteps) {
    Input input;
    SDL_Event click{};
    click.type = SDL_MOUSEBUTTONDOWN;
    click.button.button = SDL_BUTTON_LEFT;
    click.button.x = 100;
    click.button.y = 50;
    input.handle(click, {2560, 1440}, 2);
    input.beginFrame(0.016f);
    // SDL counts y downwards in window units, Input upwards in pixels: 100 * 2 = 200 and 1440 - 50
    // * 2 = 1340.
    EXPECT_EQ(input.touches().back().position, glm::vec2(200, 1340));
}

TEST(Input, APinchIsTwoMovingFingersForAFrameAStep) {
    Input input;
    input.pinch({100, 100}, 2);
    for (int frame = 0; frame < 2; ++frame) {
        input.beginFrame(0.016f);
        ASSERT_EQ(input.touches().size(), 2u);
        for (const Touch& touch : input.touches()) EXPECT_EQ(touch.phase, TouchPhase::Moved);
        EXPECT_LT(input.touches()[0].movement.x, 0);
        EXPECT_GT(input.touches()[1].movement.x, 0);
    }
    input.beginFrame(0.016f);
    EXPECT_TRUE(input.touches().empty());
}

}  // namespace

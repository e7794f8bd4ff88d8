#pragma once

#include "engine/base/clock.h"
#include "engine/base/guarded.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <string_view>
#include <utility>

namespace platform {

/// What a service has to say. As those outside, it never answers in the frame of the question.
class LateAnswers {
public:
    void add(std::function<void()> answer) { answers_.push_back({engine::Clock::get().frame(), std::move(answer)}); }
    /// Once a frame. The name tells the log whose answer went wrong.
    void give(std::string_view service) {
        const std::uint64_t frame = engine::Clock::get().frame();
        while (!answers_.empty() && answers_.front().askedInFrame < frame) {
            const auto answer = std::move(answers_.front().give);
            answers_.pop_front();
            engine::guarded(service, answer);
        }
    }
    bool areAllGiven() const { return answers_.empty(); }

private:
    struct Answer {
        std::uint64_t askedInFrame;
        std::function<void()> give;
    };
    std::deque<Answer> answers_;
};

}  // namespace platform

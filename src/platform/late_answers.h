#pragma once

#include "engine/base/clock.h"
#include "engine/base/guarded.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <string_view>
#include <utility>

namespace platform {

/// The waiting answers of a stand-in service. Like a real one, it never answers in the frame of the request.
class LateAnswers {
public:
    /// The answer takes at least so many real seconds. Answers come in the order of their requests.
    void add(std::function<void()> answer, double seconds = 0) {
        const engine::Clock& clock = engine::Clock::get();
        answers_.push_back({clock.frame(), clock.realTime() + seconds, std::move(answer)});
    }
    /// Once a frame. The name tells the log whose answer went wrong.
    void give(std::string_view service) {
        const engine::Clock& clock = engine::Clock::get();
        while (!answers_.empty() && answers_.front().askedInFrame < clock.frame() &&
               answers_.front().due <= clock.realTime()) {
            const auto answer = std::move(answers_.front().give);
            answers_.pop_front();
            engine::guarded(service, answer);
        }
    }
    bool areAllGiven() const { return answers_.empty(); }

private:
    struct Answer {
        std::uint64_t askedInFrame;
        double due;
        std::function<void()> give;
    };
    std::deque<Answer> answers_;
};

}  // namespace platform

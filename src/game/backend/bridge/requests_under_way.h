#pragma once

#include "engine/base/guarded.h"
#include "game/core/game.h"

#include <functional>
#include <map>
#include <utility>

namespace game {

/// What has been asked of the publisher and isn't answered yet, each with what its asker wants done when it is granted.
///
/// Every request is answered once, under its number (see `ChangeAnswers`). So an answer finds its own request, whatever
/// else is asked for, given or refused meanwhile.
template <class... Answer>
class RequestsUnderWay {
public:
    using Action = std::function<void(Answer...)>;

    /// Either action may be none.
    void add(int number, Action OnResolve, std::function<void()> OnRefuse = nullptr) {
        _underWay.emplace(number, Request{std::move(OnResolve), std::move(OnRefuse)});
    }
    bool contains(int number) const { return _underWay.contains(number); }
    bool isEmpty() const { return _underWay.empty(); }
    /// Nothing happens for a number that isn't among these requests.
    void grant(int number, Answer... answer) {
        // The action may ask for the next change.
        const auto request = _underWay.extract(number);
        if (request && request.mapped().resolve)
            guarded("answer to a request", [&] { request.mapped().resolve(answer...); });
    }
    void refuse(int number) {
        const auto request = _underWay.extract(number);
        if (request && request.mapped().refuse) guarded("refusal of a request", request.mapped().refuse);
    }
    void clear() { _underWay.clear(); }

private:
    struct Request {
        Action resolve;
        std::function<void()> refuse;
    };
    std::map<int, Request> _underWay;
};

}  // namespace game

#pragma once

#include "engine/base/guarded.h"
#include "game/core/game.h"

#include <functional>
#include <map>
#include <utility>

namespace game {

/// What has been asked of the publisher and isn't answered yet, each with what its asker wants done when it is granted.
///
/// The publisher answers every request once, by its number. So an answer finds its own request, whatever else is asked
/// for, given or refused meanwhile.
template <class... Answer>
class RequestsUnderWay {
public:
    using Action = std::function<void(Answer...)>;

    /// The action may be none.
    void add(int number, Action OnResolve) { _underWay.emplace(number, std::move(OnResolve)); }
    bool contains(int number) const { return _underWay.contains(number); }
    /// Nothing happens for a number of somebody else's.
    void grant(int number, Answer... answer) {
        // The action may ask for the next change.
        const auto request = _underWay.extract(number);
        if (request && request.mapped()) guarded("answer to a request", [&] { request.mapped()(answer...); });
    }
    void refuse(int number) { _underWay.erase(number); }
    void clear() { _underWay.clear(); }

private:
    std::map<int, Action> _underWay;
};

}  // namespace game

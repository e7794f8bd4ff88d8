#pragma once

#include "engine/base/log.h"
#include "game/core/game.h"

#include <algorithm>
#include <functional>
#include <vector>

namespace game {

/// A stack that can be looked through from bottom to top. T is a reference to an item; an empty one stands for none.
template <class T>
class IndexedStack {
public:
    using value_type = T;
    using const_iterator = typename std::vector<T>::const_iterator;

    void Push(T item) { _list.push_back(std::move(item)); }
    T Pop() {
        if (_list.empty()) {
            log::error("Collection has 0 elements. Unable to retrieve and remove the last one");
            return T{};
        }
        T top = std::move(_list.back());
        _list.pop_back();
        return top;
    }
    T Peek() const {
        if (!_list.empty()) return _list.back();
        log::error("Collection has 0 elements. Unable to retrieve last one");
        return T{};
    }
    /// Of several equal items, the lowest goes.
    bool Remove(const T& item) {
        const auto found = std::ranges::find(_list, item);
        if (found == _list.end()) return false;
        _list.erase(found);
        return true;
    }

    T Find(const std::function<bool(const T&)>& predicate) const {
        const auto found = std::ranges::find_if(_list, predicate);
        return found == _list.end() ? T{} : *found;
    }
    T& operator[](int index) { return _list.at(static_cast<std::size_t>(index)); }
    const T& operator[](int index) const { return _list.at(static_cast<std::size_t>(index)); }
    int Count() const { return static_cast<int>(_list.size()); }
    const_iterator begin() const { return _list.begin(); }
    const_iterator end() const { return _list.end(); }

private:
    std::vector<T> _list;
};

}  // namespace game

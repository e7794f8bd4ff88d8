#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// An ordered list whose items are also reached by a text key. T is a reference to an item, such as a
/// shared pointer: an empty one stands for none.
template <class T>
class IndexedList {
public:
    using value_type = T;
    using const_iterator = typename std::vector<T>::const_iterator;

    void Add(const std::string& key, T item) {
        if (ContainsKey(key)) throw std::invalid_argument("Item with the same key has already been added. Key: " + key);
        Set(key, std::move(item));
    }
    /// A known key gets the new item, while the list keeps the one that it had.
    void Set(const std::string& key, T item) {
        if (const auto known = _dictionary.find(key); known != _dictionary.end()) {
            known->second.item = std::move(item);
            return;
        }
        _list.push_back(item);
        _dictionary.emplace(key, Entry{std::move(item), _added++});
    }

    bool Remove(std::string_view key) {
        const auto known = _dictionary.find(key);
        if (known == _dictionary.end()) return false;
        const T item = std::move(known->second.item);
        _dictionary.erase(known);
        if (const int place = IndexOf(item); place >= 0) _list.erase(_list.begin() + place);
        return true;
    }
    /// Takes away the item with the earliest of its keys, and answers that key.
    std::optional<std::string> Remove(const T& item) {
        auto first = _dictionary.end();
        for (auto it = _dictionary.begin(); it != _dictionary.end(); ++it)
            if (it->second.item == item && (first == _dictionary.end() || it->second.order < first->second.order))
                first = it;
        if (first == _dictionary.end() || first->first.empty()) return std::nullopt;
        const std::string key = first->first;
        Remove(std::string_view(key));
        return key;
    }
    void Clear() {
        _list.clear();
        _dictionary.clear();
    }

    bool ContainsKey(std::string_view key) const { return _dictionary.contains(key); }
    /// None for an unknown key.
    std::optional<T> TryGetValue(std::string_view key) const {
        const auto known = _dictionary.find(key);
        return known == _dictionary.end() ? std::nullopt : std::optional(known->second.item);
    }
    T TryGetValueWithDefaultReturn(std::string_view key, T otherwise) const {
        return TryGetValue(key).value_or(std::move(otherwise));
    }
    T Find(const std::function<bool(const T&)>& predicate) const {
        const auto found = std::ranges::find_if(_list, predicate);
        return found == _list.end() ? T{} : *found;
    }
    /// -1 when the list doesn't have the item.
    int IndexOf(const T& item) const {
        const auto found = std::ranges::find(_list, item);
        return found == _list.end() ? -1 : static_cast<int>(found - _list.begin());
    }

    /// Throws `std::out_of_range` for an unknown key.
    const T& operator[](std::string_view key) const {
        const auto known = _dictionary.find(key);
        if (known == _dictionary.end()) throw std::out_of_range("no item with key " + std::string(key));
        return known->second.item;
    }
    T& operator[](int index) { return _list.at(static_cast<std::size_t>(index)); }
    const T& operator[](int index) const { return _list.at(static_cast<std::size_t>(index)); }

    int Count() const { return static_cast<int>(_list.size()); }
    const_iterator begin() const { return _list.begin(); }
    const_iterator end() const { return _list.end(); }
    /// Changes only the order of the list: keys keep their items.
    void Sort(const std::function<bool(const T&, const T&)>& comesFirst) {
        std::stable_sort(_list.begin(), _list.end(), comesFirst);
    }

private:
    struct Entry {
        T item;
        std::size_t order;
    };

    std::vector<T> _list;
    std::map<std::string, Entry, std::less<>> _dictionary;
    std::size_t _added = 0;
};

}  // namespace game

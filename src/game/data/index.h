#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// Values by key that are walked in the order in which they came, which is the order of their table.
template <class Key, class Value>
class Index {
public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<Key, Value>;
    using const_iterator = typename std::vector<value_type>::const_iterator;

    template <class K>
    const_iterator find(const K& key) const {
        const auto place = places_.find(key);
        return place == places_.end() ? end() : begin() + static_cast<std::ptrdiff_t>(place->second);
    }
    template <class K>
    bool contains(const K& key) const {
        return places_.contains(key);
    }
    /// The value of a key; an empty one, which for rows is none, when the key is unknown.
    template <class K>
    Value get(const K& key) const {
        const auto found = find(key);
        return found == end() ? Value{} : found->second;
    }

    const_iterator begin() const { return entries_.begin(); }
    const_iterator end() const { return entries_.end(); }
    std::size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }

    /// A known key keeps its value, and the answer is false.
    bool add(Key key, Value value) {
        const bool isNew = places_.try_emplace(key, entries_.size()).second;
        if (isNew) entries_.emplace_back(std::move(key), std::move(value));
        return isNew;
    }
    /// A known key gets the new value in its old place.
    void set(Key key, Value value) { findOrAdd(std::move(key)) = std::move(value); }
    Value& findOrAdd(Key key) {
        const auto place = places_.try_emplace(key, entries_.size()).first;
        if (place->second == entries_.size()) entries_.emplace_back(std::move(key), Value{});
        return entries_[place->second].second;
    }
    /// The others keep their order. Answers whether the key was known.
    bool remove(const Key& key) {
        const auto found = places_.find(key);
        if (found == places_.end()) return false;
        const std::size_t removed = found->second;
        places_.erase(found);
        entries_.erase(begin() + static_cast<std::ptrdiff_t>(removed));
        for (auto& [other, place] : places_) place -= place > removed;
        return true;
    }
    void clear() {
        entries_.clear();
        places_.clear();
    }

private:
    std::vector<value_type> entries_;
    std::map<Key, std::size_t, std::less<>> places_;
};

/// Rows are shared by all who read them, and never change. Who needs another row makes a copy.
template <class Row>
using RowPtr = std::shared_ptr<const Row>;
template <class Row>
using RowList = std::vector<RowPtr<Row>>;
template <class Key, class Row>
using RowIndex = Index<Key, RowPtr<Row>>;

}  // namespace game

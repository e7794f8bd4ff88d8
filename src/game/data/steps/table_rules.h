#pragma once

#include "game/core/game_log.h"
#include "game/data/table_steps.h"

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

/// How rows come into the indexes of DataManager. Each area of the game lists its tables in a file of its own here.
namespace game {

// The tables that come with the game.
std::vector<TableStep> hospitalSteps();   // rooms, staff, and what both do
std::vector<TableStep> storySteps();      // missions, scenes, their faces, and conditions
std::vector<TableStep> surgerySteps();    // operations and patients
std::vector<TableStep> playerSteps();     // levels, guidance, sounds and settings
std::vector<TableStep> discoverySteps();  // films, research and its boosts
std::vector<TableStep> eventSteps();
// The tables that come with the remote configuration.
std::vector<RemoteTableStep> disasterSteps();
std::vector<RemoteTableStep> storeSteps();
std::vector<RemoteTableStep> rewardSteps();
std::vector<RemoteTableStep> skinSteps();

using IndexRule = std::function<void(DataManager&, const Table&)>;

inline std::string keyText(const std::string& key) { return key; }
inline std::string keyText(int key) { return std::to_string(key); }
template <NamedEnum E>
std::string keyText(E key) {
    return enumName(key);
}

inline std::string aRowOf(const Table& table) { return "a row of " + table.name(); }

template <class Key, class Value>
void addFirst(Index<Key, Value>& index, const Key& key, Value value, std::string_view what) {
    if (!index.add(key, std::move(value)))
        GameLog::LogError("[DataManager] DataPostProcessingRoutine: trying to add {} with a duplicated key = {}", what,
                          keyText(key));
}

template <class Key, class Row, class KeyOwner>
    requires std::derived_from<Row, KeyOwner>
IndexRule byKey(RowIndex<Key, Row> DataManager::* index, Key KeyOwner::* key, std::string_view what = "") {
    return [=](DataManager& data, const Table& table) {
        const std::string name = what.empty() ? aRowOf(table) : std::string(what);
        for (const auto& row : table.rows<Row>()) addFirst(data.*index, (*row).*key, row, name);
    };
}

/// A row without a key is left out.
template <class Row>
void addFilled(RowIndex<std::string, Row>& index, const std::string& key, const RowPtr<Row>& row,
               std::string_view what) {
    if (key.empty())
        GameLog::LogError("[DataManager] DataPostProcessingRoutine: trying to add {} with a null entryId.", what);
    else
        addFirst(index, key, row, what);
}

template <class Row, class KeyOwner>
    requires std::derived_from<Row, KeyOwner>
IndexRule byFilledKey(RowIndex<std::string, Row> DataManager::* index, std::string KeyOwner::* key,
                      std::string_view what) {
    return [=](DataManager& data, const Table& table) {
        for (const auto& row : table.rows<Row>()) addFilled(data.*index, (*row).*key, row, what);
    };
}

template <class Key, class Row, class Value>
IndexRule valueByKey(Index<Key, Value> DataManager::* index, Key Row::* key, Value Row::* value) {
    return [=](DataManager& data, const Table& table) {
        for (const auto& row : table.rows<Row>()) addFirst(data.*index, (*row).*key, (*row).*value, aRowOf(table));
    };
}

template <class Row>
IndexRule everyRow(RowList<Row> DataManager::* list) {
    return [=](DataManager& data, const Table& table) { data.*list = table.rows<Row>(); };
}

template <class Key, class Row>
IndexRule grouped(Index<Key, RowList<Row>> DataManager::* index, Key Row::* key) {
    return [=](DataManager& data, const Table& table) {
        for (const auto& row : table.rows<Row>()) (data.*index).findOrAdd((*row).*key).push_back(row);
    };
}

template <class Row, class KeyOwner>
    requires std::derived_from<Row, KeyOwner>
IndexRule byEventAndKey(DataManager::ByEvent<RowPtr<Row>> DataManager::* index, std::string KeyOwner::* key) {
    return [=](DataManager& data, const Table& table) {
        for (const auto& row : table.rows<Row>())
            addFirst((data.*index).findOrAdd(row->Eventid), (*row).*key, row, aRowOf(table));
    };
}

}  // namespace game

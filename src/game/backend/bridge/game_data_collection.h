#pragma once

#include "engine/text/unicode.h"
#include "game/backend/bridge/base_game_data.h"
#include "game/backend/bridge/collection_search.h"
#include "game/backend/sdk/json_helper.h"
#include "game/data/index.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

/// Keeps one kind of the publisher's goods up to date: it waits for the player's data, takes over the catalogue, and
/// passes on every change.
class GameDataListener : public Component {
public:
    void created() override { StartListening(); }

    void StartListening();
    void StopListening();
    /// Whether the catalogue has been taken over.
    bool isReady() const { return _isReady; }

protected:
    virtual void FetchUserData() = 0;
    virtual void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updateddata) = 0;
    virtual void refuse(int request) = 0;
    virtual void forgetRequests() = 0;

private:
    Routine WaitForUserData();
    void takeOver();
    void OnUserDataAvailable() { _userDataIsAvailable = true; }
    void OnTarvoGameDataError(const TarvoErrorMessage& errormessage);

    bool _userDataIsAvailable = false;
    bool _isReady = false;
    RoutineHandle _userDataRoutine;
};

/// One kind of the publisher's goods, found by name, number, or the enumeration value of the same name:
/// `GameData::Items()->get(TrainingItemTypes::Skill)`
template <class T>
class GameDataCollectionHandler : public GameDataListener {
public:
    /// All entries by id, in the order of the catalogue.
    const Index<int, std::shared_ptr<T>>& Data() const { return _gameDataById; }

    /// None, and a line in the log, for what isn't in the catalogue.
    Ref<T> get(std::string_view name) const { return found(_gameDataByName.get(name), "name", name); }
    Ref<T> get(int id) const { return found(_gameDataById.get(id), "id", id); }
    template <NamedEnum E>
    Ref<T> get(E name) const {
        return found(_gameDataByName.get(enumName(name)), "id", enumName(name));
    }
    bool Exists(std::string_view name) const { return _gameDataByName.contains(name); }
    bool Exists(int id) const { return _gameDataById.contains(id); }
    /// Also puts the entry, or none, into `value`.
    template <class Key>
    bool Exists(const Key& key, Ref<T>& value) const {
        value = Exists(key) ? get(key) : nullptr;
        return static_cast<bool>(value);
    }
    /// A search for developers; `searchRecords` tells how to ask.
    std::vector<Ref<T>> Search(std::string_view text) const {
        std::vector<Json> records;
        for (const auto& [id, entry] : Data()) records.push_back(JsonHelper::getNodeFromObject(entry->Data));
        std::vector<Ref<T>> entries;
        for (const std::size_t place : searchRecords(records, text))
            entries.push_back(get(records[place]["id"].template get<int>()));
        return entries;
    }

    void ClearStructures() {
        _gameDataById.clear();
        _gameDataByName.clear();
    }
    void Collect(int id, const std::string& name, const std::shared_ptr<T>& data) {
        _gameDataById.add(id, data);
        _gameDataByName.add(name, data);
    }

protected:
    /// Entries that are there already stay, with all who listen to them.
    template <class Records>
    void collect(Records&& records) {
        const auto former = _gameDataById;
        ClearStructures();
        for (const auto& record : records) guarded(record.name, [&] { collect(former.get(record.id), record); });
    }
    /// Tells each entry of its change.
    template <class Updates>
    void route(Updates&& updates, std::string_view kind, std::string_view reason, int request) {
        for (const auto& update : updates) {
            const std::shared_ptr<T> entry = _gameDataById.get(update.id);
            if (!entry) {
                GameLog::LogWarning("[BACKEND] Received wrong {} id {}: {}", lowerCase(kind), update.id, reason);
                continue;
            }
            GameLog::Log("[BACKEND] Balance updated for {} {}", kind, entry->Data.name);
            entry->BalanceUpdated(update, request);
        }
    }
    void refuse(int request) override {
        for (const auto& [id, entry] : _gameDataById) entry->refuse(request);
    }
    void forgetRequests() override {
        for (const auto& [id, entry] : _gameDataById) entry->forgetRequests();
    }

private:
    template <class Key>
    static Ref<T> found(const std::shared_ptr<T>& entry, std::string_view by, const Key& key) {
        if (!entry) GameLog::LogError("Data with {} {} not found...", by, key);
        return entry.get();
    }
    template <class Record>
    void collect(std::shared_ptr<T> entry, const Record& record) {
        if (Exists(record.id) || Exists(record.name))
            return GameLog::LogError("[BACKEND] There are two of {} in the catalogue", record.name);
        if (!entry) entry = std::make_shared<T>();
        entry->mirror(record);
        Collect(record.id, record.name, entry);
    }

    Index<int, std::shared_ptr<T>> _gameDataById;
    Index<std::string, std::shared_ptr<T>> _gameDataByName;
};

}  // namespace game

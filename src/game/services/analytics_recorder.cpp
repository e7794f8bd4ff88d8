/*
 * Keeps reported analytics calls as JSON in `AllRecords`, grouped by kind, so that they can be
 * listed, reported again, or carried over to a later run in a log file. A stored call goes back
 * out through a table that maps its type name to the matching `AnalyticsManager` function. Saving
 * and loading use the same grouping, with each record's time folded into its JSON. The static
 * records are shared by all users, while the two file switches belong to the component and count
 * only if set after `created`.
 */
#include "game/services/analytics_recorder.h"

#include "engine/app/application.h"
#include "engine/base/foreign_json.h"
#include "engine/scene/component_types.h"
#include "engine/storage/files.h"
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/core/game_log.h"
#include "game/services/analytics_manager.h"

#include <filesystem>
#include <functional>

namespace game {
namespace {

const Registered<AnalyticsRecorder> registered;

std::filesystem::path logFile() { return Application::get().dataFolder / "analytics.log"; }

using Reporter = std::function<void(const Json&)>;

// Deduces the call type from the function's signature, so the table's key and the type that the
// JSON is turned back into can't differ.
template <class Call>
std::pair<const std::string, Reporter> reporter(void (*report)(const Call&)) {
    return {std::string(typeName<Call>()), [report](const Json& call) { report(valueFromForeignJson<Call>(call)); }};
}

/// The only kinds of record that there are.
const std::map<std::string, Reporter>& reporters() {
    using M = AnalyticsManager;
    static const std::map<std::string, Reporter> all{
        reporter(&M::MilestoneAchievedEvent),
        reporter(&M::TimeElapLoad),
        reporter(&M::UpgradeEvent),
        reporter(&M::LevelStartEvent),
        reporter(&M::LevelCompleteEvent),
        reporter(&M::LevelFailedEvent),
        reporter(&M::LevelUpEvent),
        reporter(&M::PawnMoved),
        reporter(&M::RegisterEvent),
        reporter(&M::InviteEvent),
        reporter(&M::ShareEvent),
        reporter(&M::ObjectStateChanged),
        reporter(&M::IAPPurchasedEvent),
        reporter(&M::TimedAction),
        reporter<TrackUIElementClicked>(&M::UIElementClicked),
        reporter(&M::EquipEvent),
    };
    return all;
}

// Stands before the type in the keys of `AllRecords` and in the file, but never in `Record::type`,
// which has to match the keys of `reporters()`.
const std::string typePrefix = "AnalyticsManager+";

}  // namespace

// Throws `std::out_of_range` for a type that the table lacks.
void AnalyticsRecorder::Record::TriggerStoredEvent() const { reporters().at(type)(call); }

// The key is complete before `push_back` moves the record, so reading `record.type` here is fine.
void AnalyticsRecorder::add(Record record) { AllRecords[typePrefix + record.type].push_back(std::move(record)); }

const std::vector<AnalyticsRecorder::Record>& AnalyticsRecorder::recordsOf(std::string_view type) {
    return AllRecords.at(typePrefix + std::string(type));
}

void AnalyticsRecorder::created() {
    Recording = _loadOnStart = _saveOnQuit = false;
    start(loadWhenAsked());
}

// The first frame gives whoever created the component time to set `_loadOnStart`, which `created`
// has just cleared.
Routine AnalyticsRecorder::loadWhenAsked() {
    co_await nextFrame();
    if (!_loadOnStart) co_return;
    co_await TarvoSDKInitializer::untilInitialized();
    LoadRecordsFromFile();
}

void AnalyticsRecorder::applicationQuits() {
    if (_saveOnQuit) SaveRecordsToFile();
}

void AnalyticsRecorder::SaveRecordsToFile() {
    Json all = Json::object();
    for (const auto& [type, records] : AllRecords)
        for (const Record& record : records) {
            Json written = record.call;
            written["Timestamp"] = record.Timestamp.toUnixMilliseconds();
            all[type].push_back(std::move(written));
        }
    writeFile(logFile(), all.dump());
}

void AnalyticsRecorder::LoadRecordsFromFile() {
    if (!std::filesystem::exists(logFile())) return;
    const Json all = foreignJsonOrNull(readFile(logFile()));
    if (!all.is_object() || all.empty()) return;
    // Reached only with a filled object in hand, so an unreadable or empty file leaves the present
    // records alone.
    AllRecords.clear();
    for (const auto& [name, records] : all.items()) {
        // "AnalyticsManager+TrackLevelStart" and plain "TrackLevelStart" both give
        // "TrackLevelStart"; `add` puts the prefix back.
        const std::string type = name.starts_with(typePrefix) ? name.substr(typePrefix.size()) : name;
        if (!reporters().contains(type) || !records.is_array()) continue;
        for (Json record : records) {
            if (!record.is_object() || !record.contains("Timestamp") || !record["Timestamp"].is_number_integer())
                continue;
            const auto time = DateTime::fromUnixMilliseconds(record["Timestamp"].get<std::int64_t>());
            // The time was added for the file only; without it `call` holds just the call's own
            // members again.
            record.erase("Timestamp");
            add({type, time, std::move(record)});
        }
    }
}

}  // namespace game

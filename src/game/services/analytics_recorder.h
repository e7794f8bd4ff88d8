#pragma once

#include "engine/base/date_time.h"
#include "engine/base/json.h"
#include "engine/base/type_name.h"
#include "engine/scene/component.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <map>
#include <string>
#include <vector>

namespace game {

/// Keeps what the game has reported, for those who test it. It does nothing unless someone sets its switches after it
/// was created.
class AnalyticsRecorder : public Component {
public:
    /// One of the calls in analytics_calls.h.
    struct Record {
        std::string type;
        /// The device's time, in whole milliseconds.
        DateTime Timestamp;
        /// The call's members by name.
        Json call;

        /// Reports the call once more.
        void TriggerStoredEvent() const;
    };

    void created() override;
    void applicationQuits() override;

    static inline bool Recording = false;
    /// The records by kind of call, such as "AnalyticsManager+TrackLevelStart"; the oldest first.
    static inline std::map<std::string, std::vector<Record>> AllRecords;

    template <class Call>
    static void add(const Call& call) {
        add({std::string(typeName<Call>()), now(), Json::parse(valueToText(call))});
    }

    /// The calls of one kind, the oldest first. Throws for a kind of which there is no record.
    template <class Call>
    static std::vector<Call> GetRecords() {
        std::vector<Call> calls;
        for (const Record& record : recordsOf(typeName<Call>()))
            calls.push_back(valueFromForeignJson<Call>(record.call));
        return calls;
    }

    static void SaveRecordsToFile();
    /// Replaces all records. Nothing happens without a file.
    static void LoadRecordsFromFile();

    bool _loadOnStart = false, _saveOnQuit = false;

private:
    static DateTime now() { return DateTime::fromUnixMilliseconds(DateTime::utcNow().toUnixMilliseconds()); }
    static void add(Record record);
    static const std::vector<Record>& recordsOf(std::string_view type);
    Routine loadWhenAsked();
};

}  // namespace game

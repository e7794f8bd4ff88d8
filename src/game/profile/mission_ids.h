#pragma once

#include "game/core/game_log.h"
#include "game/data/index.h"
#include "game/profile/records/records.h"

#include <algorithm>
#include <string>
#include <vector>

// Tables name rows by lists of ids, which end at "NONE". What is in no table gives a line in the log, and the game goes
// on.

namespace game {

struct ConditionDataEntriesData;

std::vector<std::string> listedIds(const std::vector<std::string>& column);

/// The variant that was drawn as `place`. The row's variants may have become fewer since: then it is the last.
std::string drawnFrom(const std::vector<std::string>& variants, int place);

/// The condition on which a mission starts. None for a mission without one, which never starts.
RowPtr<ConditionDataEntriesData> findCondition(const std::string& id);
/// A mission of an episode below 0 can come at any time, and so is before none.
bool isBeforeEpisode(const RowPtr<ConditionDataEntriesData>& condition, int episode);

template <class Row>
RowList<Row> findListedRows(const RowIndex<std::string, Row>& table, const std::vector<std::string>& column,
                            std::string_view messageWhenMissing) {
    RowList<Row> rows;
    for (const std::string& id : listedIds(column)) {
        if (auto row = table.get(id))
            rows.push_back(std::move(row));
        else
            GameLog::LogError("{}{}", messageWhenMissing, id);
    }
    return rows;
}

/// A mission that is in no table any more leaves the player's list. Its state stays, should it come back.
template <class Record, class Status>
void dropUnknownMissions(RecordList<Record>& missions, const RecordMap<std::string, Status>& known) {
    std::erase_if(missions, [&](const auto& mission) {
        const bool isKnown = mission && known.contains(mission->id);
        if (!isKnown) GameLog::LogError("Mission {} is in no table: it leaves the list", mission ? mission->id : "");
        return !isKnown;
    });
}

}  // namespace game

#pragma once

#include "engine/base/json.h"
#include "engine/scene/fields.h"
#include "game/core/game.h"
#include "game/data/index.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

namespace game {

/// A design table as its file or the remote configuration holds it, before its rows are read.
///
/// A file holds what most rows share, and the rows with what differs:
/// `{"defaults": {"staffrank": "NONE"}, "rows": [{"stafftypeid": "nurse_anna"}, ...]}`
///
/// One entry can stand for a run of rows: `{"repeat": 3, "id": "ward_{}", "level": "{}", "cost": [10, 20, 30]}` gives
/// ward_1 to ward_3, each with its own level and cost. A list gives each of the rows one element.
///
/// An entry with rows of its own is a group: its columns are theirs, too. With "repeat" the whole group comes again:
/// `{"repeat": 2, "eventid": ["Circus", "Circus2028"], "rows": [{"id": "Tent"}, {"id": "Stable"}]}` gives four rows.
class Table {
public:
    /// Reads content/tables/NAME.json. Throws a ContentError when there is no such table, or no sense in it.
    static Table fromContent(std::string name);
    /// The same for the text of such a file.
    static Table fromText(std::string name, std::string_view text);
    /// The rows stand in a JSON list.
    Table(std::string name, Json rows) : name_(std::move(name)), rows_(std::move(rows)) {}

    const std::string& name() const { return name_; }
    /// Every row as JSON, complete.
    const Json& json() const { return rows_; }

    /// Columns are found by name in any letter case. One that is absent keeps its empty value; a cell that can't be
    /// read does too, and is logged with table, row and column.
    template <Described Row>
    RowList<Row> rows() const {
        RowList<Row> rows;
        for (const Json& json : rows_) {
            const auto row = std::make_shared<Row>();
            readRow(json, [&](Fields& fields) { row->describe(fields); });
            rows.push_back(row);
        }
        return rows;
    }

private:
    void readRow(const Json& json, const std::function<void(Fields&)>& describe) const;

    std::string name_;
    Json rows_;
    /// A column that nobody knows is a mistake in our own files; others may send more than this version reads.
    bool isOurs_ = false;
};

/// Gives a row class its `describe`, with all of its columns in table order:
/// `TABLE_COLUMNS(StaffEnergyEntriesData, Energyconfigurationid, Energyconfigurationamount)`
#define TABLE_COLUMNS(Row, ...) \
    void Row::describe(Fields& fields) { describeMembers(fields, MEMBERS(__VA_ARGS__)); }
/// The same for a row with more columns than its base.
#define TABLE_COLUMNS_WITH(Row, Base, ...)             \
    void Row::describe(Fields& fields) {               \
        Base::describe(fields);                        \
        describeMembers(fields, MEMBERS(__VA_ARGS__)); \
    }

}  // namespace game

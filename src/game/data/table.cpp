/*
 * Turns the text of a JSON table into complete rows, and a row into the members of a struct.
 * `fromText` parses the file and lets `addRows` spread defaults, groups and runs into one flat
 * list. Later `readRow` gives the struct's `describe` a `RowReader`, which looks up the cell for
 * each member it is shown. Bad structure throws for the whole table, while a bad cell is only
 * logged.
 */
#include "game/data/table.h"

#include "engine/assets/content.h"
#include "engine/base/enums.h"
#include "engine/base/log.h"

#include <algorithm>
#include <vector>

namespace game {
namespace {

/// Finds a row's cells for its columns, and keeps what went wrong.
class RowReader : public Fields {
public:
    explicit RowReader(const Json& row) : row_(row) {}

    std::vector<std::string> problems;

    // Has to run after `describe`, which fills `taken_`. Cells are compared by address, so the row
    // must stay in place and unchanged until then.
    void noteUnknownColumns() {
        if (taken_.size() == row_.size()) return;
        for (const auto& [name, cell] : row_.items())
            if (std::ranges::find(taken_, &cell) == taken_.end()) problems.push_back("there is no column " + name);
    }

protected:
    void visit(std::string_view name, void* value, const FieldType& type) override {
        for (const auto& [column, cell] : row_.items()) {
            if (!isSameName(column, name)) continue;
            // Noted before the read, so a cell that fails to read is reported once, and not as an
            // unknown column, too.
            taken_.push_back(&cell);
            try {
                if (!cell.is_null()) type.read(cell, value, context_);
            } catch (const std::exception& error) {
                problems.push_back(column + ": " + error.what());
            }
        }
    }

private:
    const Json& row_;
    NoFieldContext context_;
    std::vector<const Json*> taken_;
};

/// The cell of the n-th row of a run.
Json cellOfRun(const Json& cell, std::size_t row, std::size_t rows) {
    // In a run a list is dealt out, one element per row, so a column that holds lists itself needs
    // a list of lists: with 2 rows, [[1, 2], [3]] gives [1, 2] and then [3].
    if (cell.is_array()) {
        if (cell.size() != rows)
            throw ContentError(cell.dump() + " doesn't have one value for each of " + std::to_string(rows) + " rows");
        return cell[row];
    }
    if (!cell.is_string()) return cell;
    const std::string number = std::to_string(row + 1);
    // A cell that is nothing but "{}" becomes a number: the second row gets 2, not "2". In longer
    // text only the first "{}" is replaced, so "a{}_{}" gives "a2_{}".
    if (cell == "{}") return row + 1;
    std::string text = cell;
    if (const std::size_t place = text.find("{}"); place != std::string::npos) text.replace(place, 2, number);
    return text;
}

// An entry's own cells win over its group's, and those over the file's defaults, because each
// level passes its merged row down as the defaults of the next. Inherited cells are copied as they
// are: an inner run doesn't put its numbers into them.
void addRows(Json& rows, const Json& defaults, const Json& entry) {
    const bool isRun = entry.contains("repeat");
    const std::size_t count = isRun ? entry["repeat"].get<std::size_t>() : 1;
    for (std::size_t i = 0; i < count; ++i) {
        Json row = Json::object();
        for (const auto& [column, cell] : entry.items())
            if (column != "repeat" && column != "rows") row[column] = isRun ? cellOfRun(cell, i, count) : cell;
        for (const auto& [column, cell] : defaults.items())
            if (!row.contains(column)) row[column] = cell;
        if (const auto group = entry.find("rows"); group != entry.end())
            for (const Json& inner : *group) addRows(rows, row, inner);
        else
            rows.push_back(std::move(row));
    }
}

}  // namespace

Table Table::fromContent(std::string name) {
    const std::string text = Content::get().text("tables/" + name + ".json");
    return fromText(std::move(name), text);
}

Table Table::fromText(std::string name, std::string_view text) {
    try {
        const Json json = parseCommentedJson(text);
        const Json defaults = json.value("defaults", Json::object());
        Json rows = Json::array();
        for (const Json& entry : json.at("rows")) addRows(rows, defaults, entry);
        Table table(std::move(name), std::move(rows));
        table.isOurs_ = true;
        return table;
    } catch (const std::exception& error) {
        throw ContentError("Table " + name + ": " + error.what());
    }
}

void Table::readRow(const Json& json, const std::function<void(Fields&)>& describe) const {
    RowReader reader(json);
    describe(reader);
    if (isOurs_) reader.noteUnknownColumns();
    if (reader.problems.empty()) return;
    // The first cell names the row in the log; an empty row has none to read.
    const std::string row = json.empty() ? "" : json.begin()->dump();
    for (const std::string& problem : reader.problems) log::error("Table {}, row {}: {}", name_, row, problem);
}

}  // namespace game

/*
 * Reads the JSON tables under content/tables when a test first asks for one, and runs the game's
 * own table steps over them to give a filled data manager.
 */
#pragma once

#include "engine/base/log.h"
#include "game/data/table_steps.h"
#include "tests/engine/scene/world_fixture.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

/// The tables that designers write in content/tables.
class OurTables : public WorldTest {
protected:
    /// Every table of the game, complete.
    const std::vector<game::Table>& tables() {
        // Empty means not read yet. The vector is filled once and then left alone, so references
        // handed out stay good for the whole test.
        if (tables_.empty())
            for (const std::string& file : content.list("tables"))
                if (file.ends_with(".json"))
                    tables_.push_back(game::Table::fromContent(std::filesystem::path(file).stem().string()));
        return tables_;
    }
    const game::Table& table(const std::string& name) {
        // The name is the file's without its ending, and such a table must exist.
        return *std::ranges::find(tables(), name, [](const game::Table& one) { return one.name(); });
    }

    /// A data manager with every table.
    game::DataManager& filledData() {
        auto& data = root.add<game::DataManager>();
        for (const game::TableStep& step : game::tableSteps()) step.index(data, table(step.table));
        for (const game::RemoteTableStep& step : game::remoteTableSteps()) step.index(data, table(step.table));
        return data;
    }

private:
    std::vector<game::Table> tables_;
};

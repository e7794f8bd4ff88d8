#pragma once

#include "game/core/assets/named_asset.h"
#include "game/data/data_manager.h"
#include "game/data/table.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

/// Which table's rows go into which index, and by what rule.
struct TableStep {
    std::string table;
    std::function<void(DataManager&, const Table&)> index;
};

/// A table that comes with the remote configuration: `GameData[group][list]` holds its rows.
struct RemoteTableStep : TableStep {
    std::string group, list;
};

/// The tables that come with the game, in the order in which they are indexed.
const std::vector<TableStep>& tableSteps();
const std::vector<RemoteTableStep>& remoteTableSteps();

/// The remote configuration's `GameData`, put together from our own table files.
Json makeGameData();

/// What is fetched before the game starts, in this order: building sites, a face, rooms, operations, sounds.
std::vector<NamedAsset> assetsOfRows(const DataManager& data,
                                     const RowList<struct AudioABConfigurationData>& soundBanks);

}  // namespace game

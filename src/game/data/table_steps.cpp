/*
 * Puts together the lists of table steps, and gathers from indexed rows the assets to fetch. Both
 * step lists are built once, on the first call, and then shared by reference. `makeGameData` walks
 * the remote steps to load their tables by name, while `assetsOfRows` reads the maps of a
 * `DataManager`, which must be filled by then.
 */
#include "game/data/table_steps.h"

#include "game/core/game_log.h"
#include "game/data/rows/audio_tables.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/steps/table_rules.h"

#include <algorithm>
#include <set>

namespace game {
namespace {

template <class Step>
std::vector<Step> joined(std::initializer_list<std::vector<Step>> areas) {
    std::vector<Step> steps;
    for (const auto& area : areas) std::ranges::copy(area, std::back_inserter(steps));
    return steps;
}

}  // namespace

const std::vector<TableStep>& tableSteps() {
    // The joined list keeps the order of these areas and of the steps within each, so moving one
    // changes which tables are indexed before it.
    static const auto steps =
        joined({hospitalSteps(), storySteps(), surgerySteps(), playerSteps(), discoverySteps(), eventSteps()});
    return steps;
}

const std::vector<RemoteTableStep>& remoteTableSteps() {
    static const auto steps = joined({disasterSteps(), storeSteps(), rewardSteps(), skinSteps()});
    return steps;
}

Json makeGameData() {
    Json data;
    // Each step needs its own pair of group and list; a second step with the same pair would
    // replace the rows of the first.
    for (const RemoteTableStep& step : remoteTableSteps())
        data[step.group][step.list] = Table::fromContent(step.table).json();
    return data;
}

std::vector<NamedAsset> assetsOfRows(const DataManager& data, const RowList<AudioABConfigurationData>& soundBanks) {
    std::vector<NamedAsset> assets;
    std::set<std::string> known;
    const auto isInBundle = [](const std::string& bundle) { return bundle != "None"; };

    // `insert(...).second` is true only for a name not seen yet, so room types that share a
    // building site ask for it once.
    for (const auto& [type, row] : data.RoomsTypeDataMap)
        if (row->Onconstructionassetname != "missingAsset" && known.insert(row->Onconstructionassetname).second)
            assets.push_back({row->Onconstructionassetname, "None"});
    if (!data.StaffConfigurationDataMap.empty()) {
        const auto& first = *data.StaffConfigurationDataMap.begin()->second;
        assets.push_back({first.Staffcollectioniconname, first.Staffcollectioniconabpackage});
    }
    for (const auto& [type, row] : data.RoomsTypeDataMap)
        if (isInBundle(row->Assetbundlename)) assets.push_back({row->Assetname, row->Assetbundlename});

    // One asset brings its whole bundle.
    std::vector<NamedAsset> surgeryBundles;
    // From here the set holds bundle names instead of asset names. Without clearing it, a bundle
    // named like a building site would be skipped.
    known.clear();
    for (const auto& [id, row] : data.OperationsOpblocksDataMap)
        if (isInBundle(row->Assetbundlename) && known.insert(row->Assetbundlename).second)
            surgeryBundles.push_back({row->Assetname, row->Assetbundlename});
    GameLog::LogWarning("Amount of OpBlocks' AB to download: {}", surgeryBundles.size());
    assets.insert(assets.end(), surgeryBundles.begin(), surgeryBundles.end());

    for (const auto& row : soundBanks)
        if (isInBundle(row->Assetbundlename)) assets.push_back({row->Audioassetentry, row->Assetbundlename});
    return assets;
}

}  // namespace game

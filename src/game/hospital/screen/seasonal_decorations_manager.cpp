/*
 * Picks one season from the data tables, hangs its decorations on anchors in the scene and gives
 * chosen meshes a new material. Init builds a schedule from the rows, and the active season it
 * finds goes to OnStartSeasonalDecoration, which fills the manager's own anchors. That season
 * stays in _currentActiveEvent, from which the two checkFor methods later serve anchors handed in
 * by callers. Everything placed goes through place, everything painted through paint and
 * loadMaterial, and all of them build asset paths with pathOf, which depends on the season's
 * folder in _pathToAssets.
 */
#include "game/hospital/screen/seasonal_decorations_manager.h"

#include "engine/assets/asset.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/data/rows/skin_tables.h"

namespace game {
namespace {

const Registered<SeasonalDecorationsManager> registered;

constexpr const char* noCameraEffect = "NONE";

}  // namespace

// A season

SeasonalDecorationsManager::RuntimeEventStatus::RuntimeEventStatus(RowPtr<SeasonalDecorationsEntriesData> row,
                                                                   const std::string& changeOfDay)
    : CalendarPeriod(row->Eventstartdate, row->Eventenddate, changeOfDay), _row(std::move(row)) {}

const std::string& SeasonalDecorationsManager::RuntimeEventStatus::Id() const { return _row->Eventdecorationid; }

// The choice

void SeasonalDecorationsManager::MaterialChangeConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(MaterialChangeTargetIds, MeshToChange));
}

void SeasonalDecorationsManager::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_anchorForCameraVFX, _anchorForEnvironmentDecorations, _anchorForHospitalTileDecorations,
                            _anchorForRoofDecorations, _materialsChangeConfiguration));
}

// With an empty table this logs a warning and returns before the schedule or the current season is
// touched.
void SeasonalDecorationsManager::Init() {
    const auto& rows = DataManager::Instance()->SeasonalDecorationsDataMap;
    if (rows.empty())
        return GameLog::LogWarning(
            "There are no seasonal decorations in list. Unable to initialize SeasonalDecorationsManager");
    const std::string& changeOfDay =
        DataManager::Instance()->generalValue(GeneralDataEntriesId::ChangeDayTime).Stringvalue;
    // Entries of an earlier call go first, so the same ids can be added again.
    _seasonalDecorationsSchedule.Clear();
    for (const auto& [id, row] : rows)
        guarded("season " + id,
                [&] { _seasonalDecorationsSchedule.Add(id, std::make_shared<RuntimeEventStatus>(row, changeOfDay)); });
    // One season at most is dressed, even if the periods of several include today. When none is
    // active, nothing is placed or painted.
    if (const auto season = _seasonalDecorationsSchedule.Find([](const auto& one) { return one->IsActive(); }))
        OnStartSeasonalDecoration(season);
}

// The dress

void SeasonalDecorationsManager::OnStartSeasonalDecoration(const std::shared_ptr<RuntimeEventStatus>& status) {
    // Kept for the checkFor methods, which read the season's row again whenever a floor or a free
    // place asks.
    _currentActiveEvent = status;
    const SeasonalDecorationsEntriesData& season = *status->seasonalDecorationConfig();
    // Must be set before the first place or paint below, because pathOf puts it in front of asset
    // names.
    _pathToAssets = season.Pathtoresourceassets;
    // The camera effect is a single name rather than a list, so the table marks its absence with
    // the word NONE. Otherwise name and bundle are wrapped into lists of one element to fit place.
    // The other kinds of decoration need no such mark, since an empty list places nothing.
    if (season.Cameraeffectsnameassetname != noCameraEffect)
        place({season.Cameraeffectsnameassetname}, {season.Cameraeffectsassetbundle}, _anchorForCameraVFX);
    place(season.Environmentdecorationassetnames, season.Environmentdecorationassetbundles,
          _anchorForEnvironmentDecorations);
    place(season.Hospitaltiledecorationassetnames, season.Hospitaltiledecorationassetbundles,
          _anchorForHospitalTileDecorations);
    place(season.Roofdecorationassetnames, season.Roofdecorationassetbundles, _anchorForRoofDecorations);
    paint(season);
}

// Without a current season this does nothing, and the request isn't remembered: a floor that asks
// before Init has chosen a season stays bare unless it asks again.
void SeasonalDecorationsManager::checkForHospitalTileDecorations(SceneObject& anchorParent) {
    if (!_currentActiveEvent) return;
    const auto& season = _currentActiveEvent->seasonalDecorationConfig();
    place(season->Hospitaltiledecorationassetnames, season->Hospitaltiledecorationassetbundles, &anchorParent);
}

void SeasonalDecorationsManager::checkForDepartmentCoverDecoration(SceneObject& anchorParent) {
    if (!_currentActiveEvent) return;
    const auto& season = _currentActiveEvent->seasonalDecorationConfig();
    place(season->Departmentcoverdecorationassetname, season->Departmentcoverdecorationassetbundle, &anchorParent);
}

// Names and bundles are paired by index, and the shorter list sets the count: three names with two
// bundles start two loads, and the third name is ignored. An anchor that isn't set skips the whole
// group. Each asset gets a loader component of its own on this object, and the loads are started
// without waiting for one another.
void SeasonalDecorationsManager::place(const Names& names, const Names& bundles, const Ref<SceneObject>& parent) {
    if (!parent) return;
    for (std::size_t i = 0; i < std::min(names.size(), bundles.size()); ++i)
        start(object().add<AssetLoaderAsyncOperation>().InstantiateAssetAsync(parent, pathOf(names[i], bundles[i]),
                                                                              bundles[i]));
}

// Three parallel lists describe the changes: entry i names a material, its bundle and the mesh it
// is for. The shortest list limits the loop, so 3 materials, 3 bundles and 2 targets give 2
// changes.
void SeasonalDecorationsManager::paint(const SeasonalDecorationsEntriesData& season) {
    const std::size_t count = std::min({season.Materialchangesourceids.size(), season.Materialchangesourcebundle.size(),
                                        season.Materialchangetargetids.size()});
    for (std::size_t i = 0; i < count; ++i) {
        // Takes the first configured mesh with this id; a second entry with the same id would
        // never be painted.
        const auto target = std::ranges::find(_materialsChangeConfiguration, season.Materialchangetargetids[i],
                                              &MaterialChangeConfig::MaterialChangeTargetIds);
        // The table may name a target that this scene doesn't configure. Such an entry is passed
        // over and the rest still run.
        if (target == _materialsChangeConfiguration.end()) continue;
        start(loadMaterial(season.Materialchangesourceids[i], season.Materialchangesourcebundle[i],
                           target->MeshToChange));
    }
}

// Name and bundle are taken by value so that the coroutine owns them: it goes on after paint has
// returned, when references to the caller's strings might no longer hold.
Routine SeasonalDecorationsManager::loadMaterial(std::string name, std::string bundle, Ref<MeshRenderer> target) {
    std::shared_ptr<const MaterialAsset> loaded;
    co_await AssetLoaderAsyncOperation::LoadAsset(pathOf(name, bundle), bundle, loaded);
    // Both are tested after the wait, as the load may have brought nothing and the mesh may not be
    // there. In either case no material is set.
    if (loaded && target) target->setMaterial(loaded->material);
}

// An asset whose bundle is NULL_AB_NAME is addressed by the season's folder plus its name, any
// other by its name alone. No separator is inserted: folder "a/" and name "b" give "a/b", while
// folder "a" would give "ab".
std::string SeasonalDecorationsManager::pathOf(const std::string& name, const std::string& bundle) const {
    return bundle == AssetLoaderAsyncOperation::NULL_AB_NAME ? _pathToAssets + name : name;
}

}  // namespace game

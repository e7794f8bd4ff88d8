/*
 * Shows the building of an event's department at a given stage. Init looks up the stages for the
 * current event, and SetEvo then picks one and starts loading it, so Init must come first. A
 * fallback asset stands in where nothing is configured. The loading routine swaps the building and
 * marks the part as loaded, whether or not the asset was found.
 */
#include "game/events/grounds/event_department_asset_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/data/data_manager.h"
#include "game/data/rows/live_event_tables.h"
#include "game/events/mission_event_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<EventDepartmentAssetLogic> registered;

}  // namespace

void EventDepartmentAssetLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_assetContainer, _notDefinedAssetName, _notDefinedBundleId));
}

// Only finds the rows; nothing is shown until SetEvo. Missing rows are logged here and lead to the
// fallback there.
void EventDepartmentAssetLogic::Init(const std::string& departmentId) {
    _departmentId = departmentId;
    const auto event = MissionEventManager::Instance()->CurrentEvent();
    const std::string eventId = event ? event->status.Id : "";
    const auto departments = DataManager::Instance()->EventDepartmentsDataMap.get(eventId);
    _evoDataByDepartment = departments.get(departmentId);
    if (departments.empty())
        GameLog::LogError(
            "Unable to retrieve config for department with id [{}]. There is no departments data for eventId [{}]",
            departmentId, eventId);
    else if (_evoDataByDepartment.empty())
        GameLog::LogError(
            "Unable to retrieve config for department with id [{}]. There is no evo data for department and it [{}]",
            departmentId, eventId);
}

void EventDepartmentAssetLogic::SetEvo(int evoNumber) {
    if (_departmentId.empty() || _evoDataByDepartment.empty()) {
        _loading = start(load(_notDefinedAssetName, _notDefinedBundleId));
        return;
    }
    // Asking for the same stage again does nothing. The number is remembered even if the stage has
    // no asset, so that error isn't logged again for each repeated call.
    if (std::exchange(_selectedEvo, evoNumber) == evoNumber) return;
    const auto stage =
        std::ranges::find(_evoDataByDepartment, evoNumber, [](const auto& row) { return row->Evonumber; });
    if (stage == _evoDataByDepartment.end()) {
        // The building keeps what it shows, and the scene waits for nothing more.
        if (!_isLoaded && !_loading.isRunning()) _loading = start(load(_notDefinedAssetName, _notDefinedBundleId));
        return GameLog::LogError(
            "Unable to load asset for department evo. There is no asset for department [{}] and evo [{}]",
            _departmentId, evoNumber);
    }
    // An older stage that comes late must not replace this one.
    _loading.stop();
    // If stage 3 is asked for while stage 2 still loads, stage 2 is stopped and only 3 appears.
    _loading = start(load((*stage)->Assetname, (*stage)->Assetbundlename));
}

bool EventDepartmentAssetLogic::IsLoaded() const {
    const auto events = MissionEventManager::Instance();
    // Without a current event there is no building to wait for, so the scene isn't held up.
    return _isLoaded || !events || !events->CurrentEvent();
}

// The names are taken by value, because the routine goes on after its caller has returned.
Routine EventDepartmentAssetLogic::load(std::string assetName, std::string bundleName) {
    std::shared_ptr<const TemplateAsset> building;
    co_await AssetLoaderAsyncOperation::LoadAsset(assetName, bundleName, building);
    // The scene opens without a building rather than never.
    _isLoaded = true;
    if (!building) {
        GameLog::LogError("The target asset is null! AssetName: [{}], BundleId: [{}]", assetName, bundleName);
        co_return;
    }
    // The former building goes only once the new one is there, so no gap shows while loading, and
    // a failed load leaves it standing.
    for (const auto& former : _assetContainer->children()) former->destroy();
    World::get().instantiate(building->name, _assetContainer.get());
}

}  // namespace game

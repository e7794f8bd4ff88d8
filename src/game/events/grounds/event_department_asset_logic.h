#pragma once

#include "game/core/scenes/scene_part.h"
#include "game/data/index.h"

#include <string>

namespace game {

struct EventDepartmentDataEntriesData;

/// Puts up the building of a festival's department, a new one for each of its stages (`Evo`). The scene waits for the
/// first.
class EventDepartmentAssetLogic : public PartLoadedWithScene {
public:
    void describe(Fields& fields) override;

    void Init(const std::string& departmentId);
    /// Shows the building of a stage. A department that belongs to no festival has a stand-in.
    void SetEvo(int evoNumber);
    /// True also when there was nothing to load.
    bool IsLoaded() const override;

private:
    Routine load(std::string assetName, std::string bundleName);

    Ref<SceneObject> _assetContainer;
    std::string _notDefinedAssetName, _notDefinedBundleId;

    RowList<EventDepartmentDataEntriesData> _evoDataByDepartment;
    std::string _departmentId;
    int _selectedEvo = -1;
    bool _isLoaded = false;
    RoutineHandle _loading;
};

}  // namespace game

#pragma once

#include "game/core/scenes/scene_part.h"
#include "game/data/index.h"

#include <string>

namespace game {

struct EventDepartmentDataEntriesData;

/// Puts up the building of an event's department, a new one for each of its stages. Its scene waits for the first.
class EventDepartmentAssetLogic : public PartLoadedWithScene {
public:
    void describe(Fields& fields) override;

    void Init(const std::string& departmentId);
    /// Shows a stage. What belongs to no event has a stand-in.
    void SetEvo(int evoNumber);
    /// Also when there was nothing to load.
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

#pragma once

#include "game/core/connection/calendar_period.h"
#include "game/core/indexed_list.h"
#include "game/core/singleton.h"
#include "game/data/index.h"

#include <string>
#include <vector>

namespace engine {
class MeshRenderer;
}

namespace game {

struct SeasonalDecorationsEntriesData;

/// Dresses the hospital for the season whose dates include today. It is chosen when the hospital opens and stays until
/// the player leaves it.
///
/// The table SeasonalDecorationsEntries has the seasons: what fills the air, what stands around the house, on its roof,
/// on every floor and on free places, and which meshes of `_materialsChangeConfiguration` get another material.
class SeasonalDecorationsManager : public Singleton<SeasonalDecorationsManager> {
public:
    /// A season of the table.
    class RuntimeEventStatus : public CalendarPeriod {
    public:
        RuntimeEventStatus(RowPtr<SeasonalDecorationsEntriesData> row, const std::string& changeOfDay);

        const std::string& Id() const;
        const RowPtr<SeasonalDecorationsEntriesData>& seasonalDecorationConfig() const { return _row; }

    private:
        RowPtr<SeasonalDecorationsEntriesData> _row;
    };

    /// A mesh that seasons may paint, under the name that the table has for it.
    struct MaterialChangeConfig {
        std::string MaterialChangeTargetIds;
        Ref<MeshRenderer> MeshToChange;

        void describe(Fields& fields);
    };

    void describe(Fields& fields) override;
    /// To be called before the floors ask for their decorations.
    void Init();

    /// Puts the season's decorations on a floor, below the floor's own anchor.
    void checkForHospitalTileDecorations(SceneObject& anchorParent);
    /// Puts the season's decorations on a place on which the player can build.
    void checkForDepartmentCoverDecoration(SceneObject& anchorParent);
    /// The season that is shown isn't over yet.
    bool IsAnySeasonDecorationActive() const { return _currentActiveEvent && _currentActiveEvent->IsActive(); }

private:
    using Names = std::vector<std::string>;

    void OnStartSeasonalDecoration(const std::shared_ptr<RuntimeEventStatus>& status);
    void place(const Names& names, const Names& bundles, const Ref<SceneObject>& parent);
    void paint(const SeasonalDecorationsEntriesData& season);
    Routine loadMaterial(std::string name, std::string bundle, Ref<MeshRenderer> target);
    std::string pathOf(const std::string& name, const std::string& bundle) const;

    Ref<SceneObject> _anchorForCameraVFX, _anchorForEnvironmentDecorations, _anchorForHospitalTileDecorations,
        _anchorForRoofDecorations;
    std::vector<MaterialChangeConfig> _materialsChangeConfiguration;
    IndexedList<std::shared_ptr<RuntimeEventStatus>> _seasonalDecorationsSchedule;
    std::shared_ptr<RuntimeEventStatus> _currentActiveEvent;
    std::string _pathToAssets;
};

}  // namespace game

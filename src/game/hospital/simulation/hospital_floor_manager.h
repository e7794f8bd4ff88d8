#pragma once

#include "engine/scene/event.h"
#include "game/core/singleton.h"
#include "game/hospital/simulation/hospital_floor.h"

namespace game {

class DepartmentGridLogic;
class InputCamera;

/// Adds floors on top of the hospital: those of the profile at the start, later those that the player earns.
class HospitalFloorManager : public Singleton<HospitalFloorManager> {
public:
    /// Extra floors that the player has, and how many there can be.
    struct FloorAmountAndLimit {
        int Current = 0;
        int Max = 0;
        bool CanAddAnotherOne() const { return Current < Max; }
        void AddOneToCurrent() { ++Current; }
    };

    void describe(Fields& fields) override;

    void Initialize();
    /// Gives the player a floor that is yet to be built; false when there can't be one now. The caller saves it,
    /// together with what it was earned by.
    bool AddExpansionFloor(bool saveToProfile, bool onRuntime);
    /// Gives the player such a floor while the hospital isn't on the screen. It shows when the player returns.
    static void addFloorFromAfar();
    bool ExistsAFloorInConstruction(int wingIdx) const;
    static FloorAmountAndLimit GetFloorAmountAndLimit(int wingIdx);
    static bool CanWeConstructAnotherFloor(int wingIdx) { return GetFloorAmountAndLimit(wingIdx).CanAddAnotherOne(); }

    /// When this is raised, the indexes of all older places have moved on by one row.
    Event<> OnNewHospitalFloorAdded;

private:
    HospitalFloor& InstanceConstructionFloor(bool addDepartments, bool extendHospital);

    Ref<InputCamera> _hospitalCamera;
    /// The name of the template for a floor.
    std::string _floorTemplate = "HospitalFloor";
    Ref<SceneObject> _floorGrid, _roof;
    int _constructionSiblingIndex = 1;
    /// In metres.
    float _floorHeight = 3.5f;
    Ref<DepartmentGridLogic> _gridLogic;
};

}  // namespace game

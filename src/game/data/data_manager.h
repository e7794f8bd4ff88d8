#pragma once

#include "game/core/singleton.h"
#include "game/hospital/simulation/department_type.h"

#include <map>
#include <memory>
#include <string>

namespace game {

/// What a designer says about a type of department.
struct DepartmentDataEntriesData {
    DepartmentType departmenttype = DepartmentType::NONE;
    std::string namelocalizedkey;
};

/// The game's tables. For now there are none, so that every look-up finds nothing.
class DataManager : public Singleton<DataManager> {
public:
    std::map<DepartmentType, std::shared_ptr<DepartmentDataEntriesData>> RoomsTypeDataMap;
};

}  // namespace game

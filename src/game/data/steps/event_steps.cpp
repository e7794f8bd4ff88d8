#include "game/data/live_event_tables.h"
#include "game/data/narrative_tables.h"
#include "game/data/patient_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {
namespace {

void addEventDepartments(DataManager& data, const Table& table) {
    for (const auto& row : table.rows<EventDepartmentDataEntriesData>())
        data.EventDepartmentsDataMap.findOrAdd(row->Eventid).findOrAdd(row->Id).push_back(row);
}

/// The story of an event is told like the main story, and may tell a scene of it in another way.
void addEventNarratives(DataManager& data, const Table& table) {
    for (const auto& row : table.rows<EventNarrativeDataEntriesData>()) {
        const auto narrative = std::make_shared<NarrativeDataEntriesData>();
        static_cast<NarrativeRow&>(*narrative) = *row;
        data.NarrativeDataMap.set(row->Entryid, narrative);
    }
}

void addNames(DataManager& data, const Table& table) {
    std::vector<std::string> cats, dogs, owners;
    const auto addTo = [](std::vector<std::string>& names, const std::string& name) {
        if (!name.empty() && !isSameName(name, "NONE")) names.push_back(name);
    };
    for (const auto& row : table.rows<PatientsNamesPoolData>()) {
        addTo(cats, row->Catnames);
        addTo(dogs, row->Dognames);
        addTo(owners, row->Ownernames);
    }
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::CatNames, std::move(cats));
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::DogNames, std::move(dogs));
    data.PatientsNamesPoolDataMap.set(PatientsRandomNameType::OwnerNames, std::move(owners));
}

}  // namespace

std::vector<TableStep> eventSteps() {
    return {
        {"EventScheduleDataEntries", byKey(&DataManager::EventScheduleDataMap, &EventScheduleDataEntriesData::Id)},
        {"EventNarrativeDataEntries", addEventNarratives},
        {"EventRewardsByTierDataEntries",
         byEventAndKey(&DataManager::EventRewardsByTierDataMap, &EventRewardsByTierDataEntriesData::Id)},
        {"EventDepartmentDataEntries", addEventDepartments},
        {"EventMissionDataEntries",
         byEventAndKey(&DataManager::EventMissionDataMap, &EventMissionDataEntriesData::Entryid)},
        {"EventConditionDataEntries",
         byKey(&DataManager::EventMissionConditionDataMap, &EventConditionDataEntriesData::Entryid)},
        {"PatientsInfo", byKey(&DataManager::PatientsInfoDataMap, &PatientsInfoData::Entryid)},
        {"PatientsRandomConfig",
         byKey(&DataManager::PatientsRandomConfigDataMap, &PatientsRandomConfigData::PATIENTSCONFIGID)},
        {"PatientsNamesPool", addNames},
    };
}

}  // namespace game

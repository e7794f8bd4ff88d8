/*
 * Builds the description of a mission from a localised text, into which it puts the amount, the
 * thing that is counted and then the names of the hospital and the patient. The first overload
 * does the work. The others feed it from a mission's row, or with neutral values for a text that
 * has no goal.
 */
#include "game/missions/board/mission_description_helper.h"

#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/text/unicode.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/names.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/patient_tables.h"
#include "game/missions/statistic_manager.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/names_in_texts.h"
#include "game/profile/records/profile_staff_data.h"

namespace game {
namespace {

std::string patientName(const std::string& missionId) {
    const auto data = DataManager::Instance();
    const auto surgery = data->OperationsForMissionsDataMap.get(missionId);
    // A mission without a surgery, or with "none" as its patient in any spelling of capitals,
    // takes its patient from the secondary missions. If they know none either, the name is empty.
    if (!surgery || lowerCase(surgery->Patientid) == "none") {
        const auto patient = SecondaryMissionManager::Instance()->patientInfo(missionId);
        return patient ? patient->Petkey : "";
    }
    if (const auto patient = data->PatientsInfoDataMap.get(surgery->Patientid)) return patient->Petkey;
    // An id that leads to no patient is worth a warning; an empty id is passed over quietly.
    if (!surgery->Patientid.empty()) GameLog::LogWarning("The patientId={} is not configured", surgery->Patientid);
    return "";
}

/// What the mission counts, where its family names it.
std::string countedThing(ObjectiveFamily family, const std::string& id, int amount) {
    switch (family) {
        case ObjectiveFamily::Statistics: {
            const auto type =
                StatisticManager::getConsumableTypeForStatisticValue(Constants::ParseEnum<StatisticValues>(id));
            // `Max` stands for a statistic that counts no consumable, so there is nothing to name.
            return type == ConsumableType::Max ? "" : Constants::GetConsumableLocalizedNameByCategory(type, amount);
        }
        case ObjectiveFamily::CyclesPerDepartment:
            return Constants::GetDepartmentLocalizedNameByCategory(Constants::ParseEnum<DepartmentType>(id));
        case ObjectiveFamily::StaffInBreakRoom:
            return localised(
                ProfileStaffData::GetLocalizationKeyForStaffCategory(Constants::ParseEnum<StaffCategory>(id)));
        // Other families name nothing, so the second argument of their texts is empty.
        default: return "";
    }
}

}  // namespace

// For 5 cycles of a department, the text's first argument is the formatted 5 and its second the
// department's localised name.
std::string MissionDescriptionHelper::getDescriptionInfo(ObjectiveFamily objectiveFamily,
                                                         const std::string& objectiveId, int objectiveAmount,
                                                         const std::string& descriptionLocKey,
                                                         const std::string& missionId) {
    // The names come last: what players have written can't name an argument.
    const std::string text =
        formatText(localised(descriptionLocKey),
                   {formatAmount(objectiveAmount), countedThing(objectiveFamily, objectiveId, objectiveAmount)});
    return Constants::ParsePlayerHospitalAndPatientName(text, patientName(missionId));
}

std::string MissionDescriptionHelper::getDescriptionInfo(const MissionRow& mission,
                                                         const std::string& descriptionLocKey,
                                                         const std::string& missionId) {
    return getDescriptionInfo(mission.OBJECTIVEFAMILY, mission.Objectiveid, mission.Objectiveamount, descriptionLocKey,
                              missionId);
}

std::string MissionDescriptionHelper::getDescriptionInfo(const std::string& descriptionLocKey) {
    // `None` leads to the default case in `countedThing`, so such a text gets 1 as its amount and
    // an empty second argument.
    return getDescriptionInfo(ObjectiveFamily::None, "", 1, descriptionLocKey, "");
}

}  // namespace game

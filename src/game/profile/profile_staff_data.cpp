/*
 * Describes a staff member to `Fields`, with energy as fractions and its older whole-number keys
 * still understood.
 */
#include "game/profile/profile_staff_data.h"

#include "engine/scene/fields.h"

namespace game {

void ProfileStaffData::describe(Fields& fields) {
    // An `EnergyBase` of 80 becomes 80.0 in `EnergyBaseFloat`; the next two keys are converted
    // likewise.
    fields.older<int>("EnergyBase", [this](int energy) { EnergyBaseFloat = static_cast<float>(energy); });
    fields.older<int>("EnergyMaximum", [this](int energy) { EnergyMaximumFloat = static_cast<float>(energy); });
    fields.older<int>("EnergyCurrent", [this](int energy) { EnergyCurrentFloat = static_cast<float>(energy); });
    describeMembers(fields, MEMBERS(StaffID, StaffTypeID, Efficiency, Skill, Empathy, Dedication, EnergyBaseFloat,
                                    EnergyMaximumFloat, EnergyCurrentFloat, EnergyRegenerationStartTime));
}

}  // namespace game

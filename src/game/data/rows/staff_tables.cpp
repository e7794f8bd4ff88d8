/*
 * Lists the columns of staff, their energy and training, and the player's levels and ranks.
 * Training levels and training cards both carry STAFFRANK and TRAININGITEMTYPES, the pair by which
 * a card can be matched to the levels it counts towards.
 */
#include "game/data/rows/staff_tables.h"

#include "game/data/table.h"

namespace game {

// In the training rows, Pointsrequired adds up but Boostgiven doesn't: levels of 10 and 20 points
// take 30 in all, yet the second level's boost replaces the first.
TABLE_COLUMNS(StaffDataEntriesData, Stafftypeid, Namelocalizedkey, Photoassetname, Photoassetabpackage, STAFFCATEGORY,
              DEPARTMENTTYPE, Efficiency, STAFFRANK, Photoalmamaterassetname, Photorarityassetname, Skill, Empathy,
              Dedication, Energybase, Efficiencyiconassetname, Efficiencyiconabpackage, Staffcollectioniconname,
              Staffcollectioniconabpackage)
TABLE_COLUMNS(StaffEnergyEntriesData, Energyconfigurationid, Energyconfigurationamount)
TABLE_COLUMNS(StaffTrainingConfigEntriesData, Stafftrainingconfigid, STAFFRANK, TRAININGITEMTYPES, Level,
              Pointsrequired, Boostgiven)
TABLE_COLUMNS(TrainingCardEntriesData, Trainingcardid, TRAININGITEMTYPES, STAFFRANK, Amount, Imageasset, Imagebundle,
              Duplicateexclusive)
TABLE_COLUMNS(PlayerLevelEntriesData, Level, Levelreputationrequirement, Rewardtypes, Rewards, Refillstaff)
TABLE_COLUMNS(PlayerRankEntriesData, Rankid, Ranklevelrequirement, Ranknamekey, Rankassetpath, Rankbigassetpath)

}  // namespace game

/*
 * Names the table columns of boosts, achievements, rating settings and mission conditions. The
 * names must match the struct fields in the header, so renaming a field there means renaming it
 * here too.
 */
#include "game/data/rows/condition_tables.h"

#include "game/data/table.h"

namespace game {

TABLE_COLUMNS(GameBoostsDataEntriesData, Entryid, Name, Desc, Boosttypedesc, GAMEBOOSTTYPE, Timespan, Effectmultiplier,
              Boosttier)
TABLE_COLUMNS(AchievementEntriesData, Achievementid, Achievementname, Triggermission, Description, Googleplayid,
              Appleid)
TABLE_COLUMNS(RateUsEntriesData, RATEUSCONFIGURATIONID, Configvalue)
TABLE_COLUMNS(ConditionDataEntriesData, Entryid, Conditionfamily, Conditionid, Conditiondirection, Conditionamount,
              Missionidssucceed, Missionidsinprogress, Mainnarrativethread, Containerepisode)

}  // namespace game

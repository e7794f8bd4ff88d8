/*
 * Lists the columns of operations, their steps, the missions that use them, daily operations and
 * patients' pictures. Rows refer to one another by text ids, such as Patientid in a mission row,
 * and nothing here checks that the other row exists.
 */
#include "game/data/rows/operation_tables.h"

#include "game/data/table.h"

namespace game {

// Operationtypes is a plain string in this row, while the daily operations hold the enum
// OPERATIONTYPES: the names differ only in case, but the types don't mix.
TABLE_COLUMNS(OperationsMainDataEntriesData, Entryid, Description, Difficulty, Operationtypes, Opblocks,
              Entercameratype, Exitcameratype, Time, Brieftitle, Briefdescription, Briefimagepath,
              Briefimageassetbundle, Practicekind)
TABLE_COLUMNS(OperationsOpblocksDataEntriesData, Entryid, Description, Assetname, Assetbundlename, Partime,
              Startmessageid, Endmessageid, Specialmessages, Specialmessagesdescription, Qteid, Steptoshowqte)
TABLE_COLUMNS(OperationsForMissionDataEntriesData, Missionentryid, Description, Briefdescription, Opentriesid,
              Unlockedcontentimgpath, Unlockedcontentimgbundle, Unlockedcontentdesckey, Unlockedcontenttype, Patientid)
TABLE_COLUMNS(OperationsGrindingDataEntriesData, Entryid, Description, OPERATIONTYPES, Difficulty, Briefdescription,
              Opentriesid)
TABLE_COLUMNS(OperationsPatientsDataEntriesData, Entryid, Patientimagepath, Patientimageassetbundle)

}  // namespace game

/*
 * Lists the columns of patients, the settings and names that random patients draw on, and the pets
 * of the story's characters, which are keyed by character and pet.
 */
#include "game/data/rows/patient_tables.h"

#include "game/data/table.h"

namespace game {

TABLE_COLUMNS(PatientsInfoData, Entryid, Patientbriefimagepath, Patientbriefimageassetbundle, ANIMALTYPE, FURTYPE,
              Ownerkey, Petkey, Flavorkey, Isspecial, Age)
TABLE_COLUMNS(PatientsRandomConfigData, PATIENTSCONFIGID, Intvalue, Stringvalue, Floatvalue, Description)
TABLE_COLUMNS(PatientsNamesPoolData, Catnames, Dognames, Ownernames)
TABLE_COLUMNS(PetAssetsData, NARRATIVECHARACTERS, NARRATIVECHARACTERPET, Petposition, Petasset)

}  // namespace game

/*
 * Binds the story, hint and tutorial rows to their tables: each entry names a row type and its
 * fields, which gives that type the `describe` that the header declares. NarrativeDataEntriesData
 * builds on NarrativeRow, so its entry adds just the pet.
 */
#include "game/data/rows/narrative_tables.h"

#include "game/data/table.h"

namespace game {

// The names repeat the members letter for letter, down to NARRATIVEBACKGOUNDTYPE, so a field
// renamed in the header has to change here too.
TABLE_COLUMNS(NarrativeRow, Entryid, Screentext, NARRATIVECHARACTERS, NARRATIVECHARACTERMOOD, NARRATIVEBACKGOUNDTYPE,
              NARRATIVESCENEDIRECTION, AUDIOEVENTSTYPE)
TABLE_COLUMNS_WITH(NarrativeDataEntriesData, NarrativeRow, NARRATIVECHARACTERPET)
TABLE_COLUMNS(NarrativeCharactersAssetsData, NARRATIVECHARACTERS, Namelocalizedkey, Happymoodasset, Normalmoodasset,
              Sadmoodasset, Angrymoodasset, Surprisedmoodasset, Withpetmoodasset, Depressedmoodasset)
TABLE_COLUMNS(GodVoiceDataEntriesData, Entryid, Voicetext, Canbeclosed, GODVOICEPLACEFAMILY, Godvoiceplaceid,
              Godvoiceplacevalue, GODVOICEDIRECTION, Offset, Scale, FORCECLOSECONDITION, Nextvoiceonclose, Fastclose)
TABLE_COLUMNS(GodBoxDataData, GODBOXID, Missionrequriementid, Godboxpath, Godboxlocation, Godboxtextkey, Isflipped,
              Missionstatusrequired, Assetbundlename, Backgroundcolor, Isoverlay)
TABLE_COLUMNS(TutorialDataData, TUTORIALID, Tutorialpath, Tutorialtitlekey)
TABLE_COLUMNS(FTUEDataEntriesData, Stafftoassign, Deptroomtouse, Constructionremainingtime, Departmenttypename)

}  // namespace game

/*
 * Lists the columns of research topics, their nodes and the growth by tree level. A topic reaches
 * its tree through Rootnodeid and Endnodeids, and a node names its topic in Topicid.
 */
#include "game/data/rows/research_tables.h"

#include "game/data/table.h"

namespace game {

// Costs are whole numbers in a node but floats in TreeLevelScaleDataEntriesData, even where the
// names match, as with Currencycost.
TABLE_COLUMNS(ResearchTopicDataEntriesData, Entryid, Title, Iconname, Iconbundle, Playerlevelunlock,
              Departmenttypeunlock, Departmentlevelunlock, Rootnodeid, Endnodeids, Rewardtypes, Rewardamounts)
TABLE_COLUMNS(ResearchNodesDataEntriesData, Entryid, Title, Description, Nodedependencyid, Staff, Staffenergyrequired,
              Staffskillrequired, Staffskilllevelrequired, Currencycost, Resourceamountrequired, Reputationreward,
              Boostid, Nodebranchconfiguration, Topicid)
TABLE_COLUMNS(TreeLevelScaleDataEntriesData, Treelevel, Staffenergy, Staffskilllevel, Currencycost,
              Resourceamountrequired, Reputationreward, Gameboosttype, Gameboostpercent, Gameboosttime)

}  // namespace game

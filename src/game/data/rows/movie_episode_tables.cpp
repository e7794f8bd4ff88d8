/*
 * Lists the table columns of film episodes, snippets and episode rewards. Episodes and rewards
 * share the `Movieepisodeid` column.
 */
#include "game/data/rows/movie_episode_tables.h"

#include "game/data/table.h"

namespace game {

// Only episodes have columns for unlocking, by time and by pieces; snippets carry just their text,
// video file and duration.
TABLE_COLUMNS(MovieEpisodesDataEntriesData, Movieepisodeid, Description, Pathtovideo, Filenamebase, Filenameendsuffix,
              Timeuntilunlockedsecs, Episodetitlelockey, Episodepostertitlelockey, Episodeassetpath,
              Episodepiecesrequiredtounlock, Totaldurationseconds)
TABLE_COLUMNS(MovieEpisodeSnippetsDataEntriesData, Movieepisodesnippetid, Description, Pathtovideo, Filenamebase,
              Totaldurationseconds)
TABLE_COLUMNS(MovieEpisodesRewardsEntriesData, Rewardinstanceid, Movieepisodeid, Totalepisodepiecescollected)

}  // namespace game

/*
 * Lists how the tables of films, research and boosts are indexed, one row to a key.
 */
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {

// byKey takes the key type from both the index and the field, so the two must match exactly or the
// code does not compile. The rules add to an index without emptying it first: running one twice on
// a filled index would report each key as duplicated.
std::vector<TableStep> discoverySteps() {
    return {
        {"MovieEpisodesDataEntries",
         byKey(&DataManager::MovieEpisodesDataMap, &MovieEpisodesDataEntriesData::Movieepisodeid)},
        {"MovieEpisodeSnippetsDataEntries", byKey(&DataManager::MovieEpisodesSnippetsDataMap,
                                                  &MovieEpisodeSnippetsDataEntriesData::Movieepisodesnippetid)},
        {"MovieEpisodesRewardsEntries",
         byKey(&DataManager::MovieEpisodesRewardsDataMap, &MovieEpisodesRewardsEntriesData::Rewardinstanceid)},
        {"ResearchTopicDataEntries", byKey(&DataManager::ResearchTopicDataMap, &ResearchTopicDataEntriesData::Entryid)},
        {"ResearchNodesDataEntries", byKey(&DataManager::ResearchNodesDataMap, &ResearchNodesDataEntriesData::Entryid)},
        {"TreeLevelScaleDataEntries",
         byKey(&DataManager::TreeLevelScaleDataMap, &TreeLevelScaleDataEntriesData::Treelevel)},
        {"GameBoostsDataEntries", byKey(&DataManager::BoostsDataMap, &GameBoostsDataEntriesData::Entryid)},
    };
}

}  // namespace game

#pragma once

#include "game/core/game.h"

#include <string>

namespace engine {
class Fields;
}

namespace game {

/// A movie episode is one of Dr Quill's films, which the player collects reel by reel (piece by piece).
struct MovieEpisodesDataEntriesData {
    std::string Movieepisodeid;
    std::string Description;
    std::string Pathtovideo;
    std::string Filenamebase;
    std::string Filenameendsuffix;
    float Timeuntilunlockedsecs = 0;
    std::string Episodetitlelockey;
    std::string Episodepostertitlelockey;
    std::string Episodeassetpath;
    int Episodepiecesrequiredtounlock = 0;
    float Totaldurationseconds = 0;

    void describe(Fields& fields);
};

/// A snippet is a short film that ends a mission.
struct MovieEpisodeSnippetsDataEntriesData {
    std::string Movieepisodesnippetid;
    std::string Description;
    std::string Pathtovideo;
    std::string Filenamebase;
    float Totaldurationseconds = 0;

    void describe(Fields& fields);
};

/// What collecting the reels (pieces) of a film gives.
struct MovieEpisodesRewardsEntriesData {
    std::string Rewardinstanceid;
    std::string Movieepisodeid;
    int Totalepisodepiecescollected = 0;

    void describe(Fields& fields);
};

}  // namespace game

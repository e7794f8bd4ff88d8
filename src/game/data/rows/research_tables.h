#pragma once

#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A topic of research: a tree of questions (nodes) with a reward at its end.
struct ResearchTopicDataEntriesData {
    std::string Entryid;
    std::string Title;
    /// The picture that stands for the topic on every screen; without one, its card is plain.
    std::string Iconname;
    std::string Iconbundle;
    int Playerlevelunlock = 0;
    std::vector<std::string> Departmenttypeunlock;
    std::vector<int> Departmentlevelunlock;
    std::string Rootnodeid;
    std::vector<std::string> Endnodeids;
    std::vector<std::string> Rewardtypes;
    std::vector<std::string> Rewardamounts;

    void describe(Fields& fields);
};

/// A node is one question of a research topic: who and what it takes, and what it gives.
struct ResearchNodesDataEntriesData {
    std::string Entryid;
    std::string Title;
    std::string Description;
    std::vector<std::string> Nodedependencyid;
    std::vector<std::string> Staff;
    std::vector<int> Staffenergyrequired;
    std::vector<std::string> Staffskillrequired;
    std::vector<int> Staffskilllevelrequired;
    int Currencycost = 0;
    std::vector<int> Resourceamountrequired;
    int Reputationreward = 0;
    std::string Boostid;
    std::vector<std::string> Nodebranchconfiguration;
    std::string Topicid;

    void describe(Fields& fields);
};

/// How a topic grows each time it is researched again.
struct TreeLevelScaleDataEntriesData {
    int Treelevel = 0;
    float Staffenergy = 0;
    std::vector<float> Staffskilllevel;
    float Currencycost = 0;
    std::vector<float> Resourceamountrequired;
    float Reputationreward = 0;
    std::vector<std::string> Gameboosttype;
    std::vector<float> Gameboostpercent;
    std::vector<float> Gameboosttime;

    void describe(Fields& fields);
};

}  // namespace game

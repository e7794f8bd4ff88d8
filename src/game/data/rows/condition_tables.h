#pragma once

#include "game/core/game.h"
#include "game/data/types/game_boost_type.h"
#include "game/data/types/rate_us_configuration_id.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A boost (`GameBoost`): help for the whole hospital, which research gives for a while.
struct GameBoostsDataEntriesData {
    std::string Entryid;
    std::string Name;
    std::string Desc;
    std::string Boosttypedesc;
    GameBoostType GAMEBOOSTTYPE{};
    /// Minutes that the boost lasts.
    float Timespan = 0;
    float Effectmultiplier = 0;
    int Boosttier = 0;

    void describe(Fields& fields);
};

/// An achievement, earned with a mission.
struct AchievementEntriesData {
    std::string Achievementid;
    std::string Achievementname;
    std::string Triggermission;
    std::string Description;
    std::string Googleplayid;
    std::string Appleid;

    void describe(Fields& fields);
};

/// What must be reached before the game asks for a rating.
struct RateUsEntriesData {
    RateUsConfigurationId RATEUSCONFIGURATIONID{};
    std::string Configvalue;

    void describe(Fields& fields);
};

/// What must hold before a mission starts. Lists pair by index.
struct ConditionDataEntriesData {
    std::string Entryid;
    std::vector<std::string> Conditionfamily;
    std::vector<std::string> Conditionid;
    std::vector<std::string> Conditiondirection;
    std::vector<int> Conditionamount;
    std::vector<std::string> Missionidssucceed;
    std::vector<std::string> Missionidsinprogress;
    int Mainnarrativethread = 0;
    int Containerepisode = 0;

    void describe(Fields& fields);
};

}  // namespace game

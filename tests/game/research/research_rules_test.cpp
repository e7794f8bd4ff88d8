/*
 * Plays research through its managers, once with the game's own tables and once with a small
 * made-up tree. A question is begun with ask, while answer lets its time pass, claims it and
 * updates the tree, which opens what depends on it. Both fixtures share the Research base, whose
 * load can be called again within a test to start the managers over the same saved profile.
 * Topics, nodes and the profile are therefore compared before and after such a start.
 */
#include "game/boosts/game_boosts_manager.h"
#include "game/boosts/research_tree_level_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/research_tables.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/leveled_research_node.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_rewards.h"
#include "game/research/research_topic_manager.h"
#include "game/services/used_staff_manager.h"
#include "tests/game/data/our_tables.h"
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using enum ResearchNodeStates;
using testing::ElementsAre;

namespace {

/// Research without screens and payments. Whoever plays has everything that topics ask for.
class Research {
protected:
    // The managers belong to the root object, and the references stay valid as long as it does. A
    // fixture must therefore name the base that holds root before this one, since bases are built
    // in the order of their declaration.
    explicit Research(SceneObject& root)
        : topics(root.add<ResearchTopicManager>()),
          nodes(root.add<ResearchNodeManager>()),
          levels(root.add<ResearchTreeLevelManager>()),
          boosts(root.add<GameBoostsManager>()) {
        root.add<MissionManager>();
        root.add<SceneTransitionManager>();
    }
    // Needs the profile manager, filled tables and a set clock, so a derived constructor calls it
    // last. Level 99 and a lab of level 9 meet what the topics ask for; tests that need a closed
    // topic lower the lab afterwards.
    void begin() {
        saved().PlayerRankAndLevel->Level = 99;
        const auto lab = std::make_shared<ProfileDepartmentData>(0, 101, DepartmentType::RESEARCH_DEPT);
        lab->Level = 9;
        saved().DepartmentsOwned = {lab};
        load();
    }
    /// As the game starts.
    void load() {
        // Nodes are started after the topics they belong to, and OnPostInitialization comes once
        // all four managers have their data. The saved profile is left as it is, which makes a
        // second call a restart.
        boosts.startBoostsData();
        topics.StartResearchData();
        nodes.StartResearchData();
        levels.StartResearchData();
        topics.OnPostInitialization();
    }
    static LocalProfileData& saved() { return *ProfileManager::Instance()->LocalProfileData; }
    const ResearchNodeManager::NodePtr node(const std::string& id) const { return nodes.ResearchNodeStatus.get(id); }
    // Gives the ids in the order of ResearchNodeStatus, on which the comparisons with ElementsAre
    // rely. Nodes without a topic are passed over.
    std::vector<std::string> in(ResearchNodeStates state, const std::string& topic) const {
        std::vector<std::string> found;
        for (const auto& [id, each] : nodes.ResearchNodeStatus)
            if (each->topic && each->topic->id == topic && each->researchNodeState == state) found.push_back(id);
        return found;
    }
    // Moves the server's time, not that of the device. A negative span turns it back.
    void later(TimeSpan time) {
        const auto clocks = TimeManager::Instance();
        clocks->setTimeFromServer(clocks->CurrentTime() + time);
    }
    void ask(const std::string& id, const std::vector<int>& staff = {-1, -1, -1}) { nodes.begin(id, staff); }
    void answer(const std::string& id) {
        // One minute more than the question takes, so that it is surely over. The time has to pass
        // before the check, and the check has to come before the claim, which needs a question
        // that waits for its prize. The update at the end opens the questions that follow.
        later(TimeSpan::fromMinutes(LeveledResearchNode(id).GameBoostTime() + 1));
        nodes.CheckResearchCompletion();
        EXPECT_TRUE(nodes.ClaimResearchNode(nodes.ProcessingResearch().get(id))) << id;
        nodes.UpdateTreeByTopicId(node(id)->topic->id, false);
    }
    void finish(const std::string& id) {
        ask(id);
        answer(id);
    }

    ResearchTopicManager& topics;
    ResearchNodeManager& nodes;
    ResearchTreeLevelManager& levels;
    GameBoostsManager& boosts;
};

class OurResearch : public OurTables, protected Research {
protected:
    OurResearch() : Research(root) {
        filledData();
        root.add<TimeManager>().setTimeFromServer(DateTime::onDay(2024, 5, 1));
        root.add<ProfileManager>();
        begin();
    }
    /// Answers every question of a topic. Wherever several are open, `choices` says which comes next, and is led on to
    /// the next order; false after the last one.
    bool playThrough(const std::string& topic, std::vector<std::size_t>& choices) {
        std::vector<std::size_t> options;
        for (auto open = in(InList, topic); !open.empty(); open = in(InList, topic)) {
            const std::size_t step = options.size();
            // Steps beyond the given choices take the first open question.
            if (choices.size() == step) choices.push_back(0);
            options.push_back(open.size());
            finish(open.at(choices[step]));
        }
        while (!choices.empty() && choices.back() + 1 == options[choices.size() - 1]) choices.pop_back();
        if (choices.empty()) return false;
        ++choices.back();
        return true;
    }
};

TEST_F(OurResearch, EveryTopicCanBeFinishedInEveryOrder) {
    for (const auto& [id, topic] : topics.ResearchTopicStatus) {
        std::vector<std::size_t> choices;
        // The checks also run for the last order, because isLeft is looked at only after them.
        for (bool isLeft = true; isLeft;) {
            const int level = topic->treeLevel;
            isLeft = playThrough(id, choices);
            EXPECT_TRUE(topics.AreAllEndNodesCompleted(id)) << id;
            const auto [done, all] = topics.GetTreeAbsoluteCompletion(id);
            EXPECT_EQ(done, all) << id;
            EXPECT_EQ(topics.GetTreeCompletionPercentage(id), 100) << id;
            for (const std::string& end : topic->researchTopicData->Endnodeids)
                EXPECT_TRUE(ResearchRewards::canClaim(*node(end))) << end;
            // Starts the next round: the level goes up by one and only the root is open again, so
            // the choices meet the same questions as before.
            topics.LevelUpTree(id);
            EXPECT_EQ(topic->treeLevel, level + 1);
            EXPECT_THAT(in(InList, id), ElementsAre(topic->researchTopicData->Rootnodeid));
        }
    }
}

class ResearchRules : public ProfileTest, protected Research {
protected:
    ResearchRules() : Research(root) {
        fill("GameBoostsDataEntries", R"([{"entryid": "B1", "timespan": 10}, {"entryid": "B2", "timespan": 10},
            {"entryid": "B3", "timespan": 10}, {"entryid": "B4", "timespan": 10}, {"entryid": "B5", "timespan": 10}])");
        // The topic needs the lab at level 2. Its ends are nodes, not boosts: the names B1 to B3
        // occur in both tables, and the node B1 has the boost B3.
        fill("ResearchTopicDataEntries", R"([{"entryid": "T", "rootnodeid": "R", "endnodeids": ["A", "B3"],
            "departmenttypeunlock": ["15"], "departmentlevelunlock": [2]}])");
        // A way of one question, and one of three
        fill("ResearchNodesDataEntries", R"([
            {"entryid": "R", "topicid": "T", "boostid": "B1", "nodedependencyid": ["NONE"], "currencycost": 1000},
            {"entryid": "A", "topicid": "T", "boostid": "B2", "nodedependencyid": ["R"]},
            {"entryid": "B1", "topicid": "T", "boostid": "B3", "nodedependencyid": ["R"]},
            {"entryid": "B2", "topicid": "T", "boostid": "B4", "nodedependencyid": ["B1"]},
            {"entryid": "B3", "topicid": "T", "boostid": "B5", "nodedependencyid": ["B2"]}])");
        fill("GeneralData", R"([{"generaldataentriesid": "EnableTreeLevelUp", "stringvalue": "True"},
                                {"generaldataentriesid": "EnableResearchReplayability", "stringvalue": "True"}])");
        fill("TreeLevelScaleDataEntries",
             R"([{"treelevel": 1, "currencycost": 0}, {"treelevel": 2, "currencycost": 0.5},
            {"treelevel": 3, "currencycost": 1}, {"treelevel": 9999, "currencycost": 0.25},
            {"treelevel": 10000, "currencycost": 5000.9}])");
        begin();
    }
};

TEST_F(ResearchRules, CostsGrowWithEachLevel) {
    // The scale is added to the base cost of 1000: level 2 gives 1000 × 1.5. Beyond level 3 each
    // level adds 0.25, so level 5 costs 1000 × (1 + 1 + 2 × 0.25) = 2500. Level 20 would come to
    // 6250 but is held at 5000.9, of which the whole part counts.
    for (const auto& [level, cost] : std::map<int, int>{{1, 1000}, {2, 1500}, {3, 2000}, {5, 2500}, {20, 5000}}) {
        topics.ResearchTopicStatus.get("T")->treeLevel = level;
        EXPECT_EQ(LeveledResearchNode("R").CurrencyCost(), cost) << level;
    }
}

TEST_F(ResearchRules, ProgressIsThatOfTheChosenWay) {
    // The longest way is R, B1, B2, B3. With R and A done the short way is complete, 2 of 2. Once
    // B1 is answered as well both ways count, and 3 of 5 questions make 60.
    EXPECT_EQ(topics.GetActiveMaxPathLength("T"), 4);
    EXPECT_EQ(topics.GetTreeCompletionPercentage("T"), 0);
    finish("R");
    finish("A");
    EXPECT_EQ(topics.GetTreeCompletionPercentage("T"), 100);
    finish("B1");
    EXPECT_EQ(topics.GetTreeCompletionPercentage("T"), 60);
    // Missions measure it while the game starts.
    topics.StartResearchData();
    nodes.StartResearchData();
    EXPECT_EQ(topics.GetTreeCompletionPercentage("T"), 60);
}

TEST_F(ResearchRules, QuestionsOpenAsSoonAsTheLabIsBuilt) {
    // Takes the lab out of the profile and keeps it, so that the same one can be put back without
    // another load.
    const auto lab = std::exchange(saved().DepartmentsOwned, {});
    load();
    EXPECT_THAT(in(InList, "T"), ElementsAre());
    saved().DepartmentsOwned = lab;
    topics.UpdateAllTopicStatesByUnlockStatus();
    EXPECT_THAT(in(InList, "T"), ElementsAre("R"));
}

TEST_F(ResearchRules, WhatIsPaidForStaysWhateverCloses) {
    finish("R");
    ask("A", {7, -1, -1});
    // One level below what the topic needs. It closes, but what is completed stays so, and the
    // running question can still be answered and claimed.
    saved().DepartmentsOwned.front()->Level = 1;
    topics.UpdateStatusForAllResearchTreeNodes();
    EXPECT_FALSE(topics.IsAnyTopicAvailable());
    EXPECT_EQ(node("R")->researchNodeState, Completed);
    answer("A");
    EXPECT_EQ(node("A")->researchNodeState, Completed);

    saved().DepartmentsOwned.front()->Level = 2;
    topics.UpdateStatusForAllResearchTreeNodes();
    ask("B1");
    // The new round begins while B1 is still running. A goes back to Dormant, but B1 counts for
    // the new round once it is answered, so B2 is open next to the root.
    topics.LevelUpTree("T");
    EXPECT_EQ(node("A")->researchNodeState, Dormant);
    answer("B1");
    EXPECT_THAT(in(InList, "T"), ElementsAre("R", "B2"));
}

TEST_F(ResearchRules, TheFirstWayCanCloseTheOthers) {
    finish("R");
    topics.LockByPathEnabled = true;
    // Beginning A is enough to lock the other way; it need not be answered. Without the switch an
    // update opens B1 again, since R is completed, while B2 and B3 wait for the question before
    // them.
    ask("A");
    EXPECT_THAT(in(LockedByPath, "T"), ElementsAre("B1", "B2", "B3"));
    topics.LockByPathEnabled = false;
    nodes.UpdateTreeByTopicId("T", false);
    EXPECT_THAT(in(InList, "T"), ElementsAre("B1"));
    EXPECT_THAT(in(Dormant, "T"), ElementsAre("B2", "B3"));
}

TEST_F(ResearchRules, GoesOnWhileTheGameIsClosed) {
    auto& team = UsedStaffManager::Instance();
    ask("R", {7, -1, -1});
    // The staff manager is not started by load, so the assignment is taken away by hand.
    // Afterwards it can only come from the saved question.
    team.Remove(7, StaffAssignationType::ResearchNode);
    // A question that a later version no longer has
    const auto unknown = std::make_shared<ProfileResearchNodeData>();
    unknown->nodeState = Processing;
    saved().saveResearchNodeProfileData("gone", unknown);
    // The clock is set back: time begins anew, and is not over at once.
    later(TimeSpan::fromMinutes(-600));
    load();
    EXPECT_EQ(node("R")->researchNodeState, Processing);
    EXPECT_TRUE(nodes.IsStaffAssignedToResearch(7));
    team.Remove(7, StaffAssignationType::ResearchNode);

    later(TimeSpan::fromMinutes(11));
    load();
    EXPECT_EQ(node("R")->researchNodeState, CompletedWaitPrize);
    EXPECT_EQ(nodes.GetFirstRunningOrWaitingForClaimResearchNode()->id, "R");
    EXPECT_TRUE(nodes.ClaimResearchNode(nodes.ProcessingResearch().get("R")));
    // A prize is given once; a second claim is refused. The member is free again, no boost is left
    // in the profile, and the unknown question stays saved although no table names it.
    EXPECT_FALSE(nodes.ClaimResearchNode(nodes.ProcessingResearch().get("R")));
    EXPECT_FALSE(nodes.IsStaffAssignedToResearch(7));
    EXPECT_TRUE(saved().ProfileGameBoostsStatus.empty());
    EXPECT_TRUE(saved().ListResearchNodes.contains("gone"));
}

}  // namespace

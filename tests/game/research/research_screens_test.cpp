/*
 * Opens the research tree in a running hospital and checks that its cards follow what the managers
 * do. A test sets a switch and starts the managers again with beginWith, answers questions with
 * finish, and opens the tree with openTree. Then it looks at the layers of single cards, found by
 * the names of their objects.
 */
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "game/data/rows/general_tables.h"
#include "game/research/leveled_research_node.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/research/research_tree_item.h"
#include "game/ui/models/research_window_models.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;

namespace {

/// The tree of "Sweet dreams", which forks behind its first question, with the tables' switches set otherwise.
struct ResearchScreensTest : PlayerFolder, OpenHospital {
    // The folder is the first base because the hospital is opened with its path.
    ResearchScreensTest() : OpenHospital(data.path()) {
        give(203, DepartmentType::RESEARCH_DEPT);
        profile().PlayerRankAndLevel->Level = 9;
    }

    static ResearchTopicManager& topics() { return *ResearchTopicManager::Instance(); }
    static ResearchNodeManager& nodes() { return *ResearchNodeManager::Instance(); }
    static void beginWith(GeneralDataEntriesId option, const std::string& value) {
        auto& switches = DataManager::Instance()->GeneralDataMap;
        // Rows are shared and constant, so a changed copy takes the place of the old one. The
        // managers start again afterwards so that they work with the new value.
        auto row = *switches.get(option);
        row.Stringvalue = value;
        switches.set(option, std::make_shared<const decltype(row)>(row));
        topics().StartResearchData();
        nodes().StartResearchData();
        topics().OnPostInitialization();
    }
    static void finish(const std::string& id) {
        nodes().begin(id, {-1, -1, -1});
        // The question's time is in minutes and pass counts seconds; one second more makes sure
        // that it is over.
        pass(LeveledResearchNode(id).GameBoostTime() * 60 + 1);
        nodes().CheckResearchCompletion();
        ASSERT_TRUE(nodes().ClaimResearchNode(nodes().ProcessingResearch().get(id))) << id;
        nodes().UpdateTreeByTopicId("009", false);
    }
    void openTree() {
        topics().start(topics().OpenResearchTreeSceneByTopicId("009"));
        rest();
    }
    static ResearchTreeItem& card(const std::string& name) {
        // Looks through all components of the world. A missing card throws with its name, so
        // callers never have to check for null.
        ResearchTreeItem* found = nullptr;
        engine::World::get().forEachComponent([&](engine::Component& each) {
            auto* item = dynamic_cast<ResearchTreeItem*>(&each);
            if (item && item->object().name == name) found = item;
        });
        if (!found) throw std::runtime_error("the tree has no card " + name);
        return *found;
    }
    // A layer counts as shown as soon as its own alpha is above 0.
    static bool shows(const std::string& name, const std::string& layer) {
        return card(name).object().find(layer)->require<engine::CanvasGroup>().alpha() > 0;
    }
    static bool isGrey(const std::string& name) {
        return card(name).object().find("Card")->require<engine::Image>().grayscale() > 0;
    }
};

TEST_F(ResearchScreensTest, TheOpenTreeFollowsAStartThatIsBookedLate) {
    beginWith(GeneralDataEntriesId::EnableTreeLockByPath, "True");
    finish("009.001");
    openTree();
    ASSERT_TRUE(shows("009.002", "Mark/InList"));
    ASSERT_FALSE(isGrey("009.004"));

    // The tree is already open, so it has to notice the start by itself. Once it is settled the
    // mark of the open question goes, and 009.004 on the other way turns grey.
    nodes().begin("009.002", {-1, -1, -1});
    settle();
    EXPECT_FALSE(shows("009.002", "Mark/InList"));
    EXPECT_TRUE(isGrey("009.004"));
}

TEST_F(ResearchScreensTest, WithoutLevelsTheLastRewardEndsTheRoundAndTheTreeRemembersIt) {
    beginWith(GeneralDataEntriesId::EnableTreeLevelUp, "False");
    for (const char* id : {"009.001", "009.002", "009.003", "009.004", "009.005"}) finish(id);
    const auto flow = SceneTransitionManager::Instance();
    openTree();
    // The first of the two rewards closes its own way and leaves the player in the tree, because
    // the one at 009.005 is still to be had.
    card("009.003_price").OnClick();
    rest();
    EXPECT_FALSE(shows("009.003", "Ways/Right"));
    EXPECT_TRUE(shows("009.005", "Ways/Right"));
    EXPECT_EQ(flow->GetLastSceneIndexOnScreen(), SceneIndexEnum::MedicalResearchTreeScene);

    card("009.005_price").OnClick();
    // The last reward leads back to the list of topics, which takes a second rest. Opened again,
    // the tree shows the question as locked and found.
    rest();
    rest();
    EXPECT_EQ(flow->GetLastSceneIndexOnScreen(), SceneIndexEnum::MedicalResearchScene);
    openTree();
    EXPECT_TRUE(shows("009.005", "Mark/Locked"));
    EXPECT_TRUE(shows("009.005", "Card/Found"));
}

}  // namespace

/*
 * Checks when the guide may explain a control. The answer depends on a table row that want()
 * writes, on the mission states in listed and completed, on the lesson given to teach(), and on
 * what the profile has marked as seen. The callbacks that teach() hands over read the fixture's
 * fields whenever the guide asks, so a test changes the answer by assigning to a field, without
 * teaching again.
 */
#include "game/data/types/mission_types.h"
#include "game/ui/god_box_manager.h"
#include "tests/game/profile/profile_fixture.h"

using namespace game;

namespace {

/// The guide, with missions that a test makes up.
class GuideTest : public ProfileTest {
protected:
    GuideTest() { teach({}); }

    void teach(GuideLesson lesson) {
        guide.teach({{GodBoxID::StaffAddButton, std::move(lesson)}},
                    {.stateOfListed = [this](const std::string& id) -> std::optional<std::string> {
                         // Not listed and listed with an empty state are different answers: "Task"
                         // has an empty state and meets "Any", while "Other" is absent, gives
                         // nullopt and doesn't.
                         const auto found = listed.find(id);
                         return found == listed.end() ? std::nullopt : std::optional(found->second);
                     },
                     .isCompleted = [this](const std::string& id) { return completed == id; }});
    }
    /// An explanation that wants these missions, in these states.
    void want(const std::string& missions, const std::string& states) {
        // Emptied first, so that the row below is the only explanation in the table.
        data.GodboxDataMap.clear();
        fill("GodBoxData", R"([{"godboxid": "StaffAddButton", "godboxpath": "None", "godboxlocation": 0,
            "godboxtextkey": "NONE", "assetbundlename": "None", "backgroundcolor": "", "isflipped": false,
            "isoverlay": false, "missionrequriementid": )" +
                               missions + R"(, "missionstatusrequired": )" + states + "}]");
    }
    static bool canShow(const std::string& entryMission = "") {
        return GodBoxManager::CanExecuteGodBox(GodBoxID::StaffAddButton, entryMission);
    }

    GodBoxManager& guide = root.add<GodBoxManager>();
    std::map<std::string, std::string> listed;
    std::string completed;
};

TEST_F(GuideTest, ExplainsWhatTheMissionsOfThePlayerNeed) {
    listed = {{"Rest", "InList"}, {"Care", "Processing"}, {"Task", ""}};
    // States belong to missions by position, and one fitting pair is enough: of "Other" and "Rest"
    // with "Any" and "InList", only the second fits. An entry mission narrows this, as a row for
    // "Rest" doesn't show for "Care", but a row for "None" does.
    const struct {
        const char *missions, *states, *entryMission;
        bool shows;
    } cases[] = {
        {"[]", "[]", "", false},
        {R"(["Rest"])", R"(["InList"])", "", true},
        {R"(["Rest"])", R"(["Completed"])", "", false},
        {R"(["Rest"])", R"([""])", "", true},
        {R"(["Care"])", R"(["Processing"])", "", true},
        {R"(["Task"])", R"(["Any"])", "", true},
        {R"(["Other"])", R"(["Any"])", "", false},
        {R"(["Other", "Rest"])", R"(["Any", "InList"])", "", true},
        {R"(["Rest"])", R"(["InList"])", "Rest", true},
        {R"(["Rest"])", R"(["InList"])", "Care", false},
        {R"(["None"])", R"(["Any"])", "Care", true},
        {R"(["Other"])", R"(["NONE"])", "", true},
    };
    for (const auto& each : cases) {
        want(each.missions, each.states);
        EXPECT_EQ(canShow(each.entryMission), each.shows) << each.missions << each.states << each.entryMission;
    }
}

TEST_F(GuideTest, ExplainsNothingThatThePlayerKnows) {
    listed = {{"Rest", "InList"}};
    want(R"(["Rest", "Earlier"])", R"(["InList", "Any"])");
    EXPECT_TRUE(canShow());
    // "Rest" still fits, yet one completed mission among those wanted silences the row.
    completed = "Earlier";
    EXPECT_FALSE(canShow());
    completed = "";

    // Both lambdas capture by reference, so flipping a flag counts at once. With "Rest" fitting,
    // the row shows though isDue is false; once it wants "None", isDue decides.
    bool isLearnt = true, isDue = false;
    teach({.isLearnt = [&] { return isLearnt; }, .isDue = [&] { return isDue; }});
    EXPECT_FALSE(canShow());
    isLearnt = false;
    EXPECT_TRUE(canShow());
    want(R"(["None"])", R"(["Any"])");
    EXPECT_FALSE(canShow());
    isDue = true;
    EXPECT_TRUE(canShow());

    // The lesson would still allow the explanation here, so the refusal comes from the saved mark.
    profile.SaveGodBoxSeenData(GodBoxID::StaffAddButton);
    EXPECT_FALSE(canShow());
    EXPECT_FALSE(GodBoxManager::RequestGodBoxDisplay(GodBoxID::StaffAddButton));
    // A button goes on to no other explanation when one is left out of the table.
    EXPECT_TRUE(GodBoxManager::RequestGodBoxDisplay(GodBoxID::PerkScreen));
}

}  // namespace

/*
 * Checks the helpers shared across the game: durations as text, enum names and flags, names built
 * for the backend, geometry of segments, seals over texts, and names put into texts. Most are
 * plain functions tested by value. The enum test also reads the log, since a failed parse reports
 * there and returns the enum's none value. The last test needs a ProfileManager with a profile,
 * from which the names are taken.
 */
#include "game/core/conventions/durations.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/conventions/lines.h"
#include "game/core/conventions/seals.h"
#include "game/profile/names_in_texts.h"

#include "engine/assets/content.h"
#include "engine/base/log.h"
#include "engine/text/localisation.h"
#include "game/core/extensions.h"
#include "game/data/naming.h"
#include "game/profile/profile_manager.h"
#include "game/research/node_branch_configuration.h"
#include "tests/content_folder.h"
#include "tests/engine/scene/world_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

TimeSpan span(int days, int hours, int minutes, int seconds) {
    return TimeSpan::fromSeconds(((days * 24 + hours) * 60 + minutes) * 60 + seconds);
}

// At most two neighbouring units are shown and a zero in the second is dropped, so a day and 30
// minutes is just "1d". The flag matters only for whole minutes below an hour, where it turns "5m"
// into "5m 0s".
TEST(ConstantsTest, DurationsShowTheirLargestUnits) {
    const struct {
        TimeSpan time;
        const char *text, *withSeconds;
    } cases[] = {
        {span(1, 2, 0, 0), "1d 2h", "1d 2h"}, {span(1, 0, 30, 0), "1d", "1d"},
        {span(0, 3, 5, 9), "3h 5m", "3h 5m"}, {span(0, 3, 0, 9), "3h", "3h"},
        {span(0, 0, 5, 0), "5m", "5m 0s"},    {span(0, 0, 5, 30), "5m 30s", "5m 30s"},
        {span(0, 0, 0, 59), "59s", "59s"},    {TimeSpan(), "0s", "0s"},
    };
    for (const auto& [time, text, withSeconds] : cases) {
        EXPECT_EQ(Constants::formatTime(time, false), text);
        EXPECT_EQ(Constants::formatTime(time, true), withSeconds);
    }

    using enum Constants::TimeFormatLevelOfDetail;
    // The level names the largest unit allowed, and what lies above is carried down: 2 * 24 + 3 =
    // 51 hours, 51 * 60 + 4 = 3064 minutes, 3064 * 60 + 5 = 183845 seconds. Hours stay two digits
    // wide under Days even when no days come before them, and a blank ends each text.
    const TimeSpan time = span(2, 3, 4, 5);
    EXPECT_EQ(Constants::formatTimeCustom(time, Days), "2d 03h 04m 05s ");
    EXPECT_EQ(Constants::formatTimeCustom(span(0, 3, 4, 5), Days), "03h 04m 05s ");
    EXPECT_EQ(Constants::formatTimeCustom(time, Hours), "51h 04m 05s ");
    EXPECT_EQ(Constants::formatTimeCustom(time, Minutes), "3064m 05s ");
    EXPECT_EQ(Constants::formatTimeCustom(time, Seconds), "183845s ");
}

TEST(ConstantsTest, TablesNameValuesInAnyCase) {
    // Emptied first, so that the check for an empty log speaks of the three good parses alone.
    log::clear();
    EXPECT_EQ(Constants::ParseEnum<DepartmentType>("operating_room"), DepartmentType::OPERATING_ROOM);
    EXPECT_EQ(Constants::ParseEnum<DepartmentType>(" 4 "), DepartmentType::WARD);
    // Names separated by commas are combined bit by bit, and a number with blanks around it is
    // read as well.
    EXPECT_EQ(Constants::ParseEnum<NodeBranchConfiguration>("Right, Top"), static_cast<NodeBranchConfiguration>(130));
    EXPECT_TRUE(log::recent().empty());
    // A comma with nothing behind it or a number with a letter spoils the whole text; no part of
    // it is used.
    for (const char* text : {"", "surgery", "WARD,", "4x"})
        EXPECT_EQ(Constants::ParseEnum<DepartmentType>(text), DepartmentType::NONE) << text;
    EXPECT_TRUE(log::contains("surgery is not a member of the DepartmentType enumeration."));
    // Unlike ParseEnum, this one minds upper and lower case.
    EXPECT_EQ(GetParsedEnumValue<NodeBranchConfiguration>("right"), NodeBranchConfiguration::None);
    EXPECT_TRUE(log::contains("right in not part of enum NodeBranchConfiguration"));
}

TEST(ConstantsTest, FlagsMatchByAnyBit) {
    using enum NodeBranchConfiguration;
    // One shared bit is enough, here Right. None has no bits and so matches nothing.
    EXPECT_TRUE(HasFlag(SetFlags(Right, Left), SetFlags(Right, Top)));
    EXPECT_FALSE(HasFlag(Right, None));
    // The flags come back in the enum's order, not in the order in which they were set.
    EXPECT_THAT(GetFlags(SetFlags(Top, Right)), ElementsAre(Right, Top));
}

TEST(ConstantsTest, TheBackendsNamesCountFromOne) {
    using namespace Naming::Conventions;
    using Naming::Utilitary::GetConsumableName;
    EXPECT_EQ(ResearchItemId(ResearchResourceType::Vaccine), "Research_Vaccine");
    // Levels are passed counting from zero and written counting from one, so 2 becomes 3. The
    // department's number is taken as it is in the two level-up names and in the analytics name,
    // but DepartmentStoreId adds one to it.
    EXPECT_EQ(TrainingLevelUpId(TrainingItemTypes::Empathy, StaffRank::GOLD, 2), "Empathy_GOLD_3");
    EXPECT_EQ(DepartmentLevelUpId(DepartmentType::WARD, 2, 0), "WARD_2_level_1");
    EXPECT_EQ(DepartmentPerkLevelupId(DepartmentType::WARD, 2, 0), "WARD_2_perkLevel_1");
    EXPECT_EQ(DepartmentStoreId(DepartmentType::WARD, 0), "WARD_1_level_1");
    EXPECT_EQ(DepartmentAnalyticEventName(DepartmentType::WARD, 1), "WARD_1");
    EXPECT_EQ(GetConsumableName(ConsumableType::EnergyGold, true, 1), "Store/EnergyGold");
    // The picture for many needs both the flag and an amount above one.
    EXPECT_EQ(GetConsumableName(ConsumableType::EnergyGold, true, 2), "Store/EnergyGold[many]");
    EXPECT_EQ(GetConsumableName(ConsumableType::EnergyGold, false, 2), "Store/EnergyGold");
}

TEST(ConstantsTest, SegmentsMeetAtTheirEndsToo) {
    const auto corner = Constants::hasLineIntersection({0, 0}, {4, 0}, {4, -1}, {4, 3});
    ASSERT_TRUE(corner);
    // The results are shares of each segment's length. They meet at (4, 0), the end of the first
    // (1) and one of four units along the second (0.25).
    EXPECT_FLOAT_EQ(corner->onFirst, 1);
    EXPECT_FLOAT_EQ(corner->onSecond, 0.25f);
    EXPECT_FALSE(Constants::hasLineIntersection({0, 0}, {4, 0}, {5, -1}, {5, 3}));
    // Segments that lie on each other have no single point in common and count as not meeting.
    EXPECT_FALSE(Constants::hasLineIntersection({0, 0}, {4, 0}, {0, 0}, {4, 0}));

    EXPECT_EQ(Constants::closestPointOnLine(glm::vec3(0), {4, 0, 0}, {3, 5, 1}), glm::vec3(3, 0, 0));
    // The nearest point stays on the segment: x = 9 is cut back to its end at 4.
    EXPECT_EQ(Constants::closestPointOnLine(glm::vec2(0), {4, 0}, {9, 5}), glm::vec2(4, 0));
}

TEST(ConstantsTest, ASealFitsOnlyItsOwnTexts) {
    const Content content({contentFolder()});
    // A quote and a letter beyond ASCII have to survive the hashing, and the order of the texts is
    // part of the seal.
    const std::string hash = Constants::createHash({"a\"b", "Zoë"});
    EXPECT_TRUE(Constants::checkHash({"a\"b", "Zoë"}, hash));
    EXPECT_FALSE(Constants::checkHash({"Zoë", "a\"b"}, hash));
}

using NamesTest = WorldTest;

TEST_F(NamesTest, PlayersNamesTakeTheirPlacesWithoutActingAsTags) {
    auto& manager = root.add<ProfileManager>();
    manager.LocalProfileData = std::make_shared<LocalProfileData>();
    // The name holds a tag and a placeholder. The angle brackets are dropped, and the placeholder
    // stays as plain text because what was put in isn't searched again.
    manager.LocalProfileData->PlayerName = "<b>{hospitalName}";
    manager.LocalProfileData->HospitalName = "Paws";
    EXPECT_EQ(Constants::ParsePlayerHospitalAndPatientName("{PLAYERNAME} of {hospitalName}: {animalName}, {animalname}",
                                                           "Rex"),
              "b{hospitalName} of Paws: Rex, Rex");

    write("texts/en/rank.json", R"({"Rank": {"Name_Default": "Doctor Clover"}})");
    const engine::Localisation texts(folder() / "texts");
    // An empty name falls back to the default in the rank texts, which were written before the
    // localisation was made.
    manager.LocalProfileData->PlayerName.clear();
    EXPECT_EQ(Constants::ParsePlayerHospitalAndPatientName("Hello, {playerName}!", ""), "Hello, Doctor Clover!");
}

}  // namespace

/*
 * Holds the designers' tables against the enums, texts, sounds and pictures they name, against
 * each other, and against rules of play such as a story that can be finished. Checks of single
 * cells walk the raw JSON through forTexts, which hands over each text with its place for the
 * failure message. Checks of play ask filledData for typed rows and reckon with them. Several
 * tests first gather a set of known ids and then look up every use in it, so the gathering has to
 * come before the checks.
 */
#include "engine/base/date_time.h"
#include "engine/text/localisation.h"
#include "game/backend/bridge/game_currency.h"
#include "game/data/rows/audio_tables.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/disaster_tables.h"
#include "game/data/rows/live_event_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/data/rows/room_logic_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/story_ids.h"
#include "game/data/types/consumable_type.h"
#include "game/data/types/gacha_types.h"
#include "game/data/types/mission_reward_type.h"
#include "game/data/types/mission_types.h"
#include "game/data/types/research_resource_type.h"
#include "game/data/types/training_item_types.h"
#include "game/research/node_branch_configuration.h"
#include "game/startup/launch.h"
#include "game/surgery/flow/move_type.h"
#include "game/surgery/look/patient_coat.h"
#include "sounds/effects.h"
#include "sounds/songs.h"
#include "tests/content_folder.h"
#include "tests/game/data/our_tables.h"
#include "toys/toy_box.h"

#include <filesystem>
#include <set>
#include <utility>

using namespace game;

namespace {

/// Checks what designers write in content/tables. When you add a table, add lines to the lists below.
class TablesTest : public OurTables {
protected:
    using Visit = std::function<void(const std::string& text, const std::string& place)>;

    /// Visits the texts of a column that say something, those in lists too.
    void forTexts(const Table& table, const std::string& column, const Visit& visit) {
        // Only strings are visited. An id written as a JSON number is passed over without a
        // failure, both where it is defined and where it is used.
        for (const Json& row : table.json()) {
            // The row is const, and a const JSON object must not be asked for a key it lacks, so
            // this test has to stand before the lookup.
            if (!row.contains(column)) continue;
            const Json& cell = row[column];
            // A single value is wrapped in a list of one, so the same loop serves "a" and ["a",
            // "b"]. The place names the row by the first value it holds, which is there because
            // the row has at least this column.
            for (const Json& value : cell.is_array() ? cell : Json::array({cell}))
                if (value.is_string() && !value.empty() && value != "" && !isSameName(value.get<std::string>(), "none"))
                    visit(value, table.name() + ", row " + row.begin()->dump() + ", column " + column);
        }
    }
    // Looks for the columns in every table, so a new table that uses one of these names is checked
    // without another line. A column that no table has visits nothing and fails nothing, so a
    // misspelt name in a list goes unnoticed.
    void forTexts(const std::vector<std::string>& columns, const Visit& visit) {
        for (const Table& one : tables())
            for (const std::string& column : columns) forTexts(one, column, visit);
    }
};

TEST_F(TablesTest, EveryTableIsReadWithoutErrors) {
    // Lines logged while the fixture was set up must not count. The tables themselves are read
    // inside filledData, on its first call for one, so errors from reading the files are caught
    // here along with those from indexing.
    log::clear();
    filledData();
    for (const log::Line& line : log::recent()) EXPECT_NE(line.level, log::Level::Error) << line.text;
}

// Works in both directions: each row must name a sound that the tools make, and each member of the
// enum must have a row. A new event without a row fails, and so does a row whose sound was
// renamed.
TEST_F(TablesTest, EverySoundEventHasASoundThatIsMade) {
    // None starts out as known, because it is the one event that needs no row.
    std::set<std::string> made, events{"None"};
    // The tools know bare names while the table holds paths, so the names are brought to the
    // table's form: an effect called click becomes sounds/click.ogg. Songs share the folder and
    // the set.
    for (const tools::Effect& effect : tools::effects()) made.insert(fmt::format("sounds/{}.ogg", effect.name));
    for (const tools::Song& song : tools::songs()) made.insert(fmt::format("sounds/{}.ogg", song.name));
    for (const auto& row : table("AudioConfigurationEntries").rows<AudioConfigurationEntriesData>()) {
        events.insert(enumName(row->AUDIOEVENTSTYPE));
        EXPECT_TRUE(made.contains(row->Audioassetname)) << row->Audioassetname;
    }
    for (const EnumMember& event : enumMembers<AudioEventsType>())
        EXPECT_TRUE(events.contains(event.name)) << event.name;
}

TEST_F(TablesTest, EveryTextExists) {
    const Localisation texts(contentFolder() / "texts");
    // The key comes straight from the cell and is looked up as it stands, with nothing added in
    // front or behind.
    const auto check = [&](const std::string& key, const std::string& place) {
        EXPECT_TRUE(texts.has(key)) << place << ": there is no text " << key;
    };
    // These columns hold text keys in whatever table they occur. A column belongs here only if
    // that is true of all tables that have it; otherwise it is checked table by table, as below.
    forTexts({"boosttypedesc",
              "briefdescription",
              "brieftitle",
              "claimdescription",
              "conditionhintkey",
              "departmentdescription",
              "departmentname",
              "desc",
              "desckey",
              "descriptionid",
              "descriptionkey",
              "descriptionlocalizedkey",
              "difficultynamekey",
              "episodepostertitlelockey",
              "failuredescriptionkey",
              "flavorkey",
              "godboxtextkey",
              "labelkey",
              "messagedialogkey",
              "missiondescription",
              "missiontitle",
              "name",
              "namelocalizedkey",
              "offerdesc",
              "offerdescription",
              "offertitle",
              "ranknamekey",
              "ribbontext",
              "screentext",
              "shortnamelocalizedkey",
              "slottooltipdesckey",
              "slottooltiptitlekey",
              "stepdesckeys",
              "successdescription",
              "successdescriptionkey",
              "successsubtitle",
              "successtitle",
              "title",
              "titleid",
              "titlekey",
              "tutorialtitlekey",
              "unlockedcontentdesckey",
              "voicetext"},
             check);
    // The column name description is checked in these two tables alone, so other tables may use it
    // for something that is no key.
    for (const char* name : {"PassiveMissionEntries", "ResearchNodesDataEntries"})
        forTexts(table(name), "description", check);
}

/// The card of a prize finds its texts by the name of what was won.
TEST_F(TablesTest, EveryPrizeHasItsTexts) {
    const Localisation texts(contentFolder() / "texts");
    // Asks for one text per ending, each joined to the name. A resource called Sample would need
    // Store/Sample_Desc as its description.
    const auto check = [&](const std::string& name, std::initializer_list<const char*> endings) {
        for (const std::string ending : endings) EXPECT_TRUE(texts.has(name + ending)) << name << ending;
    };
    // The loops go over the enums and not over a table, so a new member needs its texts as soon as
    // it is added, even before a row uses it. The members Max and MAX are left out.
    for (const EnumMember& notes : enumMembers<TrainingItemTypes>())
        if (notes.name != "Max") check("Store/Training_" + notes.name, {""});
    for (const EnumMember& resource : enumMembers<ResearchResourceType>())
        if (resource.name != "MAX") check("Store/" + resource.name, {"", "_Desc"});
    for (const EnumMember& currency : enumMembers<CurrencyTypes>())
        if (currency.name != "Max") check("StaffInfo/Prize_" + currency.name, {""});
    // Notes and what researchers use come under the names above.
    for (const EnumMember& consumable : enumMembers<ConsumableType>())
        if (consumable.name != "Max" && consumable.name != "TrainingCardBox" &&
            !consumable.name.starts_with("Research_"))
            check("Store/" + consumable.name, {"", "_Desc"});
}

/// A picture is an emoji, a template, a file of the content, or one in a bundle.
TEST_F(TablesTest, EveryPictureExists) {
    // The roots are taken once and kept in the lambda, so the launch settings are not worked out
    // again for each picture. It is enough that one root has the file.
    const auto isFile = [roots = launchSettings({}).contentRoots](const std::string& asset) {
        return std::ranges::any_of(roots, [&](const auto& root) { return std::filesystem::exists(root / asset); });
    };
    // Holds the pictures of toys in two spellings: the full path for all of them, and the bare
    // name for those that a bundle lists. A toy bear with a loop idle gives
    // pictures/toys/bear-idle.dds, and bear-idle too if a bundle has that file.
    std::set<std::string> toys;  // the build makes these
    const tools::ToyBox box(contentFolder() / "toys");
    for (const auto& [name, toy] : box.toys())
        for (const std::string& loop : toy.loops) toys.insert("pictures/toys/" + name + "-" + loop + ".dds");
    // The paths must be in the set already, since a bundle's file is compared with them. The
    // definition gets a name of its own because the loop walks a list inside it, and a temporary
    // would be gone before the first round.
    for (const std::string& bundle : content.list("bundles"))
        for (const Json definition = content.json(bundle); const std::string file : definition["files"])
            if (toys.contains(file)) toys.insert(std::filesystem::path(file).stem().string());
    const auto check = [&](const std::string& asset, const std::string& place) {
        // UTF-8 writes every character beyond ASCII in bytes above 127, so one such byte is
        // enough. The cast is needed because char may be signed; those bytes would then be
        // negative and never greater than 127.
        const bool isEmoji = std::ranges::any_of(asset, [](char c) { return static_cast<unsigned char>(c) > 127; });
        // The ways are alternatives and the first that fits is enough. The name missingAsset is
        // accepted as it is, without looking for a file.
        EXPECT_TRUE(isEmoji || asset == "missingAsset" || content.find("templates", asset) || isFile(asset) ||
                    toys.contains(asset))
            << place << ": there is no picture " << asset;
    };
    forTexts({"briefimagepath",
              "charactericonname",
              "efficiencyiconassetname",
              "iconassetname",
              "iconassetpath",
              "iconname",
              "imageasset",
              "imageassetname",
              "itemimagepaths",
              "offericonname",
              "offerimagename",
              "onconstructionassetname",
              "petpopulationassetname",
              "patientbriefimagepath",
              "photoassetname",
              "rankassetpath",
              "signiconname",
              "staffcollectioniconname",
              "staffpopulationassetname",
              "stepimagename",
              "unlockedcontentimgpath"},
             check);
    // The story's folders show the toys' pictures.
    forTexts({"normalmoodasset", "happymoodasset", "sadmoodasset", "angrymoodasset", "surprisedmoodasset",
              "withpetmoodasset", "depressedmoodasset", "petasset"},
             [&](const std::string& name, const std::string& place) {
                 // These columns leave out the folder, which is put in front here to reach the
                 // form used in the set: bear-idle.dds becomes pictures/toys/bear-idle.dds. The
                 // ending must therefore stand in the table.
                 if (name != "none") check("pictures/toys/" + name, place);
             });
    forTexts({"departmentcoverdecorationassetname", "environmentdecorationassetnames",
              "hospitaltiledecorationassetnames", "materialiconpath", "roofdecorationassetnames"},
             check);
    // Only in these tables is assetname checked as a picture. A further table whose assetname is
    // one has to be added to this list.
    for (const char* name : {"DepartmentDataEntries", "DepartmentAssetVariations", "EventDepartmentDataEntries",
                             "SkinCompositionEntries", "SkinDepartmentEntries"})
        forTexts(table(name), "assetname", check);
    forTexts(table("HospitalLogoData"), "stringvalue", check);
    // Flattening turns the nested file into one level whose keys are paths such as /faces/smile.
    // Joined to the file's name, that makes a readable place for the message. Each value left at
    // the end of a path must be a string, or the conversion throws.
    const Json largeEmoji = content.json("config/large_emoji.json").flatten();
    for (const auto& [emoji, toy] : largeEmoji.items()) check(toy.get<std::string>(), "large_emoji.json" + emoji);
}

TEST_F(TablesTest, EveryPatientLiesOnTheOperatingTableAsOnItsPicture) {
    forTexts(table("PatientsInfo"), "patientbriefimagepath", [](const std::string& picture, const std::string& place) {
        // choose leaves its result in state that belongs to the class, and current reads it back.
        // The two calls must stay together and in this order, or the coat of the picture before
        // would be compared.
        PatientCoat::choose(picture, "");
        const PatientCoat coat = PatientCoat::current();
        // The slash in front makes the whole file name count. For a figure nurse-blue the picture
        // must end in /nurse-blue-figure.dds, so old-nurse-blue-figure.dds does not pass. The
        // coat's name, such as nurse, must then begin the figure's.
        EXPECT_TRUE(picture.ends_with("/" + coat.figure + "-figure.dds")) << place << ": " << picture;
        EXPECT_TRUE(coat.figure.starts_with(coat.name)) << place << ": " << coat.name;
    });
}

TEST_F(TablesTest, EveryNamedRowExists) {
    // Reads as: each text in column of table must occur in toColumn of toTable. Cells may hold
    // lists, and then each entry is looked up by itself.
    struct Reference {
        std::string table, column, toTable, toColumn;
    };
    for (const Reference& reference : std::vector<Reference>{
             {"DepartmentDataEntries", "assetvariations", "DepartmentAssetVariations", "entryid"},
             {"DepartmentPrerequisitesEntries", "departmentsrequired", "DepartmentDataEntries", "departmenttype"},
             {"PerkEntries", "departmenttype", "DepartmentDataEntries", "departmenttype"},
             {"DepartmentDescriptionEntries", "departmenttype", "DepartmentDataEntries", "departmenttype"},
             {"FTUEDataEntries", "departmenttypename", "DepartmentDataEntries", "departmenttype"},
             {"FTUEDataEntries", "stafftoassign", "StaffDataEntries", "stafftypeid"},
             {"OperationsMainDataEntries", "opblocks", "OperationsOpblocksDataEntries", "entryid"},
             {"OperationsOpblocksDataEntries", "startmessageid", "SurgeryMessageCommon", "messageid"},
             {"OperationsOpblocksDataEntries", "endmessageid", "SurgeryMessageCommon", "messageid"},
             {"OperationsOpblocksDataEntries", "specialmessages", "SurgeryMessageCommon", "messageid"},
             {"OperationsOpblocksDataEntries", "qteid", "QteDataEntries", "entryid"},
             {"QteDataEntries", "qteelements", "QteElementsDataEntries", "entryid"},
             {"QteDataEntries", "startmessage", "SurgeryMessageCommon", "messageid"},
             {"OperationsForMissionDataEntries", "opentriesid", "OperationsMainDataEntries", "entryid"},
             {"OperationsForMissionDataEntries", "patientid", "PatientsInfo", "entryid"},
             {"MissionDataEntries", "conditionid", "ConditionDataEntries", "entryid"},
             {"MissionDataEntries", "narrativeids", "NarrativeDataEntries", "entryid"},
             {"MissionDataEntries", "endnarrativeids", "NarrativeDataEntries", "entryid"},
             {"MissionDataEntries", "godvoiceids", "GodVoiceDataEntries", "entryid"},
             {"PassiveMissionEntries", "conditionid", "ConditionDataEntries", "entryid"},
             {"PassiveMissionEntries", "startnarrative", "NarrativeDataEntries", "entryid"},
             {"PassiveMissionEntries", "endnarrative", "NarrativeDataEntries", "entryid"},
             {"SecondaryMissionDataEntries", "operationid1st", "OperationsMainDataEntries", "entryid"},
             {"GrindMissionsDataEntries", "operationid1st", "OperationsMainDataEntries", "entryid"},
             {"GrindMissionsDataEntries", "operationid2nd", "OperationsMainDataEntries", "entryid"},
             {"NarrativeDataEntries", "narrativecharacters", "NarrativeCharactersAssets", "narrativecharacters"},
             {"MovieEpisodesRewardsEntries", "movieepisodeid", "MovieEpisodesDataEntries", "movieepisodeid"},
             {"OperationsGrindingDataEntries", "opentriesid", "OperationsMainDataEntries", "entryid"},
             {"ResearchTopicDataEntries", "rootnodeid", "ResearchNodesDataEntries", "entryid"},
             {"ResearchTopicDataEntries", "endnodeids", "ResearchNodesDataEntries", "entryid"},
             {"ResearchNodesDataEntries", "topicid", "ResearchTopicDataEntries", "entryid"},
             {"ResearchNodesDataEntries", "nodedependencyid", "ResearchNodesDataEntries", "entryid"},
             {"ResearchNodesDataEntries", "boostid", "GameBoostsDataEntries", "entryid"},
             {"EventScheduleDataEntries", "narrativeids", "EventNarrativeDataEntries", "entryid"},
             {"EventScheduleDataEntries", "missionidtostart", "MissionDataEntries", "entryid"},
             {"EventDepartmentDataEntries", "eventid", "EventScheduleDataEntries", "id"},
             {"EventMissionDataEntries", "eventid", "EventScheduleDataEntries", "id"},
             {"EventMissionDataEntries", "departmentid", "EventDepartmentDataEntries", "id"},
             {"EventMissionDataEntries", "conditionid", "EventConditionDataEntries", "entryid"},
             {"EventRewardsByTierDataEntries", "eventid", "EventScheduleDataEntries", "id"},
             {"EventRewardsByTierDataEntries", "rewardinstanceidonduplicate", "RewardInstances", "rewardid"},
             {"DisasterDataEntries", "missionids", "DisasterMissionDataEntries", "entryid"},
             {"DisasterDataEntries", "innarrative", "DisasterNarrativeDataEntries", "entryid"},
             {"DisasterDataEntries", "outsuccessnarrative", "DisasterNarrativeDataEntries", "entryid"},
             {"DisasterDataEntries", "outfailurenarrative", "DisasterNarrativeDataEntries", "entryid"},
             {"StoreOfferDepartmentsEntries", "departmenttype", "DepartmentDataEntries", "departmenttype"},
             {"StoreOfferDepartmentsEntries", "stickerstodisplay", "StoreOfferStickerEntries", "storeofferstickerid"},
             {"StoreOfferConsumableEntries", "stickerstodisplay", "StoreOfferStickerEntries", "storeofferstickerid"},
             {"StoreOfferConsumableEntries", "rewardid", "RewardInstances", "rewardid"},
             {"StoreOfferCurrencyEntries", "stickerstodisplay", "StoreOfferStickerEntries", "storeofferstickerid"},
             {"StoreOfferCurrencyIAPEntries", "stickerstodisplay", "StoreOfferStickerEntries", "storeofferstickerid"},
             {"PopupOfferEntries", "staffofferid", "PopupOfferStaffEntries", "offerid"},
             {"PopupOfferEntries", "consumableofferid", "PopupOfferConsumableEntries", "offerid"},
             {"GachaBoxes", "gachatooltipid", "GachaTooltip", "QORVid"},
             {"GachaTooltip", "gachaitemcollectionids", "GachaItemCollection", "gachaitemcollectionid"},
             {"GachaItemCollection", "stafftoshow", "StaffDataEntries", "stafftypeid"},
             {"SkinCompositionEntries", "skinid", "SkinDataEntries", "skinid"},
             {"SkinDepartmentEntries", "departmenttype", "DepartmentDataEntries", "departmenttype"},
             {"AchievementEntries", "triggermission", "MissionDataEntries", "entryid"},
         }) {
        // Gathered anew for every reference, so an id known to one table cannot vouch for another.
        // The comparison is exact, upper and lower case included. Cells that forTexts passes over,
        // such as none, count as no reference, which lets a row leave an optional one out.
        std::set<std::string> known;
        forTexts(table(reference.toTable), reference.toColumn,
                 [&](const std::string& id, const std::string&) { known.insert(id); });
        forTexts(table(reference.table), reference.column, [&](const std::string& id, const std::string& place) {
            EXPECT_TRUE(known.contains(id)) << place << ": " << reference.toTable << " has no " << id;
        });
    }
}

TEST_F(TablesTest, EveryNameInATextIsKnown) {
    // The first argument is there only for its type. A lambda's template parameter cannot be given
    // in angle brackets at a plain call, so E is deduced from a value like StaffCategory{} that is
    // otherwise unused.
    const auto expectNames = [&]<NamedEnum E>(E, const std::vector<std::string>& columns) {
        forTexts(columns, [](const std::string& name, const std::string& place) {
            EXPECT_TRUE(enumValue<E>(name)) << place << ": " << name << " is no " << enumTypeName(E{});
        });
    };
    // Each line covers its columns in all tables, so tables that share a column name must also
    // share the enum behind it.
    expectNames(StaffCategory{}, {"staff", "staffrequired"});
    expectNames(TrainingItemTypes{}, {"staffskillrequired"});
    expectNames(DepartmentType{}, {"departmentsrequired", "departmenttypename"});
    expectNames(ObjectiveFamily{}, {"conditionfamily"});
    expectNames(ConditionDirection{}, {"conditiondirection"});
    expectNames(MoveType{}, {"entercameratype", "exitcameratype"});
    expectNames(NodeBranchConfiguration{}, {"nodebranchconfiguration"});
    expectNames(SpecialHighlightCase{}, {"specialhighlightcase"});
    expectNames(GachaRank{}, {"itemtype"});
}

TEST_F(TablesTest, ListsThatBelongTogetherAreOfOneLength) {
    // Entries of these lists belong together by their position: the first of one column goes with
    // the first of the others. A table may stand here several times, once for each group of
    // columns.
    struct Lists {
        std::string table;
        std::vector<std::string> columns;
    };
    for (const Lists& lists : std::vector<Lists>{
             {"DepartmentDataEntries", {"reputationlimits", "buildingdelay", "salepercentages"}},
             {"DepartmentDescriptionEntries", {"stepdesckeys", "stepimagename"}},
             {"DepartmentPrerequisitesEntries",
              {"departmentsrequired", "departmentslevelrequired", "departmentsamountrequired"}},
             {"DepartmentPrerequisitesEntries", {"staffrequired", "staffamountrequired"}},
             {"PatientGeneratorEntries", {"staffslots", "patientlapsesecs", "patientcapacity", "upgradedelayssecs"}},
             {"CashGeneratorEntries", {"staffslots", "patientlapsesecs", "accumulationcycles", "upgradedelayssecs"}},
             {"CashLimiterEntries", {"staffslots", "patientlapsesecs", "bedsamount", "upgradedelayssecs"}},
             {"EnergyRegeneratorEntries", {"staffslots", "stafflapsesecs", "upgradedelayssecs"}},
             {"ContentUnlockerEntries",
              {"staffslots", "alertgenerationlapsesecs", "missionwaitlapsesecs", "upgradedelayssecs"}},
             {"PerkEntries", {"perkvalues", "upgradingtime", "departmentlevelrequirement"}},
             {"PlayerLevelEntries", {"rewardtypes", "rewards"}},
             {"MissionDataEntries", {"staff", "staffenergyrequired", "staffskillrequired", "staffskilllevelrequired"}},
             {"PassiveMissionEntries",
              {"staff", "staffenergyrequired", "staffskillrequired", "staffskilllevelrequired"}},
             {"SecondaryMissionDataEntries", {"missiontitle", "missiondescription", "successdescription"}},
             {"MissionsHighlightData",
              {"highlightsequence", "specialtarget", "waittarget", "specialhighlightcase", "missionstatusrequired"}},
             {"GodBoxData", {"missionrequriementid", "missionstatusrequired"}},
             {"FTUEDataEntries", {"departmenttypename", "deptroomtouse", "constructionremainingtime", "stafftoassign"}},
             {"OperationsMainDataEntries", {"opblocks", "entercameratype", "exitcameratype"}},
             {"OperationsForMissionDataEntries", {"opentriesid", "briefdescription"}},
             {"OperationsForMissionDataEntries",
              {"unlockedcontenttype", "unlockedcontentimgpath", "unlockedcontentimgbundle", "unlockedcontentdesckey"}},
             {"OperationsGrindingDataEntries", {"opentriesid", "briefdescription"}},
             {"ResearchTopicDataEntries", {"endnodeids", "rewardtypes", "rewardamounts"}},
             {"GachaTooltip", {"gachaitemcollectionids", "slottooltippercentage", "isgolden"}},
             {"GachaItemCollection", {"itemimagepaths", "itemamount"}},
             {"RewardInstances", {"itemidarray", "itemtypeenumarray", "amountarray"}},
             {"SeasonalDecorationsEntries", {"environmentdecorationassetnames", "environmentdecorationassetbundles"}},
             {"SeasonalDecorationsEntries", {"hospitaltiledecorationassetnames", "hospitaltiledecorationassetbundles"}},
             {"SeasonalDecorationsEntries", {"roofdecorationassetnames", "roofdecorationassetbundles"}},
             {"SeasonalDecorationsEntries",
              {"departmentcoverdecorationassetname", "departmentcoverdecorationassetbundle"}},
             {"ResearchNodesDataEntries",
              {"staff", "staffenergyrequired", "staffskillrequired", "staffskilllevelrequired"}},
         })
        for (const Json& row : table(lists.table).json()) {
            // A missing column counts as length zero and a single value as one. A row that has
            // none of the columns passes, if it has no maxlevel, as all its lengths are zero.
            const auto length = [&](const std::string& column) {
                return row.contains(column) ? row[column].size() : 0;
            };
            // Where a row has a maxlevel, that sets the length, so maxlevel 5 asks for five
            // entries in each list. Otherwise the first column sets it: with three entries there,
            // the others need three as well.
            const std::size_t expected =
                row.contains("maxlevel") ? row["maxlevel"].get<std::size_t>() : length(lists.columns.front());
            for (const std::string& column : lists.columns)
                EXPECT_EQ(length(column), expected)
                    << lists.table << ", row " << row.begin()->dump() << ", column " << column;
        }
}

TEST_F(TablesTest, OnlyAfterTheLastLevelThereIsNoUpgrade) {
    for (const Table& one : tables())
        for (const Json& row : one.json()) {
            // Goes by the column and not by a list of tables, so any table with upgrade delays is
            // held to this rule.
            if (!row.contains("upgradedelayssecs")) continue;
            const auto delays = row["upgradedelayssecs"].get<std::vector<int>>();
            // The first zero must be the last entry. Delays of 60, 120, 0 pass. With 60, 0, 0 the
            // first zero comes too early, and with 60, 120 there is none, so the search stops one
            // past the last entry; both fail.
            EXPECT_EQ(std::ranges::find(delays, 0), delays.end() - 1) << one.name() << ": " << row["entryid"];
        }
}

TEST_F(TablesTest, EveryHospitalSkinHasAllItsParts) {
    const DataManager& data = filledData();
    // No member of the enum is left out, so adding a kind of part means that every skin needs a
    // row for it.
    for (const auto& [id, row] : data.SkinDataDataMap)
        for (const EnumMember& part : enumMembers<SkinCompositeType>())
            EXPECT_TRUE(data.GetSkinCompositeBySkinIdAndType(id, static_cast<SkinCompositeType>(part.value)))
                << id << " has no " << part.name;
}

TEST_F(TablesTest, EveryMissionThatAsksForSurgeryHasAPatient) {
    const DataManager& data = filledData();
    // Missions of the three kinds find their operation in the same map, by entryid. The beginning
    // of the family's name decides, so each family that starts with Surgeries is meant. Every row
    // here must have an objectivefamily, since it is read without asking whether it is there.
    for (const char* name : {"MissionDataEntries", "EventMissionDataEntries", "DisasterMissionDataEntries"})
        for (const Json& row : table(name).json())
            if (row["objectivefamily"].get<std::string>().starts_with("Surgeries"))
                EXPECT_TRUE(data.OperationsForMissionsDataMap.contains(row["entryid"]))
                    << name << " " << row["entryid"];
}

TEST_F(TablesTest, EveryNamedMissionExists) {
    // First holds missions only, and gets the narratives near the end of the test. The check sees
    // the set by reference, so whatever is added counts from then on.
    std::set<std::string> known;
    for (const char* name : {"MissionDataEntries", "PassiveMissionEntries", "SecondaryMissionDataEntries"})
        forTexts(table(name), "entryid", [&](const std::string& id, const std::string&) { known.insert(id); });
    const auto check = [&](const std::string& id, const std::string& place) {
        EXPECT_TRUE(known.contains(id)) << place << ": there is no mission " << id;
    };
    // These columns are looked up in all tables. Missions of events and disasters are not in the
    // set, so they cannot be named here.
    forTexts({"missionidssucceed", "missionidsinprogress", "missionrequriementid", "missionidsprecondition",
              "missionstokillonstart", "missionstokillonfinish"},
             check);
    // Checked for this table alone, since missionid is not among the columns looked up everywhere.
    forTexts(table("MissionsHighlightData"), "missionid", check);
    for (const char* id : StoryIds::tutorialMissions) check(id, "story_ids.h");
    for (const char* id : {StoryIds::firstStitches, StoryIds::firstCare, StoryIds::firstResearch})
        check(id, "story_ids.h");
    // The general settings name missions and what is said in them.
    forTexts(table("NarrativeDataEntries"), "entryid",
             [&](const std::string& id, const std::string&) { known.insert(id); });
    // Has to come after the narratives are added, since a setting may name either. The checks of
    // missions above must stay before that, or a narrative's id would pass for a mission. Settings
    // hold other texts too, so only values that start with MI or SM_ are taken for ids.
    forTexts(table("GeneralData"), "stringvalue", [&](const std::string& value, const std::string& place) {
        if (value.starts_with("MI") || value.starts_with("SM_")) check(value, place);
    });
}

TEST_F(TablesTest, WhoAndWhatTheCodeNamesExists) {
    std::set<std::string> known;
    // The ids in StoryIds are written in code, so renaming a row in the tables does not change
    // them. These checks tie the two together.
    forTexts(table("StaffDataEntries"), "stafftypeid",
             [&](const std::string& id, const std::string&) { known.insert(id); });
    for (const char* id : {StoryIds::guide, StoryIds::tiredNurse, StoryIds::firstSurgeon})
        EXPECT_TRUE(known.contains(id)) << id;
    EXPECT_TRUE(filledData().StoreOfferCurrencyIAPEntriesDataMap.contains(StoryIds::starterPack));
    EXPECT_TRUE(filledData().GachaBoxesData.contains(StoryIds::boxOfNotes));
}

/// An episode ends when all of its missions are over; none may wait for a later one.
TEST_F(TablesTest, TheStoryCanBePlayedToItsEnd) {
    const DataManager& data = filledData();
    // Sorted by episode number, because the map is walked in rising order below. Each mission is
    // kept with its condition, which says what must be over before it starts.
    std::map<int, std::vector<std::pair<std::string, RowPtr<ConditionDataEntriesData>>>> episodes;
    // A failed ASSERT returns from this lambda only. The test is then marked as failed, but the
    // other missions are still sorted in.
    const auto sort = [&](const std::string& mission, const std::string& conditionId) {
        const auto condition = data.ConditionsDataMap.get(conditionId);
        ASSERT_TRUE(condition) << mission;
        // Missions without an episode are left out altogether and never count as over. A mission
        // of an episode that waits for one of them is therefore reported as never starting.
        if (condition->Containerepisode > 0) episodes[condition->Containerepisode].emplace_back(mission, condition);
    };
    for (const auto& [id, row] : data.MissionDataMap) sort(id, row->Conditionid);
    for (const auto& [id, row] : data.PassiveMissionDataMap) sort(id, row->Conditionid);

    // Kept from one episode to the next, so a mission may wait for any mission of an earlier
    // episode as well as for those of its own.
    std::set<std::string> over;
    const auto canStart = [&](const ConditionDataEntriesData& condition) {
        // Looks only at the missions that must have succeeded; nothing else in the condition plays
        // a part. With an empty list all_of is true, so such a mission can start at once.
        return std::ranges::all_of(condition.Missionidssucceed, [&](const auto& id) { return over.contains(id); });
    };
    int episode = 0;
    for (auto& [number, missions] : episodes) {
        // Numbers must run 1, 2, 3 without a gap. With episodes 1, 2 and 4, the last would be
        // compared with 3 and fail.
        EXPECT_EQ(number, ++episode);
        // Each round takes out the missions that can start and marks them as over, until a round
        // takes none. Say A waits for nothing, B for C, and C for A: the first round takes A and
        // C, the second B, the third nothing. An id that is over already is not taken again, so
        // one that stands in both tables is reported below.
        while (std::erase_if(missions, [&](const auto& mission) {
            return canStart(*mission.second) && over.insert(mission.first).second;
        })) {
        }
        // What is left waits in a circle, for a later episode, or for a mission that is in none.
        // It does not become over, so missions of later episodes that build on it are reported
        // too.
        for (const auto& mission : missions)
            ADD_FAILURE() << "Episode " << number << ": " << mission.first << " never starts";
    }
    // The seasons must promise exactly as many episodes as were found, so a new episode needs both
    // its missions and a higher maximum.
    int lastEpisode = 0;
    for (const auto& [id, season] : data.MissionSeasonsDataMap)
        lastEpisode = std::max(lastEpisode, season->Maximumepisodenumber);
    EXPECT_EQ(episode, lastEpisode);
}

/// A reward is the name of its kind and an amount, or the id of what is given.
TEST_F(TablesTest, EveryRewardCanBeGiven) {
    const DataManager& data = filledData();
    const auto canBeGiven = [&](MissionRewardType kind, const std::string& what) {
        // The kind decides how the second text is read. Cards and staff must be ids in their maps,
        // and a department must be a member of the enum in any case of letters. For skins and
        // episode pieces it is only asked that something is written.
        switch (kind) {
            case MissionRewardType::TrainingCardEntry: return data.TrainingConfigData.contains(what);
            case MissionRewardType::Staff: return data.StaffConfigurationDataMap.contains(what);
            case MissionRewardType::DepartmentUnlock: return enumValueIgnoringCase<DepartmentType>(what).has_value();
            case MissionRewardType::HospitalSkin:
            case MissionRewardType::DepartmentSkin:
            case MissionRewardType::EpisodePiece: return !what.empty();
            // Every other kind is an amount in digits: 250 passes, while -5 and 2.5 do not. The
            // test for an empty text is needed, because all_of is true when there is nothing to
            // look at. A new kind that is given by id needs a case of its own above.
            default: return std::ranges::all_of(what, [](char c) { return c >= '0' && c <= '9'; }) && !what.empty();
        }
    };
    // The kinds in rewardtypes may be paired with either of two columns, so that name stands here
    // twice. A row is checked for those pairs of which it has both columns.
    for (const auto& [kindColumn, whatColumn] :
         std::vector<std::pair<std::string, std::string>>{{"rewardtypes", "rewards"},
                                                          {"rewardtypes", "rewardamounts"},
                                                          {"rewardstype", "rewardsamount"},
                                                          {"missionrewardtype", "missionrewardamount"}})
        for (const Table& one : tables())
            for (const Json& row : one.json()) {
                if (!row.contains(kindColumn) || !row.contains(whatColumn)) continue;
                const auto kinds = valueFromJson<std::vector<std::string>>(row[kindColumn]);
                const auto whats = valueFromJson<std::vector<std::string>>(row[whatColumn]);
                const std::string place = one.name() + ", row " + row.begin()->dump() + ", column " + whatColumn;
                EXPECT_EQ(kinds.size(), whats.size()) << place;
                // Kind and amount belong together by position. A difference in length has been
                // reported already, and going only as far as the shorter list keeps the index
                // inside both.
                for (std::size_t i = 0; i < std::min(kinds.size(), whats.size()); ++i) {
                    // A kind of none still takes up a position, but what stands beside it is not
                    // looked at.
                    if (kinds[i].empty() || isSameName(kinds[i], "none")) continue;
                    const auto kind = enumValueIgnoringCase<MissionRewardType>(kinds[i]);
                    // An unknown name gives no kind, and the first half of the condition keeps it
                    // from being read as one.
                    EXPECT_TRUE(kind && canBeGiven(*kind, whats[i])) << place << ": " << kinds[i] << " " << whats[i];
                }
            }
}

TEST_F(TablesTest, EverythingThatCanBeBetteredOrHurriedHasItsPrice) {
    std::set<std::string> priced;
    forTexts(table("BundlePrices"), "bundle",
             [&](const std::string& bundle, const std::string&) { priced.insert(bundle); });
    // Gathers the highest level of each entry from all tables that have one. The key is the
    // entryid alone, so if two tables used the same id, the one read later would count.
    std::map<std::string, int> highestLevels;
    for (const Table& one : tables())
        for (const Json& row : one.json())
            if (row.contains("maxlevel")) highestLevels[row["entryid"]] = row["maxlevel"];

    const DataManager& data = filledData();
    // These prices have fixed names. The others below are put together from a type, a number and a
    // level.
    for (const char* bundle : {"RushConstructionPerHour", "RushUpgradePerHour", "RushPatientGenerationPerHour",
                               "RushPatientDischargePerHour", "RushBedPerHour", "RushPassiveMissionPerHour",
                               "SecondaryRush", "ChangeHospitalNameLogo", "BillboardGacha"})
        EXPECT_TRUE(priced.contains(bundle)) << bundle;
    const auto expectPrices = [&](const std::string& start, std::size_t levels) {
        // Levels count from 1 up to and including the last. With zero levels nothing is asked for.
        for (std::size_t level = 1; level <= levels; ++level)
            EXPECT_TRUE(priced.contains(start + std::to_string(level)))
                << start << level << " has no row in BundlePrices";
    };
    for (const auto& [type, row] : data.RoomsTypeDataMap) {
        // An entry without a maxlevel gives zero here, since the map makes up a missing value.
        // Then the energy check passes with any list, and below at least the price of level 1 is
        // still wanted.
        const auto highest = static_cast<std::size_t>(highestLevels[row->Logicentryid]);
        EXPECT_GE(row->Staffenergyconsumption.size(), highest) << enumName(type) << ": nobody tires on the last levels";
        // There is one limit for each room of a type, so their number is the number of rooms. Two
        // limits and a highest level of 3 ask for six prices, from _1_level_1 to _2_level_3 after
        // the type's name.
        for (std::size_t room = 1; room <= row->Reputationlimits.size(); ++room) {
            const std::string name = fmt::format("{}_{}", enumName(type), room);
            expectPrices(name + "_level_", std::max<std::size_t>(1, highest));
            // Only a department with a perk needs these prices, one for each value of the perk,
            // and again for every room.
            if (const auto perk = data.PerkEntriesDataMap.get(data.GetPerkIDforDepartmentType(type)))
                expectPrices(name + "_perkLevel_", perk->Perkvalues.size());
        }
    }
    // Each pair of rank and stat has its own highest level, taken from the data. The names look
    // like Skill_GOLD_3, with the stat first.
    for (const auto rank : {StaffRank::NONE, StaffRank::SILVER, StaffRank::GOLD, StaffRank::DIAMOND})
        for (const auto stat : {TrainingItemTypes::Skill, TrainingItemTypes::Dedication, TrainingItemTypes::Empathy})
            expectPrices(enumName(stat) + "_" + enumName(rank) + "_",
                         static_cast<std::size_t>(data.getMaxLevelForRankAndTrainingStat(rank, stat)));
}

/// There is a festival on every day, and each has something new until its last weeks.
TEST_F(TablesTest, FestivalsFollowEachOther) {
    const DataManager& data = filledData();
    struct Festival {
        DateTime start, end;
        std::string id;
    };
    std::vector<Festival> festivals;
    // Both dates must be readable, as the results of parsing are used without asking.
    for (const auto& [id, row] : data.EventScheduleDataMap)
        festivals.push_back({*DateTime::parse(row->Startdate), *DateTime::parse(row->Enddate), id});
    // The map is in the order of its keys, which need not be that of the dates. The comparisons of
    // neighbours below need the festivals sorted by start.
    std::ranges::sort(festivals, {}, &Festival::start);
    EXPECT_GE(festivals.back().end - festivals.front().start, TimeSpan::fromDays(3 * 365));
    // The start must equal the end before it exactly, so neither a gap nor an overlap passes.
    for (std::size_t i = 1; i < festivals.size(); ++i)
        EXPECT_EQ(festivals[i].start, festivals[i - 1].end) << festivals[i].id;
    for (const Festival& festival : festivals) {
        // The days, counted from the festival's start, on which its missions open. The length of
        // the festival is added at the end as one more day.
        std::vector<double> days;
        const auto departments = data.EventDepartmentsDataMap.get(festival.id);
        for (const auto& [id, mission] : data.EventMissionDataMap.get(festival.id)) {
            const auto stages = departments.get(mission->Departmentid);
            // A mission must belong to a department of the same festival. This ASSERT stands in
            // the test itself, so it ends the whole test, and the line below can rely on a first
            // stage.
            ASSERT_FALSE(stages.empty()) << festival.id << " " << mission->Departmentid;
            // Release times are in hours, and the mission's is counted from that of its
            // department's first stage. With 48 and 120 the mission opens after 168 hours, on day
            // 7.
            days.push_back((stages.front()->Releasetime + mission->Releasetime) / 24);
            if (days.back() == 0)
                EXPECT_EQ(mission->OBJECTIVEFAMILY, ObjectiveFamily::SurgeriesSucceed)
                    << id << ": new players have no goods yet";
        }
        // Without a mission there would be no last one to measure from below, so the test ends
        // here.
        ASSERT_FALSE(days.empty()) << festival.id;
        std::ranges::sort(days);
        // Comes after the sorting, so the festival's end stays last in the list. The loop then
        // measures the wait from the last mission to the end like any other, and allows it 14 days
        // as well.
        days.push_back((festival.end - festival.start).totalDays());
        for (std::size_t i = 1; i < days.size(); ++i)
            EXPECT_LE(days[i] - days[i - 1], 14) << festival.id << " runs dry after day " << days[i - 1];
        // The last entry is the end and the one before it the last mission. Together with the loop
        // above, the last mission has to open between 3 and 14 days before the end. In a festival
        // of 28 days, one that opens on day 21 leaves 7.
        EXPECT_GE(days.back() - days[days.size() - 2], 3) << festival.id << ": no time for the last mission";
        EXPECT_FALSE(data.EventRewardsByTierDataMap.get(festival.id).empty()) << festival.id;
        for (const char* text : {"Event_Title.", "Event_Popup_subtitle.", "Event_Popup_story."})
            EXPECT_TRUE(Localisation(contentFolder() / "texts").has(text + festival.id)) << text << festival.id;
    }
}

/// No errand is drawn of a family that is on the list, or that was claimed last.
TEST_F(TablesTest, EveryPlaceForAnErrandCanBeFilledOnEveryLevel) {
    const DataManager& data = filledData();
    for (int level = 2; level <= data.GetMaxPlayerRankAndLevel().Level; ++level) {
        int places = 0;
        // The last step that fits the level wins, so the rows must be in rising order of Minlevel.
        // With 3 places from level 2 and 4 from level 10, level 12 has 4.
        for (const auto& step : data.SecondaryMissionConfig)
            if (step->Minlevel <= level) places = step->Managementmissionsamount;
        // A set, because several errands of one family are no help: only one of them may be on the
        // list at a time.
        std::set<ObjectiveFamily> families;
        for (const auto& [id, row] : data.SecondaryMissionDataMap)
            if (row->Repeatable && row->Unlocklevel <= level && level < row->Dropofflevel)
                families.insert(row->OBJECTIVEFAMILY);
        families.erase(ObjectiveFamily::SurgeriesSucceed);
        // One family more than places is needed. With 3 places, two errands may still be on the
        // list while the third was just claimed; those three families are barred, so a fourth must
        // be there to draw from.
        EXPECT_GT(std::ssize(families), places) << "Level " << level;
    }
}

/// What waits for a player after the story: something new with every level, and a disaster now and then.
TEST_F(TablesTest, EveryLevelBringsSomethingNew) {
    const DataManager& data = filledData();
    // Gathers the levels that bring something: a limit of some department, a research topic, or
    // one of the rewards named below. A level counts once, however much it brings.
    std::set<int> levels;
    for (const auto& [type, row] : data.RoomsTypeDataMap)
        levels.insert(row->Reputationlimits.begin(), row->Reputationlimits.end());
    for (const auto& [id, row] : data.ResearchTopicDataMap) levels.insert(row->Playerlevelunlock);
    // The count of levels without a disaster starts where disasters are unlocked. Lower levels
    // give a difference below zero and pass.
    int collected = 0,
        lastDisaster = data.GeneralDisasterConfigDataMap.get(DisasterGeneralDataEntriesId::levelToUnlock)->Intvalue;
    // Adds up reputation as it goes, so the levels must come in rising order.
    for (const auto& [level, row] : data.PlayerLevelDataMap) {
        for (const char* kind : {"Staff", "HospitalSkin", "DepartmentSkin"})
            if (std::ranges::count(row->Rewardtypes, kind)) levels.insert(level);
        // Takes the old sum and stores the new one in a single step. If the first two levels need
        // 100 and 150, the second reaches from 100 to 250.
        const int before = std::exchange(collected, collected + row->Levelreputationrequirement);
        const bool hasDisaster = std::ranges::any_of(data.DisasterConfigDataMap, [&](const auto& disaster) {
            // The lower end is left out and the upper one counts, so a threshold falls to one
            // level and not to its neighbour too. In the example, 250 belongs to the second level
            // and 100 to the first.
            return disaster.second->Reputationthreshold > before && disaster.second->Reputationthreshold <= collected;
        });
        if (hasDisaster) lastDisaster = level;
        // Five levels after the last disaster still pass, the sixth fails. A disaster on the level
        // itself has already set the difference to zero.
        EXPECT_LE(level - lastDisaster, 5) << "No disaster comes before level " << level;
    }
    // Below level 17 nothing is asked for. From there on, raising the highest level means that
    // each added level needs something in the set.
    for (int level = 17; level <= data.GetMaxPlayerRankAndLevel().Level; ++level)
        EXPECT_TRUE(levels.contains(level)) << "Nothing new on level " << level;
}

}  // namespace

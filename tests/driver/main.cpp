// Plays the game by commands, one a line: see `help`.

#include "engine/render/drawing_power.h"
#include "engine/render/texture_loader.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/startup/guide_lessons.h"
#include "game/ui/god_box_manager.h"
#include "platform/app_store/app_store.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "platform/push_service.h"
#include "platform/social_network/social_network.h"
#include "tests/driver/logged_errors.h"
#include "tests/driver/player.h"
#include "tests/driver/sights.h"
#include "tests/driver/surgery.h"
#include "tests/temporary_folder.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <iostream>
#include <map>
#include <sstream>

using namespace engine;
using platform::Publisher;
using platform::PublisherServer;

namespace {

/// The words of one command line.
class Words {
public:
    explicit Words(const std::string& line) : words_(line) {}

    // The argument ends the sentence of the error: word("a path") at the end of the line throws
    // "say a path", which carryOut prints.
    std::string word(const char* what) {
        std::string value;
        if (!(words_ >> value)) throw CommandError(std::string("say ") + what);
        return value;
    }
    double number(const char* what) {
        const std::string text = word(what);
        std::size_t end = 0;
        double value = 0;
        try {
            value = std::stod(text, &end);
        } catch (const std::exception&) {
        }
        // stod stops at the first character it can't read, and end tells how far it came: for "5x"
        // that is 1 of 2. For "x" it throws, and end stays 0. Both are refused here, since word
        // gives at least one character.
        if (end != text.size()) throw CommandError(text + " is no number");
        return value;
    }
    double numberOr(double otherwise) { return isAtEnd() ? otherwise : number("a number"); }
    /// A value of an enumeration, written as it likes.
    template <NamedEnum E>
    E value(const char* what) {
        // Case doesn't matter, so "agrees" finds Agrees. A wrong name is answered with the list of
        // the right ones.
        const std::string name = word(what);
        if (const auto value = enumValueIgnoringCase<E>(name)) return *value;
        std::string known;
        for (const EnumMember& member : enumMembers<E>()) known += fmt::format(" {}", member.name);
        throw CommandError(fmt::format("{} isn't {}, which is one of{}", name, what, known));
    }
    glm::vec2 place() {
        const auto x = static_cast<float>(number("x"));
        return {x, static_cast<float>(number("y"))};
    }
    bool isOn() {
        const std::string state = word("on or off");
        if (state != "on" && state != "off") throw CommandError("say on or off");
        return state == "on";
    }
    // Skips blanks first, so that spaces at the end of a line don't pass for another word.
    bool isAtEnd() { return (words_ >> std::ws).eof(); }
    std::string rest() {
        std::string text;
        // Blanks before the text go, those inside and after it stay. At the end of the line the
        // text is empty, which several commands take as left out.
        std::getline(words_ >> std::ws, text);
        return text;
    }

private:
    std::istringstream words_;
};

/// "90s", "5m", "3h" or "2d".
TimeSpan duration(std::string text) {
    if (text.starts_with('+')) text.erase(0, 1);
    const std::map<char, double> secondsOf{{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    // back needs at least one character, so an empty text is sorted out first and meets the same
    // error as an unknown unit, such as the 0 in "90".
    const auto unit = text.empty() ? secondsOf.end() : secondsOf.find(text.back());
    if (unit == secondsOf.end()) throw CommandError("a duration is written like +90s, +5m, +3h or +2d");
    text.pop_back();
    // "+5m" has become "5" here, and times 60 makes 300 seconds; "1.5h" makes 5400. A unit alone
    // leaves an empty text, for which word throws.
    return TimeSpan::fromSeconds(Words(text).number("how long") * unit->second);
}

// Writes a finished department into the profile and fills it with staff. The entry is made first,
// since the steps after it refer to it by its room.
void giveDepartment(int room, game::DepartmentType type, int level) {
    game::ProfileManager& profiles = *game::ProfileManager::Instance();
    game::LocalProfileData& profile = *profiles.LocalProfileData;
    profiles.CreateNewDepartmentEntry(0, room, type);
    profile.FinishConstructionInDepartment(0, room);
    profiles.GetDepartmentData(0, room)->Level = level;
    const auto row = game::DataManager::Instance()->RoomsTypeDataMap.get(type);
    int places = game::getStaffSlots(*row, level);
    // Takes those who fit in the order of the table until the level's places are full. When too
    // few are left, the other places stay empty, and the command still succeeds.
    for (const auto& [id, staff] : game::DataManager::Instance()->StaffConfigurationDataMap) {
        if (places == 0) break;
        // Staff that the player has already are passed over, so a second department of the same
        // kind gets other people.
        if (profile.hasStaffProfileDataByType(id) || staff->STAFFCATEGORY != row->STAFFCATEGORY) continue;
        game::GameData::Items()->get(id)->Balance(1, "Driver", "Driver");
        profiles.AddStaffToDepartment(0, room, profile.AddNewStaff(id, 0, 0, 0));
        --places;
    }
}

/// In the profile and for the running game.
void bringMissionTo(const std::string& id, game::MissionStates state) {
    auto& profile = *game::ProfileManager::Instance()->LocalProfileData;
    // A care mission is told by its entry in this map. Its state is looked up by name in the other
    // enumeration; a state without a namesake there leaves the mission as it was, and no error is
    // thrown.
    if (const auto care = game::PassiveMissionManager::Instance()->PassiveMissionStatus.get(id)) {
        // They know fewer states, and are over when they are killed.
        care->passiveMissionState =
            enumValue<game::PassiveMissionStates>(enumName(state)).value_or(care->passiveMissionState);
        profile.changePassiveMissionState(id, *care);
        return;
    }
    auto& mission = profile.MissionStates.findOrAdd(id);
    if (!mission) mission = std::make_shared<game::ProfileMissionData>();
    mission->missionState = state;
    // The running game keeps a status of its own beside the profile, and without this step the two
    // would disagree. A mission that it doesn't hold is changed in the profile alone.
    if (const auto status = game::MissionManager::Instance()->MissionStatus.get(id)) status->missionState = state;
    // A mission that is over leaves both lists. For other states they stay as they are.
    if (state != game::MissionStates::Completed && state != game::MissionStates::Killed) return;
    for (auto* list : {&profile.ListMissions, &profile.HiddenMissions})
        std::erase_if(*list, [&](const auto& each) { return each->id == id; });
}

void printLog() {
    static const std::map<log::Level, const char*> labels{
        {log::Level::Info, ""}, {log::Level::Warning, "warning: "}, {log::Level::Error, "error: "}};
    for (const log::Line& line : log::recent()) std::cout << "  " << labels.at(line.level) << line.text << "\n";
    // Cleared so that the next `log` begins with what comes after this one.
    log::clear();
}

/// The messages of the push service, and what happens to them.
void push(Player& player, Words& words) {
    using platform::PushService;
    auto& service = PushService::get();
    const std::string what = words.isAtEnd() ? "list" : words.word("what");
    // Both flags are set each time, so these three words exclude each other: "refuses" ends
    // "forbidden", and "works" clears both.
    if (what == "refuses" || what == "forbidden" || what == "works") {
        PushService::refuses = what == "refuses";
        PushService::isForbidden = what == "forbidden";
    } else if (what == "list") {
        for (const auto& notice : service.notices())
            std::cout << "  " << notice.id << " " << notice.due.toString()
                      << (notice.isDelivered ? " came: " : " waits: ") << notice.message << "\n";
    } else {
        const std::string id = words.word("the id of a message");
        // What cancel reports to its callback is ignored, so it counts as done whatever the id.
        // deliver and open return whether they worked, and a word that is none of the three stays
        // undone and ends in the error.
        bool isDone = what == "cancel";
        if (what == "cancel") service.cancel(id, [](const std::string&) {});
        if (what == "deliver") isDone = service.deliver(id);
        if (what == "open") isDone = service.open(id);
        if (!isDone) throw CommandError("no such message can be told to " + what);
        player.playFrames(2);
    }
}

// run takes its own words from the line and throws to fail. Returning means success, even if words
// are left over. In the help, usage comes right after the command's name, so it begins with the
// arguments.
struct Command {
    const char* usage;
    std::function<void(Player&, Words&)> run;
};

// The seconds that await, gone and follow wait unless the line says otherwise.
constexpr double patience = Player::patience;

// One for the whole script: what `expect error` announces holds for later commands too, and main
// asks at the end which of it hasn't come.
LoggedErrors loggedErrors;

/// Waits a moment for the value: the publisher answers, and counters count up.
void expectValue(Player& player, const std::string& what, const std::string& wanted,
                 const std::function<std::string()>& value) {
    constexpr double longest = 5, step = 0.1;
    // Looks first and waits after, so a value that is right already costs no time. One that gets
    // right after 0.35 seconds is seen at 0.4, after the fourth step; after about 5 seconds the
    // loop gives up. value runs afresh each time, so the error tells the latest one.
    for (double waited = 0; value() != wanted && waited < longest; waited += step) player.wait(step);
    if (value() != wanted) throw CommandError(fmt::format("{} is \"{}\", not \"{}\"", what, value(), wanted));
}

void expect(Player& player, Words& words) {
    const std::string kind = words.word("wallet, text, profile, sound, error or errors");
    // These two come before the name is read: `errors` has no more words, and `error` takes the
    // rest of the line, blanks included. Both work ahead, so they belong before the command that
    // causes the error.
    if (kind == "errors") return loggedErrors.allowAll();
    if (kind == "error") return loggedErrors.announce(words.rest());
    const std::string name = words.word("a name or a path");
    if (kind == "sound") {
        // The blank in the comparison makes the name match as a whole: "Click" isn't found in an
        // entry that ends with "DoubleClick".
        const auto isIt = [&name](const std::string& sound) { return sound.ends_with(" " + name); };
        if (std::ranges::none_of(player.takeSounds(), isIt)) throw CommandError(name + " wasn't heard");
        return;
    }
    const std::string wanted = words.rest();
    // The lambdas refer to name and player and are called again for each look, so expectValue sees
    // the books, the screen and the saved profile as they change.
    const std::map<std::string, std::function<std::string()>> values{
        {"wallet", [&] { return std::to_string(Publisher::get().ledger().books().amountOf(name)); }},
        {"text", [&] { return player.textOf(name); }},
        {"profile", [&] {
             // "PlayerRankAndLevel/Level" becomes the pointer "/PlayerRankAndLevel/Level". Text is
             // compared without its quotes, other values as JSON, so the number 2 is "2". A path
             // that isn't there throws and fails the command at once, without waiting.
             const Json saved = Json::parse(KeyValueStore::get().text("localSave")).at(Json::json_pointer("/" + name));
             return saved.is_string() ? saved.get<std::string>() : saved.dump();
         }}};
    if (!values.contains(kind)) throw CommandError("nothing can be expected of " + kind);
    expectValue(player, name, wanted, values.at(kind));
}

void chooseMachine(FrameLengths& frames, const std::string& name) {
    const std::map<std::string, FrameLengths::Machine> machines{
        {"usual", FrameLengths::usual}, {"slow", FrameLengths::slow}, {"stalling", FrameLengths::stalling}};
    if (machines.contains(name)) return frames.playOn(machines.at(name));
    const auto rate = static_cast<float>(Words(name).number("frames a second"));
    // Turned round so that it catches "nan" too, which stod reads as a number and which is not
    // above 0.
    if (!(rate > 0)) throw CommandError("a machine plays some frames a second");
    // 50 gives frames of 0.02 seconds each. shareOfStalls keeps its 0, so take draws no stall.
    frames.playOn({.shortest = 1 / rate, .longest = 1 / rate});
}

// Made at the first call and kept. The map sorts by name, so the order of the entries here matters
// neither to carryOut nor to the help.
const std::map<std::string, Command>& commands() {
    static const std::map<std::string, Command> all{
        {"veteran",
         {"on a new folder: a player whose story is over and whose guides are seen, with a new player's rooms and "
          "money; waits until the hospital is open",
          [](Player& player, Words&) { player.beginAsVeteran(); }}},
        {"seed",
         {"N: before the first frame; chooses what comes by chance, in place of WHISKERFIELD_SEED or 1",
          [](Player& player, Words& words) { player.seed(static_cast<unsigned>(words.number("a seed"))); }}},
        {"machine",
         {"usual (frames of 16.7 to 17.5 ms), slow (20 a second), stalling (5 to 80 ms, now and then 250), or an even "
          "number of frames a second",
          [](Player& player, Words& words) { chooseMachine(player.frameLengths, words.word("what kind")); }}},
        {"expect",
         {"wallet NAME N: by the publisher's books\n"
          "  expect text PATH TEXT: on the screen\n"
          "  expect profile PATH VALUE: in the saved profile, such as PlayerRankAndLevel/Level 2\n"
          "  expect sound NAME: it began since the last time that sounds were asked for\n"
          "  expect error TEXT: errors with these words will be logged; any other fails its command\n"
          "  expect errors: from here on, no logged error fails a command",
          expect}},
        {"see",
         {"the controls, labels, marks and guides on the screen: kind, x, y, state, path and text",
          [](Player&, Words&) { std::cout << sights(); }}},
        {"quick",
         {"on or off: draws only for pictures, and not whenever something shows for the first time",
          [](Player& player, Words& words) { player.isQuick = words.isOn(); }}},
        {"frames",
         {"N", [](Player& player, Words& words) { player.playFrames(static_cast<int>(words.number("how many"))); }}},
        {"wait", {"SECONDS", [](Player& player, Words& words) { player.wait(words.number("how long")); }}},
        {"await",
         {"PATH [SECONDS]: until it is on the screen",
          [](Player& player, Words& words) {
              // Has a line of its own because C++ doesn't fix the order in which a call's
              // arguments are evaluated, while the words must be taken from left to right. Other
              // commands with several words do the same.
              const std::string path = words.word("a path");
              player.waitFor(path, words.numberOr(patience));
          }}},
        {"gone",
         {"PATH [SECONDS]: until it is no longer on the screen",
          [](Player& player, Words& words) {
              const std::string path = words.word("a path");
              player.waitUntilGone(path, words.numberOr(patience));
          }}},
        {"open",
         {"SCENE: any panel, pop-up or full scene, with what it shows by default",
          [](Player& player, Words& words) { player.open(words.word("a scene")); }}},
        {"tap",
         {"PATH or X Y",
          [](Player& player, Words& words) {
              // One word is a path, two are a place. So the first is read as a word, and turned
              // into a number once another follows: "tap 100 200" taps at x 100.
              const std::string first = words.word("what");
              if (words.isAtEnd()) return player.tap(first);
              const auto x = static_cast<float>(Words(first).number("x"));
              player.tapAt({x, static_cast<float>(words.number("y"))});
          }}},
        {"follow",
         {"[SECONDS]: taps what the game points to, as soon as it does",
          [](Player& player, Words& words) {
              const std::string followed = player.follow(words.numberOr(patience));
              std::cout << "  " << followed << "\n";
          }}},
        {"drag",
         {"X1 Y1 X2 Y2 [X3 Y3 ...] SECONDS",
          [](Player& player, Words& words) {
              std::vector<glm::vec2> points{words.place(), words.place()};
              double last = words.number("seconds");
              // The last number may be the seconds or the next x, so it is held back until the
              // line shows which. In "0 0 10 10 20 5 2", 20 is followed by more and becomes the x
              // of (20, 5); 2 ends the line and is the duration.
              while (!words.isAtEnd()) {
                  points.emplace_back(last, words.number("y"));
                  last = words.number("seconds");
              }
              player.drag(points, last);
          }}},
        {"finger",
         {"NUMBER down|to|up X Y: one of several fingers, which stays where it is until the next such command",
          [](Player& player, Words& words) {
              const int number = static_cast<int>(words.number("which finger"));
              const std::string what = words.word("down, to or up");
              player.moveFinger(number, what, words.place());
          }}},
        {"pinch",
         {"X Y STEPS: above 0 spreads the fingers",
          [](Player& player, Words& words) {
              const glm::vec2 center = words.place();
              player.pinch(center, static_cast<int>(words.number("steps")));
          }}},
        {"back", {"", [](Player& player, Words&) { player.pressBack(); }}},
        {"home",
         {"minimises the window for a second",
          [](Player& player, Words&) { player.leaveFor(TimeSpan::fromSeconds(1)); }}},
        {"type", {"TEXT", [](Player& player, Words& words) { player.type(words.rest()); }}},
        {"size",
         {"WIDTH HEIGHT: starts the game again in a window of so many pixels",
          [](Player& player, Words& words) { player.restartWithWindow(words.place()); }}},
        {"reward",
         {"KIND TEXT [PATH]: gives a mission's reward, such as Reputation 12 or TrainingCardEntry SkillCard_Small, and "
          "lets it fly from an object",
          [](Player& player, Words& words) {
              const auto kind = words.value<game::MissionRewardType>("a kind of reward");
              const std::string text = words.word("an amount or an id");
              player.giveReward(kind, text, words.rest());
          }}},
        {"mission",
         {"ID STATE: has a mission come that far, such as MI000 Completed",
          [](Player&, Words& words) {
              const std::string id = words.word("a mission");
              bringMissionTo(id, words.value<game::MissionStates>("a state"));
          }}},
        {"story",
         {"STEP: as if it had been told that far",
          [](Player&, Words& words) {
              game::profile().JumpToMainNarrativeThread(static_cast<int>(words.number("a step")));
          }}},
        {"explain",
         {"ID: has the guide explain nothing else, and this once it is on the screen, such as EnergyGive",
          [](Player&, Words& words) {
              const auto id = words.value<game::GodBoxID>("what the guide can explain");
              // Looked up before anything changes, so that an id without a row leaves the guide as
              // it was.
              const auto row = game::DataManager::Instance()->GodboxDataMap.get(id);
              if (!row) throw CommandError("the guide has no words for " + enumName(id));
              game::ProfileManager::Instance()->LocalProfileData->RemoveGodBoxSeenData(id);
              // A copy, so the changes below don't touch what guideLessons has. In it each lesson
              // counts as learnt except the one asked for: with EnergyGive, isLearnt is false for
              // that one and true for the others.
              game::GuideLessons lessons = game::guideLessons();
              for (auto& [each, lesson] : lessons) {
                  lesson.isDue = {};
                  lesson.isLearnt = [isOther = each != id] { return isOther; };
              }
              // Whichever mission the guide asks about is said to be in the first state that the
              // row demands, so the story needn't have come that far. front needs a row that
              // demands at least one state.
              game::GodBoxManager::Instance()->teach(
                  std::move(lessons), {.stateOfListed = [state = row->Missionstatusrequired.front()](const auto&) {
                      return std::optional(state);
                  }});
              game::GodBoxManager::RequestGodBoxDisplay(id);
          }}},
        {"surgery",
         {"KIND|OPERATION|OPBLOCK|TEMPLATE [DIFFICULTY [EMERGENCY [STEP]]]: a practice surgery's brief, or one "
          "operation at "
          "once; OpBlockTapWound needs three taps, and may bring an emergency such as Heartbeat after the first, or "
          "after STEP",
          [](Player& player, Words& words) {
              const std::string name = words.word("a surgery");
              // An emergency therefore needs a difficulty before it: "OpBlockTapWound Heartbeat"
              // fails, as Heartbeat is no number. Emergency and step go on unsplit, for
              // beginSurgery to read.
              const int difficulty = static_cast<int>(words.numberOr(1));
              beginSurgery(player, name, difficulty, words.rest());
          }}},
        {"tickets",
         {"N: for the live event that takes place",
          [](Player&, Words& words) {
              game::MissionEventManager::Instance()->AddEventScore(static_cast<int>(words.number("how many")));
          }}},
        {"heal", {"is done with the operation at once, and well", [](Player& player, Words&) { heal(player); }}},
        {"tool",
         {"NAME: takes it, such as SCALPEL",
          [](Player& player, Words& words) { takeTool(player, words.word("a tool")); }}},
        {"stroke",
         {"PATH [PATH ... SECONDS]: leads the finger over the patient from object to object, or taps one",
          [](Player& player, Words& words) {
              std::vector<std::string> paths{words.word("an object")};
              while (!words.isAtEnd()) paths.push_back(words.word("an object"));
              double seconds = 0;
              // The words were all gathered as paths; if there is more than one, the last is taken
              // back as the seconds. "A B 2" goes from A to B in 2 seconds, "A" alone is a tap
              // with 0 seconds, and "A B" fails, since B is no number.
              if (paths.size() > 1) {
                  seconds = Words(paths.back()).number("seconds");
                  paths.pop_back();
              }
              stroke(player, paths, seconds);
          }}},
        {"shot", {"FILE.png", [](Player& player, Words& words) { player.takePicture(words.word("a file")); }}},
        {"tree", {"[PATH]", [](Player& player, Words& words) { std::cout << player.tree(words.rest()); }}},
        {"look",
         {"SCENE: lays it over the game, as its file is now",
          [](Player& player, Words& words) { player.look(words.word("a scene")); }}},
        {"view",
         {"SCENE: shows it alone, as its file is now, in place of the game",
          [](Player& player, Words& words) { player.view(words.word("a scene")); }}},
        {"pace",
         {"how long this machine takes for a frame of what is shown now",
          [](Player& player, Words&) {
              const Player::Pace pace = player.measurePace();
              std::cout << "  " << pace.frame << " ms, " << pace.allProcessors << " ms of all processors\n";
          }}},
        {"textures",
         {"what the graphics card keeps of the pictures that come in the background",
          [](Player&, Words&) {
              std::cout << "  " << static_cast<double>(TextureLoader::get().cardBytes()) / 1e6 << " MB\n";
          }}},
        {"light",
         {"full or simple: how scenes under a lamp are drawn from now on, whatever the machine can do",
          [](Player&, Words& words) { DrawingPower::isWeakForced = words.word("full or simple") == "simple"; }}},
        {"scene", {"", [](Player& player, Words&) { std::cout << player.scenes(); }}},
        {"profile",
         {"[KEY]: what the device keeps",
          [](Player&, Words& words) {
              const std::string wanted = words.rest();
              for (const std::string& key : KeyValueStore::get().keys())
                  if (wanted.empty() || key == wanted)
                      std::cout << "  " << key << " = " << KeyValueStore::get().text(key) << "\n";
          }}},
        {"network",
         {"on or off",
          [](Player& player, Words& words) {
              player.setNetwork(words.isOn() ? NetworkReachability::Reachable : NetworkReachability::NotReachable);
          }}},
        {"config",
         {"JSON: laid over what the publisher's configuration says; null leaves none of it",
          [](Player&, Words& words) { PublisherServer::configurationPatch = Json::parse(words.rest()); }}},
        {"bundle",
         {"NAME missing, truncated, broken or whole: what the asset server gives",
          [](Player& player, Words& words) {
              const std::string bundle = words.word("a bundle");
              player.spoilServer(bundle, words.word("how it is"));
          }}},
        {"clock",
         {"+DURATION: as if the game had been closed",
          [](Player& player, Words& words) { player.restartAfter(duration(words.word("how long"))); }}},
        {"date",
         {"YYYY-MM-DD: starts the game again on the morning of that day, which should be later than what was played",
          [](Player& player, Words& words) {
              const auto day = DateTime::parse(words.word("a day"));
              if (!day) throw CommandError("a day is written like 2026-12-24");
              player.restartOn(*day + TimeSpan::fromHours(9));
          }}},
        {"leave",
         {"+DURATION: minimises the window for so long",
          [](Player& player, Words& words) { player.leaveFor(duration(words.word("how long"))); }}},
        {"kill", {"and start it again: the game couldn't save", [](Player& player, Words&) { player.killAndStart(); }}},
        {"buy",
         {"BUNDLE [unopened]: and open the boxes in it",
          [](Player& player, Words& words) {
              const auto bundle = game::GameData::Bundles()->get(words.word("a bundle"));
              if (!bundle) throw CommandError("there is no such bundle");
              if (!bundle->Buyable()) throw CommandError("the player can't pay for it");
              // Captures nothing, like the callback for the prizes below, so either may still run
              // after this command has returned, should the answer take longer than the five
              // frames played at the end.
              const auto bought = [](const auto&) { std::cout << "  bought\n"; };
              if (words.rest() == "unopened")
                  bundle->Buy("Driver", "Driver", "", "", bought);
              else
                  bundle->BuyAndOpenGacha("Driver", "Driver", "", "", bought, [](const auto& update, const auto&) {
                      for (const auto& prize : update.items) std::cout << "  won " << prize.name << "\n";
                      for (const auto& prize : update.currencies) std::cout << "  won " << prize.name << "\n";
                  });
              player.playFrames(5);
          }}},
        {"restart", {"", [](Player& player, Words&) { player.restartAfter(TimeSpan()); }}},
        {"wallet",
         {"[NAME]: what the publisher's books say",
          [](Player&, Words& words) {
              const std::string wanted = words.rest();
              for (const auto& [name, amount] : Publisher::get().ledger().books().holdings())
                  if (wanted.empty() || name == wanted) std::cout << "  " << name << " = " << amount << "\n";
          }}},
        {"floor",
         {": the hospital may grow by a floor, as missions have it",
          [](Player&, Words&) {
              if (!game::HospitalFloorManager::Instance()->AddExpansionFloor(true, true))
                  throw CommandError("the log says why it can't grow");
              // Saved at once, so that the floor outlasts even a `kill`, which leaves the game no
              // time to save.
              game::ProfileManager::Instance()->SaveProfile();
          }}},
        {"department",
         {"ROOM TYPE [LEVEL]: gives the player a finished one with its staff, such as 203 WARD 2; there after a "
          "restart",
          [](Player& player, Words& words) {
              const int room = static_cast<int>(words.number("a room"));
              const auto type = words.value<game::DepartmentType>("a type of department");
              giveDepartment(room, type, static_cast<int>(words.numberOr(1)));
              player.playFrames(5);
          }}},
        {"boost",
         {"ID [LEVEL]: starts a boost, such as PAT01",
          [](Player&, Words& words) {
              const std::string id = words.word("a boost");
              const int level = static_cast<int>(words.numberOr(1));
              if (!game::GameBoostsManager::Instance()->StartGameBoost(id, level)) throw CommandError("it can't start");
          }}},
        {"push",
         {"[deliver|open|cancel ID, refuses, forbidden or works]: the messages that the player gets, and what comes of "
          "them",
          [](Player& player, Words& words) { push(player, words); }}},
        {"tracked",
         {"what the publisher was told",
          [](Player&, Words&) {
              for (const auto& [name, parameters] : Publisher::get().trackedEvents())
                  std::cout << "  " << name << " " << parameters << "\n";
          }}},
        {"server",
         {"answers|fails|silent|refuses [SECONDS]: how the publisher's server works from here on",
          [](Player&, Words& words) {
              PublisherServer::mood = words.value<platform::ServerMood>("what the server can do");
              // Falls back to 0 when the line names no seconds, so the delay of an earlier
              // `server` line doesn't linger. `payments` and `friends` do likewise.
              PublisherServer::seconds = words.numberOr(0);
          }}},
        {"numbers",
         {"on|off: starts the game again, with a publisher that numbers its answers or one that doesn't",
          [](Player& player, Words& words) {
              PublisherServer::numbersRequests = words.isOn();
              player.restartAfter({});
          }}},
        {"goods",
         {"SEARCH: the publisher's items and bundles, such as name:Energy; isGacha:false",
          [](Player&, Words& words) {
              const std::string search = words.rest();
              for (const auto& item : game::GameData::Items()->Search(search))
                  std::cout << "  item " << item->Data.name << "\n";
              for (const auto& bundle : game::GameData::Bundles()->Search(search))
                  std::cout << "  bundle " << bundle->Data.name << "\n";
          }}},
        {"payments",
         {"asks|pays|cancels|declines|paysSilently|paysTwice|forges|reuses|fails [SECONDS]: what the app store does",
          [](Player&, Words& words) {
              platform::AppStore::mood = words.value<platform::PaymentMood>("what the app store can do");
              platform::AppStore::seconds = words.numberOr(0);
          }}},
        {"friends",
         {"asks|agrees|cancels|refuses [SECONDS]: what the social network does with each request",
          [](Player&, Words& words) {
              // Also decides a request that waits but shows no sheet yet, since SocialNetwork::ask
              // reads mood when the answer falls due.
              platform::SocialNetwork::mood = words.value<platform::NetworkMood>("what the social network can do");
              platform::SocialNetwork::seconds = words.numberOr(0);
          }}},
        {"player",
         {"NAME: who logs in at the social network from now on",
          [](Player&, Words& words) { platform::SocialNetwork::player = words.rest(); }}},
        {"device",
         {"[NAME]: goes on playing on another device, or on the first one",
          [](Player& player, Words& words) { player.takeUpDevice(words.rest()); }}},
        {"sdk",
         {"MESSAGE [TEXT]: has the publisher's services say it, such as UserDataSyncError\n"
          "  sdk METHOD [ARGUMENTS]: has them do something, such as requestSplashScreen [\"News\"]",
          [](Player& player, Words& words) {
              const std::string name = words.word("a message or a method");
              const std::string rest = words.rest();
              // The first letter tells the two apart: "UserDataSyncError" is a message and goes
              // out with the rest as plain text, "requestSplashScreen" is a method and takes a
              // JSON list, which is empty when nothing follows. The cast is needed because isupper
              // is undefined for a negative char.
              if (std::isupper(static_cast<unsigned char>(name.front())))
                  Publisher::get().send(name, rest);
              else
                  std::cout << "  " << Publisher::get().call(name, Json::parse(rest.empty() ? "[]" : rest)) << "\n";
              player.playFrames(2);
          }}},
        {"log", {"lines since the last time", [](Player&, Words&) { printLog(); }}},
        {"sounds",
         {"that began since the last time, with the second of each; not what a film brings along",
          [](Player& player, Words&) {
              for (const std::string& sound : player.takeSounds()) std::cout << "  " << sound << "\n";
          }}},
    };
    return all;
}

// Plays one line and tells whether it went well. The output ends with "ok" or "error: ...", except
// after `help`, and endl flushes it, so a program that writes commands into a pipe can wait for
// the answer. What a command throws fails that line alone, and the player can take the next.
bool carryOut(Player& player, const std::string& line) {
    Words words(line);
    try {
        const std::string name = words.word("a command");
        const auto command = commands().find(name);
        // `help` has no entry in the table: it takes the way of an unknown command, which prints
        // the list, and leaves before the error.
        if (command == commands().end()) {
            for (const auto& [known, about] : commands()) std::cout << "  " << known << " " << about.usage << "\n";
            if (name == "help") return true;
            throw CommandError("there is no command " + name);
        }
        command->second.run(player, words);
        // A command that did what it should still fails if the game has meanwhile logged an error
        // that wasn't announced.
        loggedErrors.requireNone();
        std::cout << "ok" << std::endl;
        return true;
    } catch (const std::exception& error) {
        // Taking them empties the list, so they are charged to this command and not again to the
        // next.
        for (const std::string& logged : loggedErrors.takeUnannounced()) std::cout << "  logged: " << logged << "\n";
        std::cout << "error: " << error.what() << std::endl;
        return false;
    }
}

}  // namespace

int main(int count, char** arguments) {
    // Made before the player, so it goes after it, and the game can still write there while it
    // ends. With --data it stays unused.
    const TemporaryFolder fresh;
    std::filesystem::path folder = fresh.path();
    bool stopsAtError = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = arguments[i];
        // --data as the last word has no folder after it and so ends in the usage text, with exit
        // code 2.
        if (option == "--data" && i + 1 < count) {
            folder = arguments[++i];
        } else if (option == "--stop-at-error") {
            stopsAtError = true;
        } else {
            std::cerr << "usage: driver [--data FOLDER] [--stop-at-error]\n";
            return 2;
        }
    }
    log::echo(false);
    bool allWentWell = true;
    // Begins before the player, so that errors at the game's start are heard, and ends after it,
    // so that those at its end are too. Errors from the start are charged to the first command.
    const Hold listening = loggedErrors.listen();
    try {
        // The player lives in this block, so the game has shut down before complaintsAtEnd is
        // asked below. carryOut deals with what a command throws, which leaves the catch here
        // mainly to a game that fails to start.
        Player player(folder);
        // Asks about the failure before getline, so with --stop-at-error the lines after the
        // failed one stay unread.
        for (std::string line; (allWentWell || !stopsAtError) && std::getline(std::cin, line);) {
            if (line.empty() || line.starts_with('#')) continue;
            std::cout << "> " << line << "\n";
            // &= runs carryOut whatever came before, and one failure keeps the result false to the
            // end.
            allWentWell &= carryOut(player, line);
        }
    } catch (const std::exception& error) {
        std::cerr << "Whiskerfield can't start: " << error.what() << "\n";
        return 1;
    }
    // After a failure the complaints are left out: a script that stopped early may not have
    // reached the errors it announced. The exit code is 0 only if the commands went well and no
    // complaint is left.
    if (!allWentWell) return 1;
    // The game has ended by now, which can go wrong too.
    const std::vector<std::string> complaints = loggedErrors.complaintsAtEnd();
    for (const std::string& complaint : complaints) std::cout << "error: " << complaint << "\n";
    return complaints.empty() ? 0 : 1;
}

/*
 * Plays the game's economy against the real tables, without scenes or widgets, to see whether the
 * numbers carry a player through. Player copies missions and prices from the tables, and every
 * visit advances the day, collects earnings, completes missions, buys rooms and raises the level.
 * Cash, reputation, rooms and finished missions are shared by these steps, so their order within a
 * visit affects the outcome. The tests run many visits with different tastes and check the story,
 * the balance of incomes and the rooms built.
 */
#include "game/data/condition_tables.h"
#include "game/data/department_tables.h"
#include "game/data/mission_tables.h"
#include "game/data/narrative_tables.h"
#include "game/data/research_tables.h"
#include "game/data/room_logic_tables.h"
#include "game/data/side_mission_tables.h"
#include "game/data/staff_tables.h"
#include "game/data/types/mission_reward_type.h"
#include "game/data/types/mission_types.h"
#include "tests/game/data/our_tables.h"

#include <algorithm>
#include <map>
#include <optional>
#include <ranges>
#include <set>

using namespace game;

namespace {

/// Somebody who looks in on the hospital four times a day, does what the missions ask, and builds and upgrades what he
/// can pay for. Rough where it may be: he has all the staff that he needs, and they are tired for half of the time.
class Player {
public:
    /// What he spends his money on first. The contrary one fills the house with rooms that no mission asks for.
    enum class Taste { WhatMissionsAsk, WhatIsCheapest, WhatNobodyAsks };

    // Loads the missions of both tables into one list and builds the starting rooms. Those are
    // built on day 0 without hours, so they begin at level 1 with nothing pending. The manager is
    // kept by reference and has to outlive the player.
    Player(const DataManager& data, const Table& prices, Taste taste) : data_(data), taste_(taste) {
        // A row without a price is left out, and whatIsOnOffer then skips whatever it would have
        // sold.
        for (const Json& row : prices.json())
            if (row.contains("price")) prices_[row["bundle"]] = row["price"];
        for (const auto& [id, row] : data.MissionDataMap)
            add({id, row->Conditionid, row->OBJECTIVEFAMILY, row->Objectiveid, row->Objectiveamount,
                 row->OBJECTIVEAMOUNTTYPE == ObjectiveAmountType::Local, row->Playerlevelrequired,
                 row->Missionrewardtype, row->Missionrewardamount, row->Difficulty, row->Repeatetimes,
                 row->Daystorepeat});
        // Passive missions ask for a room level and have no difficulty, repeats or pause; those
        // fields keep their zeros.
        for (const auto& [id, row] : data.PassiveMissionDataMap)
            add({id, row->Conditionid, ObjectiveFamily::DepartmentsUpgraded, enumName(row->DEPARTMENTTYPE),
                 row->Mindepartmentlevel, false, row->Playerlevelrequired, row->Rewardstype, row->Rewardsamount});
        const auto& start = *data.FTUEConfigurationData.front();
        for (const std::string& name : start.Departmenttypename)
            if (const auto type = enumValue<DepartmentType>(name); type && *type != DepartmentType::NONE) build(*type);
    }

    void visit() {
        // Finished work has to be settled before collecting, so that a new room or level earns on
        // this visit. Money from rooms and missions is then there to spend.
        day += 1.0 / 4;
        finishBuilding();
        collect();
        playSideMissions();
        // A mission that opens in one round can be completed in the next at the earliest. Several
        // rounds let it open and finish within one visit, and let those that depend on it follow.
        for (int round = 0; round < 3; ++round) playMissions();
        spend();
        // Each level is paid for with reputation and the rest carries over, so one visit can raise
        // several levels. The cash given here comes after spend, so it waits for the next visit,
        // and it is not booked as mission income.
        while (const auto next = data_.PlayerLevelDataMap.get(level + 1)) {
            if (reputation_ < next->Levelreputationrequirement) break;
            reputation_ -= next->Levelreputationrequirement;
            ++level;
            cash += give(next->Rewardtypes, next->Rewards);
        }
    }

    bool hasFinishedStory() const { return episode > episodes_; }
    std::string openMissions() const {
        std::string text;
        for (const Mission& mission : missions_)
            if (mission.isOpen) text += mission.id + " ";
        return text;
    }
    // Counts finished rooms. One that is being upgraded still counts; one under construction has
    // level 0 and does not.
    int rooms(DepartmentType type) const {
        return static_cast<int>(
            std::ranges::count_if(rooms_, [&](const Room& room) { return room.type == type && room.level > 0; }));
    }
    /// The cheapest thing that he could still build or upgrade.
    std::optional<double> nextPrice() const {
        const auto offers = whatIsOnOffer();
        return offers.empty() ? std::nullopt : std::optional(offers.front().price);
    }

    double day = 0;
    int level = 1, episode = 1, floors = 0;
    double cash = 500;
    /// By episode; those after the story have the next number.
    std::map<int, double> missionCash, hospitalCash;

private:
    // The constructor fills this by position, up to the pause, so the order of the fields must
    // match both calls of add. The rest is state: start is the measure when a local mission
    // opened, and next is the day from which it may open again.
    struct Mission {
        std::string id, condition;
        ObjectiveFamily family{};
        std::string subject;
        int amount = 0;
        bool isLocal = false;
        int playerLevel = 0;
        std::vector<std::string> rewardKinds, rewards;
        int difficulty = 0, repeats = 0, pause = 0;
        int container = 0;
        bool isOpen = false, isOver = false;
        double start = 0, next = 0;
    };
    // Level 0 is a room under construction. A readyOn above 0 is the day on which finishBuilding
    // raises the level, and 0 means that no work is pending.
    struct Room {
        DepartmentType type{};
        int level = 0;
        double readyOn = 0;
    };
    struct Offer {
        double price = 0, hours = 0;
        // An index into rooms_, valid until a room is added or removed.
        DepartmentType type{};
        /// None for a new room.
        std::optional<std::size_t> room;
        /// Money is kept for those that come first.
        int turn = 0;
    };

    void add(Mission mission) {
        if (mission.id == "FB001") return;
        // The episode comes from the mission's condition, so that row must exist. The highest
        // episode found marks the end of the story.
        mission.container = data_.ConditionsDataMap.get(mission.condition)->Containerepisode;
        episodes_ = std::max(episodes_, mission.container);
        missions_.push_back(std::move(mission));
    }

    // ---- The hospital ----

    /// What the room's own table says about its level.
    template <class Row>
    static double atLevel(const RowPtr<Row>& row, const auto& values, int level) {
        // Levels count from 1 and the lists from 0. A missing row gives 0, while a level below 1
        // or beyond the list throws, which is why callers skip rooms of level 0.
        return row ? static_cast<double>(values.at(static_cast<std::size_t>(level - 1))) : 0;
    }

    // Estimates what the rooms earned since the last visit. A first pass adds up how many patients
    // per hour can arrive, be treated and leave; a second pass earns with treatment slowed to the
    // narrowest of these. Rooms under upgrade go on working at their old level.
    void collect() {
        constexpr double playedHours = 0.25, awayHours = 5, staffShare = 0.5;
        // Staff work half of the time, so a patient every 60 seconds makes 0.5 * 3600 / 60 = 30
        // per hour.
        const auto perHour = [&](double seconds) { return staffShare * 3600 / seconds; };
        double arriving = 0, treated = 0, leaving = 0;
        // Beds are counted afresh on each visit, since the loop below adds to them.
        beds = 0;
        for (const Room& room : rooms_) {
            if (room.level < 1) continue;
            const auto& logic = data_.RoomsTypeDataMap.get(room.type)->Logicentryid;
            if (const auto row = data_.PatientGeneratorDataMap.get(logic))
                arriving += perHour(atLevel(row, row->Patientlapsesecs, room.level));
            if (const auto row = data_.CashLimiterDataMap.get(logic)) {
                leaving += perHour(atLevel(row, row->Patientlapsesecs, room.level));
                beds += atLevel(row, row->Bedsamount, room.level);
            }
            if (const auto row = data_.CashGeneratorDataMap.get(logic); row && room.type != DepartmentType::PHARMACY)
                treated += perHour(atLevel(row, row->Patientlapsesecs, room.level));
        }
        // With 30 arriving, 60 treated and 45 leaving per hour, the flow is 0.5 and treatment
        // rooms run at half speed. Without any treatment the flow is 0, which also avoids a
        // division by zero.
        const double flow = treated > 0 ? std::min({1.0, arriving / treated, leaving / treated}) : 0;
        double patients = 0;
        for (const Room& room : rooms_) {
            if (room.level < 1) continue;
            const auto row = data_.CashGeneratorDataMap.get(data_.RoomsTypeDataMap.get(room.type)->Logicentryid);
            if (!row) continue;
            const bool takesPatients = room.type != DepartmentType::PHARMACY;
            // The pharmacy was left out of the flow, so it earns at its full rate.
            const double rate = perHour(atLevel(row, row->Patientlapsesecs, room.level)) * (takesPatients ? flow : 1);
            // Played time counts in full, but time away is capped by what the room can store. At
            // 30 per hour with room for 20 cycles, that is 7.5 + min(150, 20) = 27.5.
            const double cycles =
                rate * playedHours + std::min(rate * awayHours, atLevel(row, row->Accumulationcycles, room.level));
            earn(cycles * row->Cashgenerated, hospitalCash);
            cashFromDepartments_ += cycles * row->Cashgenerated;
            cycles_[room.type] += cycles;
            if (takesPatients) patients += cycles;
        }
        discharged_ += patients;
        cycles_[DepartmentType::WARD] += patients;
        // Patients are shared out by the number of rooms: with two receptions, one ambulance
        // department and 90 patients, they get 60 and 30. A count above 0 also keeps the divisor
        // from being 0.
        for (const auto type : {DepartmentType::RECEPTION, DepartmentType::AMBULANCE_DEPT})
            if (const int count = rooms(type))
                cycles_[type] +=
                    patients * count / (rooms(DepartmentType::RECEPTION) + rooms(DepartmentType::AMBULANCE_DEPT));
    }

    // Books the amount under the current episode, so it has to be called before the episode moves
    // on.
    void earn(double amount, std::map<int, double>& source) {
        cash += amount;
        source[episode] += amount;
    }

    // ---- Missions ----

    double measure(ObjectiveFamily family, const std::string& subject) const {
        // Gives the current value of what a mission or condition asks for. A subject that is no
        // department becomes NONE, which does no harm to statistics, as they go by the text.
        const auto type = enumValueIgnoringCase<DepartmentType>(subject).value_or(DepartmentType::NONE);
        switch (family) {
            // A finished floor leaves rooms_ and lives on in the floors counter, so floors are not
            // counted like rooms.
            case ObjectiveFamily::Departments: return type == DepartmentType::EXPANSION_FLOOR ? floors : rooms(type);
            case ObjectiveFamily::DepartmentsBought:
                return type == DepartmentType::EXPANSION_FLOOR ? isFloorGranted_ : rooms(type);
            case ObjectiveFamily::DepartmentsUpgraded: {
                // Stays at -1 without such a room, which keeps it apart from one under
                // construction at level 0.
                int highest = -1;
                for (const Room& room : rooms_)
                    if (room.type == type) highest = std::max(highest, room.level);
                return highest;
            }
            case ObjectiveFamily::CyclesPerDepartment: return cycles_.contains(type) ? cycles_.at(type) : 0;
            case ObjectiveFamily::Statistics:
                if (subject == "PatientsDischarged") return discharged_;
                if (subject == "CashFromDepartments") return cashFromDepartments_;
                if (subject == "TotalBeds") return beds;
                if (subject == "TotalUpgrades") {
                    double upgrades = 0;
                    for (const Room& room : rooms_) upgrades += std::max(0, room.level - 1);
                    return upgrades;
                }
                if (subject == "TotalDepartments")
                    return static_cast<double>(
                        std::ranges::count_if(rooms_, [](const Room& room) { return room.level > 0; }));
                if (subject == "ReputationCollected") return reputationCollected_;
                // Statistics and families that are not simulated get a huge value, so that a
                // mission asking for them is fulfilled.
                return anything;
            default: return anything;
        }
    }

    bool canStart(const Mission& mission) const {
        const auto& condition = *data_.ConditionsDataMap.get(mission.condition);
        // Container 0 belongs to no episode and may start at any time.
        if (mission.container > 0 && mission.container != episode) return false;
        // A "NONE" ends the list. Every id before it must have been completed at least once.
        for (const std::string& id : condition.Missionidssucceed)
            if (id == "NONE")
                break;
            else if (!over_.contains(id))
                return false;
        for (std::size_t i = 0; i < condition.Conditionfamily.size() && condition.Conditionfamily[i] != "NONE"; ++i) {
            const double value =
                measure(*enumValue<ObjectiveFamily>(condition.Conditionfamily[i]), condition.Conditionid[i]);
            // Both directions include the limit: for an amount of 3, "Over" accepts 3 and more,
            // and any other direction accepts 3 and less.
            if (condition.Conditiondirection[i] == "Over" ? value < condition.Conditionamount[i]
                                                          : value > condition.Conditionamount[i])
                return false;
        }
        return true;
    }

    void playMissions() {
        // One surgery per round, so at most three on a visit. An open surgery that reaches the
        // check below uses up the turn even if its goal is not met yet.
        int surgeries = 1;
        for (Mission& mission : missions_) {
            if (!mission.isOpen) {
                if (mission.isOver || mission.next > day || !canStart(mission)) continue;
                mission.isOpen = true;
                // A local mission counts from its opening: if the measure stands at 40 and 10 are
                // asked for, it is done at 50. Others count from 0.
                mission.start = mission.isLocal ? measure(mission.family, mission.subject) : 0;
                continue;
            }
            if (level < mission.playerLevel) continue;
            const bool isSurgery = enumName(mission.family).starts_with("Surgeries");
            if (isSurgery && surgeries-- <= 0) continue;
            if (mission.family == ObjectiveFamily::Donation) {
                // A donation of soft currency waits until there is enough cash and then takes it.
                // Donations of other things cost nothing here.
                if (mission.subject == "SoftCurrency" && cash < mission.amount) continue;
                if (mission.subject == "SoftCurrency") cash -= mission.amount;
            } else if (const double value = measure(mission.family, mission.subject);
                       value != anything && value - mission.start < mission.amount) {
                continue;
            }
            mission.isOpen = false;
            // The count is tested before it goes down, so a mission with 2 repeats is played three
            // times.
            mission.isOver = mission.repeats-- <= 0;
            mission.next = day + mission.pause;
            // The id stays here even if the mission comes back, so those that depend on it are
            // freed by its first completion.
            over_.insert(mission.id);
            if (isSurgery) collectReputation(surgeryReputation(mission.difficulty));
            earn(give(mission.rewardKinds, mission.rewards), missionCash);
            if (mission.id.starts_with("ExpM")) {
                // The grant is a single flag that finishBuilding clears, so a second one before
                // the waiting floor is finished would add nothing.
                EXPECT_FALSE(isFloorGranted_) << mission.id << " is lost: the last floor still waits";
                isFloorGranted_ = true;
            }
        }
        const auto isDone = [&](const Mission& mission) {
            return mission.container != episode || over_.contains(mission.id);
        };
        // The episode moves on once each of its missions has been completed, by one step per round
        // at most. It stops one past the last, which is how hasFinishedStory knows the end.
        if (episode <= episodes_ && std::ranges::all_of(missions_, isDone)) ++episode;
    }

    /// The one that pays best of those on offer, with surgery and without.
    void playSideMissions() {
        for (const bool isSurgery : {true, false}) {
            double money = 0, fame = 0, count = 0;
            for (const auto& [id, row] : data_.SecondaryMissionDataMap)
                if (row->Repeatable && row->Unlocklevel <= level && level < row->Dropofflevel &&
                    enumName(row->OBJECTIVEFAMILY).starts_with("Surgeries") == isSurgery) {
                    ++count;
                    for (std::size_t i = 0; i < row->Missionrewardtype.size(); ++i)
                        (row->Missionrewardtype[i] == "Reputation" ? fame : money) +=
                            std::stod(row->Missionrewardamount[i]);
                    if (isSurgery) fame += surgeryReputation(row->Difficulty);
                }
            if (count == 0) continue;
            const double played = 2;
            // Two missions at the average pay for each kind: if three on offer pay 300 together,
            // this earns 2 * 300 / 3 = 200.
            earn(played * money / count, missionCash);
            collectReputation(played * fame / count);
        }
    }
    static double surgeryReputation(int difficulty) { return 6.0 + 6 * difficulty; }

    /// Answers the cash that is among the rewards.
    double give(const std::vector<std::string>& kinds, const std::vector<std::string>& amounts) {
        // Kinds and amounts are parallel lists, with the amounts written as text. Reputation is
        // booked here directly, cash is left to the caller, and other kinds are ignored.
        double money = 0;
        for (std::size_t i = 0; i < kinds.size(); ++i) {
            if (kinds[i] == "SoftCurrency") money += std::stod(amounts[i]);
            if (kinds[i] == "Reputation") collectReputation(std::stod(amounts[i]));
        }
        return money;
    }
    void collectReputation(double amount) {
        // The first figure is spent on levels, while the second only grows and answers missions
        // about reputation collected.
        reputation_ += amount;
        reputationCollected_ += amount;
    }

    // ---- Building ----

    void build(DepartmentType type, double hours = 0) {
        rooms_.push_back({type, hours > 0 ? 0 : 1, day + hours / 24});
        // A floor needs no place of its own; it brings new ones when it is finished.
        if (type == DepartmentType::EXPANSION_FLOOR) return;
        const std::size_t width = static_cast<std::size_t>(data_.RoomsTypeDataMap.get(type)->Slotsneeded);
        // The caller must know that a place is free: whatIsOnOffer checks this before it offers a
        // room, and the starting rooms have to fit into the first 12 places.
        const std::optional<std::size_t> place = freePlace(width);
        for (std::size_t i = 0; i < width; ++i) isTaken_.at(*place + i) = true;
    }
    /// Wide rooms leave no odd gaps.
    std::optional<std::size_t> freePlace(std::size_t width) const {
        // Goes forward in steps of the width, so a room of 2 is tried at 0, 2, 4. With place 0
        // taken it goes to 2 and leaves place 1 for a narrow room.
        for (std::size_t place = 0; place + width <= isTaken_.size(); place += width)
            if (std::ranges::none_of(std::views::iota(place, place + width),
                                     [&](std::size_t i) { return isTaken_[i]; }))
                return place;
        return std::nullopt;
    }

    void finishBuilding() {
        for (std::size_t i = 0; i < rooms_.size(); ++i) {
            Room& room = rooms_[i];
            if (room.readyOn <= 0 || room.readyOn > day) continue;
            room.readyOn = 0;
            if (room.type == DepartmentType::EXPANSION_FLOOR) {
                ++floors;
                isFloorGranted_ = false;
                // Each finished floor adds four free places at the end, so the rooms already
                // placed keep theirs.
                isTaken_.resize(isTaken_.size() + 4);
                // The next room moves into this index, so i steps back to keep the loop from
                // passing over it. The reference to the room is dead from here on.
                rooms_.erase(rooms_.begin() + static_cast<std::ptrdiff_t>(i--));
            } else {
                ++room.level;
            }
        }
    }

    bool isAllowed(DepartmentType type, int number) const {
        // The number tells which room of its type this would be, counted from 1. The limits hold
        // the player level needed for each number, and their length is the most that can be built.
        const auto& row = *data_.RoomsTypeDataMap.get(type);
        if (number > static_cast<int>(row.Reputationlimits.size()) ||
            row.Reputationlimits[static_cast<std::size_t>(number - 1)] > level)
            return false;
        // The second ward is looked up as "WARD_INSTANCE_02". Without such a row the room is not
        // allowed.
        const auto needs =
            data_.DepartmentPrerequisitesDataMap.get(fmt::format("{}_INSTANCE_{:02}", enumName(type), number));
        if (!needs) return false;
        for (std::size_t i = 0; i < needs->Staffrequired.size() && needs->Staffrequired[i] != "NONE"; ++i)
            if (std::ranges::count_if(data_.StaffConfigurationDataMap, [&](const auto& staff) {
                    return enumName(staff.second->STAFFCATEGORY) == needs->Staffrequired[i];
                }) < needs->Staffamountrequired[i])
                return false;
        for (std::size_t i = 0; i < needs->Departmentsrequired.size() && needs->Departmentsrequired[i] != "NONE"; ++i) {
            const std::string& other = needs->Departmentsrequired[i];
            // A level above 0 asks for one room that has reached it; otherwise the number of
            // finished rooms decides.
            if (const int wanted = needs->Departmentslevelrequired[i]; wanted > 0) {
                if (measure(ObjectiveFamily::DepartmentsUpgraded, other) < wanted) return false;
            } else if (rooms(*enumValue<DepartmentType>(other)) < needs->Departmentsamountrequired[i]) {
                return false;
            }
        }
        return true;
    }

    /// Whether an open mission, or a floor that waits to be built, asks for this.
    bool isWanted(DepartmentType type, int newLevel) const {
        // After the story any new room is welcome, but upgrades still need a mission that asks for
        // them.
        if (newLevel == 1 && hasFinishedStory()) return true;
        for (const Mission& mission : missions_) {
            if (!mission.isOpen || level < mission.playerLevel) continue;
            const bool isAbout = isSameName(mission.subject, enumName(type));
            if (isAbout && mission.family == ObjectiveFamily::Departments && newLevel == 1) return true;
            if (isAbout && mission.family == ObjectiveFamily::DepartmentsUpgraded) return true;
            if (mission.subject == "TotalBeds" && type == DepartmentType::WARD) return true;
            if (mission.subject == "TotalUpgrades" && newLevel > 1) return true;
            if (mission.subject == "TotalDepartments" && newLevel == 1) return true;
        }
        // A floor is wanted even without a mission; whatIsOnOffer lists it only after it has been
        // granted.
        return type == DepartmentType::EXPANSION_FLOOR;
    }

    std::vector<Offer> whatIsOnOffer() const {
        std::vector<Offer> offers;
        const auto offer = [&](DepartmentType type, int number, int newLevel, double seconds,
                               std::optional<std::size_t> room) {
            // The price of raising the second ward to level 3 is found under "WARD_2_level_3".
            // Without a price there is no offer, which is how upgrades come to an end.
            const auto price = prices_.find(fmt::format("{}_{}_level_{}", enumName(type), number, newLevel));
            if (price == prices_.end()) return;
            const bool asked = isWanted(type, newLevel);
            // Lower turns are bought first. Following the missions puts what they ask for at 0 and
            // the rest at 1. The contrary taste puts unasked new rooms at 0, asked ones at 1 and
            // upgrades at 2.
            const int turn = taste_ == Taste::WhatMissionsAsk  ? !asked
                             : taste_ == Taste::WhatIsCheapest ? 0
                             : room                            ? 2
                                                               : asked;
            offers.push_back({price->second, seconds / 3600, type, room, turn});
        };
        std::map<DepartmentType, int> numbers;
        for (std::size_t i = 0; i < rooms_.size(); ++i) {
            const Room& room = rooms_[i];
            // Numbers follow the order of rooms_, so busy rooms must be counted before they are
            // skipped, or those after them would get the wrong price.
            const int number = ++numbers[room.type];
            if (room.readyOn > 0 || room.level < 1) continue;
            // The upgrade time is read before the price is looked up, so the table of delays needs
            // an entry even for the highest level.
            offer(room.type, number, room.level + 1, upgradeSeconds(room), i);
        }
        for (const auto& [type, row] : data_.RoomsTypeDataMap) {
            if (row->Reputationlimits.empty()) continue;
            const bool isFloor = type == DepartmentType::EXPANSION_FLOOR;
            // One floor at a time: it must be granted and not yet under construction. Finished
            // floors are no longer in rooms_, so their number comes from the counter.
            if (isFloor && (!isFloorGranted_ || numbers[type] > 0)) continue;
            const int number = isFloor ? floors + 1 : numbers[type] + 1;
            if (!isAllowed(type, number) || (!isFloor && !freePlace(static_cast<std::size_t>(row->Slotsneeded))))
                continue;
            offer(type, number, 1, row->Buildingdelay[static_cast<std::size_t>(number - 1)], std::nullopt);
        }
        std::ranges::sort(offers, [](const Offer& a, const Offer& b) {
            return std::pair(a.turn, a.price) < std::pair(b.turn, b.price);
        });
        return offers;
    }
    // A room's details may stand in any of six tables under the same id, so all are tried and the
    // last match counts. The entry for the current level is the time to reach the next.
    double upgradeSeconds(const Room& room) const {
        const auto& logic = data_.RoomsTypeDataMap.get(room.type)->Logicentryid;
        double seconds = 0;
        const auto look = [&](const auto& map) {
            if (const auto row = map.get(logic)) seconds = atLevel(row, row->Upgradedelayssecs, room.level);
        };
        look(data_.PatientGeneratorDataMap);
        look(data_.CashGeneratorDataMap);
        look(data_.CashLimiterDataMap);
        look(data_.EnergyRegeneratorDataMap);
        look(data_.ContentUnlockerDataMap);
        look(data_.ResearchDepartmentDataMap);
        return seconds;
    }

    void spend() {
        // New rooms and upgrades are counted separately, and up to two of each may run at once.
        // Floors take up none of these turns.
        const auto busy = [&](bool isNew) {
            return std::ranges::count_if(rooms_, [&](const Room& room) {
                return room.readyOn > 0 && room.type != DepartmentType::EXPANSION_FLOOR && (room.level == 0) == isNew;
            });
        };
        // Some wait for minutes only, so that more than two fit into a visit.
        for (int bought = 0; bought < 6; ++bought) {
            bool hasBought = false;
            for (const Offer& offer : whatIsOnOffer()) {
                if (busy(!offer.room) >= 2) continue;
                // The first offer that is too dear ends the shopping, even if a later turn holds
                // something cheaper, so the money is saved for what comes first.
                if (offer.price > cash) {
                    if (taste_ == Taste::WhatMissionsAsk && offer.turn == 0) return;
                    break;
                }
                cash -= offer.price;
                // Work of less than a quarter of an hour counts as none, so an upgrade of ten
                // minutes raises the level at once. A floor takes at least half an hour, and so
                // waits for finishBuilding to add its places.
                const double hours = offer.hours < 0.25 ? 0 : offer.hours;
                if (!offer.room)
                    build(offer.type, std::max(hours, offer.type == DepartmentType::EXPANSION_FLOOR ? 0.5 : 0));
                else if (hours == 0)
                    ++rooms_[*offer.room].level;
                else
                    rooms_[*offer.room].readyOn = day + hours / 24;
                hasBought = true;
                // A purchase changes the rooms, the cash and what is wanted, so the offers are
                // worked out again before the next one.
                break;
            }
            if (!hasBought) return;
        }
    }

    /// Measures what needs no more than a visit.
    static constexpr double anything = 1e9;

    const DataManager& data_;
    Taste taste_;
    std::map<std::string, double> prices_;
    std::vector<Mission> missions_;
    std::set<std::string> over_;
    std::vector<Room> rooms_;
    // One entry per place: 12 at the start and four more for each floor.
    std::vector<bool> isTaken_ = std::vector<bool>(12);
    // Set by a completed expansion mission and cleared when the floor is finished, not when it is
    // paid for.
    bool isFloorGranted_ = false;
    int episodes_ = 0;
    double reputation_ = 0, reputationCollected_ = 0, discharged_ = 0, cashFromDepartments_ = 0, beds = 0;
    std::map<DepartmentType, double> cycles_;
};

class EconomyTest : public OurTables {};

// Each taste gets 60 days for the story and until day 365 for the highest level. On the way there
// has to be something left to buy after every visit, whether or not he can afford it yet.
TEST_F(EconomyTest, EverybodyFinishesTheStoryAndGoesOn) {
    const DataManager& data = filledData();
    const int highestLevel = data.GetMaxPlayerRankAndLevel().Level;
    for (const auto taste :
         {Player::Taste::WhatMissionsAsk, Player::Taste::WhatIsCheapest, Player::Taste::WhatNobodyAsks}) {
        SCOPED_TRACE(static_cast<int>(taste));
        Player player(data, table("BundlePrices"), taste);
        while (!player.hasFinishedStory() && player.day < 60) player.visit();
        ASSERT_TRUE(player.hasFinishedStory())
            << "Level " << player.level << ", episode " << player.episode << ": " << player.openMissions();
        while (player.level < highestLevel && player.day < 365) {
            player.visit();
            ASSERT_TRUE(player.nextPrice()) << "Nothing is left to buy on level " << player.level;
        }
        EXPECT_EQ(player.level, highestLevel);
    }
}

/// Neither may make the other look pointless.
TEST_F(EconomyTest, MissionsAndRoomsEarnAboutTheSame) {
    Player player(filledData(), table("BundlePrices"), Player::Taste::WhatMissionsAsk);
    while (player.day < 100) player.visit();
    for (const auto& [episode, earned] : player.hospitalCash) {
        // Compares the two incomes within the same episode. The limits let either be up to five
        // times the other.
        const double share = player.missionCash[episode] / earned;
        EXPECT_GT(share, 0.2) << "Episode " << episode;
        EXPECT_LT(share, 5) << "Episode " << episode;
    }
}

/// There is a place, a floor and the money for every room that the store sells.
TEST_F(EconomyTest, EveryRoomCanBeBuiltInTheEnd) {
    const DataManager& data = filledData();
    Player player(data, table("BundlePrices"), Player::Taste::WhatMissionsAsk);
    while (player.day < 150) player.visit();
    // The number of level limits is also the number of rooms for sale, so each type has to reach
    // exactly that count.
    for (const auto& [type, row] : data.RoomsTypeDataMap)
        EXPECT_EQ(type == DepartmentType::EXPANSION_FLOOR ? player.floors : player.rooms(type),
                  static_cast<int>(row->Reputationlimits.size()))
            << enumName(type);
    // The floors must also agree with the general setting, which is kept apart from the room
    // table.
    EXPECT_EQ(player.floors, data.GeneralDataMap.get(GeneralDataEntriesId::MaxExpansionFloors)->Intvalue);
}

}  // namespace

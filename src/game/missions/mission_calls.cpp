/*
 * Turns a mission's goal into a place to go: the goal is mapped to a CallToActionType, and
 * TriggerCallToActionMethod takes that type and opens a panel or the store, moves the camera to a
 * room, or hands over to a surgery or a donation. Errands that concern rooms pass through
 * doAtHome, which may run them only after a change of scene, so their lambdas hold copies of what
 * they need. Where no fitting room can be shown, the helpers for rooms mostly fall back on the
 * store. HospitalController must be set before a call is triggered.
 */
#include "game/missions/mission_calls.h"

#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/data/story_ids.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/rooms/cash_generator_room_base.h"
#include "game/missions/donation_order.h"
#include "game/missions/mission_goals.h"
#include "game/missions/mission_surgery.h"
#include "game/missions/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/profile_department_data.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/ui/models/operation_main_view_model.h"
#include "game/ui/models/research_window_models.h"
#include "game/ui/models/resources_offer_pop_up_model.h"
#include "game/ui/models/store_scene_model.h"

#include <utility>

namespace game {
namespace {

// Tells special goals apart by their id. One that parses to Max gives CallToActionType::Max, for
// which TriggerCallToActionMethod opens nothing and logs a warning; an id without a case of its
// own leads to Manage.
CallToActionType getSpecialCallToAction(const std::string& objectiveId) {
    switch (Constants::ParseEnum<SpecialTypes>(objectiveId)) {
        case SpecialTypes::HasVetHarrow:
        case SpecialTypes::HasAssistFenwick: return CallToActionType::RecluitmentShop;
        case SpecialTypes::FBLogin: return CallToActionType::FBLoginInfo;
        case SpecialTypes::CleanSkinActive: return CallToActionType::SkinChange;
        case SpecialTypes::Max: return CallToActionType::Max;
        default: return CallToActionType::Manage;
    }
}

SceneTransitionManager& flow() { return *SceneTransitionManager::Instance(); }

void openPanel(const SceneModelPtr& model) { flow().AddSceneAsync(model, Closes::Last); }
void openPanel(SceneIndexEnum panel) { openPanel(std::make_shared<SceneModel>(panel)); }

/// The player comes for the offer, if there is any.
void openStore(const Ref<HospitalMainViewController>& hospital, StoreTabsType tab, const std::string& offer = "") {
    const auto store = std::make_shared<StoreSceneModel>();
    store->offerToFocus = offer;
    store->hospitalController = hospital;
    store->storeInitTab = tab;
    openPanel(store);
}

// Closes the scene on top before the camera moves, so that the player sees the hospital and not
// the list of missions.
void showRoom(const HospitalMainViewController& hospital, const Component& department) {
    flow().CloseCurrentAdditiveScene();
    hospital.GridLogic()->ZoomToTargetRoom(department.object().position());
}

// Looks for a room under construction first, then, if the goal is reached, for a finished one, and
// otherwise opens the store. The id is matched without regard to case, so "Ward" and "WARD" both
// find DepartmentType::WARD.
void build(const Ref<HospitalMainViewController>& hospital, const std::string& objectiveId, bool isReached) {
    // Some goals count rooms of several types, and name none.
    const auto type = enumValueIgnoringCase<DepartmentType>(objectiveId).value_or(DepartmentType::NONE);
    if (const auto site = hospital->GridLogic()->GetFirstDepartmentOfTypeInConstruction(type))
        return showRoom(*hospital, *site);
    // The builders may have finished while the story was told.
    if (isReached) {
        if (const auto room = hospital->GridLogic()->GetFirstDepartmentOfType(type)) return showRoom(*hospital, *room);
        // A goal that is reached doesn't lead to the store, even if no room of the type is found:
        // the player would be asked to buy what the mission no longer needs.
        flow().CloseCurrentAdditiveScene();
        return;
    }
    // A type without an offer still opens the tab for departments, only with no offer to focus on.
    const auto offer = DataManager::Instance()->offerOf(type);
    openStore(hospital, StoreTabsType::Departments, offer ? offer->Offerid : "");
}

/// The best room of the type is nearest to the level that is wanted.
void upgrade(const Ref<HospitalMainViewController>& hospital, const std::string& objectiveId) {
    const auto type = Constants::ParseEnum<DepartmentType>(objectiveId);
    RecordPtr<ProfileDepartmentData> best;
    // Only a higher level replaces the room found so far, so among levels 2, 4 and 4 the first
    // room of level 4 is kept.
    for (const auto& each : profile().GetDepartmentsbyWing(onlyWing))
        if (each->Type == type && (!best || each->Level > best->Level)) best = each;
    // The profile's record only gives the room's number; the camera needs the component that
    // stands there. If either is missing, the player gets the store instead.
    const auto department = best ? DepartmentGridLogic::departmentInRoom(best->RoomNumber) : nullptr;
    if (department)
        showRoom(*hospital, *department);
    else
        openStore(hospital, StoreTabsType::Departments);
}

/// In the other hospital the player is there already.
void goToEventWorld() {
    if (MissionEventManager::Instance()->IsInEventWorld())
        flow().CloseCurrentAdditiveScene();
    else
        MissionEventManager::Instance()->ChangeGameWorld(true);
}

/// The way home leads through another scene.
Routine afterArrival(MissionCalls::Errand errand) {
    // The errand is a parameter by value, so the coroutine keeps its own copy while it waits. A
    // reference would dangle, since doAtHome has returned by then.
    co_await SceneTransitionManager::untilPlaying();
    // Asks for the hospital anew, as the scene has changed since the button was pressed. If the
    // player has ended up in another scene, the errand is dropped.
    if (const auto hospital = flow().currentScene<HospitalMainViewController>()) errand(hospital);
}

/// The rooms in which a goal is reached; NONE if any will do.
DepartmentType roomsOfGoal(const std::string& objectiveId) {
    // This goal is the name of a statistic and not of a department, so it would otherwise come out
    // as NONE.
    if (objectiveId == enumName(StatisticValues::PatientsDischarged)) return DepartmentType::WARD;
    return enumValueIgnoringCase<DepartmentType>(objectiveId).value_or(DepartmentType::NONE);
}

/// Rather one that waits for the player, or where somebody works. A room that is still missing can be bought.
void showRooms(const Ref<HospitalMainViewController>& hospital, const std::string& objectiveId) {
    // Tries a room with a full till, then the first one with staff, then any room of the type, and
    // last build. A goal that has no rooms ends here, with nothing shown.
    const DepartmentType type = roomsOfGoal(objectiveId);
    if (type == DepartmentType::NONE) return;
    // For PatientsDischarged this may be a room of another type than WARD, because a full till
    // anywhere can hold that goal up. Once it is set, the loop below changes nothing.
    auto best = MissionCalls::fullTillBefore(objectiveId);
    for (const auto& each : profile().GetDepartmentsbyWing(onlyWing))
        if (!best && each->Type == type && !each->StaffData.empty()) best = each;
    if (best)
        if (const auto room = DepartmentGridLogic::departmentInRoom(best->RoomNumber))
            return showRoom(*hospital, *room);
    // Reached when no room was chosen above, or when the chosen one has no component in the grid.
    if (const auto room = hospital->GridLogic()->GetFirstDepartmentOfType(type))
        showRoom(*hospital, *room);
    else
        build(hospital, enumName(type), false);
}

/// On the staff's page, the player can do something for those who are tired.
bool isForTiredStaff(const std::string& objectiveId) {
    using enum StatisticValues;
    // An id that isn't a statistic gives an empty optional, which equals none of the three values,
    // so the answer is false.
    const auto goal = enumValue<StatisticValues>(objectiveId);
    return goal == ItemEnergyNormalSpent || goal == ItemEnergySilverSpent || goal == ItemEnergyGoldSpent;
}

/// Lets the player see to the hospital, or earn reputation wherever they are.
void manage(const std::string& objectiveId) {
    // At home it is enough to close the scene, unless a full till holds the goal up: then
    // showRooms leads to that room. In the event world, goals for tired staff open the staff's
    // page and the others take the player home. ReputationCollected closes the scene in both
    // worlds, as it can be earned in either.
    const bool isAtHome = !MissionEventManager::Instance()->IsInEventWorld();
    if ((isAtHome && !MissionCalls::fullTillBefore(objectiveId)) ||
        objectiveId == enumName(StatisticValues::ReputationCollected))
        flow().CloseCurrentAdditiveScene();
    else if (isForTiredStaff(objectiveId))
        openPanel(SceneIndexEnum::StaffCollectionScene);
    else
        MissionCalls::doAtHome([objectiveId](const auto& hospital) { showRooms(hospital, objectiveId); });
}

// A mission that was killed counts as done too, so a late press on its button neither sends the
// player shopping nor makes a donation.
bool isDone(const MissionDataEntriesData& mission) {
    const auto missions = MissionManager::Instance();
    return missions->MissionHasBeenCompleted(mission.Entryid) || missions->MissionHasBeenKilled(mission.Entryid);
}

/// Where the player can get more of what research takes.
void offerResources() { PopUpManager::Instance()->ShowPopUp(ResourcesOfferPopUpModel::ofAll()); }

void openResearch(const RowPtr<MissionDataEntriesData>& mission, const std::string& topicId) {
    // A reference, so that std::exchange below writes the flag into the profile itself.
    bool& hasStartedTutorial = ProfileManager::Instance()->LocalProfileData->StartedResearchTutorialMission;
    // The exchange comes last in the condition, so that only the first research mission sets the
    // flag. Its first press finds false, stores true and leads to the hospital; the second finds
    // true and goes on to the research panels.
    if (mission && mission->Entryid == StoryIds::firstResearch && !std::exchange(hasStartedTutorial, true))
        return MissionCalls::doAtHome([](const auto&) { flow().CloseCurrentAdditiveScene(); });
    if (!ResearchTopicManager::Instance()->IsResearchTopicActive(topicId))
        return openPanel(SceneIndexEnum::MedicalResearchScene);
    // The topic is active at this point, so a node that runs or waits to be claimed is expected.
    // Without one there is no id to open the details with, and the call ends with an error in the
    // log.
    const auto node = ResearchNodeManager::Instance()->GetFirstRunningOrWaitingForClaimResearchNode();
    if (!node)
        return GameLog::LogError(
            "Unable to open research details. Topic {} is in progress but there is zero tree nodes in progress",
            topicId);
    openPanel(std::make_shared<ResearchDetailSceneModel>(node->id));
}

}  // namespace

// Chooses by the family of the goal; only statistics and special goals need the id as well, and
// only items the direction. What it returns is meant for TriggerCallToActionMethod, so a new type
// needs a case there too.
CallToActionType MissionCalls::getCallToActionType(ObjectiveFamily family, const std::string& objectiveId,
                                                   ObjectiveAmountDirection direction) {
    using enum ObjectiveFamily;
    switch (family) {
        case Statistics: return StatisticManager::getCallToActionType(objectiveId);
        case Items:
            // A goal that counts upwards asks for more items, which the store sells. Any other
            // direction leads to the staff's collection.
            return direction == ObjectiveAmountDirection::Up ? CallToActionType::ItemShop
                                                             : CallToActionType::StaffCollection;
        case Departments:
        case DepartmentsLogic:
        case DepartmentsBought: return CallToActionType::BuildShop;
        case Staff: return CallToActionType::RecluitmentShop;
        case Surgeries:
        case SurgeriesNotGrind:
        case SurgeriesSucceed: return CallToActionType::Operate;
        case Special: return getSpecialCallToAction(objectiveId);
        case MissionStates:
        case Narratives:
        case AllMissionStates: return CallToActionType::MissionStates;
        case Episodes: return CallToActionType::Watch;
        case DepartmentsFinish:
        case DepartmentsFilled:
        case CyclesPerDepartment:
        case CyclesPerDepartmentLogic:
        case StaffInBreakRoom: return CallToActionType::Manage;
        case ResearchPercent:
        case ResearchTreeLevel:
        case ResearchActive: return CallToActionType::Research;
        case Donation: return CallToActionType::Donation;
        case DepartmentsUpgraded: return CallToActionType::UpgradeShop;
        default:
            GameLog::LogWarning("call to action for ObjectiveFamily {} not found", enumName(family));
            // Max has no case in TriggerCallToActionMethod, so a button with this type opens
            // nothing and logs a second warning when pressed.
            return CallToActionType::Max;
    }
}

// Carries out the call. Operate and Donation need the row and log an error without one; for
// BuildShop and Research it may be null, and the other types don't look at it.
void MissionCalls::TriggerCallToActionMethod(CallToActionType type, bool fromNarrative, const std::string& objectiveId,
                                             const RowPtr<MissionDataEntriesData>& row, bool disasterMission) {
    if (!HospitalController)
        return GameLog::LogError("_hospitalController is null! check the Hospital initialization for Mission Manager!");
    const auto& hospital = HospitalController;
    // Comes before the switch, so a choice under way in the hospital ends whatever the type is,
    // even for one that does nothing else.
    hospital->Limits()->stopChoosing();
    switch (type) {
        case CallToActionType::Watch: return openPanel(SceneIndexEnum::EpisodeCollectionScene);
        case CallToActionType::BuildShop:
            // Whether the goal is reached is settled now and carried along as a bool, since the
            // errand may run only after the way home. The check for a row comes first because
            // isDone and isMet dereference it. For a disaster mission it stays false, so build may
            // offer the store.
            return doAtHome([objectiveId, isReached = row && !disasterMission &&
                                                      (isDone(*row) || MissionGoals::isMet(*row))](const auto& home) {
                build(home, objectiveId, isReached);
            });
        case CallToActionType::Operate:
            if (!row) return GameLog::LogError("Call to a surgery without mission data");
            // The disaster flag wins over fromNarrative: with both set, the surgery is begun with
            // Disaster as its menu.
            return operate(*row, MissionTypeIdentifier::Main,
                           disasterMission ? MenuBeforeOperationEnum::Disaster
                           : fromNarrative ? MenuBeforeOperationEnum::Narrative
                                           : MenuBeforeOperationEnum::Missions);
        case CallToActionType::RecluitmentShop: return openStore(hospital, StoreTabsType::Recruitment);
        case CallToActionType::HardCurrencyShop: return openStore(hospital, StoreTabsType::Currencies);
        case CallToActionType::ItemShop: return openStore(hospital, StoreTabsType::Consumables);
        case CallToActionType::Manage: return manage(objectiveId);
        case CallToActionType::OperateScreen: flow().CloseCurrentAdditiveScene(); return;
        // Does nothing on purpose: the claim of a reward isn't handled in this switch.
        case CallToActionType::CollectReward: return;
        case CallToActionType::MissionStates:
            // The view of the whole hospital is only the fallback for when the check finds no
            // mission to focus the camera on. The scene is closed in both cases.
            if (!MissionManager::Instance()->CheckInListMissionsForCameraFocus())
                hospital->GridLogic()->ZoomToWholeHospital();
            flow().CloseCurrentAdditiveScene();
            return;
        case CallToActionType::Info:
        case CallToActionType::FBLoginInfo: flow().CloseCurrentAdditiveScene(); return hospital->ShowHospitalInfoMenu();
        case CallToActionType::StaffCollection: return openPanel(SceneIndexEnum::StaffCollectionScene);
        case CallToActionType::Research: return openResearch(row, objectiveId);
        case CallToActionType::Donation:
            if (!row) return GameLog::LogError("Call to donation call to action without mission data");
            // Its button may still be the old one for a moment.
            if (!disasterMission && isDone(*row)) return;
            // Takes the goal from the row and not from objectiveId, so that kind, amount and
            // mission belong together. The answer isn't needed here, because a player who can't
            // pay has already been led to a shop or an offer.
            donationCallToAction(row->Objectiveid, row->Objectiveamount, row->Entryid);
            return;
        case CallToActionType::GoToEventWorld: return goToEventWorld();
        case CallToActionType::SocialMission: return openPanel(SceneIndexEnum::SocialHubScene);
        case CallToActionType::SkinChange: return doAtHome([](const auto&) { openPanel(SceneIndexEnum::SkinScene); });
        case CallToActionType::UpgradeShop:
            return doAtHome([objectiveId](const auto& home) { upgrade(home, objectiveId); });
        default: GameLog::LogWarning("Missing case for CallToActionType: {}", enumName(type));
    }
}

// Tells three cases apart: PatientsDischarged asks for any room, the name of a department for
// rooms of that type, and any other id gives null without a search.
RecordPtr<ProfileDepartmentData> MissionCalls::fullTillBefore(const std::string& objectiveId) {
    // Whoever goes home was treated somewhere.
    const bool mayBeAnyRoom = objectiveId == enumName(StatisticValues::PatientsDischarged);
    // Both branches become an optional, so NONE counts as a value and means any room, while an id
    // that names no department leaves the optional empty.
    const auto type = mayBeAnyRoom ? DepartmentType::NONE : enumValueIgnoringCase<DepartmentType>(objectiveId);
    return type ? CashGeneratorRoomBase::withFullTill(*type) : nullptr;
}

// At home the errand runs before this returns; from the event world it runs later, in a routine.
// Errands must therefore capture by value and use the hospital they are given, not one they knew
// before.
void MissionCalls::doAtHome(const Errand& errand) {
    const auto events = MissionEventManager::Instance();
    // The order matters: ChangeGameWorld(true) also takes the player to the event world, as in
    // goToEventWorld, so it must not be called from home.
    if (events->IsInEventWorld() && events->ChangeGameWorld(true))
        MissionManager::Instance()->start(afterArrival(errand));
    else
        errand(MissionManager::Instance()->HospitalController);
}

// Builds the surgery from the mission's row and adds what the table of operations knows under the
// same Entryid, before begin takes it over.
void MissionCalls::operate(const MissionRow& mission, MissionTypeIdentifier kind, MenuBeforeOperationEnum from) {
    const auto surgery = MissionSurgery::of(mission);
    const auto operations = DataManager::Instance()->OperationsForMissionsDataMap.get(mission.Entryid);
    if (!operations) GameLog::LogError("Critical error, couldn't find data for mission: {}", mission.Entryid);
    // Either pointer may be null, so the fields are copied only when both are there. They have to
    // be filled in before begin, which gets the surgery with them.
    if (surgery && operations) {
        surgery->missionTypeIdentifier = kind;
        surgery->requiredOperationsID = operations->Opentriesid;
        surgery->requiredOperationsDescriptions = operations->Briefdescription;
        surgery->unlockedRewardsImgPath = operations->Unlockedcontentimgpath;
        surgery->unlockedRewardsImgBundles = operations->Unlockedcontentimgbundle;
        surgery->unlockedRewardsDescLocKey = operations->Unlockedcontentdesckey;
        surgery->unlockedContentType = operations->Unlockedcontenttype;
    }
    MissionSurgery::begin(surgery, from);
}

// Pays only if the balance covers the whole amount; there are no partial donations. False also
// comes back for an id that parses to Max, in which case no shop is opened.
bool MissionCalls::donationCallToAction(const std::string& objectiveId, int objectiveAmount,
                                        const std::string& location) {
    const auto type = Constants::ParseEnum<DonationTypes>(objectiveId);
    if (type == DonationTypes::Max) return false;
    // An equal balance is enough: a goal of 500 is placed with 500 in hand, while 499 leads to the
    // switch below.
    if (DonationOrder::balanceOf(type) >= objectiveAmount) return DonationOrder::place(location, type, objectiveAmount);
    // Chooses where the player can get what is lacking: each currency has its tab in the store,
    // and other kinds of donation get the offer of resources.
    switch (type) {
        case DonationTypes::SoftCurrency: openStore(HospitalController, StoreTabsType::Consumables); break;
        case DonationTypes::HardCurrency: openStore(HospitalController, StoreTabsType::Currencies); break;
        default: offerResources(); break;
    }
    // Opening a shop pays nothing. The player has to press the button again once the balance is
    // high enough.
    return false;
}

}  // namespace game

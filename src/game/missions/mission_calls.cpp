#include "game/missions/mission_calls.h"

#include "game/backend/bridge/free_screen.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/data/story_ids.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/room_needs_sign.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/donation_order.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/missions/mission_goals.h"
#include "game/missions/mission_surgery.h"
#include "game/missions/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/highlight_manager.h"
#include "game/ui/models/operation_main_view_model.h"
#include "game/ui/models/research_window_models.h"
#include "game/ui/models/resources_offer_pop_up_model.h"
#include "game/ui/models/store_scene_model.h"

#include <algorithm>

namespace game {
namespace {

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

void showRoom(const HospitalMainViewController& hospital, const Component& department) {
    flow().CloseCurrentAdditiveScene();
    hospital.GridLogic()->ZoomToTargetRoom(department.object().position());
}

void build(const Ref<HospitalMainViewController>& hospital, const std::string& objectiveId, bool isReached) {
    // Some goals count rooms of several types, and name none.
    const auto type = enumValueIgnoringCase<DepartmentType>(objectiveId).value_or(DepartmentType::NONE);
    if (const auto site = hospital->GridLogic()->GetFirstDepartmentOfTypeInConstruction(type))
        return showRoom(*hospital, *site);
    // The builders may have finished while the story was told.
    if (isReached) {
        if (const auto room = hospital->GridLogic()->GetFirstDepartmentOfType(type)) return showRoom(*hospital, *room);
        flow().CloseCurrentAdditiveScene();
        return;
    }
    const auto offer = DataManager::Instance()->offerOf(type);
    openStore(hospital, StoreTabsType::Departments, offer ? offer->Offerid : "");
}

/// New players are still to be told how to open a room's menu.
bool knowsMenus() { return profile().HasGodBoxBeenSeen(GodBoxID::DepartmentUpgradeSelect); }

enum class CameFor { Room, Upgrade };

/// The player has come from the board for this room: no mark leads away from it while its menu is open.
Routine openMenu(Ref<HospitalMainViewController> hospital, int room, CameFor reason) {
    co_await untilScreenIsFree();
    // The guide may be about to have the player open it.
    if (GodBoxManager::isGodBoxOpen()) co_return;
    const auto rooms = hospital->GridLogic();
    const int place = DepartmentGridLogic::GetGridFromRoomNumber(room);
    if (!rooms->IsDepartmentSelected(place)) rooms->OnRoomSelection(place);

    const Hold quiet = MissionsButtonGuide::rest();
    const auto button =
        hospital->DepartmentGroupLogic()->GetDepartmentButtonOfType(DepartmentGroupMenuButtons::UPGRADE);
    const Ref<ButtonHighlightController> mark = button->object().componentBelow<ButtonHighlightController>();
    if (reason == CameFor::Upgrade) mark->RequestHighlightNoStep();
    co_await until([=] { return !rooms->IsDepartmentSelected(place) || !isScreenFree(); });
    if (reason == CameFor::Upgrade) mark->DisableHighlightNoStep();
    co_await until([=] { return !rooms->IsDepartmentSelected(place); });
}

void showMenu(const Ref<HospitalMainViewController>& hospital, const DepartmentObjectLogic& department,
              CameFor reason) {
    showRoom(*hospital, department);
    hospital->start(openMenu(hospital, department.ProfileDepartmentData()->RoomNumber, reason));
}

/// Answers false when the player has no such room. The best department of the type is nearest to the level that is
/// wanted.
bool showBestRoom(const Ref<HospitalMainViewController>& hospital, DepartmentType type,
                  CameFor reason = CameFor::Room) {
    RecordPtr<ProfileDepartmentData> best;
    for (const auto& each : profile().GetDepartmentsbyWing(onlyWing))
        if (each->Type == type && (!best || each->Level > best->Level)) best = each;
    const auto department = best ? DepartmentGridLogic::departmentInRoom(best->RoomNumber) : nullptr;
    if (!department) return false;
    showMenu(hospital, *department, reason);
    return true;
}

void upgrade(const Ref<HospitalMainViewController>& hospital, const std::string& objectiveId) {
    if (!showBestRoom(hospital, Constants::ParseEnum<DepartmentType>(objectiveId), CameFor::Upgrade))
        openStore(hospital, StoreTabsType::Departments);
}

/// The type of the room in which a goal is reached; `NONE` for goals of the whole hospital.
DepartmentType roomOfGoal(const std::string& objectiveId) {
    switch (enumValueIgnoringCase<SpecialTypes>(objectiveId).value_or(SpecialTypes::Max)) {
        using enum SpecialTypes;
        case VetHarrowInOpRoom: return DepartmentType::OPERATING_ROOM;
        case VetHarrowInExRoom: return DepartmentType::EXAMINATION_ROOM;
        case AssistFenwickInAmbRoom: return DepartmentType::AMBULANCE_DEPT;
        case NurseCalderInReception: return DepartmentType::RECEPTION;
        case NurseLindleInBreakRoom:
        case VetTovinInBreakRoom: return DepartmentType::BREAK_ROOM;
        case NursePippinInKennelRoom: return DepartmentType::WARD;
        default: break;
    }
    switch (enumValueIgnoringCase<StatisticValues>(objectiveId).value_or(StatisticValues::Max)) {
        using enum StatisticValues;
        case PatientsDischarged:
        case TotalBeds: return DepartmentType::WARD;
        case StaffAtFullEnergy: return DepartmentType::BREAK_ROOM;
        default: break;
    }
    // So many of a profession are to rest.
    if (enumValueIgnoringCase<StaffCategory>(objectiveId).value_or(StaffCategory::NONE) != StaffCategory::NONE)
        return DepartmentType::BREAK_ROOM;
    return enumValueIgnoringCase<DepartmentType>(objectiveId).value_or(DepartmentType::NONE);
}

/// None where all rooms have less than nothing.
Ref<DepartmentObjectLogic> roomWithMost(const HospitalMainViewController& hospital,
                                        int (*valueOf)(const DepartmentObjectLogic& room)) {
    Ref<DepartmentObjectLogic> best;
    int most = -1;
    for (const auto& place : hospital.GridLogic()->DepartmentContainerList())
        if (const auto room = place->CurrentDepartment())
            if (const int value = valueOf(*room); value > most) most = value, best = room;
    return best;
}

int cashIn(const DepartmentObjectLogic& room) {
    const DepartmentLogicType type = room.GetDepartmentLogicType();
    const bool earns =
        type == DepartmentLogicType::CashGenerator || type == DepartmentLogicType::SecondaryCashGenerator;
    return earns ? room.GetCurrentResourceGenerated() : -1;
}

/// Upgrades are cheapest where there have been few.
int upgradesAhead(const DepartmentObjectLogic& room) {
    return room.isReadyForUpgrade(false)
               ? DepartmentObjectLogic::getMaxLevel(*room.DepartmentData()) - room.CurrentLevel()
               : -1;
}

Routine showFreePlaces(Ref<HospitalMainViewController> hospital) {
    flow().CloseCurrentAdditiveScene();
    co_await untilScreenIsFree();
    if (!hospital->IsInEditMode()) hospital->ToggleEditMode();
}

/// Whether somebody is to work, or to rest, in the goal's room.
bool asksForPeople(const std::string& objectiveId) {
    const auto special = enumValueIgnoringCase<SpecialTypes>(objectiveId).value_or(SpecialTypes::Max);
    return (special != SpecialTypes::Max && roomOfGoal(objectiveId) != DepartmentType::NONE) ||
           enumValueIgnoringCase<StaffCategory>(objectiveId).value_or(StaffCategory::NONE) != StaffCategory::NONE;
}

/// One with a free place, if there is any.
Ref<DepartmentObjectLogic> roomForSomebody(const HospitalMainViewController& hospital, DepartmentType type) {
    Ref<DepartmentObjectLogic> found;
    for (const auto& place : hospital.GridLogic()->DepartmentContainerList()) {
        const auto room = place->CurrentDepartment();
        if (!room || room->DepartmentType() != type) continue;
        if (ProfileHospital::canAddStaffToDepartment(room->ProfileDepartmentData())) return room;
        if (!found) found = room;
    }
    return found;
}

Routine showPlacesIn(Ref<HospitalMainViewController> hospital, Ref<DepartmentObjectLogic> room) {
    co_await showFreePlaces(hospital);
    const Ref<RoomNeedsSign> sign = room ? room->object().componentBelow<RoomNeedsSign>() : nullptr;
    if (sign) sign->onTouch();
}

/// Leads to what the goal counts; answers false where there is no such place.
bool showWhatCounts(const Ref<HospitalMainViewController>& hospital, const std::string& objectiveId) {
    switch (enumValueIgnoringCase<StatisticValues>(objectiveId).value_or(StatisticValues::Max)) {
        case StatisticValues::AverageEfficiency: hospital->start(showFreePlaces(hospital)); return true;
        case StatisticValues::CashFromDepartments: {
            const auto room = roomWithMost(*hospital, cashIn);
            if (room) showRoom(*hospital, *room);
            return room != nullptr;
        }
        case StatisticValues::TotalUpgrades: {
            const auto room = roomWithMost(*hospital, upgradesAhead);
            if (room) showMenu(hospital, *room, CameFor::Upgrade);
            return room != nullptr;
        }
        default: break;
    }
    const DepartmentType type = roomOfGoal(objectiveId);
    if (const auto room = knowsMenus() && asksForPeople(objectiveId) ? roomForSomebody(*hospital, type) : nullptr) {
        hospital->start(showPlacesIn(hospital, room));
        return true;
    }
    return type != DepartmentType::NONE && showBestRoom(hospital, type);
}

/// The guide has her own ways to lead new players. Where she has nothing to show, they see what counts.
Routine leadNewPlayer(Ref<HospitalMainViewController> hospital, std::string objectiveId) {
    flow().CloseCurrentAdditiveScene();
    co_await untilScreenIsFree();
    if (!GodBoxManager::isGodBoxOpen() && HighlightManager::Instance()->NextHighlightID().empty())
        showWhatCounts(hospital, objectiveId);
}

void manage(const Ref<HospitalMainViewController>& hospital, const std::string& objectiveId) {
    // The rooms are at home.
    const auto events = MissionEventManager::Instance();
    if (events->IsInEventWorld() && !objectiveId.empty() && events->ChangeGameWorld(true)) return;
    if (!events->IsInEventWorld() && !knowsMenus()) {
        hospital->start(leadNewPlayer(hospital, objectiveId));
        return;
    }
    if (events->IsInEventWorld() || !showWhatCounts(hospital, objectiveId)) flow().CloseCurrentAdditiveScene();
}

/// In the other hospital the player is there already.
void goToEventWorld() {
    if (MissionEventManager::Instance()->IsInEventWorld())
        flow().CloseCurrentAdditiveScene();
    else
        MissionEventManager::Instance()->ChangeGameWorld(true);
}

bool isDone(const MissionDataEntriesData& mission) {
    const auto missions = MissionManager::Instance();
    return missions->MissionHasBeenCompleted(mission.Entryid) || missions->MissionHasBeenKilled(mission.Entryid);
}

/// Where the player can get more of what research takes.
void offerResources() { PopUpManager::Instance()->ShowPopUp(ResourcesOfferPopUpModel::ofAll()); }

void openResearch(const RowPtr<MissionDataEntriesData>& mission, const std::string& topicId) {
    bool& hasStartedTutorial = ProfileManager::Instance()->LocalProfileData->StartedResearchTutorialMission;
    if (mission && mission->Entryid == StoryIds::firstResearch && !std::exchange(hasStartedTutorial, true)) {
        flow().CloseCurrentAdditiveScene();
        return;
    }
    if (!ResearchTopicManager::Instance()->IsResearchTopicActive(topicId))
        return openPanel(SceneIndexEnum::MedicalResearchScene);
    const auto node = ResearchNodeManager::Instance()->GetFirstRunningOrWaitingForClaimResearchNode();
    if (!node)
        return GameLog::LogError(
            "Unable to open research details. Topic {} is in progress but there is zero tree nodes in progress",
            topicId);
    openPanel(std::make_shared<ResearchDetailSceneModel>(node->id));
}

}  // namespace

CallToActionType MissionCalls::getCallToActionType(ObjectiveFamily family, const std::string& objectiveId,
                                                   ObjectiveAmountDirection direction) {
    using enum ObjectiveFamily;
    switch (family) {
        case Statistics: return StatisticManager::getCallToActionType(objectiveId);
        case Items:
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
            return CallToActionType::Max;
    }
}

void MissionCalls::TriggerCallToActionMethod(CallToActionType type, bool fromNarrative, const std::string& objectiveId,
                                             const RowPtr<MissionDataEntriesData>& row, bool disasterMission) {
    if (!HospitalController)
        return GameLog::LogError("_hospitalController is null! check the Hospital initialization for Mission Manager!");
    const auto& hospital = HospitalController;
    switch (type) {
        case CallToActionType::Watch: return openPanel(SceneIndexEnum::EpisodeCollectionScene);
        case CallToActionType::BuildShop: return build(hospital, objectiveId, row && !disasterMission && isDone(*row));
        case CallToActionType::Operate:
            if (!row) return GameLog::LogError("Call to a surgery without mission data");
            return operate(*row, MissionTypeIdentifier::Main,
                           disasterMission ? MenuBeforeOperationEnum::Disaster
                           : fromNarrative ? MenuBeforeOperationEnum::Narrative
                                           : MenuBeforeOperationEnum::Missions);
        case CallToActionType::RecluitmentShop: return openStore(hospital, StoreTabsType::Recruitment);
        case CallToActionType::HardCurrencyShop: return openStore(hospital, StoreTabsType::Currencies);
        case CallToActionType::ItemShop: return openStore(hospital, StoreTabsType::Consumables);
        case CallToActionType::Manage: return manage(hospital, objectiveId);
        case CallToActionType::OperateScreen: flow().CloseCurrentAdditiveScene(); return;
        case CallToActionType::CollectReward: return;
        case CallToActionType::MissionStates:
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
            donationCallToAction(row->Objectiveid, row->Objectiveamount, row->Entryid);
            return;
        case CallToActionType::GoToEventWorld: return goToEventWorld();
        case CallToActionType::SocialMission: return openPanel(SceneIndexEnum::SocialHubScene);
        case CallToActionType::SkinChange: return openPanel(SceneIndexEnum::SkinScene);
        case CallToActionType::UpgradeShop: return upgrade(hospital, objectiveId);
        default: GameLog::LogWarning("Missing case for CallToActionType: {}", enumName(type));
    }
}

void MissionCalls::operate(const MissionRow& mission, MissionTypeIdentifier kind, MenuBeforeOperationEnum from) {
    const auto surgery = MissionSurgery::of(mission);
    const auto operations = DataManager::Instance()->OperationsForMissionsDataMap.get(mission.Entryid);
    if (!operations) GameLog::LogError("Critical error, couldn't find data for mission: {}", mission.Entryid);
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

bool MissionCalls::donationCallToAction(const std::string& objectiveId, int objectiveAmount,
                                        const std::string& location) {
    const auto type = Constants::ParseEnum<DonationTypes>(objectiveId);
    if (type == DonationTypes::Max) return false;
    if (DonationOrder::balanceOf(type) >= objectiveAmount) return DonationOrder::place(location, type, objectiveAmount);
    switch (type) {
        case DonationTypes::SoftCurrency: openStore(HospitalController, StoreTabsType::Consumables); break;
        case DonationTypes::HardCurrency: openStore(HospitalController, StoreTabsType::Currencies); break;
        default: offerResources(); break;
    }
    return false;
}

}  // namespace game

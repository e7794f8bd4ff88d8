/*
 * Runs the training panel of one staff member: it shows their energy and task, sells stat levels,
 * feeds them energy consumables and sends them to a break room. Init binds the panel to a data row
 * and a profile record, and the other methods read these two, so it has to come first. Taps place
 * a TrainingOrder or a MealOrder, and what they change on the panel happens in callbacks once the
 * order succeeds. Two routine handles, _newLevel and _smile, double as state: one blocks further
 * purchase taps for a moment, the other keeps the upgrade buttons being redrawn. Busy staff can
 * neither train nor move, which is tested both when drawing buttons and when handling taps.
 */
#include "game/staff/training_canvas_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/boosts/perks_helper.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/data/names.h"
#include "game/data/rows/live_event_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/data/story_ids.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_node_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/meal_order.h"
#include "game/staff/staff_info_card.h"
#include "game/staff/staff_more_info_scene_controller.h"
#include "game/staff/training_order.h"
#include "game/staff/training_stat_view.h"
#include "game/store/offers/store_offer_pop_up.h"
#include "game/ui/audio_manager.h"
#include "game/ui/staff_colors.h"

#include <algorithm>

namespace game {
namespace {

const Registered<TrainingCanvasLogic> registered;

constexpr double secondsOfSmile = 2.5;
/// A second tap within this time was meant for the level that has just been learnt.
constexpr double secondsToSeeLevel = 0.7;

// The id reported to analytics for a training tap. Dedication has no case of its own and falls to
// the default.
const char* clickIdOf(TrainingItemTypes stat) {
    switch (stat) {
        case TrainingItemTypes::Skill: return "TRAI_003";
        case TrainingItemTypes::Empathy: return "TRAI_004";
        default: return "TRAI_005";
    }
}

// Category matters for the default case alone: nurses and paramedics get the text about missions,
// everybody else the general one. Empathy and Dedication read the same for whoever is shown.
const char* descriptionOf(TrainingItemTypes stat, StaffCategory category) {
    const bool onlyHelpsMissions = category == StaffCategory::NURSE || category == StaffCategory::PARAMEDIC;
    switch (stat) {
        case TrainingItemTypes::Dedication: return "StaffInfo/Staff_Info_Stat_Dedication_Info";
        case TrainingItemTypes::Empathy: return "StaffInfo/Staff_Info_Stat_Empathy_Info";
        default:
            return onlyHelpsMissions ? "StaffInfo/Staff_Info_Stat_SkillMissions_Info"
                                     : "StaffInfo/Staff_Info_Stat_SkillAll_Info";
    }
}

}  // namespace

void TrainingCanvasLogic::EnergyTier::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(type, button, owned, amountRecovered, badge));
}

void TrainingCanvasLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_staffCard, _taskAssignedTo, _stats, _energyTiers, _energyConsumableEventParticles,
                                    _sendToRoomButton, _sendToRoomLabel));
    fields.method("onCardUsed", this, &TrainingCanvasLogic::onCardUsed);
    fields.method("onButtonGetMoreTrainingCards", this, &TrainingCanvasLogic::onButtonGetMoreTrainingCards);
    fields.method("onButtonGetMoreCash", this, &TrainingCanvasLogic::onButtonGetMoreCash);
    fields.method("onUseEnergyConsumable", this, &TrainingCanvasLogic::onUseEnergyConsumable);
    fields.method("onButtonSendToRoom", this, &TrainingCanvasLogic::onButtonSendToRoom);
}

// The row and record are stored before anything is drawn, because refresh() and the card read
// them. Each energy item found in the game data then reports its balance changes to
// updateOwnedAmounts; a tier whose item isn't found is passed over.
void TrainingCanvasLogic::Init(Ref<StaffMoreInfoSceneController> controller, RowPtr<StaffDataEntriesData> row,
                               RecordPtr<ProfileStaffData> staff) {
    _controller = controller;
    _staffDataEntry = std::move(row);
    _profileStaffData = std::move(staff);
    _staffCard->SetStaffInfo(_profileStaffData->StaffID, _staffDataEntry);
    // Views and stats are paired by position, so _stats must hold at least as many views as
    // trainedStats has entries, in the same order; at() throws if one is missing.
    for (std::size_t i = 0; i < trainedStats.size(); ++i)
        _stats.at(i)->setDescription(descriptionOf(trainedStats[i], _staffDataEntry->STAFFCATEGORY));
    for (const EnergyTier& tier : _energyTiers)
        if (const auto item = GameData::Items()->get(tier.type))
            item->OnBalanceChanged.add(this, &TrainingCanvasLogic::updateOwnedAmounts);
    refresh();
}

void TrainingCanvasLogic::frameStep() {
    // The publisher's answers come one by one, and a refusal changes nothing but the buttons.
    const bool isWaiting = TrainingOrder::isUnderWay() || _smile.isRunning();
    // _wasWaiting buys one more redraw after the waiting ends. Say an order is under way in frame
    // 10 and over in frame 11: frame 11 still redraws, which unlocks the buttons, and frame 12
    // does nothing. Without it the buttons would stay as they were drawn during the wait.
    if (isReady() && (isWaiting || _wasWaiting)) checkAvailableUpgrades();
    _wasWaiting = isWaiting;
}

void TrainingCanvasLogic::refresh() {
    if (!isReady()) return;
    updateEnergyButtonsState();
    updateStaffTaskAssignmentState();
    checkAvailableUpgrades();
}

bool TrainingCanvasLogic::isBusy() const { return UsedStaffManager::Instance().IsBusy(_profileStaffData->StaffID); }

// False as well for somebody who has no department at all.
bool TrainingCanvasLogic::worksIn(DepartmentType type) const {
    const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(_profileStaffData->StaffID);
    return department && department->Type == type;
}

void TrainingCanvasLogic::updateStaffTaskAssignmentState() {
    const int id = _profileStaffData->StaffID;
    const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(id);
    // The first match wins, so the order is a ranking: care mission, story mission, research,
    // secondary mission, festival mission, and then the department. Somebody who belongs to a ward
    // but is out on a mission is thus shown with the mission's title.
    if (const auto care = PassiveMissionManager::Instance()->getPassiveMissionDataOfStaff(id))
        _taskAssignedTo->setKey(care->Title);
    else if (const auto mission = MissionManager::Instance()->getMissionDataOfStaff(id))
        _taskAssignedTo->setKey(mission->Missiontitle);
    else if (const auto question = ResearchNodeManager::Instance()->GetRunningResearchDataOfStaff(id))
        _taskAssignedTo->setKey(question->Title);
    else if (const std::string task = SecondaryMissionManager::Instance()->titleOfMissionWithStaff(id); !task.empty())
        _taskAssignedTo->setKey(task);
    else if (const auto festival = MissionEventMissionManager::Instance()->MissionStatus.get(
                 UsedStaffManager::Instance().GetStaffAsignationData(id).id))
        _taskAssignedTo->setKey(festival->missionData->Missiontitle);
    else if (department)
        _taskAssignedTo->setText(Constants::GetDepartmentLocalizedNameByCategory(department->Type));
    else
        _taskAssignedTo->setKey("StaffInfo/Staff_Info_No_Task_Assigned_Desc");
    // The same two conditions guard onSendToRoom; keep them in step, or the button will invite
    // taps that do nothing.
    _sendToRoomButton->setInteractable(!isBusy() && !worksIn(DepartmentType::BREAK_ROOM));
}

// Training

void TrainingCanvasLogic::checkAvailableUpgrades() {
    // Built afresh from the row and the record on each call, so a level that has just been gained
    // counts at once.
    const StaffTraining training(_staffDataEntry, _profileStaffData);
    // An order under way locks all the stats, including those it wasn't placed for.
    const bool cannotTrain = isBusy() || TrainingOrder::isUnderWay();
    for (std::size_t i = 0; i < trainedStats.size(); ++i)
        _stats.at(i)->show(training, trainedStats[i], _profileStaffData->EnergyBaseFloat, cannotTrain);
    // Has to follow the loop: the tutorial's own button settings would otherwise be overwritten by
    // show().
    _controller->OverrideButtonsConfigurationForFTUE();
}

// Tells whether a next level exists and can be bought for somebody who is free. Energy and an
// order under way don't count here; a stat without a next level gives false.
bool TrainingCanvasLogic::canTrain(TrainingItemTypes stat) const {
    if (!isReady() || isBusy()) return false;
    const auto level = StaffTraining(_staffDataEntry, _profileStaffData).nextLevelOf(stat);
    return level && level->Buyable();
}

Ref<Button> TrainingCanvasLogic::TrainingButton(TrainingItemTypes stat) const {
    // The position in trainedStats is also the position in _stats. A stat that isn't listed yields
    // the list's size as its index, for which at() throws unless there are more views than stats.
    const auto place = std::ranges::find(trainedStats, stat) - trainedStats.begin();
    return _stats.at(static_cast<std::size_t>(place))->TrainingButton();
}

// Because of the short circuit no order is placed for busy staff. The result of place() picks the
// sound, and the click is reported only for an accepted order. The callback tests self first,
// since the answer may come when the panel is gone.
void TrainingCanvasLogic::onCardUsed(TrainingItemTypes stat) {
    if (_newLevel.isRunning()) return;
    const bool isPaying =
        !isBusy() && TrainingOrder::place(_profileStaffData, stat, [self = Ref(this), stat](int notes) {
            if (self) self->onTrained(stat, notes);
        });
    AudioManager::Instance()->PlaySFX(isPaying ? AudioEventsType::ButtonAccept_E : AudioEventsType::ButtonCancel);
    if (isPaying) AnalyticsManager::UIElementClicked(clickIdOf(stat));
}

// Runs once the training is paid for. The notes are counted down in a routine of their own, while
// the card, the stat's effect and the smile react at once.
void TrainingCanvasLogic::onTrained(TrainingItemTypes stat, int spentNotes) {
    _staffCard->SetEnergyInfo();
    start(countNotes(stat, spentNotes));
    const auto place = std::ranges::find(trainedStats, stat) - trainedStats.begin();
    const auto& view = _stats.at(static_cast<std::size_t>(place));
    view->start(view->playEvent());
    _newLevel = start(letLevelBeSeen());
    // The former smile is stopped before a new one starts. With a second training 1 second after
    // the first, the old routine would otherwise end the smile at 2.5 seconds, only 1.5 into the
    // new one; now it lasts until 3.5.
    _smile.stop();
    _smile = start(smile());
}

// Does nothing but last. While it runs, the handlers for training, for more notes and for more
// cash return at once.
Routine TrainingCanvasLogic::letLevelBeSeen() { co_await seconds(secondsToSeeLevel); }

Routine TrainingCanvasLogic::countNotes(TrainingItemTypes stat, int spentNotes) {
    // onTrained can run while the order still counts as under way, so the controller hears of the
    // spent notes only after the order is closed and a further frame has passed.
    co_await until([] { return !TrainingOrder::isUnderWay(); });
    co_await nextFrame();
    _controller->refreshTrainingPointsAfterTrainingStatChange(stat, spentNotes);
}

// Holds the happy face for secondsOfSmile, then redraws the whole panel, so that energy buttons
// and task catch up too. frameStep counts this routine as waiting and redraws the upgrades
// meanwhile.
Routine TrainingCanvasLogic::smile() {
    _staffCard->showHappy(true);
    co_await seconds(secondsOfSmile);
    refresh();
    _staffCard->showHappy(false);
}

// Returns true if it has shown the notice, which tells the caller to offer nothing. The offer with
// the lowest required level decides: with offers from levels 12, 5 and 9, a player at level 4 is
// told 5, while at level 5 the result is false.
bool TrainingCanvasLogic::tellIfNotSoldYet(ConsumableType type) {
    const auto offers = ConsumableManager::Instance()->GetConsumablesByType(type);
    const auto first = std::ranges::min_element(offers, {}, [](const auto& row) { return row->Reputationminumum; });
    // The test for end() must stay first, since a type without offers leaves nothing to
    // dereference. Such a type gives false.
    if (first == offers.end() || profile().PlayerRankAndLevel->Level >= (*first)->Reputationminumum) return false;
    const auto notice = makeWarning("StaffInfo/Sold_From_Level", "StaffInfo/Snack_Not_Sold_Yet");
    notice->titleTextKey = "StaffInfo/Not_Sold_Yet";
    notice->secondaryTitleParams = {std::to_string((*first)->Reputationminumum)};
    notice->showWarningIcons = false;
    PopUpManager::Instance()->ShowPopUp(notice);
    return true;
}

void TrainingCanvasLogic::onButtonGetMoreTrainingCards() {
    if (_newLevel.isRunning()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_E);
    const auto store = std::make_shared<StoreSceneModel>();
    store->storeInitTab = StoreTabsType::Recruitment;
    store->offerToFocus = StoryIds::boxOfNotes;
    _controller->loadStoreScene(store);
}

void TrainingCanvasLogic::onButtonGetMoreCash(TrainingItemTypes stat) {
    if (_newLevel.isRunning()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_E);
    // The price passed to the store is that of the next level, read at the moment of the tap. At
    // the last level there is none, and no store opens.
    const auto level = StaffTraining(_staffDataEntry, _profileStaffData).nextLevelOf(stat);
    if (!level) return;
    const auto store = std::make_shared<StoreSceneModel>();
    store->SeekMoneyFor(level->BundlePrice());
    _controller->loadStoreScene(store);
}

// Energy

void TrainingCanvasLogic::checkForEnergyInfoUpdate() {
    if (!isReady()) return;
    _staffCard->SetEnergyInfo();
    // Whoever works gets tired again, and whoever rests is full at some point.
    updateEnergyButtonsState();
}

// The order matters: somebody in the break room is told so even when busy, and busy staff are told
// to finish first whatever their energy.
const char* TrainingCanvasLogic::restButtonKey() const {
    if (worksIn(DepartmentType::BREAK_ROOM)) return "StaffInfo/Rests_Already";
    if (isBusy()) return "StaffInfo/Rest_After_Task";
    // Whoever is fresh would only leave their work.
    return _profileStaffData->isAtFullEnergy() ? "StaffInfo/Rest_Anyway" : "StaffInfo/Send_To_Break_Room";
}

void TrainingCanvasLogic::updateEnergyButtonsState() {
    _sendToRoomLabel->setKey(restButtonKey());
    const auto consumables = ConsumableManager::Instance();
    // The perk changes just the colour of the amount here; the number itself comes from the
    // consumable manager.
    const bool isPerkActive = PerksHelper::GetPerkBonus(DepartmentPerksIds::AdditionalEnergyOnSupplies) > 0;
    for (const EnergyTier& tier : _energyTiers) {
        const int owned = consumables->GetEnergyItemAmount(tier.type);
        tier.amountRecovered->setText(fmt::format("⚡ +{}", consumables->GetEnergyItemAmountRecovered(tier.type)));
        tier.amountRecovered->setColor(isPerkActive ? StaffColors::rgb(0x2f9e57) : StaffColors::rgb(0x2b3a55));
        tier.owned->setText(owned > 0 ? formatAmount(owned) : "+");
        tier.badge->setColor(owned > 0 ? StaffColors::rgb(0x3fb768) : StaffColors::rgb(0x3f8fe0));
        // An empty tier stays tappable even at full energy, because its tap leads to the offers.
        // With 3 owned and full energy the button is off; with 3 owned and some energy missing, or
        // with 0 owned, it is on.
        tier.button->setInteractable(owned == 0 || !_profileStaffData->isAtFullEnergy());
    }
}

// The data handed over is ignored; the amounts are read again for all the tiers a frame later.
void TrainingCanvasLogic::updateOwnedAmounts(const PlayerItemData&) { start(showNewAmounts()); }

Routine TrainingCanvasLogic::showNewAmounts() {
    // Whoever hears of a change still finds the former amount.
    co_await nextFrame();
    updateEnergyButtonsState();
}

void TrainingCanvasLogic::onUseEnergyConsumable(ConsumableType tier) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_E);
    // Comes before the test for full energy, so that a tier shown with "+" opens the offer for
    // rested staff too. The next test keeps a consumable from being spent on somebody who is full.
    if (ConsumableManager::Instance()->GetEnergyItemAmount(tier) <= 0) return onNotEnoughEnergyConsumable(tier);
    if (_profileStaffData->isAtFullEnergy()) return;
    MealOrder::place(_profileStaffData, tier, [self = Ref(this)] {
        if (self) self->onEnergyRecovered();
    });
}

void TrainingCanvasLogic::onNotEnoughEnergyConsumable(ConsumableType tier) {
    // A player whose level is too low for the tier gets the notice in place of the offer.
    if (tellIfNotSoldYet(tier)) return;
    const auto offer = std::make_shared<StoreOfferPopUpModel>();
    offer->HospitalController = _controller->hospitalBelow();
    offer->titleTextKey = "StaffInfo/Staff_Info_Energy_Offer_Title";
    offer->buttonDeniedTextKey = "General/Message_Close";
    // The owned amounts may have changed while the offer was open, so the tiers are drawn again on
    // closing, provided the panel still exists.
    offer->onForceCloseAction = [self = Ref(this)] {
        if (self) self->updateEnergyButtonsState();
    };
    offer->onDeclineAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    for (const auto& row : ConsumableManager::Instance()->GetConsumablesByType(tier))
        offer->OfferId.push_back(row->Offerid);
    PopUpManager::Instance()->ShowPopUp(offer);
}

void TrainingCanvasLogic::onEnergyRecovered() {
    _staffCard->SetEnergyInfo();
    // Switched off and on again so that the particles start over when an earlier meal has left
    // them active.
    _energyConsumableEventParticles->setActive(false);
    _energyConsumableEventParticles->setActive(true);
    _smile.stop();
    _smile = start(smile());
}

// The break room

void TrainingCanvasLogic::onButtonSendToRoom() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    onSendToRoom();
    AnalyticsManager::UIElementClicked("TRAI_006");
}

// Tries the break rooms in the order they are owned and takes the first that has a place and whose
// UpgradeStartTime is negative. With the first room full and the second free, the second is used.
// One attempt is made: if it fails, that is logged and the panel redrawn, without trying further
// rooms.
void TrainingCanvasLogic::onSendToRoom() {
    if (isBusy() || worksIn(DepartmentType::BREAK_ROOM)) return;
    bool hasRoom = false;
    for (const auto& department : ProfileManager::Instance()->LocalProfileData->DepartmentsOwned) {
        if (department->Type != DepartmentType::BREAK_ROOM) continue;
        // Set before the room is tested, so that the message can tell having no break room from
        // having none that can take somebody now.
        hasRoom = true;
        if (!ProfileHospital::canAddStaffToDepartment(department) || department->UpgradeStartTime >= 0) continue;
        if (!assignStaffToBreakRoom(*department))
            GameLog::LogError(
                "[TrainingCanvasLogic] There was an error when trying to reassign a staff to break room.");
        return refresh();
    }
    showUnavailableRoomPopUp(!hasRoom);
}

// Moves the member and returns whether they got into the room. A room on the screen is changed
// through its department there, otherwise the profile is edited directly.
bool TrainingCanvasLogic::assignStaffToBreakRoom(const ProfileDepartmentData& room) {
    const int id = _profileStaffData->StaffID;
    const auto target = DepartmentGridLogic::departmentInRoom(room.RoomNumber);
    const auto profiles = ProfileManager::Instance();
    const auto workplace = profiles->GetDepartmentStaffIsAssignedTo(id);
    // The old place is given up before the new one is taken. Success is then read back from the
    // profile, where the member must belong to some department again.
    if (!target) {
        // In the event's hospital the rooms aren't on the screen. They take up their teams when they are back.
        if (workplace) profiles->RemoveStaffToDepartment(workplace->WingId, workplace->RoomNumber, id);
        profiles->AddStaffToDepartment(room.WingId, room.RoomNumber, id);
        return profiles->IsStaffAssignedToAnyDepartment(id);
    }
    const auto former = workplace ? DepartmentGridLogic::departmentInRoom(workplace->RoomNumber) : nullptr;
    // If the old room won't let them go, the move ends before the new room is touched, so they
    // don't end up in two teams.
    if (former && !former->externalRemoveCharacterFromRoom(id)) return false;
    if (target->externalAddCharacterToRoom(id)) return true;
    // The new room refused after the old one had been left, so they are put back where they came
    // from; the move still counts as failed.
    if (former) former->externalAddCharacterToRoom(id);
    return false;
}

// Both cases share the first text, and the flag picks the second. A break room that was skipped
// for its UpgradeStartTime is reported with the text for a full one.
void TrainingCanvasLogic::showUnavailableRoomPopUp(bool noRoomInHospital) {
    PopUpManager::Instance()->ShowPopUp(makeWarning("StaffInfo/Staff_Info_PopUp_Break_Room_Subtitle",
                                                    noRoomInHospital
                                                        ? "StaffInfo/Staff_Info_PopUp_Break_Room_None_Desc"
                                                        : "StaffInfo/Staff_Info_PopUp_Break_Room_Full_Desc"));
}

}  // namespace game

/*
 * Holds what list entries of every mission kind share: being chosen, filling the description, the
 * lock by level, guidance and colours. After begin, a tap runs OnClick and OnSelect, which hands
 * the description to this entry and so makes the former owner drop its selection. All entries of a
 * list can write to the same description, so _isShowingDescription says whether it is this one's
 * at the moment. Derived kinds override the empty hooks and call the protected helpers to fill the
 * panel.
 */
#include "game/missions/board/mission_entry_button_base.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/assets/pictures.h"
#include "game/core/conventions/constants.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/extensions.h"
#include "game/data/data_manager.h"
#include "game/data/mission_reward_config.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/board/mission_call_to_action_sprite_config.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/board/mission_requirements_controller.h"
#include "game/missions/guidance/missions_button_guide.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/highlight_manager.h"
#include "game/ui/mission_reward_helper.h"
#include "game/ui/staff_boost_hud_handler.h"

namespace game {
namespace {

const Registered<MissionEntryButtonBase> registered;

constexpr const char* locked = "General/Message_Locked";

/// A wall in the colour of a kind of mission, a little deeper towards the floor.
void paint(const Ref<Image>& wall, const Color& background, const Color& border) {
    // Screens may leave out a wall, so callers needn't test for it.
    if (!wall) return;
    constexpr float depth = 0.3f;
    wall->setColor(background);
    wall->setBottomColor(mix(background, border, depth));
}

bool isTimeBased(MissionRewardType type) {
    return type == MissionRewardType::ConsumableInsurance || type == MissionRewardType::ConsumableCampaign;
}

}  // namespace

void MissionEntryButtonBase::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_button, _descriptionText, _missiontype, _lockedDescriptionTxt, _progressText,
                                    _picture, _callToActionIcon, _buttonBackground, _buttonBorder, _newOverlay,
                                    _selectedGroup, _activeButtonSymbol, _claimButtonSymbol, _inProgress,
                                    _lockedDescriptionContainer, _slider, _requirementsGroup, _highlight));
    fields.method("OnClick", this, &MissionEntryButtonBase::OnClick);
}

void MissionEntryButtonBase::frameStep() {
    // The interval lets only some frames through, so that refresh doesn't run in each of them. It
    // runs for entries that aren't chosen too, so an override must look at _isShowingDescription
    // before it writes to the shared description.
    if (_nextUpdate.isDue()) refresh();
}

Ref<HospitalMainViewController> MissionEntryButtonBase::hospital() {
    return MissionMainCanvasLogic::getHospitalController();
}

// Has to run before the entry can be chosen, as OnSelect uses the description without a test. It
// resets the selection but not the lock, the colours or the icon; updateLockedState, setColors and
// setCallToActionIcon write those.
void MissionEntryButtonBase::begin(Ref<MissionMainCanvasLogic> controller, Ref<MissionDescriptionLogic> description,
                                   int listIdx, const std::string& missionId, const std::string& titleKey,
                                   const MissionTeam& team, bool isNew) {
    _uiController = controller;
    _missionDescriptionLogic = description;
    _listIdx = listIdx;
    _missionId = missionId;
    _team = team;
    _isShowingDescription = false;
    if (_descriptionText) _descriptionText->setText(localised(titleKey));
    setShown(_newOverlay, isNew);
    setShown(_selectedGroup, false);
    if (_highlight) _highlight->DisableHighlightNoStep();
}

void MissionEntryButtonBase::debugFinishMission() const { GameLog::Log("Debug Finish mission {}", _missionId); }

// Chosen, and not any more

void MissionEntryButtonBase::OnClick() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    // A second tap on the chosen entry makes its sound and changes nothing.
    if (_isShowingDescription) return;
    // Clears the boosts of the mission shown before. It must come before OnSelect, since filling
    // in this mission's rewards can show them again.
    hideAllStaffBoosts();
    OnSelect();
}

void MissionEntryButtonBase::OnSelect() {
    // Set first, so that whatever updates the entry during the selection also reaches the
    // description.
    _isShowingDescription = true;
    MissionManager::Instance()->lastShownOnBoard = MissionId();
    setShown(_selectedGroup, true);
    if (_highlight) _highlight->DisableHighlightNoStep();
    const auto& description = *_missionDescriptionLogic;
    setShown(description.grindTimer, false);
    setShown(description.rewardBox, description.shouldShowRewardBox);
    description.object().setActive(true);
    // In this call the former owner loses its selected mark and its campaign subscription, so it
    // no longer writes its rewards into a panel that is now this entry's. This entry subscribes
    // only afterwards.
    _missionDescriptionLogic->setDescriptionButton(this);
    // A campaign adds to what there is to win.
    if (const auto consumables = ConsumableManager::Instance())
        consumables->campaignEndAction.add(this, &MissionEntryButtonBase::setRewardsAndTimesWithBonuses);
}

// Called by the description when it gets another owner or is removed. The entry only tidies up its
// own side here and leaves the panel alone.
void MissionEntryButtonBase::descriptionRemoved() {
    _isShowingDescription = false;
    setShown(_selectedGroup, false);
    if (const auto consumables = ConsumableManager::Instance()) consumables->campaignEndAction.removeAllOf(this);
}

// The description

void MissionEntryButtonBase::setStaticDescriptionState(bool /*isMissionLocked*/) {
    // Copies what the entry has stored, so setColors and setCallToActionIcon must have run before.
    // The lock is ignored here, but overrides receive it.
    const auto& description = *_missionDescriptionLogic;
    paint(description.background, _bgColor, _borderColor);
    paint(description.rewardBackground, _bgColor, _borderColor);
    if (description.rewardTitleBackground) description.rewardTitleBackground->setColor(_borderColor);
    if (description.titleIcon) showPicture(*description.titleIcon, _ctaIcon);
}

void MissionEntryButtonBase::checkForButtonLockState(bool isMissionLocked) const {
    // Only ever locks. Whatever sets the button's label or its interactable state must run before
    // this, or it would undo the lock; unlocking is left to that code too.
    if (!isMissionLocked) return;
    _missionDescriptionLogic->button->setInteractable(false);
    _missionDescriptionLogic->buttonText->setText(localised(locked));
}

void MissionEntryButtonBase::showTeam(bool isMissionLocked, const RecordPtr<ProfileMissionDataBase>& missionData,
                                      const std::shared_ptr<PassiveMissionStatus>& status, bool canChangeStaff) {
    // A locked mission hides its team even if it names categories, and the staff controller isn't
    // initialised then.
    const bool needsStaff = !_team.categories.empty() && !isMissionLocked;
    setShown(_missionDescriptionLogic->requirementsGroup, needsStaff);
    if (needsStaff)
        _missionDescriptionLogic->missionStaffController->init(
            _team, missionData, status, hospital(),
            [self = Ref(this)] {
                // Able staff add to the rewards, so these are worked out anew when the staff
                // controller calls back. The entry may be gone by then, hence the test.
                if (self) self->setRewardsAndTimesWithBonuses();
            },
            canChangeStaff);
}

void MissionEntryButtonBase::hideAllStaffBoosts() const {
    if (const auto& time = _missionDescriptionLogic->_staffBoostTimeHandler) time->hide();
    for (const auto& reward : _missionDescriptionLogic->_staffBoostRewardHandler) reward->hide();
}

void MissionEntryButtonBase::updateMissionRewards(const std::vector<std::string>& missionRewardsType,
                                                  const std::vector<std::string>& missionRewardsAmount,
                                                  const ProfileMissionDataBase& missionData) const {
    const auto& description = *_missionDescriptionLogic;
    const auto& boxes = description.missionRewards;
    // The screen has a fixed number of boxes. With three boxes, three types and two amounts, the
    // third box is switched off, because a reward needs both its type and its amount.
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        const bool isUsed = i < missionRewardsType.size() && i < missionRewardsAmount.size();
        boxes[i]->object().setActive(isUsed);
        if (!isUsed) continue;
        const auto type = Constants::ParseEnum<MissionRewardType>(missionRewardsType[i]);
        int amount = MissionManager::ParseRewardAmount(type, missionRewardsAmount[i]);
        if (type == MissionRewardType::SoftCurrency) {
            const float share = missionData.totalStaffSkillBonusFactor;
            // The bonus is rounded before it is added: 200 coins with a share of 0.15 gain 30 and
            // show as 230. The first boost handler shows the same share.
            amount += Constants::RoundToClosestInt(static_cast<float>(amount) * share);
            if (!description._staffBoostRewardHandler.empty()) description._staffBoostRewardHandler.front()->set(share);
        }
        // For a staff reward the amount text is the id of a person, not a number. If no such
        // person is found, the reward falls through to the general sprite below.
        const auto person = DataManager::Instance()->StaffConfigurationDataMap.get(missionRewardsAmount[i]);
        if (type == MissionRewardType::Staff && person) {
            boxes[i]->showReward(NamedAsset{person->Photoassetname, person->Photoassetabpackage}, formatAmount(amount));
            continue;
        }
        // An active campaign only marks the reputation as boosted here; the amount isn't raised in
        // this method.
        const bool isBoosted = type == MissionRewardType::Reputation && ConsumableManager::Instance() &&
                               ConsumableManager::Instance()->IsCampaignEffectActive();
        boxes[i]->showReward(MissionRewardConfig::GetSpriteForRewardType(type, missionRewardsAmount[i]), amount,
                             isTimeBased(type), isBoosted);
    }
}

void MissionEntryButtonBase::guidePlayer(bool isButtonNext, const std::vector<int>& staffIds,
                                         const MissionStaffPlaces& places) const {
    const auto highlights = HighlightManager::Instance();
    if (!highlights) return;
    // Also called with false, which takes away a mark left from before. The button is marked only
    // if the mission has a way of its own in the highlight data.
    _missionDescriptionLogic->pointToAction(isButtonNext &&
                                            DataManager::Instance()->HighlightDataMap.contains(_missionId));
    if (isButtonNext) return;
    // The sequence is requested from its start and then moved to the step that fits. A team that
    // is complete and has energy goes straight to the action, even if others are free; otherwise a
    // slot is marked if free staff can help, and the way back if nobody can.
    highlights->RequestHighlightSequence(_missionId, 0);
    // Who has left the way halfway would see no mark here, or a button that can't be pressed.
    highlights->ReturnToStep(_missionId, MissionStaff::hasStaffAndEnergy(staffIds, places) ? "MISSION_ACTION"
                                         : MissionStaff::canFreeStaffHelp(places)          ? "MISSION_STAFF_SLOT"
                                                                                           : "MISSIONS_BACK");
}

void MissionEntryButtonBase::guideToEntry() const {
    // The entry's own mark is passed along so that only others count; otherwise a repeated call
    // would take away the mark that the last one set. Once the entry is chosen, the other branch
    // removes it.
    if (!_isShowingDescription && MissionsButtonGuide::isExpected(_missionId) &&
        !ButtonHighlightController::isAnyShown(_highlight.get()))
        _highlight->RequestHighlightNoStep();
    else
        _highlight->DisableHighlightNoStep();
}

// The level that the player needs

void MissionEntryButtonBase::updateLockedState(bool isLocked, int playerLevelRequired) {
    // Stored for setCallToActionIcon, which shows the lock picture by it, so the lock must be
    // updated before the icon.
    _isLockedByLevel = isLocked;
    const int level = isLocked ? playerLevelRequired : 0;
    // Unlocking doesn't bring the former text back; whoever shows the kind of mission must write
    // it again.
    if (isLocked && _missiontype) _missiontype->setText(localised(locked));
    setLockedInformation(isLocked, level);
    // Another mission may own the description, and its lock must not be overwritten.
    if (_isShowingDescription) _missionDescriptionLogic->setLockedInformation(isLocked, level);
}

void MissionEntryButtonBase::setLockedInformation(bool isBlocked, int levelRequiredToUnlock) {
    setShown(_lockedDescriptionContainer, isBlocked);
    // The lock text and the progress slider take turns: a blocked mission has no progress to show.
    if (_slider) _slider->object().setActive(!isBlocked);
    if (isBlocked && _lockedDescriptionTxt)
        _lockedDescriptionTxt->setText(formatText(localised("General/Min_Level_Required"), {levelRequiredToUnlock}));
}

// How it looks

void MissionEntryButtonBase::setColors(const Color& background, const Color& border) {
    // Kept so that setStaticDescriptionState can paint the description like its entry.
    _bgColor = background;
    _borderColor = border;
    paint(_buttonBackground, background, border);
    if (_buttonBorder) _buttonBorder->setColor(border);
}

NamedAsset MissionEntryButtonBase::pictureOf(DepartmentType department) {
    return DataManager::Instance()->GetStoreOfferImagePathForDepartmentType(department);
}

void MissionEntryButtonBase::setCallToActionIcon(CallToActionType type, const NamedAsset& picture) {
    const NamedAsset sign{MissionCallToActionSpriteConfig::GetSprite(type)};
    // The lock picture comes from the controller, so a locked mission that stands alone keeps its
    // usual picture.
    const bool showsLock = _isLockedByLevel && _uiController;
    // The lock goes before the picture, and the sign stands in when the picture has no name. The
    // result is kept, as the description's title icon shows it too.
    _ctaIcon = showsLock ? NamedAsset{_uiController->MissionLockedImage()} : picture.name.empty() ? sign : picture;
    if (_picture) showPicture(*_picture, _ctaIcon);
    if (!_callToActionIcon) return;
    showPicture(*_callToActionIcon, sign);
    // The small sign is hidden through its parent. It appears only beside a real picture; without
    // one, the sign already fills the large place and would be seen twice.
    _callToActionIcon->object().parent()->setActive(!showsLock && !picture.name.empty());
}

}  // namespace game

#pragma once

#include "engine/base/color.h"
#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/assets/named_asset.h"
#include "game/data/types/call_to_action_type.h"
#include "game/data/types/department_type.h"
#include "game/missions/board/mission_staff_controller.h"

#include <string>
#include <vector>

namespace engine {
class Button;
class Image;
class Slider;
class Text;
}  // namespace engine

namespace game {

class ButtonHighlightController;
class HospitalMainViewController;
class MissionDescriptionLogic;
class MissionMainCanvasLogic;
class MissionRequirementsController;
struct MissionStaffPlaces;
struct PassiveMissionStatus;

/// A mission in a list. While it is chosen, it fills the description beside the list and answers its button. Each kind
/// of mission derives its own.
class MissionEntryButtonBase : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// The player taps the entry.
    void OnClick();
    virtual void OnSelect();
    /// The button of its description is pressed.
    virtual void onDescriptionClick() {}
    /// Another mission is described now, or none.
    virtual void descriptionRemoved();

    virtual void checkForLockedState() {}
    /// Shows whether the mission can start, in the description too if that is this mission's.
    virtual void UpdateMissionRequirementStatus() {}
    /// Shows how far the mission has come. Happens by itself every now and then.
    virtual void refresh() {}
    /// Shows the rewards, to which able staff add.
    virtual void setRewardsAndTimesWithBonuses() {}
    /// Whether the entry stands at the end of its list, whenever it came.
    virtual bool mustForceToLastPosInList() const { return false; }
    /// Answers a tester's button of the description, with a line in the log.
    void debugFinishMission() const;
    /// Points a new player to this entry, if its mission waits for them and nothing else is marked.
    void guideToEntry() const;

    const std::string& MissionId() const { return _missionId; }
    int ListIdx() const { return _listIdx; }

protected:
    /// Makes this the entry of the given mission. There is no controller where the mission stands alone; `isNew` marks
    /// it as new.
    void begin(Ref<MissionMainCanvasLogic> controller, Ref<MissionDescriptionLogic> description, int listIdx,
               const std::string& missionId, const std::string& titleKey, const MissionTeam& team, bool isNew);
    /// The hospital in which the mission takes place. None on screens elsewhere.
    static Ref<HospitalMainViewController> hospital();

    // The description
    virtual void setStaticDescriptionState(bool isMissionLocked);
    void checkForButtonLockState(bool isMissionLocked) const;
    /// Shows the staff who help, if the mission needs any.
    void showTeam(bool isMissionLocked, const RecordPtr<ProfileMissionDataBase>& missionData,
                  const std::shared_ptr<PassiveMissionStatus>& status, bool canChangeStaff);
    void hideAllStaffBoosts() const;
    void updateMissionRewards(const std::vector<std::string>& missionRewardsType,
                              const std::vector<std::string>& missionRewardsAmount,
                              const ProfileMissionDataBase& missionData) const;

    // The level that the player needs
    void updateLockedState(bool isLocked, int playerLevelRequired);
    virtual void setLockedInformation(bool isBlocked, int levelRequiredToUnlock);

    /// Shows a new player what comes next: where the mission's way begins, or the button that is all there is to press.
    void guidePlayer(bool isButtonNext, const std::vector<int>& staffIds, const MissionStaffPlaces& places) const;

    void setColors(const Color& background, const Color& border);
    /// A room's picture, as the store shows it; its name is empty for what is no room.
    static NamedAsset pictureOf(DepartmentType department);
    /// Shows the patient or the room with a small sign for what the button does; without a picture, the sign alone.
    void setCallToActionIcon(CallToActionType type, const NamedAsset& picture);

    Ref<Button> _button;
    Ref<Text> _descriptionText, _missiontype, _lockedDescriptionTxt, _progressText;
    Ref<Image> _picture, _callToActionIcon, _buttonBackground, _buttonBorder;
    Ref<SceneObject> _newOverlay, _selectedGroup, _activeButtonSymbol, _claimButtonSymbol, _inProgress,
        _lockedDescriptionContainer;
    Ref<Slider> _slider;
    Ref<ButtonHighlightController> _highlight;
    Ref<MissionRequirementsController> _requirementsGroup;

    Ref<MissionMainCanvasLogic> _uiController;
    std::string _missionId;
    int _listIdx = 0;
    Color _bgColor, _borderColor;
    Ref<MissionDescriptionLogic> _missionDescriptionLogic;
    bool _isShowingDescription = false;
    bool _isLockedByLevel = false;
    MissionTeam _team;
    NamedAsset _ctaIcon;
    Interval _nextUpdate{0.5};
};

}  // namespace game

#pragma once

#include "engine/base/hold.h"
#include "engine/base/interval.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/core/scenes/scene_index.h"
#include "game/data/types/staff_category.h"
#include "game/profile/records/records.h"

#include <glm/vec2.hpp>
#include <map>
#include <string>
#include <vector>

namespace engine {
class Control;
class Image;
class ScrollView;
class Text;
}  // namespace engine

namespace game {

class HospitalMainViewController;
class StaffSlotController;
class StaffSlotRequirementsController;
struct ProfileStaffData;
struct StaffAssignationData;

/// The staff tray rises from below when a slot wants somebody. It lists all who could take it, the freshest first.
class StaffTrayManager : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

    void init(Ref<HospitalMainViewController> controller);
    void showTray(Ref<StaffSlotController> staffSlotTrayCaller);
    void hideTray();
    void onClickOutsideTray() { hideTray(); }
    bool isOpen() const { return _staffSlotTrayCaller != nullptr; }
    /// Somebody in the tray was tapped.
    void onStaffSelected(const RecordPtr<ProfileStaffData>& staffData);

private:
    /// Looks anew at who could come.
    void refreshTray();
    /// While the tray is open, somebody may be freed in their room, or come back from a mission.
    void followWhoIsFree();
    void initializeAllStaff();
    /// Shows the slot that leads to the store behind all others, unless the player has everybody already.
    void showEmptySlotOnTray();
    void SetStaffCategoryInfo(StaffCategory category);
    void filterByCategory(bool skipStaffOnTask);
    bool isForRest() const;
    /// Where all who could come are busy, or the player asks about one of them, shows how to free somebody. While
    /// nobody knows enough for the task, shows how to train somebody instead.
    void showHowToFree();
    bool isAnybodyTrainedEnough() const;
    /// The one who lacks least for the task; none when nobody has the profession.
    RecordPtr<ProfileStaffData> mostTrained() const;
    /// Whoever is busy can't come: a tap asks why.
    void answerRefusedTap(Control& control);
    void placeWaysToFree();
    /// That of the one whom the player asks about, or else those of all who could come.
    std::vector<Ref<StaffSlotController>> entriesInQuestion() const;
    /// The freshest of them who works in a room.
    RecordPtr<ProfileStaffData> whomToFree() const;
    /// A finished mission that one of them was on; without an id for none.
    StaffAssignationData missionToCollect() const;
    /// To the card of whoever is to be freed, where staff are taken out of their rooms.
    void goToRooms();
    void openRooms();
    /// To where the rewards of finished missions are collected.
    void goToMissions();
    /// To the training of whoever lacks least.
    void goToTraining();
    void sortStaff();
    void checkForEnergyInfoUpdate();
    /// What lies beside the tray still takes its own taps.
    void watchForClickOutside();
    bool isOutside(glm::vec2 pixel) const;

    std::string _staffSlotTemplate, _staffEmptySlotTemplate;
    Ref<SceneObject> _contentAnchor;
    Ref<ScrollView> _contentScrollrect;
    Ref<Text> _staffCategoryLabel, _question;
    Ref<Image> _staffCategoryIcon;
    Ref<StaffSlotRequirementsController> _requirements;
    /// Shows when nobody can come.
    Ref<SceneObject> _nobodyGroup;
    /// The way to free somebody who works in a room. Its first step is for players who aren't assigning staff already.
    Ref<SceneObject> _howToFreeGroup, _assignStepGroup;
    Ref<Text> _howToFreeTitle;
    Ref<Image> _theirCard;
    /// The way to free somebody whose mission is done. Its first step leads to the board, which has no festival's
    /// rewards.
    Ref<SceneObject> _howToCollectGroup, _boardStepGroup;
    /// The way to somebody who knows enough.
    Ref<SceneObject> _howToTrainGroup;
    /// Pictures, by `StaffCategory`.
    std::vector<std::string> _iconPerStaffCategory;

    Ref<HospitalMainViewController> _sceneController;
    Ref<StaffSlotController> _staffSlotTrayCaller;
    SceneIndexEnum _sceneOfCaller{};
    bool _isPressedOutside = false;
    /// The tray's slots, by the member's id.
    std::map<int, Ref<StaffSlotController>> _staffOwnedSlots;
    /// Whom the player wants to know how to free.
    Ref<StaffSlotController> _askedAbout;
    Ref<SceneObject> _staffEmptySlot;
    /// The step of the story (`MainThread`) from which new people can be looked for.
    int _minMainThreadToShowEmptySlot = 0;
    Interval _nextLookAtEnergy{3};
    /// While places for staff are chosen, the hospital keeps still.
    Hold _gestureBlock;
};

}  // namespace game

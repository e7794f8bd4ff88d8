#pragma once

#include "engine/base/date_time.h"
#include "game/data/index.h"
#include "game/hospital/screen/panel_controller.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Camera;
}

namespace game {

class ButtonGodBoxController;
class NarrativeObjectLogic;
class NarrativeUiLogic;
struct MissionNarrativeSceneModel;
struct NarrativeDataEntriesData;

/// Tells a narrative, a scene of the story: one line after the other, until the last one leads on to what the mission
/// asks for, or to what it has brought.
class MissionNarrrativeSceneController : public PanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    Routine OnDispose() override;
    void OnFocus() override;
    void ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore = {}) override;
    void destroyed() override;
    /// Asks whether to leave the game.
    void OnBackTransition() override;

    void OnNextNarrativeButton();
    /// Ends the narrative; with `fromSkip`, past the lines that are left.
    void OnCallToActionButton(bool fromSkip);

private:
    const NarrativeDataEntriesData& row() const { return *_narrativeDataList[_narrativeCurrentIdx]; }
    bool IsAnyDialogLeft() const;
    bool IsAnyNarrativeLeft() const;
    void ActivateNextNarrativeElement();
    void ForwardToLastNarrative();
    void show(std::size_t line);
    /// Sets the stage for the current row, in another room if the row asks for one.
    void setStage();
    void showWayOn() const;

    // The end
    void CallToActionLogic();
    void reportTime() const;
    TimeSpan timeTold() const;
    void OnPlayerAdvanceNarrative();
    void triggerCalltoActionMethod();
    void close();

    bool CheckNarrativeRequiresPlayerNamingPopUp() const;
    bool CheckNarrativeRequiresHospitalNamingPopUp() const;
    void askForPlayerName(const std::function<void()>& goOn) const;
    void askForHospitalName(const std::function<void()>& goOn) const;

    Ref<SceneObject> _narrativeContainer;
    Ref<Camera> _narrativeCamera;
    /// The templates of the stages, by `NarrativeBackgoundType`.
    std::vector<std::string> _backdrops;
    Ref<NarrativeUiLogic> _uiLogic;
    Ref<ButtonGodBoxController> _godBoxButton;

    std::shared_ptr<MissionNarrativeSceneModel> _narrativeModel;
    RowList<NarrativeDataEntriesData> _narrativeDataList;
    Ref<NarrativeObjectLogic> _currentNarrativeLogic;
    std::size_t _narrativeCurrentIdx = 0, _nextLine = 0;
    DateTime _narrativeStartTime;
    /// A second tap must not do everything twice.
    bool _hasEnded = false;
};

}  // namespace game

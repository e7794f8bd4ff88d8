#pragma once

#include "engine/base/date_time.h"
#include "game/data/index.h"
#include "game/hospital/screen/panel_controller.h"

#include <functional>
#include <memory>

namespace game {

class ButtonGodBoxController;
class NarrativeObjectLogic;
class NarrativeUiLogic;
struct MissionNarrativeSceneModel;
struct NarrativeDataEntriesData;

/// Tells the story: one line after the other, until the last one leads on to what the mission asks for, or to what it
/// has brought.
class MissionNarrrativeSceneController : public PanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    void OnFocus() override;
    void destroyed() override;
    /// The player can come back to what is told before a mission. What has happened at its end must not get lost.
    void OnBackTransition() override;

    void OnNextNarrativeButton();
    /// Also skips what is left.
    void OnCallToActionButton(bool fromSkip);

private:
    const NarrativeDataEntriesData& row() const { return *_narrativeDataList[_narrativeCurrentIdx]; }
    bool IsAnyLineLeft() const;
    bool IsAnyNarrativeLeft() const;
    void ActivateNextNarrativeElement();
    void ForwardToLastNarrative();
    void show(std::size_t line);

    // The end
    void CallToActionLogic();
    void reportTime() const;
    TimeSpan timeTold() const;
    void OnPlayerAdvanceNarrative();
    void followMission();
    void close();

    bool needsPlayerName() const;
    bool needsHospitalName() const;
    void askForPlayerName(const std::function<void()>& goOn) const;
    void askForHospitalName(const std::function<void()>& goOn) const;

    Ref<NarrativeObjectLogic> _stage;
    Ref<NarrativeUiLogic> _uiLogic;
    Ref<ButtonGodBoxController> _godBoxButton;

    std::shared_ptr<MissionNarrativeSceneModel> _narrativeModel;
    RowList<NarrativeDataEntriesData> _narrativeDataList;
    std::size_t _narrativeCurrentIdx = 0, _nextLine = 0;
    DateTime _narrativeStartTime;
    /// A second tap must not do everything twice.
    bool _hasEnded = false;
};

}  // namespace game

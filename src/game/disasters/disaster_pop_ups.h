#pragma once

#include "game/core/pop_ups/pop_up_controller.h"
#include "game/profile/records/records.h"

#include <string>
#include <vector>

namespace engine {
class Slider;
}

namespace game {

class MissionRewardHelper;
struct DisasterDataEntriesData;
struct DisasterStatus;

struct DisasterPopUpModel : PopUpModel {
    DisasterPopUpModel() { popUpIndex = PopUpSceneIndex::DisasterStartPopUp; }

    std::string DisasterID;
    /// There is time to prepare, which the pop-up counts down.
    bool useRemainingTime = false;
};

struct DisasterFailPopUpModel : PopUpModel {
    DisasterFailPopUpModel() { popUpIndex = PopUpSceneIndex::DisasterFailPopUp; }

    std::string DisasterID;
};

/// Shows what the town gives for a rescue, one reward in each of the boxes.
void DisplayDisasterRewards(const DisasterDataEntriesData& disaster, const std::vector<MissionRewardHelper*>& boxes);

/// The alarm: a town rescue (`Disaster`) is about to begin, or has begun.
class DisasterStartPopupSceneController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    bool OnForcedClose() override;

private:
    void showWhen(bool isStillComing) const;

    Ref<SceneObject> _disasterNowPanel, _remainingTimePanel;
    Ref<Text> _remainingPrepTimeLabel;

    RecordPtr<DisasterStatus> _disasterStatus;
    bool _countsDown = false;
};

/// Tells that the time of a town rescue (`Disaster`) has run out. Closing it in any way ends the rescue.
class DisasterEndFailPopUpSceneController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;
    bool OnForcedClose() override;

private:
    Ref<Text> _progressLabel;
    Ref<Slider> _progresSlider;

    RecordPtr<DisasterStatus> _disasterStatus;
};

}  // namespace game

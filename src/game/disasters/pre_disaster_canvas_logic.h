#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/index.h"

#include <string>

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace game {

class DisasterMainCanvasLogic;
struct DisasterDataEntriesData;

/// Before a town rescue (`Disaster`): the reputation that it takes, when it begins, and what there is to win.
class PreDisasterCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;
    /// An empty id means that no town rescue is left to come.
    void Init(const std::string& disasterID, Ref<DisasterMainCanvasLogic> controller);

private:
    void DisplayNeededReputation() const;
    void showTime(DateTime end) const;

    Ref<Text> _titleLabel, _descriptionLabel, _reputationLabel, _timerCaption, _disasterRemainingTime;
    Ref<Slider> _reputationProgress;
    Ref<SceneObject> _regularContentPanel, _comingSoonPanel, _timerObjParent, _reputationRequirementMetMarker;

    Ref<DisasterMainCanvasLogic> _canvasLogic;
    RowPtr<DisasterDataEntriesData> _disasterData;
};

}  // namespace game

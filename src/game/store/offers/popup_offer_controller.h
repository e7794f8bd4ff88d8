#pragma once

#include "engine/base/date_time.h"
#include "game/core/conventions/durations.h"
#include "game/hospital/screen/panel_controller.h"
#include "game/ui/models/popup_offer_model.h"

#include <memory>
#include <optional>
#include <vector>

namespace game {

class PopupOfferItem;

/// A `PopupOffer` is "Two offers for you", a pair that changes every few days: a staff member, and some goods.
class PopupOfferController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    void frameStep() override;
    void OnBackTransition() override;
    void OnFocus() override;

private:
    void setOfferConfiguration();
    /// A pair that the player knows is in nobody's way, and goes by itself unless a finger comes down.
    void showKnownPair();
    void leaveAfterGlance();

    Ref<Text> _titleText, _timeText;
    /// The two halves; that of the staff member comes first.
    std::vector<Ref<PopupOfferItem>> offerItems;
    Constants::TimeFormatLevelOfDetail _timeLevelOfDetail{};

    std::shared_ptr<PopupOfferModel> _popupOfferModel;
    TimeSpan _lastTimeRemaining;
    /// How long it stays yet; for ever without one.
    std::optional<double> _glance;
};

}  // namespace game

#pragma once

#include "engine/base/date_time.h"
#include "game/core/conventions/durations.h"
#include "game/hospital/screen/panel_controller.h"
#include "game/profile/records/profile_purchase_data.h"
#include "game/ui/models/popup_offer_model.h"

#include <memory>
#include <vector>

namespace game {

class PopupOfferItem;

/// A `PopupOffer` is "Two offers for you", a pair that changes every day: a staff member, and some goods.
class PopupOfferController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    void frameStep() override;
    void OnBackTransition() override;
    void OnFocus() override;

private:
    void setOfferConfiguration();

    Ref<Text> _titleText, _timeText;
    /// The two halves; that of the staff member comes first.
    std::vector<Ref<PopupOfferItem>> offerItems;
    Constants::TimeFormatLevelOfDetail _timeLevelOfDetail{};

    std::shared_ptr<PopupOfferModel> _popupOfferModel;
    std::shared_ptr<ProfilePopupOfferData> _shownOffer;
    TimeSpan _lastTimeRemaining;
};

}  // namespace game

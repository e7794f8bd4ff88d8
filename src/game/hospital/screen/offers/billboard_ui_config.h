#pragma once

#include "game/core/singleton.h"
#include "game/hospital/screen/offers/video_offer_place.h"

#include <string>

namespace engine {
class Text;
}

namespace game {

/// The billboard on the roof: a video (`Ad`) brings a random present; then the board shows when the next one comes.
class BillboardUiConfig : public Singleton<BillboardUiConfig, VideoOfferPlace> {
public:
    void describe(Fields& fields) override;

    /// Shows the billboard from the level on at which players get it.
    static void RefreshBillboard();
    void OnBillboardClick();

private:
    Routine UpdateTimer() override;
    void RefreshPresentation();
    static void OnAdStart();
    static void OnAdFinish();

    Ref<SceneObject> _activeBillboardUiGroup, _inColdownBillboardUiGroup;
    Ref<Text> _adColdownText;
    std::string _noAdAvailable;
};

}  // namespace game

#pragma once

#include "game/data/index.h"
#include "game/store/store_offer_logic.h"
#include "game/store/store_scroll_view_logic.h"

namespace game {

struct GachaBoxesData;

/// A box of prizes (`Gacha`) in the store: letters from people who would like to work here, or something that they
/// like. It is opened as soon as it is bought.
class StoreBoxOffer : public StoreOfferLogic {
public:
    void buy() override;

protected:
    StoreOfferState showOffer() override;
    void showInformation() override;

private:
    RowPtr<GachaBoxesData> _box;
};

/// The tab with the boxes that the player is ready for.
class StoreBoxesLogic : public StoreScrollViewLogic {
public:
    void describe(Fields& fields) override;

protected:
    void makeOffers() override;

private:
    /// Tells of boxes to come while there is none.
    Ref<SceneObject> _noBoxesNotice;
};

}  // namespace game

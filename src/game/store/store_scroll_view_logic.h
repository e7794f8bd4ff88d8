#pragma once

#include "engine/scene/component.h"
#include "game/ui/models/store_scene_model.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

class StoreContentLogic;
class StoreOfferLogic;

/// What the player has done with a card. The number ends the name under which analytics hear of it.
enum class StoreReport { Declined = 1, Accepted, Informed };

/// A scroll view (`StoreScrollViewLogic`) is a shelf of the store: the offers of one tab. Each tab derives its own.
class StoreScrollViewLogic : public Component {
public:
    void describe(Fields& fields) override;
    /// Makes the offers at the first call; later ones close what the player has opened in them.
    void Init(const std::shared_ptr<StoreSceneModel>& model, Ref<StoreContentLogic> contentLogic);
    /// Scrolls to an offer, and marks it or takes its mark away. False when it isn't on this shelf.
    bool FocusOnOffer(const std::string& offerToFocusId, bool shouldFocus);

    /// The player has tapped an offer: all others close, and the whole of it comes to light.
    void OnOfferClick(const StoreOfferLogic& offerSelected);
    /// The player wants an offer, and can pay.
    void OnAcceptOfferClick(StoreOfferLogic& offer);
    void report(StoreReport what) const;
    /// A pack that the hospital advertises may be sold out.
    void refreshSpecialOfferButtons() const;

    bool IsStoreInHospital() const { return _storeModel->hospitalController != nullptr; }
    Ref<StoreContentLogic> ContentLogic() const { return _contentLogic; }
    const std::shared_ptr<StoreSceneModel>& StoreModel() const { return _storeModel; }

protected:
    virtual void makeOffers() = 0;
    /// Adds a card of the shelf's usual kind, or one of another template.
    void addOffer(const std::string& id) { addOffer(id, _offerElement); }
    void addOffer(const std::string& id, const std::string& card);

    std::vector<Ref<StoreOfferLogic>> _offerElementsList;

private:
    Ref<StoreOfferLogic> offerOf(const std::string& id) const;
    Routine scrollTo(Ref<StoreOfferLogic> offer);
    void noteForCrashReports(const StoreOfferLogic& offer) const;

    StoreTabsType _viewType = StoreTabsType::Max;
    Ref<SceneObject> _offersParentObject;
    /// The template of an offer.
    std::string _offerElement;

    std::shared_ptr<StoreSceneModel> _storeModel;
    Ref<StoreContentLogic> _contentLogic;
    bool _isInitialized = false;
};

}  // namespace game

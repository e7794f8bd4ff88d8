#pragma once

#include "engine/scene/component.h"
#include "game/store/store_scene_model.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

class StoreContentLogic;
class StoreOfferLogic;

/// The offers of a tab: the rooms that can be built. Other tabs derive their own.
class StoreScrollViewLogic : public Component {
public:
    void describe(Fields& fields) override;
    /// Makes the offers at the first call; later ones close what the player has opened in them.
    void Init(const std::shared_ptr<StoreSceneModel>& model, Ref<StoreContentLogic> contentLogic);

    /// The player has tapped an offer: all others close, and the whole of it comes to light.
    void OnOfferClick(const StoreOfferLogic& offerSelected);
    /// The player wants the room: leaves the store, so that a place for it can be chosen.
    void OnAcceptOfferClick(const StoreOfferLogic& offer);

    Ref<StoreContentLogic> ContentLogic() const { return _contentLogic; }
    const std::shared_ptr<StoreSceneModel>& StoreModel() const { return _storeModel; }

protected:
    virtual void makeOffers();
    /// Adds a card to the tab, to be filled in.
    StoreOfferLogic& addOffer(const std::string& id);
    /// The same with a card, and perhaps a place, of its own.
    StoreOfferLogic& addOffer(const std::string& id, const std::string& card, SceneObject* parent = nullptr);

private:
    /// What can be built comes first, then what the player isn't ready for, then what is there already; each by price.
    void DepartmentSortByPrerequisites();
    Routine FocusOnOffer(Ref<StoreOfferLogic> offer);

    Ref<SceneObject> _offersParentObject;
    /// The template of an offer.
    std::string _offerElement;

    std::shared_ptr<StoreSceneModel> _storeModel;
    Ref<StoreContentLogic> _contentLogic;
    std::vector<Ref<StoreOfferLogic>> _offerElementsList;
};

}  // namespace game

#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/skin_types.h"

#include <string>
#include <vector>

namespace game {

class SkinItemController;
class SkinSceneController;

/// A tab of the skin store with its skins.
class SkinStoreScrollViewLogic : public Component {
public:
    void describe(Fields& fields) override;

    /// Makes the items at the first call; later ones bring them up to date.
    void Init(Ref<SkinSceneController> contentLogic);
    void ResetElementsOffers();
    /// All but this one, which comes into view.
    void UnselectAllElements(const SkinItemController* theSelectedItem);

private:
    void SetOffers();
    SceneObject& makeItem(const std::string& name);

    SkinStoreTabsType _viewType = SkinStoreTabsType::Max;
    Ref<SceneObject> _offersParentObject;
    /// The template of an item.
    std::string _offerElement;

    Ref<SkinSceneController> _contentLogic;
    std::vector<Ref<SkinItemController>> _instancedOfferObjects;
};

}  // namespace game

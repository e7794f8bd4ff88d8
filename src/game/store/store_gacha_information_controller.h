#pragma once

#include "game/data/gacha_tables.h"
#include "game/data/index.h"
#include "game/hospital/screen/panel_controller.h"

#include <functional>
#include <string>

namespace engine {
class Image;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

/// Opens the screen that tells what lies in a surprise box. A box with one kind of prize has a simpler one.
struct StoreGachaScrolleableInformationModel : SceneModel {
    explicit StoreGachaScrolleableInformationModel(RowPtr<GachaTooltipData> row)
        : SceneModel(row->Gachaitemcollectionids.size() < 2 ? SceneIndexEnum::StoreGachaInformationNoScroll
                                                            : SceneIndexEnum::StoreGachaInformationVerticalScroll),
          tooltip(std::move(row)) {}

    RowPtr<GachaTooltipData> tooltip;
    std::function<void()> onClosed;
};

/// One thing that can lie in a box, and how many.
class TooltipItemPresenter : public Component {
public:
    void describe(Fields& fields) override;
    void Initialize(const std::string& picture, int amount);

private:
    Ref<Image> _imagePresenter;
    Ref<Text> _amountPresenter;
};

/// Things or people of which a box can hold one, and how often it does.
class TooltipItemCollectionPresenter : public Component {
public:
    void describe(Fields& fields) override;
    /// With `hasPerk`, departments have raised the chance.
    void Initialize(const std::string& collectionID, double percentage, bool hasPerk);

private:
    Ref<Text> _percentageText;
    Ref<TextGradient> _percentageGradient;
    Ref<SceneObject> _itemPresenterParent;
    /// Templates
    std::string _itemPresenter, _staffPresenter;
};

/// Tells what can lie in a surprise box, and how often it does.
class StoreGachaInformationController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnDispose() override;

private:
    Ref<Text> _screenTitle, _screenDescription, _screenRates;
    Ref<SceneObject> _gachaContentParent;
    /// The template of a collection.
    std::string _itemPresenter;
};

}  // namespace game

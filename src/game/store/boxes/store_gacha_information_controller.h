#pragma once

#include "game/data/index.h"
#include "game/data/rows/gacha_tables.h"
#include "game/hospital/screen/panel_controller.h"

#include <functional>
#include <optional>
#include <string>

namespace engine {
class Image;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

/// Opens the screen that tells what lies in a box of prizes (`Gacha`). A box with one kind of prize has a simpler one.
struct StoreGachaScrolleableInformationModel : SceneModel {
    explicit StoreGachaScrolleableInformationModel(RowPtr<GachaTooltipData> row)
        : SceneModel(row->Gachaitemcollectionids.size() < 2 ? SceneIndexEnum::StoreGachaInformationNoScroll
                                                            : SceneIndexEnum::StoreGachaInformationVerticalScroll),
          tooltip(std::move(row)) {}

    RowPtr<GachaTooltipData> tooltip;
    std::function<void()> onClosed;
};

/// One thing that can lie in a box: how many of it, and how often.
class TooltipItemPresenter : public Component {
public:
    void describe(Fields& fields) override;
    /// A person has no `amount`, and an item of a row no `percentage`. With `hasPerks`, perks have raised the chance.
    void Initialize(std::optional<int> amount, std::optional<double> percentage, bool hasPerks);
    Ref<Image> ImagePresenter() const { return _imagePresenter; }

private:
    Ref<Image> _imagePresenter;
    /// Each layout has the labels that it wants.
    Ref<Text> _amountPresenter, _percentagePresenter;
};

/// Things or people of which a box can hold one, and how often it does.
class TooltipItemCollectionPresenter : public Component {
public:
    void describe(Fields& fields) override;
    /// `percentage` is in percent. With `hasPerk`, perks have raised that chance.
    void Initialize(const std::string& collectionID, double percentage, bool hasPerk);

private:
    Ref<Text> _percentageText;
    Ref<TextGradient> _percentageGradient;
    Ref<SceneObject> _itemPresenterParent;
    /// Templates
    std::string _itemPresenter, _staffPresenter;
};

/// Tells what can lie in a box (`Gacha`) with one kind of prize: each thing, and its chance.
class StoreGachaInformationController : public PanelController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnDispose() override;

protected:
    /// `percentage` is the chance of each prize here, and of the whole collection where there are several.
    virtual void showCollection(const std::string& collectionID, double percentage, bool hasPerk);
    SceneObject& addPresenter() const;

private:
    Ref<Text> _screenTitle, _screenDescription, _screenRates;
    Ref<SceneObject> _gachaContentParent;
    /// The template of what is listed.
    std::string _itemPresenter;
};

/// The same for a box with several kinds: a row for each.
class StoreGachaScrolleableInformationController : public StoreGachaInformationController {
protected:
    void showCollection(const std::string& collectionID, double percentage, bool hasPerk) override;
};

}  // namespace game

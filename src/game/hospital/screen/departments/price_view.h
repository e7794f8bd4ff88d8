#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/backend/bridge/game_bundle.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

/// Where a screen shows a price: an amount on some labels, and on the images beside them the currency.
struct PriceView {
    std::vector<Ref<Text>> labels;
    std::vector<Ref<Image>> currencyImages;
    /// The labels' colour while the player has too little.
    std::optional<Color> tooDear;

    void describe(Fields& fields);
    void show(GameBundle::Price price) const;
    /// Shows the price without separators between the thousands.
    void showPlain(GameBundle::Price price) const;
    void showText(const std::string& text) const;
};

/// Shows what a bundle costs, by its name in the publisher's books (`QORV`).
class QORVPriceLoader : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    std::string _QORVItemKey;
    PriceView _cost;
};

}  // namespace game

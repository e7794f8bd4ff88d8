#pragma once

#include "engine/base/json.h"
#include "platform/publisher/catalogue.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The catalogue with the numbers by which the game asks for its entries, in the form in which the game reads it.
///
/// Goods are numbered from 1 in the order of the catalogue: currencies on their own, items together with boxes.
class NumberedCatalogue {
public:
    explicit NumberedCatalogue(Catalogue catalogue);

    const Catalogue& catalogue() const { return catalogue_; }
    /// All that the game knows of currencies, items, boxes and bundles.
    const engine::Json& gameData() const { return gameData_; }
    const engine::Json& packages() const { return packages_; }

    /// Each gives none for a number that doesn't exist.
    const std::string* currency(int id) const;
    const std::string* item(int id) const;
    const Catalogue::Box* box(int id) const;
    const engine::Json* bundle(int id) const;

    bool isCurrency(const std::string& name) const { return numbers_.at(name).type == "CURRENCY"; }
    bool isBox(const std::string& name) const { return numbers_.at(name).type == "GACHA"; }
    bool knows(const std::string& name) const { return numbers_.contains(name); }
    int id(const std::string& name) const { return numbers_.at(name).id; }
    /// As bundles and boxes list their contents: {"id": 7, "type": "ITEM", "amount": 3}
    engine::Json line(const Goods& goods) const;
    /// Such lines for `{"SoftCurrency": 100, "Skill": 5}`.
    engine::Json lines(const engine::Json& goods) const;

private:
    struct Number {
        int id;
        std::string type;
    };
    engine::Json boxContent(const Catalogue::Box& box) const;
    void fillGameData();
    void fillPackages();

    Catalogue catalogue_;
    std::vector<std::string> currencies_, items_;
    std::map<std::string, Number> numbers_;
    engine::Json gameData_, packages_;
};

/// What buying a bundle changes, told as the notice of a change tells it. Where requests have no numbers,
/// the game knows its own purchases by that.
/// Takes the bundle as `gameData` has it.
engine::Json changesOfPurchase(const engine::Json& bundle);

}  // namespace platform

#pragma once

#include <string>
#include <vector>

namespace platform {

/// An amount of a currency (cash, gems), an item or a box, by its name in the publisher's books (its `QORVid`).
struct Goods {
    std::string name;
    int amount = 0;

    bool operator==(const Goods&) const = default;
};

/// Everything that the publisher knows by name, sells and raffles.
struct Catalogue {
    struct Bundle {
        std::string name;
        std::vector<Goods> prices;
        std::vector<Goods> contents;
    };
    struct Prize {
        Goods goods;
        /// In percent.
        double chance = 0;
        /// Lucky players find it more often.
        bool isGolden = false;
    };
    /// A box of prizes (a `Gacha`), which opens into one of them.
    struct Box {
        std::string name;
        std::vector<Prize> prizes;
    };
    /// Goods that are sold for money (an `IAP`).
    struct Package {
        std::string id;
        double dollars = 0;
        std::vector<Goods> contents;
    };

    /// Every currency, with the amount that a new player has.
    std::vector<Goods> currencies;
    std::vector<std::string> items;
    std::vector<Bundle> bundles;
    std::vector<Box> boxes;
    std::vector<Package> packages;
};

/// The chances, in percent, after `luck` has raised the golden ones (0.1 by a tenth). The others shrink to make room.
std::vector<double> chancesWithLuck(std::vector<double> chances, const std::vector<int>& areGolden, double luck);

}  // namespace platform

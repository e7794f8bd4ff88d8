#pragma once

#include <string>
#include <vector>

namespace platform {

/// So much of a currency, an item or a box.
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
    /// Opens into one of its prizes.
    struct Box {
        std::string name;
        std::vector<Prize> prizes;
    };
    /// Sold for money.
    struct Package {
        std::string id;
        double dollars = 0;
        std::vector<Goods> contents;
    };

    /// With what a new player has of each.
    std::vector<Goods> currencies;
    std::vector<std::string> items;
    std::vector<Bundle> bundles;
    std::vector<Box> boxes;
    std::vector<Package> packages;
};

/// The chances in percent of somebody who finds golden prizes more often by this share. All others make room for them.
std::vector<double> chancesWithLuck(std::vector<double> chances, const std::vector<int>& areGolden, double luck);

}  // namespace platform

#pragma once

#include "engine/base/json.h"
#include "platform/publisher/books.h"
#include "platform/publisher/numbered_catalogue.h"

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

namespace platform {

/// Why the publisher takes no change. The game tells refusals apart by their number.
struct Refusal : std::runtime_error {
    enum Reason { NotEnough = 7, WrongRequest = 8 };

    Refusal(Reason why, const std::string& message) : std::runtime_error(message), reason(why) {}
    Reason reason;
};

/// The player's wallet and inventory, and what the catalogue lets happen to them.
///
/// A change answers with what the game is told of it, item by item and currency by currency, or throws a Refusal and
/// has changed nothing.
class Ledger {
public:
    /// Asked at each draw: the share by which this player finds golden prizes more often.
    static inline std::function<double()> luck = [] { return 0.0; };

    /// The books' keys of all receipts begin with this.
    static inline const std::string receiptKey = "receipt ";

    /// Draws one of a box's prizes, by their chances and the player's luck.
    static const Goods& draw(const Catalogue::Box& box);

    Ledger(const std::filesystem::path& folder, Catalogue catalogue);

    const NumberedCatalogue& catalogue() const { return catalogue_; }
    Books& books() { return books_; }
    const Books& books() const { return books_; }

    engine::Json wallet() const;
    /// The items and boxes of which the player has some.
    engine::Json inventory() const;

    engine::Json changeCurrency(int id, int delta);
    engine::Json changeItem(int id, int delta);
    engine::Json buyBundle(int id);
    /// The answer tells of the prize alone, not of the box that is gone; of nothing when the box was empty.
    engine::Json openBox(int id);
    /// Gives the player goods, listed as bundles list their contents.
    engine::Json give(const engine::Json& lines);

    /// Books what is paid for with a receipt. The same receipt again changes nothing more, and tells so: all is there,
    /// with changes of 0. An empty receipt is none.
    engine::Json once(const std::string& receipt, const std::function<engine::Json()>& book);
    /// Like `once`, for opening a box. It tells of its prize each time, as nobody else knows what was drawn.
    engine::Json openBoxOnce(const std::string& receipt, int id);

    /// Puts the books back to what a new player has.
    void reset();
    /// Takes over wallet and inventory of another device.
    void replace(const engine::Json& wallet, const engine::Json& inventory);

private:
    engine::Json book(engine::Json update, std::vector<Goods> unmentioned = {});
    /// What was booked with this receipt; an empty object when nothing was.
    engine::Json bookedWith(const std::string& receipt) const;
    /// The update, with the amounts that the player has now.
    engine::Json withAmounts(engine::Json update) const;
    const std::string& currencyName(int id) const;
    const std::string& itemName(int id) const;

    NumberedCatalogue catalogue_;
    Books books_;
};

}  // namespace platform

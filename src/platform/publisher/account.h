#pragma once

#include "engine/base/json.h"
#include "platform/publisher/ledger.h"

#include <filesystem>
#include <string>

namespace platform {

/// The player's account, which holds one hospital for all devices.
///
/// Each device plays with its own books, and hands them in whenever the game is saved. When another device has done so
/// in between, one of the two has to give way. A hospital is wallet, inventory and all that the books remember, in the
/// form in which the game hears of a merge conflict.
class Account {
public:
    /// The folder holds accounts unless all devices share one.
    Account(Ledger& ledger, std::filesystem::path folder);

    /// From now on the books belong to this player's account; an empty id belongs to a guest.
    void enter(const std::string& socialId, const std::string& socialProvider);
    bool isEntered() const;

    /// The books say something that the account doesn't know yet.
    void noteChange();
    /// False, and nothing has changed, when another device has handed something in.
    bool handIn();
    /// The same before the game begins, when the account's hospital may still take the place of an unchanged one.
    bool catchUp();
    /// Both hospitals, as a merge conflict.
    engine::Json conflict();

    // Both throw when that can't be done; then both hospitals are as they were.
    /// This device's hospital takes the place of the account's.
    void keepLocal();
    /// The other way round, with the account's hospital as the last conflict had it. Should another device have handed
    /// in a later one, it isn't lost by that. However the game ends, the books hold one of the two.
    void keepRemote(const engine::Json& hospital);
    /// Forgets what this device has played. What the account holds comes in its place.
    void drop();

private:
    struct Kept {
        /// Of the last time that somebody handed something in; it begins with who that was.
        std::string stamp;
        engine::Json hospital;
        bool exists() const { return !stamp.empty(); }
    };

    std::filesystem::path file() const;
    Kept kept() const;
    bool isOwn(const Kept& kept) const;
    void overwrite();
    void tryToOverwrite();
    void replaceBooks(const engine::Json& hospital, const std::string& stamp);
    engine::Json hospital() const;
    /// What the device knows of its account: "name", "writer", "stamp", "hasChanged".
    engine::Json link() const { return ledger_.books().json(linkKey); }
    void setLink(const engine::Json& link) { ledger_.books().setText(linkKey, link.dump()); }

    static constexpr const char* linkKey = "account";
    /// Which of two hospitals is the newer one: it may be long ago that this device was played on.
    static constexpr const char* playedAtKey = "playedAt";

    Ledger& ledger_;
    std::filesystem::path folder_;
    /// Of the account's hospital in the last conflict.
    std::string shownStamp_;
};

}  // namespace platform

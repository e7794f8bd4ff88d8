#pragma once

#include "engine/base/json.h"
#include "platform/publisher/account_file.h"
#include "platform/publisher/ledger.h"
#include "platform/publisher/receipt_archive.h"

#include <filesystem>
#include <optional>
#include <string>

namespace platform {

/// The player's account, which holds one hospital for all devices.
///
/// Each device plays with its own books, and hands them in whenever the game is saved. When another device has done so
/// in between, one of the two has to give way. A hospital is wallet, inventory and all that the books remember, in the
/// form in which the game hears of a merge conflict.
class Account {
public:
    /// Accounts are kept in `folder`, unless `Outside::folder` names one that all devices share.
    Account(Ledger& ledger, std::filesystem::path folder);

    /// From now on the books belong to this player's account; an empty id belongs to a guest.
    void enter(const std::string& socialId, const std::string& socialProvider);
    bool isEntered() const;

    /// Notes that the books hold something that the account doesn't know yet.
    void noteChange();
    /// Writes the books to the account. False, and nothing has changed, when another device has handed something in.
    bool handIn();
    /// Like `handIn`, before the game begins: a newer hospital in the account replaces this device's, if that loses
    /// nothing.
    bool catchUp();
    /// This device's hospital and the account's, as a merge conflict.
    engine::Json conflict();

    // Both throw when that can't be done; then both hospitals are as they were.
    /// This device's hospital takes the place of the account's.
    void keepLocal();
    /// The account's hospital, as the last conflict had it, takes the place of this device's; one handed in since then
    /// isn't lost. However the game ends, the books hold one of the two.
    void keepRemote(const engine::Json& hospital);
    /// Forgets what this device has played. What the account holds comes in its place.
    void drop();

private:
    /// What the account of whoever is logged in is called; empty for a guest.
    std::string nameOfPlayer() const;
    /// From now on the books know this account, and nothing of what it holds.
    void linkTo(const std::string& name);
    std::filesystem::path sharedFolder() const;
    std::filesystem::path file() const;
    ReceiptArchive archive() { return {ledger_.books(), sharedFolder() / "receipts"}; }
    /// The account's file; none while it can be neither read nor mended.
    std::optional<AccountFile> kept() const;
    bool isLastWriter(const AccountFile& account) const;
    /// This device has handed in more than its books know: they come from an old copy.
    bool isAheadOfBooks(const AccountFile& account) const;
    /// The books have all that the account has.
    bool isOwn(const AccountFile& account) const;
    /// The account has all that the books have.
    bool hasAllOfBooks(const AccountFile& account) const;
    void overwrite(const AccountFile& account);
    void tryToOverwrite(const AccountFile& account);
    void replaceBooks(const AccountFile& account);
    engine::Json hospital() const;
    /// What the device knows of its account: "name", "writer", "stamp", "turn", "era", "hasChanged".
    engine::Json link() const { return ledger_.books().json(linkKey); }
    void setLink(const engine::Json& link) { ledger_.books().setText(linkKey, link.dump()); }

    static constexpr const char* linkKey = "account";
    /// The key of the time of the last change, in milliseconds since 1970. It tells which of two hospitals is newer.
    static constexpr const char* playedAtKey = "playedAt";

    Ledger& ledger_;
    std::filesystem::path folder_;
    /// The account in the last conflict.
    AccountFile shown_;
};

}  // namespace platform

/*
 * Decides whether the books on this device or the account's file have the newer hospital, and
 * copies one over the other. The books keep a small link to the account, whose stamp, turn and era
 * are compared with those in the file. `handIn` and `catchUp` act when nothing can get lost;
 * otherwise they return false, and the choice falls to `conflict`, then `keepLocal` or
 * `keepRemote`. The file is written only by `overwrite`, and a hospital enters the books only by
 * `replaceBooks`; both bring the link up to date.
 */
#include "platform/publisher/account.h"

#include "engine/app/application.h"
#include "engine/base/date_time.h"
#include "engine/base/guarded.h"
#include "engine/storage/damaged_files.h"
#include "platform/device.h"
#include "platform/new_number.h"
#include "platform/outside.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <string_view>

namespace platform {

using engine::Json;

namespace {

/// What belongs to the device, whichever hospital is played on it.
constexpr std::array<std::string_view, 5> deviceKeys{"device", "privacy", "socialId", "socialProvider", "account"};

// Such keys are neither handed in nor replaced, so one device's login and link never reach
// another.
bool belongsToDevice(std::string_view key) { return std::ranges::find(deviceKeys, key) != deviceKeys.end(); }

std::int64_t turnOf(const Json& link) { return link.value("turn", std::int64_t{0}); }

}  // namespace

Account::Account(Ledger& ledger, std::filesystem::path folder) : ledger_(ledger), folder_(std::move(folder)) {
    // Books that have lost it can't tell whose hospital is newer. So the player is asked.
    if (isEntered() && link().empty()) linkTo(nameOfPlayer());
}

bool Account::isEntered() const { return !ledger_.books().text("socialId").empty(); }

std::string Account::nameOfPlayer() const {
    const Books& books = ledger_.books();
    return isEntered() ? books.text("socialProvider") + " " + books.text("socialId") : "";
}

void Account::linkTo(const std::string& name) {
    // An empty stamp and a new writer fit no file that exists, and `hasChanged` says that the
    // books may hold more. So an account that already has a hospital leads to a conflict, not to a
    // silent loss.
    setLink({{"name", name}, {"writer", newNumber()}, {"stamp", ""}, {"hasChanged", true}});
}

std::filesystem::path Account::sharedFolder() const { return Outside::folder.empty() ? folder_ : Outside::folder; }

// Names of accounts come from outside; as digits they fit every file system.
std::filesystem::path Account::file() const {
    std::string digits;
    // "a/b" becomes "612f62". The letter must be unsigned, or one above 127 would be formatted as
    // a negative number.
    for (const unsigned char letter : link().value("name", "")) digits += fmt::format("{:02x}", letter);
    return sharedFolder() / "accounts" / (digits + ".json");
}

std::optional<AccountFile> Account::kept() const {
    std::optional<AccountFile> account;
    engine::guarded("account", [&] { account = AccountFile::read(file()); });
    return account;
}

bool Account::isLastWriter(const AccountFile& account) const {
    return account.stamp.starts_with(link().value("writer", "") + ".");
}

// If the file has turn 5 from this writer and the books only know turn 4, the books were put back
// to an earlier state.
bool Account::isAheadOfBooks(const AccountFile& account) const {
    return isLastWriter(account) && account.turn > turnOf(link());
}

// The last case is a hand-in that broke off after the file was written: the books don't know its
// stamp, but they have already counted its turn.
bool Account::isOwn(const AccountFile& account) const {
    return !account.exists() || account.stamp == link().value("stamp", "") ||
           (isLastWriter(account) && !isAheadOfBooks(account));
}

// An equal era means that the file goes back to the same beginning as the one these books know; a
// file begun anew gets another era, and can't vouch for them.
bool Account::hasAllOfBooks(const AccountFile& account) const {
    const Json own = link();
    return isAheadOfBooks(account) || (!own.value("hasChanged", true) && account.era == own.value("era", ""));
}

void Account::enter(const std::string& socialId, const std::string& socialProvider) {
    Books& books = ledger_.books();
    auto transaction = books.together();
    books.setText("socialId", socialId);
    books.setText("socialProvider", socialProvider);
    const std::string name = nameOfPlayer(), before = link().value("name", "");
    // Logging out leaves the link alone, so the same player can come back without a conflict.
    if (!name.empty() && name != before) {
        linkTo(name);
        // Another account's hospital goes on there; here begins one of its own.
        if (!before.empty() && !kept().value_or(AccountFile()).exists()) books.setText("player", newNumber());
    }
    transaction.commit();
}

// ---- Handing in ----

void Account::noteChange() {
    ledger_.books().setText(playedAtKey, std::to_string(engine::DateTime::utcNow().toUnixMilliseconds()));
    Json own = link();
    // Once set, the mark stays until the next hand-in, so later changes only renew the time.
    if (own.empty() || own.value("hasChanged", false)) return;
    own["hasChanged"] = true;
    setLink(own);
}

bool Account::handIn() {
    const auto account = isEntered() ? kept() : std::nullopt;
    // A file that can't be read is no conflict: nothing is written, and `hasChanged` stays for
    // another try.
    if (!account) return true;
    if (!isOwn(*account)) return false;
    tryToOverwrite(*account);
    return true;
}

bool Account::catchUp() {
    const auto account = isEntered() ? kept() : std::nullopt;
    if (!account) return true;
    if (isOwn(*account)) {
        // Spares the write when neither side has changed since the last hand-in.
        const bool isSame = account->stamp == link().value("stamp", "") && hasAllOfBooks(*account);
        if (!isSame) tryToOverwrite(*account);
        return true;
    }
    // Here the file comes from another device or is ahead of the books. It may replace them only
    // if they hold nothing of their own.
    if (!hasAllOfBooks(*account)) return false;
    bool isTaken = false;
    engine::guarded("the account's hospital", [&] {
        replaceBooks(*account);
        isTaken = true;
    });
    return isTaken;
}

// The device still has everything, and hands it in the next time.
void Account::tryToOverwrite(const AccountFile& account) {
    engine::guarded("account", [&] { overwrite(account); });
}

void Account::overwrite(const AccountFile& account) {
    engine::guarded("old receipts", [this] { archive().putAwayBatch(); });
    // The books count the turn first: whenever the game ends, only an old copy of them is behind the account.
    Json own = link();
    // Counts on from the higher side: with 4 in the books and 6 in the file, the next turn is 7.
    own["turn"] = std::max(turnOf(own), account.turn) + 1;
    setLink(own);
    own["stamp"] = own["writer"].get<std::string>() + "." + newNumber();
    own["era"] = account.exists() ? account.era : newNumber();
    // Reaches the books only after the file is written. If `write` throws, they still have the old
    // stamp and the old mark.
    own["hasChanged"] = false;
    AccountFile{own["stamp"], hospital(), turnOf(own), own["era"]}.write(file());
    setLink(own);
}

// ---- Two hospitals ----

Json Account::hospital() const {
    Json states = Json::array();
    for (const auto& [key, text] : ledger_.books().texts())
        if (!belongsToDevice(key)) states.push_back({{"access", key}, {"data", text}});
    const std::int64_t now = engine::DateTime::utcNow().toUnixMilliseconds();
    return {{"playerData", {{"wallet", ledger_.wallet()}, {"inventory", ledger_.inventory()}}},
            {"gameState", {{"gameStates", states}}},
            {"metaData",
             {{"clientTime", ledger_.books().number(playedAtKey).value_or(now)},
              {"serverTime", now},
              {"deviceModel", deviceModel()},
              {"appVersion", engine::Application::get().version}}}};
}

Json Account::conflict() {
    // If the file can't be read now, the account seen last is shown again.
    shown_ = kept().value_or(shown_);
    return {{"localData", hospital()}, {"remoteData", shown_.hospital}};
}

void Account::keepLocal() {
    if (isEntered()) overwrite(AccountFile::read(file()));
}

void Account::keepRemote(const Json& hospital) {
    // Uses the stamp of the account as it was shown, not as the file is now. If another device has
    // written since, the stamps differ and the next `handIn` refuses.
    AccountFile chosen = isEntered() ? shown_ : AccountFile();
    chosen.hospital = hospital;
    replaceBooks(chosen);
}

void Account::drop() {
    // Read without a guard, so that an unreadable account throws here instead of passing for a
    // missing one and resetting the ledger.
    const AccountFile account = isEntered() ? AccountFile::read(file()) : AccountFile();
    account.exists() ? replaceBooks(account) : ledger_.reset();
}

void Account::replaceBooks(const AccountFile& account) {
    const Json& hospital = account.hospital;
    Books& books = ledger_.books();
    // A field missing from the hospital makes `at` throw before `commit`, so the books aren't left
    // half replaced.
    auto transaction = books.together();
    ledger_.replace(hospital.at("playerData").at("wallet"), hospital["playerData"].at("inventory"));
    for (const auto& [key, text] : books.texts())
        if (!belongsToDevice(key)) books.eraseText(key);
    for (const Json& state : hospital.at("gameState").at("gameStates")) {
        const std::string key = state.at("access");
        if (!belongsToDevice(key)) books.setText(key, state.at("data").get<std::string>());
    }
    archive().fetchAll();
    Json own = link();
    if (!own.empty()) {
        own["stamp"] = account.stamp;
        // The turn never goes back, even when the account's is lower, or later hand-ins would
        // repeat numbers already used.
        own["turn"] = std::max(turnOf(own), account.turn);
        own["era"] = account.era;
        own["hasChanged"] = false;
        setLink(own);
    }
    transaction.commit();
    // Only after the commit do books restored from an older copy count as up to date again.
    for (engine::ReplacedFile& each : engine::replacedFiles())
        if (each.file == folder_ / Books::fileName) each.hasCaughtUp = true;
}

}  // namespace platform

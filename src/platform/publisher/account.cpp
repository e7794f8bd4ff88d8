#include "platform/publisher/account.h"

#include "engine/app/application.h"
#include "engine/base/date_time.h"
#include "engine/base/guarded.h"
#include "engine/storage/files.h"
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

bool belongsToDevice(std::string_view key) { return std::ranges::find(deviceKeys, key) != deviceKeys.end(); }

}  // namespace

Account::Account(Ledger& ledger, std::filesystem::path folder) : ledger_(ledger), folder_(std::move(folder)) {}

bool Account::isEntered() const { return !ledger_.books().text("socialId").empty(); }

// Names of accounts come from outside; as digits they fit every file system.
std::filesystem::path Account::file() const {
    std::string digits;
    for (const unsigned char letter : link().value("name", "")) digits += fmt::format("{:02x}", letter);
    return (Outside::folder.empty() ? folder_ : Outside::folder) / "accounts" / (digits + ".json");
}

Account::Kept Account::kept() const {
    Kept kept;
    if (!std::filesystem::exists(file())) return kept;
    engine::guarded("account", [&] {
        const Json content = Json::parse(engine::readFile(file()));
        kept = {content.at("stamp"), content.at("hospital")};
    });
    return kept;
}

bool Account::isOwn(const Kept& kept) const {
    const Json own = link();
    return !kept.exists() || kept.stamp == own.value("stamp", "") ||
           kept.stamp.starts_with(own.value("writer", "") + ".");
}

void Account::enter(const std::string& socialId, const std::string& socialProvider) {
    Books& books = ledger_.books();
    auto transaction = books.together();
    books.setText("socialId", socialId);
    books.setText("socialProvider", socialProvider);
    const std::string name = socialId.empty() ? "" : socialProvider + " " + socialId;
    const std::string before = link().value("name", "");
    if (!name.empty() && name != before) {
        setLink({{"name", name}, {"writer", newNumber()}, {"stamp", ""}, {"hasChanged", true}});
        // Another account's hospital goes on there; here begins one of its own.
        if (!before.empty() && !kept().exists()) books.setText("player", newNumber());
    }
    transaction.commit();
}

// ---- Handing in ----

void Account::noteChange() {
    ledger_.books().setText(playedAtKey, std::to_string(engine::DateTime::utcNow().toUnixMilliseconds()));
    Json own = link();
    if (own.empty() || own["hasChanged"]) return;
    own["hasChanged"] = true;
    setLink(own);
}

bool Account::handIn() {
    if (!isEntered()) return true;
    if (!isOwn(kept())) return false;
    tryToOverwrite();
    return true;
}

bool Account::catchUp() {
    if (!isEntered()) return true;
    const Kept account = kept();
    const bool hasChanged = link()["hasChanged"];
    if (isOwn(account)) {
        if (hasChanged) tryToOverwrite();
        return true;
    }
    if (!hasChanged) replaceBooks(account.hospital, account.stamp);
    return !hasChanged;
}

// The device still has everything, and hands it in the next time.
void Account::tryToOverwrite() {
    engine::guarded("account", [this] { overwrite(); });
}

void Account::overwrite() {
    Json own = link();
    own["stamp"] = own["writer"].get<std::string>() + "." + newNumber();
    own["hasChanged"] = false;
    engine::writeFile(file(), Json{{"stamp", own["stamp"]}, {"hospital", hospital()}}.dump());
    setLink(own);
}

// ---- Two hospitals ----

Json Account::hospital() const {
    Json states = Json::array();
    for (const auto& [key, text] : ledger_.books().texts())
        if (!belongsToDevice(key)) states.push_back({{"access", key}, {"data", text}});
    const std::int64_t now = engine::DateTime::utcNow().toUnixMilliseconds();
    const std::string playedAt = ledger_.books().text(playedAtKey);
    return {{"playerData", {{"wallet", ledger_.wallet()}, {"inventory", ledger_.inventory()}}},
            {"gameState", {{"gameStates", states}}},
            {"metaData",
             {{"clientTime", playedAt.empty() ? now : std::stoll(playedAt)},
              {"serverTime", now},
              {"deviceModel", deviceModel()},
              {"appVersion", engine::Application::get().version}}}};
}

Json Account::conflict() {
    const Kept account = kept();
    shownStamp_ = account.stamp;
    return {{"localData", hospital()}, {"remoteData", account.hospital}};
}

void Account::keepLocal() {
    if (isEntered()) overwrite();
}

void Account::keepRemote(const Json& hospital) { replaceBooks(hospital, isEntered() ? shownStamp_ : ""); }

void Account::drop() {
    const Kept account = isEntered() ? kept() : Kept();
    account.exists() ? replaceBooks(account.hospital, account.stamp) : ledger_.reset();
}

void Account::replaceBooks(const Json& hospital, const std::string& stamp) {
    Books& books = ledger_.books();
    auto transaction = books.together();
    ledger_.replace(hospital.at("playerData").at("wallet"), hospital["playerData"].at("inventory"));
    for (const auto& [key, text] : books.texts())
        if (!belongsToDevice(key)) books.eraseText(key);
    for (const Json& state : hospital.at("gameState").at("gameStates")) {
        const std::string key = state.at("access");
        if (!belongsToDevice(key)) books.setText(key, state.at("data").get<std::string>());
    }
    Json own = link();
    if (!own.empty()) {
        own["stamp"] = stamp;
        own["hasChanged"] = false;
        setLink(own);
    }
    transaction.commit();
}

}  // namespace platform

#include "platform/publisher/account_file.h"

#include "engine/base/foreign_json.h"
#include "engine/base/log.h"
#include "engine/storage/damaged_files.h"
#include "engine/storage/files.h"
#include "platform/new_number.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

namespace platform {

using engine::Json;

namespace {

/// Its numbers are the largest that the game can read: a count, and the end of the year 9999.
const Json& formOfHospital() {
    static const Json form = Json::parse(R"({
        "playerData": {"wallet": {"currencies": [{"id": 2147483647, "currentBalance": 2147483647}]},
                       "inventory": {"items": [{"id": 2147483647, "amount": 2147483647}]}},
        "gameState": {"gameStates": [{"access": "", "data": ""}]},
        "metaData": {"clientTime": 253402300799999, "serverTime": 253402300799999,
                     "deviceModel": "", "appVersion": ""}})");
    return form;
}

/// It has at least the form's members, each of the same type, and no number above the form's. A list's form shows one
/// entry for all.
bool hasForm(const Json& value, const Json& form) {
    if (value.type() != form.type()) return false;
    if (form.is_array()) return std::ranges::all_of(value, [&](const Json& each) { return hasForm(each, form[0]); });
    if (form.is_number()) return value <= form;
    if (!form.is_object()) return true;
    for (const auto& [name, member] : form.items())
        if (!value.contains(name) || !hasForm(value[name], member)) return false;
    return true;
}

/// None for a file that is missing or makes no sense.
std::optional<AccountFile> readWholeAccount(const std::filesystem::path& file) {
    if (!exists(file)) return std::nullopt;
    try {
        Json content = engine::parseForeignJson(engine::readFile(file));
        AccountFile account{content.at("stamp"), std::move(content.at("hospital")),
                            content.value("turn", std::int64_t{0}), content.value("era", "")};
        if (!account.exists() || !hasForm(account.hospital, formOfHospital()))
            throw std::runtime_error("it holds no hospital");
        return account;
    } catch (const std::exception& damage) {
        engine::log::error("{} is damaged and put aside: {}", file.string(), damage.what());
        return std::nullopt;
    }
}

}  // namespace

AccountFile AccountFile::read(const std::filesystem::path& file) {
    if (auto account = readWholeAccount(file)) return std::move(*account);
    const std::filesystem::path copy = engine::copyOf(file);
    if (!std::filesystem::exists(file) && !std::filesystem::exists(copy)) return {};

    engine::putAside(file);
    auto earlier = readWholeAccount(copy);
    if (earlier) {
        earlier->era = newNumber();
        earlier->write(file);
    } else {
        engine::putAside(copy);
    }
    engine::replacedFiles().push_back({.file = file, .hasCopy = earlier.has_value()});
    return earlier.value_or(AccountFile());
}

void AccountFile::write(const std::filesystem::path& file) const {
    if (std::error_code ignored; std::filesystem::exists(file)) {
        // A second name costs neither time nor room, and keeps the old content when the file is replaced.
        std::filesystem::remove(engine::copyOf(file), ignored);
        std::filesystem::create_hard_link(file, engine::copyOf(file), ignored);
    }
    engine::writeFile(file, Json{{"stamp", stamp}, {"hospital", hospital}, {"turn", turn}, {"era", era}}.dump());
}

}  // namespace platform

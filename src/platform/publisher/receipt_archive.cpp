#include "platform/publisher/receipt_archive.h"

#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "platform/new_number.h"
#include "platform/publisher/ledger.h"

#include <map>
#include <set>
#include <string>

namespace platform {
namespace {

constexpr const char* latestBatchKey = "latestBatch";
constexpr std::size_t receiptsInBatch = 32;

/// Quick with very many members, whose order doesn't matter here.
using Batch = nlohmann::json;

}  // namespace

void ReceiptArchive::putAwayBatch() {
    std::map<std::string, std::string> receipts = books_.texts();
    std::erase_if(receipts, [](const auto& text) { return !text.first.starts_with(Ledger::receiptKey); });
    if (receipts.size() < receiptsInBatch) return;

    // Random numbers alone come again in games that begin with the same seed.
    std::string name = newNumber();
    while (exists(folder_ / (name + ".json"))) name = newNumber();
    engine::writeFile(folder_ / (name + ".json"),
                      Batch{{"before", books_.text(latestBatchKey)}, {"receipts", receipts}}.dump());
    auto transaction = books_.together();
    for (const auto& [key, text] : receipts) books_.archive(key, text);
    books_.setText(latestBatchKey, name);
    transaction.commit();
}

void ReceiptArchive::fetchAll() {
    std::map<std::string, std::string> receipts;
    bool isWhole = true;
    try {
        std::set<std::string> seen;
        for (std::string name = books_.text(latestBatchKey); !name.empty() && seen.insert(name).second;) {
            if (!engine::isSafeRelativeName(name)) throw std::runtime_error(name + " names no batch");
            const engine::Json batch = engine::parseLargeJson(engine::readFile(folder_ / (name + ".json")));
            receipts.merge(batch.at("receipts").get<std::map<std::string, std::string>>());
            name = batch.at("before");
        }
    } catch (const std::exception& problem) {
        // That is no reason to keep a hospital from its player. What this device knows may well be the same receipts.
        engine::log::error("Some old receipts can't be read: {}", problem.what());
        isWhole = false;
    }
    if (isWhole) books_.clearArchive();
    for (const auto& [key, text] : receipts) books_.archive(key, text);
}

}  // namespace platform

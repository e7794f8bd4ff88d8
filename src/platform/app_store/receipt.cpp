/*
 * Turns a receipt's text into a `Receipt` once its signature and its package have been checked.
 * The text is JSON with a `content` string and a signature over exactly that string, so the
 * content, itself JSON, is parsed only after the signature fits.
 */
#include "platform/app_store/receipt.h"

#include "engine/base/foreign_json.h"
#include "engine/text/signature.h"

namespace platform {

Receipt Receipt::check(const std::string& text, const std::string& storeKey, const std::string& package) {
    if (text.empty()) throw InvalidReceipt("there is none");
    // A missing key says nothing about the receipt, hence another type of exception.
    if (storeKey.empty()) throw std::runtime_error("the store's key isn't known");
    const engine::Json receipt = engine::foreignJsonOrNull(text);
    if (!receipt.is_object() || !receipt.contains("content") || !receipt.contains("signature"))
        throw InvalidReceipt("it has another form");
    const std::string content = receipt["content"];
    if (!engine::isSignedBy(storeKey, content, receipt["signature"].get<std::string>()))
        throw InvalidReceipt("the signature is wrong");
    const engine::Json proof = engine::parseForeignJson(content);
    if (proof.at("package") != package) throw InvalidReceipt("it belongs to another app");
    return {proof.at("product"), proof.at("transaction"), proof.at("token"), proof.at("date")};
}

}  // namespace platform

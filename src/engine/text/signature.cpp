/*
 * Makes Ed25519 keys, signs texts and checks signatures, with OpenSSL doing the arithmetic. Keys
 * and signatures travel as hexadecimal strings and turn into raw bytes only inside a call, through
 * fromHex and toHex. A SigningKey keeps the private half alone, so publicKey and sign rebuild the
 * OpenSSL key from it each time. Making and signing throw on failure, whereas isSignedBy answers
 * false for keys or signatures it can't read.
 */
#include "engine/text/signature.h"

#include <openssl/evp.h>

#include <fmt/format.h>
#include <charconv>
#include <memory>
#include <stdexcept>
#include <vector>

namespace engine {
namespace {

using Bytes = std::vector<unsigned char>;
using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Context = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

// In raw bytes, as Ed25519 fixes them: 32 for either half of a key. In hexadecimal that makes 64
// and 128 digits.
constexpr std::size_t keySize = 32, signatureSize = 64;

std::string toHex(const Bytes& bytes) {
    std::string hex;
    for (const unsigned char byte : bytes) hex += fmt::format("{:02x}", byte);
    return hex;
}

/// Nothing for what isn't hexadecimal.
Bytes fromHex(std::string_view hex) {
    Bytes bytes(hex.size() / 2);
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const char* from = hex.data() + 2 * i;
        // from_chars stops at the first character that is no digit, so both must be valid for it
        // to reach the end of the pair: "4g" stops after the 4 and empties the whole result.
        if (std::from_chars(from, from + 2, bytes[i], 16).ptr != from + 2) return {};
    }
    return bytes;
}

void require(bool isDone) {
    if (!isDone) throw std::runtime_error("a signature can't be made");
}

// Bad digits leave no bytes, and OpenSSL refuses an Ed25519 key of the wrong length, so the one
// check for null covers both.
Key privateKeyOf(const std::string& hex) {
    const Bytes bytes = fromHex(hex);
    Key key(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, bytes.data(), bytes.size()), EVP_PKEY_free);
    require(key != nullptr);
    return key;
}

}  // namespace

SigningKey SigningKey::make() {
    const Key key(EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"), EVP_PKEY_free);
    require(key != nullptr);
    Bytes bytes(keySize);
    std::size_t size = bytes.size();
    require(EVP_PKEY_get_raw_private_key(key.get(), bytes.data(), &size) == 1);
    return SigningKey(toHex(bytes));
}

std::string SigningKey::publicKey() const {
    Bytes bytes(keySize);
    std::size_t size = bytes.size();
    require(EVP_PKEY_get_raw_public_key(privateKeyOf(privateKey_).get(), bytes.data(), &size) == 1);
    return toHex(bytes);
}

std::string SigningKey::sign(std::string_view text) const {
    const Key key = privateKeyOf(privateKey_);
    const Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    Bytes signature(signatureSize);
    std::size_t size = signature.size();
    // No digest is named because Ed25519 hashes the text itself. It also has no piecewise signing
    // here, which is why the whole text goes into one call.
    require(EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1);
    require(EVP_DigestSign(context.get(), signature.data(), &size, reinterpret_cast<const unsigned char*>(text.data()),
                           text.size()) == 1);
    return toHex(signature);
}

bool isSignedBy(std::string_view publicKey, std::string_view text, std::string_view signature) {
    const Bytes keyBytes = fromHex(publicKey), signatureBytes = fromHex(signature);
    const Key key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, keyBytes.data(), keyBytes.size()),
                  EVP_PKEY_free);
    const Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // The key comes first, since an unreadable one is null. Verification can also return a
    // negative number for an error, which would count as true without the comparison with 1.
    return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), signatureBytes.data(), signatureBytes.size(),
                            reinterpret_cast<const unsigned char*>(text.data()), text.size()) == 1;
}

}  // namespace engine

/*
 * Turns bytes into hexadecimal digests with OpenSSL; the public functions differ only in the
 * method they hand to one helper, which throws when OpenSSL fails.
 */
#include "engine/text/hash.h"

#include <openssl/evp.h>

#include <fmt/format.h>
#include <span>
#include <stdexcept>

namespace engine {
namespace {

std::string hexDigest(std::string_view bytes, const EVP_MD* method) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (EVP_Digest(bytes.data(), bytes.size(), digest, &size, method, nullptr) != 1)
        throw std::runtime_error("no digest could be made");
    std::string hex;
    // Two digits for every byte, with a leading zero: 10 gives "0a", so the 20 bytes of a SHA-1
    // become 40 characters.
    for (const unsigned char byte : std::span(digest, size)) hex += fmt::format("{:02x}", byte);
    return hex;
}

}  // namespace

std::string sha1(std::string_view bytes) { return hexDigest(bytes, EVP_sha1()); }
std::string sha256(std::string_view bytes) { return hexDigest(bytes, EVP_sha256()); }

}  // namespace engine

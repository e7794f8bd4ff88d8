#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Proves who has written a text: only the private key signs, and everybody who has the public one can check.
/// All keys and signatures are in hexadecimal digits.
class SigningKey {
public:
    static SigningKey make();
    explicit SigningKey(std::string privateKey) : privateKey_(std::move(privateKey)) {}

    const std::string& privateKey() const { return privateKey_; }
    std::string publicKey() const;
    std::string sign(std::string_view text) const;

private:
    std::string privateKey_;
};

bool isSignedBy(std::string_view publicKey, std::string_view text, std::string_view signature);

}  // namespace engine

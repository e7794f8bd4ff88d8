#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// How a people writes its numbers. Halves round away from zero.
class Culture {
public:
    /// The culture for files and servers, which is the same on every device.
    static const Culture& invariant();
    static const Culture& enUs();
    /// The culture that the device is set to.
    static const Culture& device();
    /// A culture by its name, such as "es-ES". The invariant one, with a warning, when there is none of that name.
    static Culture named(std::string_view name);

    /// 1234567 as "1,234,567".
    std::string formatAmount(std::int64_t amount) const;
    /// 1234.5 with two decimals as "1234.50".
    std::string formatFixed(double value, int decimals) const;
    /// 0.25 as "25%".
    std::string formatPercent(double ratio, int decimals = 0) const;

    /// "en-US"; empty for the invariant culture.
    const std::string& name() const { return name_; }

private:
    struct Formats;
    explicit Culture(std::string name);

    std::string name_;
    std::shared_ptr<const Formats> formats_;
};

/// The culture of the amounts that the player reads; en-US until start-up has chosen one.
const Culture& gameCulture();
void setGameCulture(Culture culture);

/// An amount as the player reads it.
inline std::string formatAmount(std::int64_t amount) { return gameCulture().formatAmount(amount); }

}  // namespace engine

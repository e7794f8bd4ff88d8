#pragma once

#include <fmt/format.h>

#include <cmath>
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

/// Writes JSON piece by piece, without blanks. The commas come by themselves.
class JsonText {
public:
    /// NaN and infinity are written as null.
    template <class T>
        requires std::is_arithmetic_v<T>
    void value(T number) {
        if constexpr (std::floating_point<T>)
            if (!std::isfinite(number)) return none();
        written(fmt::format("{}", number));
    }
    void value(std::string_view text);
    void none() { written("null"); }
    /// A value that is JSON already.
    void written(std::string_view json);

    void name(std::string_view name);
    void beginObject() { written("{"); }
    void endObject() { text_ += '}'; }
    void beginList() { written("["); }
    void endList() { text_ += ']'; }

    std::string take() { return std::move(text_); }

private:
    void separate();

    std::string text_;
};

}  // namespace engine

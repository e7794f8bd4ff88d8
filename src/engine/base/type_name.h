#pragma once

#include <string_view>

namespace engine {

/// The plain name of a type, without namespaces: as scene files and log lines write it.
template <class T>
constexpr std::string_view typeName() {
    std::string_view name = __PRETTY_FUNCTION__;
    const std::size_t start = name.find("T = ") + 4;
    name = name.substr(start, name.rfind(']') - start);
    const std::size_t arguments = name.find('<');
    const std::size_t scope = name.substr(0, arguments).rfind("::");
    return scope == std::string_view::npos ? name : name.substr(scope + 2);
}

}  // namespace engine

/*
 * Keeps one table from component names to the functions that make them.
 */
#include "engine/scene/component_types.h"

#include <map>
#include <stdexcept>

namespace engine {
namespace {

std::map<std::string, ComponentMaker, std::less<>>& types() {
    // Built on first use, so static objects in other .cpp files can add to it before main, in
    // whatever order they are initialised.
    static std::map<std::string, ComponentMaker, std::less<>> all;
    return all;
}

}  // namespace

ComponentMaker findComponentType(std::string_view name) {
    const auto found = types().find(name);
    return found == types().end() ? nullptr : found->second;
}

void addComponentType(std::string_view name, ComponentMaker maker) {
    if (!types().emplace(name, maker).second) throw std::logic_error("two components are called " + std::string(name));
}

}  // namespace engine

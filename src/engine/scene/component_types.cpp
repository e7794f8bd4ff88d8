#include "engine/scene/component_types.h"

#include <map>

namespace engine {
namespace {

std::map<std::string, ComponentMaker, std::less<>>& types() {
    static std::map<std::string, ComponentMaker, std::less<>> all;
    return all;
}

}  // namespace

ComponentMaker findComponentType(std::string_view name) {
    const auto found = types().find(name);
    return found == types().end() ? nullptr : found->second;
}

void addComponentType(std::string_view name, ComponentMaker maker) { types().emplace(name, maker); }

}  // namespace engine

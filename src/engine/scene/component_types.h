#pragma once

#include "engine/scene/scene_object.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

using ComponentMaker = std::unique_ptr<Component> (*)();

/// The maker of a component by the name that scene files use; none for an unknown name.
ComponentMaker findComponentType(std::string_view name);
void addComponentType(std::string_view name, ComponentMaker maker);

/// Lets scene files use a component: one line in its .cpp, `static const Registered<Door> registered;`.
template <class T>
struct Registered {
    Registered() { addComponentType(typeName<T>(), &SceneObject::makeComponent<T>); }
};

}  // namespace engine

#pragma once

#include "engine/scene/component.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Scene;

/// A thing in a scene: a place in the tree and in space, carrying components.
class SceneObject final : public Object {
public:
    SceneObject(std::string objectName, Scene& scene) : name(std::move(objectName)), scene_(&scene) {}

    std::string name;
    std::string tag;
    /// Render layer, 0 to 31.
    int layer = 0;

    // The tree
    Scene& scene() const { return *scene_; }
    SceneObject* parent() const { return parent_; }
    const std::vector<std::unique_ptr<SceneObject>>& children() const { return children_; }
    /// Moves the object under a new parent, or to the top of its scene, with its local place unchanged.
    void setParent(SceneObject* parent);
    void setParentKeepingPlace(SceneObject* parent);
    int siblingIndex() const;
    void setSiblingIndex(int index);
    SceneObject& addChild(std::string childName);
    /// Follows a path such as "Panel/Title"; ".." goes up, a leading "/" starts at the scene's top objects.
    SceneObject* find(std::string_view path);
    /// The first object of this name below, depth first.
    SceneObject* findDescendant(std::string_view objectName);
    std::string path() const;

    // Activity
    bool isSelfActive() const { return isSelfActive_; }
    /// Active itself and under active parents only.
    bool isActive() const { return isActive_; }
    void setActive(bool active);

    /// Takes the object away, with all below it, at the end of the frame.
    void destroy();
    void destroyAllChildren();
    void setLayerOfAll(int newLayer);

    // Components
    template <class T>
    T& add() {
        return static_cast<T&>(attach(makeComponent<T>()));
    }
    Component& attach(std::unique_ptr<Component> component);
    template <class T>
    T* component() const {
        for (const auto& each : components_)
            if (T* found = dynamic_cast<T*>(each.get())) return found;
        return nullptr;
    }
    template <class T>
    T& require() const {
        if (T* found = component<T>()) return *found;
        throw MissingObject(path() + " has no " + std::string(typeName<T>()));
    }
    /// On this object or below, depth first, inactive objects included.
    template <class T>
    std::vector<T*> componentsBelow() const {
        std::vector<T*> found;
        collect(found);
        return found;
    }
    template <class T>
    T* componentBelow() const {
        if (T* found = component<T>()) return found;
        for (const auto& child : children_)
            if (T* found = child->template componentBelow<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* componentAbove() const {
        for (const SceneObject* at = this; at; at = at->parent_)
            if (T* found = at->component<T>()) return found;
        return nullptr;
    }
    const std::vector<std::unique_ptr<Component>>& components() const { return components_; }
    template <class T>
    static std::unique_ptr<Component> makeComponent() {
        auto made = std::make_unique<T>();
        made->hooks_ = Component::Hooks::of<T>();
        made->typeName_ = typeName<T>();
        return made;
    }
    static std::string_view typeNameOf(const Component& component) { return component.typeName_; }

    // Place in space, relative to the parent
    const glm::vec3& localPosition() const { return position_; }
    const glm::quat& localRotation() const { return rotation_; }
    const glm::vec3& localScale() const { return scale_; }
    void setLocalPosition(const glm::vec3& position);
    void setLocalRotation(const glm::quat& rotation);
    /// Degrees around x, y and z.
    void setLocalAngles(const glm::vec3& degrees);
    void setLocalScale(const glm::vec3& scale);

    // Place in the world
    const glm::mat4& toWorld() const;
    glm::vec3 position() const { return glm::vec3(toWorld()[3]); }
    void setPosition(const glm::vec3& worldPosition);
    glm::quat rotation() const { return parent_ ? parent_->rotation() * rotation_ : rotation_; }
    void setRotation(const glm::quat& worldRotation);
    glm::vec3 toWorldPoint(const glm::vec3& local) const { return glm::vec3(toWorld() * glm::vec4(local, 1)); }
    glm::vec3 toLocalPoint(const glm::vec3& world) const {
        return glm::vec3(glm::inverse(toWorld()) * glm::vec4(world, 1));
    }
    /// Counts the changes of `toWorld`, for those who cache what depends on it.
    unsigned placeVersion() const {
        toWorld();
        return placeVersion_;
    }

private:
    friend class World;
    friend class Scene;

    template <class T>
    void collect(std::vector<T*>& found) const {
        for (const auto& each : components_)
            if (T* match = dynamic_cast<T*>(each.get())) found.push_back(match);
        for (const auto& child : children_) child->collect(found);
    }
    std::vector<std::unique_ptr<SceneObject>>& siblings() const;
    void moveTo(SceneObject* parent, Scene& scene);
    void setScene(Scene& scene);
    void refreshActivity();
    /// Brings the flags below up to date and collects the components whose hooks must now run.
    void updateActivity(std::vector<Ref<Component>>& changed);
    void markMoved();
    void reportMoveInTree();

    Scene* scene_;
    SceneObject* parent_ = nullptr;
    std::vector<std::unique_ptr<SceneObject>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    bool isSelfActive_ = true, isActive_ = false;

    glm::vec3 position_{0}, scale_{1};
    glm::quat rotation_{1, 0, 0, 0};
    mutable glm::mat4 toWorld_{1};
    mutable bool isMoved_ = true;
    mutable unsigned placeVersion_ = 0;
};

}  // namespace engine

/*
 * Keeps the tree of scene objects: who owns whom, where each one stands and whether it is active.
 * An object is owned by its parent's children_ or, at the top, by the scene's objects_. Places are
 * computed late: a change marks the branch as moved, and toWorld() recomputes on demand. Activity
 * flags are updated for a whole branch before its components are told.
 */
#include "engine/scene/scene_object.h"

#include "engine/scene/world.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

namespace engine {

std::vector<std::unique_ptr<SceneObject>>& SceneObject::siblings() const {
    return parent_ ? parent_->children_ : scene_->objects_;
}

int SceneObject::siblingIndex() const {
    const auto& all = siblings();
    return static_cast<int>(std::ranges::find(all, this, &std::unique_ptr<SceneObject>::get) - all.begin());
}

void SceneObject::setSiblingIndex(int index) {
    auto& all = siblings();
    const auto from = all.begin() + siblingIndex();
    const auto to = all.begin() + std::clamp<int>(index, 0, static_cast<int>(all.size()) - 1);
    // Rotating shifts only the objects in between: in A B C D, moving A to 2 gives B C A D, and
    // moving D to 1 gives A D B C.
    if (from < to) std::rotate(from, from + 1, to + 1);
    if (to < from) std::rotate(to, from, from + 1);
    if (to != from) reportMoveInTree();
}

void SceneObject::reportMoveInTree() {
    for (const auto& component : components_)
        if (component->wasCreated()) component->movedInTree();
    for (const auto& child : children_) child->reportMoveInTree();
}

void SceneObject::setParent(SceneObject* parent) { moveTo(parent, parent ? parent->scene() : *scene_); }

void SceneObject::setParentKeepingPlace(SceneObject* parent) {
    // A copy, since setParent() makes the cached matrix outdated. With the object at x = 10 and an
    // unrotated parent at x = 4 with scale 2, the new local x is (10 - 4) / 2 = 3, and a world
    // scale of 1 becomes 0.5.
    const glm::mat4 world = toWorld();
    setParent(parent);
    const glm::mat4 local = parent ? glm::inverse(parent->toWorld()) * world : world;
    position_ = glm::vec3(local[3]);
    scale_ = {glm::length(local[0]), glm::length(local[1]), glm::length(local[2])};
    rotation_ = glm::quat_cast(
        glm::mat3(glm::vec3(local[0]) / scale_.x, glm::vec3(local[1]) / scale_.y, glm::vec3(local[2]) / scale_.z));
    markMoved();
}

// The object must already be in siblings(), and parent must not lie in its own branch. siblings()
// depends on parent_ and scene_, so the old list is fetched before both change and the new one
// after; self owns the object in between. Hooks come last, when the tree is whole again.
void SceneObject::moveTo(SceneObject* parent, Scene& scene) {
    auto& from = siblings();
    const auto here = from.begin() + siblingIndex();
    std::unique_ptr<SceneObject> self = std::move(*here);
    from.erase(here);
    parent_ = parent;
    if (scene_ != &scene) setScene(scene);
    siblings().push_back(std::move(self));
    markMoved();
    reportMoveInTree();
    refreshActivity();
}

void SceneObject::setScene(Scene& scene) {
    scene_ = &scene;
    for (const auto& child : children_) child->setScene(scene);
}

SceneObject& SceneObject::addChild(std::string childName) {
    SceneObject& child = *children_.emplace_back(std::make_unique<SceneObject>(std::move(childName), *scene_));
    child.parent_ = this;
    child.layer = layer;
    child.isActive_ = isActive_;
    return child;
}

SceneObject* SceneObject::find(std::string_view path) {
    const bool fromTop = path.starts_with('/');
    if (fromTop) path.remove_prefix(1);
    // Null stands for the top of the scene here. From Menu/Close, "../Icon" goes to Menu and then
    // to its child Icon; ".." from a top object gives null, as does "/" alone.
    SceneObject* at = fromTop ? nullptr : this;
    while (!path.empty()) {
        const std::string_view step = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(step.size() + 1, path.size()));
        if (step == ".") continue;
        if (step == "..") {
            at = at ? at->parent_ : nullptr;
        } else {
            const auto& below = at ? at->children_ : scene_->objects_;
            const auto found =
                std::ranges::find(below, step, [](const auto& child) -> std::string_view { return child->name; });
            at = found == below.end() ? nullptr : found->get();
        }
        if (!at) return nullptr;
    }
    return at;
}

SceneObject* SceneObject::findDescendant(std::string_view objectName) {
    for (const auto& child : children_) {
        if (child->name == objectName) return child.get();
        if (SceneObject* found = child->findDescendant(objectName)) return found;
    }
    return nullptr;
}

std::string SceneObject::path() const { return parent_ ? parent_->path() + "/" + name : name; }

void SceneObject::setActive(bool active) {
    if (isSelfActive_ == active) return;
    isSelfActive_ = active;
    refreshActivity();
}

void SceneObject::refreshActivity() {
    // References, because a hook may destroy a component that is still to be told.
    std::vector<Ref<Component>> changed;
    updateActivity(changed);
    World::runActivityHooks(changed);
}

void SceneObject::updateActivity(std::vector<Ref<Component>>& changed) {
    const bool active = isSelfActive_ && (!parent_ || parent_->isActive_);
    // Children depend on this object only through isActive_, so while it stays the same, nothing
    // changes below.
    if (active == isActive_) return;
    isActive_ = active;
    for (const auto& component : components_) changed.push_back(component.get());
    for (const auto& child : children_) child->updateActivity(changed);
}

void SceneObject::destroy() { World::get().destroyAtEndOfFrame(*this); }

void SceneObject::destroyAllChildren() {
    while (!children_.empty()) {
        SceneObject& child = *children_.front();
        // Takes the child out of children_ at once, which ends the loop, while its destruction
        // waits for the end of the frame.
        child.setParent(nullptr);
        child.destroy();
    }
}

void SceneObject::setLayerOfAll(int newLayer) {
    layer = newLayer;
    for (const auto& child : children_) child->setLayerOfAll(newLayer);
}

Component& SceneObject::attach(std::unique_ptr<Component> component) {
    Component& added = *components_.emplace_back(std::move(component));
    added.object_ = this;
    if (isActive_) World::runActivityHooks({&added});
    return added;
}

void SceneObject::setLocalPosition(const glm::vec3& position) {
    if (position_ == position) return;
    position_ = position;
    markMoved();
}

void SceneObject::setLocalRotation(const glm::quat& rotation) {
    if (rotation_ == rotation) return;
    rotation_ = rotation;
    markMoved();
}

void SceneObject::setLocalAngles(const glm::vec3& degrees) { setLocalRotation(glm::quat(glm::radians(degrees))); }

void SceneObject::setLocalScale(const glm::vec3& scale) {
    if (scale_ == scale) return;
    scale_ = scale;
    markMoved();
}

void SceneObject::setRotation(const glm::quat& worldRotation) {
    setLocalRotation(parent_ ? glm::inverse(parent_->rotation()) * worldRotation : worldRotation);
}

void SceneObject::setPosition(const glm::vec3& worldPosition) {
    setLocalPosition(parent_ ? parent_->toLocalPoint(worldPosition) : worldPosition);
}

void SceneObject::markMoved() {
    // Below an object that is already marked, everything is marked too.
    if (isMoved_) return;
    isMoved_ = true;
    for (const auto& child : children_) child->markMoved();
}

const glm::mat4& SceneObject::toWorld() const {
    if (!isMoved_) return toWorld_;
    glm::mat4 local = glm::mat4_cast(rotation_);
    local[0] *= scale_.x;
    local[1] *= scale_.y;
    local[2] *= scale_.z;
    local[3] = glm::vec4(position_, 1);
    // The parent is brought up to date before this object's mark is cleared, so an unmarked object
    // has no marked one above it; markMoved() relies on that to stop early.
    toWorld_ = parent_ ? parent_->toWorld() * local : local;
    isMoved_ = false;
    // Counts recomputations, not moves: three setter calls before the next toWorld() raise it by
    // one.
    ++placeVersion_;
    return toWorld_;
}

}  // namespace engine

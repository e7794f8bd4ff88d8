#pragma once

#include "engine/scene/event.h"
#include "engine/scene/scene_object.h"

#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

namespace engine {

/// One loaded scene file: a name and its top objects.
class Scene : public Object {
public:
    explicit Scene(std::string sceneName) : name(std::move(sceneName)) {}

    std::string name;
    const std::vector<std::unique_ptr<SceneObject>>& objects() const { return objects_; }
    SceneObject& addObject(std::string objectName);
    /// Takes in a new object that sleeps until the world wakes it.
    void adopt(std::unique_ptr<SceneObject> object) { objects_.push_back(std::move(object)); }

private:
    friend class SceneObject;
    friend class World;
    std::vector<std::unique_ptr<SceneObject>> objects_;
};

/// A scene on its way in. It is built a frame after the request and goes live a frame later.
struct SceneLoad {
    std::string name;
    /// While off, the new scene waits ready but not live, and the old one stays.
    bool mayGoLive = true;
    bool isDone = false;
    /// The file is missing or wrong; the log says where.
    bool hasFailed = false;
    /// The scene, once the load is done; none after a failure, and when it has been merged or replaced.
    Ref<Scene> scene;
};

/// Every loaded scene, and the hooks of all components in them.
class World : public Service<World> {
public:
    World();
    ~World();

    // Scenes
    /// Replaces all loaded scenes; only kept objects stay.
    std::shared_ptr<SceneLoad> loadScene(std::string name);
    std::shared_ptr<SceneLoad> addScene(std::string name);
    const std::vector<std::unique_ptr<Scene>>& scenes() const { return scenes_; }
    Scene* findScene(std::string_view name) const;
    Scene& activeScene() const { return *activeScene_; }
    /// Moves the scene's objects into the active scene, with which they will go.
    void mergeIntoActive(Scene& scene);
    /// Raised after another full scene has gone live.
    Event<> activeSceneChanged;

    // Objects
    /// Lets an object, moved to the top, survive every scene load. What lies below a kept object does so where it is.
    void keep(SceneObject& object);
    const std::vector<std::unique_ptr<SceneObject>>& keptObjects() const { return kept_.objects_; }
    /// Makes a copy of a template file below `parent`, or in the active scene.
    SceneObject& instantiate(std::string_view templateName, SceneObject* parent = nullptr);
    /// Copies an object of the scene with all below it; references inside the copy point into the copy.
    SceneObject& copy(SceneObject& original, SceneObject* parent);
    /// The earliest made active component of a type, none if there is none.
    template <class T>
    T* find() const {
        Component* first = nullptr;
        std::size_t order = 0;
        for (const auto& [type, components] : live_) {
            if (components.empty() || !dynamic_cast<T*>(components.front().component)) continue;
            for (const Live& live : components) {
                if (!live.component->object().isActive()) continue;
                if (!first || live.order < order) first = live.component, order = live.order;
                break;
            }
        }
        return dynamic_cast<T*>(first);
    }
    /// Every component of a type that was created and not yet destroyed.
    template <class T>
    std::vector<T*> findAll() const {
        std::vector<T*> found;
        for (const auto& [type, components] : live_) {
            if (components.empty() || !dynamic_cast<T*>(components.front().component)) continue;
            for (const Live& live : components) found.push_back(static_cast<T*>(live.component));
        }
        return found;
    }
    SceneObject* findByTag(std::string_view tag) const;
    /// Calls `visit` on every component that was created and not yet destroyed.
    void forEachComponent(const std::function<void(Component&)>& visit) const;

    // The frame, in this order; the engine's main loop calls them.
    void advanceLoads();
    void runStarts();
    void runFrameSteps();
    void runLateSteps();
    void runDestructions();

private:
    friend class Component;
    friend class SceneObject;
    struct Live {
        Component* component;
        std::size_t order;
    };
    struct PendingLoad {
        std::shared_ptr<SceneLoad> load;
        bool replacesAll;
        std::unique_ptr<Scene> scene;
    };

    static void runActivityHooks(const std::vector<Ref<Component>>& changed);
    void enlist(Component& component);
    void delist(Component& component);
    void beginSteps(Component& component);
    void endSteps(Component& component);
    void addToSteps(Component& component);
    void destroyAtEndOfFrame(SceneObject& object);
    void destroyNow(SceneObject& object);
    void unload(Scene& scene);
    std::shared_ptr<SceneLoad> request(std::string name, bool replacesAll);
    void goLive(PendingLoad& pending);
    SceneObject& wake(std::unique_ptr<SceneObject> made, Scene& scene, SceneObject* parent);

    std::vector<std::unique_ptr<Scene>> scenes_;
    Scene* activeScene_ = nullptr;
    Scene kept_{"Kept"};
    std::vector<PendingLoad> loads_;
    std::unordered_map<std::type_index, std::vector<Live>> live_;
    std::size_t madeComponents_ = 0;
    std::vector<Ref<Component>> starting_;
    std::vector<Component*> frameSteps_, lateSteps_;
    std::vector<Ref<SceneObject>> doomed_;
};

}  // namespace engine

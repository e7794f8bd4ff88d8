/*
 * Runs the life of scenes and their components: loads are requested, built and made live, objects
 * are woken and destroyed, and components pass from starting_ into the step lists. The main loop
 * drives this by calling advanceLoads, runStarts, runFrameSteps, runLateSteps and runDestructions
 * in that order. Since hooks may add or destroy objects on the way, lists are swapped out, copied
 * as Refs or walked by index, and a component that leaves a step list leaves a null in its slot
 * until the walk is over.
 */
#include "engine/scene/world.h"

#include "engine/base/guarded.h"
#include "engine/scene/scene_files.h"

#include <algorithm>

namespace engine {
namespace {

void collectComponents(const SceneObject& object, std::vector<Ref<Component>>& found) {
    for (const auto& component : object.components()) found.push_back(component.get());
    for (const auto& child : object.children()) collectComponents(*child, found);
}

}  // namespace

SceneObject& Scene::addObject(std::string objectName) {
    SceneObject& object = *objects_.emplace_back(std::make_unique<SceneObject>(std::move(objectName), *this));
    object.refreshActivity();
    return object;
}

World::World() {
    // An empty scene stands in until the first load, because activeScene() dereferences its
    // pointer without asking.
    scenes_.push_back(std::make_unique<Scene>("Empty"));
    activeScene_ = scenes_.front().get();
}

World::~World() {
    for (const auto& scene : scenes_) unload(*scene);
    unload(kept_);
}

std::shared_ptr<SceneLoad> World::loadScene(std::string name) { return request(std::move(name), true); }
std::shared_ptr<SceneLoad> World::addScene(std::string name) { return request(std::move(name), false); }

std::shared_ptr<SceneLoad> World::request(std::string name, bool replacesAll) {
    auto load = std::make_shared<SceneLoad>();
    load->name = std::move(name);
    loads_.push_back({load, replacesAll, nullptr});
    return load;
}

Scene* World::findScene(std::string_view name) const {
    for (const auto& scene : scenes_)
        if (scene->name == name) return scene.get();
    return nullptr;
}

void World::mergeIntoActive(Scene& scene) {
    // For the active scene itself the loop below could never empty the list.
    if (&scene == activeScene_) return;
    while (!scene.objects_.empty()) scene.objects_.front()->moveTo(nullptr, *activeScene_);
    std::erase_if(scenes_, [&](const auto& each) { return each.get() == &scene; });
}

void World::keep(SceneObject& object) {
    if (&object.scene() == &kept_) return;
    object.setParentKeepingPlace(nullptr);
    object.moveTo(nullptr, kept_);
}

SceneObject& World::instantiate(std::string_view templateName, SceneObject* parent) {
    Scene& scene = parent ? parent->scene() : *activeScene_;
    return wake(SceneFiles::get().buildTemplate(templateName, scene), scene, parent);
}

SceneObject& World::copy(SceneObject& original, SceneObject* parent) {
    Scene& scene = parent ? parent->scene() : original.scene();
    return wake(copyObject(original, scene), scene, parent);
}

SceneObject& World::wake(std::unique_ptr<SceneObject> made, Scene& scene, SceneObject* parent) {
    SceneObject& object = *made;
    object.parent_ = parent;
    (parent ? parent->children_ : scene.objects_).push_back(std::move(made));
    object.markMoved();
    object.refreshActivity();
    return object;
}

SceneObject* World::findByTag(std::string_view tag) const {
    const auto search = [&](const auto& self,
                            const std::vector<std::unique_ptr<SceneObject>>& objects) -> SceneObject* {
        for (const auto& object : objects) {
            // No object below an inactive one is active, so the whole branch can be skipped.
            if (!object->isActive()) continue;
            if (object->tag == tag) return object.get();
            if (SceneObject* found = self(self, object->children())) return found;
        }
        return nullptr;
    };
    if (SceneObject* found = search(search, kept_.objects_)) return found;
    for (const auto& scene : scenes_)
        if (SceneObject* found = search(search, scene->objects_)) return found;
    return nullptr;
}

void World::forEachComponent(const std::function<void(Component&)>& visit) const {
    // The visit may make or destroy components, which changes live_, so the walk goes over Refs
    // gathered beforehand.
    std::vector<Ref<Component>> all;
    for (const auto& [type, components] : live_)
        for (const Live& live : components) all.push_back(live.component);
    for (const Ref<Component>& component : all)
        if (component) visit(*component);
}

void World::advanceLoads() {
    // Hooks may ask for further scenes, so the list may grow while it is walked.
    for (std::size_t i = 0; i < loads_.size(); ++i) {
        if (!loads_[i].scene) {
            auto scene = std::make_unique<Scene>(loads_[i].load->name);
            guarded("scene load", [&] {
                SceneFiles::get().buildScene(*scene);
                loads_[i].scene = std::move(scene);
            });
            // A failed build leaves the scene null. The load counts as done, so the sweep below
            // drops it, and the loaded scenes stay.
            if (!loads_[i].scene) loads_[i].load->hasFailed = loads_[i].load->isDone = true;
        } else if (loads_[i].load->mayGoLive) {
            // Taken out of the list first, because a hook run by goLive may request a scene and
            // make the vector move its elements. The load is put back below, as the sweep reads
            // its isDone.
            PendingLoad pending = std::move(loads_[i]);
            goLive(pending);
            pending.load->isDone = true;
            loads_[i].load = pending.load;
        }
    }
    std::erase_if(loads_, [](const PendingLoad& pending) { return pending.load->isDone; });
}

void World::goLive(PendingLoad& pending) {
    Scene& scene = *pending.scene;
    std::vector<std::unique_ptr<Scene>> old;
    if (pending.replacesAll) {
        // The old scenes leave the list before end() is called on their components, which thus
        // find the new scene active; `old` keeps them alive until the function returns.
        old = std::exchange(scenes_, {});
        activeScene_ = &scene;
    }
    scenes_.push_back(std::move(pending.scene));
    pending.load->scene = &scene;
    for (const auto& each : old) unload(*each);

    std::vector<Ref<Component>> changed;
    for (const auto& object : scene.objects_) object->updateActivity(changed);
    runActivityHooks(changed);
    if (pending.replacesAll) activeSceneChanged.raise();
}

void World::unload(Scene& scene) {
    std::vector<Ref<Component>> components;
    for (const auto& object : scene.objects_) collectComponents(*object, components);
    for (const Ref<Component>& component : components)
        if (component) component->end();
    std::exchange(scene.objects_, {});
}

void World::destroyAtEndOfFrame(SceneObject& object) { doomed_.push_back(&object); }

void World::runDestructions() {
    // Ending an object may doom others, hence the repeat. One that was doomed twice, or went with
    // its parent, has an empty Ref by its turn.
    while (!doomed_.empty())
        for (const Ref<SceneObject>& object : std::exchange(doomed_, {}))
            if (object) destroyNow(*object);
}

void World::destroyNow(SceneObject& object) {
    std::vector<Ref<Component>> components;
    collectComponents(object, components);
    for (const Ref<Component>& component : components)
        if (component) component->end();
    auto& siblings = object.siblings();
    // Looked up only now, as the hooks above may have shifted the siblings. The object leaves the
    // list first and is destroyed when the function returns.
    const auto place = siblings.begin() + object.siblingIndex();
    const std::unique_ptr<SceneObject> last = std::move(*place);
    siblings.erase(place);
}

// Works in two passes, so that create() has been called on the active components of the batch
// before the first refresh(). Activity is asked anew each time, since an earlier hook may have
// changed it.
void World::runActivityHooks(const std::vector<Ref<Component>>& changed) {
    for (const Ref<Component>& component : changed)
        if (component && component->object().isActive()) component->create();
    for (const Ref<Component>& component : changed) {
        if (!component) continue;
        if (!component->object().isActive()) component->stopRoutines();
        component->refresh();
    }
}

// The numbers only rise, so each type's list is ordered by age; find() relies on this when it
// stops at a list's first active component.
void World::enlist(Component& component) { live_[typeid(component)].push_back({&component, madeComponents_++}); }

// Must run while the component is still whole: inside a base class destructor typeid would name
// the base, and the wrong list would be searched.
void World::delist(Component& component) {
    std::erase_if(live_[typeid(component)], [&](const Live& live) { return live.component == &component; });
}

void World::beginSteps(Component& component) {
    if (component.isStarted_)
        addToSteps(component);
    else
        starting_.push_back(&component);
}

void World::addToSteps(Component& component) {
    const auto add = [&](std::vector<Component*>& steps, int& slot) {
        slot = static_cast<int>(steps.size());
        steps.push_back(&component);
    };
    if (component.hooks_.frameStep) add(frameSteps_, component.frameSlot_);
    if (component.hooks_.lateStep) add(lateSteps_, component.lateSlot_);
}

// Leaves a null instead of erasing, so that the other slots and a walk in progress stay valid. The
// slot becomes -1, which makes a second call do nothing.
void World::endSteps(Component& component) {
    if (component.frameSlot_ >= 0) frameSteps_[std::exchange(component.frameSlot_, -1)] = nullptr;
    if (component.lateSlot_ >= 0) lateSteps_[std::exchange(component.lateSlot_, -1)] = nullptr;
}

void World::runStarts() {
    // What a start hook brings to life starts in the same pass.
    while (!starting_.empty()) {
        for (const Ref<Component>& component : std::exchange(starting_, {})) {
            // A component switched off and on before its start may be in the list twice;
            // isStarted_ stops the second entry, and isRunning_ those switched off since.
            if (!component || !component->isRunning_ || component->isStarted_) continue;
            component->isStarted_ = true;
            addToSteps(*component);
            guarded(component->typeName_, [&] { component->started(); });
        }
    }
}

namespace {

/// Calls the hook of every component, then closes the gaps that ended ones have left.
template <class Step, class SetSlot>
void runSteps(std::vector<Component*>& steps, Step step, SetSlot setSlot) {
    // Components added during the walk lie beyond this count and wait for the next one.
    const std::size_t count = steps.size();
    for (std::size_t i = 0; i < count; ++i)
        if (steps[i]) step(*steps[i]);
    if (std::ranges::find(steps, nullptr) == steps.end()) return;
    std::erase(steps, nullptr);
    // When [A, null, C] closes up, C moves from slot 2 to 1; with its old number, endSteps would
    // clear another component's slot or reach past the end.
    for (std::size_t i = 0; i < steps.size(); ++i) setSlot(*steps[i], static_cast<int>(i));
}

}  // namespace

void World::runFrameSteps() {
    runSteps(
        frameSteps_, [](Component& each) { guarded(each.typeName_, [&] { each.frameStep(); }); },
        [](Component& each, int slot) { each.frameSlot_ = slot; });
}

void World::runLateSteps() {
    runSteps(
        lateSteps_, [](Component& each) { guarded(each.typeName_, [&] { each.lateStep(); }); },
        [](Component& each, int slot) { each.lateSlot_ = slot; });
}

}  // namespace engine

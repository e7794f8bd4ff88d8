/*
 * Turns JSON files into trees of scene objects, and copies such trees. Text is parsed and expanded
 * first: templates are merged into the objects that name them, and the result is cached in files_
 * by folder and name. Builder then makes objects and components from the expanded JSON and keeps
 * references as links, which tie() resolves once the objects exist. Copying also makes the tree
 * first and fills in the fields afterwards. Errors gain their place and file on the way out.
 */
#include "engine/scene/scene_files.h"

#include "engine/assets/content.h"
#include "engine/base/hold.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"

#include <cctype>

namespace engine {
namespace {

bool isComponentName(const std::string& key) {
    return !key.empty() && std::isupper(static_cast<unsigned char>(key[0]));
}

/// Things with names of their own, such as an animator's states; the fields of a value are written small.
bool holdsNamedThings(const Json& value) {
    // An empty object holds no names, so a patch of {} replaces the field instead of leaving it as
    // it was.
    if (!value.is_object() || value.empty()) return false;
    for (const auto& item : value.items())
        if (!isComponentName(item.key())) return false;
    return true;
}

void layOverFields(Json& component, const Json& patch) {
    for (const auto& [key, value] : patch.items()) {
        const auto known = component.find(key);
        // Merges only if both sides hold named things, and only one level deep: {"Run": c} laid
        // over {"Idle": a, "Run": b} gives {"Idle": a, "Run": c}, with c taken whole.
        if (known != component.end() && holdsNamedThings(*known) && holdsNamedThings(value))
            known->update(value);
        else
            component[key] = value;
    }
}

/// Puts a component in the place of another one, whose fields it takes over as far as it has no own values for them.
void replaceComponent(Json& object, const std::string& type, Json fields) {
    const std::string replaced = fields["insteadOf"].get<std::string>();
    const auto old = object.find(replaced);
    if (old == object.end()) throw ContentError(type + ": the template has no " + replaced + " to replace");
    fields.erase("insteadOf");
    // {"PopUp": {"title": "A", "speed": 2}} with "StorePopUp": {"insteadOf": "PopUp", "speed": 3}
    // becomes {"StorePopUp": {"title": "A", "speed": 3}}.
    Json made = std::move(*old);
    layOverFields(made, fields);
    object.erase(old);
    object[type] = std::move(made);
}

/// Lays the members of `patch` over an object, component by component and field by field.
void layOver(Json& object, const Json& patch) {
    // The insteadOf case must come first, or such a component would be stored or merged like a
    // plain one. A list or null replaces the template's component whole; null thereby removes it,
    // as addComponents() makes nothing from null.
    for (const auto& [key, value] : patch.items()) {
        if (isComponentName(key) && value.is_object() && value.contains("insteadOf"))
            replaceComponent(object, key, value);
        else if (key == "children")
            for (const Json& child : value) object[key].push_back(child);
        else if (isComponentName(key) && value.is_object() && object.contains(key) && object[key].is_object())
            layOverFields(object[key], value);
        else
            object[key] = value;
    }
}

// An empty path gives the object itself, a missing step null, and among children of the same name
// the first one counts. For "Icon/Label" the first round cuts off five characters, the slash
// included; in the second, min() keeps the cut within the five that are left.
Json* findBelow(Json& object, std::string_view path) {
    Json* at = &object;
    while (at && !path.empty()) {
        const std::string_view step = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(step.size() + 1, path.size()));
        Json* next = nullptr;
        if (at->contains("children"))
            for (Json& child : (*at)["children"])
                if (!next && child.value("name", "") == step) next = &child;
        at = next;
    }
    return at;
}

/// Puts an object together from its template and what its own file says on top.
class Expander {
public:
    explicit Expander(std::function<const Json&(const std::string&)> templateObject)
        : templateObject_(std::move(templateObject)) {}

    Json expand(Json object) const {
        if (!object.is_object()) throw ContentError("an object is expected in place of " + object.dump());
        // The object's own children are taken out before layOver() runs, because they may belong
        // further down, where the template's childrenInto points.
        Json children = take(object, "children", Json::array());
        for (Json& child : children) child = expand(std::move(child));
        const Json overrides = take(object, "override", Json::object());
        if (!object.contains("template")) {
            if (!overrides.empty()) throw ContentError(nameOf(object) + ": \"override\" needs a template");
            object["children"] = std::move(children);
            return object;
        }
        // A copy, because the returned object is the cached one that others build on as well. It
        // is already expanded, so a template's own template needs no work here.
        Json made = templateObject_(take(object, "template", "").get<std::string>());
        // Read before layOver(), so that a childrenInto in the object itself serves only those
        // that build on it in turn.
        const std::string place = made.value("childrenInto", "");
        layOver(made, object);
        // The object's own children aren't in made yet, so a path can only reach what the template
        // or an earlier override put there.
        for (const auto& [path, patch] : overrides.items()) {
            Json* below = findBelow(made, path);
            if (!below) throw ContentError(nameOf(object) + ": the template has no object \"" + path + "\"");
            Json added = expandPatch(patch);
            layOver(*below, added);
        }
        if (children.empty()) return made;
        Json* parent = findBelow(made, place);
        if (!parent) throw ContentError(nameOf(made) + ": childrenInto names no object: " + place);
        for (Json& child : children) (*parent)["children"].push_back(std::move(child));
        return made;
    }

private:
    Json expandPatch(Json patch) const {
        if (patch.contains("children"))
            for (Json& child : patch["children"]) child = expand(std::move(child));
        return patch;
    }
    static Json take(Json& object, const char* key, Json otherwise) {
        const auto found = object.find(key);
        if (found == object.end()) return otherwise;
        Json value = std::move(*found);
        object.erase(found);
        return value;
    }
    static std::string nameOf(const Json& object) { return object.value("name", "an object"); }

    std::function<const Json&(const std::string&)> templateObject_;
};

/// Makes objects from expanded JSON, then ties their references.
class Builder : FieldContext {
public:
    std::unique_ptr<SceneObject> build(const Json& json, Scene& scene) {
        auto object = std::make_unique<SceneObject>(json.value("name", "Object"), scene);
        fill(*object, json);
        return object;
    }

    // Call it after the last build() and while the objects are alive, since links hold plain
    // pointers. Checks run after the last link, so they can rely on the references being set.
    void tie() {
        for (const Link& link : links_) {
            at_ = link.place;
            SceneObject* target = link.from->find(link.path);
            if (!target) throw ContentError(link.place + ": there is no object at \"" + link.path + "\"");
            located([&] { link.assign(*target); });
        }
        for (const auto& [place, check] : checks_) {
            at_ = place;
            located(check);
        }
    }

private:
    struct Link {
        SceneObject* from;
        std::string path;
        std::function<void(SceneObject&)> assign;
        std::string place;
    };

    // Members and components come before children: addChild() hands the object's layer on to the
    // child, so it must be set by then. For errors, at_ becomes "Menu/Close, Image" for a
    // component and "Menu/Close" for a member.
    void fill(SceneObject& object, const Json& json) {
        current_ = &object;
        for (const auto& [key, value] : json.items()) {
            if (key == "children") continue;
            at_ = object.path() + (isComponentName(key) ? ", " + key : "");
            current_ = &object;
            located([&] { isComponentName(key) ? addComponents(object, key, value) : setMember(object, key, value); });
        }
        if (!json.contains("children")) return;
        for (const Json& child : json["children"]) fill(object.addChild(child.value("name", "Object")), child);
    }

    void setMember(SceneObject& object, const std::string& key, const Json& value) {
        // The name was given when the object was made, and childrenInto matters only to the
        // Expander. Keys not known here are errors, so a misspelt one is reported.
        if (key == "name" || key == "childrenInto") return;
        if (key == "active") return object.setActive(value.get<bool>());
        if (key == "tag") return void(object.tag = value.get<std::string>());
        if (key == "layer") return void(object.layer = value.get<int>());
        if (key == "position") return object.setLocalPosition(valueFromJson<glm::vec3>(value));
        if (key == "rotation") return object.setLocalAngles(valueFromJson<glm::vec3>(value));
        if (key == "scale") return object.setLocalScale(valueFromJson<glm::vec3>(value));
        throw ContentError("an object has no \"" + key + "\"");
    }

    void addComponents(SceneObject& object, const std::string& type, const Json& value) {
        const ComponentMaker make = findComponentType(type);
        if (!make) throw ContentError("there is no component of this name");
        const auto add = [&](const Json& fields) {
            Component& component = object.attach(make());
            FieldReader reader(fields, *this);
            bool isEnabled = true;
            reader("enabled", isEnabled);
            component.setEnabled(isEnabled);
            component.describe(reader);
            reader.finish();
        };
        if (value.is_array())
            std::ranges::for_each(value, add);
        else if (!value.is_null())
            add(value);
    }

    template <class Work>
    void located(const Work& work) {
        try {
            work();
        } catch (const std::exception& error) {
            throw ContentError(at_ + ": " + error.what());
        }
    }

    void link(std::string path, std::function<void(SceneObject&)> assign) override {
        links_.push_back({current_, std::move(path), std::move(assign), at_});
    }
    void afterLinks(std::function<void()> check) override { checks_.emplace_back(at_, std::move(check)); }

    SceneObject* current_ = nullptr;
    std::string at_;
    std::vector<Link> links_;
    std::vector<std::pair<std::string, std::function<void()>>> checks_;
};

// decltype(auto) passes a reference through, which expand() needs to return the cached entry
// itself. Errors in a template collect the names of the files around it, such as
// "scenes/Main.json: templates/Card.json: " before the cause.
template <class Work>
decltype(auto) inFile(const std::string& file, const Work& work) {
    try {
        return work();
    } catch (const std::exception& error) {
        throw ContentError(file + ": " + error.what());
    }
}

}  // namespace

// Must not run during a build, since buildScene() and buildTemplate() hold references into files_.
void SceneFiles::forget() {
    files_.clear();
    Content::get().forget();
}

const SceneFiles::Expanded& SceneFiles::expanded(const std::string& folder, const std::string& name) {
    const std::string key = folder + "/" + name;
    if (const auto known = files_.find(key); known != files_.end()) return known->second;
    const std::string file = Content::get().find(folder, name).value_or(key + ".json");
    return expand(file, key, Content::get().text(file));
}

const SceneFiles::Expanded& SceneFiles::expand(const std::string& file, const std::string& key, std::string_view text) {
    underWay_.insert(key);
    const Hold ends([&] { underWay_.erase(key); });
    return inFile(file, [&]() -> const Expanded& {
        const Expander expander([&](const std::string& other) -> const Json& {
            // Tested before the cache is asked. If A builds on B and B on A, the second request
            // for A finds it under way and fails here instead of recursing without end.
            if (underWay_.contains("templates/" + other)) throw ContentError("the template builds on itself");
            return expanded("templates", other).json;
        });
        Json json = parseCommentedJson(text);
        if (json.contains("objects"))
            for (Json& object : json["objects"]) object = expander.expand(std::move(object));
        else
            json = expander.expand(std::move(json));
        // Stored only when complete, so a failed file is tried afresh at its next use. Adding a
        // template again replaces its entry, but files already expanded keep what they copied from
        // the old one.
        return files_.insert_or_assign(key, Expanded{file, std::move(json)}).first->second;
    });
}

void SceneFiles::addTemplate(const std::string& name, std::string_view text) {
    const std::string key = "templates/" + name;
    expand(key + ".json", key, text);
}

void SceneFiles::buildScene(Scene& scene) {
    const auto& [file, json] = expanded("scenes", scene.name);
    inFile(file, [&] {
        Builder builder;
        // The top objects join the scene before tie(), so a path from "/" finds them whatever
        // their order in the file.
        for (const Json& object : json.at("objects")) scene.adopt(builder.build(object, scene));
        builder.tie();
    });
}

std::unique_ptr<SceneObject> SceneFiles::buildTemplate(std::string_view name, Scene& scene) {
    const auto& [file, json] = expanded("templates", std::string(name));
    return inFile(file, [&] {
        Builder builder;
        std::unique_ptr<SceneObject> object = builder.build(json, scene);
        // The new object isn't among the scene's top ones yet, so a path from "/" reaches what the
        // scene already holds and not this object.
        builder.tie();
        return object;
    });
}

namespace {

// Pairs old and new parts in copies. Components are made afresh without their fields, since these
// may refer to parts of the tree that have no copy yet. An object's own active flag is taken, not
// the one that depends on its parents.
void copyTree(const SceneObject& from, SceneObject& to, Copies& copies) {
    to.tag = from.tag;
    to.layer = from.layer;
    to.setLocalPosition(from.localPosition());
    to.setLocalRotation(from.localRotation());
    to.setLocalScale(from.localScale());
    to.setActive(from.isSelfActive());
    copies[&from] = &to;
    for (const auto& component : from.components()) {
        const ComponentMaker make = findComponentType(SceneObject::typeNameOf(*component));
        if (!make) throw std::logic_error(from.path() + ": a component without a registered type can't be copied");
        Component& copy = to.attach(make());
        copy.setEnabled(component->isEnabled());
        copies[component.get()] = &copy;
    }
    for (const auto& child : from.children()) copyTree(*child, to.addChild(child->name), copies);
}

}  // namespace

std::unique_ptr<SceneObject> copyObject(const SceneObject& original, Scene& scene) {
    auto copy = std::make_unique<SceneObject>(original.name, scene);
    Copies copies;
    copyTree(original, *copy, copies);
    // By now copies holds the whole tree, so a field that refers to a part of it can be matched
    // with the new part. describe() isn't const, hence the const_cast.
    for (const auto& [from, to] : copies) {
        const auto* component = dynamic_cast<const Component*>(from);
        if (!component) continue;
        copyFields([&](Fields& fields) { const_cast<Component*>(component)->describe(fields); },
                   [&](Fields& fields) { static_cast<Component*>(to)->describe(fields); }, copies);
    }
    return copy;
}

}  // namespace engine

#pragma once

#include "engine/base/json.h"
#include "engine/base/service.h"
#include "engine/scene/scene_object.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

namespace engine {

class Scene;

/// Builds scenes and templates from their JSON files in `scenes/` and `templates/`, by their bare names.
///
/// An object is written as
/// ```
/// {"name": "Close", "active": true, "layer": 5, "tag": "", "position": [0,0,0], "rotation": [0,0,0], "scale": [1,1,1],
///  "Image": {"color": "#fff"}, "Button": {"onClick": {"target": "/Menu", "call": "Close"}},
///  "children": [...]}
/// ```
/// Names with a capital are components (a list of objects makes several of one type); `"enabled": false` leaves one
/// switched off. References are paths from the
/// component's own object. `"template": "Button"` starts from another file's object: what stands beside it replaces
/// the template's values, `"override": {"Icon/Label": {...}}` does so for objects below, and `children` are added to
/// the object that the template names in its `childrenInto`, else to the object itself. Fields are replaced whole, but
/// of a field that holds named things, such as an animator's states, only those that are named again.
/// A component that builds on one of the template's, such as the controller of a special pop-up, takes its place and
/// its fields: `"StorePopUp": {"insteadOf": "PopUp", "price": "Card/Price"}`.
class SceneFiles : public Service<SceneFiles> {
public:
    /// Throws a ContentError that names the file and the place in it.
    void buildScene(Scene& scene);
    std::unique_ptr<SceneObject> buildTemplate(std::string_view name, Scene& scene);
    /// Takes in a template that was downloaded. It may build on the game's own ones.
    void addTemplate(const std::string& name, std::string_view text);
    /// Reads changed files again at their next use.
    void forget();

private:
    /// A file's object or objects, put together with the templates that they build on.
    struct Expanded {
        std::string file;
        Json json;
    };
    const Expanded& expanded(const std::string& folder, const std::string& name);
    const Expanded& expand(const std::string& file, const std::string& key, std::string_view text);

    /// By folder and bare name, such as "templates/Card".
    std::map<std::string, Expanded> files_;
    /// Those that are being put together now, by the same names.
    std::set<std::string> underWay_;
};

/// A copy of an object with all below it, not yet placed in the tree.
std::unique_ptr<SceneObject> copyObject(const SceneObject& original, Scene& scene);

}  // namespace engine

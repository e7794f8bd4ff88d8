/*
 * Finds content files by relative name in an ordered list of root folders, where the first root
 * that has a file wins. Lookups by full name ask the disk each time, while the search by bare name
 * uses an index per folder, built at the first miss and kept until forget(). Reading goes in
 * steps: json() takes text(), which takes path(), and so a missing file ends in a ContentError.
 */
#include "engine/assets/content.h"

#include "engine/base/json_builder.h"
#include "engine/scene/fields.h"

#include <fstream>
#include <iterator>
#include <set>

namespace engine {
namespace fs = std::filesystem;

namespace {

std::set<std::string> filesBelow(const fs::path& root, std::string_view folder) {
    std::set<std::string> names;
    if (!fs::is_directory(root / folder)) return names;
    // Joining with an empty name puts a separator at the end, so the cut takes the slash along:
    // below the root "data", "data/scenes/a.json" becomes "scenes/a.json".
    const std::size_t begin = (root / "").native().size();
    for (const auto& entry : fs::recursive_directory_iterator(root / folder))
        if (entry.is_regular_file()) names.insert(entry.path().native().substr(begin));
    return names;
}

}  // namespace

Json parseCommentedJson(std::string_view text) {
    constexpr bool endsWithText = true, ignoresComments = true;
    JsonBuilder builder(SameNames::Refused);
    Json::sax_parse(text, &builder, Json::input_format_t::json, endsWithText, ignoresComments);
    return std::move(builder.root);
}

bool Content::has(std::string_view name) const {
    return std::ranges::any_of(roots_, [&](const fs::path& root) { return fs::is_regular_file(root / name); });
}

fs::path Content::path(std::string_view name) const {
    for (const fs::path& root : roots_)
        if (fs::is_regular_file(root / name)) return root / name;
    throw ContentError("there is no content file " + std::string(name));
}

std::string Content::text(std::string_view name) const {
    std::ifstream file(path(name), std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

Json Content::json(std::string_view name) const {
    try {
        return parseCommentedJson(text(name));
    } catch (const std::exception& error) {
        throw ContentError(std::string(name) + ": " + error.what());
    }
}

fs::path Content::folder(const fs::path& name) const {
    // Tests the parent, so that a folder that is yet to be made gets a place too. Needs at least
    // one root for back().
    const auto root = std::ranges::find_if(
        roots_, [&](const fs::path& each) { return fs::is_directory((each / name).parent_path()); });
    return (root == roots_.end() ? roots_.back() : *root) / name;
}

std::vector<std::string> Content::list(std::string_view folder) const {
    std::set<std::string> names;
    for (const fs::path& root : roots_) names.merge(filesBelow(root, folder));
    return {names.begin(), names.end()};
}

std::optional<std::string> Content::find(const std::string& folder, const std::string& name) const {
    std::string file = folder + "/" + name + ".json";
    if (has(file)) return file;
    auto known = filesByName_.find(folder);
    // An empty index is kept as well, so files that are added to sub-folders later stay unseen
    // until forget().
    if (known == filesByName_.end()) known = filesByName_.emplace(folder, filesByName(folder)).first;
    const auto found = known->second.find(name);
    return found == known->second.end() ? std::nullopt : std::optional(found->second);
}

Content::FilesByName Content::filesByName(const std::string& folder) const {
    FilesByName all;
    for (const fs::path& root : roots_) {
        FilesByName files;
        for (const std::string& file : filesBelow(root, folder)) {
            const fs::path path(file);
            if (path.extension() != ".json") continue;
            const auto [other, isNew] = files.emplace(path.stem().string(), file);
            if (!isNew) throw ContentError(other->second + " and " + file + " have the same name");
        }
        // merge() keeps what is there already: one name in two roots is no clash, and the earlier
        // root's file hides the other.
        all.merge(files);
    }
    return all;
}

}  // namespace engine

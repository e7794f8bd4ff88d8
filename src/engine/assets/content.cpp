#include "engine/assets/content.h"

#include "engine/scene/fields.h"

#include <fstream>
#include <iterator>
#include <set>

namespace engine {
namespace fs = std::filesystem;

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

fs::path Content::folder(const fs::path& name) const {
    const auto root = std::ranges::find_if(
        roots_, [&](const fs::path& each) { return fs::is_directory((each / name).parent_path()); });
    return (root == roots_.end() ? roots_.back() : *root) / name;
}

std::vector<std::string> Content::list(std::string_view folder) const {
    std::set<std::string> names;
    for (const fs::path& root : roots_) {
        if (!fs::is_directory(root / folder)) continue;
        for (const auto& entry : fs::recursive_directory_iterator(root / folder))
            if (entry.is_regular_file()) names.insert(fs::relative(entry.path(), root).generic_string());
    }
    return {names.begin(), names.end()};
}

}  // namespace engine

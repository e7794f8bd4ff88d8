#pragma once

#include "engine/base/json.h"
#include "engine/base/service.h"

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// JSON as people write it, with comments. Throws when an object has two members of one name.
Json parseCommentedJson(std::string_view text);

/// The game's content files, looked for in each root in turn: the written ones, then the generated ones.
class Content : public Service<Content> {
public:
    explicit Content(std::vector<std::filesystem::path> roots) : roots_(std::move(roots)) {}

    bool has(std::string_view name) const;
    /// The file's place on disk; throws a ContentError when no root has it.
    std::filesystem::path path(std::string_view name) const;
    std::string text(std::string_view name) const;
    /// Throws a ContentError that names the file when it can't be read.
    Json json(std::string_view name) const;
    /// The JSON file of a bare name, which may lie in any sub-folder: "templates/store/Card.json" for "templates" and
    /// "Card". Throws a ContentError when sub-folders have two files of one name.
    std::optional<std::string> find(const std::string& folder, const std::string& name) const;
    /// Looks for new files in sub-folders again.
    void forget() { filesByName_.clear(); }
    /// The place of a folder on disk: in the first root that has the folder around it, else in the last one.
    std::filesystem::path folder(const std::filesystem::path& name) const;
    /// The names of all files below a folder, such as "scenes", in alphabetical order.
    std::vector<std::string> list(std::string_view folder) const;

private:
    using FilesByName = std::map<std::string, std::string>;
    FilesByName filesByName(const std::string& folder) const;

    std::vector<std::filesystem::path> roots_;
    mutable std::map<std::string, FilesByName> filesByName_;
};

}  // namespace engine

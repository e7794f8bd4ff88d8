#pragma once

#include <filesystem>
#include <string>

namespace engine {
class Content;
}

/// Packs the bundles that content/bundles/ defines into the folder of an asset server, with the manifest of `platform`.
///
/// `{"files": ["tables/", "sounds/theme.ogg"], "dependencies": ["other"]}` in NAME.json makes the bundle NAME of whole
/// content folders and single files. Only what has changed is written.
void buildBundles(const engine::Content& content, const std::filesystem::path& server, const std::string& platform);

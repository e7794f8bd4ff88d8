/*
 * Packs content files into one archive per definition and then writes a manifest with each
 * archive's hash and dependencies. The manifest comes last because it needs the hashes of all the
 * archives. A definition that names an empty folder ends the run with an exception before the
 * manifest is written.
 */
#include "bundles/bundle_builder.h"

#include "engine/assets/archive.h"
#include "engine/assets/content.h"
#include "engine/storage/files.h"
#include "engine/text/hash.h"

#include <stdexcept>

using namespace engine;
namespace fs = std::filesystem;

namespace {

void writeWhenChanged(const fs::path& file, const std::string& content) {
    if (!fs::exists(file) || readFile(file) != content) writeFile(file, content);
}

ArchiveFiles collect(const Content& content, const std::vector<std::string>& names) {
    ArchiveFiles files;
    for (const std::string& name : names) {
        // A trailing slash means a whole folder; another name is taken as one file, so only a
        // folder can turn out empty.
        const auto inFolder = name.ends_with('/') ? content.list(name) : std::vector{name};
        if (inFolder.empty()) throw std::runtime_error("there are no files in " + name);
        for (const std::string& file : inFolder) files[file] = content.text(file);
    }
    return files;
}

}  // namespace

void buildBundles(const Content& content, const fs::path& server, const std::string& platform) {
    // The game asks for the version that the publisher's configuration names.
    const auto configuration = content.json("config/publisher.json");
    // The suffix joins the last part of the path: /srv/game gives /srv/game_prod1/AssetBundles and
    // so on.
    const fs::path folder =
        fs::path(server.string() + "_prod1") / "AssetBundles" / platform / configuration["prod"]["abVersion"];

    BundleManifest manifest;
    for (const std::string& file : content.list("bundles")) {
        const auto definition = content.json(file);
        const std::string name = fs::path(file).stem().string();
        const std::string archive = packArchive(collect(content, definition.at("files")));
        writeWhenChanged(folder / name, archive);
        manifest.bundles.push_back(
            {name, sha256(archive), definition.value("dependencies", std::vector<std::string>())});
    }
    writeWhenChanged(folder / platform, packArchive({{"AssetBundleManifest.json", manifest.toJson()}}));
}

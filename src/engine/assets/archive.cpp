/*
 * Turns a map of named files into one CBOR map and back, and a bundle manifest into JSON and back.
 * File contents travel as raw bytes; the manifest is readable text.
 */
#include "engine/assets/archive.h"

#include "engine/base/foreign_json.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

// The names of the members are the keys in the JSON, so renaming one changes the format. Reading
// throws when a key is missing.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(BundleManifest::Bundle, name, hash, dependencies)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(BundleManifest, bundles)

std::string packArchive(const ArchiveFiles& files) {
    nlohmann::json archive = nlohmann::json::object();
    // Binary, because a JSON string must be valid UTF-8, which a picture or a sound isn't.
    for (const auto& [name, content] : files) archive[name] = nlohmann::json::binary({content.begin(), content.end()});
    std::string bytes;
    nlohmann::json::to_cbor(archive, bytes);
    return bytes;
}

ArchiveFiles unpackArchive(std::string_view archive) {
    const Json json = parseForeignCbor(archive);
    if (!json.is_object()) throw std::runtime_error("this is no archive");
    ArchiveFiles files;
    for (const auto& [name, content] : json.items()) {
        const auto& bytes = content.get_binary();
        files.emplace(name, std::string(bytes.begin(), bytes.end()));
    }
    return files;
}

const BundleManifest::Bundle* BundleManifest::find(std::string_view name) const {
    const auto found = std::ranges::find(bundles, name, &Bundle::name);
    // Points into `bundles`, so it holds only until that vector changes.
    return found == bundles.end() ? nullptr : &*found;
}

std::string BundleManifest::toJson() const { return nlohmann::json(*this).dump(4); }
BundleManifest BundleManifest::fromJson(std::string_view text) {
    return nlohmann::json(parseForeignJson(text)).get<BundleManifest>();
}

}  // namespace engine

#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The files of a bundle by name, such as "templates/Ward.json".
using ArchiveFiles = std::map<std::string, std::string, std::less<>>;

/// Packs the files into one: a CBOR map. The same files always give the same bytes.
std::string packArchive(const ArchiveFiles& files);
/// Throws `std::runtime_error` when this is no archive.
ArchiveFiles unpackArchive(std::string_view archive);

/// What a server offers: every bundle, and what its content must be. It travels in an archive of its own.
struct BundleManifest {
    struct Bundle {
        /// A bundle that exists in several variants is named "base.variant".
        std::string name;
        /// SHA-256 of the archive.
        std::string hash;
        /// The bundles that must be there too.
        std::vector<std::string> dependencies;
    };
    std::vector<Bundle> bundles;

    const Bundle* find(std::string_view name) const;
    std::string toJson() const;
    /// Throws `std::runtime_error` when the text is no manifest.
    static BundleManifest fromJson(std::string_view text);
};

}  // namespace engine

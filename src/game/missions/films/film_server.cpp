/*
 * Gives the address of the films' folder, tells when a film counts as missing and turns an address
 * into that of its English film.
 */
#include "game/missions/films/film_server.h"

#include "engine/net/http.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/missions/films/video_download_manager.h"

namespace game {

std::string filmFolder() { return AssetBundleManager::Instance()->AssetServerUrl + "/Videos/"; }

bool isFilmMissing(const HttpRequest& request) {
    // For a file address any error counts as missing, whatever the status.
    const bool isFile = request.url().starts_with("file:");
    return request.status() == 404 || request.status() == 403 || (isFile && !request.error().empty());
}

std::string inEnglish(std::string address) {
    const std::string own = VideoDownloadManager::GetLanguageFilenameCode(false);
    // The last match is replaced, so the same text in a folder's name stays. Without a match the
    // address comes back unchanged.
    if (const auto at = address.rfind(own); at != std::string::npos)
        address.replace(at, own.size(), VideoDownloadManager::GetLanguageFilenameCode(true));
    return address;
}

}  // namespace game

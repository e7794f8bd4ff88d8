/*
 * Fetches the films of the episode table that aren't yet in the data folder. Init starts one
 * request for each missing file; frameStep then polls them, writes the finished ones and removes
 * them from the map, and an empty map means that all is done. A failed film keeps its entry and is
 * asked for again later, while a lost network or a failed write sets a flag that stops the
 * polling.
 */
#include "game/missions/films/video_download_manager.h"

#include "engine/app/application.h"
#include "engine/net/http.h"
#include "engine/scene/component_types.h"
#include "engine/storage/files.h"
#include "engine/text/localisation.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/loading_screen_logic.h"
#include "game/data/data_manager.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/missions/films/film_server.h"

#include <algorithm>

namespace game {
namespace {

const Registered<VideoDownloadManager> registered;

// Keeps a failing address from being asked for again in every frame.
constexpr double secondsBeforeRetry = 2;

/// Some servers answer with a page when they have no film.
bool isFilm(std::string_view bytes) { return bytes.size() > 8 && bytes.substr(4, 4) == "ftyp"; }

/// A film of an older version has another end to its name.
void removeOlderVersion(const std::filesystem::path& folder, const std::string& stem) {
    // With an error code, a folder that can't be opened gives an empty loop instead of an
    // exception.
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(folder, ignored)) {
        // The caller has already found that the exact name is absent, so a file that begins with
        // the stem has another ending.
        if (!file.is_regular_file() || !file.path().filename().string().starts_with(stem)) continue;
        GameLog::Log(
            "[VideoDownloadManager] Trying to download a new version of {}. Will remove the current version on device "
            "first: {}",
            stem, file.path().string());
        std::filesystem::remove(file.path(), ignored);
        return;
    }
}

}  // namespace

std::string VideoDownloadManager::GetLanguageFilenameCode(bool forceEnglish) {
    const Localisation& texts = Localisation::get();
    // File names are built with this text and inEnglish searches for it, so both depend on its
    // form.
    return "LANG-" + (forceEnglish ? texts.codeOfLanguageNamed("English (United States)") : texts.currentLanguage());
}

void VideoDownloadManager::Init() {
    for (const auto& [id, row] : DataManager::Instance()->MovieEpisodesDataMap) StartVideoDownload(*row);
    // Set last: before this, frameStep would take the empty map for a finished download.
    _initializedAllVideoDownloads = true;
}

void VideoDownloadManager::StartVideoDownload(const MovieEpisodesDataEntriesData& row) {
    // With base "A_", language "xx" and suffix "_v2", the stem is "A_LANG-xx" and the name
    // "A_LANG-xx_v2.mp4".
    const std::string stem = row.Filenamebase + GetLanguageFilenameCode(false);
    const std::string name = stem + row.Filenameendsuffix + ".mp4";
    // The name comes from a table, and becomes a file.
    if (row.Filenamebase.empty() || !isSafeRelativeName(name) || name.find('/') != name.npos) {
        GameLog::LogError("[VideoDownloadManager] \"{}\" is no name for a film", name);
        return;
    }
    const std::filesystem::path file = Application::get().dataFolder / name;
    const std::string address = filmFolder() + row.Pathtovideo + name;
    if (std::filesystem::exists(file)) {
        GameLog::LogWarning("[VideoDownloadManager] Will not download file {} since it's already available in {}",
                            address, file.string());
        return;
    }
    removeOlderVersion(file.parent_path(), stem);
    m_DownloadingWWWs[file] = {address, Http::get().fetch(address, largestFilm)};
    _currentWwwOpsCount = static_cast<int>(m_DownloadingWWWs.size());
    GameLog::Log("[VideoDownloadManager] Downloading file from {} to target location {}", address, file.string());
}

void VideoDownloadManager::frameStep() {
    if (!_initializedAllVideoDownloads || _isDownloadReady || _networkNotAvailable || _hasWriteVideoFileError) return;
    // Asked only while something is left to fetch, so a device that has all films gets through
    // without a network.
    if (!m_DownloadingWWWs.empty() && Http::get().reachability == NetworkReachability::NotReachable)
        return tellNetworkIsGone();
    for (auto next = m_DownloadingWWWs.begin(); next != m_DownloadingWWWs.end();) {
        // The iterator moves on before finish, because erasing an entry makes its own iterator
        // invalid.
        const auto each = next++;
        if (finish(each->first, each->second)) m_DownloadingWWWs.erase(each);
        // Stops at the first failure, so that one frame doesn't bring up several error pop-ups.
        if (_networkNotAvailable || _hasWriteVideoFileError) break;
    }
    showProgress();
    if (!m_DownloadingWWWs.empty()) return;
    _isDownloadReady = true;
    GameLog::Log("[VideoDownloadManager] All videos were succesfully downloaded");
}

bool VideoDownloadManager::finish(const std::filesystem::path& file, Download& download) {
    // No request means that the film waits for its next attempt.
    if (!download.request) {
        if (Clock::get().realTime() >= download.retryAt)
            download.request = Http::get().fetch(download.address, largestFilm);
        return false;
    }
    const HttpRequest& request = *download.request;
    if (!request.isDone()) return false;
    if (!request.error().empty()) return tryAgain(file, download, request.error()), false;
    if (!isFilm(request.body())) return tryAgain(file, download, "this is no film"), false;
    GameLog::Log("[VideoDownloadManager] Downloading {} is done at frame {}", file.string(), Clock::get().frame());
    // Any exception while writing is treated as a full device, and the entry stays in the map.
    try {
        writeFile(file, request.body());
        return true;
    } catch (const std::exception& error) {
        tellDeviceIsFull(error.what());
        return false;
    }
}

void VideoDownloadManager::tryAgain(const std::filesystem::path& file, Download& download, const std::string& error) {
    GameLog::LogError("[VideoDownloadManager] {}: {}", file.string(), error);
    // A missing film is tried in English next, status 0 ends the downloading, and any other
    // failure repeats the same address. The map's key doesn't change, so the English film is
    // stored under the name for the player's language and is found there at the next start.
    if (isFilmMissing(*download.request)) {
        download.address = inEnglish(download.address);
        GameLog::Log(
            "[VideoDownloadManager] Since the file couldn't be downloaded, will try to download the english version "
            "instead. New URL is: {}",
            download.address);
    } else if (download.request->status() == 0) {
        GameLog::LogError("No network connection for video downloading.");
        return tellNetworkIsGone();
    }
    download.request = nullptr;
    download.retryAt = Clock::get().realTime() + secondsBeforeRetry;
}

void VideoDownloadManager::showProgress() const {
    const auto screen = Initialization::Instance()->LoadingScreenLogic();
    if (!screen || _currentWwwOpsCount == 0) return;
    // With 4 films begun and 2 left, one half loaded and one waiting for its retry, this gives 2 +
    // 0.5 of 4, or 0.625.
    float done = static_cast<float>(_currentWwwOpsCount) - static_cast<float>(m_DownloadingWWWs.size());
    for (const auto& [file, download] : m_DownloadingWWWs)
        if (download.request) done += download.request->progress();
    screen->SetDownloadingPercentage(done / static_cast<float>(_currentWwwOpsCount));
}

void VideoDownloadManager::tellNetworkIsGone() {
    // The flag stops frameStep, so the pop-up isn't opened again in each frame.
    _networkNotAvailable = true;
    Initialization::Instance()->ShowABErrorPopUp();
}

void VideoDownloadManager::tellDeviceIsFull(const std::string& error) {
    _hasWriteVideoFileError = true;
    GameLog::LogError("[VideoDownloadManager] {}", error);
    const auto message = makeWarning("General/Insufficient_Space_Error_Title", "General/Insufficient_Space_Error_Desc");
    message->isError = true;
    message->onAcceptAction = [] { Application::get().quit(); };
    PopUpManager::Instance()->ShowPopUp(message);
}

}  // namespace game

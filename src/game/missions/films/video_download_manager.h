#pragma once

#include "game/core/singleton.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>

namespace engine {
class HttpRequest;
}

namespace game {

struct MovieEpisodesDataEntriesData;

/// Keeps the films (here `Video`) of all episodes on the device, in the player's language or else in English. It works
/// once `Init` has been called, until all films are there, the network goes or the device is full.
class VideoDownloadManager : public Singleton<VideoDownloadManager> {
public:
    void frameStep() override;

    void Init();
    /// Every film is on the device.
    bool IsDownloadReady() const { return _isDownloadReady; }
    bool IsAnyDownloadRunning() const { return !m_DownloadingWWWs.empty(); }

    /// The part of a film's file name that tells its language.
    static std::string GetLanguageFilenameCode(bool forceEnglish);

private:
    struct Download {
        std::string address;
        std::shared_ptr<HttpRequest> request;
        /// When a download that failed is taken up again, in seconds of the clock's real time.
        double retryAt = 0;
    };

    void StartVideoDownload(const MovieEpisodesDataEntriesData& row);
    /// Answers whether the film is on the device now.
    bool finish(const std::filesystem::path& file, Download& download);
    void tryAgain(const std::filesystem::path& file, Download& download, const std::string& error);
    void showProgress() const;
    void tellNetworkIsGone();
    void tellDeviceIsFull(const std::string& error);

    bool _isDownloadReady = false, _initializedAllVideoDownloads = false;
    bool _networkNotAvailable = false, _hasWriteVideoFileError = false;
    int _currentWwwOpsCount = 0;
    /// The downloads under way, by the file that each becomes.
    std::map<std::filesystem::path, Download> m_DownloadingWWWs;
};

}  // namespace game

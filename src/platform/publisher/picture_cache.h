#pragma once

#include "engine/base/json.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class HttpRequest;
}

namespace platform {

/// The pictures that the publisher's services have fetched for the game, as files on the device.
class PictureCache {
public:
    /// Sends the game a message from the publisher's services.
    using Send = std::function<void(std::string name, std::string text)>;

    PictureCache(std::filesystem::path folder, Send send) : folder_(std::move(folder)), send_(std::move(send)) {}

    /// Empty for a picture that isn't here.
    std::string pathOf(const std::string& url) const;
    /// Answered by "ImageLoadSuccess" or "ImageLoadFailed".
    void request(const std::string& url, int id, const std::string& type);
    /// Fetches the pictures of all items and bundles. "ImagePreloadingCompleted" follows the last answer.
    void preload(const engine::Json& gameData);
    void clear();
    /// Answers what has come by now.
    void update();

private:
    struct Download {
        std::shared_ptr<engine::HttpRequest> request;
        /// Tells the game which picture it is.
        engine::Json context;
    };

    std::filesystem::path fileOf(const std::string& url) const;
    void answer(const Download& download) const;

    std::filesystem::path folder_;
    Send send_;
    std::vector<Download> downloads_;
    bool isPreloading_ = false;
};

}  // namespace platform

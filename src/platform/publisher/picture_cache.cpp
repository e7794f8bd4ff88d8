/*
 * Fetches pictures over HTTP and keeps each as a file named by the SHA-256 of its address, so that
 * one address leads to one file. request() and preload() only add to downloads_; update() has to
 * be called again and again, since it answers finished downloads and then drops them. The answers
 * go out through send_.
 */
#include "platform/publisher/picture_cache.h"

#include "engine/net/http.h"
#include "engine/render/picture_check.h"
#include "engine/storage/files.h"
#include "engine/text/hash.h"

#include <stdexcept>
#include <utility>

namespace platform {

using engine::Json;

std::filesystem::path PictureCache::fileOf(const std::string& url) const { return folder_ / engine::sha256(url); }

std::string PictureCache::pathOf(const std::string& url) const {
    return std::filesystem::exists(fileOf(url)) ? fileOf(url).string() : "";
}

void PictureCache::request(const std::string& url, int id, const std::string& type) {
    downloads_.push_back({engine::Http::get().fetch(url, engine::largestPictureFile),
                          {{"imageType", type}, {"id", std::to_string(id)}, {"imageUrl", url}}});
}

void PictureCache::preload(const Json& gameData) {
    for (const std::string type : {"item", "bundle"})
        for (const Json& each : gameData[type + "s"])
            if (const std::string url = each.value("imageUrl", ""); !url.empty() && pathOf(url).empty())
                request(url, each["id"], type);
    // Set even when nothing had to be fetched, so that update() still reports the end.
    isPreloading_ = true;
}

void PictureCache::clear() { std::filesystem::remove_all(folder_); }

void PictureCache::update() {
    std::erase_if(downloads_, [this](const Download& download) {
        if (download.request->isDone()) answer(download);
        return download.request->isDone();
    });
    // Single requests share the list, so they are waited for too. The exchange makes the message
    // come once for a preload.
    if (downloads_.empty() && std::exchange(isPreloading_, false)) send_("ImagePreloadingCompleted", "");
}

// A file that can't be written ends in the same message as a failed download.
void PictureCache::answer(const Download& download) const try {
    const engine::HttpRequest& request = *download.request;
    if (!request.error().empty()) throw std::runtime_error(request.error());
    engine::writeFile(fileOf(request.url()), request.body());
    send_("ImageLoadSuccess", Json{{"localPath", pathOf(request.url())}, {"imageContext", download.context}}.dump());
} catch (const std::exception& problem) {
    const Json why{{"id", 1}, {"name", "ImageLoadFailed"}, {"message", problem.what()}};
    send_("ImageLoadFailed", Json{{"imageContext", download.context}, {"errorCode", why}}.dump());
}

}  // namespace platform

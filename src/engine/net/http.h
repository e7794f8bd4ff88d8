#pragma once

#include "engine/base/enums.h"
#include "engine/base/service.h"

#include <cstddef>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

NAMED_ENUM(NetworkReachability, NotReachable, Reachable)

class HttpStream;

/// One download, or another request. It ends with the last reference to it.
class HttpRequest {
public:
    HttpRequest(const HttpRequest&) = delete;
    ~HttpRequest();

    const std::string& url() const { return url_; }
    /// From 0 to 1; 0 as long as the server hasn't said how much there is.
    float progress() const;
    bool isDone() const { return isDone_; }
    /// Why there is no whole answer, or the server's refusal; empty when all went well.
    const std::string& error() const { return error_; }
    /// The HTTP status, such as 404; 0 for files and without an answer.
    long status() const { return status_; }
    const std::string& body() const { return body_; }

private:
    friend class Http;
    HttpRequest(std::string url, std::size_t mostBytes) : url_(std::move(url)), mostBytes_(mostBytes) {}
    /// Called by libcurl. To take less than what has come ends the transfer.
    static std::size_t receive(char* data, std::size_t, std::size_t size, void* request);
    bool isTooLarge() const { return body_.size() > mostBytes_; }
    void end(std::string error);

    const std::string url_;
    const std::size_t mostBytes_;
    /// libcurl's handles: of this transfer, and of all together.
    void *transfer_ = nullptr, *transfers_ = nullptr;
    bool isDone_ = false;
    std::string error_;
    /// The request's header lines, as a list of libcurl's.
    void* headers_ = nullptr;
    long status_ = 0;
    std::string body_;
};

/// Fetches files from servers while the game goes on. Answers arrive at the start of a later frame.
///
/// Takes https and file addresses, and plain http from this very machine.
class Http : public Service<Http> {
public:
    Http();
    ~Http();

    /// A server that sends more than `mostBytes` gives no answer: it could fill the memory.
    std::shared_ptr<HttpRequest> fetch(std::string url, std::size_t mostBytes);
    /// For what is read piece by piece, such as a film.
    std::shared_ptr<HttpStream> stream(std::string url);
    /// A request without a body, such as "DELETE". Headers are whole lines; they may hold secrets, so the request
    /// follows no redirection.
    std::shared_ptr<HttpRequest> send(const std::string& method, std::string url,
                                      const std::vector<std::string>& headers);
    /// The main loop calls this once a frame.
    void update();

    /// What the device says about its network. Without one every request fails.
    NetworkReachability reachability = NetworkReachability::Reachable;

private:
    void finishTransfers();

    void* transfers_;
    std::vector<std::weak_ptr<HttpRequest>> requests_;
    std::vector<std::weak_ptr<HttpStream>> streams_;
};

/// A text as it can stand in one part of an address.
std::string urlEncoded(std::string_view text);
/// The address of a file or folder on this machine.
std::string fileUrl(const std::filesystem::path& path);
/// The path that a file address stands for; other addresses stay as they are.
std::string withoutFileUrl(std::string url);

}  // namespace engine

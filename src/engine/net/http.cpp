/*
 * Carries out requests through libcurl without holding up the main loop, and converts between
 * paths and file addresses. `fetch` and `send` only prepare a transfer and add it to the multi
 * handle that the requests share. Bytes move in `update`, from where libcurl calls
 * `HttpRequest::receive`; `finishTransfers` then passes each result on to `HttpRequest::end`,
 * which frees the handles. Streams drive their own transfers and are listed here just to be ended
 * when the network is gone.
 */
#include "engine/net/http.h"

#include "engine/net/http_stream.h"
#include "engine/net/transfer.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <new>
#include <optional>
#include <utility>

namespace engine {
namespace {

// No server may keep the game waiting for ever, be it by sending next to nothing or by sending it round in circles.
constexpr long longestConnect = 10, leastBytesPerSecond = 500, longestSilence = 20, mostRedirections = 10;

// Frees a text that libcurl allocated. Don't copy one: both copies would free the same text.
struct CurlText {
    char* text = nullptr;
    ~CurlText() { curl_free(text); }
};

struct Url {
    CURLU* parts = curl_url();
    ~Url() { curl_url_cleanup(parts); }

    // A part that the address lacks, such as the host of a file address, comes back as an empty
    // text.
    std::string part(CURLUPart which) const {
        CurlText found;
        return curl_url_get(parts, which, &found.text, 0) == CURLUE_OK ? found.text : "";
    }
};

/// The protocol that an address may be fetched by; none for addresses that the game refuses.
std::optional<std::string> allowedProtocol(const std::string& url) {
    const Url address;
    // Without flags libcurl wants a protocol in the text, so a bare host name or path is refused
    // here.
    if (curl_url_set(address.parts, CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return std::nullopt;
    const std::string protocol = address.part(CURLUPART_SCHEME), host = address.part(CURLUPART_HOST);
    // The whole host is compared, so a longer name that merely starts with "localhost" doesn't
    // pass. The port is a part of its own and may be any.
    const bool isThisMachine = host == "localhost" || host == "127.0.0.1" || host == "[::1]";
    if (protocol == "https" || protocol == "file" || (protocol == "http" && isThisMachine)) return protocol;
    return std::nullopt;
}

// `HttpStream::end` keeps this pointer and not a copy, so the text has to be a literal, which
// lasts as long as the program.
constexpr const char* noNetwork = "There is no network";

}  // namespace

void* openTransfer(const std::string& url) {
    const auto protocol = allowedProtocol(url);
    if (!protocol) return nullptr;
    CURL* transfer = curl_easy_init();
    if (!transfer) throw std::bad_alloc();
    curl_easy_setopt(transfer, CURLOPT_URL, url.c_str());
    // Only the protocol that was checked may be used for the address itself; a redirection may
    // lead to https alone, so no server can send the game to a local file.
    curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, protocol->c_str());
    curl_easy_setopt(transfer, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(transfer, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(transfer, CURLOPT_MAXREDIRS, mostRedirections);
    // A status of 400 or more becomes an error instead of a body that looks like the file.
    curl_easy_setopt(transfer, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(transfer, CURLOPT_NOSIGNAL, 1L);
    // libcurl reads number options as `long`, which is why the constants have that type.
    curl_easy_setopt(transfer, CURLOPT_CONNECTTIMEOUT, longestConnect);
    curl_easy_setopt(transfer, CURLOPT_LOW_SPEED_LIMIT, leastBytesPerSecond);
    // Fewer than 500 bytes a second for 20 seconds end the transfer with
    // `CURLE_OPERATION_TIMEDOUT`, which `HttpStream::takeIn` takes as final.
    curl_easy_setopt(transfer, CURLOPT_LOW_SPEED_TIME, longestSilence);
    return transfer;
}

std::size_t HttpRequest::receive(char* data, std::size_t, std::size_t size, void* request) {
    auto& self = *static_cast<HttpRequest*>(request);
    self.body_.append(data, size);
    // Any count other than `size` makes libcurl fail the transfer with a write error.
    // `finishTransfers` asks `isTooLarge` first, so that the caller reads of the limit instead.
    return self.isTooLarge() ? 0 : size;
}

HttpRequest::~HttpRequest() {
    if (transfer_) end("");
}

// Can be called again without harm to the handles, since each is set to null as it is freed. The
// header list goes after the transfer, which refers to it.
void HttpRequest::end(std::string error) {
    if (transfer_) {
        curl_multi_remove_handle(transfers_, transfer_);
        curl_easy_cleanup(std::exchange(transfer_, nullptr));
    }
    curl_slist_free_all(static_cast<curl_slist*>(std::exchange(headers_, nullptr)));
    error_ = std::move(error);
    isDone_ = true;
}

float HttpRequest::progress() const {
    if (isDone_) return 1;
    curl_off_t size = 0;
    // libcurl answers -1 for an unknown length, and 0 would be divided by. With 250 of 1000 bytes
    // the result is 0.25.
    if (!transfer_ || curl_easy_getinfo(transfer_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size) != CURLE_OK || size <= 0)
        return 0;
    return std::min(1.f, static_cast<float>(body_.size()) / static_cast<float>(size));
}

Http::Http() {
    if (curl_global_init(CURL_GLOBAL_DEFAULT) != CURLE_OK || !(transfers_ = curl_multi_init())) throw std::bad_alloc();
}

Http::~Http() {
    // Requests may outlive this object in other hands. Ending them takes their transfers out of
    // the multi handle before it is freed, and leaves their destructors nothing to do with it.
    for (const auto& weak : requests_)
        if (const auto request = weak.lock()) request->end("the game ends");
    curl_multi_cleanup(transfers_);
}

std::shared_ptr<HttpRequest> Http::fetch(std::string url, std::size_t mostBytes) {
    const std::shared_ptr<HttpRequest> request(new HttpRequest(std::move(url), mostBytes));
    requests_.push_back(request);
    CURL* transfer = openTransfer(request->url());
    // A refused address still gives a request. The next `update` ends it with an error, so callers
    // learn of it in the same way as of other failures.
    if (!transfer) return request;
    request->transfer_ = transfer;
    request->transfers_ = transfers_;
    curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, &HttpRequest::receive);
    // libcurl holds a bare pointer to the request. It stays valid because the request's destructor
    // removes the transfer first.
    curl_easy_setopt(transfer, CURLOPT_WRITEDATA, request.get());
    curl_easy_setopt(transfer, CURLOPT_PRIVATE, request.get());
    curl_multi_add_handle(transfers_, transfer);
    return request;
}

std::shared_ptr<HttpStream> Http::stream(std::string url) {
    auto stream = std::make_shared<HttpStream>(std::move(url));
    streams_.push_back(stream);
    return stream;
}

std::shared_ptr<HttpRequest> Http::send(const std::string& method, std::string url,
                                        const std::vector<std::string>& headers) {
    constexpr std::size_t longestAnswer = 1'000'000;
    const auto request = fetch(std::move(url), longestAnswer);
    if (!request->transfer_) return request;
    for (const std::string& line : headers) {
        // A line break would start another header. If this throws, the request loses its last
        // reference and cleans up after itself.
        if (line.find_first_of("\r\n") != std::string::npos) throw std::invalid_argument("a header is one line");
        request->headers_ = curl_slist_append(static_cast<curl_slist*>(request->headers_), line.c_str());
    }
    curl_easy_setopt(request->transfer_, CURLOPT_CUSTOMREQUEST, method.c_str());
    // `fetch` has added the transfer already, but nothing is sent before `update`, so options can
    // still be set here. libcurl doesn't copy the list; the request keeps it until `end`.
    curl_easy_setopt(request->transfer_, CURLOPT_HTTPHEADER, request->headers_);
    curl_easy_setopt(request->transfer_, CURLOPT_FOLLOWLOCATION, 0L);
    return request;
}

void Http::update() {
    for (const auto& weak : requests_) {
        const auto request = weak.lock();
        if (!request || request->isDone()) continue;
        if (reachability == NetworkReachability::NotReachable)
            request->end(noNetwork);
        else if (!request->transfer_)
            request->end("This address can't be trusted");
    }
    std::erase_if(streams_, [](const auto& weak) { return weak.expired(); });
    // A stream that was ended stays so, even if the network returns; a new one is needed then.
    if (reachability == NetworkReachability::NotReachable)
        for (const auto& weak : streams_)
            if (const auto stream = weak.lock()) stream->end(noNetwork);
    int running = 0;
    // Does what can be done at once and returns without waiting for the network.
    curl_multi_perform(transfers_, &running);
    finishTransfers();
    std::erase_if(requests_, [](const auto& weak) { return weak.expired() || weak.lock()->isDone(); });
}

void Http::finishTransfers() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(transfers_, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        // Copied first, because `end` frees the transfer and the message goes with it. The status
        // has to be fetched before that too.
        const CURLcode result = message->data.result;
        HttpRequest* request = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &request->status_);
        request->end(request->isTooLarge() ? fmt::format("There is more of it than {} bytes", request->mostBytes_)
                     : result == CURLE_OK  ? ""
                                           : curl_easy_strerror(result));
    }
}

std::string urlEncoded(std::string_view text) {
    // Given a length of 0, `curl_easy_escape` would measure the text itself, and an empty view may
    // have no text to point to. Otherwise "a b&c" becomes "a%20b%26c".
    if (text.empty()) return "";
    const CurlText encoded{curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()))};
    if (!encoded.text) throw std::bad_alloc();
    return encoded.text;
}

std::string fileUrl(const std::filesystem::path& path) {
    const Url address;
    curl_url_set(address.parts, CURLUPART_SCHEME, "file", 0);
    // A relative path would mean nothing in an address, so it is made absolute. Encoding turns a
    // space into "%20" and leaves the slashes.
    curl_url_set(address.parts, CURLUPART_PATH, std::filesystem::absolute(path).c_str(), CURLU_URLENCODE);
    return address.part(CURLUPART_URL);
}

std::string withoutFileUrl(std::string url) {
    const Url address;
    CurlText path;
    if (!url.starts_with("file:") || curl_url_set(address.parts, CURLUPART_URL, url.c_str(), 0) != CURLUE_OK ||
        curl_url_get(address.parts, CURLUPART_PATH, &path.text, CURLU_URLDECODE) != CURLUE_OK)
        return url;
    return path.text;
}

}  // namespace engine
